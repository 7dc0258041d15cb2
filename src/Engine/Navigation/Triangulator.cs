using System.Numerics;
using Halyard.Engine.Geometry;
using NetTopologySuite.Geometries;

namespace Halyard.Engine.Navigation;

/// <summary>
/// Cuts the ground between obstacles into triangles by a constrained Delaunay triangulation: of all ways to do it, the one with the fewest slivers. It
/// counts in whole millimetres, the grid on which areas lie, so no rounding can mislead it. PERF: obstacles may overlap, since uniting them first would make
/// megabytes of garbage for each tile. Each thread keeps one triangulator with its arrays, so nothing is left behind but the result.
/// </summary>
internal sealed class Triangulator
{
    private const double StepsPerMetre = 1000;

    /// <summary>Corners of the triangle around everything, which come before all others.</summary>
    private const int FrameCorners = 3;

    /// <summary>Number of edges that one may have to turn or cut. Nothing comes near it unless it goes round in circles.</summary>
    private const int MostSteps = 200_000;

    /// <summary>Number of others that one outline may cross.</summary>
    private const int MostCrossed = 40;

    [ThreadStatic] private static Triangulator? ofThread;

    private readonly Stack<int> doubtful = [];
    private readonly Queue<(int From, int To)> crossings = [];

    /// <summary>Pairs of corners between which outlines run, with the area on the left.</summary>
    private readonly List<(int From, int To, Layers Weight)> outlines = [];

    private Spot[] spots = new Spot[1024];

    /// <summary>For each corner one of the edges that start there.</summary>
    private int[] leaving = new int[1024];

    // Three directed edges for each triangle, counter-clockwise: where one starts, the same edge of the neighbour, and how many areas begin on its left.
    private int[] starts = new int[6 * 1024];
    private int[] twins = new int[6 * 1024];
    private Layers[] weights = new Layers[6 * 1024];

    /// <summary>How many areas cover each triangle. None has been looked at where it is null.</summary>
    private Layers?[] covers = [];

    private int spotCount, edgeCount, steps, crossed;
    private double left, low;

    public static Triangulator OfThread => ofThread ??= new();

    /// <param name="open">The ground.</param>
    /// <param name="taken">What stands on it or beside it.</param>
    public AreaMesh Cut(Area open, params IReadOnlyList<Area> taken)
    {
        if (open.IsEmpty) return new([], []);
        try
        {
            return CutAcross(open, taken);
        }
        catch (InvalidOperationException) when (taken.Count > 0)
        {
            // Outlines that run side by side, such as those of a bench that was nudged by a hair, may push each other on without end. United, they have no crossings.
            return Cut(open.Without(Area.Union(taken)));
        }
    }

    private AreaMesh CutAcross(Area open, IReadOnlyList<Area> taken)
    {
        var bounds = open.Bounds.Copy();
        foreach (var area in taken) bounds.ExpandToInclude(area.Bounds);
        Surround(bounds);
        AddCorners(open, new(1, 0));
        foreach (var area in taken) AddCorners(area, new(0, 1));
        foreach (var (from, to, weight) in outlines)
        {
            crossed = 0;
            AddOutline(from, to, weight);
        }
        while (Improve()) { }
        return Collect();
    }

    private static int Next(int edge) => edge % 3 == 2 ? edge - 2 : edge + 1;

    private static int Previous(int edge) => edge % 3 == 0 ? edge + 2 : edge - 1;

    /// <summary>Twice the signed area of a triangle: positive where c lies to the left of the line from a to b.</summary>
    private static long Side(Spot a, Spot b, Spot c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);

    private long Side(int a, int b, int c) => Side(spots[a], spots[b], spots[c]);

    /// <summary>Starts anew with one triangle around everything.</summary>
    private void Surround(Envelope bounds)
    {
        outlines.Clear();
        doubtful.Clear();
        (left, low) = (bounds.MinX, bounds.MinY);
        long side = 2 * (long)(Math.Max(bounds.Width, bounds.Height) * StepsPerMetre) + 10;
        (spots[0], spots[1], spots[2]) = (new(-2, -2), new(side, -2), new(-2, side));
        (spotCount, edgeCount, steps) = (FrameCorners, 3, 0);
        Place(0, 0, 1, 2, -1, -1, -1, default);
    }

    private void AddCorners(Area area, Layers weight)
    {
        foreach (var part in Area.Polygons(area.Shape))
        {
            AddCorners(part.Shell, weight, isHole: false);
            for (int i = 0; i < part.NumInteriorRings; i++) AddCorners((LinearRing)part.GetInteriorRingN(i), weight, isHole: true);
        }
    }

