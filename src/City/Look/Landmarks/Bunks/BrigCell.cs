using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Landmarks.Bunks;

/// <summary>The cell of the Brig that is kept for the hero: a high room with bars toward the yard, a bed, and marks of whoever counted before him.</summary>
public static class BrigCell
{
    /// <summary>Distance in metres from the middle of the floor to the bars.</summary>
    public const float ToBars = Depth / 2;

    private const float Width = 3.4f, Depth = 3.6f, Height = 4.3f, Wall = 0.4f, Opening = 2.75f;

    /// <summary>Height of the floor, on which the hero is put, in the fort.</summary>
    private const float Floor = FootWays.KerbHeight;

    private const int Bars = 13;

    /// <summary>Half the width and the height of the bars that the game adds, since they can be torn out.</summary>
    private const float LooseReach = 0.735f, LooseHeight = 2.36f;

    /// <summary>Position of the middle of its floor in the fort, whose cells it leans against.</summary>
    private static readonly Vector3 InFort = new(-8, 0, -2 + Wall + Depth / 2);

    public static Vector3 Room => new(Width, Height, Depth);

    /// <summary>Width, height and depth of the bars. They are left to the game, whose camera looks through them.</summary>
    public static Vector3 BarsSize => new(Width, Opening, 0.08f);

    /// <summary>Position of the middle of its floor, and the rotation that faces the bars. Null in a city without a fort.</summary>
    public static (Vector3 Place, Quaternion Rotation)? Find(CityContent city)
    {
        if (Array.Find(city.Landmarks, landmark => landmark.Plan.Shape == Brig.Shape) is not { } fort) return null;
        var rotation = Rotations.Yaw(fort.Plan.Turn + Brig.TowardsCauseway);
        return (new Vector3(fort.Plan.At.X, fort.Ground + FootWays.KerbHeight, fort.Plan.At.Y) + Vector3.Transform(InFort, rotation), rotation);
    }

    internal static void Draw(Draft fort, Finish stone)
    {
        var at = fort.At(InFort);
        var inner = Finish.Plaster(PaintColour.Parse("#d9cfb4"));
        // Higher than the cobbles of the yard, which reach below it.
        at.Up(-0.05f).Box(stone, Width + 2 * Wall, Floor + 0.05f, Depth + 2 * Wall, top: new(Surfaces.Planks, PaintColour.Parse("#a07a52")));
        at.At(0, 0, -(Depth + Wall) / 2).Box(inner, Width + 2 * Wall, Height, Wall);
        foreach (var side in at.BothSides()) DrawSide(side.Right((Width + Wall) / 2), inner, stone);
        at.Up(Height).Box(inner, Width + 2 * Wall + 0.3f, Wall, Depth + 2 * Wall + 0.3f, top: Finish.Felt);
        at.Up(Height + Wall).Ahead(Depth / 2 + Wall).Fine.Box(stone, Width + 2 * Wall + 0.4f, 0.3f, 0.3f);
        var front = at.Ahead(Depth / 2);
        front.At(0, Opening, Wall / 2).Box(stone, Width, Height - Opening, Wall);
        DrawBars(front);
        DrawPanelling(at.Up(Floor).Fine);
        DrawFurniture(at);
        DrawComforts(at.Fine);
    }

    /// <summary>The lower half of three walls in green oil paint, below a white line.</summary>
    private static void DrawPanelling(Draft at)
    {
        const float high = 1.1f, thick = 0.02f;
        foreach (var (wall, length) in new[] { (at.Ahead(-Depth / 2), Width), (at.Right(-Width / 2).Turned(90), Depth), (at.Right(Width / 2).Turned(-90), Depth) })
        {
            wall.Ahead(thick / 2).Box(Finish.Paint("#3f7268"), length, high, thick);
            wall.At(0, high, thick).Box(Finish.White, length, 0.05f, 2 * thick);
            wall.Ahead(thick).Box(Finish.DarkWood, length, 0.12f, 2 * thick);
        }
    }

    /// <summary>What visitors have brought: a rug, books, a plant, and a picture of the sea, which a prisoner would else only hear.</summary>
    private static void DrawComforts(Draft at)
    {
        var rug = at.At(0.35f, Floor, 0.35f);
        foreach (var (i, (dye, radius)) in new[] { (Finish.Red, 0.78f), (Finish.Cream, 0.62f), (Finish.Teal, 0.46f), (Finish.Yellow, 0.24f) }.Index())
            rug.Cylinder(dye, radius, 0.012f + i * 0.004f);

        var shelf = at.At(Width / 2 - 0.12f, 1.62f, 0.1f);
        shelf.Box(Finish.Planks, 0.22f, 0.035f, 1.1f);
        for (int book = 0; book < 9; book++)
            shelf.At(0, 0.035f, -0.46f + book * 0.062f).Box(Finish.Flag(book * 7 / 3), 0.15f, 0.2f + book * 5 % 3 * 0.03f, 0.05f);
        var pot = shelf.At(0, 0.035f, 0.36f);
        pot.Cylinder(Finish.Amber, 0.06f, 0.11f, taper: 1.3f);
        pot.Up(0.2f).Ball(Finish.ShipGreen, 0.12f);

        var picture = at.At(-Width / 2 + 0.03f, 1.55f, -0.3f);
        picture.Box(Finish.Wood, 0.03f, 0.6f, 0.84f);
        picture.At(0.02f, 0.05f, 0).Box(Finish.Cream, 0.01f, 0.5f, 0.74f);
        picture.At(0.025f, 0.05f, 0).Box(Finish.Blue, 0.01f, 0.2f, 0.74f);
        picture.At(0.03f, 0.22f, 0.08f).Box(Finish.Red, 0.01f, 0.2f, 0.2f, taper: 0.1f);

        var basin = at.At(Width / 2 - 0.24f, 0.82f, 1.15f);
        basin.Cylinder(Finish.White, 0.15f, 0.13f, taper: 1.4f);
        basin.Up(Floor - 0.82f).Post(Finish.Steel, 0.06f, 0.82f - Floor);
        basin.At(0.16f, 0.13f, 0).Post(Finish.Brass, 0.03f, 0.2f);
        basin.At(0, 0.32f, 0).Beam(Finish.Brass, new(0.17f, 0, 0), new(0.03f, 0, 0), 0.03f);
    }

