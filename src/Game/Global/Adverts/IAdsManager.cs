using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Adverts;

/// <summary>
/// Whether an interstitial can be shown. <see cref="VelmorAdsReady"/>: an in-house advert would be shown in place of the network's.
/// </summary>
public enum InterstitialState { NotAvailable = 0, Cooldown = 1, PaidAdsReady = 2, VelmorAdsReady = 3 }

/// <summary>All adverts of the game. Their intervals run on in a pause; a full-screen advert pauses the game by itself.</summary>
public interface IAdsManager : IBean
{
    /// <summary>Requests or withdraws the banner below the menus.</summary>
    void ToggleBanner(bool show);

    /// <summary>Shows an interstitial if one is ready.</summary>
    void ShowInterstitial(string adsPlacement);

    bool IsInterstitialReady() => GetInterstitialState() is InterstitialState.PaidAdsReady or InterstitialState.VelmorAdsReady;

    InterstitialState GetInterstitialState();

    /// <summary>
    /// Shows a rewarded advert. Calls back exactly once, on the main thread: when the advert is over, when the scene ends first, or at once if none
    /// is ready.
    /// </summary>
    /// <param name="ignoreTimer">The interval between rewarded adverts is neither asked nor started anew.</param>
    void RunRewardAds(Action<AdsResult>? callback, string adsPlacement, bool ignoreTimer = false);

    bool IsRewardReady(bool ignoreTimer = false);

    /// <summary>Seconds until the interval between two rewarded adverts is over; 0 where it keeps none back.</summary>
    double RewardWait => 0;

    /// <summary>Disables banners and interstitials for a week.</summary>
    void MakeAdsFree();

    bool IsPayUser();

    /// <summary>Replaces the network's placement ids. Ignored once the service has started.</summary>
    void ChangePlacementsIds(string banner, string interstitial, string rewarded);

    /// <summary>Starts the service within a second instead of twenty.</summary>
    void SkipInitializationTimer();
}
