using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Performance;

/// <summary>Another quality preset is in force, or one of its effects was switched.</summary>
public abstract class QualityChangeEvent : BaseEvent;

public readonly record struct QualityChangeEventParameters;
