using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <summary>Something was put on or taken off. Of a support item that is taken off, only its clothes tell.</summary>
public abstract class SlotsEquipmentEvent : BaseEvent;

/// <param name="Equip">Else it was taken off.</param>
public readonly record struct SlotsEquipmentEventParameters(EquipmentType EquipmentType, IInfo Item, bool Equip);
