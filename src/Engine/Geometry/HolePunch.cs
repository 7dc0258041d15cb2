using NetTopologySuite.Algorithm;
using NetTopologySuite.Geometries;

namespace Halyard.Engine.Geometry;

/// <summary>
/// Cuts holes that touch neither each other nor any edge. PERF: a general difference also looks for intersections, which makes megabytes of garbage for
/// the benches and trees in a tile of a navmesh.
/// </summary>
internal static class HolePunch
{
    /// <summary>Whether a polygon would be such a hole in a rectangle.</summary>
    public static bool CanCut(Envelope land, Polygon hole)
        => hole.NumInteriorRings == 0 && hole.EnvelopeInternal is var bounds
            && land.MinX < bounds.MinX && land.MaxX > bounds.MaxX && land.MinY < bounds.MinY && land.MaxY > bounds.MaxY;

    public static MultiPolygon Cut(Polygon[] land, List<Polygon> holes)
    {
        var rings = Array.ConvertAll(land, part => new List<LinearRing>(part.Holes));
        foreach (var hole in holes) rings[Array.FindIndex(land, part => Holds(part, hole))].Add(hole.Shell);
        return Plane.Factory.CreateMultiPolygon([.. land.Select((part, i) => Plane.Factory.CreatePolygon(part.Shell, [.. rings[i]]))]);
    }

    private static bool Holds(Polygon land, Polygon hole)
    {
        if (!land.EnvelopeInternal.Contains(hole.EnvelopeInternal)) return false;
        var corner = hole.ExteriorRing.Coordinates[0];
        return PointLocation.IsInRing(corner, land.Shell.Coordinates)
            && !Array.Exists(land.Holes, other => other.EnvelopeInternal.Contains(corner) && PointLocation.IsInRing(corner, other.Coordinates));
    }
}
