using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.DataStructures;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// Runs queries on the solver's tree. PERF: its filters are delegates, so they are created once and read the running query from fields: one query at
/// a time.
/// </summary>
internal sealed class SpaceQueries
{
    /// <summary>Sorts by age. The tree grows in another way in each run, and results need a fixed order.</summary>
    private static readonly Comparison<Collider> OldestFirst = static (a, b) => a.Id.CompareTo(b.Id);

    private static readonly Comparison<Hit> NearestFirst = static (a, b)
        => a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : OldestFirst(a.Collider!, b.Collider!);

    private readonly DynamicTree tree;
    private readonly DynamicTree.RayCastFilterPre rayLooks;
    private readonly DynamicTree.RayCastFilterPost rayMeets;
    private readonly DynamicTree.RayCastFilterPost rayCollects;
    private readonly DynamicTree.SweepCastFilterPre sweepLooks;
    private readonly DynamicTree.SweepCastFilterPost sweepCollects;
    private readonly DynamicTree.FindNearestFilterPre nearestLooks;
    private readonly List<Hit> hits = [];
    private readonly List<Collider> colliders = [];
    private QueryFilter filter;
    private Vector3 from;
    private Vector3 way;
    private Probe swept;

    public SpaceQueries(DynamicTree tree)
    {
        this.tree = tree;
        rayLooks = Looks;
        sweepLooks = Looks;
        nearestLooks = Looks;
        rayMeets = StartsOutside;
        rayCollects = Collect;
        sweepCollects = Collect;
    }

    public Hit Ray(Vector3 from, Vector3 direction, float length, in QueryFilter filter)
    {
        way = direction.Unit();
        if (way == Vector3.Zero || !from.IsFinite() || !(length > 0)) return default;
        this.filter = filter;
        return tree.RayCast(from, way, length, rayLooks, rayMeets, out var met, out var normal, out float distance)
            ? new(((IPiece)met!).Owner, distance, from + way * distance, normal) : default;
    }

    public int RayAll(Vector3 from, Vector3 direction, float length, in QueryFilter filter, Span<Hit> into)
    {
        way = direction.Unit();
        if (way == Vector3.Zero || !from.IsFinite() || !(length > 0)) return 0;
        (this.filter, this.from) = (filter, from);
        hits.Clear();
        tree.RayCast(from, way, length, rayLooks, rayCollects, out _, out _, out _);
        return HandOut(into);
    }

    public Hit Sweep(in Probe probe, Vector3 direction, float length, in QueryFilter filter)
    {
        way = direction.Unit();
        if (!probe.IsSound || !(length >= 0)) return default;
        (this.filter, swept) = (filter, probe);
        bool found = Cast(length, null, out var met, out var point, out var normal, out float distance);
        return found ? Describe(met!, point, normal, distance) : default;
    }

    public int SweepAll(in Probe probe, Vector3 direction, float length, in QueryFilter filter, Span<Hit> into)
    {
        way = direction.Unit();
        if (!probe.IsSound || !(length >= 0)) return 0;
        (this.filter, swept) = (filter, probe);
        hits.Clear();
        Cast(length, sweepCollects, out _, out _, out _, out _);
        return HandOut(into);
    }

    public int Overlap(in Probe probe, in QueryFilter filter, Span<Collider> into)
    {
        Gather(probe, filter, int.MaxValue);
        colliders.Sort(OldestFirst);
        int count = Math.Min(colliders.Count, into.Length);
        for (int i = 0; i < count; i++) into[i] = colliders[i];
        colliders.Clear();
        return count;
    }

    public bool Touches(in Probe probe, in QueryFilter filter)
    {
        Gather(probe, filter, most: 1);
        bool any = colliders.Count > 0;
        colliders.Clear();
        return any;
    }

    public Hit Closest(Vector3 point, float reach, in QueryFilter filter)
    {
        if (!point.IsFinite()) return default;
        this.filter = filter;
        if (!tree.FindNearestPoint(point, reach, nearestLooks, null, out var met, out _, out var place, out _, out float distance)) return default;
        // Inside a thing there is no way to its surface: the point itself is the nearest.
        if (distance <= 0) return new(((IPiece)met!).Owner, 0, point, Vector3.Zero);
        return new(((IPiece)met!).Owner, distance, place, (point - (Vector3)place).Unit());
    }

    /// <summary>Collects the colliders inside a trigger. Two static ones ignore each other, and so do the parts of one body.</summary>
    public void Visit(Collider trigger, CollisionRules rules, List<Collider> into)
    {
        if (trigger.Piece is not { } space) return;
        var sink = new VisitorSink(trigger, space, rules, into);
        tree.Query(ref sink, space.WorldBoundingBox);
        into.Sort(OldestFirst);
    }

    public static Vector3 ClosestOn(Piece piece, Vector3 point)
    {
        bool apart = piece.Distance(SupportPrimitives.CreatePoint(), JQuaternion.Identity, point, out _, out var place, out _, out float distance);
        return apart && distance > 0 ? place : point;
    }

    private bool Looks(IDynamicTreeProxy proxy)
    {
        // Its mesh answers for every triangle.
        if (proxy is TrianglePiece) return false;
        var collider = ((IPiece)proxy).Owner;
        if (!filter.Layers.Has(collider.Object.Layer) || (collider.IsTrigger && !filter.WithTriggers)) return false;
        return filter.Except == null || !IsAtOrBelow(collider.Object, filter.Except);
    }

    private static bool IsAtOrBelow(SceneObject thing, SceneObject top)
    {
        for (var place = thing; place != null; place = place.Parent)
            if (place == top) return true;
        return false;
    }

