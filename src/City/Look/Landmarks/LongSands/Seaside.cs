using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.Engine.Physics;

namespace Halyard.City.Look.Landmarks.LongSands;

/// <summary>Models the Lido and the cinema on the sand.</summary>
internal static class Seaside
{
    private const float Terrace = PaddlingPool.Terrace, Surround = PaddlingPool.Surround;

    public static void DrawLido(Draft at, SitePlan site)
    {
        float width = site.Width, depth = site.Depth;
        foreach (var (wall, length) in at.Walls(width, depth))
        {
            wall.At(Surround / 2, -Masonry.Footing, -Surround / 2).Box(Finish.White,
                length - Surround, Masonry.Footing + Terrace, Surround, top: Finish.Paving);
            wall.Up(Terrace).Steps(Finish.White, 6, Terrace);
            wall.At(0, Terrace, -Surround).Turned(180).Steps(Finish.White, 6, Terrace - PaddlingPool.Floor);
            foreach (var side in wall.Up(Terrace).BothSides()) side.Railing(Finish.Blue, new(3, 0, -0.15f), new(length / 2 - 0.15f, 0, -0.15f));
            wall.At(length / 2 - 1, Terrace, -1).LampPost(Finish.White);
        }
        at.Up(-1).Box(Finish.Glaze("#4fc3d9") with { MadeOf = Substance.Water }, width - Surround, 1 + PaddlingPool.Floor, depth - Surround);
        foreach (var lane in at.Fine.Up(PaddlingPool.Floor).Turned(90).Row(7, 3.2f)) lane.Patch(Finish.Glaze("#145f80"), 0.25f, width - 2 * Surround);
        foreach (var side in at.At(0, Terrace, depth / 2 - 2).BothSides())
            foreach (var (i, hut) in side.Right(width / 4 + 1).Turned(180).Row(6, 3).Index()) DrawHut(hut, Finish.Flag(i % 3));
        foreach (var gate in at.Up(Terrace).Around(2, depth / 2 - 0.5f))
        {
            gate.Archway(Finish.White, 7, 4.6f, 0.7f, Outlines.Arch(5, 3.6f, rise: 1.2f));
            gate.At(0, 3.8f, 0.35f).Board(Finish.Blue, Finish.WhiteLight, site.Name, 0.85f);
        }
        DrawDivingTower(at.At(width / 2 - Surround + 1, Terrace, 6), site.Height);
    }

    public static void DrawCinema(Draft at, SitePlan site)
    {
        const float clear = 3.5f;
        var front = at.Turned(180);
        front.Up(clear).Box(Finish.Iron, site.Width, site.Height - clear, 0.5f);
        front.At(0, clear + 0.5f, 0.25f).Decal(Finish.Light("#a8794f"), Outlines.Rectangle(site.Width - 1, site.Height - clear - 1));
        DrawTitle(front.Fine.At(0, clear + 0.5f, 0.28f), site.Width - 1);
        foreach (var post in front.Ahead(-0.9f).Row(4, (site.Width - 2) / 3))
            post.Lattice(Finish.Wood, new(0, -Masonry.Footing, 0), new(0, site.Height, 0), 1.2f);
        front.StringOfBulbs(new(-site.Width / 2, site.Height + 0.2f, 0.4f), new(site.Width / 2, site.Height + 0.2f, 0.4f), sag: 0);
        for (int row = 0; row < 3; row++)
            foreach (var (i, seat) in front.Ahead(9 + row * 3).Row(8, 2.2f).Index())
                DrawDeckChair(seat.OnGround.Fine.Turned(180), Finish.Flag(i + row));
    }

    /// <summary>Draws the film on the screen, which is always the same: a ship before a setting sun.</summary>
    private static void DrawTitle(Draft screen, float width)
    {
        const float sea = 3;
        screen.Decal(Finish.Light("#23445a"), Outlines.Rectangle(width, sea));
        screen.At(-4, sea, 0).Decal(Finish.Light("#d9b46a"), Outlines.Arch(9, 4.5f));
        screen.At(0, 0.7f, 0.03f).Letters(Finish.WarmLight, "The Patience", 1.5f);
        var ship = screen.At(-2, sea, 0.03f).Rolled(-6);
        ship.Decal(Finish.Shadow, [new(-3, -0.2f), new(3, -0.2f), new(3.5f, 1), new(-4.2f, 1)]);
        foreach (var (i, mast) in ship.Up(1.15f).Row(3, 2.2f).Index()) mast.Decal(Finish.Shadow, Outlines.Triangle(2, i == 1 ? 4.6f : 3.6f));
    }

    private static void DrawHut(Draft at, Finish paint)
    {
        const float width = 2.2f, height = 2.4f;
        at.Box(Finish.White, width, height, width);
        at.Up(height).GableRoof(paint, Finish.White, width - 0.4f, 0.8f, width - 0.4f);
        foreach (var (wall, _) in at.Fine.Walls(width, width))
            foreach (var stripe in wall.Row(4, width / 4)) stripe.Ahead(-0.02f).Decal(paint, Outlines.Rectangle(width / 8, height));
        at.Fine.Ahead(width / 2).Door(Outlines.Rectangle(0.9f, 2), paint, Finish.White);
    }

    private static void DrawDivingTower(Draft at, float height)
    {
        var top = at.Up(height).Stretched(1, 1, -1);
        top.StairHead(Finish.White, Finish.Blue, 1.8f, height);
        top.At(-2.9f, -0.15f, 0).Box(Finish.Blue, 4, 0.15f, 0.9f);
    }

    private static void DrawDeckChair(Draft at, Finish cloth)
    {
        Vector3 head = new(0.3f, 0.95f, -0.5f), seat = new(0.3f, 0.22f, 0.05f), knee = new(0.3f, 0.4f, 0.5f);
        at.Sheet(cloth, [head, seat, seat with { X = -seat.X }, head with { X = -head.X }]);
        at.Sheet(cloth, [seat, knee, knee with { X = -knee.X }, seat with { X = -seat.X }]);
        foreach (var side in at.BothSides())
        {
            side.Beam(Finish.Planks, head, knee with { Y = -0.1f }, 0.04f);
            side.Beam(Finish.Planks, knee, head with { Y = -0.1f }, 0.04f);
        }
    }
}
