namespace Halyard.Game.Content;

/// <summary>Several things for one price.</summary>
[Database("packs", "ShopPacks", Order = 13)]
public sealed class PackInfo : ShopItemInfo
{
    /// <summary>Can be bought again and again.</summary>
    public bool IsConsumable { get; init; }

    public Reward[] Rewards { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Packs;
}
