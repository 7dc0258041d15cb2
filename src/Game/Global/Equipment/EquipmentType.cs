/*
 * Names the kinds of equipment that handlers report when raising events.
 */
namespace Halyard.Game.Global.Equipment;

public enum EquipmentType { None = 0, Cloth = 1, Weapon = 2, Skill = 3, Ability = 4, Support = 5, Archetype = 6, ArchetypePack = 7 }
