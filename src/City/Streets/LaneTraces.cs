using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>
/// Generates what those who stand on a road see of its lanes a few steps ahead: iron covers in collars of concrete, trenches filled with it, bleached
/// mends, and tracks of hard braking.
/// </summary>
internal static class LaneTraces
{
    /// <summary>Mean length in metres of lane for each, and what it keeps from both ends of the street.</summary>
    private const float Apart = 6, FromEnds = 3;

    /// <summary>Width in metres of the concrete round framed covers.</summary>
    private const float Collar = 0.24f;

    /// <summary>Width in metres of a trench, and how much of the lane's width it leaves.</summary>
    private const float TrenchWidth = 0.5f, BesideTrench = 0.12f;

    /// <summary>Width in metres of a tyre, half the distance between two, and the length of a piece of their track.</summary>
    private const float TyreWidth = 0.3f, HalfAxle = 0.72f, Piece = 1.8f;

    /// <summary>Width and length in metres of an iron cover.</summary>
    private static readonly Vector2 Cover = new(0.62f, 0.72f);

    /// <summary>The marks of each trace, which is nothing without any of them.</summary>
    public static IEnumerable<List<RoadMark>> On(StreetEdge edge)
    {
        var (kind, chance) = (edge.Kind, new Random(edge.Seed + 3));
        float from = edge.Start.Setback + FromEnds, length = edge.Length - edge.End.Setback - FromEnds - from;
        foreach (int side in kind.OneWay ? (int[])[1] : [-1, 1])
            for (int lane = 0; lane < kind.Lanes; lane++)
            {
                float width = kind.Lane - RoadPainter.StripOf(edge, lane), middle = side * (kind.LanesFrom + lane * kind.Lane + width / 2);
                int traces = (int)(length / Apart);
                for (int i = 0; i < traces; i++)
                {
                    float along = from + length * (i + chance.NextSingle()) / traces;
                    if (edge.HasDeckAt(along) || edge.HasDeckAt(along + 6 * Piece)) continue;
                    var spot = edge.At(along);
                    yield return chance.Next(8) switch
                    {
                        0 or 1 or 2 => Covers(spot.Beside(middle + Between(-0.3f, 0.3f)), spot.Ahead, chance.Next(1, 3)),
                        3 => [new(MarkKind.Collar, spot.Beside(middle - width / 2 + BesideTrench), spot.Beside(middle + width / 2 - BesideTrench), TrenchWidth)],
                        4 => Brake(along, middle, Between(-0.12f, 0.12f), chance.Next(2, 6)),
                        _ => Bleached(spot.Beside(middle + Between(-0.25f, 0.25f)), spot.Ahead * Between(1.2f, 3.6f), Between(0.6f, 0.92f) * width),
                    };
                }
            }

        float Between(float least, float most) => float.Lerp(least, most, chance.NextSingle());

        List<RoadMark> Brake(float along, float middle, float drift, int pieces)
        {
            var tracks = new List<RoadMark>();
            for (int i = 0; i < pieces; i++)
                foreach (float wheel in (ReadOnlySpan<float>)[-HalfAxle, HalfAxle])
                    tracks.Add(new(MarkKind.Tyre, edge.At(along + i * Piece).Beside(middle + wheel + i * i * drift / 4),
                        edge.At(along + (i + 1) * Piece).Beside(middle + wheel + (i + 1) * (i + 1) * drift / 4), TyreWidth));
            return tracks;
        }
    }

    /// <summary>Asphalt that was laid so long ago that it has lost its colour.</summary>
    private static List<RoadMark> Bleached(Vector2 at, Vector2 length, float width) => [.. Repairs.Mend(MarkKind.Bleached, at, at + length, width)];

    private static List<RoadMark> Covers(Vector2 at, Vector2 ahead, int count)
    {
        RoadMark[] covers = [.. Repairs.Covers(at, ahead, count, Cover)];
        var (first, last) = (covers[0], covers[^2]);
        return [new(MarkKind.Collar, first.From - ahead * Collar, last.To + ahead * Collar, first.Width + 2 * Collar), .. covers];
    }
}
