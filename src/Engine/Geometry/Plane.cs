using NetTopologySuite;
using NetTopologySuite.Geometries;
using NetTopologySuite.Geometries.Implementation;
using NetTopologySuite.Operation.Buffer;

namespace Halyard.Engine.Geometry;

/// <summary>
/// Precision of all shape operations: coordinates snap to a grid of a millimetre, so that edges which nearly touch can't break them.
/// </summary>
internal static class Plane
{
    private const int PiecesOfQuarterCircle = 4;

    internal static readonly GeometryFactory Factory = new NtsGeometryServices(
        CoordinateArraySequenceFactory.Instance, new PrecisionModel(1000), 0, GeometryOverlay.NG, new CoordinateEqualityComparer())
        .CreateGeometryFactory();

    internal static readonly BufferParameters Rounded = new(PiecesOfQuarterCircle, EndCapStyle.Round, JoinStyle.Round, 2);
    internal static readonly BufferParameters Mitred = new(PiecesOfQuarterCircle, EndCapStyle.Flat, JoinStyle.Mitre, 2);
}
