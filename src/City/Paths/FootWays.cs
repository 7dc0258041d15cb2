using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Paths;

/// <summary>
/// The network of footways: both pavements of every street, corners, crossings, alleys, paths and the ways into courtyards. Links go both ways.
/// </summary>
public sealed class FootWays : PathMap
{
    /// <summary>Height in metres of the pavements above the road.</summary>
    public const float KerbHeight = 0.14f;

    private const float Spacing = 12, WalkingSpeed = 1.4f, Shoulder = 0.3f;

    /// <summary>Length in metres up to which a link is straight, whatever corner or hump lies between.</summary>
    private const float ShortCut = 4;

    /// <summary>Largest distance in metres from the end of a pavement to its corner, and from a gate or a guard's post to a pavement.</summary>
    private const float FarthestCorner = 45, FarthestWalk = 120;

    private const float HighestHump = 0.4f;

    /// <summary>Fractions of a link at which the height of the ground is sampled.</summary>
    private static readonly float[] Humps = [0.25f, 0.5f, 0.75f];

    private readonly AreaIndex<Area> walls = new();
    private readonly Dictionary<StreetArm, Sides> ends = [];

    /// <summary>Both pavements of a street where it reaches a node, as seen from the node.</summary>
    private readonly record struct Sides(PathPoint Left, PathPoint Right);

    public FootWays(StreetNet streets, Ground ground, BlockMap blocks, IEnumerable<GuardedPlan> guarded) : base(ground)
    {
        foreach (var building in blocks.Built.Buildings) walls.Add(building.Outline, building.Outline);
        foreach (var site in blocks.Sites)
            if (!site.IsOpenGround) walls.Add(site.Area, site.Area);
        foreach (var edge in streets.Edges)
            if (edge.Street.Level == 0) Lay(edge);
        foreach (var arm in streets.Nodes.SelectMany(node => node.Arms))
            if (arm.Ramp > 0) LayOnRamp(arm);
        foreach (var node in streets.Nodes) JoinPavements(node);
        foreach (var passage in blocks.Built.Passages) LeadInto(passage);
        int publicPoints = Points.Count;
        foreach (var area in guarded) PostGuards(area);
        foreach (var point in Points.Skip(publicPoints)) point.IsPrivate = true;
    }

    private static bool CanWalk(StreetEdge edge) => edge.Street.Level == 0 && (!edge.Kind.ForCars || edge.Kind.Pavement > 0);

    private void Lay(StreetEdge edge)
    {
        float from = edge.Start.Setback + 1, to = edge.Length - edge.End.Setback - 1;
        float right = RightOf(edge);
        if (!edge.Kind.ForCars)
        {
            var (first, last) = LayRow(edge, from, to, 0);
            ends[edge.Start] = new(first, first);
            ends[edge.End] = new(last, last);
        }
        else if (CanWalk(edge))
        {
            var one = LayRow(edge, from, to, right);
            var other = LayRow(edge, from, to, -right);
            ends[edge.Start] = new(other.First, one.First);
            ends[edge.End] = new(one.Last, other.Last);
        }
        else
        {
            if (IsCrossed(edge.From, from)) ends[edge.Start] = new(Spot(edge, from, -right), Spot(edge, from, right));
            if (IsCrossed(edge.To, to)) ends[edge.End] = new(Spot(edge, to, right), Spot(edge, to, -right));
        }

        // Nobody walks along a motor road, but people cross it where other streets meet it, unless it leads onto a bridge there.
        bool IsCrossed(StreetNode node, float along) => !edge.HasDeckAt(along) && node.Arms.Exists(arm => CanWalk(arm.Edge));
    }

    /// <summary>Lays the pavements beside a bridge's ramp, which end where it leaves the ground.</summary>
    private void LayOnRamp(StreetArm arm)
    {
        var edge = arm.Edge;
        float near = arm.Setback + 1, far = arm.Ramp - 1, right = RightOf(edge);
        if (far < near) return;
        var (from, to) = arm.AtStart ? (near, far) : (edge.Length - far, edge.Length - near);
        var one = LayRow(edge, from, to, right);
        var other = LayRow(edge, from, to, -right);
        ends[arm] = arm.AtStart ? new(other.First, one.First) : new(one.Last, other.Last);
    }

