/*
 * Answers ray, sweep, overlap, nearest-point and trigger questions against the solver's tree.
 * Except for the trigger visit, a query stores its filter in a field, takes candidates from the
 * tree by bounding box, drops those that Looks refuses and runs the exact test on the rest. Rays
 * and sweeps go through the shared TreeWalk, while overlaps and trigger visits hand a sink to the
 * tree. The filter, the walk and the two result lists are shared, so a query must end before the
 * next begins, and the lists must be empty in between.
 */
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

    /// <summary>
    /// Equal distances fall back to age, so the order does not hang on the tree. Colliders are not
    /// null here, because Looks lets nothing without an owner into the list.
    /// </summary>
    private static readonly Comparison<Hit> NearestFirst = static (a, b)
        => a.Distance != b.Distance ? a.Distance.CompareTo(b.Distance) : OldestFirst(a.Collider!, b.Collider!);

    private readonly DynamicTree tree;
    private readonly TreeWalk walk;
    private readonly DynamicTree.FindNearestFilterPre nearestLooks;
    private readonly List<Hit> hits = [];
    /// <summary>
    /// Must be empty when a query starts: the sink compares its count with the wanted number, and a
    /// leftover would make Touches answer true.
    /// </summary>
    private readonly List<Collider> colliders = [];
    /// <summary>
    /// Read by Looks during a query, so it has to be set before the tree is asked. It stays set
    /// afterwards until Forget or the next query.
    /// </summary>
    private QueryFilter filter;

    public SpaceQueries(DynamicTree tree)
    {
        this.tree = tree;
        walk = new(tree);
        nearestLooks = Looks;
    }

    public Hit Ray(Vector3 from, Vector3 direction, float length, in QueryFilter filter) => Ray(from, direction, length, filter, null);

    /// <summary>
    /// All hits are gathered before sorting, so a short span gets the nearest ones: with five hits
    /// and room for three, the nearest three are written and 3 is returned.
    /// </summary>
    public int RayAll(Vector3 from, Vector3 direction, float length, in QueryFilter filter, Span<Hit> into)
    {
        Ray(from, direction, length, filter, hits);
        return HandOut(into);
    }

    public Hit Sweep(in Probe probe, Vector3 direction, float length, in QueryFilter filter) => Sweep(probe, direction, length, filter, null);

    public int SweepAll(in Probe probe, Vector3 direction, float length, in QueryFilter filter, Span<Hit> into)
    {
        Sweep(probe, direction, length, filter, hits);
        return HandOut(into);
    }

    /// <summary>
    /// Gathers without a limit and cuts only after sorting, so a short span holds the oldest
    /// colliders and not those the tree happened to give first.
    /// </summary>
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

    /// <summary>
    /// A reach that is zero, negative, NaN or infinite makes the sphere unsound, so Touches says no
    /// and the result is a miss.
    /// </summary>
    public Hit Closest(Vector3 point, float reach, in QueryFilter filter)
    {
        if (!point.IsFinite()) return default;
        // PERF: a mesh looks for its nearest triangle however far that is, and a camera mostly has nothing near it.
        if (!Touches(Probe.Sphere(point, reach), filter)) return default;
        this.filter = filter;
        if (!tree.FindNearestPoint(point, reach, nearestLooks, null, out var met, out _, out var place, out _, out float distance)) return default;
        // Inside a thing there is no way to its surface: the point itself is the nearest.
        if (distance <= 0) return new(((IPiece)met!).Owner, 0, point, Vector3.Zero);
        // The normal points from the surface to the asker: for a point at height 3 over a surface
        // at height 1, the distance is 2 and the normal is (0, 1, 0).
        return new(((IPiece)met!).Owner, distance, place, (point - (Vector3)place).Unit());
    }

    /// <summary>Collects the colliders inside a trigger. Two static ones ignore each other, and so do the parts of one body.</summary>
    public void Visit(Collider trigger, CollisionRules rules, List<Collider> into)
    {
        // Without a piece the list stays as it is. Otherwise visitors are added to what the caller
        // already has in it, and the whole list is sorted.
        if (trigger.Piece is not { } space) return;
        var sink = new VisitorSink(trigger, space, rules, into);
        tree.Query(ref sink, space.WorldBoundingBox);
        into.Sort(OldestFirst);
    }

    /// <summary>Lets go of the last asker, on whom a whole scene may hang.</summary>
    public void Forget() => filter = default;

    public static Vector3 ClosestOn(ConvexPiece piece, Vector3 point)
    {
        // A point is a shape without size, so the solver's distance between shapes gives the
        // nearest place. Where the two are not apart, the point itself is returned.
        bool apart = piece.Distance(SupportPrimitives.CreatePoint(), JQuaternion.Identity, point, out _, out var place, out _, out float distance);
        return apart && distance > 0 ? place : point;
    }

    /// <summary>The nearest hit, or all of them where there is a list for them.</summary>
    private Hit Ray(Vector3 from, Vector3 direction, float length, in QueryFilter filter, List<Hit>? all)
    {
        var way = direction.Unit();
        // The negated comparison also turns away a NaN length, which a plain "length <= 0" would
        // let through.
        if (way == Vector3.Zero || !from.IsFinite() || !(length > 0)) return default;
        this.filter = filter;
        var nearest = default(Hit);
        walk.Begin(new(from, way, Vector3.Zero), length);
        while (walk.TryNext(out var shape))
        {
            if (!Looks(shape)) continue;
            // Looks has passed, so the shape has an owner and is either a ConvexPiece or a
            // StandingMesh; the cast relies on that.
            bool meets = shape is ConvexPiece piece ? piece.RayCast(from, way, out var normal, out float distance)
                : ((StandingMesh)shape).RayCast(from, way, out normal, out distance);
            // A ray does not hit the shape that it starts in.
            if (!meets || distance <= 0 || distance >= walk.Reach) continue;
            nearest = new(OwnerOf(shape), distance, from + way * distance, normal);
            // Shortening the reach makes later hits beat this one: with length 10 and hits met at
            // 6, 4 and 5, the reach goes to 6, then 4, and 5 is refused. With a list the reach
            // stays whole, and the returned hit is just the last one found.
            if (all == null) walk.Reach = distance;
            else all.Add(nearest);
        }
        return nearest;
    }

    private Hit Sweep(in Probe probe, Vector3 direction, float length, in QueryFilter filter, List<Hit>? all)
    {
        var way = direction.Unit();
        // Length 0 is allowed, unlike for a ray: it finds what the shape already overlaps where it
        // starts. NaN is refused.
        if (!probe.IsSound || !(length >= 0)) return default;
        this.filter = filter;
        return probe.Kind switch
        {
            Probe.Kinds.Sphere => Sweep(SupportPrimitives.CreateSphere(probe.Half.X), probe, way, length, all),
            Probe.Kinds.Capsule => Sweep(SupportPrimitives.CreateCapsule(probe.Half.X, probe.Half.Y), probe, way, length, all),
            _ => Sweep(SupportPrimitives.CreateBox(probe.Half), probe, way, length, all),
        };
    }

    private Hit Sweep<T>(in T support, in Probe probe, Vector3 way, float length, List<Hit>? all) where T : ISupportMappable
    {
        var (rotation, centre) = ((JQuaternion)probe.Rotation, (JVector)probe.Centre);
        ShapeHelper.CalculateBoundingBox(support, rotation, centre, out var box);
        // The walk tests the way of this upright box, not of the turned shape, so its middle and
        // half size come from the computed bounds.
        var around = new Box(box.Min, box.Max);
        IDynamicTreeProxy? met = null;
        var (place, away) = (default(JVector), default(JVector));
        walk.Begin(new(around.Centre, way, around.Size / 2), length);
        while (walk.TryNext(out var shape))
        {
            if (!Looks(shape)) continue;
            // A contact exactly at the reach counts, which a sweep of length 0 needs for its hits
            // at distance 0. Of two equally near shapes the later one wins.
            if (!Meets(support, rotation, centre, way, shape, out var point, out var normal, out float distance) || distance > walk.Reach) continue;
            if (all != null) all.Add(Describe(support, probe, way, shape, point, normal, distance));
            else (met, place, away, walk.Reach) = (shape, point, normal, distance);
        }
        // Only the winner is described, since an overlap at the start costs a second solver test.
        // The reach now equals its distance.
        return met == null ? default : Describe(support, probe, way, met, place, away, walk.Reach);
    }

    /// <summary>
    /// The target's own speed is given as zero, so only the probe moves. Because the way has length
    /// 1, the distance comes out in metres.
    /// </summary>
    private static bool Meets<T>(in T support, JQuaternion rotation, JVector centre, JVector way, IDynamicTreeProxy with,
        out JVector point, out JVector normal, out float distance) where T : ISupportMappable
    {
        if (with is StandingMesh mesh) return mesh.Sweep(support, rotation, centre, way, out point, out normal, out distance);
        var shape = (ConvexPiece)with;
        ref var data = ref shape.RigidBody.Data;
        return NarrowPhase.Sweep(support, shape, rotation, data.Orientation, centre, data.Position, way, JVector.Zero,
            out _, out point, out normal, out distance);
    }

    private bool Looks(IDynamicTreeProxy proxy)
    {
        // A triangle has no owner here: its mesh answers for all of them.
        if (OwnerOf(proxy) is not { } collider) return false;
        if (!filter.Layers.Has(collider.Object.Layer) || (collider.IsTrigger && !filter.WithTriggers)) return false;
        if (!filter.WithBodies && collider.Body != null) return false;
        // The climb through the parents runs only for colliders that passed all other tests.
        return filter.Except == null || !IsAtOrBelow(collider.Object, filter.Except);
    }

    /// <summary>
    /// Collider of a shape in the solver's tree. PERF: a question for a class is answered at once, one for an interface is looked up.
    /// </summary>
    private static Collider? OwnerOf(IDynamicTreeProxy proxy) => proxy is ConvexPiece piece ? piece.Owner : (proxy as StandingMesh)?.Owner;

    private static bool IsAtOrBelow(SceneObject thing, SceneObject top)
    {
        for (var place = thing; place != null; place = place.Parent)
            if (place == top) return true;
        return false;
    }

    /// <summary>
    /// Hits that do not fit are dropped, and the list is emptied for the next query.
    /// </summary>
    private int HandOut(Span<Hit> into)
    {
        hits.Sort(NearestFirst);
        int count = Math.Min(hits.Count, into.Length);
        for (int i = 0; i < count; i++) into[i] = hits[i];
        hits.Clear();
        return count;
    }

    private static Hit Describe<T>(in T support, in Probe probe, Vector3 way, IDynamicTreeProxy met, JVector point, JVector normal, float distance)
        where T : ISupportMappable
    {
        var owner = OwnerOf(met);
        // The solver's normal is turned round to face back against the sweep, as the fallback
        // below does with the reversed way: a sweep straight down gives (0, 1, 0).
        if (distance > 0) return new(owner, distance, point, -(Vector3)normal);
        // The solver says no more of an overlap at the start than that there is one.
        return Part(support, probe, met, out point, out normal) ? new(owner, 0, point, -(Vector3)normal) : new(owner, 0, probe.Centre, -way);
    }

    /// <summary>
    /// Tests the probe again where it starts, to get a point and a normal for an overlap. False
    /// leaves Describe with the probe's centre.
    /// </summary>
    private static bool Part<T>(in T support, in Probe probe, IDynamicTreeProxy met, out JVector point, out JVector normal) where T : ISupportMappable
    {
        if (met is StandingMesh mesh) return mesh.FindDeepest(support, probe.Rotation, probe.Centre, out point, out normal);
        var shape = (ConvexPiece)met;
        ref var data = ref shape.RigidBody.Data;
        return NarrowPhase.Collision(support, shape, probe.Rotation, data.Orientation, probe.Centre, data.Position, out _, out point, out normal, out _);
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
        // An unsound probe adds nothing, so Overlap returns 0 and Touches false.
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
            // The sink cannot stop the tree, but once enough are found the remaining candidates
            // cost only this comparison.
            if (queries.colliders.Count >= most || !queries.Looks(proxy)) return;
            if (Overlap(support, proxy, rotation, centre)) queries.colliders.Add(((IPiece)proxy).Owner);
        }
    }

    private readonly struct VisitorSink(Collider trigger, ConvexPiece space, CollisionRules rules, List<Collider> into) : ISink<IDynamicTreeProxy>
    {
        /// <summary>
        /// Uses the collision rules in place of the query filter. If triggers 3 and 7 both look for
        /// others, the run for 7 skips 3 and the run for 3 adds 7, so the pair is told once.
        /// </summary>
        public void Add(in IDynamicTreeProxy proxy)
        {
            if (proxy is TrianglePiece) return;
            var visitor = ((IPiece)proxy).Owner;
            // Static colliders have no body, so this one comparison covers two static ones (null
            // equals null) as well as parts of one body.
            if (visitor.Solid!.Body == trigger.Solid!.Body) return;
            // Of two triggers that look for others the older one speaks for both.
            if ((visitor is { IsTrigger: true, IsOnlyFound: false } && visitor.Id < trigger.Id) || !rules.Meet(trigger, visitor)) return;
            ref var own = ref space.RigidBody.Data;
            if (Overlap(space, proxy, own.Orientation, own.Position)) into.Add(visitor);
        }
    }
}
