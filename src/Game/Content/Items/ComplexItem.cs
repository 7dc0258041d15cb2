namespace Halyard.Game.Content;

/// <summary>Clothes, weapons and abilities that are put on together.</summary>
[Database("complex-items", "ComplexItem", Order = 14)]
public sealed class ComplexItem : ShopItemInfo
{
    public ComplexItemPart[] ItemList { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}
