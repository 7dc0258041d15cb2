using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>
/// Draws the round figure in the middle of a wide junction: a disc of pale setts with a dark rim, and in it, of dark ones, what goes with the pattern round it.
/// </summary>
/// <param name="ahead">The direction of the widest road.</param>
internal sealed class SettsFigures(Vector2 middle, float radius, Vector2 ahead)
{
    /// <summary>Least half width in metres of a stroke: thinner ones are lost among the stones.</summary>
    private const float ThinnestStroke = 0.14f;

    /// <summary>Inner radius of the rim, as a share of the disc's, like all measures of a figure.</summary>
    private const float Rim = 0.91f;

    private static readonly SettsPattern[] Turns = [SettsPattern.Rays, SettsPattern.Waves, SettsPattern.Net, SettsPattern.Scales, SettsPattern.Rings];

    private readonly Vector2 aside = Lines.Right(ahead);

    /// <summary>Whether a pattern leaves the middle to a figure. A spiral begins there itself.</summary>
    public static bool Has(SettsPattern pattern) => pattern != SettsPattern.Spiral;

    /// <summary>The pattern whose figure lies on the asphalt of a junction.</summary>
    public static SettsPattern InTurn(int number) => Turns[number % Turns.Length];

    public JunctionFloor.Figure Draw(SettsPattern pattern)
        => new(Ring(1, 0), Area.Union([Ring(1, Rim), .. pattern switch
        {
            SettsPattern.Waves => DrawWheel(),
            SettsPattern.Scales => DrawAnchor(),
            SettsPattern.Rays => DrawCompass(),
            SettsPattern.Net => DrawKnot(),
            _ => [Ring(0.62f, 0.4f)],
        }]));

    /// <summary>A ship's wheel.</summary>
    private IEnumerable<Area> DrawWheel()
    {
        const int spokes = 8;
        yield return Ring(0.58f, 0.45f);
        yield return Ring(0.16f, 0);
        for (int i = 0; i < spokes; i++)
        {
            var way = Lines.Polar(i * MathF.Tau / spokes);
            yield return Stroke(0.035f, way * 0.1f, way * 0.8f);
        }
    }

    private IEnumerable<Area> DrawAnchor()
    {
        const int pieces = 12;
        const float half = 0.05f, arms = 0.56f, from = 3.4f, to = 6.02f;
        yield return Ring(0.15f, 0.07f, new(0, 0.66f));
        yield return Stroke(half, new(0, 0.52f), new(0, -0.66f));
        yield return Stroke(half, new(-0.3f, 0.34f), new(0.3f, 0.34f));
        Vector2[] arc = [.. Enumerable.Range(0, pieces + 1).Select(i => new Vector2(0, -0.08f) + arms * Lines.Polar(float.Lerp(from, to, i / (float)pieces)))];
        yield return Stroke(half, arc);
        foreach (var tip in (Vector2[])[arc[0], arc[^1]])
        {
            var side = new Vector2(MathF.Sign(tip.X), 0);
            yield return Area.Of([At(tip + new Vector2(0, 0.2f)), At(tip - 0.16f * side), At(tip + 0.12f * side - new Vector2(0, 0.06f))]);
        }
    }

    /// <summary>A compass rose: a long point along each road and a short one between two.</summary>
    private IEnumerable<Area> DrawCompass()
    {
        const int points = 8;
        yield return Ring(0.5f, 0.43f);
        for (int i = 0; i < points; i++)
        {
            var (length, half) = i % 2 == 0 ? (0.84f, 0.15f) : (0.6f, 0.11f);
            var way = Lines.Polar(i * MathF.Tau / points);
            yield return Area.Of([At(default), At(way * 0.2f + half * Lines.Right(way)), At(way * length), At(way * 0.2f - half * Lines.Right(way))]);
        }
    }

    /// <summary>Four loops of rope that run through each other.</summary>
    private IEnumerable<Area> DrawKnot()
    {
        const int loops = 4;
        return Enumerable.Range(0, loops).Select(i => Ring(0.44f, 0.33f, 0.36f * Lines.Polar((i + 0.5f) * MathF.Tau / loops)));
    }

    private Area Ring(float outer, float inner, Vector2 centre = default) => SettsPatterns.Ring(At(centre), radius * outer, radius * inner);

    private Area Stroke(float half, params Vector2[] line) => Area.Strip(line.Select(At), Math.Max(ThinnestStroke, radius * half), Corners.Mitred);

    private Vector2 At(Vector2 place) => middle + radius * (place.X * aside + place.Y * ahead);
}
