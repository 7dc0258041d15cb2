/*
 * Builds the network of points on which people walk. The order of the constructor matters: Lay
 * puts points along each street at level 0 and notes in a shared table where its pavements end,
 * JoinPavements ties these ends together at the nodes, and only then can passages and guard posts
 * look for a nearest point to join. Points come from the base map, and every link is made in both
 * directions.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Plan;
using Halyard.Game.Mission.World.City.Streets;

namespace Halyard.Game.Mission.World.City.Paths;

/// <summary>Where people walk: both pavements of every street, corners, crossings, alleys, paths and the ways into courts. Links go both ways.</summary>
public sealed class FootWays : PathMap
{
    /// <summary>Pavements lie so much above the road.</summary>
    public const float KerbHeight = 0.14f;

    private const float Spacing = 12, WalkingSpeed = 1.4f;

    /// <summary>
    /// Filled by Lay and read by JoinPavements. An arm that is missing here has nothing to walk on
    /// at its node and is passed over.
    /// </summary>
    private readonly Dictionary<StreetArm, Sides> ends = [];

    /// <summary>Both pavements of a street where it reaches a node, as seen by somebody who stands on the node.</summary>
    private readonly record struct Sides(PathPoint Left, PathPoint Right);

    public FootWays(StreetNet streets, Ground ground, BuiltBlock built, IEnumerable<GuardedPlan> guarded) : base(ground)
    {
        foreach (var edge in streets.Edges)
            if (edge.Street.Level == 0) Lay(edge);
        foreach (var node in streets.Nodes) JoinPavements(node);
        foreach (var passage in built.Passages) LeadInto(passage);
        foreach (var area in guarded) PostGuards(area, built.Buildings);
    }

    /// <summary>
    /// Ways closed to cars need no pavement, as people use their whole width.
    /// </summary>
    private static bool CanWalk(StreetEdge edge) => edge.Street.Level == 0 && (!edge.Kind.ForCars || edge.Kind.Pavement > 0);

    private void Lay(StreetEdge edge)
    {
        float from = edge.Start.Setback + 1, to = edge.Length - edge.End.Setback - 1;
        // The middle of the pavement: with a pavement of 3 it lies 1.5 beyond the carriageway.
        // Without one, people keep 0.6 beside the edge.
        float right = edge.Kind.HalfWidth + Math.Max(edge.Kind.Pavement / 2, 0.6f);
        if (!edge.Kind.ForCars)
        {
            var (first, last) = LayRow(edge, from, to, 0);
            // A path has a single row in its middle, so left and right are the same point.
            // JoinPavements knows paths by that.
            ends[edge.Start] = new(first, first);
            ends[edge.End] = new(last, last);
        }
        else if (CanWalk(edge))
        {
            var one = LayRow(edge, from, to, right);
            var other = LayRow(edge, from, to, -right);
            ends[edge.Start] = new(other.First, one.First);
            // Whoever stands at the end looks back along the street, so the sides swap: the row on
            // its right is now on the left.
            ends[edge.End] = new(one.Last, other.Last);
        }
        else
        {
            // Nobody walks along a motor road, but people cross it where other streets meet it.
            if (edge.From.Arms.Any(arm => CanWalk(arm.Edge))) ends[edge.Start] = new(Spot(edge, from, -right), Spot(edge, from, right));
            if (edge.To.Arms.Any(arm => CanWalk(arm.Edge))) ends[edge.End] = new(Spot(edge, to, right), Spot(edge, to, -right));
        }
    }

    private (PathPoint First, PathPoint Last) LayRow(StreetEdge edge, float from, float to, float right)
    {
        // Rounded up so that no gap exceeds Spacing: 30 metres make 3 pieces of 10. A very short
        // street still gets one piece.
        int pieces = Math.Max(1, (int)MathF.Ceiling((to - from) / Spacing));
        PathPoint first = Spot(edge, from, right), last = first;
        for (int i = 1; i <= pieces; i++)
        {
            var point = Spot(edge, float.Lerp(from, to, i / (float)pieces), right);
            // The ends are left out, so nobody appears right at a junction.
            point.IsSpawner = i < pieces;
            LinkBoth(last, point);
            last = point;
        }
        return (first, last);
    }

    private void JoinPavements(StreetNode node)
    {
        var arms = node.Arms.Where(ends.ContainsKey).ToList();
        for (int i = 0; i < arms.Count; i++)
        {
            // Wraps round to the first arm. This relies on the arms being in order round the node,
            // so that the left side of one borders the right side of the next.
            StreetArm arm = arms[i], next = arms[(i + 1) % arms.Count];
            var here = ends[arm];
            if (arms.Count > 1) GoRoundCorner(here.Left, arm.Out, ends[next].Right, next.Out);
            // Two arms with pavements are a mere bend and get no crossing. A dead end is still
            // linked across, and so is a road without pavements, whose sides have no other link
            // here.
            bool isJunction = arms.Count > 2 || arm.Edge.Kind.Pavement == 0;
            if (here.Left == here.Right || !isJunction && arms.Count > 1) continue;
            LinkBoth(here.Left, here.Right);
            if (arm.Edge.Kind.ForCars) here.Left.IsCrossing = here.Right.IsCrossing = true;
        }
    }

    /// <summary>Follows the pavement round a corner instead of cutting across it.</summary>
    private void GoRoundCorner(PathPoint from, Vector2 outFrom, PathPoint to, Vector2 outTo)
    {
        Vector2 a = from.Ground, b = to.Ground;
        // Both pavements are prolonged up to 45 metres back towards the node, and the corner is
        // where they meet: a share of 0.2 puts it 9 metres from the first end. Ends in line with
        // each other or within 6 metres are linked directly.
        if (!Lines.Meet(a, a - outFrom * 45, b, b - outTo * 45, out float share, out _) || Vector2.Distance(a, b) <= 6)
        {
            LinkBoth(from, to);
            return;
        }
        var at = a - outFrom * 45 * share;
        var corner = Add(at, (from.At.Y + to.At.Y) / 2, outFrom, WalkingSpeed);
        LinkBoth(from, corner);
        LinkBoth(corner, to);
    }

    /// <summary>From the nearest pavement between two houses into the court behind them.</summary>
    private void LeadInto(Passage passage)
    {
        // Looked up before the gate is added, which would otherwise be nearest to itself.
        var pavement = Nearest(passage.Street);
        var inwards = Vector2.Normalize(passage.Court - passage.Street);
        var gate = Add(passage.Street, Ground.At(passage.Street), inwards, WalkingSpeed);
        var inside = Add(passage.Court, Ground.At(passage.Court), inwards, WalkingSpeed);
        inside.IsSpawner = true;
        LinkBoth(pavement, gate);
        LinkBoth(gate, inside);
    }

    /// <summary>All round guarded ground, a little inside its edge, wherever no house is in the way.</summary>
    private void PostGuards(GuardedPlan guarded, List<Building> buildings)
    {
        const float spacing = 24, inside = 3;
        var ground = Area.Of(guarded.At);
        var posts = ground.Grow(-inside).Outline;
        // Narrow ground can vanish when its edge moves inwards, and then gets no posts.
        if (posts.Length == 0) return;
        // The first corner is repeated to close the ring, and the last point dropped because it
        // would be the first again.
        foreach (var at in Lines.Divide([.. posts, posts[0]], spacing).SkipLast(1))
        {
            if (Ground.IsWater(at) || buildings.Exists(building => building.Outline.Contains(at))) continue;
            var neighbour = Nearest(at);
            // Guards look outwards, away from the middle of their ground.
            var post = Add(at, Ground.At(at) + KerbHeight, Vector2.Normalize(at - ground.Centre), WalkingSpeed);
            post.Guards = guarded.Guards;
            LinkBoth(post, neighbour);
        }
    }

    /// <summary>
    /// Height above the road is zero only where a way without pavement leaves the ground, as on a
    /// bridge.
    /// </summary>
    private PathPoint Spot(StreetEdge edge, float along, float right)
        => Add(edge, along, right, edge.At(along).Ahead, WalkingSpeed, edge.Kind.Pavement > 0 || !edge.IsOffGroundAt(along) ? KerbHeight : 0);

    private static void LinkBoth(PathPoint a, PathPoint b)
    {
        Link(a, b);
        Link(b, a);
    }
}
