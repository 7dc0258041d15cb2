/*
 * Builds the station as a house with a round tower at its right end and a brass whistle on the
 * tower. Draw divides the site's width between the two, then adds a porch front and back and a row
 * of plants behind. DrawTower works up from the footing and passes a frame at its top to
 * DrawWhistle.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>Models the police station, with a giant whistle on its roof.</summary>
internal static class WhistleHouse
{
    private const float TowerRadius = 4, TowerHeight = 24;

    private static readonly Finish BlueLamp = Finish.Light("#4f8fe8"), Navy = Finish.Paint("#213a63");

    public static void Draw(Draft at, SitePlan site)
    {
        float width = site.Width - TowerRadius, depth = site.Depth - 2;
        // The shift of 2 puts the house's left wall on the site's edge and its right wall on the
        // tower's axis, so half the tower stands inside the house and the rest reaches the other
        // edge.
        var house = at.Right(-TowerRadius / 2);
        house.House("sash", site.Paint, width, site.Height, depth, rise: 4, Finish.SlateTiles.Colour);
        foreach (var front in house.Around(2, depth / 2)) DrawPorch(front, site.Name);
        DrawTower(at.Right(site.Width / 2 - TowerRadius));
        foreach (var plant in house.At(-8, 0, -depth / 2 - 1).Row(7, 0.9f)) DrawTomatoes(plant.Fine);
    }

    private static void DrawPorch(Draft wall, string name)
    {
        const float width = 7, height = 4.6f, depth = 1.4f;
        wall.Ahead(depth / 2).Block(Finish.Stone, width, height, depth);
        wall.At(0, height, depth / 2).Slab(Finish.Cream, Outlines.Triangle(width + 0.8f, 1.6f), depth + 0.5f);
        var front = wall.Ahead(depth);
        front.Door(Outlines.Arch(2.2f, 3.2f, rise: 0.7f), Navy, Finish.Cream);
        front.DoorLamps(apart: 4, BlueLamp);
        front.Up(3.6f).Board(Navy, Finish.WhiteLight, name, 0.52f);
    }

    private static void DrawTower(Draft at)
    {
        const float r = TowerRadius, top = TowerHeight;
        // Each point is a radius and a height. The last has radius 0, which closes the top as a
        // floor for the railing and whistle.
        at.Lathe(Finish.Stone, [new(r + 0.3f, -Masonry.Footing), new(r + 0.3f, 1), new(r, 1.2f), new(r, top - 1.2f), new(r + 1, top), new(0, top)]);
        at.Up(top).RoundRailing(Navy, r + 0.9f);
        foreach (var wall in at.Around(4, r))
        {
            wall.Up(top - 4).Clock(1.3f);
            // Gives windows at 3, 8 and 13; the limit of 17 keeps them below the checks.
            for (float y = 3; y < top - 7; y += 5) wall.Up(y).Window(Outlines.Arch(0.9f, 2), Finish.Cream);
        }
        // Forty checks, each a fortieth of the way round, alternate between two rows. The count
        // must be even for the pattern to close.
        foreach (var (i, check) in at.Up(top - 6.8f).Around(40, r).Index())
            check.Fine.Up(i % 2 * 0.55f).Decal(Navy, Outlines.Rectangle(r * MathF.Tau / 40, 0.55f));
        DrawWhistle(at.Up(top));
    }

    private static void DrawWhistle(Draft at)
    {
        const float post = 2.5f, radius = 2.3f, wide = 2.8f, mouth = 6;
        // The post runs 0.5 into the drum, whose underside is at 2.5, so that no gap shows under
        // the curve.
        at.Cylinder(Navy, 1.2f, post + 0.5f, taper: 0.4f);
        var drum = at.Up(post + radius);
        drum.Ahead(-wide / 2).Tipped(90).Cylinder(Finish.Brass, radius, wide);
        // Slightly narrower than the drum, so their side faces do not coincide.
        drum.Slab(Finish.Brass, [new(-mouth, radius - 0.8f), new(0, radius - 1.7f), new(0, radius), new(-mouth, radius)], wide - 0.1f);
        drum.At(-1, radius, 0).Patch(Finish.Shadow, 1, wide - 0.8f);
        drum.Fine.Right(radius + 0.5f).Tipped(90).Hoop(Finish.Brass, 0.7f, 0.25f);
        foreach (var lamp in at.Up(0.4f).Around(2, TowerRadius)) lamp.Shine(new(0, 4.5f, -TowerRadius));
    }

    /// <summary>Draws the sergeant's tomato plants.</summary>
    private static void DrawTomatoes(Draft at)
    {
        at.Cylinder(Finish.Paint("#b5643f"), 0.2f, 0.35f, taper: 1.3f);
        at.Post(Finish.Planks, 0.03f, 1.7f);
        at.Up(0.9f).Stretched(1, 2, 1).Ball(Finish.Paint("#3f6b2c"), 0.27f);
        // The golden angle spreads the five fruits round the plant as they climb from 0.6 to 1.16,
        // so none hangs right above another.
        for (int i = 0; i < 5; i++) at.At(Solids.Polar(i * Solids.GoldenAngle, 0.26f, 0.6f + i * 0.14f)).Ball(Finish.Red, 0.06f);
    }
}
