namespace Halyard.Game.Mission.Quest.Helpers;

internal sealed class QuestAdsHelper(QuestReferencesContainer refs) : Helper
{
    private bool adsWasShowed;

    /// <summary>Shows an interstitial, at most one a quest unless forced.</summary>
    public void ShowInterstitial(string adsPlacement, bool force)
    {
        if (adsWasShowed && !force || !refs.AdsManagerInstance.IsInterstitialReady()) return;
        refs.AdsManagerInstance.ShowInterstitial(adsPlacement);
        adsWasShowed = true;
    }

    public override void ResetHelper() => adsWasShowed = false;
}
