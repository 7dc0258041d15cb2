/*
 * Builds a hall of whole bays and sets an upturned ship on it as the roof. Draw makes the walls
 * and passes each one to DrawFront, which adds its windows and a porch. It then rolls a frame by
 * 180 degrees for DrawShip, where down in the hull's terms is up in the town. DrawShip shares that
 * frame and one Hull with the keel and stern, and rolls it back for the bowsprit.
 */
using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.OldMoorings;

/// <summary>Models the town hall, whose roof is the ship that the town began with, keel up.</summary>
internal static class TownHall
{
    private const float Bay = 4.4f, GroundStorey = 5.6f, HullDepth = 14;
    private const int Strakes = 16;

    private static readonly Finish Walls = Finish.Brick.In("#a8503a"), Oak = Finish.Paint("#96633a"), Sheathing = Finish.Copper;

    public static void Draw(Draft at, SitePlan site)
    {
        // Cuts the depth to whole bays and leaves at least one bay of the site free: 40 gives 8
        // bays, or 35.2. A site less than two bays deep would leave no building.
        float width = site.Width, depth = MathF.Floor(site.Depth / Bay - 1) * Bay, height = site.Height;
        at.Block(Finish.Stone, width, GroundStorey, depth);
        at.Up(GroundStorey).Box(Walls, width, height - GroundStorey, depth, top: Finish.Felt);
        at.Up(GroundStorey - 0.2f).Cornice(Finish.Cream, width, depth);
        at.Up(height - 0.7f).Cornice(Finish.Cream, width, depth, height: 0.7f, overhang: 0.6f);
        at.Up(height).Parapet(Finish.Cream, width, depth);
        // Rounds because the division may come out just under a whole number, and truncating would
        // then lose a bay.
        foreach (var (wall, length) in at.Walls(width, depth)) DrawFront(wall, (int)MathF.Round(length / Bay), height);
        // Wider than the walls and longer than the site, so the ship overhangs the building all
        // round.
        var hull = new Hull(width + 3, site.Depth + 8, HullDepth, Sheer: 0, Rake: 9) { Fullness = 2 };
        at.Up(height).Box(Finish.DarkWood, width * 0.6f, Masonry.ParapetHeight, depth * 0.8f);
        DrawShip(at.At(0, height + Masonry.ParapetHeight + 0.3f, 3).Rolled(180), hull);
        foreach (var side in at.BothSides())
            foreach (float z in (float[])[-depth / 3, depth / 3])
            {
                // In the frames from BothSides a negative x points inwards on either side, so one
                // aim serves both rows of lights.
                side.At(width / 2 + 7, 0, z).Floodlight(new(-7, 10, 0), coneDegrees: 120);
                side.At(width / 2 + 16, height + HullDepth, z * 1.3f).Shine(new(-20, -6, 0), strength: 1.3f);
            }
    }

    private static void DrawFront(Draft wall, int bays, float height)
    {
        // Stops 0.7 short of the top, where the upper cornice begins.
        wall.Up(GroundStorey).Pilasters(Finish.Cream, bays, Bay, height - GroundStorey - 0.7f);
        foreach (var (i, bay) in wall.Row(bays, Bay).Index())
        {
            // Keeps the middle bay free for the door: of 7 bays that is bay 3.
            if (i != bays / 2) bay.Up(1.3f).Window(Outlines.Arch(2.2f, 3.3f), Finish.Cream, bars: Finish.ShipGreen);
            bay.Up(GroundStorey + 1).Window(Outlines.Arch(2, 4.2f), Finish.Cream, Finish.LitGlass);
            bay.Up(height - 2.2f).Window(Outlines.Circle(0.7f), Finish.Cream);
        }
        DrawPorch(wall);
    }

    private static void DrawPorch(Draft wall)
    {
        const float width = 9.6f, depth = 3.2f, floor = 0.36f, columns = 4.6f, frieze = 1.2f;
        var porch = wall.At(0, floor, depth / 2);
        porch.Up(-Masonry.Footing).Box(Finish.Stone, width, Masonry.Footing, depth);
        porch.Ahead(depth / 2).Steps(Finish.Stone, width, floor);
        wall.Up(floor).Door(Outlines.Arch(2.6f, 4.2f), Finish.ShipGreen, Finish.Cream);
        wall.Up(floor).DoorLamps(apart: 4.2f);
        // Three gaps of 2.8 put the outer columns 0.6 in from the ends of the porch, the same
        // distance as from its front.
        foreach (var column in porch.Ahead(depth / 2 - 0.6f).Row(4, (width - 1.2f) / 3)) column.Column(Finish.Cream, 0.38f, columns);
        var balcony = porch.Up(columns);
        balcony.Box(Finish.Cream, width, frieze, depth);
        balcony.At(0, 0.25f, depth / 2).Letters(Finish.ShipGreen, "Town Hall", 0.7f);
        balcony.Up(frieze).SquareRailing(Finish.Iron, width - 0.3f, depth - 0.3f);
    }

