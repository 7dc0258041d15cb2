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

    /// <summary>Groups the polygons that touch, also by way of others.</summary>
    private static IEnumerable<List<Polygon>> GroupsOf(List<Polygon> parts)
    {
        int[] order = [.. Enumerable.Range(0, parts.Count).OrderBy(i => parts[i].EnvelopeInternal.MinX)];
        int[] leaders = [.. Enumerable.Range(0, parts.Count)];
        for (int i = 0; i < order.Length; i++)
        {
            var bounds = parts[order[i]].EnvelopeInternal;
            for (int k = i + 1; k < order.Length && parts[order[k]].EnvelopeInternal is var next && next.MinX <= bounds.MaxX; k++)
                if (bounds.Intersects(next) && LeaderOf(order[i]) != LeaderOf(order[k]) && MayTouch(parts[order[i]], parts[order[k]]))
                    leaders[LeaderOf(order[k])] = LeaderOf(order[i]);
        }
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
