/*
 * Works out the figures on an item's card from its record, the hero's stats and what he owns or
 * wears. CastShopInfoStats is the main path: StatsOf lists the item's stats by its kind,
 * FindReplaced picks the equipped item to compare with, and the two lists are merged by key. Ammo,
 * refills, carrying limits and delivery prices are separate questions with their own methods.
 * Nothing is cached, so each call reflects the belongings and skills of that moment.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Shop.Cards;

/// <summary>Computes the stats on an item's card, including the hero's skills.</summary>
internal sealed class InfoConverter : ISubBean
{
    private const int OrderRoundingValue = 5000;
    private const decimal OrderMultiplier = 0.1m;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IExchangeUIController exchangeUiController = null!;

    /// <summary>The item's stats, each compared with the equipped item that it would replace.</summary>
    public (List<ShopItemStat> Stats, ShopItemInfo? Replaced) CastShopInfoStats(ShopItemInfo item)
    {
        var stats = StatsOf(item);
        if (FindReplaced(item) is not { } replaced) return (stats, null);
        var others = StatsOf(replaced);
        // Stats that only the replaced item has are added with the value 0, so that the card shows
        // the loss. If an item with A 10 replaces one with A 5 and B 3, the card has A 10 against
        // 5 and B 0 against 3.
        var lost = others.Where(other => !stats.Exists(stat => stat.Key == other.Key)).Select(other => other with { Value = 0, Upgraded = 0, Figure = "" });
        return ([.. stats.Concat(lost).Select(stat => stat with { Compared = others.Find(other => other.Key == stat.Key)?.Value ?? 0 })], replaced);
    }

    /// <summary>
    /// Null for anything but a gun, for gadgets, and for guns whose ammo has no record.
    /// </summary>
    public AmmoStock? AmmoOf(ShopItemInfo item)
    {
        if (item is not RangeWeaponInfo gun || gun is IGadgetWeapon || databaseManager.FindInfo<AmmoInfo>(gun.AmmoType.ToString()) is not { } ammo)
            return null;
        int count = storageManager.GetItemCount(ammo.GetName()),
            loaded = storageManager.GetItemCount(storageManager.GetAmmoTypeCartridge(gun.GetName()));
        // A consumable weapon has no separate magazine to show: 3 in stock and 2 loaded count as 5
        // and 0.
        if (gun.IsConsumableWeapon) (count, loaded) = (count + loaded, 0);
        int max = FamilyOf(gun).CapacityOf(gun, statsManager);
        return new(ammo.GetName(), new(ammo.CurrencyName.Name, ammo.CurrencyPrice), gun.CartridgeClipSize, count, loaded, max,
            storageManager.GetItemCount(ammo.AmmunitionType.ToString()));
    }

    /// <summary>The guns that the hero carries and that a box refills, each with the rounds that it brings.</summary>
    public IEnumerable<string> RefillsOf(AmmunitionBoxInfo box)
    {
        List<IInfo> equipped = [];
        slotsManager.GetAllEquippedItems(equipped);
        foreach (var gun in equipped.OfType<RangeWeaponInfo>())
        {
            if (databaseManager.FindInfo<AmmoInfo>(gun.AmmoType.ToString()) is not { } ammo) continue;
            // The box brings a share of the gun's full capacity, cut to whole rounds: a rate of
            // 0.25 and a capacity of 30 give 7. Guns that would get less than one round are left
            // out.
            int rounds = (int)(box.GetAmmunitionRate(ammo.GetName(), ammo.AmmunitionType.ToString()) * FamilyOf(gun).CapacityOf(gun, statsManager));
            if (rounds > 0) yield return localizationManager.SayNamed(localizationManager.Translate(gun.TitleKey), $"+{rounds}");
        }
    }

    /// <summary>The largest number of a kit or parachute that the hero can carry; 0 for everything else.</summary>
    public int MaxCountOf(ShopItemInfo item) => item switch
    {
        ItemInfo kit => kit.MaxCount + (int)ValueOf(kit.MaxCountStat),
        SupportItemInfo { InfinityCount: false } support => support.MaxCount + (int)ValueOf(support.MaxCountStat),
        _ => 0,
    };

    /// <summary>Delivery price of a vehicle: a tenth of its price, in money, rounded up.</summary>
    public Price OrderPriceOf(VehicleInfo vehicle)
    {
        bool isGems = vehicle.CurrencyName.Name == CurrencyInfo.Gems;
        // A gem price is first converted into money, then the tenth is rounded up to the next
        // 5000. A price of 120000 in money gives 12000, which is 2.4 steps, so 3 steps or 15000.
        decimal share = vehicle.CurrencyPrice * OrderMultiplier * (isGems ? exchangeUiController.GetExchangeValue() : 1);
        return new(isGems ? CurrencyInfo.Money : vehicle.CurrencyName.Name, (int)Math.Ceiling(share / OrderRoundingValue) * OrderRoundingValue);
    }

    /// <summary>
    /// Guns come before other weapons because they are weapons too. Support items that come with
    /// clothes show the stats of those clothes, and a set lists the stats of its parts one after
    /// another without adding them up. Kinds not listed have no stats.
    /// </summary>
    private List<ShopItemStat> StatsOf(ShopItemInfo item) => item switch
    {
        RangeWeaponInfo gun =>
        [
            Improved("Damage", "damage", gun.Damage, FamilyOf(gun).DamageStat, ShopConst.MaxDamage),
            Improved("FireRate", "firerate", gun.FireRate, FamilyOf(gun).FireRateStat, ShopConst.MaxFireRate),
            Whole(Improved("ClipSize", "magazine", gun.CartridgeClipSize, FamilyOf(gun).CartridgeClipSizeStat, ShopConst.MaxClipSize)),
        ],
        WeaponInfo weapon => [Improved("Damage", "damage", weapon.Damage, FamilyOf(weapon).DamageStat, ShopConst.MaxDamage)],
        VehicleInfo vehicle =>
        [
            SpeedOf(vehicle),
            Improved("Sturdiness", "armour", vehicle.DefaultHealth, default, ShopConst.MaxVehicleHealth),
        ],
        ClothesInfo clothes => [.. clothes.StatsUpgrade.Select(Modifier)],
        BuffInfo buff => [.. buff.StatsUpgrade.Select(Modifier)],
        SupportItemInfo { ClothesName.IsNone: false } support => StatsOf(databaseManager.GetInfo(support.ClothesName)),
        ComplexItem set => [.. set.ItemList.Select(part => databaseManager.GetInfo(part.Name)).OfType<ShopItemInfo>().SelectMany(StatsOf)],
        _ => [],
    };

    /// <summary>
    /// Null means that there is nothing to compare with, as for an item that is already equipped.
    /// Clothes are compared with the first worn piece in their slots that has stats, weapons with
    /// one in the same slot.
    /// </summary>
    private ShopItemInfo? FindReplaced(ShopItemInfo item)
    {
        if (slotsManager.IsItemEquipped(item.GetName())) return null;
        if (item is ClothesInfo clothes)
            return clothes.OccupiedSlots.Select(slotsManager.GetClothInSlot).FirstOrDefault(worn => worn?.StatsUpgrade.Length > 0);
        if (item is not WeaponInfo weapon) return null;
        if (weapon.ShopCategory == ShopCategory.VehicleWeapon) return FindUpgraded(weapon);
        List<IInfo> equipped = [];
        slotsManager.GetAllEquippedItems(equipped);
        // Both must be guns or both not, so a gun is never compared with another kind of weapon
        // that shares its slot.
        return equipped.OfType<WeaponInfo>()
            .FirstOrDefault(other => other.WeaponSlot == weapon.WeaponSlot && other is RangeWeaponInfo == weapon is RangeWeaponInfo);
    }

    /// <summary>The robots' gun that a crafted one replaces, as good as the player has it.</summary>
    private WeaponInfo? FindUpgraded(WeaponInfo crafted)
    {
        // The crafted weapon is listed as a grade of its plain one, so the search goes from the
        // grade back to the plain weapon and then to the best grade owned. Without such a plain
        // weapon or an owned grade, or if the crafted one is itself the best, there is no
        // comparison.
        var plain = databaseManager.GetAllInfoByType<WeaponInfo>().FirstOrDefault(gun => gun.CraftedGrades.Any(grade => grade.Name == crafted.GetName()));
        string? own = plain?.BestGrade(storageManager.IsItemBought);
        return own == null || own == crafted.GetName() ? null : databaseManager.GetInfo<WeaponInfo>(own);
    }

    /// <summary>
    /// A skill adds a fraction of the plain value. With 20 damage, a skill at 0.25 and a maximum of
    /// 0.5, the value is 25 and the best reachable value 30. Without a stat both stay 20.
    /// </summary>
    private ShopItemStat Improved(string key, string icon, float plain, Key<StatTypeInfo> stat, float max)
        => new(key, localizationManager.Translate(key), icon, plain * (1 + ValueOf(stat)),
            plain * (1 + (stat.IsNone ? 0 : statsManager.GetStatMaxValue(stat.Name))), max);

    private ShopItemStat SpeedOf(VehicleInfo vehicle)
    {
        float most = vehicle.SpeedLimitAt(statsManager.GetStatMaxValue(StatTypes.CarSpeed));
        // Rounded before the figure is made, so that text and bar show the same speed.
        var speed = Whole(new("Skill/Speed", localizationManager.Translate("Skill/Speed"), "car",
            vehicle.SpeedLimitAt(statsManager.GetStatValue(StatTypes.CarSpeed)), most, ShopConst.MaxVehicleSpeed));
        return speed with { Figure = localizationManager.Translate(new("Kilometres an hour"), [speed.Value]) };
    }

    /// <summary>
    /// MathF.Round takes halves to the even number, so 12.5 becomes 12.
    /// </summary>
    private static ShopItemStat Whole(ShopItemStat stat) => stat with { Value = MathF.Round(stat.Value), Upgraded = MathF.Round(stat.Upgraded) };

    private ShopItemStat Modifier(StatsUpgrade upgrade)
    {
        var stat = databaseManager.GetInfo(upgrade.StatName);
        // The bar shows sizes without a sign, so a reduction has a length as well; the signed gain
        // goes only into the text. No skill improves a modifier, so its value and its upgraded
        // value are equal.
        float gain = stat.GainAt(upgrade.Modifier), most = stat.GainAt(ShopConst.GetStatMaxValue(stat.GetName()));
        return new(stat.GetName(), localizationManager.Translate(stat.TitleKey), stat.Icon == "" ? "skill" : stat.Icon, MathF.Abs(gain), MathF.Abs(gain), MathF.Abs(most))
        {
            Figure = stat.Unit == StatUnit.Switch ? localizationManager.Translate("On") : localizationManager.SayGain(stat, gain),
            IsSwitch = stat.Unit == StatUnit.Switch,
        };
    }

    private float ValueOf(Key<StatTypeInfo> stat) => stat.IsNone ? 0 : statsManager.GetStatValue(stat.Name);

    /// <summary>
    /// A weapon without a family gets an empty one, which spares the callers a null check.
    /// </summary>
    private WeaponFamilyInfo FamilyOf(WeaponInfo weapon) => weapon.StatFamily.IsNone ? new() : databaseManager.GetInfo(weapon.StatFamily);
}
