namespace Halyard.Engine.Physics;

public enum CollisionMode
{
    /// <summary>Looks where the body stands after each step, and along its way only while it is fast for its size.</summary>
    Discrete = 0,

    /// <summary>Always looks along the way: for cars and things that are thrown.</summary>
    Continuous = 1,
}
