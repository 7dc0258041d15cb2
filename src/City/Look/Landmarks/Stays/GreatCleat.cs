/*
 * Builds a giant mooring cleat on an oval stepped plinth, with a rope wound over it. Draw sets the
 * plinth, two legs, lamps and signs. DrawHorn and RopePath both work from the same horn height, in
 * frames that start on the plinth's top, so the turns of rope wrap the horn.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Stays;

/// <summary>Models the last anchor of the ropes that held the old town up, with the last rope still made fast.</summary>
internal static class GreatCleat
{
    private const float Plinth = 0.9f, LegsApart = 9, HornThickness = 4.4f, RopeThickness = 1.25f;

    public static void Draw(Draft at, SitePlan site)
    {
        var iron = new Finish(Surfaces.Metal, site.Paint);
        float half = site.Width / 2, horn = site.Height - 5;
        var oval = at.Stretched(1, 1, 0.55f);
        // Each step starts 1 m down, and their tops come at 0.3, 0.6 and 0.9, the last being
        // Plinth, where the legs stand.
        for (int step = 0; step < 3; step++) oval.Up(-1).Cylinder(Finish.Stone, half - 1.5f - step * 0.9f, 1 + (step + 1) * Plinth / 3);
        var top = at.Up(Plinth);
        foreach (var leg in top.Row(2, LegsApart))
        {
            leg.Lathe(iron, [new(3.9f, 0), new(3.9f, 0.6f), .. Outlines.Curve(new(3, 0.6f), new(1.6f, 2), new(1.5f, horn - 3), new(2, horn))]);
            foreach (var bolt in leg.Fine.Up(0.6f).Around(8, 3.45f)) bolt.Prism(Finish.Brass, 6, 0.28f, 0.3f);
        }
        DrawHorn(top.Up(horn), iron, half);
        top.Hawser(RopePath(horn), RopeThickness);
        foreach (var front in at.Around(2, half * 0.55f + 1))
        {
            front.Signpost(Finish.Slate, Finish.Cream, site.Name);
            foreach (var lamp in front.Ahead(2).Row(2, half)) lamp.Floodlight(new(0, horn, -half * 0.6f));
        }
    }

    /// <summary>One horn of the cleat, thickest in the middle; its blunt tip turns up.</summary>
    private static void DrawHorn(Draft at, Finish iron, float half)
    {
        const float upturn = 3;
        var spine = Solids.Path(24, share =>
        {
            float x = -MathF.Cos(share * MathF.PI);
            return new(x * half, upturn * MathF.Abs(x * x * x), 0);
        });
        at.Tube(iron, spine, share =>
        {
            // In floating point the sine at the far end comes out just below zero, and its root
            // would be NaN without the clamp.
            float fullness = Math.Max(0, MathF.Sin(share * MathF.PI));
            return HornThickness * MathF.Sqrt(fullness) * float.Lerp(0.55f, 1, fullness);
        });
    }

    /// <summary>The rope's path: round one leg, five turns along the horn, and down into a coil.</summary>
    private static Vector3[] RopePath(float horn)
    {
        const int turns = 5, pieces = 14;
        // The rope's centre runs 2.725 from the horn's, which sinks it 0.1 into the iron at its
        // thickest; the pitch is 2 percent over the rope's thickness, so turns lie side by side.
        const float around = (HornThickness + RopeThickness) / 2 - 0.1f, lying = RopeThickness / 2, pitch = RopeThickness * 1.02f;
        List<Vector3> path = [new(-11, -1, -1), new(-9, 0.8f, 3), new(-5.5f, 3, 3.6f), new(-3.8f, horn - 3.5f, 3.1f)];
        // Stops after 63 steps, four and a half turns, so the rope starts in front and leaves
        // behind, where the next points carry on.
        for (int i = 0; i <= turns * pieces - pieces / 2; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / pieces);
            path.Add(new((i / (float)pieces - 2.3f) * pitch, horn + sin * around, cos * around));
        }
        path.AddRange([new(3.4f, horn - 3.5f, -3.2f), new(5, 3, -4.2f), new(7.5f, lying + 0.3f, -4.2f)]);
        for (int i = 0; i <= pieces; i++) path.Add(new Vector3(10.6f, lying + i * 0.09f, -1) + Solids.Polar(180 - i * 32, 2.2f - i * 0.06f));
        return [.. path];
    }
}
