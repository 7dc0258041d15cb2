using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>Switches between the HUD of a mission and the menu.</summary>
public interface ICanvasManager : IBean, IEventController<PauseEvent, PauseEventParameters>
{
    /// <summary>Whether the mission's canvas is shown, and not the menus.</summary>
    bool IsSceneView { get; }

    void SetSceneCanvas(ISceneCanvas canvas);

    /// <summary>Closes the menus and resumes the mission.</summary>
    void OpenSceneView();

    /// <summary>Pauses the mission and opens a menu screen.</summary>
    void OpenGlobalView(GlobalView type, object[]? parameters = null);

    /// <summary>Switches from one menu screen to another.</summary>
    void OpenView(GlobalView type);

    void PanelManagerResolved(IPanelManager panelManager);

    void ResetAllActiveInputCallers();

    void OnOpenContentPanel();

    void OpenWaitingPanel();
}
