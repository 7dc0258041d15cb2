/*
 * Draws three vessels on a SiteSketch, each a Hull with decks, cargo or masts set on it at places
 * along z, which runs from stern to bow. The hulls reach 3 to 5 m below the site's ground. Liner
 * also calls HangBulbs, whose cable ends repeat the funnel positions, so the two lists must change
 * together. Stacks and lamp colours follow from loop counters, so they come out the same each
 * time.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

internal static class Ships
{
    /// <summary>The casino, which leans.</summary>
    public static void Liner(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth, high = at.Site.Height;
        at.Hull(width, depth, -5, high, Colour.Parse("#24343c"), Colour.Parse("#c9a877"));
        foreach (var (i, wide, deep) in ((int, float, float)[])[(0, 0.86f, 0.74f), (1, 0.74f, 0.62f), (2, 0.6f, 0.48f)])
        {
            // A deck is 3.2 m high with a slab of 0.2 m on top, hence the step of 3.4. The lowest
            // starts 0.5 m inside the hull.
            float floor = high - 0.5f + i * 3.4f;
            at.Box(0, -depth * 0.05f, width * wide, depth * deep, floor, floor + 3.2f, at.Paint);
            // The lit band stands 0.05 m out at the sides but stops 1 m short of each end, so it
            // shows only along the sides.
            at.Box(0, -depth * 0.05f, width * wide + 0.1f, depth * deep - 2, floor + 1.3f, floor + 2.4f, Tints.Warm, Surfaces.Lamplight);
            at.Box(0, -depth * 0.05f, width * wide + 1.2f, depth * deep + 1.2f, floor + 3.2f, floor + 3.4f, Tints.Teal);
        }
        foreach (int z in (int[])[-22, -5, 12])
        {
            at.Beam(new(0, high + 9, z), new(0, high + 17, z), 4.2f, Tints.Amber, 3.8f);
            at.Box(0, z, 4.3f, 4.3f, high + 14, high + 15.5f, Tints.Iron);
        }
        HangBulbs(at, high);
        for (int z = -40; z < 34; z += 4)
            foreach (int side in (int[])[-1, 1])
                at.Box(side * width * 0.46f, z, 0.5f, 0.5f, high + 0.6f, high + 1.2f, z % 8 == 0 ? Tints.Warm : Tints.Teal, Surfaces.Lamplight);
    }

    public static void Cargo(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth;
        at.Hull(width, depth, -5, 7, at.Paint, Colour.Parse("#8a5a48"));
        at.Box(0, -depth * 0.4f, width * 0.8f, 9, 6, 22, Tints.White);
        for (int storey = 0; storey < 5; storey++) at.Box(0, -depth * 0.4f, width * 0.82f, 9.1f, 8 + storey * 3, 9.2f + storey * 3, Tints.Iron);
        // Stacks stand three across in ten rows. Stack 7 has x 0, lies 16 m ahead of the first
        // row, ends at 9 + 1 * 2.6 = 11.6 and takes colour 3.
        for (int i = 0; i < 30; i++)
            at.Box((i % 3 - 1) * 5, -depth * 0.28f + i / 3 * 8, 4.6f, 7.4f, 6, 9 + i * 7 % 4 * 2.6f, Tints.Boxes[i * 5 % 4], Surfaces.Container);
    }

    public static void TallShip(SiteSketch at)
    {
        at.Hull(at.Site.Width, at.Site.Depth, -3, at.Site.Height, at.Paint, Colour.Parse("#c9a877"));
        at.Beam(new(0, 4, at.Site.Depth * 0.46f), new(0, 9, at.Site.Depth * 0.64f), 0.6f, Tints.Wood, 0.25f);
        foreach (var (z, high) in ((float, float)[])[(-15, 26), (0, 32), (14, 27)])
        {
            at.Beam(new(0, 2, z), new(0, high, z), 0.7f, Tints.Wood, 0.3f);
            foreach (float share in (float[])[0.36f, 0.58f, 0.8f])
            {
                // Higher sails are narrower: the shares give half widths of 6.3, 4.65 and 3 m.
                // Each sail takes 0.19 of the mast against steps of 0.22, which leaves a gap, and
                // the top yard lies at 0.99, just below the masthead.
                float half = 7.5f * (1.2f - share), low = high * share, top = low + high * 0.19f;
                at.Beam(new(-half - 0.4f, top, z), new(half + 0.4f, top, z), 0.28f, Tints.Wood);
                at.Sheet([new(-half, low, z + 0.9f), new(-half * 0.86f, top, z + 0.2f), new(half * 0.86f, top, z + 0.2f), new(half, low, z + 0.9f)], -Vector3.UnitZ, Colour.Parse("#fff4dc"));
            }
        }
    }

    private static void HangBulbs(SiteSketch at, float high)
    {
        foreach (var (from, to) in ((float, float)[])[(-46, -22), (-22, -5), (-5, 12), (12, 46)])
        {
            Vector3 start = new(0, high + (from > -40 ? 19 : 3), from), end = new(0, high + (to < 40 ? 19 : 3), to);
            at.Beam(start, end, 0.12f, Tints.Iron);
            // The ends get no bulb, because neighbouring cables share them.
            for (int i = 1; i < 10; i++)
            {
                var bulb = Vector3.Lerp(start, end, i / 10f);
                at.Box(0, bulb.Z, 0.6f, 0.6f, bulb.Y - 0.9f, bulb.Y - 0.3f, Tints.Warm, Surfaces.Lamplight);
            }
        }
    }
}
