/*
 * Makes a two-colour car paint a shop item; VehiclePainting.Paint puts such a palette on a
 * renderer.
 */
namespace Halyard.Game.Content;

/// <summary>A paint for cars.</summary>
[Database("vehicle-colours", "VehicleColorsName", Order = 9)]
public sealed class VehicleColorsInfo : ShopItemInfo
{
    public VehiclePalette Palette { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}
