using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>Draws patterns of setts round a point, as far as a radius. Whoever paves with them cuts them off at the kerbs.</summary>
/// <param name="first">Radius in metres of what lies in their middle.</param>
/// <param name="ahead">The direction of the widest road.</param>
internal sealed class SettsPatterns(Vector2 middle, float first, float radius, Vector2 ahead)
{
    /// <summary>
    /// Width in metres of bands that go round the middle, the distance from one to the next, and the length of a piece of them, which is shorter in rings:
    /// from beside them one sees every corner.
    /// </summary>
    private const float BandWidth = 0.6f, BandsApart = 3.4f, Piece = 0.9f, RingPiece = 0.55f;

    /// <summary>Of the waves, in metres: the distance from one to the next, half their width, their height and their length.</summary>
    private const float WavesApart = 3.2f, HalfWave = 0.62f, WaveHeight = 0.62f, WaveLength = 7;

    /// <summary>Radius in metres of a scale, and the width of its rim.</summary>
    private const float Scale = 2.3f, ScaleRim = 0.4f;

    /// <summary>
    /// Number of rays, half the width in metres of one, their distance from what lies in the middle, and that from one of the hoops that join them to the next.
    /// </summary>
    private const int Rays = 16;

    private const float HalfRay = 0.24f, FromMiddle = 1.6f, HoopsApart = 4.8f;

    /// <summary>Distance in metres between two threads of the net, and half their width.</summary>
    private const float Mesh = 3.6f, HalfThread = 0.2f;

    private readonly Vector2 aside = Lines.Right(ahead);

    public Area Draw(SettsPattern pattern) => pattern switch
    {
        SettsPattern.Waves => Area.Union(AcrossEvery(WavesApart).Select(Wave)),
        SettsPattern.Scales => Area.Union(DrawScales()),
        SettsPattern.Rays => Area.Union(Enumerable.Range(0, Rays).Select(Ray).Concat(DrawHoops())),
        SettsPattern.Net => Area.Union(DrawNet()),
        SettsPattern.Spiral => DrawSpiral(),
        _ => Area.Union(DrawRings()),
    };

    /// <summary>A ring, or a disc if nothing is left open, whose pieces are so short that it looks round from beside it.</summary>
    public static Area Ring(Vector2 middle, float outer, float inner)
    {
        return inner > 0 ? Disc(outer).Without(Disc(inner)) : Disc(outer);

        Area Disc(float radius) => Area.Disc(middle, radius, Math.Max(6, (int)MathF.Ceiling(radius * MathF.PI / 2 / RingPiece)));
    }

    private IEnumerable<float> AcrossEvery(float step)
    {
        for (float across = step / 2 - radius; across < radius; across += step) yield return across;
    }

    private Area Wave(float across)
    {
        var line = new List<Vector2>();
        for (float along = -radius; along <= radius; along += Piece) line.Add(At(along, across + WaveHeight * MathF.Sin(along * MathF.Tau / WaveLength)));
        return Area.Strip(line, HalfWave, Corners.Mitred);
    }

    /// <summary>Rows of half rings, each of which stands between two of the row before.</summary>
    private IEnumerable<Area> DrawScales()
    {
        const int corners = 8;
        int rows = (int)MathF.Ceiling(radius / Scale);
        for (int row = -rows; row <= rows; row++)
            for (int column = -rows / 2 - 1; column <= rows / 2 + 1; column++)
            {
                float along = (2 * column + Math.Abs(row) % 2) * Scale, across = row * Scale;
                if (new Vector2(along, across).Length() > radius) continue;
                yield return Area.Of([.. Arc(Scale, 0, corners), .. Arc(Scale - ScaleRim, corners, 0)]);

                IEnumerable<Vector2> Arc(float size, int from, int to)
                {
                    int step = Math.Sign(to - from);
                    for (int i = from; i != to + step; i += step)
                        yield return At(along + size * MathF.Cos(i * MathF.PI / corners), across + size * MathF.Sin(i * MathF.PI / corners));
                }
            }
    }

    private Area Ray(int number)
    {
        var way = Lines.Polar(number * MathF.Tau / Rays);
        float near = first + FromMiddle;
        return radius > near ? Area.Strip([middle + way * near, middle + way * radius], HalfRay, Corners.Mitred) : Area.Empty;
    }

    /// <summary>The hoops between the rays. From beside them single rays would look like beams of light.</summary>
    private IEnumerable<Area> DrawHoops()
    {
        for (float outer = first + FromMiddle + 2 * HalfRay; outer < radius; outer += HoopsApart) yield return Ring(middle, outer, outer - 2 * HalfRay);
    }

    private IEnumerable<Area> DrawNet()
        => from across in AcrossEvery(Mesh)
           from side in (int[])[-1, 1]
           let way = Vector2.Normalize(ahead + side * aside)
           let start = middle + Lines.Right(way) * across
           select Area.Strip([start - way * radius, start + way * radius], HalfThread, Corners.Mitred);

    private Area DrawSpiral()
    {
        var line = new List<Vector2>();
        float turn = 0;
        for (float away = first + BandWidth; away < radius; away = first + BandWidth + turn / MathF.Tau * BandsApart)
        {
            line.Add(middle + away * Lines.Polar(turn));
            turn += Piece / Math.Max(away, Piece);
        }
        return line.Count > 1 ? Area.Strip(line, BandWidth / 2, Corners.Mitred) : Area.Empty;
    }

    private IEnumerable<Area> DrawRings()
    {
        for (float outer = first + BandsApart; outer < radius; outer += BandsApart) yield return Ring(middle, outer, outer - BandWidth);
    }

    private Vector2 At(float along, float across) => middle + along * ahead + across * aside;
}
