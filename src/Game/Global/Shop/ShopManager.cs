/*
 * Decides what the shop lists, recommends and discounts. Each category is read from the database
 * once into a shelf, and listing, discounts and the event calendar all work on these shared lists.
 * Discounts are drawn from a seed and kept until the seed changes or the calendar discards them.
 * PostResolved applies the calendar by the local clock if server time is missing, and OnFrame then
 * drives the retries until it arrives.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Shop;

public sealed class ShopManager : Component, IShopManager, IPostResolved
{
    public const int MinDiscountCount = 3, MaxDiscountCount = 5;
    public const float MinDiscount = 0.1f, MaxDiscount = 0.6f;

    /// <summary>Factor on the player's money up to which weapons are recommended.</summary>
    private const float PriceMultiplier = 1.1f;

    private const float UpdateItemsIntervalSeconds = 30;

    /// <summary>Limit of draws, for when too few items qualify.</summary>
    private const int MostDraws = 500;

    private const string DefaultWeapon = "Weapon/Transformer/TransformerFist";

    private static readonly string[] AlwaysRecommended = ["Item/Armor", "Item/SmallMedkit", "Item/StaminaKit"];

    private static readonly ShopCategory[] CategoriesWithoutDiscount =
        [ShopCategory.Items, ShopCategory.AmmunitionBox, ShopCategory.VehicleColors, ShopCategory.Packs, ShopCategory.VideoCoinItems];

    private readonly EventController<ShopLockEvent, ShopLockEventParameters> eventController = new();
    /// <summary>
    /// Filled on demand by Shelf and thinned out by UpdateItemsByDate, so an item removed there is
    /// missing from lists and discount draws alike.
    /// </summary>
    private readonly Dictionary<ShopCategory, List<ShopItemInfo>> categoryItems = [];
    private readonly HashSet<string> itemsRequestedForDisplay = [];

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IOffersManager offersManager = null!;
    [Inject] private IShopUIController shopUIController = null!;

    private Dictionary<ShopItemInfo, float> discountItems = [];
    private IReadOnlyList<EventItemContainer> eventItems = [];
    private IReadOnlyList<string> questItemsSuggestion = [];
    private SlowUpdateProc? updateItems;
    private string currentWeaponName = "";
    /// <summary>
    /// The first, once set, replaces the seed of the day. The second is the seed that the present
    /// discounts were drawn from, null to have them drawn again.
    /// </summary>
    private int? randomDiscountSeed, drawnSeed;
    private bool locked;

    public PeriodicEventItemsInfo? PeriodicEventItemsInfo { get; init; }

    EventController<ShopLockEvent, ShopLockEventParameters> IEventController<ShopLockEvent, ShopLockEventParameters>.Events => eventController;

    public void PostResolved()
    {
        if (PeriodicEventItemsInfo == null || UpdateItemsByServerDate()) return;
        UpdateItemsByDate(timeManager.GetCurrentDateTime(), isServerTime: false);
        // Clearing the field ends the retries after the first success. The shop screen is then
        // told, because the shelves and with them the discounts may have changed.
        updateItems = new(() =>
        {
            if (!UpdateItemsByServerDate()) return;
            updateItems = null;
            shopUIController.UpdateDiscount();
        }, UpdateItemsIntervalSeconds);
    }

    /// <summary>
    /// FindAll makes a new list, so callers may change the result without touching the shelf.
    /// </summary>
    public List<ShopItemInfo> GetCategoryItems(ShopCategory category) => Shelf(category).FindAll(CanShowItem);

    public void SetCurrentWeaponName(string name) => currentWeaponName = name;

    /// <summary>
    /// The order is that of the list below, and an item found twice keeps its first place. Quest
    /// suggestions and the fixed recommendations skip CanShowItem, so they appear even if their
    /// category would not list them.
    /// </summary>
    public List<ShopItemInfo> GetRecommendedItems()
    {
        var inHand = databaseManager.FindInfo<RangeWeaponInfo>(currentWeaponName);
        IEnumerable<ShopItemInfo?> weapons =
            [inHand is { ShopCategory: not ShopCategory.None } and not IGadgetWeapon ? inHand : null, FindFavourite()];
        offersManager.GetItems(out var offered, PriceMultiplier);
        IEnumerable<ShopItemInfo> all =
        [
            .. questItemsSuggestion.Select(databaseManager.GetInfo<ShopItemInfo>),
            .. weapons.OfType<ShopItemInfo>().Where(CanShowItem),
            .. AlwaysRecommended.Select(databaseManager.GetInfo<ShopItemInfo>),
            .. offered.Where(CanShowItem),
        ];
        return [.. all.Distinct()];
    }

    /// <summary>
    /// From here on the discounts no longer follow the day; the next request draws them from this
    /// seed.
    /// </summary>
    public void ResetDiscount() => randomDiscountSeed = World.RandomFor(nameof(ShopManager)).Range(1, int.MaxValue);

    public IReadOnlyDictionary<ShopItemInfo, float> GetDiscountItems(bool canBuyMore)
    {
        // Whole days since the Unix epoch, so 36 hours after it give 1 and the seed changes at
        // midnight of the server time. With neither a set seed nor server time there is none, and
        // nothing is drawn.
        int? seed = randomDiscountSeed ?? (timeManager.GetServerTime(out var now) ? (now - DateTime.UnixEpoch).Days : null);
        if (seed != drawnSeed) (discountItems, drawnSeed) = (seed == null ? [] : DrawDiscounts(seed.Value), seed);
        // What the player owns is filtered from the result and not from the draw, so a purchase
        // does not reshuffle the other discounts.
        return canBuyMore ? discountItems.Where(entry => CanBuyMore(entry.Key)).ToDictionary() : discountItems;
    }

    public HashSet<ShopCategory> GetDiscountCategories() => [.. FindBargains().Select(item => item.ShopCategory)];

    public int GetDiscountItemsCount() => FindBargains().Count();

    /// <summary>
    /// Asks for the unfiltered discounts, as this one item has been checked already. An item
    /// without a discount gives 0.
    /// </summary>
    public float GetDiscount(ShopItemInfo info) => CanBuyMore(info) ? GetDiscountItems(false).GetValueOrDefault(info) : 0;

    public void SetQuestItemsSuggestion(IReadOnlyList<string> itemNames) => questItemsSuggestion = itemNames;

    public void ResetQuestItems() => questItemsSuggestion = [];

    public bool IsQuestItem(string itemName) => questItemsSuggestion.Contains(itemName);

    public void SuggestOffer(OfferContainer offer) => World.Companion<LiveContexts>().Find<IOfferPanelView>()?.Open(offer);

    public EventItemContainer? GetEventItemContainer(string itemName) => eventItems.FirstOrDefault(item => item.ItemName == itemName);

    public bool IsLocked() => locked;

    public void SetLock(bool value)
    {
        // Set before the event is raised, so that a listener calling IsLocked gets the new state.
        locked = value;
        eventController.RaiseEvent<ShopLockEvent>(new(value));
    }

    public void DisplayItemRequiringRequest(string itemName, bool show)
    {
        if (show) itemsRequestedForDisplay.Add(itemName);
        else itemsRequestedForDisplay.Remove(itemName);
    }

    public int GetDefaultWeaponRating() => databaseManager.FindInfo<WeaponInfo>(DefaultWeapon)?.WeaponRating ?? 0;

    protected override void OnFrame() => updateItems?.ProceedOnFixedUpdate(Clock.UnscaledDelta);

    /// <summary>What is cheaper today and not beyond his level. No sign leads him to anything else.</summary>
    private IEnumerable<ShopItemInfo> FindBargains() => GetDiscountItems(canBuyMore: true).Keys.Where(item => item.LvlRequired <= storageManager.Lvl);

    /// <summary>
    /// Hands out the stored list itself: the calendar relies on this to remove items, and other
    /// callers must leave it unchanged.
    /// </summary>
    private List<ShopItemInfo> Shelf(ShopCategory category)
    {
        if (!categoryItems.TryGetValue(category, out var shelf))
            categoryItems.Add(category, shelf = [.. databaseManager.GetAllInfoByShopCategory<ShopItemInfo>(category)]);
        return shelf;
    }

    /// <summary>Whether an item is listed. What the player owns stays listed when it is off sale, so that he can still unequip it.</summary>
    private bool CanShowItem(ShopItemInfo item) => item.DisplayType switch
    {
        DisplayType.DontShow => false,
        _ when storageManager.IsItemBought(item.GetName()) => true,
        DisplayType.ShowAlways => true,
        DisplayType.ShowOnRequest => itemsRequestedForDisplay.Contains(item.GetName()) || storageManager.IsItemUnlocked(item.GetName()),
        _ => false,
    };

    /// <summary>
    /// An item can be bought once, a kit up to its MaxCount: with a limit of 5, owning 4 still
    /// allows a purchase and owning 5 does not.
    /// </summary>
    private bool CanBuyMore(ShopItemInfo item)
        => storageManager.GetItemCount(item.GetName()) is var count && (count == 0 || item is ItemInfo kit && count < kit.MaxCount);

    /// <summary>Draws the daily discounts from a seed alone, so that a day keeps them whatever the player buys.</summary>
    private Dictionary<ShopItemInfo, float> DrawDiscounts(int seed)
    {
        // With a seed, Random is Knuth's subtractive generator, which gives the same numbers on every machine.
        var random = new Random(seed);
        // The draw depends on the order of these categories and of the shelves as well as on the
        // seed; a change to either gives other discounts for the same day.
        var categories = shopUIController.GetActiveCategories();
        var drawn = new Dictionary<ShopItemInfo, float>();
        // The upper bound of Next is exclusive, hence the 1 added to reach the maximum.
        int count = random.Next(MinDiscountCount, MaxDiscountCount + 1);
        for (int tries = 0; drawn.Count < count && tries < MostDraws; tries++)
        {
            var category = categories[random.Next(categories.Count)];
            // An empty shelf is passed over too, since there would be nothing to index. Each skip
            // uses up one of the tries.
            if (CategoriesWithoutDiscount.Contains(category) || Shelf(category) is not [_, ..] shelf) continue;
            var item = shelf[random.Next(shelf.Count)];
            bool qualifies = item is { SpecialRequirements: [], DisplayType: DisplayType.ShowAlways, CurrencyPrice: > 0 } and not PackInfo;
            // A drawn 0.5 gives 0.1 + 0.5 * 0.5 = 0.35. An item drawn twice keeps its first
            // discount.
            if (qualifies && !drawn.ContainsKey(item))
                drawn.Add(item, (float)(MinDiscount + (MaxDiscount - MinDiscount) * random.NextDouble()));
        }
        return drawn;
    }

    /// <summary>The most used of the guns that he carries without owning them, such as one that a quest has lent him.</summary>
    private ShopItemInfo? FindFavourite() => OffersManager.WeaponStatTypes.SelectMany(gameStatisticsManager.GetRates)
        .Where(rate => rate.Value > 0 && slotsManager.IsItemEquipped(rate.Key) && !storageManager.IsItemBought(rate.Key))
        .OrderByDescending(rate => rate.Value).Select(rate => databaseManager.FindInfo<ShopItemInfo>(rate.Key)).FirstOrDefault();

    /// <summary>
    /// Returns false, with the shelves untouched, while server time is unknown.
    /// </summary>
    private bool UpdateItemsByServerDate()
    {
        if (!timeManager.GetServerTime(out var now)) return false;
        UpdateItemsByDate(now, isServerTime: true);
        return true;
    }

    /// <summary>
    /// Needs PeriodicEventItemsInfo, which PostResolved checks before any path leads here. The
    /// event items are stored first, because GetEventItemContainer reads them during the removal
    /// below.
    /// </summary>
    private void UpdateItemsByDate(DateTime now, bool isServerTime)
    {
        (eventItems, var inaccessible) = PeriodicEventItemsInfo!.At(now);
        if (eventItems.Count == 0 && inaccessible.Count == 0) return;
        // The shelves are about to shrink, so discounts drawn from them before have to be drawn
        // again even under the same seed.
        drawnSeed = null;
        foreach (var category in Enum.GetValues<ShopCategory>())
        {
            // Removes what is locked at this date, and event items that the player has not bought.
            Shelf(category).RemoveAll(item => slotsManager.CheckItemLock(item.GetName(), inaccessible, isServerTime)
                || GetEventItemContainer(item.GetName()) != null && !storageManager.IsItemBought(item.GetName()));
        }
    }
}
