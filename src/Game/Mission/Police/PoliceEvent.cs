using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Police;

public abstract class PoliceStarsChangeEvent : PoliceEvent;

public abstract class PolicePlayerInSearchRadiusEvent : PoliceEvent;

/// <summary>The data of an event; only the part that belongs to the event is filled.</summary>
public readonly record struct PoliceEventParameters
{
    public int CurrentStars { get; init; }
    public bool PlayerInSearchRadius { get; init; }
}

public abstract class PoliceEvent : BaseEvent;
