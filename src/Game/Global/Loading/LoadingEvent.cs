using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.Loading;

/// <summary>Raised when the loading screen has opened or closed.</summary>
public abstract class LoadingEvent : BaseEvent;

public readonly record struct LoadingEventParameters(bool HasLoading);
