using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Actor;

/// <summary>Raised when another control mode has taken over; <see cref="ICurrentActorProcessor.GetCurrentActor"/> returns it.</summary>
public abstract class PlayerActorChangeEvent : BaseEvent;

public readonly record struct PlayerActorEventParameters;
