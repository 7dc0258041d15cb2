using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>What a ray or sweep met. A miss has no collider and distance 0.</summary>
public readonly record struct Hit(Collider? Collider, float Distance, Vector3 Point, Vector3 Normal)
{
    /// <summary>Metres before and behind the point in which its triangle is looked for.</summary>
    private const float Near = 0.02f;

    public bool Found => Collider != null;

    /// <summary>The body that was met; none for what never moves.</summary>
    public Body? Body => Collider?.Body;

    /// <summary>What was met is made of this. Looked up when it is asked for, so that no other ray pays for it.</summary>
    public Substance Substance
    {
        get
        {
            if (Collider is not { Transform: var place } met) return default;
            return met.StandingMesh?.SubstanceOn(place.ToLocal(Point + Normal * Near), place.ToLocal(Point - Normal * Near)) ?? met.Substance;
        }
    }
}
