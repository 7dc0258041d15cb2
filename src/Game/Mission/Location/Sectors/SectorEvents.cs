using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Location.Sectors;

public abstract class SectorEvent : BaseEvent;

public abstract class SectorActivateEvent : SectorEvent;

public abstract class SectorDeactivateEvent : SectorEvent;

/// <summary>The sectors that an event is about. The list is made for this event alone, so a listener may keep it.</summary>
public readonly record struct SectorEventParameters(IReadOnlyList<int> ReadOnlySectors);
