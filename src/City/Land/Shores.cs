/*
 * Turns the plan's coast, waters, pits and isles into areas. The constructor starts with the
 * rounded coast, cuts each water out of it and adds the isles last, so an isle inside a lake is
 * land again. Pits go into Pits and Basins but are not cut from Land. The strand is worked out
 * separately, when first read.
 */
using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>The outlines of land and water: coast, channels, docks, lakes and pits.</summary>
public sealed class Shores
{
    private readonly Lazy<Area> strand;

    public Shores(CityPlan plan)
    {
        var coast = Area.Of(Lines.RoundCorners(plan.Coast, 45, closed: true));
        Land = coast;
        foreach (var water in plan.Waters)
        {
            // Sharing with the coast keeps only the part of a water that lies within it, so a
            // channel may be drawn out into the sea.
            var area = OutlineOf(water).Shared(coast);
            Waters.Add(new(water, area));
            if (water.Kind != WaterKind.Lake) Basins.Add(area);
            Land = Land.Without(area);
        }
        foreach (var pit in plan.Pits)
        {
            var area = Area.Of(pit.Round ? Lines.RoundCorners(pit.At, 200, closed: true) : pit.At);
            Pits.Add(new(pit, area));
            Basins.Add(area);
        }
        var isles = plan.Isles.Select(isle => Area.Of(Lines.RoundCorners(isle, 20, closed: true))).ToList();
        Land = Area.Union([Land, .. isles]);
        strand = new(() =>
        {
            // Starts from coast and isles without the waters cut out, so lakes and docks get no
            // sand.
            var dry = Area.Union([coast, .. isles]);
            return dry.Without(Area.Union(dry.Parts.Select(BehindStrand)));
        });
    }

    public Area Land { get; }
    public List<WaterArea> Waters { get; } = [];
    public List<PitArea> Pits { get; } = [];

    /// <summary>Everything that was dug with upright sides, wet or dry.</summary>
    public List<Area> Basins { get; } = [];

    /// <summary>Sand between the sea and what grows, in a strip of changing width. Only who builds the city asks for it.</summary>
    public Area Strand => strand.Value;

    private static Area BehindStrand(Area land)
    {
        const float width = 1.9f, most = 1.1f, wave = 17, piece = 4;
        var line = Lines.Divide([.. land.Outline, land.Outline[0]], piece);
        // Skip(1) makes line[i] the point before at. Each point moves to the left of its direction
        // by 1.9 ± 1.1, so the strip is 0.8 to 3 metres wide.
        var edge = line.Skip(1).Select((at, i) => at - Lines.Right(Vector2.Normalize(at - line[i])) * (width + most * Mottle.At(at, wave)));
        return Area.Of(edge).Grow(0.01f);
    }

    private static Area OutlineOf(WaterPlan water) => water.Kind switch
    {
        WaterKind.Channel or WaterKind.Canal => Channel(water),
        WaterKind.Dock => Area.Of(water.Points),
        _ => Area.Of(Lines.RoundCorners(water.Points, 60, closed: true)),
    };

    private static Area Channel(WaterPlan water)
    {
        var line = Lines.Divide(Lines.RoundCorners(water.Points, 150), 12);
        var right = new List<Vector2>();
        var left = new List<Vector2>();
        for (int i = 0; i < line.Count; i++)
        {
            // The direction comes from the neighbours on both sides; at either end the point
            // itself stands in for the missing one.
            var ahead = Vector2.Normalize(line[Math.Min(i + 1, line.Count - 1)] - line[Math.Max(i - 1, 0)]);
            var aside = Lines.Right(ahead) * WidthAt(water, line[i]) / 2;
            right.Add(line[i] + aside);
            left.Add(line[i] - aside);
        }
        // Reversed, the left bank leads back to the start, so both banks form one ring.
        left.Reverse();
        return Area.Of([.. right, .. left]);
    }

    /// <summary>Width of a channel at a point, interpolated along the plan.</summary>
    private static float WidthAt(WaterPlan water, Vector2 point)
    {
        float along = Lines.Nearest(water.Points, point).Along;
        for (int i = 1; ; i++)
        {
            float piece = Vector2.Distance(water.At[i - 1].At, water.At[i].At);
            // With pieces of 100 and 50 metres and widths 20, 40 and 60, along = 130 leaves 30 on
            // the second piece: 0.6 of the way from 40 to 60, or 52. Every point needs a Mark, or
            // Value throws.
            if (along <= piece || i == water.At.Length - 1)
                return float.Lerp(water.At[i - 1].Mark!.Value, water.At[i].Mark!.Value, Math.Clamp(along / piece, 0, 1));
            along -= piece;
        }
    }
}
