using Halyard.Game.Common.Events;

namespace Halyard.Game.Content.Stats;

/// <summary>Raised when stats may have changed, so that cached values have to be read again.</summary>
public abstract class StatsRecalculateEvent : BaseEvent;

public readonly record struct StatsRecalculateEventParameters;
