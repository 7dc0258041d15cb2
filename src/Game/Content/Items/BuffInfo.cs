namespace Halyard.Game.Content;

/// <summary>Makes the hero better for a while.</summary>
[Database("buffs", "Buff", Order = 2)]
public sealed class BuffInfo : ShopItemInfo
{
    public StatsUpgrade[] StatsUpgrade { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Buff;
}
