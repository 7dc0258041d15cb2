using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

public enum AdsResult { Failed = 0, Skipped = 100, Finished = 200, NotReady = 300 }

public interface IAdsManager : IBean
{
    /// <summary>An advert is there whose end is rewarded, and the last one was long enough ago.</summary>
    bool IsRewardReady();

    /// <summary>Calls back when it is over, or at once if there is none.</summary>
    void RunRewardAds(Action<AdsResult> over, string placement);

    void ToggleBanner(bool isShown);

    bool IsInterstitialReady();

    void ShowInterstitial(string placement);
}

public interface IVideoCoinsManager : IBean
{
    /// <summary>Pays for one advert that was watched to its end.</summary>
    void CompleteAdsViewing();
}

/// <summary>There is never an advert.</summary>
public sealed class NoAdverts : Component, IAdsManager, IVideoCoinsManager
{
    public bool IsRewardReady() => false;

    public void RunRewardAds(Action<AdsResult> over, string placement) => over(AdsResult.NotReady);

    public void ToggleBanner(bool isShown) { }

    public bool IsInterstitialReady() => false;

    public void ShowInterstitial(string placement) { }

    public void CompleteAdsViewing() { }
}
