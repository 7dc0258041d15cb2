/*
 * Gathers all that a shop card shows about one item into a ShopItemInfoView. Build reads the
 * record, the player's belongings and the running mission, lets InfoConverter work out stats and
 * ammo, and fills a first card. WithRequirements and WithPrice then each return a copy with more
 * filled in, using properties of the card they get. The class is also the IPlayerProgress against
 * which an item's special requirements are checked, so it passes itself to them. Cards are
 * snapshots: after a purchase or a change of equipment, Build has to run again.
 */
using System.Globalization;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Equipment.Mods;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Shop.Cards;

/// <summary>Builds item cards from the records and the player's belongings.</summary>
internal sealed class ShopCards(World world) : ISubBean, IPlayerProgress
{
    /// <summary>
    /// How many leading digits of a discounted price survive the rounding.
    /// </summary>
    private const int RoundDigitsCount = 3;
    private const string DisplayDateFormat = "dd MMMM yyyy";

    [Inject] private BindoraContext context = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IVehiclePaints vehiclePaints = null!;
    [Inject] private IWeaponModsManager weaponModsManager = null!;
    [Inject] private IRentManager rentManager = null!;
    [Inject] private IBuffManager buffManager = null!;
    [Inject] private ICraftManager craftManager = null!;
    [Inject] private IIAPManager iapManager = null!;
    [Inject] private IExchangeUIController exchangeUIController = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>An item that is free and needs no level.</summary>
    public string FreeItem { get; set; } = "";

    /// <summary>
    /// Names of items whose cards get the highest priority, whatever their discount.
    /// </summary>
    public HashSet<string> PriorityItems { get; } = [];

    /// <summary>The delivery service of the running mission, if any.</summary>
    public IVehicleDeliveryManager? Delivery => world.Companion<LiveContexts>().Find<IVehicleDeliveryManager>();

    int IPlayerProgress.Level => storageManager.Lvl;
    int IPlayerProgress.ArenaRecord => preferenceManager.LoadValue(Arena.RecordKey, 0);

    /// <summary>
    /// Made on first use, because the context is injected only after construction.
    /// </summary>
    private InfoConverter Converter => field ??= context.InjectDependenciesTo<InfoConverter>();

    /// <summary>Applies a discount and rounds down to the leading digits, so that it looks like a price.</summary>
    public static int ApplyDiscount(int price, float discount)
    {
        // Without a discount the price stays exact, however many digits it has.
        if (discount <= 0) return price;
        // Decimal avoids the small errors of float. A discount of 0.15 on 12345 leaves 10493; the
        // step grows to 100, where 104 has only three digits, and the result is 10400. Results
        // below 1000 just lose their fraction.
        int rest = (int)((1 - (decimal)discount) * price), step = 1;
        while (rest / step >= Math.Pow(10, RoundDigitsCount)) step *= 10;
        return rest / step * step;
    }

    bool IPlayerProgress.Owns(string itemId) => storageManager.IsItemBought(itemId);

    bool IPlayerProgress.IsSet(string key) => preferenceManager.LoadValue(key, false);

