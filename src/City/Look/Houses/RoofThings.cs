using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Models equipment on roofs. Each thing stands at one foot, turned to the right by some degrees.</summary>
internal readonly struct RoofThings(Trimming house, Vector3 foot, float turn)
{
    private static readonly PaintColour[] Cloths = [Paints.SeaBlue, Paints.Red, Paints.Yellow, Paints.White];

    private readonly MeshSketch sketch = house.Sketch;

    /// <summary>A wall frame through the foot: measured from it, the thing's front faces outwards.</summary>
    private readonly WallFrame frame = FrameAt(foot, turn);

    private WallShapes Shapes => new(sketch, frame);

    public void StairHead()
    {
        const float half = 1.3f, front = 1.6f, height = 2.5f;
        sketch.IsSolid = true;
        sketch.Box(house.Style.Plain, house.Building.Wall.Light, foot, new(2 * half, height, 2 * front), turn);
        Shapes.Block(-half - 0.15f, half + 0.15f, foot.Y + height, foot.Y + height + 0.14f, -front - 0.15f, front + 0.35f, Paints.Lead);
        sketch.IsSolid = false;
        Shapes.Panel(-0.5f, 0.5f, foot.Y, foot.Y + 2.05f, front + 0.04f, Paints.ShipGreen);
        Shapes.Block(0.32f, 0.4f, foot.Y + 0.95f, foot.Y + 1.1f, front, front + 0.1f, Paints.Zinc);
        Shapes.Lantern(new(0, foot.Y + 2.28f, front + 0.12f), 0.13f);
    }

    public void WaterTank()
    {
        const float legs = 2.1f, top = 4.5f;
        sketch.IsSolid = true;
        for (int i = 0; i < 4; i++)
        {
            Vector3 corner = new(i % 2 * 2 - 1, 0, i / 2 * 2 - 1), next = new(-corner.Z, 0, corner.X);
            Shapes.Bar(corner * 0.95f + Up(0), corner * 0.85f + Up(legs), 0.16f, Paints.Iron);
            Shapes.Bar(corner * 0.95f + Up(0.2f), next * 0.85f + Up(legs), 0.05f, Paints.Iron);
        }
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Wood.Light, foot, [new(0, legs), new(1.35f, legs), new(1.3f, top)], 10);
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Lead.Light, foot, [new(1.48f, top - 0.05f), new(0, top + 0.8f)], 10);
        sketch.IsSolid = false;
        for (float hoop = legs + 0.3f; hoop < top; hoop += 0.85f)
            Bodies.Lathe(sketch, Surfaces.Paint, Paints.Iron.Light, foot, [new(1.38f, hoop), new(1.38f, hoop + 0.08f)], 10);
    }

    /// <summary>An air conditioner with fans on top and slats in front.</summary>
    public void Machine()
    {
        const float front = 0.55f;
        int fans = house.Random.Next(1, 3);
        float half = fans * 0.55f, height = house.Between(0.8f, 1.3f);
        sketch.IsSolid = true;
        sketch.Box(Surfaces.Paint, Paints.Zinc.Light, foot, new(2 * half, height, 2 * front), turn);
        sketch.IsSolid = false;
        for (int i = 0; i < fans; i++)
        {
            var middle = frame.At((2 * i + 1) * 0.55f - half, foot.Y + height);
            Bodies.Lathe(sketch, Surfaces.Paint, Paints.White.Light, middle, [new(0.46f, 0), new(0.44f, 0.1f)], 10);
            Bodies.Lathe(sketch, Surfaces.Paint, Paints.Iron.Light, middle, [new(0.44f, 0.1f), new(0, 0.04f)], 10);
        }
        for (float slat = 0.2f; slat < height - 0.15f; slat += 0.14f)
            Shapes.Panel(0.12f - half, half - 0.12f, foot.Y + slat, foot.Y + slat + 0.07f, front + 0.01f, Paints.Iron);
    }

    public void ChimneyPot()
    {
        float height = house.Between(0.3f, 0.65f);
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Clay.Light, foot, [new(0.15f, 0), new(0.11f, height)], 5);
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Iron.Light, foot, [new(0.11f, height), new(0, height)], 5);
    }

    /// <summary>A vent pipe with a cowl.</summary>
    public void Cowl()
    {
        sketch.IsSolid = true;
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Zinc.Light, foot, [new(0.26f, 0), new(0.26f, 1), new(0.5f, 1), new(0, 1.35f)], 6);
        sketch.IsSolid = false;
    }

    /// <summary>A factory's chimney, black at its mouth.</summary>
    public void Stack()
    {
        float height = house.Between(8, 15);
        sketch.IsSolid = true;
        Bodies.Lathe(sketch, Surfaces.Brick, house.Building.Wall.Light, foot, [new(1.1f, -1), new(0.7f, height - 1.2f)], 8);
        ReadOnlySpan<Vector2> mouth = [new(0.7f, height - 1.2f), new(0.9f, height - 0.8f), new(0.75f, height), new(0, height)];
        Bodies.Lathe(sketch, Surfaces.Paint, Paints.Iron.Light, foot, mouth, 8);
        sketch.IsSolid = false;
    }

    /// <summary>A low glass roof over the stairs, lit from below at night.</summary>
    public void Lantern()
    {
        const float half = 1.3f, front = 0.8f, kerb = 0.3f, ridge = 0.8f;
        var glass = PaintColour.Parse("#46586a");
        sketch.IsSolid = true;
        sketch.Box(Surfaces.Paint, Paints.White.Light, foot, new(2 * half, kerb, 2 * front), turn);
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            Vector3 eaves = Up(kerb) + WallShapes.Out * (side * front), top = Up(ridge), end = WallShapes.Across * (side * half);
            Cutouts.Glow(sketch, glass,
                [Shapes.InWorld(eaves - end), Shapes.InWorld(top - end), Shapes.InWorld(top + end), Shapes.InWorld(eaves + end)]);
            Shapes.Face(Paints.White, end, [eaves + end, top + end, eaves with { Z = -eaves.Z } + end]);
            for (float share = -1; share <= 1; share += 0.5f) Shapes.Bar(eaves + end * share, top + end * share, 0.06f, Paints.White);
        }
        sketch.IsSolid = false;
    }

    public void Aerial()
    {
        const float height = 2.8f, thick = 0.03f;
        Shapes.Bar(Up(0), Up(height), 1.5f * thick, Paints.Lead);
        Shapes.Bar(Up(height - 0.1f) - Vector3.UnitZ * 0.6f, Up(height - 0.1f) + Vector3.UnitZ * 0.6f, thick, Paints.Lead);
        for (int i = 0; i < 4; i++)
        {
            Vector3 middle = Up(height - 0.1f) + Vector3.UnitZ * (i * 0.36f - 0.55f), arm = Vector3.UnitX * (0.42f - i * 0.07f);
            Shapes.Bar(middle - arm, middle + arm, thick, Paints.Lead);
        }
    }

    /// <summary>Two sun beds under a parasol.</summary>
    public void SunBeds()
    {
        const int gores = 8;
        var cloth = house.Pick(Cloths);
        var tip = foot + new Vector3(0, 2.7f, 0);
        Shapes.Bar(Up(0), Up(2.7f), 0.05f, Paints.White);
        sketch.IsSolid = true;
        for (int i = 0; i < gores; i++)
        {
            ReadOnlySpan<Vector3> gore = [tip, Rim(foot, i), Rim(foot, i + 1)];
            sketch.Plate(Surfaces.Paint, (i % 2 == 0 ? cloth : Paints.White).Light, gore, Vector3.UnitY);
            sketch.Plate(Surfaces.Paint, (i % 2 == 0 ? cloth : Paints.White).Light, gore, -Vector3.UnitY);
        }
        foreach (float left in (ReadOnlySpan<float>)[-1.1f, 0.45f])
        {
            Shapes.Block(left, left + 0.65f, foot.Y, foot.Y + 0.3f, -0.9f, 1, Paints.Wood);
            Shapes.Block(left + 0.04f, left + 0.61f, foot.Y + 0.3f, foot.Y + 0.37f, -0.5f, 0.96f, cloth);
            Shapes.Block(left + 0.04f, left + 0.61f, foot.Y + 0.3f, foot.Y + 0.46f, -0.86f, -0.5f, Paints.White);
        }
        sketch.IsSolid = false;

        static Vector3 Rim(Vector3 foot, int gore)
        {
            var (sin, cos) = MathF.SinCos(gore * MathF.Tau / gores);
            return foot + new Vector3(cos * 1.5f, 2.25f, sin * 1.5f);
        }
    }

    /// <summary>A tub with a clipped hedge in it.</summary>
    public void Planter()
    {
        sketch.IsSolid = true;
        sketch.Box(Surfaces.Paint, Paints.White.Light, foot, new(2.6f, 0.5f, 0.9f), turn);
        sketch.Box(Surfaces.Grass, Paints.Leaf.Light, foot + new Vector3(0, 0.5f, 0), new(2.4f, 0.5f, 0.7f), turn);
        sketch.IsSolid = false;
    }

    public void WashingLine()
    {
        const float half = 1.9f, height = 1.9f;
        Shapes.Bar(Up(0) - Vector3.UnitX * half, Up(height) - Vector3.UnitX * half, 0.06f, Paints.Lead);
        Shapes.Bar(Up(0) + Vector3.UnitX * half, Up(height) + Vector3.UnitX * half, 0.06f, Paints.Lead);
        Shapes.Bar(Up(height) - Vector3.UnitX * half, Up(height) + Vector3.UnitX * half, 0.02f, Paints.White);
        for (float left = 0.2f - half; left < half - 0.8f; left += 0.9f)
        {
            float wide = house.Between(0.4f, 0.8f), hem = foot.Y + height - house.Between(0.5f, 1);
            Shapes.Block(left, left + wide, hem, foot.Y + height, -0.01f, 0.01f, house.Pick(Cloths));
        }
    }

    /// <summary>A billboard on an iron frame, with a walkway before it.</summary>
    public void Billboard(float width)
    {
        const float legs = 1.9f;
        var poster = Poster.Advert(house.Random.Next(Poster.Adverts));
        float half = width / 2, low = foot.Y + legs, high = low + poster.HeightAt(width);
        sketch.IsSolid = true;
        Shapes.Block(-half - 0.1f, half + 0.1f, low - 0.1f, high + 0.1f, -0.2f, 0.01f, Paints.Lead);
        Shapes.Block(-half, half, low - 0.2f, low - 0.1f, -0.2f, 0.7f, Paints.Iron);
        AddTrestles(half, high - foot.Y);
        sketch.IsSolid = false;
        poster.Hang(sketch, frame.At(0, (low + high) / 2, WallShapes.Proud), frame.Normal, width);
    }

    /// <summary>Neon letters on two rails, through which whoever stands behind them is seen.</summary>
    public void Name(SignText text)
    {
        const float legs = 1.1f;
        float half = text.Width / 2;
        sketch.IsSolid = true;
        AddTrestles(half, legs + text.Height);
        foreach (float rail in (ReadOnlySpan<float>)[legs + 0.1f, legs + text.Height - 0.1f])
            Shapes.Bar(Up(rail) + new Vector3(-half, 0, -0.1f), Up(rail) + new Vector3(half, 0, -0.1f), 0.08f, Paints.Iron);
        sketch.IsSolid = false;
        (text with { HasBack = true }).Write(house.Cloth, frame.At(0, foot.Y + legs + text.Height / 2), frame.Normal);
    }

    private void AddTrestles(float half, float height)
    {
        for (int i = -1; i <= 1; i++)
        {
            var place = new Vector3(i * (half - 0.5f), 0, -0.26f);
            Shapes.Bar(place + Up(0), place + Up(height), 0.12f, Paints.Iron);
            Shapes.Bar(place + Up(0) - Vector3.UnitZ * 1.4f, place + Up(height * 0.8f), 0.09f, Paints.Iron);
        }
    }

    private Vector3 Up(float height) => new(0, foot.Y + height, 0);

    private static WallFrame FrameAt(Vector3 foot, float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
        return new(new(foot.X, foot.Z), new(foot.X - cos, foot.Z + sin));
    }
}
