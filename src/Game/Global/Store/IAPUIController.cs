/*
 * Carries out purchases and advert rewards for the store view and tells that view what to list.
 * The view calls OnOpen when its tab changes and passes on clicks; the products go back to it
 * through ShowIAPs. Purchases from the store and from the offer banner run through Buy, so both
 * ask for the privacy policy first. The finish handler and closeAfterBuying last from OnOpen until
 * they are replaced or the store closes.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.Consent;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Store;

/// <summary>The logic of the store screen: purchases, and a little money or a few gems for an advert.</summary>
public sealed class IAPUIController : BaseUIController, IBean, IPostResolved
{
    public const int MoneyForAds = 500, GemsForAds = 10;

    [Inject] private IIAPView view = null!;
    [Inject] private IIAPManager iapManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticManager = null!;
    [Inject] private IRewardView rewardView = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    [Inject] private IPrivacyPolicyView privacyPolicyView = null!;
    private Action? finishHandler;
    private bool closeAfterBuying;

    /// <summary>The reward for an advert on a tab, if any.</summary>
    public static Reward? RewardForAds(IAPViewTab tab) => tab switch
    {
        IAPViewTab.Credits => new(new(CurrencyInfo.Money), MoneyForAds),
        IAPViewTab.Gems => new(new(CurrencyInfo.Gems), GemsForAds),
        _ => null,
    };

    /// <summary>
    /// Prices are known only once the purchasing service has started, so an open tab is listed
    /// again then. A closed store needs nothing, as its next opening lists afresh.
    /// </summary>
    public void PostResolved() => iapManager.AddListener<IAPInitEvent>(_ =>
    {
        if (IsOpened) List(view.GetOpenedViewTab());
    }, EventContextType.Global);

    public void OpenPanelEvent() => timedAnalyticManager.SendEvent(AnalyticsEventType.InAppOpen);

    public void OnOpen(IAPViewTab tab, Action? finish, bool needCloseAfterBuying)
    {
        // Overwritten at each call, so moving to another tab with a tab button resets it to false.
        // The finish handler behaves differently: the first one stays until the store closes, and
        // later ones are ignored.
        closeAfterBuying = needCloseAfterBuying;
        finishHandler ??= finish;
        List(tab);
    }

    public override void OnClose()
    {
        base.OnClose();
        (var finish, finishHandler) = (finishHandler, null);
        // The field is emptied before the handler runs, so a handler that opens the store again
        // can leave a new one there.
        finish?.Invoke();
    }

    public void IAPClicked(string id) => Buy(id, () =>
    {
        // The result may arrive after the player has left; the rewards are still shown by Buy.
        if (!IsOpened) return;
        // Read now and not at the click, since the tab may have changed while the purchase ran. If
        // the last pack was just bought, the store moves to Credits instead of showing an empty
        // tab.
        var tab = view.GetOpenedViewTab();
        if (closeAfterBuying) view.Close();
        else if (tab == IAPViewTab.Packages && iapManager.GetInAppsOfType(tab).Count == 0) view.SwitchViewTab(IAPViewTab.Credits);
        else List(tab);
    });

    /// <summary>Buys a product once the privacy policy is accepted, and shows what it brought.</summary>
    public void Buy(string id, Action bought) => privacyPolicyView.Open(() => iapManager.Buy(id, result =>
    {
        // No reward list means that the purchase failed, so the caller is not told and no pop-up
        // opens.
        if (result.RewardList is not { } rewards) return;
        // Runs before the rewards are shown, so the store or banner has already closed or
        // refreshed when the pop-up opens.
        bought();
        Show(rewards);
    }));

    public void AdsClicked(IAPViewTab tab)
    {
        if (!adsManager.IsRewardReady() || RewardForAds(tab) is not { } reward) return;
        adsManager.RunRewardAds(result =>
        {
            // Without products nothing is left here until the next advert.
            if (!iapManager.HasProducts) view.Close();
            // An advert that was not watched to the end grants nothing.
            if (result != AdsResult.Finished) return;
            videoCoinsManager.CompleteAdsViewing();
            storageManager.ChangeItemCount(reward.RewardName.Name, reward.Count, forceSave: true);
            Show([reward]);
        }, RewardedAdsPlacements.IapView);
    }

    /// <summary>
    /// Asked on each frame; the view returns at once while the status is unchanged.
    /// </summary>
    protected override void OnFrame() => view.SetAdsStatus(adsManager.IsRewardReady());

    private void List(IAPViewTab tab)
    {
        view.ShowIAPs(iapManager.GetInAppsOfType(tab));
        view.TogglePackagesButton(iapManager.GetInAppsOfType(IAPViewTab.Packages).Count > 0);
    }

    private void Show(IReadOnlyList<Reward> rewards)
    {
        var items = new List<RewardItem>();
        storageManager.GetUIRewardItems(rewards, items);
        rewardView.Open(items);
    }
}
