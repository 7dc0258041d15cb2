using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>What a ray or sweep met. A miss has no collider and distance 0.</summary>
public readonly record struct Hit(Collider? Collider, float Distance, Vector3 Point, Vector3 Normal)
{
    public bool Found => Collider != null;

    /// <summary>The body that was met; none for what never moves.</summary>
    public Body? Body => Collider?.Body;
}
