/*
 * Builds three quay landmarks, each from a Draft that gives the place and a SitePlan that gives
 * size, paint and name. The three methods share no state and can be called in any order. Each
 * first derives its main measures from the plan and then places the parts relative to one another,
 * so a changed offset often has a partner further down.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.BallastQuay;

/// <summary>Models what rises above the goods in the yards of the quay: cranes over stacks of containers, a ship on her stocks, and silos.</summary>
internal static class WorkYards
{
    /// <summary>A crane that straddles its containers, with one of them on the hook.</summary>
    public static void DrawCrane(Draft at, SitePlan site)
    {
        const float leg = 0.9f, between = 1.7f;
        // The legs stand 0.9 m inside the site's edge: a width of 20 gives a half of 9.1. The
        // girders run 3 m past that, to 12.1, and so overhang the site.
        float half = site.Width / 2 - leg, deep = site.Depth / 2 - leg, high = site.Height;
        var paint = Finish.Paint(site.Paint).Floodlit;
        foreach (var side in at.BothSides())
        {
            foreach (float end in (ReadOnlySpan<float>)[-deep, deep])
            {
                // Each leg leans in from the full depth to 1.7 m from the middle, where the
                // girders run. CopySign keeps it on its own side, so an end of -8 leads to -1.7.
                side.Beam(paint, new(half, 0.6f, end), new(half - 0.8f, high, MathF.CopySign(between, end)), leg);
                side.At(half, -0.6f, end).Box(Finish.Iron, 1.3f, 1.5f, 2.4f);
            }
            side.Beam(paint, new(half, 2, -deep), new(half, 2, deep), leg * 0.7f);
            side.Beam(paint, new(-half - 3, high, between), new(half + 3, high, between), 1.1f);
        }
        at.Beam(paint, new(-half - 3, high, -between), new(half + 3, high, -between), 1.1f);
        at.At(0, high + 0.5f, between + 0.6f).Letters(Finish.Iron, site.Name, 1.1f);
        var trolley = at.At(half * 0.25f, high + 0.5f, 0);
        trolley.Box(Finish.Iron, 4, 1.4f, 4.4f);
        trolley.Up(-3.4f).Ahead(between + 1.4f).Box(Finish.LitGlass, 1.8f, 2, 1.8f, top: paint);
        // Negative because it counts down from the trolley: at a height of 30 the hook hangs 12.6
        // m below it. The ropes end here, and the container is lowered by its own height too, so
        // that its top meets them.
        float hook = -high * 0.42f;
        foreach (var rope in trolley.Loose.BothSides())
            foreach (float end in (ReadOnlySpan<float>)[-1, 1]) rope.Line(Finish.Iron, new(1.2f, 0, end), new(Container.Length * 0.4f, hook, end), 0.08f);
        Container.Draw(trolley.Up(hook - Container.Height).Turned(90), 0);
        at.Up(high - 1).Glow(26);
        // The container on the hook has number 0. The increment comes before the call, so the four
        // on the ground get 1 to 4 and no number repeats.
        int next = 0;
        foreach (var row in at.Turned(90).Row(2, Container.Width + 0.3f))
            for (int level = 0; level < 2; level++)
                Container.Draw(row.At(0, level * Container.Height, level * 0.7f - 2), ++next);
    }

    /// <summary>A ship that waits on her stocks for the rest of her plates.</summary>
    public static void DrawStocks(Draft at, SitePlan site)
    {
        const float keel = 1.1f, scaffold = 1.2f;
        // The hull gives up 1.2 m on either side to the scaffold and 1.1 m of height to the keel
        // blocks, since its deck lies at the full height of the site.
        var hull = new Hull(site.Width - 2 * scaffold, site.Depth - 4, site.Height - keel, Sheer: 2.2f, Rake: 5) { Fullness = 5 };
        var deck = at.Up(site.Height);
        // The three strakes share the limits 0.4 and 0.47. Move one and its neighbour must follow,
        // or a gap or an overlap appears in the paint.
        hull.Strake(deck, Finish.Paint(site.Paint).Floodlit, 0, 0.4f);
        hull.Strake(deck, Finish.White.Floodlit, 0.4f, 0.47f);
        hull.Strake(deck, Finish.Paint("#a3502f").Floodlit, 0.47f, 1);
        hull.Deck(deck, Finish.Iron);
        foreach (int side in (int[])[-1, 1]) hull.Wall(deck, 0.8f, 0.24f, side).Ahead(0.25f).Letters(Finish.White, site.Name.Split(' ')[^1], 1.5f);
        // The blocks reach from -0.5 to 1.5 m, 0.4 m higher than the keel, so the hull sits in
        // them without a gap.
        foreach (var block in at.Turned(90).Row(7, site.Depth / 8)) block.Up(-0.5f).Box(Finish.Wood, 1.1f, keel + 0.9f, 3.4f);
        foreach (var side in at.BothSides())
        {
            // With its middle at -0.14 and a length of 0.62 of the depth, the scaffold runs from
            // -0.45 to 0.17 and leaves the front third of the ship free.
            var planks = side.Right(site.Width / 2 - scaffold / 2).Ahead(-site.Depth * 0.14f);
            float length = site.Depth * 0.62f;
            foreach (var pole in planks.Turned(90).Row(6, length / 5))
                foreach (float across in (ReadOnlySpan<float>)[-scaffold / 2, scaffold / 2]) pole.Ahead(across).Post(Finish.Steel, 0.08f, site.Height + 1);
            // A site 10 m high gets floors at 2.4, 4.8, 7.2 and 9.6 m.
            for (float high = 2.4f; high < site.Height; high += 2.4f) planks.Up(high).Box(Finish.Planks, scaffold, 0.1f, length);
        }
        deck.Ahead(-site.Depth * 0.2f).Up(3).Glow(24);
    }

    public static void DrawSilos(Draft at, SitePlan site)
    {
        const int count = 3;
        // Each silo has a third of the width, less 0.2 m all round: a width of 30 gives a radius
        // of 4.8 and gaps of 0.4 m.
        float radius = site.Width / count / 2 - 0.2f, high = site.Height;
        foreach (var (i, silo) in at.Row(count, site.Width / count).Index())
        {
            var paint = Finish.Paint(i == 1 ? PaintColour.White : site.Paint).Floodlit;
            silo.Up(-0.5f).Lathe(paint, [new(radius, 0), new(radius, high), new(0.7f, high + 1.8f), new(0.7f, high + 2.4f), new(0, high + 2.4f)]);
            // The foot ends at 0.8 m, where the darker band begins. Both are slightly wider than
            // the silo, as equal radii would put their surfaces in one place.
            silo.Up(-0.5f).Cylinder(Finish.Concrete, radius + 0.18f, 1.3f);
            silo.Up(0.8f).Cylinder(paint.Darker(0.55f), radius + 0.06f, 1.2f);
            foreach (float band in (ReadOnlySpan<float>)[0.25f, 0.5f, 0.75f]) silo.Fine.Up(high * band).Hoop(Finish.Steel, radius, 0.14f);
            foreach (var wall in silo.Around(2, radius + 0.1f))
            {
                wall.Up(high * 0.6f).Letters(Finish.Iron, $"{i + 1}", 2);
                wall.Up(2.9f).Letters(Finish.Iron, site.Name.Split(' ')[0], 0.9f, radius);
            }
            // The seams start at 2 m, on top of the dark band, and end at high - 0.5, where the
            // sunken wall turns into the cone.
            foreach (var seam in silo.Fine.Turned(30).Around(6, radius + 0.02f)) seam.Up(2).Post(Finish.Steel, 0.08f, high - 2.5f);
            // The rails stand 0.25 m to either side of the middle, which is also where the rungs
            // end. Both must keep the same turn and distance.
            foreach (var rail in silo.Fine.Turned(50).Ahead(radius + 0.3f).Row(2, 0.5f)) rail.Up(0.8f).Post(Finish.Iron, 0.06f, high - 0.8f);
            for (float rung = 1.1f; rung < high; rung += 0.35f)
                silo.Fine.Turned(50).Ahead(radius + 0.3f).Up(rung).Beam(Finish.Iron, new(-0.25f, 0, 0), new(0.25f, 0, 0), 0.04f);
        }
        at.Up(high + 1.8f).Beam(Finish.Yellow, new(-site.Width / 2, 0.8f, 0), new(site.Width / 2, 0.8f, 0), 0.9f);
        at.Up(high).Ahead(site.Depth / 2).Glow(22);
    }
}
