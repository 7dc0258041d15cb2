namespace Halyard.Game.Common.Events;

/// <summary>Lifetime of a listener or of queued work.</summary>
public enum EventContextType
{
    /// <summary>Lifetime of the scene context in which it was registered.</summary>
    Scene = 0,

    /// <summary>Lifetime of the game.</summary>
    Global = 1,
}
