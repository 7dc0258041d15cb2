using System.Numerics;
using NetTopologySuite.Geometries;
using NetTopologySuite.Index.Strtree;

namespace Halyard.Engine.Geometry;

/// <summary>A spatial index of areas by their bounding boxes. Add all of them before the first query.</summary>
public sealed class AreaIndex<T>
{
    private readonly STRtree<T> tree = new();

    public void Add(Area area, T value) => tree.Insert(area.Shape.EnvelopeInternal, value);

    /// <summary>All entries whose bounding box intersects that of an area.</summary>
    public IList<T> Near(Area area) => tree.Query(area.Shape.EnvelopeInternal);

    public IList<T> Near(Vector2 min, Vector2 max) => tree.Query(new Envelope(min.X, max.X, min.Y, max.Y));
}
