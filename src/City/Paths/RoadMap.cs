namespace Halyard.City.Paths;

/// <summary>A path graph as the game reads it; points are known by their index.</summary>
public sealed class RoadMap(IEnumerable<RoadPoint> points)
{
    private readonly List<RoadPoint> points = [.. points];

    public RoadPoint this[int index] => points[index];

    public int Count => points.Count;

    public void Clear() => points.Clear();

    public void Add(RoadPoint point) => points.Add(point);

    public bool ContainsPoint(RoadPoint point) => points.Contains(point);
}
