namespace Halyard.Game.Content;

/// <summary>Found or taken apart, and made into something better.</summary>
[Database("craft-resources", "CraftResources", Order = 17)]
public sealed class CraftResourceInfo : ShopItemInfo
{
    /// <summary>The skill that raises the amounts in which it drops.</summary>
    public Key<StatTypeInfo> LootStat { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}
