using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Rounds for one weapon or a few.</summary>
public sealed class AmmoInfo : ShopItemInfo
{
    /// <summary>The box that refills them.</summary>
    public Key<AmmunitionBoxInfo> AmmunitionType { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}
