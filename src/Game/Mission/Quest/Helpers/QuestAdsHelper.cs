/*
 * Limits interstitials through a flag that is set only after one was requested, and cleared by
 * ResetHelper.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Adverts;
namespace Halyard.Game.Mission.Quest.Helpers;

internal sealed class QuestAdsHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IAdsManager adsManager = null!;

    private bool adsWasShowed;

    /// <summary>Shows an interstitial, at most one a quest unless forced.</summary>
    public void ShowInterstitial(string adsPlacement, bool force)
    {
        // Force lifts only the limit per quest; an advert that isn't ready is skipped even then.
        if (adsWasShowed && !force || !adsManager.IsInterstitialReady()) return;
        adsManager.ShowInterstitial(adsPlacement);
        adsWasShowed = true;
    }

    public override void ResetHelper() => adsWasShowed = false;
}
