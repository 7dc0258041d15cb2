using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>Two bodies touch, told from the side of one of them.</summary>
public readonly struct Contact
{
    public required Collider Own { get; init; }
    public required Collider Other { get; init; }

    /// <summary>Points from the other thing toward the own one: the ground's points up.</summary>
    public required Vector3 Normal { get; init; }

    public required Vector3 Point { get; init; }

    /// <summary>What the whole step gave the own body at all points, in newton seconds.</summary>
    public required Vector3 Impulse { get; init; }

    /// <summary>The other's velocity minus the own one, before the collision changed them.</summary>
    public required Vector3 RelativeVelocity { get; init; }
}
