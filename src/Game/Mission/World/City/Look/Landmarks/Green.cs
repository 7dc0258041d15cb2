/*
 * Draws one landmark for each public method, out of lathes, beams, boxes and flat faces sent to
 * the SiteSketch it is given. Sizes come from at.Site and from fixed numbers, in local coordinates
 * with y upwards and the middle of the site at x = z = 0; a lathe profile is a list of radius and
 * height pairs. The class keeps no state, but the sketch does: SetSolid holds for the shapes that
 * follow, so a method that turns it on turns it off before it returns. Cup and Jug share
 * AddHandle, and Fence shares OnRing with AddRamp, which only it calls.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

/// <summary>Parks, gardens, the shore and the hill.</summary>
internal static class Green
{
    public static void Cup(SiteSketch at)
    {
        // r is the radius at the rim, and high is the rim's height above the ground.
        float r = at.Site.Width / 2, high = at.Site.Height;
        var china = Colour.Parse("#fffdf6");
        at.SetSolid(true);
        at.Lathe([new(r + 4, 0.2f), new(r + 4, 1.9f), new(7, 1), new(0, 1)], china, sides: 40);
        // The profile climbs the outside, turns over the lip and goes 2 down the inside. The next
        // lathe starts at that last point, r - 1.2 at high - 2, and closes the cup with a flat
        // surface, so the two must change together.
        at.Lathe([new(6, 0.8f), new(9, 3), new(r - 0.6f, 8), new(r, high), new(r - 0.8f, high), new(r - 1.2f, high - 2)], at.Paint, sides: 40);
        at.Lathe([new(r - 1.2f, high - 2), new(0, high - 2)], Colour.Parse("#a8632f"), sides: 40);
        at.SetSolid(false);
        // The wall is still narrower than r below the rim, so a band at r + 0.05 and more stays
        // outside it.
        at.Lathe([new(r + 0.05f, high - 2.6f), new(r + 0.1f, high - 1)], Colour.Parse("#d98f86"), sides: 40);
        AddHandle(at, new(r - 0.5f, high - 2, 0), Vector3.UnitX * 5, 8.4f, 1.5f);
        // The lower end lies 1 beneath the surface at high - 2, so the beam seems to stand in the
        // drink.
        at.Beam(new(-3, high - 3, -5), new(-12, high + 6, -14), 0.7f, Colour.Parse("#c9ccd0"), 1, Surfaces.Metal);
    }

    public static void Jug(SiteSketch at)
    {
        float r = at.Site.Width / 2, high = at.Site.Height;
        at.SetSolid(true);
        // The last point brings the profile to the axis 1.5 below the lip, which closes the jug
        // and leaves a hollow at the top.
        at.Lathe([new(4, -0.5f), new(r, 4), new(r - 0.4f, 9), new(4.6f, 13), new(5.6f, high), new(5, high), new(0, high - 1.5f)], at.Paint);
        at.SetSolid(false);
        // The band follows the slope of the wall just outside it: at height 6 the wall has come in
        // to r - 0.16 and the band is at r - 0.1.
        at.Lathe([new(r + 0.04f, 4), new(r - 0.1f, 6)], Colour.Parse("#7fa6c9"));
        at.Beam(new(0, high - 0.8f, 5), new(0, high + 0.6f, 8), 2.4f, at.Paint, 1);
        // The handle starts 1.5 inside the widest radius on the -z side, opposite the spout, and
        // its reach of 4.4 carries it to 2.9 beyond that radius.
        AddHandle(at, new(0, high - 2, 1.5f - r), Vector3.UnitZ * -4.4f, 10.8f, 1.1f);
    }

    public static void Plumb(SiteSketch at)
    {
        float high = at.Site.Height;
        // Three legs, a third of a turn apart, meet over the middle at the site's full height; 0.5
        // radians turns the whole tripod.
        for (int i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 3 + 0.5f);
            at.Beam(new(cos * at.Site.Width / 2, -1, sin * at.Site.Width / 2), new(0, high, 0), 0.9f, Tints.Cream, 0.6f);
        }
        // It should hang straight.
        at.Beam(new(0, high, 0), new(5.2f, 6, -5.4f), 0.14f, Tints.Iron);
        // The bob's centre repeats the x and z of the line's lower end, about 7.5 from the axis,
        // and its neck reaches 6.4 so that the line's end at 6 is inside it. Move both together.
        at.Lathe([new(0, 0.6f), new(1.9f, 3.8f), new(1.9f, 4.8f), new(0.7f, 5.8f), new(0.7f, 6.4f), new(0, 6.4f)], at.Paint, 5.2f, -5.4f, 20, surface: Surfaces.Metal);
    }

    public static void Kiosk(SiteSketch at)
    {
        float r = at.Site.Width / 2, high = at.Site.Height;
        at.Lathe([new(r, -0.5f), new(r, 1), new(0, 1)], Tints.Sand, sides: 12, surface: Surfaces.Masonry);
        for (int i = 0; i < 8; i++)
        {
            // Posts stand 45 degrees apart and 0.5 in from the edge. They start on the floor at 1
            // and end at 4.6, a little above the ceiling at 4.5, so no gap shows.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            at.Beam(new(cos * (r - 0.5f), 1, sin * (r - 0.5f)), new(cos * (r - 0.5f), 4.6f, sin * (r - 0.5f)), 0.2f, Tints.White);
        }
        at.Lathe([new(r + 0.5f, 4.5f), new(r * 0.5f, high - 0.8f), new(0, high + 0.4f)], Colour.Parse("#4d7a5c"), sides: 16);
        at.Lathe([new(0, 4.5f), new(r + 0.5f, 4.5f)], at.Paint, sides: 16);
    }

    public static void College(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth, high = at.Site.Height;
        at.House(0, 0, width, depth, 0, high, "college", at.Paint);
        // The frame is turned by 90 degrees, so depth and width change places to make the roof
        // cover the same ground as the house, with its ridge along the other axis.
        at.Inside(0, 0, 90).Gable(0, 0, depth, width, high + 0.7f, 7, Colour.Parse("#c98f45"), at.Paint);
        // The tower rises from the ground through the middle of the roof, whose top is at high +
        // 7.7, well under the tower's high + 18.
        at.House(0, 0, 11, 11, 0, high + 18, "college", at.Paint.Towards(Tints.White, 0.15f));
        at.Lathe([new(7, high + 18.6f), new(4, high + 22), new(4, high + 25), new(5, high + 25), new(0, high + 33)], Colour.Parse("#6d8f86"));
    }

    public static void Pool(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth;
        at.Box(0, 0, width, depth, -1, 0.8f, Tints.Sand, Surfaces.Paving);
        at.Box(0, 0, width - 14, depth - 16, 0.8f, 0.92f, Tints.White);
        // The water is 1 smaller each way than the white slab and its top is 0.04 higher, so a
        // white rim 0.5 wide shows all round.
        at.Box(0, 0, width - 15, depth - 17, 0.9f, 0.96f, Colour.Parse("#3fb4c4"), Surfaces.Metal);
        // Nine cabins, 5 apart, run from x = -20 to 20. The remainder is compared with 0 because
        // it is negative for a negative odd i: -3 % 2 is -1.
        for (int i = -4; i <= 4; i++) at.Box(i * 5, depth / 2 - 4, 3.6f, 3, 0.8f, 3.6f, i % 2 == 0 ? Tints.Red : Tints.Yellow);
    }

    public static void Screen(SiteSketch at)
    {
        float half = at.Site.Width / 2;
        at.Box(0, 0, at.Site.Width, 1, 4, at.Site.Height, Tints.White);
        // The frame is 0.1 off centre and 0.9 thick, so it reaches from z = -0.35 to 0.55 while
        // the white sheet reaches from -0.5 to 0.5. The sheet therefore shows on the -z side and
        // the iron covers it on the other.
        at.Box(0, 0.1f, at.Site.Width + 1, 0.9f, 3.5f, at.Site.Height + 0.5f, Tints.Iron);
        foreach (int side in (int[])[-1, 1]) at.Box(side * (half - 2), 1, 1, 3, -1, at.Site.Height, Tints.Wood);
    }

    public static void Wheel(SiteSketch at)
    {
        const int spokes = 36;
        // The hub stands 6 higher than the radius, so the lowest point of the rim is 6 above the
        // ground.
        float r = at.Site.Width / 2, axis = 6 + r;
        foreach (float z in (float[])[-2.5f, 2.5f])
        {
            var last = OnRim(0, z);
            // Counting from 1 up to and including spokes draws the last piece back to the starting
            // point, which closes the rim.
            for (int i = 1; i <= spokes; i++)
            {
                var here = OnRim(i, z);
                at.Beam(last, here, 0.8f, at.Paint);
                // Every third of the 36 points gets a spoke, 12 to a rim, and every second one a
                // lamp. The lamp's z * 0.1f keeps the sign of z, so lamps on both rims point away
                // from the cabins.
                if (i % 3 == 0) at.Beam(new(0, axis, z), here, 0.25f, at.Paint);
                if (i % 2 == 0) at.Beam(here * 0.999f, here * 0.999f + new Vector3(0, 0, z * 0.1f), 0.7f, Tints.Warm, surface: Surfaces.Lamplight);
                last = here;
            }
            foreach (int side in (int[])[-1, 1]) at.Beam(new(side * 14, 0, z * 1.6f), new(0, axis, z), 1.3f, Tints.Cream);
        }
        // Eighteen cabins hang at z = 0 between the two rims. Dividing i by 2 numbers them 0 to
        // 17, so the three colours go round six whole times and no neighbours match, even where
        // the ring closes.
        for (int i = 0; i < spokes; i += 2)
        {
            var hook = OnRim(i, 0);
            at.Box(hook.X, 0, 3, 3.4f, hook.Y - 3.4f, hook.Y - 0.6f, (i / 2 % 3) switch { 0 => Tints.Red, 1 => Tints.Yellow, _ => Tints.Blue });
        }

        // Takes r and axis from the method around it. Point 0 is level with the hub on the +x
        // side, and i = spokes comes round to it again.
        Vector3 OnRim(int i, float z)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / spokes);
            return new(cos * r, axis + sin * r, z);
        }
    }

    /// <summary>The other half of the pier is not paid for.</summary>
    public static void Posts(SiteSketch at)
    {
        // Pairs go from the +z end towards -z, a ninth of the depth apart, so the last stands
        // short of the far edge. Tops sink by 0.35 a pair, 2.8 in all, and the +x post of each
        // pair is 0.4 taller than its partner.
        for (int i = 0; i < 9; i++)
            foreach (int side in (int[])[-1, 1])
                at.Box(side * at.Site.Width / 2, at.Site.Depth / 2 - i * at.Site.Depth / 9, 0.9f, 0.9f, -14, at.Site.Height + 0.4f - i * 0.35f + side * 0.2f, at.Paint);
    }

    public static void Windsock(SiteSketch at)
    {
        float high = at.Site.Height;
        at.Beam(new(0, -1, 0), new(0, high, 0), 0.5f, Tints.White);
        // Each piece starts where the last one ended: piece 0 ends at x = 1.7 and high - 0.1, and
        // piece 1 begins there. Changing the 1.7 or the 0.5 in one end only would break the sock
        // apart.
        for (int i = 0; i < 5; i++)
            at.Beam(new(i * 1.7f, high - 0.6f + i * 0.5f, 0), new(i * 1.7f + 1.7f, high - 0.1f + i * 0.5f, 0), 2.2f - i * 0.25f, i % 2 == 0 ? at.Paint : Tints.White, 2 - i * 0.25f);
    }

    public static void Hangar(SiteSketch at)
    {
        const int pieces = 12;
        float r = at.Site.Width / 2, half = at.Site.Depth / 2;
        // One buffer serves both end walls: it holds the front arch first and is then moved to the
        // back.
        Span<Vector3> front = stackalloc Vector3[pieces + 1];
        at.SetSolid(true);
        for (int i = 0; i <= pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / pieces);
            front[i] = new(cos * r, sin * at.Site.Height, half);
            // A roof strip needs two neighbouring points, so the first pass only stores its point.
            if (i == 0) continue;
            Vector3 a = front[i - 1], b = front[i];
            // The sum of a and b without its z points straight out from the hangar's long axis,
            // which gives the strip its outward direction. It is not of unit length.
            at.Face([a, b, b with { Z = -half }, a with { Z = -half }], (a + b) with { Z = 0 }, at.Paint.Darker(i % 2 == 0 ? 1 : 0.94f), Surfaces.Container);
        }
        at.Face(front, Vector3.UnitZ, at.Paint.Darker(0.75f));
        // This overwrites the front arch, so the front wall has to be drawn before it.
        for (int i = 0; i <= pieces; i++) front[i].Z = -half;
        at.Face(front, -Vector3.UnitZ, at.Paint.Darker(0.75f));
        at.SetSolid(false);
        // The door just fits under the arch: its upper corners are at 0.75 of the half width and
        // 0.62 of the height, and 0.75² + 0.62² is about 0.95, less than 1. A bigger door would
        // stick out past the curve.
        at.Box(0, half + 0.1f, r * 1.5f, 0.2f, 0, at.Site.Height * 0.62f, Tints.Steel, Surfaces.Container);
    }

    /// <summary>Small aeroplanes at rest.</summary>
    public static void Apron(SiteSketch at)
    {
        Colour[] paints = [Tints.White, Tints.Red, Colour.Parse("#8fc4e8"), Tints.Yellow];
        for (int i = 0; i < 7; i++)
        {
            // Aeroplanes stand alternately at x = -13 and 13, each 26 further along z, from -80 to
            // 76. With wings 13 across, the two columns stay apart.
            float x = i % 2 * 26 - 13, z = i * 26 - 80;
            var paint = paints[i % 4];
            at.Beam(new(x, 1.6f, z - 5), new(x, 1.6f, z + 4), 0.7f, paint, 1.5f);
            at.Beam(new(x, 1.6f, z + 4), new(x, 1.5f, z + 5), 1.4f, Tints.Iron, 0.5f);
            at.Box(x, z + 1, 13, 1.8f, 2.2f, 2.36f, paint);
            at.Box(x, z - 4.6f, 4.4f, 1.2f, 1.8f, 1.92f, paint);
            at.Box(x, z - 4.6f, 0.14f, 1.4f, 1.8f, 3.3f, paint.Darker(0.8f));
            at.Box(x, z + 1.6f, 0.8f, 1.6f, 2.3f, 2.7f, Tints.Iron);
            foreach (int side in (int[])[-1, 1]) at.Box(x + side, z + 1.6f, 0.2f, 0.6f, 0.05f, 0.65f, Tints.Iron);
        }
    }

    /// <summary>Robots in their car park; some stand up to save space.</summary>
    public static void Robots(SiteSketch at)
    {
        for (int i = 0; i < 24; i++)
        {
            // Three rows of eight bays. The white line lies 2.7 from the middle of the bay, half
            // the spacing of 5.4, and so falls between two bays.
            float x = i % 8 * 5.4f - 19, z = i / 8 * 14 - 14;
            var paint = Tints.Cars[i * 7 % 5];
            at.Box(x + 2.7f, z, 0.12f, 5.4f, 0, 0.02f, Tints.White);
            // Bays 0, 5, 10, 15 and 20 hold a standing robot; the others have only their line,
            // which is why the line is drawn first.
            if (i % 5 != 0) continue;
            foreach (int side in (int[])[-1, 1])
            {
                at.Beam(new(x + side * 0.6f, 0, z), new(x + side * 0.5f, 2.2f, z), 0.6f, Tints.Steel);
                at.Beam(new(x + side * 1.5f, 4, z), new(x + side * 1.9f, 1.9f, z + 0.4f), 0.55f, paint);
            }
            at.Box(x, z, 2.2f, 1.2f, 2.2f, 4.2f, paint, taper: 1.15f);
            at.Box(x, z, 0.9f, 0.8f, 4.4f, 5.2f, Colour.Parse("#ffe9a8"), Surfaces.Lamplight);
        }
    }

    /// <summary>Round the Hole: a white fence, floodlights, half a villa, and the way down to the winch that did it.</summary>
    public static void Fence(SiteSketch at)
    {
        const int posts = 48;
        float r = at.Site.Width / 2;
        for (int i = 0; i < posts; i++)
        {
            // Each pass draws a post and the rails to the next one; the pass for post 47 reaches a
            // full turn and so joins up with post 0.
            Vector3 here = OnRing(i * MathF.Tau / posts, r), next = OnRing((i + 1) * MathF.Tau / posts, r);
            at.Beam(here - Vector3.UnitY, here + new Vector3(0, 3, 0), 0.3f, at.Paint);
            foreach (float height in (float[])[1, 2, 2.8f]) at.Beam(here with { Y = height }, next with { Y = height }, 0.22f, at.Paint);
            // Only every twelfth post, four in all at right angles, carries a floodlight.
            if (i % 12 != 0) continue;
            at.Beam(here, here with { Y = 13 }, 0.5f, Tints.Steel);
            at.Box(here.X, here.Z, 3, 3, 12, 14, Colour.Parse("#fff3c4"), Surfaces.Lamplight);
        }
        foreach (var (floor, paper) in ((float, string)[])[(0, "#f3c6c6"), (3, "#bfe0d0"), (6, "#f6e3a8")])
        {
            at.Box(-30, 43, 9, 4, floor, floor + 3, Tints.White);
            // The coloured sheet stands 0.25 out of the villa's wall on the side towards the Hole,
            // so each floor shows its own wallpaper.
            at.Box(-29.4f, 40.9f, 8, 0.3f, floor + 0.2f, floor + 2.8f, Colour.Parse(paper));
        }
        at.Gable(-30, 43, 9, 4, 9, 3, Colour.Parse("#b9c4c6"), Tints.White);
        AddRamp(at);
        foreach (int x in (int[])[-8, 8]) at.Box(x, 0, 3, 14, -26, -14, Tints.Amber);
        // The drum is 14 long and the inner faces of the amber frames are 13 apart, so each end
        // sits 0.5 inside its frame.
        at.Beam(new(-7, -18, 0), new(7, -18, 0), 9, Tints.Steel);
    }

    /// <summary>The first address above the address, moored with everybody's washing lines.</summary>
    public static void Upper(SiteSketch at)
    {
        float r = at.Site.Width / 2;
        // Earth below and grass above share the rim at r, 0 and the same 32 sides, so their edges
        // meet without a gap.
        at.Lathe([new(0, -58), new(12, -50), new(20, -30), new(34, -18), new(r * 0.9f, -5), new(r, 0)], Colour.Parse("#9a7450"), sides: 32, surface: Surfaces.Earth);
        at.Lathe([new(r, 0), new(r * 0.9f, 1.5f), new(0, 4)], at.Paint, sides: 32, surface: Surfaces.Grass);
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            // The villas stand 30 degrees apart, and each is turned by 30 less than the one
            // before. Change the number of villas and both the angle and the turn must follow.
            var villa = at.Inside(cos * 34, sin * 34, 90 - i * 30);
            villa.Box(0, 0, 9, 8, 0, 7.5f, Tints.White);
            villa.Gable(0, 0, 9, 8, 7.5f, 2.6f, Colour.Parse("#b9c4c6"), Tints.White);
        }
        at.Box(0, 0, 11, 24, 3, 4.2f, Colour.Parse("#c8694a"));
        at.Box(14, -6, 2.2f, 5, 4, 6.6f, Colour.Parse("#f4c6d6"));
        foreach (var (x, z) in ((float, float)[])[(-1, -0.6f), (1, -0.6f), (0, -1)])
        {
            // Subtracting AboveSea turns a height of 58 over the sea into a local one, so the far
            // ends keep their level if the site is raised. Their x and z are local offsets and
            // move with the site.
            Vector3 near = new(x * r * 0.9f, -1, z * r * 0.9f), far = new(x * 60 - 35, 58 - at.AboveSea, z * 60 - 330);
            at.Beam(near, far, 0.8f, Tints.Cream);
            // Starting at 1 and stopping at 59 keeps washing off both ends of the line.
            for (int i = 1; i < 60; i++)
            {
                var peg = Vector3.Lerp(near, far, i / 60f);
                at.Box(peg.X, peg.Z, 3.6f, 0.3f, peg.Y - 4.4f, peg.Y, Tints.Cars[i * 7 % 5]);
            }
        }
    }

    /// <summary>
    /// Takes radians and returns a point at height 0; callers set Y themselves.
    /// </summary>
    private static Vector3 OnRing(float angle, float radius)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new(cos * radius, 0, sin * radius);
    }

    /// <summary>Planks down the wall of the pit, on props.</summary>
    private static void AddRamp(SiteSketch at)
    {
        at.SetSolid(true);
        // Sixty-six planks turn through nearly 5 radians, about 284 degrees, while sinking from
        // -0.1 to -24.15. Each spans 0.085 radians but the next begins after 0.075, so they
        // overlap and leave no cracks.
        for (int i = 0; i < 66; i++)
        {
            float from = i * 0.075f - 0.3f, to = from + 0.085f, height = -0.1f - i * 0.37f;
            Vector3 a = OnRing(from, 44), b = OnRing(to, 44), c = OnRing(to, 39.4f), d = OnRing(from, 39.4f);
            at.Face([a with { Y = height }, b with { Y = height }, c with { Y = height }, d with { Y = height }], Vector3.UnitY, Colour.Parse("#c9a877"), Surfaces.Earth);
            at.Face([a with { Y = height - 0.3f }, b with { Y = height - 0.3f }, c with { Y = height - 0.3f }, d with { Y = height - 0.3f }], -Vector3.UnitY, Tints.Wood);
            // Every fourth plank gets a prop on its inner edge that goes on 1.1 above the plank.
            // Its foot is at -25, so a longer or steeper ramp needs deeper props.
            if (i % 4 == 0) at.Beam(d with { Y = -25 }, d with { Y = 1 - i * 0.37f }, 0.3f, Tints.Amber);
        }
        // The flag is left off whatever it was before, so what Fence draws afterwards is not
        // solid.
        at.SetSolid(false);
    }

    /// <summary>
    /// Bends a handle out of eight straight beams. The drop grows evenly while the reach follows
    /// half a sine wave, so both ends lie on one vertical line. For the cup, piece 4 ends 5 out and
    /// 4.2 down, and piece 8 ends back under the top, 8.4 down. The length of reach is the size of
    /// the bulge, so it need not be a unit vector.
    /// </summary>
    private static void AddHandle(SiteSketch at, Vector3 top, Vector3 reach, float height, float thick)
    {
        const int pieces = 8;
        var last = top;
        for (int i = 1; i <= pieces; i++)
        {
            var here = top + reach * MathF.Sin(i * MathF.PI / pieces) - new Vector3(0, height * i / pieces, 0);
            at.Beam(last, here, thick, at.Paint);
            last = here;
        }
    }
}
