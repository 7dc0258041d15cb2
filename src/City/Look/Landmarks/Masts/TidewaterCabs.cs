using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Masts;

/// <summary>Models the taxi garage in the colours of its cabs, with the dispatcher's glass turret above the doors.</summary>
internal static class TidewaterCabs
{
    private const float DoorHeight = 4.2f, Chequer = 0.6f, TurretRadius = 4, Bay = 6;

    /// <summary>Brightness of piers and of the foot of the walls, as a share of theirs.</summary>
    private const float Shade = 0.66f;

    private static readonly Finish Neon = Finish.Light("#f2c230");

    public static void Draw(Draft at, SitePlan site)
    {
        float width = site.Width, depth = site.Depth, height = site.Height;
        var teal = Finish.Plaster(site.Paint);
        at.Block(teal, width, height, depth);
        at.Up(DoorHeight + 0.4f).Cornice(Finish.Yellow, width, depth, height: 2 * Chequer, overhang: 0.12f);
        at.Up(height - 0.8f).Cornice(Neon, width, depth, height: 0.15f, overhang: 0.15f);
        at.RoofStairs(teal, Finish.Yellow, width, height, depth, wayIn: -depth / 2 + 3);
        foreach (var (wall, length) in at.Walls(width, depth))
        {
            foreach (var (i, check) in wall.Fine.At(0, DoorHeight + 0.4f, 0.12f).Row((int)(length / Chequer), Chequer).Index())
                check.Up(i % 2 * Chequer).Decal(Finish.Shadow, Outlines.Rectangle(Chequer, Chequer));
            wall.Up(height - 4).Windows((int)(length / Bay), Bay, Outlines.Rectangle(Bay - 1, 2.2f), Finish.Cream, Finish.LitGlass);
            if (length < width) DrawSide(wall, teal, length);
        }
        foreach (var front in at.Around(2, depth / 2))
        {
            front.Pilasters(teal.Darker(Shade), DoorsIn(width), Bay, DoorHeight + 0.4f);
            DrawDoors(front, width);
            front.At(0, height + Masonry.ParapetHeight, -0.2f).RoofLetters(Neon, site.Name, 3);
        }
        DrawTurret(at.At(-width / 2 + 1, 0, -depth / 2 + 1), teal, height + 3);
    }

    private static int DoorsIn(float length) => (int)(length / Bay) - 1;

    /// <summary>Windows between piers, above a dark foot that shows no splashes, and what every fare has heard.</summary>
    private static void DrawSide(Draft wall, Finish teal, float length)
    {
        const float foot = 1.2f;
        int bays = (int)(length / Bay);
        wall.Loose.Ahead(0.05f).Box(teal.Darker(Shade), length, foot, 0.1f);
        wall.Fine.At(0, foot, 0.06f).Box(Finish.Yellow, length, 0.12f, 0.14f);
        wall.Pilasters(teal.Darker(Shade), bays, Bay, DoorHeight + 0.4f);
        wall.Up(foot + 0.3f).Windows(bays, Bay, Outlines.Rectangle(2.4f, 1.8f), Finish.Cream);
        wall.Up(DoorHeight - 0.6f).Letters(Finish.Yellow, "We know where you are.", 0.62f);
    }

    private static void DrawDoors(Draft wall, float length)
    {
        int count = DoorsIn(length);
        foreach (var (i, bay) in wall.Row(count, Bay).Index())
        {
            if (i == count / 2) bay.GlassFront(Bay - 1, DoorHeight - 0.4f, Finish.Cream);
            else
            {
                bay.Shutter(Bay - 1.4f, DoorHeight - 0.2f, Finish.Cream);
                bay.At(0, 2.2f, 0.04f).Letters(Finish.Teal, $"{count - i}", 1.2f);
            }
            if (i % 3 == 0) bay.DoorLamps(apart: Bay);
        }
    }

    private static void DrawTurret(Draft at, Finish walls, float floor)
    {
        const float r = TurretRadius, glass = 2.6f;
        const int checks = 40;
        at.Up(-Masonry.Footing).Cylinder(walls, r, floor + Masonry.Footing);
        at.Loose.Up(-Masonry.Footing).Cylinder(walls.Darker(Shade), r + 0.08f, Masonry.Footing + 1.2f);
        for (int row = 0; row < 2; row++)
            foreach (var (i, check) in at.Up(DoorHeight + 0.4f + row * Chequer).Around(checks, r + 0.06f).Index())
                check.Loose.Decal((i + row) % 2 == 0 ? Finish.Shadow : Finish.Yellow, Outlines.Rectangle(MathF.Tau * r / checks + 0.02f, Chequer));
        foreach (float sill in (float[])[1.7f, 7])
            foreach (var side in at.Up(sill).Around(8, r + 0.04f)) side.Window(Outlines.Rectangle(0.9f, 1.7f), Finish.Cream);
        for (float y = floor - 3; y < floor; y += 1) at.Loose.Up(y).Hoop(Neon, r + 0.05f, 0.16f);
        at.Up(floor).GlassDrum(r - 0.2f, glass, Finish.Cream);
        at.Up(floor + glass).Cylinder(Finish.Yellow, r + 1, 0.4f);
        at.Loose.Lattice(Finish.White, new(0, floor + glass, 0), new(0, floor + 16, 0), 1.2f, 0.2f);
    }
}
