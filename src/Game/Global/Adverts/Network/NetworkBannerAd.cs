/*
 * Turns showing into loading and hiding into destroying, and ignores a repeated request, so a
 * banner already on show is not loaded anew.
 */
namespace Halyard.Game.Global.Adverts.Network;

internal sealed class NetworkBannerAd(IAdService service, string id) : NetworkAdUnit(service, AdFormat.Banner, id)
{
    private bool isBannerActive;

    public void Toggle(bool show)
    {
        if (show == isBannerActive) return;
        isBannerActive = show;
        if (show) LoadNew();
        else Destroy();
    }
}
