/*
 * Answers as an advert manager that has nothing: no format is ever ready, toggling and showing do
 * nothing, and a rewarded request gets NotReady at once, so its caller isn't left waiting.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Adverts;

/// <summary>There is never an advert.</summary>
public sealed class NoAdverts : Component, IStandIn, IAdsManager
{
    public bool IsRewardReady() => false;

    public void RunRewardAds(Action<AdsResult> over, string placement) => over(AdsResult.NotReady);

    public void ToggleBanner(bool isShown) { }

    public bool IsInterstitialReady() => false;

    public void ShowInterstitial(string placement) { }
}
