using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>The canvas of the menus, which lives as long as the game.</summary>
public interface IGlobalCanvas : IBean
{
    void OpenGlobalView(GlobalView type, object[]? parameters);

    void CloseGlobalView();

    void OpenWaitingPanel();
}
