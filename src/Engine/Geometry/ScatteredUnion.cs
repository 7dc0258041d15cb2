using NetTopologySuite.Algorithm;
using NetTopologySuite.Geometries;
using NetTopologySuite.Operation.Union;

namespace Halyard.Engine.Geometry;

/// <summary>
/// The union of many polygons of which few touch, such as the things in a street. PERF: only neighbours are united. Uniting all at once makes ten
/// megabytes of garbage for each tile of a navmesh, and collecting that stops the game again and again.
/// </summary>
internal static class ScatteredUnion
{
    public static List<Polygon> Of(List<Polygon> parts)
    {
        var united = new List<Polygon>();
        foreach (var group in GroupsOf(parts))
        {
            if (group.Count == 1) united.Add(group[0]);
            else united.AddRange(Area.Polygons(UnaryUnionOp.Union(group)));
        }
        return united;
    }

    /// <summary>Which of some polygons come so close to another one, or to themselves, that rounding would let them touch.</summary>
    public static bool[] FindClose(List<Polygon> parts)
    {
        bool[] areClose = [.. parts.Select(IsNarrow)];
        foreach (var (one, other) in Neighbours(parts, Plane.Closeness))
            if (!(areClose[one] && areClose[other]) && AreClose(parts[one].Shell, parts[other].Shell)) areClose[one] = areClose[other] = true;
        return areClose;
    }

    /// <summary>Pairs of polygons whose bounding boxes are no further apart than that, by their indices.</summary>
    private static IEnumerable<(int One, int Other)> Neighbours(List<Polygon> parts, double apart)
    {
        int[] order = [.. Enumerable.Range(0, parts.Count).OrderBy(i => parts[i].EnvelopeInternal.MinX)];
        for (int i = 0; i < order.Length; i++)
        {
            var bounds = parts[order[i]].EnvelopeInternal;
            for (int k = i + 1; k < order.Length && parts[order[k]].EnvelopeInternal is var next && next.MinX <= bounds.MaxX + apart; k++)
                if (next.MinY <= bounds.MaxY + apart && next.MaxY >= bounds.MinY - apart) yield return (order[i], order[k]);
        }
    }

    /// <summary>Groups the polygons that touch, also by way of others.</summary>
    private static IEnumerable<List<Polygon>> GroupsOf(List<Polygon> parts)
    {
        int[] leaders = [.. Enumerable.Range(0, parts.Count)];
        foreach (var (one, other) in Neighbours(parts, 0))
            if (LeaderOf(one) != LeaderOf(other) && MayTouch(parts[one], parts[other])) leaders[LeaderOf(other)] = LeaderOf(one);
        return Enumerable.Range(0, parts.Count).GroupBy(LeaderOf, i => parts[i]).Select(group => group.ToList());

        int LeaderOf(int i)
        {
            while (leaders[i] != i) i = leaders[i] = leaders[leaders[i]];
            return i;
        }
    }

    /// <summary>Whether two outlines come within a hair of each other or one lies within the other. Holes don't count, which does no harm.</summary>
    private static bool MayTouch(Polygon a, Polygon b)
    {
        var (first, second) = (a.ExteriorRing.Coordinates, b.ExteriorRing.Coordinates);
        for (int i = 1; i < first.Length; i++)
            for (int k = 1; k < second.Length; k++)
                if (MayMeet(first[i - 1], first[i], second[k - 1], second[k])) return true;
        return PointLocation.IsInRing(first[0], second) || PointLocation.IsInRing(second[0], first);
    }

    /// <summary>Whether a corner comes close to an edge that does not end there.</summary>
    private static bool IsNarrow(Polygon part)
    {
        var ring = part.ExteriorRing.Coordinates;
        foreach (var corner in ring)
            for (int i = 1; i < ring.Length; i++)
                if (!corner.Equals2D(ring[i - 1]) && !corner.Equals2D(ring[i]) && AreClose(corner, corner, ring[i - 1], ring[i])) return true;
        return false;
    }

    /// <summary>Whether two outlines that don't cross come so close to each other.</summary>
    public static bool AreClose(LinearRing a, LinearRing b)
    {
        var (first, second) = (a.Coordinates, b.Coordinates);
        for (int i = 1; i < first.Length; i++)
            for (int k = 1; k < second.Length; k++)
                if (AreClose(first[i - 1], first[i], second[k - 1], second[k])) return true;
        return false;
    }

    private static bool AreClose(Coordinate a, Coordinate b, Coordinate c, Coordinate d)
        => Math.Max(a.X, b.X) + Plane.Closeness > Math.Min(c.X, d.X) && Math.Min(a.X, b.X) - Plane.Closeness < Math.Max(c.X, d.X)
            && Math.Max(a.Y, b.Y) + Plane.Closeness > Math.Min(c.Y, d.Y) && Math.Min(a.Y, b.Y) - Plane.Closeness < Math.Max(c.Y, d.Y)
            && DistanceComputer.SegmentToSegment(a, b, c, d) < Plane.Closeness;

    private static bool MayMeet(Coordinate a, Coordinate b, Coordinate c, Coordinate d)
        => Envelope.Intersects(a, b, c, d) && !LieBeside(a, b, c, d) && !LieBeside(c, d, a, b);

    /// <summary>Whether two points lie clearly on the same side of a line.</summary>
    private static bool LieBeside(Coordinate from, Coordinate to, Coordinate a, Coordinate b)
    {
        const double hair = 1e-6;
        double first = Side(a), second = Side(b);
        return (first > hair && second > hair) || (first < -hair && second < -hair);

        double Side(Coordinate point) => (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
    }
}
