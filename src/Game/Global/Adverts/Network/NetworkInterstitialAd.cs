/*
 * Shows the loaded interstitial and reports its end, whether it closed or failed to show, to the
 * callback given to Show.
 */
namespace Halyard.Game.Global.Adverts.Network;

internal sealed class NetworkInterstitialAd(IAdService service, string id) : NetworkAdUnit(service, AdFormat.Interstitial, id)
{
    private Action? currentCloseCallback;

    public void Show(Action closed)
    {
        currentCloseCallback = closed;
        ShowAdvert();
    }

    protected override void OnEvent(AdEvent news)
    {
        if (news is not (AdEvent.Closed or AdEvent.FailedToShow)) return;
        // The next advert is requested and the field cleared before the callback runs, so a
        // callback that calls Show again doesn't have its new callback wiped.
        LoadNew();
        (var closed, currentCloseCallback) = (currentCloseCallback, null);
        closed?.Invoke();
    }
}