    public ShopItemInfoView Build(string name)
    {
        var info = databaseManager.GetInfo<ShopItemInfo>(name);

        // A pack of one kind of thing has that thing's numbers.
        var content = info is PackInfo { Rewards: [var only] } ? databaseManager.FindInfo<ShopItemInfo>(only.RewardName.Name) ?? info : info;
        // Stats, ammo and counts come from the content, while name, price and ownership stay those
        // of the pack itself.
        var (stats, replaced) = Converter.CastShopInfoStats(content);
        var ammo = Converter.AmmoOf(content);
        // The card of a consumable weapon takes its count and maximum from its ammo, so such a
        // weapon needs an ammo record.
        bool isThrown = content is RangeWeaponInfo { IsConsumableWeapon: true };
        // A buff counts as purchased only while it runs, and the default form always does, without
        // an entry in the storage.
        bool isPurchased = info is BuffInfo ? buffManager.GetBuffTimeLeft(name) > 0 : name == ArchetypePackShopInfo.Default
            || storageManager.IsItemBought(name);
        // Only guns have a rating here. 0 stands for none and also keeps the difference in rating
        // at 0.
        int rating = info is RangeWeaponInfo gun ? gun.WeaponRating : 0;
        // A rent time of zero or more marks an item as borrowed. Items that are only for rent
        // always get rent details; others get them just while borrowed, and then without the text
        // for the remaining time.
        var card = new ShopItemInfoView
        {
            Info = info,
            Caption = localizationManager.Translate(info.TitleKey),
            Descr = localizationManager.Translate(info is VehicleColorsInfo ? "About a paint" : info.DescriptionKey),
            Icon = info.Icon != "" ? info.Icon : ShopShelves.IconOf(info.ShopCategory),
            CanPay = exchangeUIController.CanPay,
            HasAdvert = adsManager.IsRewardReady(),
            IsSuitableLevel = name == FreeItem || storageManager.Lvl >= info.LvlRequired,
            // A quest's preparation hides the menu's ways out, so there would be none from the workshop.
            LeadsToWorkshop = craftManager.GetCraftRecipeByItem(name) is { } recipe && !craftManager.IsAlreadyCrafted(recipe)
                && !gameConditionManager.PreparingForQuest(),
            IsPurchased = isPurchased,
            IsBorrowed = info is { RentPrice: > 0 } && rentManager.GetRentTimeLeft(name) >= 0,
            IsEquipped = info is VehicleColorsInfo ? vehiclePaints.Chosen == name : slotsManager.IsItemEquipped(name),
            IsAutoEquipped = info is ItemInfo or VehicleInfo or BuffInfo or PackInfo or AmmunitionBoxInfo
                or { ShopCategory: ShopCategory.VehicleWeapon } || info is AbilityInfo ability && ability.IsOnlyForForms(databaseManager),
            IsModable = info is WeaponInfo && weaponModsManager.ItemIsModdable(name),
            AllowedInQuests = IsAllowedInQuests(info),
            Count = isThrown ? ammo!.Count : storageManager.GetItemCount(content.GetName()),
            MaxCount = isThrown ? ammo!.Max : Converter.MaxCountOf(content),
            Ammo = ammo,
            Refills = info is AmmunitionBoxInfo box ? [.. Converter.RefillsOf(box)] : [],
            HasQuestRounds = info is RangeWeaponInfo && !isThrown && world.Companion<LiveContexts>().Find<IQuestManager>()?.BringsRounds(info.ShopCategory) == true,
            RentInfo = info.OwnershipType == OwnershipType.Rent ? RentOf(info) : rentManager.GetRentTimeLeft(name) >= 0 ? RentOf(info) with { RentTimeText = "" } : null,
            EndEventDate = shopManager.GetEventItemContainer(name)?.EndEventDate.ToString(DisplayDateFormat, CultureInfo.CurrentCulture) ?? "",
            OrderPrice = info is VehicleInfo vehicle ? Converter.OrderPriceOf(vehicle) : null,
            CanOrder = info is VehicleInfo && Delivery?.IsCanOrderVehicle(name) == true,
            DeliveredAway = info is VehicleInfo ? Delivery?.DistanceTo(name) : null,
            Stats = stats,
            ComparedWith = replaced == null ? "" : localizationManager.Translate(replaced.TitleKey),
            Replaces = slotsManager.FindRival(info) is { } rival ? localizationManager.Translate(rival.TitleKey) : "",
            WeaponPower = rating,
            DeltaWeaponPower = rating == 0 ? 0 : rating - RatingToBeat(info, replaced),
        };
        // Both steps read the card filled above, such as IsPurchased and FullPrice, so they can't
        // be part of its initializer.
        return WithPrice(WithRequirements(card));
    }

    private ShopItemInfoView WithRequirements(ShopItemInfoView card)
    {
        var requirements = card.Info.SpecialRequirements.Select(databaseManager.GetInfo).ToList();
        // Any one of the three is enough. An item without requirements is unlocked, since
        // TrueForAll holds for an empty list.
        bool isUnlocked = card.IsPurchased || storageManager.IsItemUnlocked(card.Name)
            || requirements.TrueForAll(requirement => requirement.IsFulfilled(this));
        // The way to the arena is shown only if it helps: the item is still locked, a requirement
        // for arena waves is unmet, the arena exists, and no quest is running or being prepared.
        return card with
        {
            Requirements = [.. requirements.Select(CreateRequirementRepresentation)],
            IsUnlocked = isUnlocked,
            LeadsToArena = !isUnlocked && Arena.IsOpen(world) && !gameConditionManager.IsQuestActive() && !gameConditionManager.PreparingForQuest()
                && requirements.Exists(requirement => requirement is ArenaWavesRequirement && !requirement.IsFulfilled(this)),
        };
    }

