using System.Numerics;

namespace Halyard.Engine.Physics;

public sealed class SphereCollider : Collider
{
    public Vector3 Centre
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    }

    public float Radius
    {
        get;
        set
        {
            field = value;
            Changed();
        }
    } = 0.5f;

    private protected override Box LocalBounds => new(Centre - new Vector3(Radius), Centre + new Vector3(Radius));

    private protected override Form Measure(Vector3 scale) => Form.Sphere(Centre, Radius, scale);
}
