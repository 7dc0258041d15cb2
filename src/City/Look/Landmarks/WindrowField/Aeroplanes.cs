/*
 * Models a small aeroplane, and a larger one climbing from a pedestal. Draw builds the plane
 * around an origin at ground level between its wheels, and DrawVeteran reuses it in a frame that
 * is raised, tilted and scaled. DrawWing serves for both wings and tailplanes, drawn once and
 * mirrored by BothSides.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.WindrowField;

/// <summary>Models small parked aeroplanes.</summary>
internal static class Aeroplanes
{
    private const float Axis = 1.35f, HalfSpan = 5.6f, WingHeight = 2.2f;

    /// <summary>A large one that has flown enough and climbs for ever from its stand beside the road.</summary>
    public static void DrawVeteran(Draft at, SitePlan site)
    {
        const float size = 2.3f;
        at.Up(-1).Box(Finish.Stone, site.Width, 1.6f, site.Depth);
        at.Up(0.6f).Box(Finish.Concrete, 2.4f, site.Height - 0.6f, 3.4f, taper: 0.5f);
        // Stretching last scales just the plane, to a span of 25.8 m, and not the 0.9 by which its
        // origin lies below the pedestal's top.
        Draw(at.Up(site.Height - 0.9f).Tipped(-16).Rolled(12).Stretched(size, size, size), Finish.Paint(site.Paint));
        foreach (var corner in at.Around(4, site.Width * 0.42f)) corner.Up(0.7f).Bulb(Finish.WhiteLight, size: 0.3f);
        at.Up(site.Height - 2).Ahead(3).Glow(24);
    }

    public static void Draw(Draft at, Finish colour)
    {
        Finish paint = Finish.Glaze(colour.Colour), white = Finish.Glaze("#eeece4");
        var body = at.Up(Axis);
        var fuselage = Outlines.Curve(new(0, -5.2f), new(0.25f, -5), new(0.8f, -0.5f), new(0.8f, 1.8f), new(0.5f, 2.8f));
        // Tipped by 90 degrees, the outline's heights run from the tail at -5.2 to the nose at
        // 2.8, where the next part joins.
        body.Stretched(0.8f, 1, 1).Tipped(90).Lathe(white, fuselage);
        body.Ahead(2.8f).Tipped(90).Lathe(paint, [new(0.5f, 0), new(0.2f, 0.15f), new(0, 0.55f)]);
        body.Fine.Ahead(3.05f).Rolled(35).Up(-1).Box(Finish.Iron, 0.16f, 2, 0.05f);
        body.Loose.At(0, 0.4f, 0.7f).Stretched(0.62f, 0.52f, 1.25f).Ball(Finish.Glaze("#1c2a38"), 1);
        body.Ahead(-5).Turned(-90).Slab(paint, [new(-0.2f, 0), new(1.7f, 0.2f), new(0.5f, 1.8f), new(-0.2f, 1.8f)], 0.1f);
        foreach (var side in at.BothSides())
        {
            DrawWing(side.At(0, WingHeight, 0.5f), paint, HalfSpan, 1.7f);
            DrawWing(side.At(0, Axis + 0.1f, -4.5f), paint, 1.9f, 1);
            side.Fine.Beam(white, new(0.5f, Axis - 0.4f, 0.6f), new(2.8f, WingHeight, 0.6f), 0.07f);
            side.Loose.Beam(Finish.Steel, new(0.4f, Axis - 0.5f, 0), new(1.1f, 0.3f, 0), 0.09f);
            // Raised by its own radius, so the wheel just touches the ground.
            side.Loose.At(1.05f, 0.3f, 0).Rolled(90).Cylinder(Finish.Shadow, 0.3f, 0.2f);
        }
        at.Loose.At(0, 0.3f, 2.1f).Post(Finish.Steel, 0.09f, 0.7f);
        at.Loose.At(-0.08f, 0.25f, 2.1f).Rolled(90).Cylinder(Finish.Shadow, 0.25f, 0.16f);
    }

    /// <summary>
    /// Turns a pointed outline round the span's axis and flattens it to 13 percent of its height: a
    /// chord of 1.7 leaves a wing 0.22 thick.
    /// </summary>
    private static void DrawWing(Draft root, Finish paint, float span, float chord)
        => root.Stretched(1, 0.13f, 1).Rolled(90).Lathe(paint,
            [new(chord / 2, 0), new(chord * 0.46f, span * 0.6f), new(chord * 0.34f, span - 0.2f), new(0, span)]);
}