    /// <summary>The ship. The drawing frame is upside down, and so is her name.</summary>
    private static void DrawShip(Draft ship, Hull hull)
    {
        // Near views get 16 strakes, others 4. Keep both even, because the change to copper comes
        // at half the count.
        int strakes = ship.IsNear ? Strakes : Strakes / 4;
        for (int i = 0; i < strakes; i++)
        {
            // Half the strakes reach sin 45 degrees, about 0.71 of the way to the keel, so copper
            // starts at the same height at either level of detail.
            var planks = i >= strakes / 2 ? Sheathing : Oak;
            hull.Strake(ship.Loose, planks.Darker(i % 2 == 0 ? 1 : 0.84f), Share(i), Share(i + 1));
        }
        hull.Strake(ship.Unseen, Oak, 0, 1);
        hull.Deck(ship, Finish.Planks);
        foreach (var side in ship.Loose.BothSides())
            foreach (float down in (float[])[0, 0.3f]) side.Tube(Finish.Cream, hull.Line(0, 1, down, ship.IsNear ? 28 : 10), 0.5f);
        foreach (int side in (int[])[-1, 1])
        {
            // Gives eight portholes, from 0.1 to 0.625, which end before the name board at 0.8.
            for (float along = 0.1f; along < 0.66f; along += 0.075f)
                hull.Wall(ship, along, 0.16f, side).Window(Outlines.Circle(0.8f), Finish.Brass, Finish.LitGlass);
            hull.Wall(ship, 0.8f, 0.23f, side).Ahead(0.3f).Board(Finish.ShipGreen, Finish.Yellow, "Patience", 1.2f);
        }
        DrawKeel(ship, hull);
        DrawStern(ship.Ahead(-hull.Length / 2).Turned(180));
        // The second half turn undoes the first, so in DrawBowsprit up is up again and the lamp
        // hangs the right way.
        DrawBowsprit(ship.Ahead(hull.Length / 2).Rolled(180));

        // Planks are equally wide round the bilge, not equally high.
        float Share(int strake) => MathF.Sin(strake * MathF.PI / 2 / strakes);
    }

    private static void DrawKeel(Draft ship, Hull hull)
    {
        const float thick = 1.1f;
        // Runs along the keel and then up the stem. The stem's first point is also the keel's
        // last, so it is dropped to avoid a beam of no length.
        Vector3[] spine = [.. hull.Line(0, 1, 1, 10), .. Solids.Path(6, share => hull.At(1, 1 - share))[1..]];
        for (int i = 1; i < spine.Length; i++) ship.Beam(Finish.DarkWood, spine[i - 1], spine[i], thick);
        Vector2[] rudder = [new(0, -3.5f), new(0, -hull.Depth), new(4.6f, -hull.Depth + 0.5f), new(4.2f, -9), new(1.2f, -6.5f), new(1.2f, -3.5f)];
        ship.Ahead(-hull.Length / 2).Turned(90).Slab(Finish.DarkWood, rudder, 0.6f);
        // The keel is the highest part of the roof; rolling the frame back makes the pole stand up
        // from it.
        ship.At(hull.At(0.5f, 1)).Rolled(180).FlagPole(Finish.Amber, 9);
    }

    private static void DrawStern(Draft stern)
    {
        foreach (var side in stern.Up(-4.6f).Row(2, 7.4f)) side.Windows(3, 1.9f, Outlines.Arch(1.4f, 2.6f), Finish.Cream, Finish.LitGlass);
    }

    /// <summary>The bowsprit with the lamp on its halyard, which was to keep other ships away.</summary>
    private static void DrawBowsprit(Draft bow)
    {
        Vector3 tip = new(0, -1.5f, 9), lamp = new(0, -6.5f, 8.5f);
        bow.Tube(Finish.DarkWood, [new(0, 0.6f, -3), tip], 0.9f, 0.35f);
        bow.Line(Finish.Rope, tip, new(0, 8, -3.5f), 0.12f);
        // Taking the height of the tip but the lamp's own place along the bow makes this rope hang
        // straight down for 5.
        bow.Line(Finish.Rope, lamp with { Y = tip.Y }, lamp, 0.1f);
        bow.At(lamp).Up(-1.7f).Stretched(3, 3, 3).Lantern();
        bow.At(lamp).Up(-2.5f).Glow(26);
    }
}
