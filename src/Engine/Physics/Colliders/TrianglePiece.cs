using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// One triangle of a mesh that stands still. With a depth it is the top of a solid column: thin triangles let about a fifth of all
/// small things through that are thrown onto a heap.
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

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        (normal, lambda) = (default, 0);
        ref readonly var triangle = ref Mesh.Indices[Index];
        var corner = Mesh.Vertices[triangle.IndexA];
        var (ab, ac) = (Mesh.Vertices[triangle.IndexB] - corner, Mesh.Vertices[triangle.IndexC] - corner);
        var across = JVector.Cross(direction, ac);
        float facing = JVector.Dot(ab, across);
        // From behind a triangle is air.
        if (facing <= 0) return false;
        var from = origin - corner;
        float u = JVector.Dot(from, across);
        var around = JVector.Cross(from, ab);
        float v = JVector.Dot(direction, around);
        // A hair wider than it is, or a ray down the seam between two triangles would fall through the ground.
        float hair = facing * 1e-5f;
        if (u < -hair || v < -hair || u + v > facing + hair) return false;
        lambda = JVector.Dot(ac, around) / facing;
        normal = triangle.Normal;
        return lambda >= 0;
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
