/*
 * Builds a three-legged frame over a dial, with a plumb bob hanging askew from its top. Draw sets
 * the legs and the leaning frame for the line, then hands that frame to a moving part in which
 * DrawBob models rope and bob together, so they swing as one. DrawDial marks the spot straight
 * below the apex, which shows how far the bob is off.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.PlumbPark;

/// <summary>Models the great plumb bob on a line that should hang straight. It leans towards Ballast Quay, where the weight is.</summary>
internal static class Plumb
{
    private const float LineLength = 20, Lean = 17, BobHeight = 4.6f, TowardsBallastQuay = 145;

    private static readonly Finish Green = Finish.Paint("#22493a");

    public static void Draw(Draft at, SitePlan site)
    {
        float radius = site.Width / 2, apex = site.Height + 2;
        DrawDial(at, radius + 2);
        // Starting at 205 degrees puts the legs at 205, 325 and 85, so the lean at 145 passes
        // midway between two of them.
        foreach (var leg in at.Turned(TowardsBallastQuay + 60).Around(3))
        {
            leg.At(0, -1, radius).Prism(Finish.Stone, 8, 1.3f, 2.4f, taper: 0.85f);
            leg.Lattice(Green, new(0, 1, radius), new(0, apex, 0.4f), 1.2f, 0.55f);
            leg.Turned(60).Ahead(radius + 3).Floodlight(new(0, 7, -radius), coneDegrees: 120);
        }
        at.Loose.Up(apex).Ball(Finish.Brass, 1.2f);
        at.Loose.Up(apex).Cylinder(Finish.Brass, 0.3f, 4, taper: 0.05f);
        var line = at.Up(apex - 1).Turned(TowardsBallastQuay).Tipped(-Lean);
        line.Moving("bob", new(Vector3.UnitX, Seconds: 9, Swing: 0.5f), hook => DrawBob(hook, new(Surfaces.Metal, site.Paint)));
        // Stays at the bob's resting place, outside the moving part. Its offset and height must
        // follow those in DrawBob.
        line.Unseen.Up(-LineLength - BobHeight).Lathe(Finish.Brass, [new(0, 0), new(1.6f, 3), new(0, BobHeight)], sides: 8);
        at.Turned(-110).Ahead(radius + 3).Signpost(Green, Finish.Yellow, site.Name);
    }

    /// <summary>A compass rose round the stud that the bob ought to point at.</summary>
    private static void DrawDial(Draft at, float radius)
    {
        const float floor = 0.25f;
        at.Up(-Masonry.Footing).Cylinder(Finish.Paving, radius, Masonry.Footing + floor);
        var dial = at.Fine.Up(floor + 0.03f);
        foreach (float ring in (float[])[radius - 0.6f, radius * 0.62f]) dial.Lathe(Green, [new(ring, 0), new(ring - 0.25f, 0)]);
        foreach (var (i, point) in dial.Around(8).Index())
        {
            // Even points are the long ones: a dial of radius 12 gives them 6.96 and the odd ones
            // 4.32.
            float reach = radius * (i % 2 == 0 ? 0.58f : 0.36f);
            point.Face(Green, [Vector3.Zero, new(0.55f, 0, 1.33f), new(0, 0, reach)], Vector3.UnitY);
            point.Face(Finish.Yellow, [Vector3.Zero, new(-0.55f, 0, 1.33f), new(0, 0, reach)], Vector3.UnitY);
        }
        dial.Ball(Finish.Brass, 0.25f);
    }

    private static void DrawBob(Draft hook, Finish brass)
    {
        hook.Line(Finish.Rope, Vector3.Zero, new(0, -LineLength, 0), 0.14f);
        hook.Up(-LineLength - BobHeight).Lathe(brass,
        [
            .. Outlines.Curve(new(0, 0), new(0.5f, 1.2f), new(1.9f, 2.7f), new(1.6f, 3.6f), new(0.45f, 3.9f)),
            new(0.45f, 4.2f), new(0.7f, 4.2f), new(0.7f, BobHeight), new(0, BobHeight),
        ]);
    }
}
