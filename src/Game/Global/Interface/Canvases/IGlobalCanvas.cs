using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Interface.Canvases;

/// <summary>The canvas of the menus, which lives as long as the game.</summary>
public interface IGlobalCanvas : IBean
{
    void OpenGlobalView(GlobalView type, object[]? parameters);

    void CloseGlobalView();

    /// <summary>Scales the screens to make room for the advert banner below them, or back to full size.</summary>
    void CalculateSizeForBanner(bool showBanner);

    void OpenWaitingPanel();
}
