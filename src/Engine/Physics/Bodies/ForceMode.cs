namespace Halyard.Engine.Physics;

/// <summary>How a push is meant: over the whole step or at once, and less for heavier bodies or alike for all.</summary>
public enum ForceMode
{
    /// <summary>Newtons, over the next step.</summary>
    Force = 0,

    /// <summary>Newton seconds, at once.</summary>
    Impulse = 1,

    /// <summary>Metres a second, at once, whatever the mass.</summary>
    VelocityChange = 2,

    /// <summary>Metres a second squared, over the next step, whatever the mass.</summary>
    Acceleration = 3,
}
