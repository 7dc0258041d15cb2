using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>The canvas of the menus, which lives as long as the game.</summary>
public interface IGlobalCanvas : IBean
{
    void OpenGlobalView(GlobalView type, object[]? parameters);

    void CloseGlobalView();

    /// <summary>Makes room for the advert banner below the screens, or gives it back to them.</summary>
    void CalculateSizeForBanner(bool showBanner);

    void OpenWaitingPanel();
}