    private static bool StartsOutside(DynamicTree.RayCastResult hit) => hit.Lambda > 0;

    private bool Collect(DynamicTree.RayCastResult hit)
    {
        if (hit.Lambda > 0) hits.Add(new(((IPiece)hit.Entity!).Owner, hit.Lambda, from + way * hit.Lambda, hit.Normal));
        // A hit that counted would hide all that lies behind it.
        return false;
    }

    private bool Collect(DynamicTree.SweepCastResult hit)
    {
        hits.Add(Describe(hit.Entity!, hit.PointB, hit.Normal, hit.Lambda));
        return false;
    }

    private int HandOut(Span<Hit> into)
    {
        hits.Sort(NearestFirst);
        int count = Math.Min(hits.Count, into.Length);
        for (int i = 0; i < count; i++) into[i] = hits[i];
        hits.Clear();
        return count;
    }

    private bool Cast(float length, DynamicTree.SweepCastFilterPost? meets,
        out IDynamicTreeProxy? met, out JVector point, out JVector normal, out float distance)
    {
        return swept.Kind switch
        {
            Probe.Kinds.Sphere => tree.SweepCastSphere(swept.Half.X, swept.Centre, way, length, sweepLooks, meets,
                out met, out _, out point, out normal, out distance),
            Probe.Kinds.Capsule => tree.SweepCastCapsule(swept.Half.X, swept.Half.Y, swept.Rotation, swept.Centre, way, length, sweepLooks, meets,
                out met, out _, out point, out normal, out distance),
            _ => tree.SweepCastBox(swept.Half, swept.Rotation, swept.Centre, way, length, sweepLooks, meets,
                out met, out _, out point, out normal, out distance),
        };
    }

    private Hit Describe(IDynamicTreeProxy met, JVector point, JVector normal, float distance)
    {
        var owner = ((IPiece)met).Owner;
        if (distance > 0) return new(owner, distance, point, -(Vector3)normal);
        // The solver says no more of an overlap at the start than that there is one.
        bool found = swept.Kind switch
        {
            Probe.Kinds.Sphere => Part(SupportPrimitives.CreateSphere(swept.Half.X), met, out point, out normal),
            Probe.Kinds.Capsule => Part(SupportPrimitives.CreateCapsule(swept.Half.X, swept.Half.Y), met, out point, out normal),
            _ => Part(SupportPrimitives.CreateBox(swept.Half), met, out point, out normal),
        };
        return found ? new(owner, 0, point, -(Vector3)normal) : new(owner, 0, swept.Centre, -way);
    }

    private bool Part<T>(in T support, IDynamicTreeProxy met, out JVector point, out JVector normal) where T : ISupportMappable
    {
        if (met is StandingMesh mesh) return mesh.FindDeepest(support, swept.Rotation, swept.Centre, out point, out normal);
        ref var data = ref ((RigidBodyShape)met).RigidBody.Data;
        return NarrowPhase.Collision(support, (RigidBodyShape)met, swept.Rotation, data.Orientation, swept.Centre, data.Position, out _, out point, out normal, out _);
    }

    private static bool Overlap<T>(in T support, IDynamicTreeProxy with, JQuaternion rotation, JVector centre) where T : ISupportMappable
    {
        if (with is StandingMesh mesh) return mesh.Touches(support, rotation, centre);
        var shape = (RigidBodyShape)with;
        ref var data = ref shape.RigidBody.Data;
        return NarrowPhase.Overlap(support, shape, rotation, data.Orientation, centre, data.Position);
    }

    private void Gather(in Probe probe, in QueryFilter filter, int most)
    {
        if (!probe.IsSound) return;
        this.filter = filter;
        switch (probe.Kind)
        {
            case Probe.Kinds.Sphere: Gather(SupportPrimitives.CreateSphere(probe.Half.X), probe, most); break;
            case Probe.Kinds.Capsule: Gather(SupportPrimitives.CreateCapsule(probe.Half.X, probe.Half.Y), probe, most); break;
            default: Gather(SupportPrimitives.CreateBox(probe.Half), probe, most); break;
        }
    }

    private void Gather<T>(in T support, in Probe probe, int most) where T : ISupportMappable
    {
        ShapeHelper.CalculateBoundingBox(support, probe.Rotation, probe.Centre, out var box);
        var sink = new OverlapSink<T>(this, support, probe.Rotation, probe.Centre, most);
        tree.Query(ref sink, box);
    }

    private readonly struct OverlapSink<T>(SpaceQueries queries, T support, JQuaternion rotation, JVector centre, int most) : ISink<IDynamicTreeProxy>
        where T : ISupportMappable
    {
        public void Add(in IDynamicTreeProxy proxy)
        {
            if (queries.colliders.Count >= most || !queries.Looks(proxy)) return;
            if (Overlap(support, proxy, rotation, centre)) queries.colliders.Add(((IPiece)proxy).Owner);
        }
    }

    private readonly struct VisitorSink(Collider trigger, Piece space, CollisionRules rules, List<Collider> into) : ISink<IDynamicTreeProxy>
    {
        public void Add(in IDynamicTreeProxy proxy)
        {
            if (proxy is TrianglePiece) return;
            var visitor = ((IPiece)proxy).Owner;
            if (visitor.Solid!.Body == trigger.Solid!.Body) return;
            // Of two triggers that look for others the older one speaks for both.
            if ((visitor is { IsTrigger: true, IsOnlyFound: false } && visitor.Id < trigger.Id) || !rules.Meet(trigger, visitor)) return;
            ref var own = ref space.RigidBody.Data;
            if (Overlap(space, proxy, own.Orientation, own.Position)) into.Add(visitor);
        }
    }
}
