using System.Numerics;
using NetTopologySuite.Geometries;
using NetTopologySuite.Index.Strtree;

namespace Halyard.Engine.Geometry;

/// <summary>Finds the areas near a spot among many. Build it whole, then ask.</summary>
public sealed class AreaIndex<T>
{
    private readonly STRtree<T> tree = new();

    public void Add(Area area, T value) => tree.Insert(area.Shape.EnvelopeInternal, value);

    /// <summary>Everything whose upright box touches that of the area.</summary>
    public IList<T> Near(Area area) => tree.Query(area.Shape.EnvelopeInternal);

    public IList<T> Near(Vector2 min, Vector2 max) => tree.Query(new Envelope(min.X, max.X, min.Y, max.Y));
}
