using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>A contact between two colliders, from the side of one of them.</summary>
public readonly struct Contact
{
    public required Collider Own { get; init; }
    public required Collider Other { get; init; }

    /// <summary>Up to four contact points.</summary>
    public required ContactPoints Points { get; init; }

    /// <summary>The impulse on the own collider in newton seconds, summed over the whole step and all points, friction included.</summary>
    public required Vector3 Impulse { get; init; }

    /// <summary>The own velocity, before the collision changed it.</summary>
    public required Vector3 Velocity { get; init; }

    /// <summary>
    /// The other's velocity minus the own one, before the collision changed them. Its dot product with the normal is positive on approach.
    /// </summary>
    public required Vector3 RelativeVelocity { get; init; }

    /// <summary>The other's velocity before the collision changed it.</summary>
    public Vector3 OtherVelocity => Velocity + RelativeVelocity;

    public Body? OtherBody => Other.Body;

    /// <summary>The first contact point.</summary>
    public Vector3 Point => Points[0].Position;

    /// <summary>The contact normal, from the other collider toward the own one: the ground's points up.</summary>
    public Vector3 Normal => Points[0].Normal;
}
