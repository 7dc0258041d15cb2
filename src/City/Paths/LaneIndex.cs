using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Paths;

/// <summary>The straight link between two points of a lane.</summary>
public readonly record struct LaneLink(RoadPoint From, RoadPoint To)
{
    public float Length => Vector3.Distance(From.Point, To.Point);

    public Vector2 Start => new(From.Point.X, From.Point.Z);

    public Vector2 End => new(To.Point.X, To.Point.Z);
}

/// <summary>A spatial index of the lanes, which leave the line of a street in bends and junctions.</summary>
public sealed class LaneIndex
{
    private const float CellSize = 16;

    private readonly Dictionary<(int, int), List<LaneLink>> cells = [];

    public LaneIndex(RoadMap map)
    {
        for (int i = 0; i < map.Count; i++)
            foreach (int next in map[i].LinkedPointIndexes)
            {
                var link = new LaneLink(map[i], map[next]);
                var (west, south, east, north) = CellsOf(link, 0);
                for (int x = west; x <= east; x++)
                    for (int z = south; z <= north; z++)
                    {
                        if (!cells.TryGetValue((x, z), out var links)) cells[(x, z)] = links = [];
                        links.Add(link);
                    }
            }
    }

    /// <summary>All links that may come within a distance of another one, whatever the height; perhaps some more.</summary>
    public IEnumerable<LaneLink> Near(LaneLink link, float metres)
    {
        var (west, south, east, north) = CellsOf(link, metres);
        for (int x = west; x <= east; x++)
            for (int z = south; z <= north; z++)
            {
                if (!cells.TryGetValue((x, z), out var links)) continue;
                // Each is told in the first of its cells that is looked at.
                foreach (var near in links)
                    if (CellsOf(near, 0) is var own && x == Math.Max(west, own.West) && z == Math.Max(south, own.South)) yield return near;
            }
    }

    /// <summary>Whether a lane passes within a distance, whatever the height.</summary>
    public bool IsBeside(Vector2 place, float metres)
    {
        var (west, south, east, north) = CellsOf(place, place, metres);
        for (int x = west; x <= east; x++)
            for (int z = south; z <= north; z++)
            {
                if (!cells.TryGetValue((x, z), out var links)) continue;
                foreach (var link in links)
                    if (Lines.Nearest(link.Start, link.End, place).Away < metres) return true;
            }
        return false;
    }

    private static (int West, int South, int East, int North) CellsOf(LaneLink link, float margin) => CellsOf(link.Start, link.End, margin);

    private static (int West, int South, int East, int North) CellsOf(Vector2 from, Vector2 to, float margin)
    {
        Vector2 least = (Vector2.Min(from, to) - new Vector2(margin)) / CellSize, most = (Vector2.Max(from, to) + new Vector2(margin)) / CellSize;
        return ((int)MathF.Floor(least.X), (int)MathF.Floor(least.Y), (int)MathF.Floor(most.X), (int)MathF.Floor(most.Y));
    }
}
