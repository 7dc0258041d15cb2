/*
 * Builds an eight-sided fort round a yard, with a block of cells and the hero's cell inside. Draw
 * turns the whole model first, so that wall 0 faces the causeway and becomes the gate; the walls,
 * towers, cells and BrigCell all use that turned Draft. BrigCell.Find repeats the turn from the
 * same constant to place the hero, so model and game agree as long as both use it.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.Bunks;

/// <summary>Models the prison: a small fort with a tower on every other corner, a gate towards the causeway, and a walk along its walls.</summary>
internal static class Brig
{
    /// <summary>
    /// BrigCell.Find looks for this text among the landmarks' plans and returns null if none has
    /// it.
    /// </summary>
    public const string Shape = "fort";

    /// <summary>Angle in degrees from the site's front to the gate.</summary>
    public const float TowardsCauseway = -102;

    /// <summary>
    /// Must stay even, because towers and the small difference in wall height go by odd and even
    /// sides.
    /// </summary>
    private const int Sides = 8;
    private const float Radius = 28, Thickness = 3.6f, TowerRadius = 4.4f, Merlon = 1.3f;

    public static void Draw(Draft site, SitePlan plan)
    {
        var at = site.Turned(TowardsCauseway);
        var stone = Finish.Stone.In(plan.Paint);
        // The radius reaches to the middle of a side, so a side is 2 * 28 * tan(22.5°), about 23.2
        // m long.
        float height = plan.Height - 4, length = 2 * Radius * MathF.Tan(MathF.PI / Sides);
        at.Up(-Masonry.Footing).Prism(stone, Sides, Radius + 0.3f, Masonry.Footing + 0.1f, top: new(Surfaces.Cobbles, PaintColour.Parse("#c9c0b0")));
        foreach (var (i, wall) in at.Around(Sides, Radius).Index())
        {
            // Neighbours overlap at the corners, so their tops must not lie in one plane.
            float top = height + i % 2 * 0.02f;
            if (i == 0) DrawGate(wall, stone, length, top, plan.Name);
            else wall.Ahead(-Thickness / 2).Box(stone, length, top, Thickness, top: Finish.Paving);
            wall.At(0, top - 0.6f, 0.1f).Loose.Box(stone.Darker(0.85f), length + 0.3f, 0.6f, 0.5f);
            wall.At(0, top, -0.1f).Box(stone, length, 0.7f, 0.6f);
            // A spacing of two merlons leaves gaps as wide as the merlons. The count is cut from
            // 8.9 to 8, so the row stays within the wall.
            foreach (var merlon in wall.At(0, top + 0.7f, -0.1f).Row((int)(length / 2 / Merlon), 2 * Merlon)) merlon.Box(stone, Merlon, 0.9f, 0.6f);
            foreach (var slit in wall.Up(height * 0.55f).Row(4, length / 4)) slit.Fine.Decal(Finish.Shadow, Outlines.Arch(0.35f, 1.7f));
            // Towers stand at the middle of the four odd sides, 3.4 m out from the face, and so
            // reach 1 m back into the wall.
            if (i % 2 == 1) DrawTower(wall.At(0, 0, TowerRadius - 1), stone, plan.Height + 2);
        }
        // Eight back, with a depth of 12, puts the front of the block at -2, the line against
        // which BrigCell sets its back wall. Move one and the other must follow.
        DrawCells(at.Ahead(-8), stone);
        BrigCell.Draw(at, stone);
        at.At(-Radius + Thickness + 1, height, -9).StairHead(stone, Finish.Iron, 2, height - 0.1f);
    }

    private static void DrawGate(Draft wall, Finish stone, float length, float height, string name)
    {
        const float wide = 5, high = 6;
        var arch = Outlines.Arch(wide, high);
        wall.Ahead(-Thickness / 2).Archway(stone, length, height, Thickness, arch);
        wall.Fine.Surround(stone.Darker(0.8f), arch, 0.7f, 0.3f);
        // The bars hang from 3.4 m up to the crown of the arch, which leaves the way below them
        // open.
        foreach (var bar in wall.Fine.At(0, 3.4f, -0.6f).Row(11, wide / 11)) bar.Post(Finish.Iron, 0.1f, high - 3.4f);
        foreach (float y in (float[])[3.8f, 4.5f, 5.2f]) wall.Fine.Beam(Finish.Iron, new(-wide / 2, y, -0.6f), new(wide / 2, y, -0.6f), 0.1f);
        wall.At(0, high + 0.8f, 0.1f).Board(Finish.Slate, Finish.WarmLight, name, 0.85f);
        wall.DoorLamps(apart: wide + 2.6f);
        wall.Up(0.1f).Steps(stone, wide, 0.5f);
        // The lamps stand 9 m out and aim back by as much, so they light the wall 7 m up.
        foreach (var lamp in wall.Ahead(9).Row(2, 16)) lamp.Floodlight(new(0, 7, -9));
    }

    private static void DrawTower(Draft at, Finish stone, float height)
    {
        const float r = TowerRadius;
        // Widens below the top to carry the windows, which use the same radius of r + 0.6. The
        // height must exceed 8 m for the profile to keep rising.
        at.Lathe(stone, [new(r + 1, -Masonry.Footing), new(r, 4), new(r, height - 4), new(r + 0.6f, height - 3.8f), new(r + 0.6f, height)]);
        at.Up(height).Lathe(Finish.SlateTiles, [new(0, 0), new(r + 1.2f, 0), new(r * 0.5f, 3.2f), new(0, 8)]);
        foreach (var wall in at.Up(height - 2.7f).Around(8, r + 0.6f))
            wall.Window(Outlines.Arch(0.9f, 1.6f), Finish.Cream, Finish.LitGlass, Finish.Iron);
        at.Up(height + 7.5f).FlagPole(Finish.Blue, 4);
    }

    private static void DrawCells(Draft at, Finish stone)
    {
        const float width = 26, depth = 12, storey = 3.6f, height = 4 * storey;
        at.Block(stone, width, height, depth);
        at.Up(height).Turned(90).GableRoof(Finish.SlateTiles, stone, depth, 4.5f, width);
        // Windows start one storey up, at 3.6, 7.2 and 10.8 m. Whole steps of 6.4 m give two each:
        // 8 on a wall of 26 m and 2 on one of 12.
        foreach (var (wall, length) in at.Walls(width, depth))
            for (float y = storey; y < height - 2; y += storey)
                wall.Up(y).Windows((int)(length / 6.4f) * 2, 3.1f, Outlines.Arch(1.2f, 1.4f), Finish.Cream, bars: Finish.Iron);
        at.Ahead(depth / 2).Door(Outlines.Rectangle(1.4f, 2.4f), Finish.Iron, Finish.Cream);
        at.At(0, 4, depth).Glow(24);
        foreach (var chimney in at.Up(height + 3).Row(2, width - 5)) chimney.Chimney(height: 3.2f);
    }
}
