using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Structures;

/// <summary>Draws walls, roofs and stone trim.</summary>
internal static class Masonry
{
    /// <summary>Depth in metres to which everything reaches into the ground, which is never quite level.</summary>
    public const float Footing = 3;

    public const float ParapetHeight = 0.9f;

    private const float PlinthHeight = 0.6f, Eaves = 0.5f, RoofThickness = 0.22f;

    /// <summary>Four walls on a stone footing, and a flat roof.</summary>
    public static void Block(this Draft at, Finish walls, float width, float height, float depth)
    {
        at.Box(walls, width, height, depth, top: Finish.Felt);
        at.Up(-Footing).Box(Finish.Stone.Darker(0.8f), width + 0.06f, Footing + PlinthHeight, depth + 0.06f);
    }

    /// <summary>A cornice round four walls, from this height upwards.</summary>
    public static void Cornice(this Draft at, Finish finish, float width, float depth, float height = 0.4f, float overhang = 0.3f)
    {
        foreach (var (wall, length) in at.Loose.Walls(width, depth))
            wall.At(overhang / 2, 0, overhang / 2).Box(finish, length + overhang, height, overhang);
    }

    /// <summary>A parapet round a flat roof, with optional gaps on the right and on the left.</summary>
    public static void Parapet(this Draft roof, Finish finish, float width, float depth, float? wayRight = null, float? wayLeft = null)
    {
        const float thick = 0.35f;
        foreach (var (i, (wall, length)) in roof.Walls(width, depth).Index())
        {
            float from = thick - length / 2, to = length / 2, way = i == 1 ? 2 : 3.2f;
            if ((i == 1 ? -wayRight : i == 3 ? wayLeft : null) is { } open)
            {
                Piece(wall, from, open - way / 2);
                from = open + way / 2;
            }
            Piece(wall, from, to);
        }

        void Piece(Draft wall, float from, float to) => wall.At((from + to) / 2,
            0, -thick / 2).Box(finish, to - from, ParapetHeight, thick, top: Finish.Cream);
    }

    /// <summary>A parapet round a block's roof, and stairs down its right side. On the left one may leap to the next roof.</summary>
    public static void RoofStairs(this Draft at, Finish parapet, Finish rails, float width, float height, float depth, float wayIn, float? leap = null)
    {
        const float wide = 2;
        at.Up(height).Parapet(parapet, width, depth, wayIn, leap);
        var head = at.At((width + wide) / 2, height, wayIn);
        head.StairHead(Finish.Steel, rails, wide, -head.Ground(Vector3.UnitZ * Stairs.RunOf(height)).Y);
    }

    /// <summary>Battens: strips over the joints of upright boards.</summary>
    public static void Battens(this Draft wall, Finish finish, float length, float height)
    {
        const float spacing = 0.6f;
        foreach (var strip in wall.Fine.Ahead(-0.02f).Row((int)(length / spacing), spacing)) strip.Decal(finish, Outlines.Rectangle(0.07f, height));
    }

    /// <summary>A gable roof whose ridge runs ahead.</summary>
    public static void GableRoof(this Draft eaves, Finish tiles, Finish gables, float width, float rise, float depth, Finish? boards = null)
    {
        eaves.Slab(gables, Outlines.Triangle(width, rise), depth);
        float x = width / 2 + Eaves, low = -Eaves * rise / (width / 2), z = depth / 2 + Eaves;
        foreach (var side in eaves.BothSides())
        {
            side.Loose.Slab(boards ?? Finish.White, [new(x, low), new(x, low + RoofThickness), new(0, rise + RoofThickness), new(0, rise)], 2 * z);
            float up = RoofThickness + side.Relief;
            side.Face(tiles, [new(x, low + up, -z), new(x, low + up, z), new(0, rise + up, z), new(0, rise + up, -z)], Vector3.UnitY);
        }
        eaves.Fine.Beam(tiles.Darker(0.8f), new(0, rise + RoofThickness, -z), new(0, rise + RoofThickness, z), 0.28f);
    }

