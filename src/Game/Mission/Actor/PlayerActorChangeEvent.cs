using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Actor;

/// <summary>Another control mode has taken over. Ask <see cref="ICurrentActorProcessor.GetCurrentActor"/> which.</summary>
public abstract class PlayerActorChangeEvent : BaseEvent;

public readonly record struct PlayerActorEventParameters;
