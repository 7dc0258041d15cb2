using Halyard.Game.Common.Events;

namespace Halyard.Game.Content.Stats;

/// <summary>The hero's numbers may have changed: read again what you keep of them.</summary>
public abstract class StatsRecalculateEvent : BaseEvent;

public readonly record struct StatsRecalculateEventParameters;
