namespace Halyard.Game.Content;

/// <summary>A bundle of several items for one price.</summary>
[Database("packs", "ShopPacks", Order = 13)]
public sealed class PackInfo : ShopItemInfo
{
    /// <summary>Whether it can be bought repeatedly.</summary>
    public bool IsConsumable { get; init; }

    public Reward[] Rewards { get; init; } = [];

    public bool IsMultiReward() => Rewards.Length > 1;

    /// <summary>The first reward. A pack without rewards throws.</summary>
    public Reward GetFirstReward() => Rewards[0];

    public override ShopItemType GetShopItemType() => ShopItemType.Packs;
}