    private void AddCorners(LinearRing outline, Layers weight, bool isHole)
    {
        var line = outline.CoordinateSequence;
        if (outline.IsCCW == isHole) weight = -weight;
        int from = Add(SpotAt(line.GetX(0), line.GetY(0)), edgeCount - 1);
        for (int i = 1; i < line.Count; i++)
        {
            int to = Add(SpotAt(line.GetX(i), line.GetY(i)), edgeCount - 1);
            outlines.Add((from, to, weight));
            from = to;
        }

        Spot SpotAt(double x, double y) => new((long)Math.Round((x - left) * StepsPerMetre), (long)Math.Round((y - low) * StepsPerMetre));
    }

    /// <summary>Cuts the triangle in which a corner lies, and answers its index, which it may share with a corner of another outline.</summary>
    /// <param name="spot">Where it lies.</param>
    /// <param name="edge">One near it, from where the search starts.</param>
    private int Add(Spot spot, int edge)
    {
        edge = Find(spot, edge);
        for (int i = 0; i < 3; i++, edge = Next(edge))
            if (spots[starts[edge]] == spot) return starts[edge];
        MakeRoom();
        int added = spotCount++;
        spots[added] = spot;
        for (int i = 0; i < 3; i++, edge = Next(edge))
            if (Side(spots[starts[edge]], spots[starts[Next(edge)]], spot) == 0)
            {
                CutEdge(edge, added);
                return added;
            }
        CutTriangle(edge / 3 * 3, added);
        return added;
    }

    /// <summary>Makes room for one more corner, which adds two triangles.</summary>
    private void MakeRoom()
    {
        if (spotCount == spots.Length)
        {
            Array.Resize(ref spots, 2 * spotCount);
            Array.Resize(ref leaving, 2 * spotCount);
        }
        if (edgeCount + 6 <= starts.Length) return;
        Array.Resize(ref starts, 2 * starts.Length);
        Array.Resize(ref twins, starts.Length);
        Array.Resize(ref weights, starts.Length);
    }

    /// <summary>Walks from one triangle to that in which a spot lies.</summary>
    private int Find(Spot spot, int edge)
    {
        for (int inside = 0; inside < 3; edge = Next(edge))
        {
            if (Side(spots[starts[edge]], spots[starts[Next(edge)]], spot) >= 0)
            {
                inside++;
                continue;
            }
            // The edge by which it comes in need not be looked at again.
            (edge, inside) = (twins[edge], 1);
            CountStep(spot);
        }
        return edge;
    }

    private void CutTriangle(int first, int spot)
    {
        var (a, b, c) = (starts[first], starts[first + 1], starts[first + 2]);
        var (ab, bc, ca) = (twins[first], twins[first + 1], twins[first + 2]);
        var (ofAB, ofBC, ofCA) = (weights[first], weights[first + 1], weights[first + 2]);
        int second = edgeCount, third = edgeCount + 3;
        edgeCount += 6;
        Place(first, a, b, spot, ab, second + 2, third + 1, ofAB);
        Place(second, b, c, spot, bc, third + 2, first + 1, ofBC);
        Place(third, c, a, spot, ca, first + 2, second + 1, ofCA);
        doubtful.Push(first);
        doubtful.Push(second);
        doubtful.Push(third);
        FlipDoubtful();
    }

    private void CutEdge(int edge, int spot)
    {
        int twin = twins[edge], first = edge / 3 * 3, second = twin / 3 * 3, third = edgeCount, fourth = edgeCount + 3;
        edgeCount += 6;
        var (a, b, c, d) = (starts[edge], starts[twin], starts[Previous(edge)], starts[Previous(twin)]);
        var (bc, ca, ad, db) = (twins[Next(edge)], twins[Previous(edge)], twins[Next(twin)], twins[Previous(twin)]);
        var (ofBC, ofCA, ofAD, ofDB) = (weights[Next(edge)], weights[Previous(edge)], weights[Next(twin)], weights[Previous(twin)]);
        var weight = weights[edge];
        Place(first, c, a, spot, ca, fourth + 2, third + 1, ofCA);
        Place(third, b, c, spot, bc, first + 2, second + 1, ofBC);
        Place(second, d, b, spot, db, third + 2, fourth + 1, ofDB);
        Place(fourth, a, d, spot, ad, second + 2, first + 1, ofAD);
        weights[first + 1] = weights[third + 2] = weight;
        weights[second + 1] = weights[fourth + 2] = -weight;
        doubtful.Push(first);
        doubtful.Push(second);
        doubtful.Push(third);
        doubtful.Push(fourth);
        FlipDoubtful();
    }

