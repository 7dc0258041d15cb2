using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>Two colliders that touch, as one side feels it.</summary>
internal struct Touch
{
    public Collider Own;
    public Collider Other;
    public Vector3 Impulse;
    public Vector3 RelativeVelocity;
    public ContactPoints Points;

    /// <summary>The step in which they last touched.</summary>
    public long At;

    /// <summary>Both rest: the contact lasts, but nothing happens in it.</summary>
    public bool IsAsleep;

    /// <summary>Somebody has heard of its beginning.</summary>
    public bool IsTold;

    public readonly Contact Contact
        => new() { Own = Own, Other = Other, Points = Points, Impulse = Impulse, RelativeVelocity = RelativeVelocity };
}
