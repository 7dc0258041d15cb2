namespace Halyard.Game.Content;

/// <summary>Rounds for one weapon or a few.</summary>
[Database("ammo", "Ammo", Order = 1)]
public sealed class AmmoInfo : ShopItemInfo
{
    /// <summary>The box that refills them.</summary>
    public Key<AmmunitionBoxInfo> AmmunitionType { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}
