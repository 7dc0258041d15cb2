namespace Halyard.City.Paths;

/// <summary>Road points in a fixed order: a point is known by its place in it.</summary>
public sealed class RoadMap(IEnumerable<RoadPoint> points)
{
    private readonly List<RoadPoint> points = [.. points];

    public RoadPoint this[int index] => points[index];

    public int Count => points.Count;

    public void Clear() => points.Clear();

    public void Add(RoadPoint point) => points.Add(point);

    public bool ContainsPoint(RoadPoint point) => points.Contains(point);
}
