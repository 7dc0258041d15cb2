/*
 * Opens the video coin pop-up for either currency and pays for adverts. Both openings hand the
 * view a callback that runs an advert and adds gems only if it was watched. While the pop-up is
 * active, OnFrame passes it the advert's state again, since that can change as the player waits.
 * Coins go through AddVideoCoins.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Offers;

public sealed class VideoCoinsManager : Component, IVideoCoinsManager
{
    public const int CoinsByViewing = 1, FreeGems = 2;

    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IVideoCoinsPanelView videoCoinsPanelView = null!;

    public void OpenInfoPopUp() => Open(CurrencyInfo.VideoCoins);

    public void OpenGemsPopUp() => Open(CurrencyInfo.Gems);

    public void CompleteAdsViewing() => AddVideoCoins(CoinsByViewing);

    /// <summary>
    /// A negative amount counts as 0, so -3 takes no coins away.
    /// </summary>
    public void AddVideoCoins(int amount) => storageManager.ChangeItemCount(CurrencyInfo.VideoCoins, Math.Max(0, amount), false);

    protected override void OnFrame()
    {
        if (videoCoinsPanelView.IsActive()) ShowAdvert();
    }

    private void Open(string currency)
    {
        videoCoinsPanelView.OpenWithParameters(AddGemsAndVideoCoins, currency);
        ShowAdvert();
    }

    /// <summary>
    /// Rounded up because the view reads 0 as unknown: 0.2 seconds left is passed as 1.
    /// </summary>
    private void ShowAdvert() => videoCoinsPanelView.ShowAdvert(adsManager.IsRewardReady(), (int)Math.Ceiling(adsManager.RewardWait));

    private void AddGemsAndVideoCoins() => adsManager.RunPaid(this, "", false, isWatched =>
    {
        if (isWatched) storageManager.ChangeItemCount(CurrencyInfo.Gems, FreeGems, false);
    });
}
