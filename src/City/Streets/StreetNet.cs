/*
 * Builds the street graph once, in the constructor, from the lines of a city plan. Crossings and
 * street ends are recorded as cuts, and cuts that belong together are joined in a union-find over
 * `cuts` and `joinedTo`. Each joined set then becomes one node, and each stretch between
 * neighbouring stops of a street becomes an edge whose two arms hang on its nodes. The steps must
 * keep their order: nodes need the finished joins, stop lines need the arms, and crossovers need
 * the edges.
 */
using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>The street graph. It finds the junctions by itself, so that a street can be moved by its own points alone.</summary>
public sealed class StreetNet
{
    /// <summary>Distance in metres up to which the end of a street is joined to another one.</summary>
    private const float Snap = 22;

    /// <summary>Distance in metres up to which junctions are merged.</summary>
    private const float SameNode = 15;

    /// <summary>
    /// Handed to Lines.Divide for an edge's line. StreetEdge keeps one height and one off-ground
    /// flag per resulting point, so this also sets how finely both can vary.
    /// </summary>
    private const float PointSpacing = 6;

    private readonly CityPlan plan;
    private readonly RoadKind[] kinds;
    /// <summary>
    /// Shares its index with `kinds` and plan.Streets. BeginAtFirstStop replaces the line of a
    /// ring, after which the distances stored in that street's cuts no longer fit it.
    /// </summary>
    private readonly List<Vector2>[] lines;
    private readonly List<Cut> cuts = [];

    /// <summary>Union-find parents of the cuts: each leads to the one that stands for its node.</summary>
    private readonly List<int> joinedTo = [];

    /// <summary>A point where a street meets something.</summary>
    private readonly record struct Cut(int Street, float Along, Vector2 At);

    /// <summary>A node along one street.</summary>
    private readonly record struct Stop(float Along, StreetNode Node);

    public StreetNet(CityPlan plan)
    {
        this.plan = plan;
        kinds = [.. plan.Streets.Select(street => plan.Roads[street.Kind])];
        lines = [.. plan.Streets.Select((street, i) => street.Line(kinds[i]))];
        FindCrossings();
        // Must follow FindCrossings, because an end that already has a crossing close by is
        // treated differently.
        JoinEnds();
        MergeNearCuts();
        MakeNodes();
        foreach (var node in Nodes) PlaceStopLines(node);
        FindCrossovers();
    }

    public List<StreetNode> Nodes { get; } = [];
    public List<StreetEdge> Edges { get; } = [];
    public List<Crossover> Crossovers { get; } = [];

    private void FindCrossings()
    {
        for (int a = 0; a < lines.Length; a++)
            for (int b = a + 1; b < lines.Length; b++)
            {
                // Streets on different levels get no junction here; FindCrossovers records where
                // they pass over each other.
                if (plan.Streets[a].Level != plan.Streets[b].Level) continue;
                foreach (var (alongA, alongB, at) in Crossings(lines[a], lines[b])) Join(Add(a, alongA, at), Add(b, alongB, at));
            }
    }

    private static IEnumerable<(float AlongOne, float AlongTwo, Vector2 At)> Crossings(IReadOnlyList<Vector2> one, IReadOnlyList<Vector2> two)
    {
        if (!Lines.CanMeet(one, two)) yield break;
        float alongOne = 0;
        for (int i = 1; i < one.Count; i++)
        {
            float lengthOne = Vector2.Distance(one[i - 1], one[i]), alongTwo = 0;
            for (int k = 1; k < two.Count; k++)
            {
                float lengthTwo = Vector2.Distance(two[k - 1], two[k]);
                // Shares of a segment become distances along the whole line: a hit at 0.25 of a 10
                // m segment that begins at 30 m lies at 32.5 m.
                if (Lines.Meet(one[i - 1], one[i], two[k - 1], two[k], out float shareOne, out float shareTwo))
                    yield return (alongOne + shareOne * lengthOne, alongTwo + shareTwo * lengthTwo, Vector2.Lerp(one[i - 1], one[i], shareOne));
                alongTwo += lengthTwo;
            }
            alongOne += lengthOne;
        }
    }

    private void JoinEnds()
    {
        var ends = new List<Cut>();
        for (int i = 0; i < lines.Length; i++)
        {
            if (plan.Streets[i].IsRing) continue;
            ends.Add(new(i, 0, lines[i][0]));
            ends.Add(new(i, Lines.Length(lines[i]), lines[i][^1]));
        }
        // End to end comes first: so a bridge or tunnel goes on as a street on the ground.
        var isJoined = new bool[ends.Count];
        for (int a = 0; a < ends.Count; a++)
            for (int b = a + 1; b < ends.Count; b++)
            {
                // Levels are not compared in this test, which is what lets a bridge join the
                // street on the ground that it leads to.
                if (!ContinueEachOther(ends[a], ends[b])) continue;
                Join(Add(ends[a]), Add(ends[b]));
                isJoined[a] = isJoined[b] = true;
            }
        for (int i = 0; i < ends.Count; i++)
            if (!isJoined[i]) JoinToNearestStreet(ends[i]);
    }

