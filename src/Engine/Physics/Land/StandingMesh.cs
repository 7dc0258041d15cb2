using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Engine.Maths;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// A static mesh in the solver. Queries test it as a whole; the solver only gets the triangles near bodies, because adding one takes several
/// microseconds, and a tile of the city has thousands.
/// </summary>
[SkipLocalsInit]
internal sealed class StandingMesh : IPiece, IDynamicTreeProxy, IDistanceTestable
{
    private readonly SolidMesh mesh;

    public StandingMesh(Collider owner, RigidBody rigid, SolidMesh mesh, float depth)
    {
        (Owner, Rigid, Depth) = (owner, rigid, depth);
        this.mesh = mesh;
        var local = mesh.Bounds with { Min = mesh.Bounds.Min - new Vector3(0, depth, 0) };
        Bounds = local.Through(Rotations.Compose(rigid.Position, rigid.Orientation, Vector3.One));
    }

    public Collider Owner { get; }

    public RigidBody Rigid { get; }

    public TriangleMesh Triangles => mesh.Triangles;

    /// <summary>Metres of solid earth under each triangle.</summary>
    public float Depth { get; }

    public Box Bounds { get; }

    public JVector Velocity => JVector.Zero;

    public JBoundingBox WorldBoundingBox => new(Bounds.Min, Bounds.Max);

    int IDynamicTreeProxy.NodePtr { get; set; }

    int IPartitionedSetIndex.SetIndex { get; set; } = -1;

    /// <summary>The triangles of a region.</summary>
    public TriangleTree.BoxWalk Within(Box region) => mesh.Tree.Within(ToLocal(region));

    public bool RayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        var (from, way) = (ToLocal(origin), JVector.ConjugatedTransform(direction, Rigid.Orientation));
        int nearest = -1;
        var walk = mesh.Tree.Along(from, way, Vector3.Zero);
        while (walk.MoveNext())
        {
            if (!new TriangleColumn(Triangles, walk.Current, 0).Meets(from, way, out float distance) || distance >= walk.Reach) continue;
            // A ray does not hit the surface that it starts on.
            if (distance == 0) continue;
            (walk.Reach, nearest) = (distance, walk.Current);
        }
        lambda = walk.Reach;
        normal = nearest < 0 ? default : JVector.Transform(Triangles.Indices[nearest].Normal, Rigid.Orientation);
        return nearest >= 0;
    }

    public bool Sweep<T>(in T support, in JQuaternion orientation, in JVector position, in JVector sweep,
        out JVector point, out JVector normal, out float lambda) where T : ISupportMappable
    {
        (point, normal, lambda) = (default, default, float.PositiveInfinity);
        ShapeHelper.CalculateBoundingBox(support, orientation, position, out var box);
        // Seldom more than a few triangles: somebody's trunk that sweeps for walls passes over the ground.
        var local = ToLocal(new Box(box.Min, box.Max));
        var way = JVector.ConjugatedTransform(sweep, Rigid.Orientation);
        var walk = mesh.Tree.Along(local.Centre, way, local.Size / 2);
        while (walk.MoveNext())
        {
            if (PassesOver(support, orientation, position, way, walk.Current)) continue;
            if (!NarrowPhase.Sweep(support, new TriangleColumn(Triangles, walk.Current, Depth), orientation, Rigid.Orientation, position, Rigid.Position,
                sweep, JVector.Zero, out _, out var onTriangle, out var found, out float distance) || distance >= lambda) continue;
            (point, normal, lambda) = (onTriangle, found, distance);
            walk.Reach = distance;
        }
        return lambda < float.PositiveInfinity;
    }

    public bool Distance<T>(in T support, in JQuaternion orientation, in JVector position,
        out JVector pointA, out JVector pointB, out JVector normal, out float distance) where T : ISupportMappable
    {
        (pointA, pointB, normal, distance) = (default, default, default, float.PositiveInfinity);
        ShapeHelper.CalculateBoundingBox(support, orientation, position, out var box);
        // In growing boxes, so that few triangles are measured.
        for (float reach = 0.5f; ; reach *= 4)
        {
            var region = new Box((Vector3)box.Min - new Vector3(reach), (Vector3)box.Max + new Vector3(reach));
            foreach (int triangle in Within(region))
            {
                bool apart = NarrowPhase.Distance(support, new TriangleColumn(Triangles, triangle, Depth), orientation, Rigid.Orientation, position,
                    Rigid.Position, out var onA, out var onB, out var found, out float away);
                if (!apart)
                {
                    distance = 0;
                    return false;
                }
                if (away < distance) (pointA, pointB, normal, distance) = (onA, onB, found, away);
            }
            if (distance <= reach || region.Contains(Bounds)) return distance < float.PositiveInfinity;
        }
    }

    public bool Touches<T>(in T support, in JQuaternion orientation, in JVector position) where T : ISupportMappable
    {
        ShapeHelper.CalculateBoundingBox(support, orientation, position, out var box);
        foreach (int triangle in Within(new Box(box.Min, box.Max)))
            if (NarrowPhase.Overlap(support, new TriangleColumn(Triangles, triangle, Depth), orientation, Rigid.Orientation, position, Rigid.Position))
                return true;
        return false;
    }

    /// <summary>Finds the deepest penetration of a shape and the direction out of it; false if they don't overlap.</summary>
    public bool FindDeepest<T>(in T support, in JQuaternion orientation, in JVector position, out JVector point, out JVector normal)
        where T : ISupportMappable
    {
        (point, normal) = (default, default);
        float deepest = float.NegativeInfinity;
        ShapeHelper.CalculateBoundingBox(support, orientation, position, out var box);
        foreach (int triangle in Within(new Box(box.Min, box.Max)))
        {
            if (!NarrowPhase.Collision(support, new TriangleColumn(Triangles, triangle, Depth), orientation, Rigid.Orientation, position, Rigid.Position,
                out _, out var onTriangle, out var found, out float penetration) || penetration <= deepest) continue;
            (point, normal, deepest) = (onTriangle, found, penetration);
        }
        return deepest > float.NegativeInfinity;
    }

    /// <summary>
    /// Whether a moving shape starts above the plane of a triangle and does not come down to it. PERF: trunks that look for walls and cars that
    /// look along their lane pass over all the ground on their way.
    /// </summary>
    private bool PassesOver<T>(in T support, in JQuaternion orientation, in JVector position, in JVector way, int index) where T : ISupportMappable
    {
        const float hair = 0.0001f;
        ref readonly var triangle = ref Triangles.Indices[index];
        // The column under an overhang reaches through its plane.
        if (JVector.Dot(triangle.Normal, way) < 0 || (Depth > 0 && triangle.Normal.Y < 0)) return false;
        var up = JVector.Transform(triangle.Normal, Rigid.Orientation);
        var down = JVector.ConjugatedTransform(-up, orientation);
        support.SupportMap(down, out var lowest);
        return JVector.Dot(up, position - Rigid.Position) - JVector.Dot(down, lowest) > JVector.Dot(triangle.Normal, Triangles.Vertices[triangle.IndexA]) + hair;
    }

    private Vector3 ToLocal(in JVector place) => JVector.ConjugatedTransform(place - Rigid.Position, Rigid.Orientation);

    /// <summary>The region in local space, extended upward, because the columns reach down from the triangles.</summary>
    private Box ToLocal(Box region)
    {
        var back = Quaternion.Conjugate(Rigid.Orientation);
        var local = region.Through(Rotations.Compose(Vector3.Transform(-(Vector3)Rigid.Position, back), back, Vector3.One));
        return local with { Max = local.Max + new Vector3(0, Depth, 0) };
    }
}
