using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Adverts;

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
