/*
 * Draws the landmarks of the old town, one method for each kind, out of the boxes, beams, lathes,
 * gables and hulls of a SiteSketch. The methods build up from y 0, the site's ground, and mix the
 * site's own measures with fixed metres that do not grow with it. They keep no state between them.
 * Only Barn touches the solid flag of the shared mesh, and it switches the flag off again.
 */
using System.Numerics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

internal static class OldTown
{
    /// <summary>The Town Hall: its roof is the ship that the town began with, keel up.</summary>
    public static void Keel(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth, high = at.Site.Height;
        at.House(0, 0, width, depth * 0.94f, 0, high, "college", at.Paint);
        at.Box(0, 0, width + 2.4f, depth * 0.97f, high, high + 0.9f, Tints.Cream);
        // The hull starts 0.1 m inside the cornice, which ends at high + 0.9, so no gap shows
        // between the two.
        at.Hull(width + 5, depth * 1.08f, high + 0.8f, high + 15, Colour.Parse("#97633f"), Tints.Wood, isKeelUp: true);
        at.Box(0, -depth * 0.56f, 0.9f, 5, high + 4, high + 17, Tints.DarkWood);
        foreach (int side in (int[])[-1, 1])
            for (int z = -13; z < 6; z += 6)
            {
                at.Box(side * (width / 2 + 0.4f), z, 3, 2.4f, high + 3.6f, high + 6.4f, Tints.Cream);
                // The dormer's outer side lies at width / 2 + 1.9 and the pane reaches 1.97, so
                // the light stands 0.07 m in front.
                at.Box(side * (width / 2 + 1.92f), z, 0.1f, 1.5f, high + 4.1f, high + 6, Tints.Warm, Surfaces.Lamplight);
            }
        // The steps fall as they go out, with tops at 0.6, 0.45, 0.3 and 0.15. Each is 0.6 m deep
        // but only 0.5 m further on, so they overlap and leave no slit.
        for (int step = 0; step < 4; step++) at.Box(0, depth * 0.47f + 0.5f + step * 0.5f, 8, 0.6f, -0.5f, 0.6f - step * 0.15f, Tints.Sand, Surfaces.Masonry);
    }

    /// <summary>Riggers' Hall, under a mast that is held by ropes to half the quarter.</summary>
    public static void Rigged(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth, high = at.Site.Height;
        at.House(0, 0, width, depth, 0, high, "shutters", at.Paint);
        at.Gable(0, 0, width, depth, high + 0.7f, 7, Colour.Parse("#4f6f66"), at.Paint);
        at.Beam(new(0, high, 0), new(0, high + 44, 0), 1.5f, Tints.Wood, 0.7f);
        foreach (var (height, reach) in ((float, float)[])[(20, 11), (31, 8), (39, 5)])
            at.Beam(new(-reach, high + height, 0), new(reach, high + height, 0), 0.6f, Tints.Wood);
        // The ropes run from 3 m below the masthead to points 11 m above the ground, at distances
        // that do not follow the site's size.
        foreach (var (x, z) in ((float, float)[])[(-30, -16), (30, -16), (-30, 16), (30, 16), (0, 34), (0, -34)])
            at.Beam(new(0, high + 41, 0), new(x, 11, z), 0.14f, Tints.Rope);
        at.Sheet([new(0.1f, high + 41.5f, 0), new(0.1f, high + 43.7f, 0), new(3.3f, high + 43.7f, 0), new(3.3f, high + 41.5f, 0)], -Vector3.UnitZ, Tints.Amber);
    }

    /// <summary>The police station blows when the kettle does.</summary>
    public static void Whistle(SiteSketch at)
    {
        at.House(0, 0, at.Site.Width, at.Site.Depth, 0, at.Site.Height, "sash", at.Paint);
        float x = at.Site.Width / 2 - 5;
        at.Lathe([new(4.6f, 0), new(4.4f, 25), new(5.4f, 25), new(5.4f, 27), new(0, 27)], Colour.Parse("#f2ead6"), x, surface: Surfaces.Render);
        at.Lathe([new(1.2f, 27), new(1.2f, 33), new(1.9f, 34), new(1.9f, 36), new(0, 37.5f)], Colour.Parse("#d9a52f"), x, surface: Surfaces.Metal);
        // A radius of 5.42 against the drum's 5.4 keeps the lit band just outside it.
        at.Lathe([new(5.42f, 25.4f), new(5.42f, 26.6f)], Tints.Warm, x, surface: Surfaces.Lamplight);
    }

