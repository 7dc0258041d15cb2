namespace Halyard.Game.Content;

/// <summary>Something to use up, such as a medical kit.</summary>
[Database("items", "Item", Order = 5)]
public sealed class ItemInfo : ShopItemInfo
{
    /// <summary>How many the hero can carry, before the stat adds to it.</summary>
    public int MaxCount { get; init; }

    public Key<StatTypeInfo> MaxCountStat { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}
