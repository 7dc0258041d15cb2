using System.Numerics;

namespace Halyard.Engine.Physics;

public sealed class BoxCollider : Collider
{
    public Vector3 Centre { get; set => Change(ref field, value); }

    public Vector3 Size { get; set => Change(ref field, value); } = Vector3.One;

    private protected override Box LocalBounds => new(Centre - Size / 2, Centre + Size / 2);

    private protected override Form Measure(Vector3 scale) => Form.Box(Centre, Size, scale);
}
