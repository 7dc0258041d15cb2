/*
 * Builds the top of a tower: one of four kinds of crown, then a band with a line of light round
 * the edge of the roof. Add is the way in, and the building's seed decides each choice, so equal
 * seeds choose alike. The shapes rise from the mean of the corners at roof height. The shared
 * sketch's solid flag passes between the methods: Add raises it, the mast and the landing place
 * lower it early for their finer parts, and Add clears it before the band.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>
/// Models the top of a tower, which tells it apart on the skyline: a rigged mast, a ring of fins, a glass spire or a landing place; and a name.
/// </summary>
internal readonly struct TowerCrown(MeshSketch sketch, ShopSigns signs, Building crown)
{
    private static readonly PaintColour[] Lights = [Paints.White, Paints.Teal, Paints.Amber, PaintColour.Parse("#70a8ff")];

    private readonly Vector3 middle = MiddleOf(crown);
    private readonly WallFrame longest = crown.FrameOf(crown.LongestWall());

    public void Add()
    {
        sketch.IsSolid = true;
        // Dividing by 11 first keeps this choice from moving in step with those that divide the
        // seed by 3, 5 or 7. Seed 75 gives 75 / 11 = 6 and 6 % 9 = 6, a spire.
        switch (crown.Seed / 11 % 9)
        {
            case < 4: AddMast(); break;
            case < 6: AddFins(); break;
            case 6: AddSpire(); break;
            default: AddLandingPlace(); break;
        }
        sketch.IsSolid = false;
        AddBand();
    }

    private void AddMast()
    {
        float height = 18 + crown.Seed % 13;
        var along = new Vector3(longest.Along.X, 0, longest.Along.Y);
        var white = Paints.White.Light;
        sketch.Box(Surfaces.Paint, white, middle, new(4, 2.6f, 4), longest.Turn);
        Bodies.Beam(sketch, Surfaces.Paint, white, middle, Above(height), 1.1f, 0.3f);
        // With a height of 20 the yards hang at 8, 12 and 16 metres and reach 5.5, 4 and 2.5
        // metres to each side.
        for (int yard = 0; yard < 3; yard++)
        {
            Vector3 sling = Above(height * (0.4f + yard * 0.2f)), arm = along * (5.5f - yard * 1.5f);
            Bodies.Beam(sketch, Surfaces.Paint, white, sling - arm, sling + arm, 0.4f, 0.4f);
        }
        sketch.IsSolid = false;
        foreach (var corner in crown.Corners)
            Bodies.Beam(sketch, Surfaces.Paint, white, new(corner.X, crown.Top, corner.Y), Above(height * 0.9f), 0.14f, 0.14f);
        Cutouts.Lamp(sketch, Paints.Red, Above(height), 0.7f);
    }

    private void AddFins()
    {
        const float height = 7;
        sketch.Box(Surfaces.Paint, Paints.Zinc.Light, middle, new(5, 3.5f, 4), longest.Turn);
        for (int i = 0; i < crown.Corners.Length; i++)
        {
            var wall = new HouseWall(crown, i);
            var shapes = new WallShapes(sketch, wall.Frame);
            shapes.Block(0, wall.Frame.Length, crown.Top + height, crown.Top + height + 0.7f, -0.8f, 0.1f, Paints.White);
            // No fin is set at the far end, because the next wall's first fin stands at that
            // corner.
            for (int room = 0; room < wall.Rooms; room++)
                shapes.Block(room * wall.RoomWidth, room * wall.RoomWidth + 0.4f, crown.Top, crown.Top + height, -0.7f, 0.05f, Paints.White);
        }
    }

    private void AddSpire()
    {
        const float height = 15, inset = 0.25f;
        var tip = Above(height);
        for (int i = 0; i < crown.Corners.Length; i++)
        {
            var wall = crown.FrameOf(i);
            // Both points lie at roof height, so moving a quarter of the way to the middle keeps
            // the foot of the glass level.
            Vector3 left = Vector3.Lerp(wall.At(0, crown.Top), middle, inset), right = Vector3.Lerp(wall.At(wall.Length, crown.Top), middle, inset);
            Cutouts.Glow(sketch, PaintColour.Parse("#3a5c7c"), [left, tip, right]);
            Bodies.Beam(sketch, Surfaces.Paint, Paints.White.Light, left, tip, 0.6f, 0.3f);
        }
        Bodies.Beam(sketch, Surfaces.Paint, Paints.White.Light, tip, Above(height + 7), 0.4f, 0.1f);
        Cutouts.Lamp(sketch, Paints.Red, Above(height + 7), 0.6f);
    }

    private void AddLandingPlace()
    {
        const float radius = 6.5f, height = 1.6f, paint = height + 0.05f;
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.White.Light, middle, [new(3, 0), new(radius, height - 0.3f), new(radius, height)], 16);
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Lead.Light, middle, [new(radius, height), new(0, height)], 16);
        sketch.IsSolid = false;
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Yellow.Light, middle, [new(radius - 1, paint), new(radius - 1.5f, paint)], 16);
        // The three boxes form an H: the bar reaches 1.2 metres to each side, where the posts'
        // inner edges begin (1.5 - 0.3).
        sketch.Box(Surfaces.Paint, Paints.White.Light, Above(height), new(2.4f, 0.05f, 0.6f));
        foreach (float side in (ReadOnlySpan<float>)[-1.5f, 1.5f])
            sketch.Box(Surfaces.Paint, Paints.White.Light, Above(height) + new Vector3(side, 0, 0), new(0.6f, 0.05f, 4.4f));
    }

    /// <summary>A band round the top with a line of light, and on some towers the name of a firm.</summary>
    private void AddBand()
    {
        const float height = 3.4f, front = 0.3f;
        var firm = signs[crown.Seed / 5 % Poster.Adverts];
        bool isNamed = crown.Seed / 7 % 2 == 0 && firm.HasBranches;
        for (int i = 0; i < crown.Corners.Length; i++)
        {
            var wall = crown.FrameOf(i);
            var shapes = new WallShapes(sketch, wall);
            float low = crown.Top - (isNamed ? height : 1);
            // The bands run past the corners and overlap there, so each top is a centimetre higher
            // than the last; level tops would flicker.
            shapes.Block(-front, wall.Length + front, low, crown.Top + i * 0.01f, 0, front, isNamed ? firm.Board : Paints.White);
            shapes.Glow(-front, wall.Length + front, low - 0.45f, low, front, Lights[crown.Seed / 3 % Lights.Length]);
            if (!isNamed || wall.Length < 10) continue;
            var name = new SignText(firm.Name, height * 0.65f, firm.Letters, IsNeon: true).Within(wall.Length - 1);
            name.Write(sketch, wall.At(wall.Length / 2, low + height / 2, front + 0.15f), wall.Normal);
        }
    }

    private Vector3 Above(float height) => middle + new Vector3(0, height, 0);

    /// <summary>
    /// Takes the mean of the corners, not of the area, and turns the plan's Y into the world's Z.
    /// It needs at least one corner: with none, zero divided by zero gives NaN.
    /// </summary>
    private static Vector3 MiddleOf(Building building)
    {
        var sum = Vector2.Zero;
        foreach (var corner in building.Corners) sum += corner;
        return new(sum.X / building.Corners.Length, building.Top, sum.Y / building.Corners.Length);
    }
}
