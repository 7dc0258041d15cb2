/*
 * Names places for worn flying aids; ItemSlots of SupportItemInfo can list several.
 */
namespace Halyard.Game.Content;

public enum SupportItemSlot { None = 0, BackPack = 10 }
