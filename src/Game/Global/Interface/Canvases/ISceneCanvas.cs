using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>The canvas of a mission, with its HUD.</summary>
public interface ISceneCanvas : IBean
{
    void OpenSceneView();

    void CloseSceneView();

    void OnOpenContentPanel();

    void OpenWaitingPanel();
}
