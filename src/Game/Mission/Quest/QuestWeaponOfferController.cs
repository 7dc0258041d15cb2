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
    private const string NextPhoneQuestOfferDateTimeKey = "NextPhoneQuestOfferDateTime", DiscountsKey = "QuestDiscounts";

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
    [Inject] private IExchangeUIController exchangeUIController = null!;

    private OfferContainer? offerContainer;
    private QuestRecord? quest;

    /// <summary>The weapon of the present offer, or none.</summary>
    public string WeaponName => offerContainer?.ItemName ?? "";

    /// <summary>The discounts that he has not been told of yet, by item.</summary>
    private Dictionary<string, float> Discounts => field ??= preferenceManager.LoadValue(DiscountsKey, new Dictionary<string, float>());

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
        Discounts[offer.ItemName] = offer.Discount;
        SaveDiscounts();
        quests.StartRoutine(OnceAffordable(offer));
    }

    /// <summary>Offers what he could not pay for until he left the last mission.</summary>
    public void SuggestLeft()
    {
        foreach (var (item, discount) in Discounts)
            if (databaseManager.FindInfo<ShopItemInfo>(item) != null) quests.StartRoutine(OnceAffordable(new(item, discount)));
    }

    private IEnumerator<Wait> OnceAffordable(OfferContainer offer)
    {
        var item = databaseManager.GetInfo<ShopItemInfo>(offer.ItemName);
        do yield return Wait.Seconds(QuestManager.BeforeOffer);
        while (!storageManager.IsItemBought(offer.ItemName) && !CanPay(item, offer));
        bool isAnswered = false;
        var notice = new NoticeOffer
        {
            Icon = item.Icon, TitleKey = item.TitleKey, Name = () => $"{localizationManager.Translate(item.TitleKey)} {offer.DiscountText}",
            AnswerKey = "Show me", Rank = OfferRank.Idle, Seconds = DiscountSeconds,
            Accept = () =>
            {
                isAnswered = true;
                shopManager.SuggestOffer(offer);
            },
        };
        // Behind another offer it may lapse before he has seen it.
        while (!isAnswered && notice.SecondsShown == 0 && !storageManager.IsItemBought(offer.ItemName))
        {
            noticeKey.Offer(notice);
            while (noticeKey.IsOffered(notice)) yield return Wait.Seconds(QuestManager.BeforeOffer);
        }
        Discounts.Remove(offer.ItemName);
        SaveDiscounts();
    }

    /// <summary>Whether it is worth telling him of a discount, as it is where gems make up for missing money. Where a store sells money, it always is.</summary>
    private bool CanPay(ShopItemInfo item, OfferContainer offer) => iapManager.HasProducts || exchangeUIController.CanPay(offer.PriceOf(item));

    private void SaveDiscounts() => preferenceManager.SaveValue(DiscountsKey, Discounts);

    private void SaveNextOfferTime(TimeSpan interval)
        => preferenceManager.SaveValue(NextPhoneQuestOfferDateTimeKey, timeManager.GetCurrentDateTime() + interval);
}
