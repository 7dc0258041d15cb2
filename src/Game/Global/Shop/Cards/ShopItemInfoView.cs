using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Store;

namespace Halyard.Game.Global.Shop.Cards;

public enum ShopItemPriority { Minor = 0, Discount = 10, Critical = 20 }

/// <summary>An amount of a currency.</summary>
public readonly record struct Price(string Currency, int Amount)
{
    public string Icon => Currency switch { CurrencyInfo.Gems => "gem", CurrencyInfo.VideoCoins => "ticket", _ => "money" };

    public string Text => VelmorUtils.FormatNumber(Amount);

    /// <summary>Key of the text that so much is missing.</summary>
    public string ShortageKey => Currency == CurrencyInfo.Gems ? "Gems/Short" : "GO TO SHOP";

    public Price Times(int count) => this with { Amount = (int)Math.Min((long)Amount * count, int.MaxValue) };
}

/// <summary>The player's ammunition for a weapon.</summary>
/// <param name="Count">In reserve; of a thrown weapon also the one in his hand.</param>
/// <param name="Loaded">In the weapon, besides the count.</param>
/// <param name="Boxes">Ammunition boxes that refill it.</param>
public sealed record AmmoStock(string Name, Price RoundPrice, int ClipSize, int Count, int Loaded, int Max, int Boxes)
{
    public int ToFull => Math.Max(0, Max - Count);
}

public sealed record RequirementRepresentation(bool IsFulfilled, int CurrentProgression, int MaxProgression, string ShortDescription,
    string FullDescription);

/// <summary>The terms of a rental.</summary>
/// <param name="ShowBar">It runs, or has run out.</param>
public sealed record RentInfo(string RentTimeText, string RentTimeLeftText, float RentTimePercentLeft, bool ShowBar);

/// <summary>An item card: a snapshot of everything that the shop shows of an item.</summary>
public sealed record ShopItemInfoView
{
    public required ShopItemInfo Info { get; init; }
    public string Name => Info.GetName();
    public PackInfo? Pack => Info as PackInfo;
    public string Caption { get; init; } = "";
    public string Descr { get; init; } = "";
    public string Icon { get; init; } = "";
    public ShopItemPriority ItemPriority { get; init; }

    // Price.
    public Price FullPrice => new(Info.CurrencyName.Name, Info.CurrencyPrice);

    /// <summary>Price of one piece, after the discount.</summary>
    public Price Price { get; init; }

    public float Discount { get; init; }
    public bool HasDiscount => Discount > 0 && (HasCount || !IsPurchased);

    /// <summary>The share of the full price that he saves, in whole percent: a little more than the discount, since the price is rounded down.</summary>
    public int SavedPercent => (int)Math.Round(100m * (FullPrice.Amount - Price.Amount) / FullPrice.Amount);

    /// <summary>Whether the player can pay a price. Gems that can be exchanged count as money.</summary>
    public required Func<Price, bool> CanPay { get; init; }

    /// <summary>Whether there is an advert to watch, the only way to more video coins.</summary>
    public bool HasAdvert { get; init; }

    public bool IsEnoughCurrencyForBuy => IsIap || CanPay(Price);

    public bool IsIap => Info.PurchaseType == PurchaseType.Iap;

    /// <summary>The store's price; empty while it does not know the product.</summary>
    public string IapPrice { get; init; } = "";

    /// <summary>The store's product that covers the missing amount, and how much currency it brings.</summary>
    public IAPInfo? TopUp { get; init; }

    public int TopUpAmount { get; init; }

    // What stands between the player and the item.
    public bool IsSuitableLevel { get; init; }
    public IReadOnlyList<RequirementRepresentation> Requirements { get; init; } = [];
    public bool IsUnlocked { get; init; }

    /// <summary>Whether it needs waves in the arena, and the player can go there now.</summary>
    public bool LeadsToArena { get; init; }

    /// <summary>Whether it can be crafted, and the player can go to the workshop now.</summary>
    public bool LeadsToWorkshop { get; init; }

    // What he has of it.
    public bool IsPurchased { get; init; }

    /// <summary>Whether he has it for some minutes only. He can borrow it longer, or buy it.</summary>
    public bool IsBorrowed { get; init; }

    public bool IsOwned => IsPurchased && !IsBorrowed;
    public bool IsEquipped { get; init; }

    /// <summary>Whether it is always active, and never equipped by hand.</summary>
    public bool IsAutoEquipped { get; init; }

