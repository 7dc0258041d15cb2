using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Plan;

/// <summary>
/// The course of a street. A number beside a point fixes the road's height there. Streets meet only streets of their own level. A one-way street
/// leads from its first point to its last. A circle, given by centre and radius, runs counter-clockwise. Rails of the old dock railway lie in some.
/// </summary>
public sealed record StreetPlan(
    string Name, string Kind, MarkedPoint[]? At = null, MarkedPoint? Circle = null, int Level = 0, string? Tree = null, DeckStyle Deck = default, bool Rails = false)
{
    private const int PiecesOfCircle = 16;

    /// <summary>Largest angle in radians between two pieces of a bend on a bridge, whose long lines show a larger one as a corner.</summary>
    private const float SmoothBend = 0.03f;

    public MarkedPoint[] Course { get; } = Circle is { } circle ? Round(circle) : At!;

    public bool IsRing => Circle != null || Course[0].At == Course[^1].At;

    public Vector2[] Points => [.. Course.Select(point => point.At)];

    /// <summary>The middle line as it is built, with rounded bends.</summary>
    public List<Vector2> Line(RoadKind kind)
        => IsRing ? Lines.RoundCorners(Points[..^1], kind.Bend, closed: true)
            : Level == 0 ? Lines.RoundCorners(Points, kind.Bend) : Lines.RoundCorners(Points, kind.Bend, turnOfPiece: SmoothBend);

    public StreetPlan Moved(Vector2 by) => Circle is { } circle
        ? new(Name, Kind, null, circle with { At = circle.At + by }, Level, Tree, Deck, Rails)
        : new(Name, Kind, [.. At!.Select(point => point with { At = point.At + by })], null, Level, Tree, Deck, Rails);

    private static MarkedPoint[] Round(MarkedPoint circle)
    {
        var points = new MarkedPoint[PiecesOfCircle + 1];
        for (int i = 0; i <= PiecesOfCircle; i++)
        {
            var (sin, cos) = MathF.SinCos(i % PiecesOfCircle * 2 * MathF.PI / PiecesOfCircle);
            points[i] = new(circle.At + new Vector2(cos, sin) * circle.Mark!.Value);
        }
        return points;
    }
}
