using System.Runtime.CompilerServices;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// One active triangle of a static mesh in the solver. With a depth it is the top of a solid column: thin triangles let things through that are
/// thrown onto a heap. Used again for other triangles.
/// </summary>
internal sealed class TrianglePiece : TriangleShape, IPiece
{
    /// <summary>Height of the normal below which a triangle is a wall, like that of a kerb.</summary>
    private const float LeastSlope = 0.3f;

    private float depth;

    public TrianglePiece(StandingMesh mesh, int index) : base(mesh.Triangles, index) => Take(mesh);

    public Collider Owner { get; private set; } = null!;

    /// <summary>How many bodies need it now. Without any it is not in the solver.</summary>
    public int Needed { get; set; }

    /// <summary>Whether there is solid earth under it. A triangle that stands upright, like that of a kerb, is a wall.</summary>
    public bool IsEarth => depth > 0 && Up.Y > LeastSlope;

    /// <summary>Its normal in world space.</summary>
    public JVector Up => JVector.Transform(Mesh.Indices[Index].Normal, RigidBody!.Orientation);

    /// <summary>
    /// Becomes another triangle, with a new identity. PERF: the solver means a triangle to be made once and for all, but a drive through the city
    /// needs fifteen others in each frame, and their garbage would be most of what is left of it.
    /// </summary>
    public void Become(StandingMesh mesh, int index)
    {
        this.Renew();
        (MeshOf(this), IndexOf(this)) = (mesh.Triangles, index);
        Take(mesh);
    }

    /// <summary>Forgets its mesh once it has left the solver, or a spare one would keep the last city in memory.</summary>
    public void LetGo() => (Owner, MeshOf(this), Needed) = (null!, null!, 0);

    /// <summary>Whether a point is in the earth under this triangle, and how deep.</summary>
    public bool Holds(in JVector place, out float sunk)
    {
        const float hair = 0.001f;
        var up = Up;
        GetWorldVertices(out var a, out var b, out var c);
        sunk = JVector.Dot(up, a - place);
        return sunk > 0 && sunk < depth && IsInside(a, b, place, up) && IsInside(b, c, place, up) && IsInside(c, a, place, up);

        static bool IsInside(in JVector from, in JVector to, in JVector point, in JVector up)
            => JVector.Dot(JVector.Cross(to - from, point - from), up) >= -hair * (to - from).Length();
    }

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

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = nameof(Mesh))]
    private static extern ref TriangleMesh MeshOf(TriangleShape triangle);

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = nameof(Index))]
    private static extern ref int IndexOf(TriangleShape triangle);

    private void Take(StandingMesh mesh)
    {
        (Owner, depth) = (mesh.Owner, mesh.Depth);
        UpdateWorldBoundingBox();
    }
}
