using System.Numerics;
using NetTopologySuite.Operation.Distance;

namespace Halyard.Engine.Geometry;

/// <summary>Finds the distance to an area's edge for thousands of points. Threads can share it.</summary>
public sealed class EdgeFinder
{
    private readonly IndexedFacetDistance edges;

    public EdgeFinder(Area area)
    {
        edges = new(area.Shape.Boundary);
        // The first question builds the index, which must not happen on several threads at once.
        DistanceTo(area.Min);
    }

    public float DistanceTo(Vector2 point) => (float)edges.Distance(Plane.Factory.CreatePoint(Area.Spot(point)));
}
