namespace Halyard.Game.Content;

/// <summary>A flying aid that is worn on the back, such as a parachute.</summary>
[Database("support-items", "SupportItem", Order = 16)]
public class SupportItemInfo : ShopItemInfo
{
    public SupportItemSlot[] ItemSlots { get; init; } = [];

    /// <summary>Whether it is never used up.</summary>
    public bool InfinityCount { get; init; }

    /// <summary>The clothes that show it on the body.</summary>
    public Key<ClothesInfo> ClothesName { get; init; }

    /// <summary>The ability that it brings, if any.</summary>
    public Key<AbilityInfo> Ability { get; init; }

    public int MaxCount { get; init; }
    public Key<StatTypeInfo> MaxCountStat { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Support;
}