    /// <summary>A side wall with a window too high to look out of.</summary>
    private static void DrawSide(Draft wall, Finish inner, Finish stone)
    {
        const float sill = 2.7f, high = 0.7f, wide = 0.9f, rest = (Depth + Wall - wide) / 2;
        wall.Ahead(Wall / 2).Box(inner, Wall, sill, Depth + Wall);
        wall.At(0, sill + high, Wall / 2).Box(inner, Wall, Height - sill - high, Depth + Wall);
        foreach (int end in (int[])[-1, 1]) wall.At(0, sill, Wall / 2 + end * (wide + rest) / 2).Box(inner, Wall, high, rest);
        foreach (var bar in wall.At(0, sill, Wall / 2).Turned(90).Row(5, wide / 5)) bar.Fine.Post(Finish.Iron, 0.03f, high);
        wall.At(Wall / 2 + 0.02f, 0, Wall / 2).Loose.Box(stone, 0.05f, Height, Depth + Wall);
    }

    private static void DrawBars(Draft front)
    {
        const float end = Width / 2;
        for (int i = 0; i < Bars; i++)
        {
            float x = (i - Bars / 2) * Width / Bars, low = MathF.Abs(x) < LooseReach ? LooseHeight : 0;
            front.At(x, low, 0).Fine.Post(Finish.Iron, 0.03f, Opening - low);
        }
        foreach (float height in (float[])[LooseHeight, Opening - 0.06f]) front.Up(height).Fine.Beam(Finish.Iron, new(-end, 0, 0), new(end, 0, 0), 0.045f);
        foreach (float height in (float[])[0.12f, 1.02f, 1.95f])
            foreach (int side in (int[])[-1, 1]) front.Up(height).Fine.Beam(Finish.Iron, new(side * LooseReach, 0, 0), new(side * end, 0, 0), 0.045f);
    }

    private static void DrawFurniture(Draft at)
    {
        var bed = at.At(-Width / 2 + 0.45f, 0, -0.65f);
        bed.Up(0.38f).Box(Finish.Planks, 0.9f, 0.08f, 2.1f);
        foreach (var leg in bed.Row(2, 0.7f)) foreach (float z in (float[])[-0.9f, 0.9f]) leg.Ahead(z).Fine.Post(Finish.DarkWood, 0.08f, 0.38f);
        bed.At(0, 0.46f, -0.2f).Fine.Box(Finish.Blue, 0.86f, 0.06f, 1.5f);
        foreach (float stripe in (float[])[-0.55f, -0.05f, 0.45f]) bed.At(0, 0.46f, stripe).Fine.Box(Finish.Cream, 0.87f, 0.065f, 0.1f);
        bed.At(0, 0.46f, -0.82f).Fine.Box(Finish.White, 0.6f, 0.12f, 0.34f, taper: 0.85f);
        // What is left of the cake.
        var stool = at.At(Width / 2 - 0.4f, 0, -Depth / 2 + 0.45f);
        stool.Cylinder(Finish.DarkWood, 0.2f, 0.45f);
        stool.Up(0.45f).Fine.Cylinder(Finish.White, 0.16f, 0.02f);
        stool.At(0.03f, 0.47f, 0).Fine.Box(Finish.Amber, 0.16f, 0.09f, 0.12f);
        // Four days and a stroke, as long as somebody had a nail.
        var back = at.At(0.3f, 1.72f, -Depth / 2 + 0.012f).Fine;
        for (int week = 0; week < 5; week++)
        {
            var group = back.At(week % 3 * 0.34f - 0.3f, -(week / 3) * 0.3f, 0);
            for (int day = 0; day < (week == 4 ? 2 : 4); day++) group.Beam(Finish.Slate, new(day * 0.055f, 0, 0), new(day * 0.055f + 0.01f, 0.2f, 0), 0.014f);
            if (week < 4) group.Beam(Finish.Slate, new(-0.03f, 0.03f, 0), new(0.2f, 0.17f, 0), 0.014f);
        }
        at.Up(Height - 0.28f).Fine.Ball(Finish.WhiteLight, 0.09f);
        at.Up(Height - 0.16f).Fine.Post(Finish.Iron, 0.03f, 0.16f);
        at.Up(Height - 0.6f).Burn(9);
    }
}
