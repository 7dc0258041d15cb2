namespace Halyard.Game.Content;

/// <summary>A piece of clothing.</summary>
[Database("clothes", "Clothes", Order = 3)]
public class ClothesInfo : ShopItemInfo
{
    public ClothesType ClothesType { get; init; }

    /// <summary>The slots that it covers; what was worn there comes off.</summary>
    public ClothesSlot[] OccupiedSlots { get; init; } = [];

    /// <summary>The skinned model, out of content/models.</summary>
    public string RiggedModelPrefab { get; init; } = "";

    /// <summary>Model of the canopy, for a parachute pack.</summary>
    public string CanopyModel { get; init; } = "";

    /// <summary>Colours of the cape that comes with a costume, in the slot <see cref="ClothesSlot.Cloak"/>.</summary>
    public CloakColours CloakColours { get; init; }

    public bool IsCloak => CloakColours != default;

    /// <summary>Whether he flies or rides on it.</summary>
    public bool IsTravelGear => OccupiedSlots is [ClothesSlot.BackPack or ClothesSlot.SkateBoardChest, ..];

    /// <summary>Stat modifiers while it is worn.</summary>
    public StatsUpgrade[] StatsUpgrade { get; init; } = [];

    public bool ShowAccessoryOnMannequinOnlyAsPreview { get; init; }

    public override ShopItemType GetShopItemType() => ClothesType == ClothesType.Accessory ? ShopItemType.Accessory : ShopItemType.Clothes;

    public override IEnumerable<string> GetModels() => [ShopModel, RiggedModelPrefab, CanopyModel];
}
