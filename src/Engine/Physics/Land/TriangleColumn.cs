using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>Support function of a triangle; with a depth it is the top of a solid column.</summary>
internal readonly struct TriangleColumn : ISupportMappable
{
    private readonly JVector a;
    private readonly JVector b;
    private readonly JVector c;
    private readonly float depth;

    public TriangleColumn(TriangleMesh mesh, int index, float depth)
    {
        ref readonly var triangle = ref mesh.Indices[index];
        (a, b, c) = (mesh.Vertices[triangle.IndexA], mesh.Vertices[triangle.IndexB], mesh.Vertices[triangle.IndexC]);
        this.depth = depth;
    }

    public void SupportMap(in JVector direction, out JVector result)
    {
        float ofA = JVector.Dot(a, direction), ofB = JVector.Dot(b, direction), ofC = JVector.Dot(c, direction);
        result = ofA >= ofB && ofA >= ofC ? a : ofB >= ofC ? b : c;
        if (direction.Y < 0) result.Y -= depth;
    }

    public void GetCenter(out JVector point)
    {
        point = (a + b + c) * (1 / 3f);
        point.Y -= depth / 2;
    }

    /// <summary>Intersects a ray with the triangle's front; the distance is in lengths of its direction.</summary>
    public bool Meets(in JVector origin, in JVector direction, out float distance)
    {
        distance = 0;
        var (ab, ac) = (b - a, c - a);
        var across = JVector.Cross(direction, ac);
        float facing = JVector.Dot(ab, across);
        // A triangle is only solid from its front.
        if (facing <= 0) return false;
        var from = origin - a;
        float u = JVector.Dot(from, across);
        var around = JVector.Cross(from, ab);
        float v = JVector.Dot(direction, around);
        // A hair wider than it is, or a ray down the seam between two triangles would fall through the ground.
        float hair = facing * 1e-5f;
        if (u < -hair || v < -hair || u + v > facing + hair) return false;
        distance = JVector.Dot(ac, around) / facing;
        return distance >= 0;
    }
}
