namespace Halyard.Engine.Physics;

/// <summary>How a force acts: over the whole step or at once, and depending on the mass or not.</summary>
public enum ForceMode
{
    /// <summary>A force in newtons, over the next step.</summary>
    Force = 0,

    /// <summary>An impulse in newton seconds, at once.</summary>
    Impulse = 1,

    /// <summary>A change of velocity in metres a second, at once, whatever the mass.</summary>
    VelocityChange = 2,

    /// <summary>An acceleration in metres a second squared, over the next step, whatever the mass.</summary>
    Acceleration = 3,
}