    /// <summary>An ordinary house of the city, with doors, rooms behind its windows, and a pitched roof if it has a rise.</summary>
    /// <param name="isAloft">It has ground below it that the city's map does not know.</param>
    public static void House(this Draft at, string facade, PaintColour walls, float width, float height, float depth, float rise = 0, PaintColour? roof = null,
        bool isAloft = false)
    {
        float x = width / 2, z = depth / 2, floor = at.ToWorld(Vector3.Zero).Y;
        bool standsOnGround = isAloft || at.Ground(Vector3.Zero).Y > -Footing;
        var form = !standsOnGround ? BuildingForm.Shaft : rise > 0 ? BuildingForm.House : BuildingForm.Slab;
        var house = new Building(
            [Corner(-x, -z), Corner(x, -z), Corner(x, z), Corner(-x, z)], form, standsOnGround ? floor - Footing : floor, floor, floor + height,
            rise, facade, walls, roof ?? walls, [WallUse.Street, WallUse.Street, WallUse.Street, WallUse.Street],
            Gables: [false, rise > 0, false, rise > 0], HasShops: false);
        if (at.Loose.Begin(Finish.Paint(walls)) is not var (sketch, _, _)) return;
        new BuildingModeller(sketch, at.Drawing.Workshop.ShopSigns).AddBody(house);
        if (at.IsNear) new BuildingTrimmer(sketch, at.Drawing.Workshop.ShopSigns).Trim(house);

        Vector2 Corner(float right, float ahead)
        {
            var point = at.ToWorld(new(right, 0, ahead));
            return new(point.X, point.Z);
        }
    }

    public static void Column(this Draft at, Finish finish, float radius, float height)
    {
        float block = radius * 0.6f;
        at.Small.Box(finish, radius * 2.7f, block, radius * 2.7f);
        at.Lathe(finish, [new(radius, 0), new(radius * 0.84f, height)]);
        at.Fine.Lathe(finish, [new(radius * 1.25f, block), new(radius, block * 1.6f)]);
        at.Fine.Lathe(finish, [new(radius * 0.84f, height - 2 * block), new(radius * 1.25f, height - block)]);
        at.Fine.Up(height - block).Box(finish, radius * 2.6f, block, radius * 2.6f);
    }

    /// <summary>Pilasters at the edges of bays along a wall.</summary>
    public static void Pilasters(this Draft wall, Finish finish, int bays, float bay, float height, float width = 0.7f)
    {
        foreach (var pier in wall.Loose.Row(bays + 1, bay)) pier.Box(finish, width, height, 0.5f);
    }

    public static void Chimney(this Draft at, float height)
    {
        at.Box(Finish.Brick, 0.9f, height, 1.5f);
        at.Fine.Up(height).Box(Finish.Cream, 1.1f, 0.15f, 1.7f);
        foreach (var pot in at.Fine.Up(height).Turned(90).Row(2, 0.7f)) pot.Cylinder(Finish.Paint("#b5643f"), 0.17f, 0.7f, 0.8f);
    }

    /// <summary>A clock face whose hands stand still.</summary>
    public static void Clock(this Draft wall, float radius)
    {
        const float hour = 11, minute = 8;
        wall.Decal(Finish.Light("#cfc6ac"), Outlines.Circle(radius));
        var face = wall.Fine;
        face.Surround(Finish.Brass, Outlines.Circle(radius), radius * 0.12f, 0.2f);
        for (int mark = 0; mark < 12; mark++)
            face.Rolled(mark * 30).At(0, radius * 0.72f, 0.04f).Decal(Finish.Iron, Outlines.Rectangle(radius * 0.07f, radius * 0.2f));
        face.Rolled(-hour * 30).Ahead(0.08f).Decal(Finish.Iron, Outlines.Triangle(radius * 0.18f, radius * 0.6f));
        face.Rolled(-minute * 6).Ahead(0.1f).Decal(Finish.Iron, Outlines.Triangle(radius * 0.13f, radius * 0.88f));
    }

    public static void Bollard(this Draft at)
        => at.Small.Lathe(Finish.Iron, [new(0.3f, -0.5f), new(0.22f, 0.5f), new(0.36f, 0.62f), new(0.3f, 0.78f), new(0, 0.84f)]);

    public static void Crate(this Draft at, float size)
    {
        at.Small.Box(Finish.Planks, size, size, size);
        foreach (var side in at.Fine.Up(size * 0.1f).Around(4, size / 2))
        {
            side.Surround(Finish.Wood, Outlines.Rectangle(size * 0.8f, size * 0.8f), size * 0.1f, 0.03f);
            side.Beam(Finish.Wood, new(-size * 0.4f, 0, 0), new(size * 0.4f, size * 0.8f, 0), 0.07f);
        }
    }

    /// <summary>Draws a sack of the size of a loaf, which is as heavy as a house.</summary>
    public static void Sack(this Draft at) => at.Fine.Up(0.1f).Stretched(1.5f, 0.8f, 1).Ball(Finish.Paint("#85837e"), 0.15f);
}
