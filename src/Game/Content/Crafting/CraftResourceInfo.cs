namespace Halyard.Game.Content;

/// <summary>Found or taken apart, and made into something better.</summary>
[Database("craft-resources", "CraftResources", Order = 17)]
public sealed class CraftResourceInfo : ShopItemInfo
{
    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}
