using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>Switches between play and the menu.</summary>
public interface ICanvasManager : IBean, IEventController<PauseEvent, PauseEventParameters>
{
    /// <summary>True in play, false while the menus are shown.</summary>
    bool IsSceneView { get; }

    void SetSceneCanvas(ISceneCanvas canvas);

    /// <summary>Back to play.</summary>
    void OpenSceneView();

    /// <summary>Pauses play and opens a menu screen.</summary>
    void OpenGlobalView(GlobalView type, object[]? parameters = null);

    /// <summary>From one menu screen to another.</summary>
    void OpenView(GlobalView type);

    void PanelManagerResolved(IPanelManager panelManager);

    void ResetAllActiveInputCallers();

    void OnOpenContentPanel();

    void OpenWaitingPanel();
}
