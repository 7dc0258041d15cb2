using System.Numerics;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>The base of everything that can be bought. The table of prices fills it for all kinds.</summary>
public abstract class ShopItemInfo : ContentInfo, ITitled, IPreviewItem
{
    private string? titleKey;
    private string? descriptionKey;

    public ShopCategory ShopCategory { get; init; } = ShopCategory.None;
    public PreviewCategory PreviewCategory { get; init; }

    /// <summary>Condition under which the shop shows the item. One without a price is never shown.</summary>
    public DisplayType DisplayType { get; init; } = DisplayType.DontShow;

    /// <summary>The model in the shop's preview.</summary>
    public string ShopModel { get; init; } = "";

    /// <summary>Whether loading screens may show its model.</summary>
    public bool IsToShowInPreviewOnLoadScreen { get; init; }

    /// <summary>Rotation in degrees in which its model begins to turn there. A yaw of 90 shows its side, one of 180 its front.</summary>
    public Vector3 PreviewScreenRotationAngles { get; init; } = new(0, 60, 0);

    [SelectiveString(KeyLists.Icons)]
    public string Icon { get; set; } = "";

    /// <summary>Text keys of title and description: by default its name, and "About" before it.</summary>
    public string TitleKey { get => titleKey ?? GetName(); init => titleKey = value; }

    public string DescriptionKey { get => descriptionKey ?? "About " + TitleKey; init => descriptionKey = value; }

    [SelectiveString("ShopPreviewAnim")]
    public string ShopPreviewAnim { get; init; } = "None";

    public ShopTimeLineType ShopPreviewVfx { get; init; }

    public Key<CurrencyInfo> CurrencyName { get; init; } = new(CurrencyInfo.Money);

    [MinMaxRange(0, 100_000_000)]
    public int CurrencyPrice { get; init; }

    /// <summary>The hero's level at which it is unlocked.</summary>
    [MinMaxRange(0, 100)]
    public int LvlRequired { get; init; } = 1;

    public Key<SpecialRequirement>[] SpecialRequirements { get; init; } = [];
    public OwnershipType OwnershipType { get; init; }
    public int RentTimeInSeconds { get; init; }

    /// <summary>Price of borrowing it for that time, beside the price of owning it; 0 where it is not lent.</summary>
    public int RentPrice { get; init; }

    public PurchaseType PurchaseType { get; init; }

    /// <summary>The store's product id, for what costs real money.</summary>
    public string IapName { get; init; } = "";

    public abstract ShopItemType GetShopItemType();

    public virtual string GetPreviewModel() => ShopModel;

    public override IEnumerable<string> GetModels() => [ShopModel];
}