    public bool IsModable { get; init; }
    public bool AllowedInQuests { get; init; }
    public int Count { get; init; }

    /// <summary>The largest number; 0 for what is owned only once.</summary>
    public int MaxCount { get; init; }

    public bool HasCount => MaxCount > 0;

    /// <summary>Whether packs or gifts have brought more than the shop would sell.</summary>
    public bool IsOverfull => HasCount && Count > MaxCount;

    public AmmoStock? Ammo { get; init; }

    /// <summary>What an ammunition box holds for each of his guns that it refills.</summary>
    public IReadOnlyList<string> Refills { get; init; } = [];

    /// <summary>Whether the quest that he prepares for keeps it loaded, so that rounds would be bought for nothing.</summary>
    public bool HasQuestRounds { get; init; }

    public bool IsConsumableWeapon => Info is RangeWeaponInfo { IsConsumableWeapon: true };
    public RentInfo? RentInfo { get; init; }

    /// <summary>End of an event that is over; empty for other items.</summary>
    public string EndEventDate { get; init; } = "";

    /// <summary>Price of a vehicle's delivery.</summary>
    public Price? OrderPrice { get; init; }

    public bool CanOrder { get; init; }

    /// <summary>Metres to the one that has been delivered, which keeps him from ordering another; null without one.</summary>
    public float? DeliveredAway { get; init; }

    /// <summary>Title of what gives up its key to it, if anything does.</summary>
    public string Replaces { get; init; } = "";

    // What it does.
    public IReadOnlyList<ShopItemStat> Stats { get; init; } = [];

    /// <summary>Title of the equipped item with which its stats are compared.</summary>
    public string ComparedWith { get; init; } = "";

    public WeaponTier Tier => (Info as WeaponInfo)?.WeaponTier ?? WeaponTier.NoneTier;

    /// <summary>A gun's rating, and its difference to that of the gun that it would replace, else of the one in his hand.</summary>
    public int WeaponPower { get; init; }

    public int DeltaWeaponPower { get; init; }

    /// <summary>Whether nothing but its price keeps the player from buying it.</summary>
    public bool IsReady => IsUnlocked && IsSuitableLevel;

    /// <summary>Number of pieces or rounds of a purchase; 0 if there is nothing to buy.</summary>
    public int AmountOf(BuyType type)
    {
        int missing = HasCount ? Math.Max(0, MaxCount - Count) : IsOwned ? 0 : 1;
        bool isForSale = (IsReady || IsPurchased && IsConsumableWeapon) && !IsIap;
        return type switch
        {
            BuyType.BuyItem when isForSale && Pack == null => Math.Min(missing, IsConsumableWeapon ? Ammo!.ClipSize : 1),
            BuyType.BuyMaxItem when isForSale && Pack == null => missing,
            BuyType.BuyPack when isForSale && Pack != null => Math.Min(missing, 1),
            BuyType.BuyAmmo or BuyType.BuyMaxAmmo when HasQuestRounds => 0,
            BuyType.BuyAmmo when IsPurchased && Ammo != null && Ammo.ToFull >= Ammo.ClipSize => Ammo.ClipSize,
            BuyType.BuyMaxAmmo when IsPurchased && Ammo != null => Ammo.ToFull,
            BuyType.Rent when isForSale && Info.RentPrice > 0 && !IsOwned => 1,
            BuyType.OrderDelivery when IsPurchased && CanOrder => 1,
            _ => 0,
        };
    }

    /// <summary>Price of a purchase; null if there is nothing to buy. Both the buttons and the payment use it.</summary>
    public Price? Quote(BuyType type)
    {
        int amount = AmountOf(type);
        if (amount == 0) return null;
        if (type == BuyType.OrderDelivery) return OrderPrice;
        if (type == BuyType.Rent) return new(Info.CurrencyName.Name, Info.RentPrice);
        if (type is BuyType.BuyAmmo or BuyType.BuyMaxAmmo || IsConsumableWeapon && IsPurchased) return Ammo!.RoundPrice.Times(amount);

        // A thrown weapon comes with its first clip; and a gift is one piece, whatever else is taken with it.
        if (IsConsumableWeapon) return Price with { Amount = Price.Amount + Ammo!.RoundPrice.Times(Math.Max(0, amount - Ammo.ClipSize)).Amount };
        return Discount >= 1 ? FullPrice.Times(amount - 1) : Price.Times(amount);
    }
}
