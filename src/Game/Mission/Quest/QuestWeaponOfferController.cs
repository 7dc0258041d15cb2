using Halyard.Engine;
using Halyard.Engine.Routines;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;
using Halyard.Game.Mission.Hud.Notices;

namespace Halyard.Game.Mission.Quest;

/// <summary>
/// Offers quests by phone in which the hero borrows a gun that he does not own. If he wins, the shop sells it to him at a discount.
/// </summary>
internal sealed class QuestWeaponOfferController(World world, QuestManager quests) : ISubBean, IPostInject
{
    private const string NextPhoneQuestOfferDateTimeKey = "NextPhoneQuestOfferDateTime";

    /// <summary>Text key of the name of whoever lends the guns.</summary>
    private const string CallerKey = "Bixby Oakum";

    private const float DelayRandomWeaponQuest = 5;

    /// <summary>Seconds of game time for which a discount is offered.</summary>
    private const float DiscountSeconds = 20;

    private static readonly TimeSpan BetweenOffers = TimeSpan.FromHours(24), PauseTimeInterval = TimeSpan.FromMinutes(10);

    /// <summary>Shares of the price.</summary>
    private static readonly RangedFloat OfferLimits = new(0.2f, 0.4f);

    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IOffersManager offersManager = null!;
    [Inject] private IIAPManager iapManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IPlayerPhoneManager playerPhoneManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private INoticeKey noticeKey = null!;

    private OfferContainer? offerContainer;
    private QuestRecord? quest;

    /// <summary>The weapon of the present offer, or none.</summary>
    public string WeaponName => offerContainer?.ItemName ?? "";

    public void PostInject()
    {
        quest = globalQuestManager.Book.Quests.FirstOrDefault(known => known.IsWeaponTrial);
        if (preferenceManager.LoadValue(NextPhoneQuestOfferDateTimeKey, default(DateTime)) == default) SaveNextOfferTime(PauseTimeInterval);
    }

    /// <summary>Called once a frame while no quest runs.</summary>
    public void UpdateProcess()
    {
        if (quest == null || preferenceManager.TimeUntil(NextPhoneQuestOfferDateTimeKey, timeManager.GetCurrentDateTime(), BetweenOffers) >= TimeSpan.Zero) return;
        // First of all, so that a call that can't be made is tried again ten minutes later.
        SaveNextOfferTime(PauseTimeInterval);
        if (!TryToChangeWeaponOffer()) return;
        playerPhoneManager.AddIncomingCall(new(() =>
        {
            // He may have bought that very gun before he answered.
            if (quests.CurrentQuest == null && (storageManager.GetItemCount(WeaponName) == 0 || TryToChangeWeaponOffer())) quests.StartQuest(quest);
        }, null, null, localizationManager.Translate(CallerKey), DelayRandomWeaponQuest));
    }

    /// <summary>
    /// Draws another weapon and price; false, and all stays, where the hero lacks none. Where no store sells money, it is one that he can pay for.
    /// </summary>
    public bool TryToChangeWeaponOffer()
    {
        offersManager.GetItems(out var affordable, out var dearer, 1);
        var guns = (iapManager.HasProducts ? affordable.Concat(dearer) : affordable).OfType<RangeWeaponInfo>().ToArray();
        if (guns.Length == 0) return false;
        offerContainer = new(world.RandomFor(nameof(Quest)).Pick(guns).GetName(), MathF.Round(OfferLimits.Random(world.RandomFor(nameof(Quest))), 2));
        return true;
    }

    /// <summary>Told of the end of every quest.</summary>
    public void CompleteQuest(QuestRecord ended, bool success)
    {
        if (!ended.IsWeaponTrial) return;
        SaveNextOfferTime(BetweenOffers);
        if (success && offerContainer is { } offer) Suggest(offer);
    }

    /// <summary>
    /// Offers an item at a discount with the notice key, once the reward is taken, since the game is paused until then, and once the player can pay for it.
    /// </summary>
    public void Suggest(OfferContainer offer)
    {
        quests.StartRoutine(OnceRewarded());

        IEnumerator<Wait> OnceRewarded()
        {
            var item = databaseManager.GetInfo<ShopItemInfo>(offer.ItemName);
            do yield return Wait.Seconds(QuestManager.BeforeOffer);
            while (!CanPay(item, offer));
            if (storageManager.IsItemBought(offer.ItemName)) yield break;
            noticeKey.Offer(new()
            {
                Icon = item.Icon, TitleKey = item.TitleKey, Name = () => $"{localizationManager.Translate(item.TitleKey)} {offer.DiscountText}",
                AnswerKey = "Show me", Rank = OfferRank.Idle, Seconds = DiscountSeconds, Accept = () => shopManager.SuggestOffer(offer),
            });
        }
    }

    /// <summary>Whether it is worth telling him of a discount. Where a store sells money, it always is.</summary>
    private bool CanPay(ShopItemInfo item, OfferContainer offer)
    {
        string currency = item.CurrencyName.Name;
        return iapManager.HasProducts || storageManager.GetItemCount(currency) >= offer.GetPrice(item.CurrencyPrice, currency == CurrencyInfo.Gems);
    }

    private void SaveNextOfferTime(TimeSpan interval)
        => preferenceManager.SaveValue(NextPhoneQuestOfferDateTimeKey, timeManager.GetCurrentDateTime() + interval);
}
