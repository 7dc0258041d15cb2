namespace Halyard.Game.Content;

/// <summary>A set of clothes, weapons and abilities that are equipped together.</summary>
[Database("complex-items", "ComplexItem", Order = 14)]
public sealed class ComplexItem : ShopItemInfo
{
    public ComplexItemPart[] ItemList { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}
