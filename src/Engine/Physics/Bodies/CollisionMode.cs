namespace Halyard.Engine.Physics;

public enum CollisionMode
{
    /// <summary>Checks for collisions after each step, and along the path only while the body is fast for its size.</summary>
    Discrete = 0,

    /// <summary>Always checks along the path (continuous collision detection): for cars and things that are thrown.</summary>
    Continuous = 1,
}
