/*
 * Builds towers and other tall or round landmarks by sending lathes, boxes, beams and faces to a
 * SiteSketch. Each public method draws one kind of building from the site's measures, and Box and
 * Round also look at its name or proportions to choose between forms. No method depends on
 * another, and nothing is kept in the class. SetSolid stays in force on the sketch until changed,
 * so each method that switches it on must reach the call that switches it off.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

internal static class Heights
{
    /// <summary>A tower with an eye that one can fly through.</summary>
    public static void Needle(SiteSketch at)
    {
        // These constants fix the shape of the tower, and only its thickness follows the site. A
        // different Height or Width in the plan would not change its outline.
        const float eyeCentre = 176, eyeHeight = 38, eyeWidth = 12.5f, top = 246;
        const int slices = 82;
        float half = at.Site.Depth / 2;
        at.SetSolid(true);
        for (int i = 0; i < slices; i++)
        {
            float low = i * top / slices, high = (i + 1) * top / slices;
            // A slice is 3 high, as 246 / 82, and two glass slices follow two painted ones, so the
            // stripes are 6 high.
            bool isGlass = i / 2 % 2 == 0;
            var (wall, surface) = isGlass ? (Colour.Parse("#7db4da"), Surfaces.Metal) : (at.Paint, Surfaces.Paint);
            foreach (int side in (int[])[-1, 1])
            {
                // Away from the eye the inner edge is 0, so the left and right halves meet on the
                // axis and the wall is closed.
                float innerLow = side * Eye(low), innerHigh = side * Eye(high), outerLow = side * Outer(low), outerHigh = side * Outer(high);
                foreach (int face in (int[])[-1, 1])
                    at.Face([new(innerLow, low, face * half), new(innerHigh, high, face * half), new(outerHigh, high, face * half), new(outerLow, low, face * half)], new(0, 0, face), wall, surface);
                at.Face([new(outerLow, low, -half), new(outerHigh, high, -half), new(outerHigh, high, half), new(outerLow, low, half)], new(side, 0, 0), at.Paint);
                // The lining is needed wherever either end of the slice is open. The slice from
                // 213 to 216 shows why: the eye ends at 214, so it is open below and shut above.
                if (Eye(low) > 0 || Eye(high) > 0)
                    at.Face([new(innerLow, low, -half), new(innerHigh, high, -half), new(innerHigh, high, half), new(innerLow, low, half)], new(-side, 0, 0), Tints.White);
            }
        }
        at.SetSolid(false);
        at.Box(0, 0, 36, at.Site.Depth + 10, -1, 6, Tints.White);
        // This box is narrower than the base but 0.1 deeper, so the light shows only as a strip
        // standing 0.05 out at front and back.
        at.Box(0, 0, 32, at.Site.Depth + 10.1f, 0.4f, 4.6f, Tints.Warm, Surfaces.Lamplight);

        // Half the tower's width at a height: it swells from 12 at the ground to 24 at the eye's
        // centre, then follows a quarter of an ellipse to 0 at the top. Both formulas give 24 at
        // 176, so there is no step.
        static float Outer(float height)
            => height < eyeCentre ? 12 + 12 * MathF.Pow(height / eyeCentre, 1.6f) : 24 * MathF.Sqrt(Math.Max(0, 1 - MathF.Pow((height - eyeCentre) / (top - eyeCentre), 2)));

        // Half the width of the opening, an ellipse from 138 to 214. Beyond it the value under the
        // root is negative, and Math.Max turns that into 0, no opening, where the root would give
        // NaN.
        static float Eye(float height) => eyeWidth * MathF.Sqrt(Math.Max(0, 1 - MathF.Pow((height - eyeCentre) / eyeHeight, 2)));
    }

    /// <summary>An ordinary tower or block with a name.</summary>
    public static void Box(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth, high = at.Site.Height;
        // Names are matched exactly and come before height, so a renamed site falls through to the
        // last case. There a tower of 61 gets glass and one of 60 gets works.
        string facade = at.Site.Name switch { "St. Bramble's" => "steel", "Vane & Vane" => "stone", "Terminal" => "steel", _ => high > 60 ? "glass" : "works" };
        at.House(0, 0, width, depth, 0, high, facade, at.Paint);
        if (at.Site.Name == "St. Bramble's")
            foreach (int side in (int[])[-1, 1])
            {
                // This upright and the bar after it make a cross, 6.6 each way with arms 2.2 wide.
                // Both are centred at high - 4.7, so move them together.
                at.Box(0, side * (depth / 2 + 0.2f), 2.2f, 0.4f, high - 8, high - 1.4f, Tints.Red, Surfaces.Lamplight);
                at.Box(0, side * (depth / 2 + 0.2f), 6.6f, 0.4f, high - 5.8f, high - 3.6f, Tints.Red, Surfaces.Lamplight);
            }
        // Only towers above 130 go on to the smaller upper block and the mast, which starts 0.6
        // below that block's top so that it is rooted in it.
        if (high <= 130) return;
        at.House(0, 0, width * 0.6f, depth * 0.6f, high, high + 9.6f, facade, at.Paint);
        at.Beam(new(0, high + 9, 0), new(0, high + 30, 0), 0.9f, Tints.Steel, 0.2f);
    }

    /// <summary>Chimneys, control towers and theatres.</summary>
    public static void Round(SiteSketch at)
    {
        float r = at.Site.Width / 2, high = at.Site.Height;
        // The flag covers both branches and is cleared once at the end, so a return from inside
        // either would leave it on for later shapes.
        at.SetSolid(true);
        // Anything more than four times as high as it is wide is drawn as a chimney, the rest as a
        // drum with a roof. A width of 10 gives a chimney at 41 but a drum at 40.
        if (high > 4 * at.Site.Width)
        {
            at.Lathe([new(r, -1), new(r * 0.72f, high)], at.Paint, surface: at.Site.Name.Contains("Cannery") ? Surfaces.Brick : Surfaces.Render);
            at.Lathe([new(r * 0.72f, high - 1), new(r * 0.86f, high - 0.6f), new(r * 0.86f, high), new(r * 0.6f, high)], Tints.Iron);
            // The height does not change in the loop, so the test gives either all three bands or
            // none. Each is 3 high with a gap of 3 above it.
            for (int band = 0; band < 3 && high > 60; band++) at.Lathe([new(r * 0.8f, high * 0.8f + band * 6), new(r * 0.79f, high * 0.8f + band * 6 + 3)], Tints.Red);
        }
        else
        {
            at.Lathe([new(r, -1), new(r, high)], at.Paint, sides: 36, surface: Surfaces.Render);
            at.Lathe([new(r + 0.8f, high), new(r + 0.8f, high + 1), new(r * 0.75f, high + 4), new(0, high + 6.5f)], Tints.Teal, sides: 36);
            for (int i = 0; i < 18; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / 18);
                // Pillars stand 20 degrees apart at 0.3 beyond the wall, and the lamps at 0.9,
                // just outside the eaves at 0.8.
                at.Beam(new(cos * (r + 0.3f), 0, sin * (r + 0.3f)), new(cos * (r + 0.3f), high, sin * (r + 0.3f)), 0.9f, Tints.Cream);
                at.Beam(new(cos * (r + 0.9f), high + 0.5f, sin * (r + 0.9f)), new(cos * (r + 0.9f), high + 0.9f, sin * (r + 0.9f)), 0.4f, Tints.Warm, surface: Surfaces.Lamplight);
            }
            at.Lathe([new(r + 0.06f, 4), new(r + 0.06f, 6)], Tints.Amber, sides: 36, surface: Surfaces.Lamplight);
        }
        at.SetSolid(false);
    }

    public static void Bottle(SiteSketch at)
    {
        float r = at.Site.Width / 2, high = at.Site.Height;
        at.SetSolid(true);
        at.Lathe([new(r, -1), new(r, high * 0.58f), new(r * 0.8f, high * 0.69f), new(r * 0.4f, high * 0.78f), new(r * 0.4f, high * 0.93f)], at.Paint, sides: 32, surface: Surfaces.Metal);
        at.SetSolid(false);
        // The label lies 0.1 outside the glass and its stripe 0.15, so each layer covers the one
        // beneath.
        at.Lathe([new(r + 0.1f, high * 0.2f), new(r + 0.1f, high * 0.46f)], Colour.Parse("#fdfdf4"), sides: 32);
        at.Lathe([new(r + 0.15f, high * 0.3f), new(r + 0.15f, high * 0.36f)], Colour.Parse("#2f7d4a"), sides: 32);
        // The cap starts where the neck stops, at 0.93 of the height, and is wider than it, which
        // closes the open end.
        at.Lathe([new(r * 0.48f, high * 0.93f), new(r * 0.48f, high), new(0, high)], Colour.Parse("#e8e2d4"), surface: Surfaces.Lamplight);
    }

    public static void Kiln(SiteSketch at)
    {
        float r = at.Site.Width / 2, high = at.Site.Height;
        at.SetSolid(true);
        // Past the top the profile turns inwards and sinks to 0.9 of the height on the axis,
        // leaving a hollow mouth.
        at.Lathe([new(r, -1), new(r, high * 0.25f), new(r * 0.86f, high * 0.45f), new(r * 0.5f, high * 0.72f), new(r * 0.32f, high * 0.92f), new(r * 0.38f, high), new(r * 0.28f, high), new(0, high * 0.9f)], at.Paint, surface: Surfaces.Brick);
        at.SetSolid(false);
        // The door reaches 0.3 out of the wall at the ground, and the rest of its depth is buried
        // in the kiln.
        at.Box(0, r - 0.3f, 2.6f, 1.2f, -0.5f, 3, Tints.Iron);
    }

    public static void Turbine(SiteSketch at)
    {
        float high = at.Site.Height;
        at.Lathe([new(2.2f, -1), new(1.2f, high)], at.Paint, sides: 14);
        at.Beam(new(0, high, -2.6f), new(0, high, 2), 2.4f, Tints.White);
        for (int blade = 0; blade < 3; blade++)
        {
            // The site's x is used as an angle in radians, so turbines at different places usually
            // stand at different angles, while each one looks the same every time it is drawn.
            var (sin, cos) = MathF.SinCos(blade * MathF.Tau / 3 + at.Site.At.X);
            // The blades are 29 long and start at the front end of the hub, so a mast lower than
            // 29 would let them dip into the ground.
            at.Beam(new(0, high, -2.6f), new(cos * 29, high + sin * 29, -2.6f), 2, Tints.White, 0.4f);
        }
    }

    public static void Dome(SiteSketch at)
    {
        // Nine points make eight steps of a sixteenth of a half turn, a quarter circle from the
        // edge at ground level to the top on the axis. Change the count and the 16 must become
        // twice the number of steps, or the dome stays open or folds over.
        Span<Vector2> profile = stackalloc Vector2[9];
        for (int i = 0; i < profile.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 16);
            profile[i] = new(at.Site.Width / 2 * cos, at.Site.Height * sin);
        }
        at.SetSolid(true);
        at.Lathe(profile, at.Paint);
        at.SetSolid(false);
        at.Lathe([new(at.Site.Width / 2 + 0.1f, 0.6f), new(at.Site.Width / 2 - 0.2f, 1.4f)], Colour.Parse("#e8692f"));
    }

    /// <summary>The stadium: a white bowl with red seats round a green field.</summary>
    public static void Ring(SiteSketch at)
    {
        float r = at.Site.Width / 2, high = at.Site.Height, stretch = at.Site.Depth / at.Site.Width;
        at.SetSolid(true);
        at.Lathe([new(r * 0.97f, -1), new(r, high * 0.5f), new(r * 0.99f, high)], at.Paint, sides: 48, stretch: stretch, surface: Surfaces.Render);
        // The seats slope down to 0.6 of r at height 0.4, which is just where the field begins, so
        // the two edges must stay equal.
        at.Lathe([new(r * 0.86f, high - 3), new(r * 0.62f, 1.2f), new(r * 0.6f, 1.2f), new(r * 0.6f, 0.4f)], Tints.Red, sides: 48, stretch: stretch);
        at.SetSolid(false);
        at.Lathe([new(r * 0.99f, high), new(r * 1.01f, high + 1), new(r * 0.72f, high + 6)], Tints.White, sides: 48, stretch: stretch);
        at.Lathe([new(r * 0.72f, high + 5.8f), new(r * 0.99f, high - 0.2f)], Tints.Steel, sides: 48, stretch: stretch);
        at.Lathe([new(r * 0.6f, 0.4f), new(0, 0.5f)], Colour.Parse("#6fae55"), sides: 48, stretch: stretch, surface: Surfaces.Grass);
        for (int i = 0; i < 24; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 24);
            // The lathes take stretch as an argument, but beams and boxes do not, so z is
            // multiplied by hand here to keep the masts and lamps on the same oval.
            at.Beam(new(cos * (r + 2), -1, sin * (r + 2) * stretch), new(cos * r * 0.74f, high + 8, sin * r * 0.74f * stretch), 1.1f, Tints.White, 0.6f);
            at.Box(cos * r * 0.73f, sin * r * 0.73f * stretch, 2.2f, 2.2f, high + 4.2f, high + 5, Colour.Parse("#fff6dc"), Surfaces.Lamplight);
        }
    }
}
