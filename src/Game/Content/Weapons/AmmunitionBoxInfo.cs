using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>An ammunition box: refills all weapons of a kind by a fraction of what can be carried.</summary>
[Database("ammo-boxes", "AmmunitionType", Order = 12)]
public sealed class AmmunitionBoxInfo : ShopItemInfo
{
    [MinMaxRange(0, 1)]
    public float DefaultAmmunitionRate { get; init; }

    /// <summary>Rounds with a different fraction.</summary>
    public AmmoRate[] AmmoRates { get; init; } = [];

    /// <summary>The refilled fraction for a type of rounds; 0 if they come in another box.</summary>
    public float GetAmmunitionRate(string ammoType, string ammunition)
    {
        if (ammoType == "" || ammunition != GetName()) return 0;
        foreach (var rate in AmmoRates)
            if (rate.Ammo.Name == ammoType) return rate.Rate;
        return DefaultAmmunitionRate;
    }

    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}
