/*
 * Builds the landmarks of the waterside by sending simple shapes to a SiteSketch, one public
 * method to a landmark and none calling another. Measures are local to the site, with y upwards,
 * and many parts start below 0 so that their feet are sunk. The class itself holds no state. The
 * sketch remembers the last SetSolid, so methods turn it on for the main masses and off again
 * before the trimmings, and the order of the calls matters.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

internal static class Harbour
{
    /// <summary>The Four Aunts: cranes in coats and hats that seem to gossip.</summary>
    public static void Aunts(SiteSketch at)
    {
        Colour[] coats = [at.Paint, Colour.Parse("#d97a2f"), Colour.Parse("#e8bd4a"), Colour.Parse("#c8642f")];
        for (int i = 0; i < 4; i++)
        {
            // The four stand evenly with the first and last 12 from the ends of the site. Even
            // ones lean towards +z and odd ones towards -z, so the first two bend towards each
            // other, and so do the last two.
            float z = -at.Site.Depth / 2 + 12 + i * (at.Site.Depth - 24) / 3, lean = i % 2 == 0 ? 1 : -1;
            var coat = coats[i];
            at.SetSolid(true);
            foreach (int x in (int[])[-5, 5])
                foreach (int y in (int[])[-5, 5]) at.Beam(new(x, -1, z + y), new(x * 0.7f, 17, z + y * 0.7f), 1.3f, coat.Darker(0.8f));
            at.Box(0, z, 10, 10, 17, 25, coat, taper: 0.92f);
            at.SetSolid(false);
            // The band is only 9.9 wide against the coat's 10 at the foot; it shows because the
            // taper has already drawn the coat in at this height.
            at.Box(0, z, 9.9f, 9.9f, 20, 22.4f, Tints.Warm, Surfaces.Lamplight);
            Vector3 neck = new(-7, 47, z + lean * 5), nose = new(-31, 43, z + lean * 13.5f);
            at.Beam(new(0, 25, z), neck, 3.4f, coat, 2.2f);
            at.Beam(neck, nose, 2.2f, coat, 1.3f);
            at.Beam(neck, new(7, 51, z - lean), 2.6f, coat.Darker(0.8f), 3.8f);
            at.Box(neck.X, neck.Z, 7.5f, 7.5f, 48, 49, Tints.Iron);
            at.Box(neck.X, neck.Z, 4.6f, 4.6f, 49, 52.5f, Tints.Iron);
            // The rope ends at 22, where the top of the load is. Change one and the other must
            // follow.
            at.Beam(nose, nose with { Y = 22 }, 0.25f, Tints.Iron);
            at.Box(nose.X, nose.Z, 2.4f, 3.6f, 17, 22, Colour.Parse("#c9a877"));
        }
    }

    /// <summary>Where shipwrights stood, the crowd sits.</summary>
    public static void Terraces(SiteSketch at)
    {
        float half = at.Site.Width / 2, depth = at.Site.Depth;
        at.SetSolid(true);
        for (int row = 0; row < 5; row++)
            foreach (int side in (int[])[-1, 1])
                at.Box(side * (half - 1.1f - row * 1.9f), 0, 2, depth - 1, -11, -1 - row * 1.9f, row % 2 == 0 ? Colour.Parse("#b9ab90") : at.Paint, Surfaces.Masonry);
        at.Box(0, 0, at.Site.Width - 20, depth - 4, -11, -10, Colour.Parse("#e2cf9a"), Surfaces.Earth);
        at.SetSolid(false);
        foreach (int z in (int[])[-24, 0, 24])
            foreach (int side in (int[])[-1, 1])
            {
                at.Beam(new(side * (half + 2), -1, z), new(side * (half + 2), 15, z), 0.5f, Tints.Iron);
                // The lamp sits 1 nearer the middle than its post, on the side of the seats.
                at.Box(side * (half + 1), z, 3, 3, 14, 16, Colour.Parse("#ffe9a8"), Surfaces.Lamplight);
            }
    }

    /// <summary>Long Bridge hangs from two gates; the site's width is the way between them.</summary>
    public static void Gates(SiteSketch at)
    {
        float span = at.Site.Width / 2, half = at.Site.Depth / 2, high = at.Site.Height, deck = 16;
        foreach (int gate in (int[])[-1, 1])
        {
            at.SetSolid(true);
            foreach (int side in (int[])[-1, 1]) at.Box(gate * span, side * half, 6, 4, -14, high, at.Paint, taper: 0.8f);
            at.SetSolid(false);
            foreach (float beam in (float[])[0.5f, 0.88f]) at.Box(gate * span, 0, 4, half * 2, high * beam, high * beam + 5, at.Paint);
        }
        foreach (int side in (int[])[-1, 1])
        {
            // Three runs make one cable: up from the deck, across between the gates, and down
            // again. Neighbouring runs share the point at plus or minus span and high, so those
            // ends must stay equal. The outer runs differ in length and in the height of their far
            // ends.
            HangCable(-span - 122, -span, deck, high, -14);
            HangCable(-span, span, high, high, -60);
            HangCable(span, span + 128, high, deck - 2, -14);

            // Draws a straight line between the two ends and adds a parabola to it. The factor 4 *
            // share * (1 - share) is 0 at both ends and 1 halfway, so sag is the full dip in the
            // middle and must be negative to hang down. It takes side, half and deck from around
            // it.
            void HangCable(float from, float to, float highFrom, float highTo, float sag)
            {
                const int pieces = 16;
                Vector3 last = default;
                for (int i = 0; i <= pieces; i++)
                {
                    float share = i / (float)pieces, height = float.Lerp(highFrom, highTo, share) + sag * 4 * share * (1 - share);
                    var here = new Vector3(float.Lerp(from, to, share), height, side * (half - 1));
                    // The first point has no piece behind it, so the default value of last is
                    // never drawn.
                    if (i > 0) at.Beam(last, here, 1.1f, at.Paint);
                    // Hangers are left out where the cable comes within 2 of the deck, as near the
                    // outer ends. The middle run dips to high - 60, so gates of 78 or lower would
                    // lose the hangers at the centre.
                    if (height > deck + 2) at.Beam(here, here with { Y = deck + 1 }, 0.28f, at.Paint);
                    last = here;
                }
            }
        }
    }

    public static void Light(SiteSketch at)
    {
        float r = at.Site.Width / 2, high = at.Site.Height;
        at.SetSolid(true);
        at.Lathe([new(r, -1), new(r * 0.62f, high * 0.8f)], at.Paint, surface: Surfaces.Render);
        at.SetSolid(false);
        // The wall narrows to about 0.84 of r at the foot of this band and 0.76 at its top, so the
        // band's 0.9 and 0.82 keep it just outside.
        at.Lathe([new(r * 0.9f, high * 0.33f), new(r * 0.82f, high * 0.5f)], Colour.Parse("#45566a"));
        at.Lathe([new(r * 0.62f, high * 0.79f), new(r * 0.95f, high * 0.8f), new(r * 0.95f, high * 0.84f), new(r * 0.5f, high * 0.84f)], Tints.Cream);
        at.Lathe([new(r * 0.5f, high * 0.84f), new(r * 0.5f, high * 0.95f)], Colour.Parse("#ffe9a8"), surface: Surfaces.Lamplight);
        // The cap ends at 1.08 of the height, so the tower stands a little taller than the site's
        // Height.
        at.Lathe([new(r * 0.7f, high * 0.95f), new(0, high * 1.08f)], Colour.Parse("#45566a"));
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 12);
            // The rail posts stand just inside the gallery's edge at 0.95 of r. Their 1.1 is a
            // fixed height and does not grow with the tower.
            at.Beam(new(cos * r * 0.92f, high * 0.84f, sin * r * 0.92f), new(cos * r * 0.92f, high * 0.84f + 1.1f, sin * r * 0.92f), 0.1f, Tints.Iron);
        }
    }

    /// <summary>The prison: a small round fort with four turrets.</summary>
    public static void Fort(SiteSketch at)
    {
        // Stretch makes the round plan an oval that fills the site's depth as well as its width.
        float r = at.Site.Width / 2, high = at.Site.Height, stretch = at.Site.Depth / at.Site.Width;
        at.SetSolid(true);
        // After the top of the wall the profile drops 4 on the inside and runs to the middle,
        // making a sunken court; the house below starts at that same high - 4.
        at.Lathe([new(r, -4), new(r * 0.96f, high), new(r * 0.8f, high), new(r * 0.8f, high - 4), new(0, high - 4)], at.Paint, sides: 36, stretch: stretch, surface: Surfaces.Masonry);
        at.SetSolid(false);
        at.House(0, 0, r * 0.8f, r * 0.6f, high - 4, high + 7, "stone", Tints.Sand);
        // The turrets stand on the wall: 0.78 of the half width and 0.5 of the half depth put them
        // at about 0.93 of the way out, between the wall's inner 0.8 and outer 0.96.
        foreach (int x in (int[])[-1, 1])
            foreach (int z in (int[])[-1, 1])
                at.Lathe([new(5, 0), new(4.6f, high + 5), new(5.4f, high + 5), new(0, high + 9)], at.Paint.Darker(0.93f), x * 0.78f * r, z * at.Site.Depth / 4, 14, surface: Surfaces.Masonry);
    }

    public static void Kettle(SiteSketch at)
    {
        at.House(0, 0, at.Site.Width, at.Site.Depth, 0, at.Site.Height, "works", at.Paint);
        // Five roof boxes lie a sixth of the width apart. They are 6 wide, so on a site of 36 or
        // less they would run into one another.
        for (int i = -2; i <= 2; i++) at.Box(i * at.Site.Width / 6, 0, 6, at.Site.Depth * 0.8f, at.Site.Height, at.Site.Height + 3, Tints.Steel);
    }

    /// <summary>The Plimsolls' landing: steps down to the canal.</summary>
    public static void Steps(SiteSketch at)
    {
        // The steps rise by 0.2 from -1.6 at the -z edge to -0.2. Each is 0.95 deep at a spacing
        // of 0.9, so they overlap slightly.
        for (int i = 0; i < 8; i++) at.Box(0, -at.Site.Depth / 2 + i * 0.9f, at.Site.Width, 0.95f, -3, -1.6f + i * 0.2f, Tints.Sand, Surfaces.Masonry);
        foreach (int side in (int[])[-1, 1]) at.Lathe([new(0.35f, -1), new(0.35f, 0.7f), new(0.5f, 0.8f), new(0, 1)], Tints.Iron, side * at.Site.Width * 0.4f, at.Site.Depth * 0.3f, 10);
    }
}
