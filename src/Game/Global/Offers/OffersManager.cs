/*
 * Compares the guns for sale with the equipped ones and returns those worth offering. The first
 * GetItems keeps guns that rate above an equipped one of their type and splits them by price; the
 * second builds on it and picks one for each weapon slot. A rating combines damage, fire rate and
 * skills with a bonus for use taken from the statistics. Without an equipped gun, whatever is for
 * sale qualifies.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Offers;

public sealed class OffersManager : Component, IOffersManager
{
    /// <summary>Statistics that count for how long each gun is used.</summary>
    public static readonly IReadOnlyList<GameStatisticsType> WeaponStatTypes =
    [
        GameStatisticsType.FavoritePistol, GameStatisticsType.FavoriteRifle, GameStatisticsType.FavoriteShotgun, GameStatisticsType.FavoriteHeavy,
        GameStatisticsType.FavoriteSMG, GameStatisticsType.FavoriteRPG,
    ];

    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;

    /// <summary>
    /// Read from the database at first use and kept from then on.
    /// </summary>
    private List<RangeWeaponInfo> RangeWeaponsList
        => field ??= [.. databaseManager.GetAllInfoByType<RangeWeaponInfo>().Where(weapon => weapon.DamageType != DamageType.EyeLaser)];

    public void GetItems(out List<ShopItemInfo> availableList, out List<ShopItemInfo> needMoneyList, float percentRate)
    {
        var shares = ReadStatistics();
        var equipped = RangeWeaponsList.FindAll(weapon =>
            storageManager.IsItemBought(weapon.GetName()) && slotsManager.IsItemEquipped(weapon.GetName()));
        var offered = RangeWeaponsList.FindAll(IsForSale);
        if (equipped.Count > 0)
        {
            // Guns later in the database list come first in the offers.
            offered.Reverse();
            // Two equipped guns of one type can both be beaten by the same rival, hence Distinct.
            offered = [.. equipped.SelectMany(own => offered.Where(other => other.WeaponType == own.WeaponType && Rate(other) > Rate(own)))
                .Distinct()];
        }
        availableList = [.. offered.Where(weapon => IsWithin(weapon, percentRate))];
        needMoneyList = [.. offered.Where(weapon => !IsWithin(weapon, percentRate))];

        // A gun with a share of 0.5 counts one and a half times, so a rival without recorded use
        // must beat 150 if its plain rate is 100.
        float Rate(RangeWeaponInfo weapon) => (1 + shares.GetValueOrDefault(weapon.GetName())) * CalculateRangeWeaponRate(weapon);
    }

    public void GetItems(out List<ShopItemInfo> itemsList, float currencyMultiplier)
    {
        GetItems(out var available, out var dearer, 1);
        var chosen = new OrderedDictionary<WeaponSlot, ShopItemInfo>();
        foreach (var weapon in available.OfType<WeaponInfo>().Where(weapon => IsWithin(weapon, currencyMultiplier)))
        {
            // A lower number wins within one currency, and also against a price that is not in
            // gems. A gun for 40 gems thus replaces one for 500 money, but one for 30 money does
            // not replace it.
            if (!chosen.TryGetValue(weapon.WeaponSlot, out var other) || weapon.CurrencyPrice < other.CurrencyPrice
                && (weapon.CurrencyName == other.CurrencyName || other.CurrencyName.Name != CurrencyInfo.Gems)) chosen[weapon.WeaponSlot] = weapon;
        }
        // Only fills slots that are still empty, so a dearer gun never displaces an affordable
        // one. These pass only with a multiplier above 1.
        foreach (var weapon in dearer.OfType<WeaponInfo>().Where(weapon => IsWithin(weapon, currencyMultiplier)))
            chosen.TryAdd(weapon.WeaponSlot, weapon);
        itemsList = [.. chosen.Values];
    }

    /// <summary>
    /// Leaves out guns without a price, owned ones, and those that a quest is about to give.
    /// </summary>
    private bool IsForSale(RangeWeaponInfo weapon)
        => weapon is { CurrencyPrice: > 0, ShopCategory: not (ShopCategory.Abilities or ShopCategory.VehicleWeapon) }
        && !storageManager.IsItemBought(weapon.GetName()) && !globalQuestManager.IsAboutToGive(weapon.GetName());

    /// <summary>
    /// With 1000 money and a rate of 1.5, prices up to 1500 pass.
    /// </summary>
    private bool IsWithin(ShopItemInfo item, float rate) => item.CurrencyPrice <= storageManager.GetItemCount(item.CurrencyName.Name) * rate;

    /// <summary>Damage per second, including the hero's skills.</summary>
    private float CalculateRangeWeaponRate(RangeWeaponInfo weapon)
    {
        var family = weapon.StatFamily.IsNone ? new() : databaseManager.GetInfo(weapon.StatFamily);
        // Skills are added to 1 as fractions, and the one for ammunition counts too: damage 20
        // with 0.1, fire rate 5 with none and ammunition with 0.2 give 20 * 1.1 * 5 * 1.2 = 132.
        return weapon.Damage * Factor(family.DamageStat) * weapon.FireRate * Factor(family.FireRateStat) * Factor(family.MaxAmmoStat);

        float Factor(Key<StatTypeInfo> stat) => stat.IsNone ? 1 : 1 + statsManager.GetStatValue(stat.Name);
    }

    /// <summary>Reads the fraction of its kind's total use for each used gun.</summary>
    private Dictionary<string, float> ReadStatistics()
    {
        var times = new Dictionary<string, float>();
        // Each gun gets the sum of its whole kind. Pistols used for 10 and 30 both get 40, a lone
        // rifle 20; the total over guns is 100, and the shares are 0.4, 0.4 and 0.2.
        foreach (var rates in WeaponStatTypes.Select(gameStatisticsManager.GetRates))
            foreach (string weapon in rates.Keys) times[weapon] = rates.Values.Sum();
        float all = times.Values.Sum();
        // Without recorded use the result is empty, which avoids dividing by zero, and Rate then
        // adds no bonus.
        return all > 0 ? times.ToDictionary(time => time.Key, time => time.Value / all) : [];
    }
}
