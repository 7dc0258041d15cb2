/*
 * Defines the events that report a change of clothes, with no data attached.
 */
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Equipment;

public abstract class ChangeClothEvent : InventoryEvent;

public readonly record struct InventoryEventParameters;

public abstract class InventoryEvent : BaseEvent;
