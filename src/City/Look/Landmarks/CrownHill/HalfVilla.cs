/*
 * Builds three storeys of two rooms each behind an open front, with the shell first and the
 * furnishing after it. Draw works from two frames, one on the cut and one in the middle of the
 * house, 3 m behind it. It numbers the rooms from 0 to 5, and DrawRoom derives wallpaper, picture
 * and furniture from that number alone, so the house looks the same wherever it is drawn.
 */
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.CrownHill;

/// <summary>
/// Models the half of a villa that stayed beside the pit, open like a doll's house. The cut lies at z = 0 and looks ahead into the pit.
/// </summary>
internal static class HalfVilla
{
    private const float Width = 13, Depth = 6, Storey = 3.2f, Wall = 0.35f, Rise = 3.6f;
    private const int Storeys = 3;

    private static readonly string[] Wallpapers = ["#d9a0a0", "#8fbfa8", "#e0c478", "#9fb4d4", "#c9a8cf", "#dcb08a"];

    public static void Draw(Draft at)
    {
        const float height = Storeys * Storey;
        var white = Finish.Plaster(PaintColour.Parse("#f0ede4"));
        var middle = at.Ahead(-Depth / 2);
        at.At(0, -1, -Depth).Box(white, Width + Wall, height + 1, Wall);
        foreach (var wall in middle.Up(-1).Row(3, Width / 2)) wall.Box(white, Wall, height + 1, Depth);
        // The walls end at z = 0, and these strips show their brick core where they were cut.
        foreach (var wall in at.Row(3, Width / 2)) wall.Decal(Finish.Brick, Outlines.Rectangle(Wall, height));
        // Runs to Storeys inclusive, because the attic needs a floor too. A slab reaches from 0.1
        // m below its level to 0.15 m above, which is where the rooms start.
        for (int storey = 0; storey <= Storeys; storey++)
            middle.Up(storey * Storey - 0.1f).Box(Finish.Wood, Width, 0.25f, Depth - 0.05f, top: Finish.Planks);
        for (int storey = 0; storey < Storeys; storey++)
        {
            var floor = middle.Up(storey * Storey + 0.15f);
            // Numbers run from left to right and upwards: storey 2 has rooms 4 and 5. Wallpapers
            // needs an entry for each, so another storey needs two more colours.
            foreach (var (i, room) in floor.Row(2, Width / 2).Index()) DrawRoom(room, storey * 2 + i);
            // Leaves out the first wall, the open one on the cut. A length of 13.35 m gives 4
            // windows, one of 6.35 m gives 2.
            foreach (var (wall, length) in floor.Up(0.9f).Walls(Width + Wall, Depth + Wall)[1..])
                wall.Windows((int)(length / 3), 3, Outlines.Rectangle(1.4f, 1.6f), Finish.Slate);
        }
        at.At(0, height, -Depth).Slab(white, Outlines.Triangle(Width, Rise), Wall);
        foreach (var side in middle.Up(height).BothSides())
            side.Slab(Finish.Wood,
                [new(Width / 2 + 0.7f, -0.3f), new(Width / 2 + 0.7f, 0), new(0, Rise + 0.35f), new(0, Rise)], Depth + 0.4f, Finish.SlateTiles);
        // The roof's underside is about 1.98 m above the walls here, so a chimney that starts at
        // 1.5 m has its foot hidden in the attic.
        middle.At(-3, height + 1.5f, -1).Chimney(height: 3);
    }

    private static void DrawRoom(Draft floor, int number)
    {
        const float wide = Width / 2 - Wall, deep = Depth - Wall;
        var paper = Finish.Paint(Wallpapers[number]);
        // Turned round to face into the room. The paper is 2.95 m high from a floor at 0.15 m, so
        // it ends at 3.1 m, just where the next slab begins.
        foreach (var (wall, length) in floor.Walls(wide, deep)[1..]) wall.Turned(180).Decal(paper, Outlines.Rectangle(length, Storey - 0.25f));
        var back = floor.Fine.Ahead(-deep / 2 + 0.05f);
        back.At(1.2f, 1.4f, 0).Decal(Finish.Flag(number), Outlines.Rectangle(1.2f, 0.8f));
        back.At(1.2f, 1.4f, 0).Surround(Finish.Brass, Outlines.Rectangle(1.2f, 0.8f), 0.08f, 0.08f);
        back.Right(-1.6f).Door(Outlines.Rectangle(1, 2.1f), Finish.White, Finish.White);
        floor.Fine.Up(Storey - 0.9f).Cylinder(Finish.WarmLight, 0.35f, 0.3f, taper: 0.4f);
        floor.Fine.Up(Storey - 0.6f).Post(Finish.Iron, 0.03f, 0.4f);
        if (number % 3 == 0) floor.Up(1.8f).Glow(8);
        var piece = floor.Small.At(0.6f, 0, deep / 2 - 1);
        // The remainder by 3 chooses the furniture: a sofa in rooms 0 and 3, a table in 1 and 4, a
        // bath in 2 and 5. The bath's middle is 0.275 m behind the cut and it is about 1 m long to
        // either side, so some 0.73 m hangs over.
        if (number % 3 == 0) DrawSofa(piece.Ahead(-1.5f), Finish.Flag(number + 2));
        else if (number % 3 == 1) DrawTable(piece);
        // The bath sticks out over the edge.
        else piece.Ahead(0.9f).Stretched(1, 1, 2.1f).Lathe(Finish.Glaze("#f4f2ec"),
            [new(0, 0), new(0.35f, 0), new(0.48f, 0.65f), new(0.4f, 0.65f), new(0, 0.15f)]);
    }

    private static void DrawSofa(Draft at, Finish cloth)
    {
        at.Box(cloth, 2.2f, 0.45f, 0.9f);
        at.Ahead(-0.45f).Box(cloth.Darker(0.85f), 2.2f, 0.95f, 0.25f);
        foreach (var arm in at.Row(2, 2.3f)) arm.Box(cloth.Darker(0.85f), 0.25f, 0.65f, 1);
    }

    private static void DrawTable(Draft at)
    {
        at.Lathe(Finish.DarkWood, [new(0.4f, 0), new(0.07f, 0.12f), new(0.07f, 0.7f)]);
        at.Up(0.7f).Cylinder(Finish.White, 0.8f, 0.06f);
        at.Fine.At(0.2f, 0.76f, 0).Cylinder(Finish.Blue, 0.08f, 0.3f, taper: 0.6f);
    }
}
