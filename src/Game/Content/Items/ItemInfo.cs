using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A consumable, such as a medical kit.</summary>
[Database("items", "Item", Order = 5)]
public class ItemInfo : ShopItemInfo
{
    /// <summary>The largest number that the hero can carry, before the stat adds to it.</summary>
    public int MaxCount { get; init; }

    public Key<StatTypeInfo> MaxCountStat { get; init; }

    public Key<SoundInfo> UseSound { get; init; }

    /// <summary>The effect shown on the hero when he uses one.</summary>
    [SelectiveString("VisualEffect")]
    public string VisualEffect { get; init; } = "None";

    /// <summary>Used automatically when what it restores has fallen to this fraction.</summary>
    [MinMaxRange(0, 1)]
    public float ValuePercentForAuto { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Item;
}