    /// <summary>Market halls and workshops under a saw of north lights.</summary>
    public static void Hall(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth, high = at.Site.Height;
        bool isMarket = at.Site.Shape == "hall";
        at.House(0, 0, width, depth, 0, high, isMarket ? "theatre" : "works", at.Paint);
        // There are at least two teeth, each about 8 m wide: a width of 40 gives 5 teeth of 7.8 m,
        // since half a metre stays free at either side.
        int teeth = Math.Max(2, (int)MathF.Round(width / 8));
        float step = (width - 1) / teeth, glass = 2.6f;
        for (int i = 0; i < teeth; i++)
        {
            float left = -width / 2 + 0.5f + i * step, right = left + step, back = depth / 2 - 0.5f;
            // Each tooth slopes down from its left edge to its right. The upright pane closes the
            // left side and two triangles close the ends.
            at.Face([new(left, high + glass, -back), new(right, high, -back), new(right, high, back), new(left, high + glass, back)], new(0.4f, 1, 0), at.Paint.Towards(Tints.White, 0.25f), Surfaces.Tiles);
            at.Face([new(left, high, -back), new(left, high + glass, -back), new(left, high + glass, back), new(left, high, back)], new(-1, 0, 0), Colour.Parse("#a9cfdd"));
            foreach (int side in (int[])[-1, 1])
                at.Face([new(left, high, side * back), new(left, high + glass, side * back), new(right, high, side * back)], new(0, 0, side), at.Paint, Surfaces.Render);
        }
    }

    /// <summary>The last anchor of the ropes that held the old town up.</summary>
    public static void Cleat(SiteSketch at)
    {
        foreach (int x in (int[])[-5, 5]) at.Box(x, 0, 4.6f, 6, -1, 10, at.Paint, Surfaces.Metal, taper: 0.8f);
        at.Beam(new(-6, 11, 0), new(6, 11, 0), 5, at.Paint, surface: Surfaces.Metal);
        foreach (int side in (int[])[-1, 1]) at.Beam(new(side * 6, 11, 0), new(side * 17, 14.5f, 0), 5, at.Paint, 1.8f, Surfaces.Metal);
        for (int turn = 0; turn < 4; turn++)
        {
            // Each rope goes from z to -z, so they cross in the middle, and odd turns lie 1 m
            // higher. Turn 3 runs from z 3 at height 10 to z -3 at 8.6.
            float z = turn * 2 - 3;
            at.Beam(new(-8, 9 + turn % 2, z), new(8, 7.6f + turn % 2, -z), 1, Tints.Rope);
        }
        at.Lathe([new(13, -1), new(13, 0.5f), new(12.4f, 0.9f), new(0, 0.9f)], Tints.Sand, sides: 36, surface: Surfaces.Masonry);
    }

    public static void Cottage(SiteSketch at)
    {
        at.House(0, 0, at.Site.Width, at.Site.Depth, 0, at.Site.Height, "plaster", at.Paint);
        at.Gable(0, 0, at.Site.Width, at.Site.Depth, at.Site.Height + 0.7f, at.Site.Width * 0.4f, Tints.Slate, at.Paint);
    }

    /// <summary>A barn that pulls, so it is tied down.</summary>
    public static void Barn(SiteSketch at)
    {
        float width = at.Site.Width, depth = at.Site.Depth, high = at.Site.Height, ridge = high + width * 0.42f;
        // Only the walls are drawn with the flag on. Left on, it would also make solid whatever is
        // drawn next into the same mesh.
        at.SetSolid(true);
        at.Box(0, 0, width, depth, -1, high, at.Paint);
        at.SetSolid(false);
        at.Gable(0, 0, width, depth, high, width * 0.42f, Colour.Parse("#7d3a30"), at.Paint);
        at.Box(0, depth / 2 + 0.05f, 5, 0.14f, 0, 5.4f, Tints.White);
        at.Box(0, depth / 2 + 0.1f, 4.5f, 0.14f, 0.1f, 5.1f, at.Paint.Darker(0.8f));
        // z is a share of the depth and takes the values -0.3, 0 and 0.3. The limit of 0.31 keeps
        // the third from being lost to rounding.
        for (float z = -0.3f; z <= 0.31f; z += 0.3f)
            foreach (int side in (int[])[-1, 1])
            {
                at.Beam(new(0, ridge + 0.1f, z * depth), new(side * (width / 2 + 9), 0, z * depth), 0.3f, Tints.Rope);
                at.Box(side * (width / 2 + 9), z * depth, 0.5f, 0.5f, -0.4f, 0.8f, Tints.Wood);
            }
    }
}
