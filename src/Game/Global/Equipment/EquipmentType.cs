namespace Halyard.Game.Global.Equipment;

public enum EquipmentType { Clothes, Archetype, Support }
