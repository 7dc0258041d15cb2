/*
 * Splits clothing into the two kinds that ClothesInfo.GetShopItemType maps to shop types.
 */
namespace Halyard.Game.Content;

public enum ClothesType { Clothes = 0, Accessory = 1 }
