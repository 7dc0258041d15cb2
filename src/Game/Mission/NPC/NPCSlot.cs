/*
 * Tells NPCPlaceholders apart by place worn; explicit numbers keep values unchanged if names are
 * reordered.
 */
namespace Halyard.Game.Mission.NPC;

public enum NPCSlot { Eye = 0, Hat = 1, Body = 2, Hair = 3 }
