using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>
/// Generates what those who stand on a road see of its lanes a few steps ahead: iron covers in collars of concrete, trenches filled with it, bleached
/// mends, and tracks of hard braking.
/// </summary>
internal static class LaneTraces
{
    /// <summary>Mean length in metres of lane for each, and what it keeps from both ends of the street.</summary>
    private const float Apart = 6, FromEnds = 3;

    /// <summary>Size in metres of a cover, its frame, and the concrete round it.</summary>
    private const float CoverWidth = 0.62f, CoverLength = 0.72f, Frame = 0.055f, Collar = 0.24f;

    /// <summary>Width in metres of a trench, how much of the lane's width it leaves, and the width of the tar round a mend.</summary>
    private const float TrenchWidth = 0.5f, BesideTrench = 0.12f, TarWidth = 0.06f;

    /// <summary>Width in metres of a tyre, half the distance between two, and the length of a piece of their track.</summary>
    private const float TyreWidth = 0.3f, HalfAxle = 0.72f, Piece = 1.8f;

    /// <summary>The marks of each trace, which is nothing without any of them.</summary>
    public static IEnumerable<List<RoadMark>> On(StreetEdge edge)
    {
        var (kind, chance) = (edge.Kind, new Random(edge.Seed + 3));
        float from = edge.Start.Setback + FromEnds, length = edge.Length - edge.End.Setback - FromEnds - from;
        float first = kind.OneWay ? -kind.Lanes * kind.Lane / 2 : kind.Median / 2;
        foreach (int side in kind.OneWay ? (int[])[1] : [-1, 1])
            for (int lane = 0; lane < kind.Lanes; lane++)
            {
                float width = kind.Lane - RoadPainter.StripOf(edge, lane), middle = side * (first + lane * kind.Lane + width / 2);
                int traces = (int)(length / Apart);
                for (int i = 0; i < traces; i++)
                {
                    float along = from + length * (i + chance.NextSingle()) / traces;
                    if (edge.HasDeckAt(along) || edge.HasDeckAt(along + 6 * Piece)) continue;
                    var spot = edge.At(along);
                    yield return chance.Next(8) switch
                    {
                        0 or 1 or 2 => Covers(spot.Beside(middle + Between(-0.3f, 0.3f)), spot.Ahead, chance.Next(1, 3)),
                        3 => [Mark(MarkKind.Collar, spot.Beside(middle - width / 2 + BesideTrench), spot.Beside(middle + width / 2 - BesideTrench), TrenchWidth)],
                        4 => Brake(along, middle, Between(-0.12f, 0.12f), chance.Next(2, 6)),
                        _ => Mend(spot.Beside(middle + Between(-0.25f, 0.25f)), spot.Ahead * Between(1.2f, 3.6f), Between(0.6f, 0.92f) * width),
                    };
                }
            }

        float Between(float least, float most) => float.Lerp(least, most, chance.NextSingle());

        List<RoadMark> Brake(float along, float middle, float drift, int pieces)
        {
            var tracks = new List<RoadMark>();
            for (int i = 0; i < pieces; i++)
                foreach (float wheel in (ReadOnlySpan<float>)[-HalfAxle, HalfAxle])
                    tracks.Add(Mark(MarkKind.Tyre, edge.At(along + i * Piece).Beside(middle + wheel + i * i * drift / 4),
                        edge.At(along + (i + 1) * Piece).Beside(middle + wheel + (i + 1) * (i + 1) * drift / 4), TyreWidth));
            return tracks;
        }
    }

    /// <summary>Asphalt that was laid so long ago that it has bleached, with tar round it.</summary>
    private static List<RoadMark> Mend(Vector2 at, Vector2 length, float width)
    {
        var aside = Lines.Right(Vector2.Normalize(length)) * width / 2;
        Vector2[] rim = [at - aside, at + length - aside, at + length + aside, at + aside];
        return [Mark(MarkKind.Bleached, at, at + length, width), .. rim.Select((corner, i) => Mark(MarkKind.Seam, corner, rim[(i + 1) % rim.Length], TarWidth))];
    }

    /// <summary>Covers one behind the other, each in its frame, in a single collar.</summary>
    private static List<RoadMark> Covers(Vector2 at, Vector2 ahead, int count)
    {
        const float step = CoverLength + 2 * Frame;
        var marks = new List<RoadMark>
        {
            Mark(MarkKind.Collar, at - ahead * (Frame + Collar), at + ahead * (count * step - Frame + Collar), CoverWidth + 2 * (Frame + Collar)),
        };
        for (int i = 0; i < count; i++, at += ahead * step)
        {
            marks.Add(Mark(MarkKind.Seam, at - ahead * Frame, at + ahead * (CoverLength + Frame), CoverWidth + 2 * Frame));
            marks.Add(Mark(MarkKind.Cover, at, at + ahead * CoverLength, CoverWidth));
        }
        return marks;
    }

    private static RoadMark Mark(MarkKind kind, Vector2 from, Vector2 to, float width) => new(kind, from, to, width, float.NaN, float.NaN);
}
