using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>Two colliders touch, told from the side of one of them.</summary>
public readonly struct Contact
{
    public required Collider Own { get; init; }
    public required Collider Other { get; init; }

    /// <summary>Up to four places where they touch.</summary>
    public required ContactPoints Points { get; init; }

    /// <summary>What the whole step gave the own side at all points, friction included, in newton seconds.</summary>
    public required Vector3 Impulse { get; init; }

    /// <summary>The other's velocity minus the own one, before the collision changed them. Its product with the normal is positive on approach.</summary>
    public required Vector3 RelativeVelocity { get; init; }

    public Body? OtherBody => Other.Body;

    /// <summary>The first of the places.</summary>
    public Vector3 Point => Points[0].Position;

    /// <summary>Points from the other thing toward the own one: the ground's points up.</summary>
    public Vector3 Normal => Points[0].Normal;
}