    private (PathPoint First, PathPoint Last) LayRow(StreetEdge edge, float from, float to, float right)
    {
        int pieces = Math.Max(1, (int)MathF.Ceiling((to - from) / Spacing));
        PathPoint first = Spot(edge, from, right), last = first;
        for (int i = 1; i <= pieces; i++)
        {
            var point = Spot(edge, float.Lerp(from, to, i / (float)pieces), right);
            point.IsSpawner = i < pieces;
            Join(last, point);
            last = point;
        }
        return (first, last);
    }

    private void JoinPavements(StreetNode node)
    {
        var arms = node.Arms.Where(ends.ContainsKey).ToList();
        for (int i = 0; i < arms.Count; i++)
        {
            StreetArm arm = arms[i], next = arms[(i + 1) % arms.Count];
            var here = ends[arm];
            if (arms.Count > 1) GoRoundCorner(node, arm, next);
            bool isJunction = arms.Count > 2 || arm.Edge.Kind.Pavement == 0;
            if (here.Left == here.Right || !isJunction && arms.Count > 1) continue;
            Join(here.Left, here.Right);
            if (arm.Edge.Kind.ForCars) here.Left.IsCrossing = here.Right.IsCrossing = true;
        }
    }

    /// <summary>Follows the pavement from the left of one street to the right of the next instead of cutting across the corner.</summary>
    private void GoRoundCorner(StreetNode node, StreetArm arm, StreetArm next)
    {
        var (from, inFrom) = WalkIn(ends[arm].Left, arm, -1, node);
        var (to, inTo) = WalkIn(ends[next].Right, next, 1, node);
        Vector2 a = from.Ground, b = to.Ground;
        // Two paths would meet in the middle of the road that they lead to.
        bool meetOnRoad = !arm.Edge.Kind.ForCars && !next.Edge.Kind.ForCars && node.Arms.Exists(other => other.Edge.Kind.ForCars);
        bool hasCorner = !meetOnRoad && Vector2.Distance(a, b) > ShortCut;
        if (hasCorner && Lines.Meet(a, a + inFrom * FarthestCorner, b, b + inTo * FarthestCorner, out float share, out _))
        {
            var at = a + inFrom * FarthestCorner * share;
            var corner = Add(at, DeckAt(at, arm.Edge) ?? DeckAt(at, next.Edge) ?? Ground.PavementAt(at), -inFrom, WalkingSpeed);
            corner.IsSpawner = true;
            Join(from, corner);
            from = corner;
        }
        Join(from, to);
    }

    /// <summary>
    /// Extends a pavement towards its node, and returns the last point and the direction there. Streets that meet at a sharp angle end far from their
    /// node, so it runs beside one of them until another is near. The side is 1 to the right and -1 to the left of somebody who looks out from the
    /// node.
    /// </summary>
    private (PathPoint Last, Vector2 Inwards) WalkIn(PathPoint last, StreetArm arm, int side, StreetNode node)
    {
        var (edge, inwards) = (arm.Edge, -arm.Out);
        int direction = arm.AtStart ? 1 : -1;
        for (float fromNode = arm.Setback + 1 - Spacing; fromNode > Spacing / 2; fromNode -= Spacing)
        {
            float along = arm.AtStart ? fromNode : edge.Length - fromNode, right = RightOf(edge) * side * direction;
            var at = edge.At(along).Beside(right);
            if (node.Arms.Exists(other => other != arm && Lines.Nearest(other.Edge.Line, at).Away < RightOf(other.Edge) + 1)) break;
            var point = Spot(edge, along, right);
            point.IsSpawner = true;
            Join(last, point);
            (last, inwards) = (point, -edge.At(along).Ahead * direction);
        }
        return (last, inwards);
    }

