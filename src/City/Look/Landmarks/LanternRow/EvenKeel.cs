/*
 * Builds a leaning ship by drawing almost everything in one tilted frame. Draw rolls the draft by
 * the site's lean and lifts it to the deck, then hands it to the helpers, so hull, tiers, funnels
 * and masts tilt together and measure heights from the deck. The hull object supplies the points
 * that the railings, portholes, rigging and gangway hang on, which keeps them on its sides when
 * its size changes. The gangway undoes the roll, because its stairs must stand upright on the
 * quay.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.LanternRow;

/// <summary>Models the casino ship, which leans. Stairs lead up from the quay, and on from deck to deck.</summary>
internal static class EvenKeel
{
    /// <summary>
    /// GangwayAlong is a fraction of the hull's length. It places both the stairs and the gap in
    /// the railing, so the two move together.
    /// </summary>
    private const float Draught = 4, Storey = 3.2f, GangwayAlong = 0.45f, GangwayWidth = 3;
    private const int Tiers = 3;

    private static readonly Finish Night = Finish.Glaze("#16282f"), Amber = Finish.Light("#f0a030");

    public static void Draw(Draft at, SitePlan site)
    {
        var hull = new Hull(site.Width, site.Depth, site.Height + Draught, Sheer: 2.6f, Rake: 9) { Fullness = 4 };
        // The roll comes before the lift, so the deck rises along the tilted axis and the ship
        // leans about its base at ground level, not about the deck.
        var deck = at.Rolled(site.Lean).Up(site.Height);
        DrawHull(deck, hull, site.Name);
        // Each tier is 1.8 narrower and 9 shorter than the one below, giving lengths of 58, 49 and
        // 40. These lengths are fixed and do not follow the site's depth, unlike the widths, which
        // follow its width.
        for (int tier = 0; tier < Tiers; tier++)
            DrawTier(deck.At(0, tier * Storey, -4), Finish.Paint(site.Paint), site.Width - 5.5f - tier * 1.8f, 58 - tier * 9);
        var top = deck.Up(Tiers * Storey);
        // The quarter turn makes the row run along the ship, and turning each funnel back lets the
        // tip act along the ship as well.
        foreach (var funnel in top.Ahead(-4).Turned(90).Row(3, 12)) DrawFunnel(funnel.Turned(-90).Tipped(-8));
        foreach (var side in top.Ahead(-4).Turned(90).Around(2, 4.2f)) side.Board(Night, Finish.TealLight, site.Name, 2.3f);
        foreach (int end in (int[])[-1, 1]) deck.At(0, 6, end * hull.Length * 0.39f).Glow(22);
        DrawRigging(deck, hull);
        var port = hull.At(GangwayAlong, 0);
        // Negating X moves the point to the opposite side of the hull, the one where DrawHull
        // leaves the mirrored railing open.
        DrawGangway(deck.At(port with { X = -port.X }).Rolled(-site.Lean).Turned(-90), site.Name);
    }

    private static void DrawHull(Draft deck, Hull hull, string name)
    {
        // The four strakes meet at 0.1, 0.14 and 0.56 and together cover 0 to 1, so moving one
        // limit means moving its neighbour's.
        hull.Strake(deck, Finish.White, 0, 0.1f);
        hull.Strake(deck, Finish.Teal, 0.1f, 0.14f);
        hull.Strake(deck, Night, 0.14f, 0.56f);
        hull.Strake(deck, Finish.Red.Darker(0.8f), 0.56f, 1);
        hull.Deck(deck, Finish.Planks);
        // Half the gangway's width becomes a fraction of the length, as hull.Line expects. On a
        // hull 100 long it is 0.015, which opens the railing from 0.435 to 0.465.
        float gap = GangwayWidth / 2 / hull.Length;
        var stern = hull.At(0, 0) with { X = 0 };
        deck.Railing(Finish.White, [stern, .. hull.Line(0, 1, 0, 24)]);
        deck.Mirrored.Railing(Finish.White, [stern, .. hull.Line(0, GangwayAlong - gap, 0, 8)]);
        deck.Mirrored.Railing(Finish.White, hull.Line(GangwayAlong + gap, 1, 0, 16));
        foreach (int side in (int[])[-1, 1])
        {
            // Portholes end at about 0.77 of the length, leaving the side free for the name at
            // 0.86.
            for (float along = 0.05f; along < 0.78f; along += 0.03f)
                hull.Wall(deck, along, 0.25f, side).Window(Outlines.Circle(0.4f), Finish.Brass, Finish.LitGlass);
            hull.Wall(deck, 0.86f, 0.27f, side).Ahead(0.3f).Letters(Amber, name, 1.3f);
        }
        deck.At(0, -3.4f, -hull.Length / 2).Turned(180).Letters(Amber, name, 1.5f);
    }

    private static void DrawTier(Draft floor, Finish walls, float width, float length)
    {
        const float overhang = 1, slab = 0.25f, neon = 0.12f, stairs = 1.6f;
        floor.Box(walls, width, Storey - slab, length);
        // The slab fills the storey up to exactly Storey, so the next tier, raised by that amount,
        // stands on it.
        floor.Up(Storey - slab).Box(Finish.White, width + 2 * overhang, slab, length + 2 * overhang, top: Finish.Planks);
        floor.Up(Storey - slab - neon).Cornice(Finish.TealLight, width + 1.7f * overhang, length + 1.7f * overhang, neon, neon);
        foreach (var (wall, wide) in floor.Walls(width, length))
            foreach (var (i, bay) in wall.Row((int)(wide / 2.6f), 2.6f).Index())
                if (i % 7 == 3) bay.Door(Outlines.Rectangle(1.6f, 2.3f), Finish.Wood, Finish.Brass);
                else bay.Up(0.9f).Window(Outlines.Arch(1.7f, 1.6f, rise: 0.4f), Finish.Teal, Finish.LitGlass);
        float x = width / 2 + overhang - 0.1f, z = length / 2 + overhang - 0.1f;
        var roof = floor.Up(Storey);
        // The railing starts one stair width short of the corner where it ends. That leaves a gap
        // of 1.6, and the stair head below is centred on it.
        roof.Railing(Finish.White, new(x - stairs, 0, -z), new(-x, 0, -z), new(-x, 0, z), new(x, 0, z), new(x, 0, -z));
        roof.At(x - stairs / 2, 0, -z - 0.1f - stairs / 2).Turned(-90).Mirrored.StairHead(Finish.Planks, Finish.White, stairs, Storey);
    }

    private static void DrawFunnel(Draft at)
    {
        const float radius = 2, height = 9;
        var oval = at.Stretched(1, 1, 1.5f);
        oval.Lathe(Finish.Amber.Floodlit, [new(radius, -1), new(radius, height - 3)]);
        oval.Lathe(Finish.TealLight, [new(radius, height - 3), new(radius, height - 2.4f)]);
        // The outline turns inwards at the rim and drops one metre before closing, which gives the
        // funnel a sunken mouth.
        oval.Lathe(Night,
            [new(radius, height - 2.4f), new(radius, height), new(radius - 0.3f, height), new(radius - 0.3f, height - 1), new(0, height - 1)]);
    }

    private static void DrawRigging(Draft deck, Hull hull)
    {
        Vector3 fore = new(0, 25, hull.Length * 0.32f), aft = new(0, 23, -hull.Length * 0.42f), up = Vector3.UnitY;
        // Each mast stands on the deck directly below its top, so moving fore or aft moves the
        // mast and its strings of bulbs together.
        foreach (var top in (Vector3[])[fore, aft]) deck.Tube(Finish.Cream, [top with { Y = 0 }, top], 0.6f, 0.2f);
        deck.StringOfBulbs(hull.At(1, 0) + up, fore, sag: 0.6f);
        deck.StringOfBulbs(fore, aft, sag: 3);
        deck.StringOfBulbs(aft, new(0, 1, -hull.Length / 2), sag: 0.3f);
    }

    private static void DrawGangway(Draft top, string name)
    {
        const float gate = 3.4f;
        // Ground height is sampled 10 ahead in the upright frame and negated, so it must lie below
        // the deck for a positive drop. The same drop sizes the stairs and finds their foot.
        float drop = -top.Ground(Vector3.UnitZ * 10).Y;
        top.Stairway(Finish.Red, Finish.Brass, GangwayWidth, drop);
        var foot = top.At(0, -drop, Stairs.RunOf(drop));
        // The posts are sunk by half a metre and lengthened by as much, so they end level with the
        // gate board.
        foreach (var post in foot.Up(-0.5f).Row(2, GangwayWidth + 0.5f)) post.Small.Cylinder(Finish.Brass, 0.1f, gate + 0.5f);
        foot.Up(gate).Board(Night, Amber, name, 0.55f);
        foot.At(0, gate, 2).Glow(14);
    }
}
