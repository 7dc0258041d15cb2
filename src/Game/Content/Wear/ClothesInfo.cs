namespace Halyard.Game.Content;

/// <summary>Something to wear.</summary>
[Database("clothes", "Clothes", Order = 3)]
public class ClothesInfo : ShopItemInfo
{
    public ClothesType ClothesType { get; init; }

    /// <summary>The parts of the body that it covers; what was worn there comes off.</summary>
    public ClothesSlot[] OccupiedSlots { get; init; } = [];

    /// <summary>The model that follows the body, out of content/models.</summary>
    public string RiggedModelPrefab { get; init; } = "";

    /// <summary>Of a pack: the model that opens out of it.</summary>
    public string CanopyModel { get; init; } = "";

    /// <summary>What it does for the hero while it is worn.</summary>
    public StatsUpgrade[] StatsUpgrade { get; init; } = [];

    public bool ShowAccessoryOnMannequinOnlyAsPreview { get; init; }

    public override ShopItemType GetShopItemType() => ClothesType == ClothesType.Accessory ? ShopItemType.Accessory : ShopItemType.Clothes;

    public override IEnumerable<string> GetModels() => [ShopModel, RiggedModelPrefab, CanopyModel];
}
