namespace Halyard.Game.Common.Events;

/// <summary>How long a listener or a piece of queued work counts.</summary>
public enum EventContextType
{
    /// <summary>Until the scene context ends under which it was registered.</summary>
    Scene = 0,

    /// <summary>As long as the game runs.</summary>
    Global = 1,
}