    /// <summary>Whether two ends merely continue each other. Two that reach the same passing street meet it, not each other.</summary>
    private bool ContinueEachOther(Cut a, Cut b)
    {
        if (a.Street == b.Street || !HaveSameUse(a.Street, b.Street) || Vector2.Distance(a.At, b.At) >= Snap) return false;
        for (int i = 0; i < lines.Length; i++)
            if (i != a.Street && i != b.Street && HaveSameUse(i, a.Street) && PassesBy(i, a) && PassesBy(i, b)) return false;
        return true;
    }

    /// <summary>Joins an end to the nearest street, preferably one that passes to one that ends here too.</summary>
    private void JoinToNearestStreet(Cut end)
    {
        // A crossing 10 m before the end already ties the street in. The end is then joined only
        // to a passing street of the same use; without one it gets no cut, and since edges run
        // only between stops, the stub beyond the crossing disappears.
        bool hasCrossing = cuts.Any(cut => cut.Street == end.Street && MathF.Abs(cut.Along - end.Along) < Snap);
        (int Street, float Along, float Away, bool Passes)? best = null;
        for (int i = 0; i < lines.Length && !kinds[end.Street].Rail; i++)
        {
            if (i == end.Street || plan.Streets[i].Level != plan.Streets[end.Street].Level) continue;
            var (along, away) = Lines.Nearest(lines[i], end.At);
            bool passes = HaveSameUse(i, end.Street) && PassesBy(i, end);
            if (away >= Snap || !passes && hasCrossing) continue;
            // Tuples compare their first item first, so a passing street 18 m away, (0, 18), beats
            // one 3 m away that ends here, (1, 3).
            if (best is not { } other || (passes ? 0 : 1, away).CompareTo((other.Passes ? 0 : 1, other.Away)) < 0) best = (i, along, away, passes);
        }
        if (hasCrossing && best == null) return;
        // An end with no partner still gets a cut of its own and so becomes a dead-end node.
        int self = Add(end);
        if (best is { } found) Join(self, Add(found.Street, found.Along, Lines.At(lines[found.Street], found.Along).Point));
    }

    private bool HaveSameUse(int a, int b) => kinds[a].ForCars == kinds[b].ForCars && kinds[a].Rail == kinds[b].Rail;

    private bool PassesBy(int street, Cut end)
    {
        if (plan.Streets[street].Level != plan.Streets[end.Street].Level) return false;
        var (along, away) = Lines.Nearest(lines[street], end.At);
        // The nearest point must lie more than Snap from both ends, so a street of 44 m or less
        // never counts as passing.
        return away < Snap && along > Snap && along < Lines.Length(lines[street]) - Snap;
    }

    private void MergeNearCuts()
    {
        foreach (var street in Enumerable.Range(0, cuts.Count).GroupBy(cut => cuts[cut].Street))
        {
            int[] inOrder = [.. street.OrderBy(cut => cuts[cut].Along)];
            // Only neighbours are compared, so merging can chain: cuts at 0, 10 and 20 m end up in
            // one node though the outer two are 20 m apart.
            for (int i = 1; i < inOrder.Length; i++)
                if (cuts[inOrder[i]].Along - cuts[inOrder[i - 1]].Along < SameNode) Join(inOrder[i], inOrder[i - 1]);
        }
    }

    private int Add(int street, float along, Vector2 at) => Add(new Cut(street, along, at));

    private int Add(Cut cut)
    {
        cuts.Add(cut);
        // A new cut is its own parent. Both lists grow together, so an index means the same cut in
        // each.
        joinedTo.Add(joinedTo.Count);
        return joinedTo.Count - 1;
    }

    private void Join(int a, int b) => joinedTo[Root(a)] = Root(b);

    /// <summary>
    /// Shortens the path while it returns, pointing each visited cut straight at its root.
    /// </summary>
    private int Root(int cut) => joinedTo[cut] == cut ? cut : joinedTo[cut] = Root(joinedTo[cut]);

    private void MakeNodes()
    {
        var nodes = new Dictionary<int, StreetNode>();
        foreach (var members in Enumerable.Range(0, cuts.Count).GroupBy(Root))
        {
            int main = members.MaxBy(Importance);
            var node = new StreetNode(Nodes.Count, cuts[main].At);
            nodes[members.Key] = node;
            Nodes.Add(node);
        }
        for (int i = 0; i < lines.Length; i++) MakeEdges(i, nodes);
        // Nodes were numbered before this removal, so a node's number can differ from its index in
        // the list.
        Nodes.RemoveAll(node => node.Arms.Count == 0);
        foreach (var node in Nodes) node.Arms.Sort((a, b) => a.Angle.CompareTo(b.Angle));
    }

