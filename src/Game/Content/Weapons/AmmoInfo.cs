namespace Halyard.Game.Content;

/// <summary>A type of ammunition.</summary>
[Database("ammo", "Ammo", Order = 1)]
public sealed class AmmoInfo : ShopItemInfo
{
    /// <summary>The ammunition box that refills it.</summary>
    public Key<AmmunitionBoxInfo> AmmunitionType { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}
