using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>A running contact between two colliders, as one side sees it.</summary>
internal struct ContactSide
{
    public Collider Own;
    public Collider Other;
    public Vector3 Impulse;
    public Vector3 Velocity;
    public Vector3 RelativeVelocity;
    public ContactPoints Points;

    /// <summary>The step in which they last touched.</summary>
    public long At;

    /// <summary>Whether both sleep: the contact lasts, but raises no events.</summary>
    public bool IsAsleep;

    /// <summary>Whether its beginning was reported.</summary>
    public bool IsTold;

    public readonly Contact Contact
        => new() { Own = Own, Other = Other, Points = Points, Impulse = Impulse, Velocity = Velocity, RelativeVelocity = RelativeVelocity };
}
