namespace Halyard.Game.Common.Events;

/// <summary>Lifetime of a listener or of queued work.</summary>
public enum EventContextType
{
    /// <summary>Until the scene context ends in which it was registered.</summary>
    Scene = 0,

    /// <summary>As long as the game runs.</summary>
    Global = 1,
}
