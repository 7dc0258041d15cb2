/*
 * Names the kind that each concrete shop item reports through GetShopItemType; packs answer Packs
 * and skill levels Other.
 */
namespace Halyard.Game.Content;

public enum ShopItemType
{
    Weapon = 0, Clothes = 10, Accessory = 20, Vehicle = 21, Ability = 22, Item = 23, Support = 24, Other = 30, Archetype = 40, Packs = 50,
    Buff = 60,
}
