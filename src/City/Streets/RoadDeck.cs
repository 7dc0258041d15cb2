using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>
/// A section of road off the ground, or of a street's ramp onto a bridge. Floor is the height of ground or sea bed below each point, Land that of the
/// ground above a tunnel. Aside leads one metre to the right of each point.
/// </summary>
public sealed record RoadDeck(
    string Kind, string Name, DeckStyle Style, float HalfWidth, float Pavement, bool IsTunnel, Vector3[] Line, Vector3[] Aside, float[] Floor, float[] Land)
{
    /// <summary>Height of the ground above a tunnel's road from which on the tunnel has a roof.</summary>
    public const float TunnelCover = 7;

    public const float WallWidth = 0.6f;

    /// <summary>Distance in metres of the ground from the walls of a cutting.</summary>
    public const float CuttingGap = 0.05f;

    /// <summary>Number of spans that the platforms of a metro stop are long.</summary>
    public const int PlatformSpans = 8;

    /// <summary>Metres from the middle of a metro line to that of each track.</summary>
    public const float TrackFromMiddle = 1.75f;

    /// <summary>Height in metres of such platforms above the line.</summary>
    public const float PlatformHeight = 0.7f;

    /// <summary>Largest distance in metres from a place to the line for a stop.</summary>
    private const float ReachOfStop = 30;

    public bool IsRail => Kind == "metro";
    public bool IsPier => Kind == "path";
    public bool HasWalkway => IsPier || Pavement > 0;

    /// <summary>The line as seen on a map.</summary>
    public Vector2[] Course { get; } = Array.ConvertAll(Line, point => new Vector2(point.X, point.Z));

    /// <summary>The height of the road at a fraction of its length.</summary>
    public float HeightAt(float share)
    {
        var (piece, along) = Lines.PieceAt(Line.Length, share);
        return float.Lerp(Line[piece].Y, Line[piece + 1].Y, along);
    }

    /// <summary>Finds the first span of a metro stop's platforms; null where the place has none on this deck.</summary>
    public int? FindPlatforms(PlacePlan place)
    {
        if (!IsRail || place.Kind != "MetroStation") return null;
        var (nearest, away) = Course.Select((point, i) => (i, Away: Vector2.Distance(place.At, point))).MinBy(point => point.Away);
        return away > ReachOfStop ? null : Math.Clamp(nearest - PlatformSpans / 2, 0, Line.Length - 1 - PlatformSpans);
    }

    public static List<RoadDeck> Find(StreetNet streets, Ground ground)
    {
        var decks = new List<RoadDeck>();
        foreach (var edge in streets.Edges)
            for (int from = 0; from < edge.Line.Length - 1; from++)
            {
                if (!edge.HasDeck(from)) continue;
                int to = from + 1;
                while (to < edge.Line.Length - 1 && edge.HasDeck(to)) to++;
                decks.Add(Cut(edge, from, to, ground));
                from = to;
            }
        return decks;
    }

    private static RoadDeck Cut(StreetEdge edge, int from, int to, Ground ground)
    {
        Vector3[] line = new Vector3[to - from + 1], aside = new Vector3[line.Length];
        float[] floor = new float[line.Length], land = new float[line.Length];
        for (int i = 0; i < line.Length; i++)
        {
            var point = edge.Line[from + i];
            line[i] = new(point.X, edge.Heights[from + i], point.Y);
            var right = Lines.Right(AheadAt(edge, from + i));
            aside[i] = new(right.X, 0, right.Y);
            floor[i] = ground.At(point);
            land[i] = ground.Heights.At(point);
        }
        return new(edge.Street.Kind, edge.Street.Name, edge.Street.Deck, edge.Kind.HalfWidth, edge.Kind.Pavement, edge.Street.Level < 0, line, aside, floor, land);
    }

    /// <summary>
    /// Direction of the road at a point. Where one street bends into the next, both use the same one, or a wedge would gape between their decks.
    /// </summary>
    private static Vector2 AheadAt(StreetEdge edge, int point)
    {
        var before = point > 0 ? edge.Line[point - 1] : Beyond(edge.From, edge.Start);
        var after = point < edge.Line.Length - 1 ? edge.Line[point + 1] : Beyond(edge.To, edge.End);
        return Vector2.Normalize(after - before);

        Vector2 Beyond(StreetNode node, StreetArm arm)
        {
            var next = node.Arms.Count == 2 ? node.Arms.First(other => other != arm) : null;
            bool goesOn = next != null && next.Edge.HasDeckAt(next.AtStart ? 0 : next.Edge.Length);
            return goesOn ? node.At + next!.Out * Vector2.Distance(edge.Line[0], edge.Line[1]) : node.At;
        }
    }
}
