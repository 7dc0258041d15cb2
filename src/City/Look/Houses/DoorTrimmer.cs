using System.Numerics;
using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>Models the entrance of a house: steps and a lamp, and by its style a canopy, a porch or a portico.</summary>
internal readonly struct DoorTrimmer(Trimming house, HouseWall wall)
{
    private const float Riser = 0.17f, Tread = 0.26f;

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame);

    /// <summary>Takes posts and roofs, which would fill half the picture of a camera that comes between them.</summary>
    private readonly WallShapes cloth = new(house.Cloth, wall.Frame);

    private readonly Building building = wall.Building;

    public void Trim(Frontage frontage)
    {
        float middle = wall.MiddleOf(frontage.Door), floor = frontage.Floor;
        bool isFront = wall.Use == WallUse.Street;
        if (wall.HasDoorLamps) AddLamp(wall.DoorLampOf(frontage));
        if (wall.Style.Has(Feature.BarnDoor)) AddBarnDoor(middle, floor);
        // Doorsteps stand on the pavement, and nobody wants to trip over them.
        bool hasPorch = isFront && wall.Style.Has(Feature.Porch | Feature.Portico);
        if (!hasPorch) AddSteps(middle, floor);
        house.Sketch.IsSolid = house.Cloth.IsSolid = true;
        if (hasPorch && wall.Style.Has(Feature.Porch)) AddPorch(middle, floor);
        else if (hasPorch) AddPortico(middle, floor);
        house.AddsLedges = true;
        if (wall.Style.Has(Feature.DoorCanopy)) cloth.Block(middle - 1.4f, middle + 1.4f, floor + 3.15f, floor + 3.35f, 0, 1.3f, building.Tint);
        house.AddsLedges = house.Sketch.IsSolid = false;
    }

    private void AddSteps(float middle, float floor)
    {
        const float half = 0.85f;
        float lowest = MathF.Min(wall.PavementAt(middle - half), wall.PavementAt(middle + half));
        int steps = Math.Max(1, (int)MathF.Round((floor - wall.PavementAt(middle)) / Riser));
        for (int i = 0; i < steps; i++)
            shapes.Block(middle - half, middle + half, lowest - 0.2f, floor - i * Riser, i * Tread, (i + 1) * Tread, Paints.Stone);
    }

    /// <summary>
    /// Steps from a terrace before the door down to the garden path. They are higher where the house stands on a bank, and lie in the ground where the garden
    /// does not fall towards the street.
    /// </summary>
    /// <param name="openHalf">
    /// Half the width of a terrace that is open all along its front. So wide are its upper steps, for people who come from beside the path.
    /// </param>
    private void AddTerraceSteps(float middle, float terrace, float front, float openHalf = 0)
    {
        const int steps = 11, wideSteps = 2;
        const float pathHalf = 1, tread = 0.22f, lowRiser = 0.2f, highRiser = 0.27f;
        float riser = Math.Clamp((terrace - building.Bottom) / steps, lowRiser, highRiser);
        for (int i = 1; i <= steps; i++)
        {
            float half = i <= wideSteps ? Math.Max(openHalf, pathHalf) : pathHalf;
            shapes.Block(middle - half, middle + half, building.Bottom - 1, terrace - i * riser, front, front + i * tread, Paints.Stone);
        }
    }

    /// <summary>A lantern on a bracket.</summary>
    private void AddLamp(Vector2 at)
    {
        const float size = 0.19f, away = 0.26f, thick = 0.03f;
        var tip = new Vector3(at.X, at.Y + size, away);
        shapes.Bar(tip with { Z = 0 }, tip + WallShapes.Out * thick, thick, Paints.Iron);
        shapes.Bar(tip with { Y = at.Y - 0.05f, Z = 0 }, tip with { Z = away * 0.6f }, thick, Paints.Iron);
        shapes.Lantern(tip - WallShapes.Up * size, size);
    }

    /// <summary>The door of a barn: two leaves of boards below the rail on which they slide, each with a white frame and a brace.</summary>
    private void AddBarnDoor(float middle, float floor)
    {
        const float gap = 0.02f, leaf = 0.09f, frame = 0.14f, front = 0.14f;
        float half = wall.BarnDoor.X / 2, low = floor + 0.04f, high = floor + wall.BarnDoor.Y;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            float left = middle + (side < 0 ? -half : gap), right = middle + (side < 0 ? -gap : half);
            shapes.Block(left, right, low, high, 0, leaf, building.Wall.Darker(0.72f), Surfaces.Planks);
            shapes.Block(left, left + frame, low, high, 0, front, Paints.White);
            shapes.Block(right - frame, right, low, high, 0, front, Paints.White);
            foreach (float rail in (ReadOnlySpan<float>)[low, (low + high - frame) / 2, high - frame])
                shapes.Block(left + frame, right - frame, rail, rail + frame, 0, front - 0.01f, Paints.White);
            // The braces lead from the hanging side down to the middle, as on any door that should not sag.
            var (outer, inner) = side < 0 ? (left + frame, right - frame) : (right - frame, left + frame);
            shapes.Bar(new(outer, high - frame, leaf), new(inner, (low + high) / 2, leaf), 0.8f * frame, Paints.White);
            shapes.Bar(new(outer, (low + high) / 2, leaf), new(inner, low + frame, leaf), 0.8f * frame, Paints.White);
            shapes.Block(middle + side * 0.19f - 0.02f, middle + side * 0.19f + 0.02f, floor + 0.95f, floor + 1.25f, 0, front + 0.05f, Paints.Iron);
        }
        shapes.Block(middle - half, middle + half, high, high + 0.1f, 0, front + 0.06f, Paints.Iron);
    }

    /// <summary>A wooden porch under a roof of its own: before the door only, or along the whole front.</summary>
    private void AddPorch(float middle, float floor)
    {
        const float front = 2, eaves = 2.8f, post = 0.08f, gate = 0.8f;
        bool isVeranda = house.Chance(0.5f);
        float left = isVeranda ? 0.1f : middle - 1.6f, right = isVeranda ? wall.Frame.Length - 0.1f : middle + 1.6f;
        shapes.Block(left, right, building.Bottom - 0.5f, floor, 0, front, Paints.Cream);
        AddTerraceSteps(middle, floor, front);
        foreach (float at in (ReadOnlySpan<float>)[left + post, middle - gate, middle + gate, right - post])
            cloth.Block(at - post, at + post, floor, floor + eaves, front - 2 * post, front, Paints.White);
        AddSolidRailing(left + post, 0, left + post, front - post, floor, false);
        AddSolidRailing(left + post, front - post, middle - gate, front - post, floor, false);
        AddSolidRailing(middle + gate, front - post, right - post, front - post, floor, false);
        AddSolidRailing(right - post, front - post, right - post, 0, floor, false);
        house.AddsLedges = true;
        cloth.Block(left, right, floor + eaves, floor + eaves + 0.2f, 0, front, Paints.White);
        if (isVeranda) AddLeanTo(left - 0.2f, right + 0.2f, floor + eaves + 0.2f, front + 0.25f);
        else AddPediment(cloth, left - 0.2f, right + 0.2f, floor + eaves + 0.2f, front + 0.2f, 0.95f);
    }

    /// <summary>A portico of four columns: as high as the house under a pediment, or one storey high under a balcony. Lanterns hang between them.</summary>
    private void AddPortico(float middle, float floor)
    {
        const float half = 3, front = 2.5f, beam = 0.55f;
        bool isGiant = house.Chance(0.55f);
        float top = isGiant ? building.Top : wall.FloorOf(1), shaft = top - beam - floor;
        shapes.Block(middle - half - 0.3f, middle + half + 0.3f, building.Bottom - 1, floor - 0.08f, 0, front + 0.35f, Paints.Stone);
        AddTerraceSteps(middle, floor - 0.08f, front + 0.35f, half + 0.3f);
        shapes.Block(middle - half, middle + half, floor - 0.08f, floor, 0, front, Paints.White);
        shapes.Block(middle - half, middle + half, top - beam, top, 0, front, Paints.White);
        ReadOnlySpan<Vector2> column = [new(0.36f, 0), new(0.36f, 0.2f), new(0.27f, 0.3f), new(0.22f, shaft - 0.3f), new(0.36f, shaft)];
        foreach (float at in (ReadOnlySpan<float>)[-2.6f, -1.2f, 1.2f, 2.6f])
            Bodies.Lathe(house.Cloth, Surfaces.Paint, Paints.White.Light, wall.Frame.At(middle + at, floor, front - 0.4f), column, 8);
        foreach (float at in (ReadOnlySpan<float>)[-1.9f, 1.9f])
        {
            const float high = 2.9f, size = 0.24f;
            cloth.Bar(new(middle + at, floor + high, front - 0.4f), new(middle + at, top - beam, front - 0.4f), 0.03f, Paints.Iron);
            cloth.Lantern(new(middle + at, floor + high, front - 0.4f), size);
        }
        if (isGiant)
        {
            AddPediment(shapes, middle - half - 0.3f, middle + half + 0.3f, top, front + 0.3f, 1.6f);
            return;
        }
        float left = middle - half + 0.1f, right = middle + half - 0.1f;
        AddSolidRailing(left, 0, left, front - 0.1f, top, true);
        AddSolidRailing(left, front - 0.1f, right, front - 0.1f, top, true);
        AddSolidRailing(right, front - 0.1f, right, 0, top, true);
    }

    private void AddSolidRailing(float fromRight, float fromOut, float toRight, float toOut, float floor, bool isStone)
        => Cutouts.Railing(house.Sketch, wall.Frame.At(fromRight, floor, fromOut), wall.Frame.At(toRight, floor, toOut), Paints.White, isStone);

    private void AddLeanTo(float left, float right, float low, float front)
    {
        const float eaves = 0.2f;
        float high = low + 0.8f;
        ReadOnlySpan<Vector3> slope = [new(left, low, front), new(left, high, 0), new(right, high, 0), new(right, low, front)];
        cloth.Face(building.Tint, WallShapes.Up, slope, wall.Style.Roof);
        cloth.Face(Paints.White, -WallShapes.Up, slope);
        cloth.Face(Paints.White, -WallShapes.Across, [new(left + eaves, low, 0), new(left + eaves, high, 0), new(left + eaves, low, front)]);
        cloth.Face(Paints.White, WallShapes.Across, [new(right - eaves, low, 0), new(right - eaves, high, 0), new(right - eaves, low, front)]);
    }

    /// <summary>A small roof with its gable to the street, which runs on into the house's own.</summary>
    private void AddPediment(in WallShapes shapes, float left, float right, float low, float front, float rise)
    {
        float back = -rise / RoofShape.Pitch, gable = front - 0.15f;
        var peak = new Vector3((left + right) / 2, low + rise, front);
        shapes.Face(building.Wall, WallShapes.Out, [new(left, low, gable), peak with { Z = gable }, new(right, low, gable)]);
        shapes.Block(left, right, low - 0.06f, low + 0.04f, 0, front, Paints.White);
        foreach (float side in (ReadOnlySpan<float>)[left, right])
        {
            shapes.Face(building.Tint, WallShapes.Up, [new(side, low, front), peak, peak with { Z = back }, new(side, low, back)], wall.Style.Roof);
            shapes.Bar(new(side, low, front), peak, 0.16f, Paints.White);
        }
    }
}
