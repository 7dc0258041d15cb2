namespace Halyard.Game.Content;

/// <summary>Several things for one price.</summary>
[Database("packs", "ShopPacks", Order = 13)]
public sealed class PackInfo : ShopItemInfo
{
    /// <summary>Can be bought again and again.</summary>
    public bool IsConsumable { get; init; }

    public Reward[] Rewards { get; init; } = [];

    public bool IsMultiReward() => Rewards.Length > 1;

    /// <summary>An error for a pack that holds nothing.</summary>
    public Reward GetFirstReward() => Rewards[0];

    public override ShopItemType GetShopItemType() => ShopItemType.Packs;
}
