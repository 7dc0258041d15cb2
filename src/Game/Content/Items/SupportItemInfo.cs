namespace Halyard.Game.Content;

/// <summary>Something worn on the back that carries the hero through the air.</summary>
[Database("support-items", "SupportItem", Order = 16)]
public class SupportItemInfo : ShopItemInfo
{
    public SupportItemSlot[] ItemSlots { get; init; } = [];

    /// <summary>Never used up.</summary>
    public bool InfinityCount { get; init; }

    /// <summary>What is seen on the body.</summary>
    public Key<ClothesInfo> ClothesName { get; init; }

    /// <summary>Comes and goes with it, if any.</summary>
    public Key<AbilityInfo> Ability { get; init; }

    public int MaxCount { get; init; }
    public Key<StatTypeInfo> MaxCountStat { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Support;
}
