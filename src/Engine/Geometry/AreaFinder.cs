using System.Numerics;
using NetTopologySuite.Algorithm.Locate;
using NetTopologySuite.Geometries;

namespace Halyard.Engine.Geometry;

/// <summary>A prepared point-in-polygon test for thousands of points. Threads can share it.</summary>
public sealed class AreaFinder(Area area)
{
    private readonly IndexedPointInAreaLocator? locator = area.IsEmpty ? null : new(area.Shape);

    /// <summary>True inside and on the edge.</summary>
    public bool Has(Vector2 point) => locator != null && locator.Locate(Area.Spot(point)) != Location.Exterior;
}
