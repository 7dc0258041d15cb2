using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>Raised when something is equipped or unequipped. Of a support item that is taken off, only its clothes raise one.</summary>
public abstract class SlotsEquipmentEvent : BaseEvent;

/// <param name="Equip">Else it was taken off.</param>
public readonly record struct SlotsEquipmentEventParameters(EquipmentType EquipmentType, IInfo Item, bool Equip);
