using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Performance;

/// <summary>Raised when the quality preset or one of its effects has changed.</summary>
public abstract class QualityChangeEvent : BaseEvent;

public readonly record struct QualityChangeEventParameters;