    /// <summary>
    /// Weight of a cut for the node's position: a street that passes keeps its course, and of several the widest; the others come to it.
    /// </summary>
    private float Importance(int cut)
    {
        var (street, along, _) = cuts[cut];
        bool passes = along > 1 && along < Lines.Length(lines[street]) - 1;
        // The 100 outweighs ordinary widths: a passing street of half width 3 scores 103, one of
        // half width 8 that ends here only 8.
        return (passes ? 100 : 0) + kinds[street].HalfWidth;
    }

    private void MakeEdges(int street, Dictionary<int, StreetNode> nodes)
    {
        var stops = new List<Stop>();
        for (int i = 0; i < cuts.Count; i++)
            if (cuts[i].Street == street) stops.Add(new(cuts[i].Along, nodes[Root(i)]));
        stops = [.. stops.OrderBy(stop => stop.Along)];
        if (plan.Streets[street].IsRing) BeginAtFirstStop(street, stops);
        // Two stops at the same node usually come from merged cuts and leave no edge between them.
        // Beyond 40 m the stretch is a real loop and is kept, such as a ring that meets other
        // streets at one node only.
        for (int i = 1; i < stops.Count; i++)
            if (stops[i].Node != stops[i - 1].Node || stops[i].Along - stops[i - 1].Along > 40) AddEdge(street, stops[i - 1], stops[i]);
    }

    /// <summary>Opens a ring, which has no ends of its own, where it first meets another street.</summary>
    private void BeginAtFirstStop(int street, List<Stop> stops)
    {
        float length = Lines.Length(lines[street]), first = stops[0].Along;
        lines[street] = [.. Lines.Part(lines[street], first, length), .. Lines.Part(lines[street], 0, first).Skip(1)];
        // Stops move with the new start: on a 300 m ring, stops at 40 and 140 become 0 and 100,
        // and a closing stop at 300 repeats the first node.
        for (int i = 0; i < stops.Count; i++) stops[i] = stops[i] with { Along = stops[i].Along - first };
        stops.Add(new(length, stops[0].Node));
    }

    private void AddEdge(int street, Stop from, Stop to)
    {
        // The outer points move to the nodes before the line is divided, so that edges meet
        // exactly and the spacing and length fit the shifted line.
        var line = Lines.Part(lines[street], from.Along, to.Along);
        (line[0], line[^1]) = (from.Node.At, to.Node.At);
        var edge = new StreetEdge(plan.Streets[street], kinds[street], from.Node, to.Node, [.. Lines.Divide(line, PointSpacing)]);
        from.Node.Arms.Add(edge.Start);
        to.Node.Arms.Add(edge.End);
        Edges.Add(edge);
    }

    private static void PlaceStopLines(StreetNode node)
    {
        foreach (var arm in node.Arms)
        {
            foreach (var other in node.Arms)
            {
                if (other == arm || !other.Edge.Kind.ForCars) continue;
                // Rounding can lift the squared cosine just above 1; the cap keeps the root from
                // becoming NaN.
                float cosine = Vector2.Dot(arm.Out, other.Out), sine = MathF.Sqrt(1 - Math.Min(1, cosine * cosine));
                // True for arms more than about 150 degrees apart, which are one street running
                // through and need no room from each other.
                bool goesStraightOn = cosine < -0.87f;
                if (goesStraightOn) continue;
                // Distance at which this arm's edge clears the other carriageway, plus 2 m. At a
                // right angle with half widths of 4 that gives 4 / 1 + 2 = 6 m; at 60 degrees, (4
                // + 2) / 0.87 + 2, about 8.9 m. The floor under the sine limits the result for
                // nearly parallel arms.
                float needed = (other.Edge.Kind.HalfWidth + arm.Edge.Kind.HalfWidth * cosine) / Math.Max(sine, 0.35f) + 2;
                arm.Setback = Math.Max(arm.Setback, needed);
            }
            if (node.Turning != null) arm.Setback = Math.Max(arm.Setback, RoadSurfaces.TurningRadius);
            // With at most 42% taken at either end, at least 16% of the edge stays between its two
            // stop lines.
            arm.Setback = Math.Clamp(arm.Setback, 0.5f, arm.Edge.Length * 0.42f);
        }
    }

    private void FindCrossovers()
    {
        foreach (var over in Edges)
            foreach (var under in Edges)
            {
                // The strict comparison lets each pair through in one order only, with the higher
                // street as `over`, and skips an edge paired with itself.
                if (over.Street.Level <= under.Street.Level) continue;
                foreach (var (alongOver, alongUnder, at) in Crossings(over.Line, under.Line))
                {
                    // A bridge and the road that it goes on as touch at their common end.
                    bool isCommonEnd = over.Ends.Intersect(under.Ends).Any(node => Vector2.Distance(node.At, at) < SameNode);
                    if (!isCommonEnd) Crossovers.Add(new(over, alongOver, under, alongUnder));
                }
            }
    }
}
