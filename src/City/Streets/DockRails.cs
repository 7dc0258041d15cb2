using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>Generates the rails of the old dock railway, which lie in a band of setts in the right-hand lane of some streets.</summary>
internal static class DockRails
{
    /// <summary>Widths in metres of the track, of a rail and the groove beside it, and half that of the setts.</summary>
    private const float Gauge = 1.435f, RailWidth = 0.07f, GrooveWidth = 0.05f, HalfBed = 1.2f;

    /// <summary>Length in metres of a piece of straight rail, and of one in a bend, which would else have corners.</summary>
    private const float Piece = 2, PieceOfBend = 0.7f;

    public static Area BedOf(StreetEdge edge) => BedOf(LineOf(edge));

    public static Area BedOf(List<Vector2> line) => Area.Strip(line, HalfBed, Corners.Mitred);

    /// <param name="others">Rails on junctions.</param>
    public static IEnumerable<RoadMark> Find(StreetNet streets, IEnumerable<List<Vector2>> others)
        => streets.Edges.Where(edge => edge.Street.Rails).Select(LineOf).Concat(others).SelectMany(Lay);

    /// <summary>Two rails with the groove beside each, on the ground along a line.</summary>
    public static IEnumerable<RoadMark> Lay(List<Vector2> line)
    {
        float piece = line.Count > 2 ? PieceOfBend : Piece;
        foreach (int side in (int[])[-1, 1])
        {
            var rail = Lines.Divide(Lines.Beside(line, side * Gauge / 2), piece);
            var groove = Lines.Divide(Lines.Beside(line, side * (Gauge - RailWidth - GrooveWidth) / 2), piece);
            for (int i = 1; i < rail.Count; i++) yield return new(MarkKind.Rail, rail[i - 1], rail[i], RailWidth);
            for (int i = 1; i < groove.Count; i++) yield return new(MarkKind.Seam, groove[i - 1], groove[i], GrooveWidth);
        }
    }

    private static List<Vector2> LineOf(StreetEdge edge) => Lines.Beside(edge.Line, (edge.Kind.Median + edge.Kind.Lane) / 2);
}
