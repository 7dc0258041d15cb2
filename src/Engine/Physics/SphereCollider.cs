/*
 * Holds a sphere's measures for its base class; the setters only store values.
 */
using System.Numerics;

namespace Halyard.Engine.Physics;

public sealed class SphereCollider : Collider
{
    public Vector3 Centre { get; set; }
    public float Radius { get; set; } = 0.5f;
}
