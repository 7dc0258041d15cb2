using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// One active triangle of a static mesh in the solver. With a depth it is the top of a solid column: thin triangles let things through that are
/// thrown onto a heap.
/// </summary>
internal sealed class TrianglePiece : TriangleShape, IPiece
{
    private readonly float depth;

    public TrianglePiece(Collider owner, TriangleMesh mesh, int index, float depth) : base(mesh, index)
    {
        Owner = owner;
        this.depth = depth;
        UpdateWorldBoundingBox();
    }

    public Collider Owner { get; }

    public override void SupportMap(in JVector direction, out JVector result)
    {
        base.SupportMap(direction, out result);
        if (direction.Y < 0) result.Y -= depth;
    }

    public override void GetCenter(out JVector point)
    {
        base.GetCenter(out point);
        point.Y -= depth / 2;
    }

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        base.CalculateBoundingBox(orientation, position, out box);
        box.Min.Y -= depth;
    }
}