    /// <summary>Writes a triangle: its first edge, its corners, the neighbours' edges, and the weight of the first edge, which alone may have one.</summary>
    private void Place(int first, int a, int b, int c, int ab, int bc, int ca, Layers ofAB)
    {
        Place(first, a, ab, ofAB);
        Place(first + 1, b, bc, default);
        Place(first + 2, c, ca, default);
    }

    private void Place(int edge, int start, int twin, Layers weight)
    {
        (starts[edge], twins[edge], weights[edge], leaving[start]) = (start, twin, weight, edge);
        if (twin >= 0) twins[twin] = edge;
    }

    /// <summary>After a corner was added, looks at the edges opposite to it, and at those that come to lie there.</summary>
    private void FlipDoubtful()
    {
        while (doubtful.TryPop(out int edge))
        {
            if (!IsBad(edge)) continue;
            int beyond = Next(twins[edge]);
            Flip(edge);
            doubtful.Push(edge);
            doubtful.Push(beyond);
        }
    }

    /// <summary>Whether the other diagonal between two triangles would make better ones: the circle around one holds the other's far corner.</summary>
    private bool IsBad(int edge)
    {
        int twin = twins[edge];
        if (twin < 0 || weights[edge] != default) return false;
        var d = spots[starts[Previous(twin)]];
        Spot a = spots[starts[edge]] - d, b = spots[starts[Next(edge)]] - d, c = spots[starts[Previous(edge)]] - d;
        return Math.BigMul(a.Square, b.X * c.Y - b.Y * c.X) + Math.BigMul(b.Square, c.X * a.Y - c.Y * a.X) + Math.BigMul(c.Square, a.X * b.Y - a.Y * b.X) > 0;
    }

    /// <summary>
    /// Turns the edge between two triangles, so that it joins their other two corners. Only <see cref="Next"/> of either side stays what it was.
    /// </summary>
    private void Flip(int edge)
    {
        int twin = twins[edge], before = Previous(edge), beforeTwin = Previous(twin);
        var (near, far) = (starts[before], starts[beforeTwin]);
        var (outside, outsideTwin, weight, weightOfTwin) = (twins[beforeTwin], twins[before], weights[beforeTwin], weights[before]);
        (leaving[starts[edge]], leaving[starts[twin]]) = (Next(twin), Next(edge));
        Place(edge, far, outside, weight);
        Place(twin, near, outsideTwin, weightOfTwin);
        Place(before, near, beforeTwin, default);
        Place(beforeTwin, far, before, default);
    }

    /// <summary>Makes the line between two corners an edge. Where it crosses another outline, both get a new corner.</summary>
    private void AddOutline(int from, int to, Layers weight)
    {
        while (from != to)
        {
            int next = FindCrossings(from, to);
            if (FindOutlineAcross() is { } across)
            {
                CountStep(spots[from]);
                var (start, end) = (starts[across], starts[twins[across]]);
                var other = weights[across];
                weights[across] = weights[twins[across]] = default;
                next = Add(Meet(spots[from], spots[to], spots[start], spots[end]), across);
                // The grid may move the new corner to the side by a hair, so all four pieces have to find their ways anew.
                if (++crossed > MostCrossed) throw Lost(spots[next]);
                AddOutline(start, next, other);
                AddOutline(next, end, other);
                AddOutline(from, next, weight);
            }
            else
            {
                ClearWay(from, next);
                int edge = Find(from, next);
                weights[edge] += weight;
                weights[twins[edge]] -= weight;
            }
            from = next;
        }
    }

    /// <summary>Notes all edges across the way to a corner, and answers the first corner on that way.</summary>
    private int FindCrossings(int from, int to)
    {
        crossings.Clear();
        int edge = leaving[from];
        while (true)
        {
            int right = starts[Next(edge)];
            long side = Side(from, to, right);
            if (side == 0 && IsAhead(right)) return right;
            if (side < 0 && Side(from, to, starts[Previous(edge)]) > 0) break;
            edge = twins[Previous(edge)];
        }
        edge = Next(edge);
        while (true)
        {
            crossings.Enqueue((starts[edge], starts[Next(edge)]));
            int twin = twins[edge], far = starts[Previous(twin)];
            long side = Side(from, to, far);
            if (side == 0) return far;
            edge = side < 0 ? Previous(twin) : Next(twin);
        }

        bool IsAhead(int corner)
        {
            Spot way = spots[to] - spots[from], other = spots[corner] - spots[from];
            return way.X * other.X + way.Y * other.Y > 0;
        }
    }

    private int? FindOutlineAcross()
    {
        foreach (var (start, end) in crossings)
            if (Find(start, end) is var edge && weights[edge] != default) return edge;
        return null;
    }

