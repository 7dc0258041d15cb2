using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Hud;

public sealed class SceneCanvas : Component, ISceneCanvas, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IPanelManager panelManager = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICameraManager cameraManager = null!;
    private IView? previousControlPanel;
    private bool isShown;

    /// <summary>Whether the displays were hidden before the menu opened, as for a beaten hero. Whoever did so shows them again.</summary>
    private bool wasCommonViewAway;

    public required SceneObject WaitingPanel { get; init; }

    public void PostResolved()
    {
        if (Object.Parent != null) throw new InvalidOperationException("Canvas should be root object");
        canvasManager.SetSceneCanvas(this);
        cameraManager.SetCameraState(false);
        loadSceneManager.OnLocation(_ => OpenSceneView());
        loadSceneManager.AddListener<BeforeLoadSceneEvent>(scene =>
        {
            if (scene.SceneContainer?.SceneType == SceneType.Mission) panelManager.CloseAllPanels();
        }, EventContextType.Scene);
    }

    public void OpenSceneView()
    {
        Object.IsActive = true;
        if (!wasCommonViewAway) commonGameView.Open();
        (isShown, wasCommonViewAway) = (true, false);
        (previousControlPanel ?? defaultView).Open();
        cameraManager.SetCameraState(true);
    }

    public void CloseSceneView()
    {
        if (isShown) wasCommonViewAway = !commonGameView.IsActive();
        isShown = false;
        Object.IsActive = false;
        commonGameView.Close();
        // A menu that opens over the menu finds no panel, and must not forget the one that it put away.
        OnOpenContentPanel();
        panelManager.GetCurrentOpenedContentView()?.Close();
        cameraManager.SetCameraState(false);
    }

    /// <summary>Remembers the control panel that is open before the menu opens, so that it comes back afterwards.</summary>
    public void OnOpenContentPanel() => previousControlPanel = panelManager.GetCurrentOpenedContentView() ?? previousControlPanel;

    public void OpenWaitingPanel() => WaitingPanel.IsActive = true;
}