    private ShopItemInfoView WithPrice(ShopItemInfoView card)
    {
        // The free item gets the full discount, which makes its price 0. Packs get none here, and
        // everything else gets what the shop manager grants.
        float discount = card.Name == FreeItem ? 1 : card.Pack != null ? 0 : shopManager.GetDiscount(card.Info);
        var price = card.FullPrice with { Amount = ApplyDiscount(card.FullPrice.Amount, discount) };
        card = card with { Discount = discount, Price = price };
        if (card.IsIap && iapManager.GetIapByID(card.Info.IapName, out var product)) card = card with { IapPrice = product.Price ?? "" };
        // If the player lacks the currency, this looks for a store product that covers the reduced
        // price, not the full one. The card stays without a top-up if there is none.
        if (!card.IsEnoughCurrencyForBuy && iapManager.HasProducts
            && iapManager.GetIapByItemCost(price.Currency, price.Amount, out var topUp, out int amount))
            card = card with { TopUp = topUp, TopUpAmount = amount };
        // Being wanted outranks a discount, so a reduced quest item is still critical.
        bool isWanted = PriorityItems.Contains(card.Name) || shopManager.IsQuestItem(card.Name);
        return card with { ItemPriority = isWanted ? ShopItemPriority.Critical : card.HasDiscount ? ShopItemPriority.Discount
            : ShopItemPriority.Minor };
    }

    private RequirementRepresentation CreateRequirementRepresentation(SpecialRequirement requirement)
    {
        object? argument = requirement.DescriptionArgument;
        // Some requirements name another item by its key; the player should read its translated
        // title instead.
        if (argument is Key<ShopItemInfo> item) argument = localizationManager.Translate(databaseManager.GetInfo(item).TitleKey);
        return new(requirement.IsFulfilled(this), requirement.GetCurrentProgression(this), requirement.GetMaxProgression(),
            Say(requirement.ShortDescriptionKey, argument), Say(requirement.FullDescriptionKey, argument));
    }

    /// <summary>
    /// The rating that a gun is measured against: that of the weapon it replaces, or its own if it
    /// is equipped, which makes the difference 0. Failing both, the saved rating of the equipped
    /// weapon counts, and the shop's default if none was saved.
    /// </summary>
    private int RatingToBeat(ShopItemInfo gun, ShopItemInfo? replaced)
        => (replaced ?? (slotsManager.IsItemEquipped(gun.GetName()) ? gun : null)) is WeaponInfo own ? own.WeaponRating
            : preferenceManager.LoadValue(WeaponInfo.EquippedRatingKey, shopManager.GetDefaultWeaponRating());

    private RentInfo RentOf(ShopItemInfo info)
    {
        string name = info.GetName();
        // Rounded up, so a buff with 0.2 seconds left still shows 1 and not the text for an ended
        // rent.
        int left = info is BuffInfo ? (int)MathF.Ceiling(buffManager.GetBuffTimeLeft(name)) : rentManager.GetRentTimeLeft(name);
        string leftText = left > 0 ? Say("TimeLeft", Durations.Minutes(left)) : Say("RentTimeIsOver").Split('\n')[0];
        // The share left for the bar: 300 of 1200 seconds give 0.25. Negative time counts as 0,
        // and a rent time of 0 is raised to 1 to avoid dividing by zero. The last value is true
        // while time is left and, except for buffs, also after an earlier rent.
        return new(Say("AbbreviatedMinute", info.RentTimeInSeconds / 60), leftText, Math.Max(0, left) / (float)Math.Max(1, info.RentTimeInSeconds),
            left > 0 || info is not BuffInfo && rentManager.ItemWasInRent(name));
    }

    /// <summary>
    /// A pack is allowed only if all its forms are; items other than forms and their packs are not
    /// restricted here.
    /// </summary>
    private bool IsAllowedInQuests(ShopItemInfo info) => info switch
    {
        ArchetypeInfo form => form.AllowedInQuests,
        ArchetypePackShopInfo pack => pack.Archetypes.All(form => databaseManager.GetInfo(form).AllowedInQuests),
        _ => true,
    };

    /// <summary>
    /// An empty key means that there is no text, so it isn't looked up.
    /// </summary>
    private string Say(string key, params object?[] values)
        => key == "" ? "" : localizationManager.Translate(new LocalizationManager.String(key, values));
}
