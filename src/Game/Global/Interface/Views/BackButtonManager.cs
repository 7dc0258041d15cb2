using Halyard.Engine;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Global.Interface.Views;

/// <summary>Passes the back key to the responsible view, on every canvas.</summary>
public sealed class BackButtonManager : Component, IBackButtonManager
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    private readonly List<IPanelManager> panelManagersList = [];

    public void PanelManagerResolved(IPanelManager panelManager)
    {
        if (!panelManagersList.Contains(panelManager)) panelManagersList.Add(panelManager);
    }

    public void BackButtonClicked()
    {
        // Whoever answers may open or close what the next one would have been asked for.
        var receivers = new List<IBackButtonListener>();
        foreach (var manager in panelManagersList)
        {
            // What is left open in a mission must not answer while the menu covers it.
            if (manager.IsUIHidden() || manager is Component { IsRunning: false }) continue;
            if (manager.GetBackButtonListener() is { } listener) receivers.Add(listener);
        }

        // On its way from play to the menu it is the menu that is heard.
        if (receivers.Count > 0 && !canvasManager.IsSceneView) soundManager.PlayOneShotUI(SoundType.MenuClose);
        bool isSceneContext = loadSceneManager.IsAnyMissionSceneLoaded();
        foreach (var receiver in receivers) receiver.BackButtonClicked(isSceneContext);
    }

    protected override void OnFrame()
    {
        // One that goes with its mission must not keep the mission in memory.
        panelManagersList.RemoveAll(static manager => manager is Component { IsAlive: false });
        // Behind the loading screen there may already be play, whose menu would come before it.
        if (World.Interface.WasPressed(InterfaceKey.Back) && World.Interface.Focus.Modal == null && !loadingUIController.IsOpened) BackButtonClicked();
    }
}