    /// <summary>Turns all edges that were found to be in the way.</summary>
    private void ClearWay(int from, int to)
    {
        while (crossings.TryDequeue(out var crossing))
        {
            CountStep(spots[from]);
            int edge = Find(crossing.From, crossing.To), near = starts[Previous(edge)], far = starts[Previous(twins[edge])];
            // One that can't be turned yet can be once its neighbours are.
            if (!AreApart(near, far, crossing.From, crossing.To)) crossings.Enqueue(crossing);
            else
            {
                Flip(edge);
                if (AreApart(from, to, near, far)) crossings.Enqueue((near, far));
            }
        }
    }

    /// <summary>Whether two corners lie on different sides of a line.</summary>
    private bool AreApart(int from, int to, int one, int other) => Math.Sign(Side(from, to, one)) * Math.Sign(Side(from, to, other)) < 0;

    private static Spot Meet(Spot from, Spot to, Spot start, Spot end)
    {
        double ofStart = Side(from, to, start), share = ofStart / (ofStart - Side(from, to, end));
        return new((long)Math.Round(start.X + (end.X - start.X) * share), (long)Math.Round(start.Y + (end.Y - start.Y) * share));
    }

    /// <summary>The edge between two corners that are joined by one.</summary>
    private int Find(int from, int to)
    {
        // One can't go full circle around a corner of the frame.
        if (from < FrameCorners) return twins[Find(to, from)];
        int edge = leaving[from];
        while (starts[Next(edge)] != to) edge = twins[Previous(edge)];
        return edge;
    }

    /// <summary>Turns all edges that outlines have left in a bad place, and tells whether there were any.</summary>
    private bool Improve()
    {
        bool hasTurned = false;
        for (int edge = 0; edge < edgeCount; edge++)
        {
            if (edge > twins[edge] || !IsBad(edge)) continue;
            Flip(edge);
            hasTurned = true;
        }
        return hasTurned;
    }

    /// <summary>Takes the triangles that lie on open ground and under no obstacle.</summary>
    private AreaMesh Collect()
    {
        if (covers.Length < starts.Length / 3) covers = new Layers?[starts.Length / 3];
        Array.Clear(covers, 0, edgeCount / 3);
        int free = 0;
        covers[leaving[0] / 3] = new Layers(0, 0);
        doubtful.Push(leaving[0]);
        while (doubtful.TryPop(out int edge))
        {
            var cover = covers[edge / 3]!.Value;
            if (cover.IsFree) free++;
            for (int i = 0; i < 3; i++, edge = Next(edge))
            {
                int twin = twins[edge];
                if (twin < 0 || covers[twin / 3] != null) continue;
                covers[twin / 3] = cover - weights[edge];
                doubtful.Push(twin);
            }
        }
        int[] triangles = new int[free * 3];
        // The corners are numbered anew, since those under obstacles are left out.
        int next = 0, used = 0;
        Array.Fill(leaving, -1, 0, spotCount);
        for (int edge = 0; edge < edgeCount; edge++)
        {
            if (!covers[edge / 3]!.Value.IsFree) continue;
            ref int index = ref leaving[starts[edge]];
            if (index < 0) index = used++;
            triangles[next++] = index;
        }
        var points = new Vector2[used];
        for (int i = 0; i < spotCount; i++)
            if (leaving[i] >= 0) points[leaving[i]] = new((float)(left + spots[i].X / StepsPerMetre), (float)(low + spots[i].Y / StepsPerMetre));
        return new(points, triangles);
    }

    private void CountStep(Spot at)
    {
        if (++steps > MostSteps) throw Lost(at);
    }

    private InvalidOperationException Lost(Spot at) => new($"The ground {at} millimetres from {left}, {low} can't be cut into triangles.");

    /// <summary>A place in millimetres, from the lower left corner of everything.</summary>
    private readonly record struct Spot(long X, long Y)
    {
        public long Square => X * X + Y * Y;

        public static Spot operator -(Spot a, Spot b) => new(a.X - b.X, a.Y - b.Y);
    }

    /// <summary>Counts the areas that lie one over the other.</summary>
    private readonly record struct Layers(int Open, int Taken)
    {
        public bool IsFree => Open > 0 && Taken == 0;

        public static Layers operator +(Layers a, Layers b) => new(a.Open + b.Open, a.Taken + b.Taken);

        public static Layers operator -(Layers a, Layers b) => new(a.Open - b.Open, a.Taken - b.Taken);

        public static Layers operator -(Layers a) => new(-a.Open, -a.Taken);
    }
}
