/*
 * Describes a ball, whose setters mark it for an update through Change.
 */
using System.Numerics;

namespace Halyard.Engine.Physics;

public sealed class SphereCollider : Collider
{
    public Vector3 Centre { get; set => Change(ref field, value); }

    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    private protected override Box LocalBounds => new(Centre - new Vector3(Radius), Centre + new Vector3(Radius));

    /// <summary>
    /// The largest scale axis counts: (1, 2, 1) doubles the radius.
    /// </summary>
    private protected override Form Measure(Vector3 scale) => Form.Sphere(Centre, Radius, scale);
}
