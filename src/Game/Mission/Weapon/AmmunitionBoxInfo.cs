using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Refills all weapons of a kind by a share of what can be carried.</summary>
public sealed class AmmunitionBoxInfo : ShopItemInfo
{
    [MinMaxRange(0, 1)]
    public float DefaultAmmunitionRate { get; init; }

    /// <summary>Rounds that get another share.</summary>
    public AmmoRate[] AmmoRates { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}
