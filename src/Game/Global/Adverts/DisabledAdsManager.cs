/*
 * Turns advert requests down on the spot, so that callers need no special case where
 * AdvertsSubject adds it instead of AdsManager.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Global.Services;

namespace Halyard.Game.Global.Adverts;

/// <summary>Never shows an advert: for <see cref="ServiceLevel.Off"/>.</summary>
public sealed class DisabledAdsManager : Component, IAdsManager
{
    public void ToggleBanner(bool show) { }

    public void ShowInterstitial(string adsPlacement) { }

    public InterstitialState GetInterstitialState() => InterstitialState.NotAvailable;

    /// <summary>
    /// Answers within the call, so the caller still gets his one result; it is Failed, which earns
    /// no reward.
    /// </summary>
    public void RunRewardAds(Action<AdsResult>? callback, string adsPlacement, bool ignoreTimer = false) => callback?.Invoke(AdsResult.Failed);

    public bool IsRewardReady(bool ignoreTimer = false) => false;

    public void MakeAdsFree() { }

    public bool IsPayUser() => false;

    public void ChangePlacementsIds(string banner, string interstitial, string rewarded) { }

    public void SkipInitializationTimer() { }
}
