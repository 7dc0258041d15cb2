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
                foreach (var cell in CellsOf(link.Start, link.End, 0))
                {
                    if (!cells.TryGetValue(cell, out var links)) cells[cell] = links = [];
                    links.Add(link);
                }
            }
    }

    /// <summary>All links that may come within a distance of a line, whatever the height; perhaps some more.</summary>
    public IEnumerable<LaneLink> Near(Vector2 from, Vector2 to, float metres)
        => CellsOf(from, to, metres).SelectMany(cell => cells.GetValueOrDefault(cell) ?? []).Distinct();

    /// <summary>Whether a lane passes within a distance, whatever the height.</summary>
    public bool IsBeside(Vector2 place, float metres)
    {
        foreach (var cell in CellsOf(place, place, metres))
            foreach (var link in cells.GetValueOrDefault(cell) ?? [])
                if (Lines.Nearest([link.Start, link.End], place).Away < metres) return true;
        return false;
    }

    private static IEnumerable<(int, int)> CellsOf(Vector2 from, Vector2 to, float margin)
    {
        Vector2 least = (Vector2.Min(from, to) - new Vector2(margin)) / CellSize, most = (Vector2.Max(from, to) + new Vector2(margin)) / CellSize;
        for (int x = (int)MathF.Floor(least.X); x <= most.X; x++)
            for (int z = (int)MathF.Floor(least.Y); z <= most.Y; z++) yield return (x, z);
    }
}
