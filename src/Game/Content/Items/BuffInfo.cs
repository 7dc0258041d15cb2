namespace Halyard.Game.Content;

/// <summary>A timed buff of the hero's stats.</summary>
[Database("buffs", "Buff", Order = 2)]
public sealed class BuffInfo : ShopItemInfo
{
    public StatsUpgrade[] StatsUpgrade { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Buff;
}
