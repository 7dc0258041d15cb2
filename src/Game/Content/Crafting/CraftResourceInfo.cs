namespace Halyard.Game.Content;

/// <summary>A crafting material, found or gained by taking things apart.</summary>
[Database("craft-resources", "CraftResources", Order = 17)]
public sealed class CraftResourceInfo : ShopItemInfo
{
    /// <summary>The stat that raises the amounts in which it drops.</summary>
    public Key<StatTypeInfo> LootStat { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}