    /// <summary>Leads from the nearest pavement between two houses into the courtyard behind them.</summary>
    private void LeadInto(Passage passage)
    {
        if (!IsFree(passage.Street, passage.Court) || NearestInSight(passage.Street) is not { } pavement) return;
        var inwards = Vector2.Normalize(passage.Court - passage.Street);
        var gate = Add(passage.Street, Ground.PavementAt(passage.Street), inwards, WalkingSpeed);
        var inside = Add(passage.Court, Ground.PavementAt(passage.Court), inwards, WalkingSpeed);
        inside.IsSpawner = true;
        Join(pavement, gate);
        Join(gate, inside);
    }

    /// <summary>Adds guards' posts all round guarded ground, a little inside its edge, wherever a guard can walk to.</summary>
    private void PostGuards(GuardedPlan guarded)
    {
        const float spacing = 24, inside = 3;
        var ground = Area.Of(guarded.At);
        var posts = ground.Grow(-inside).Outline;
        if (posts.Length == 0) return;
        foreach (var at in Lines.Divide([.. posts, posts[0]], spacing).SkipLast(1))
        {
            if (Ground.IsWater(at) || NearestInSight(at) is not { } neighbour) continue;
            var post = Add(at, Ground.PavementAt(at), Vector2.Normalize(at - ground.Centre), WalkingSpeed);
            (post.Guards, post.IsSpawner) = (guarded.Guards, true);
            Join(post, neighbour);
        }
    }

    private PathPoint? NearestInSight(Vector2 at) => Points
        .Where(point => Vector2.DistanceSquared(at, point.Ground) < FarthestWalk * FarthestWalk && IsOnGround(point))
        .OrderBy(point => Vector2.DistanceSquared(at, point.Ground))
        .FirstOrDefault(point => IsFree(at, point.Ground));

    private bool IsFree(Vector2 from, Vector2 to)
    {
        var way = Area.Strip([from, to], Shoulder);
        return !walls.Near(way).Any(way.Overlaps);
    }

    /// <summary>Links two points, with more between them where the ground has a hump or a hollow.</summary>
    private void Join(PathPoint a, PathPoint b)
    {
        bool followsGround = IsOnGround(a) && IsOnGround(b) && Vector2.Distance(a.Ground, b.Ground) > ShortCut;
        if (!followsGround || Humps.All(share => IsOnGround(Vector3.Lerp(a.At, b.At, share))))
        {
            Link(a, b);
            Link(b, a);
            return;
        }
        var at = (a.Ground + b.Ground) / 2;
        var middle = Add(at, Ground.PavementAt(at), Vector2.Normalize(b.Ground - a.Ground), WalkingSpeed);
        Join(a, middle);
        Join(middle, b);
    }

    /// <summary>Height of a street's bridge at a position, if it lies on one.</summary>
    private static float? DeckAt(Vector2 at, StreetEdge edge)
    {
        var (along, away) = Lines.Nearest(edge.Line, at);
        return away < edge.Kind.HalfCorridor && edge.HasDeckAt(along) ? edge.HeightAt(along) : null;
    }

    private bool IsOnGround(PathPoint point) => IsOnGround(point.At);

    private bool IsOnGround(Vector3 point) => MathF.Abs(point.Y - Ground.PavementAt(new(point.X, point.Z))) < HighestHump;

    /// <summary>Distance in metres from the middle of a street to its footway.</summary>
    private static float RightOf(StreetEdge edge) => edge.Kind.ForCars ? edge.Kind.HalfWidth + Math.Max(edge.Kind.Pavement / 2, 0.6f) : 0;

    private PathPoint Spot(StreetEdge edge, float along, float right)
        => Add(edge, along, right, edge.At(along).Ahead, WalkingSpeed, edge.Kind.Pavement > 0 || !edge.HasDeckAt(along) ? KerbHeight : 0);
}
