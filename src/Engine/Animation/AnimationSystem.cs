namespace Halyard.Engine.Animation;

/// <summary>Steps all animators of a world at their moments.</summary>
public sealed class AnimationSystem
{
    internal AnimationSystem(World world) => World = world;

    public World World { get; }

    /// <summary>Animators that move bodies advance with the physics; their speed is the body's in the same step.</summary>
    internal void Step() { }

    /// <summary>All other animators advance, and for all the shown pose is found.</summary>
    internal void Frame() { }
}
