using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Equipment;

/// <param name="Equip">Else it was taken off.</param>
public readonly record struct SlotsEquipmentEventParametrs(EquipmentType EquipmentType, IInfo Item, bool Equip);

public abstract class SlotsEquipmentEvent : BaseEvent;
