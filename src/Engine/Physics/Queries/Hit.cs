using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>Result of a ray cast or sweep. A miss has no collider and distance 0.</summary>
public readonly record struct Hit(Collider? Collider, float Distance, Vector3 Point, Vector3 Normal)
{
    /// <summary>Distance in metres before and behind the point in which its triangle is searched for.</summary>
    private const float Near = 0.02f;

    public bool Found => Collider != null;

    /// <summary>The body that was hit; null for static colliders.</summary>
    public Body? Body => Collider?.Body;

    /// <summary>Surface type at the point. Looked up on first use, so that no other ray pays for it.</summary>
    public Substance Substance
    {
        get
        {
            if (Collider is not { Transform: var place } met) return default;
            return met.StandingMesh?.SubstanceOn(place.ToLocal(Point + Normal * Near), place.ToLocal(Point - Normal * Near)) ?? met.Substance;
        }
    }
}
