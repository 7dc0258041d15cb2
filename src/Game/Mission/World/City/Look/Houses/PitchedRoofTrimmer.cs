using System.Numerics;
using Halyard.Game.Mission.World.City.Blocks;

namespace Halyard.Game.Mission.World.City.Look.Houses;

/// <summary>Ridges, chimneys, dormers, skylights, attic windows and aerials.</summary>
internal readonly struct PitchedRoofTrimmer(Trimming house, List<RoofFace> faces)
{
    private readonly Building building = house.Building;

    public void Trim()
    {
        AddRidges();
        int chimneys = 0;
        for (int i = 0; i < building.Corners.Length; i++)
        {
            var wall = new HouseWall(building, i);
            if (wall.Rooms == 0) continue;
            if (building.Gables[i]) AddAtticWindow(wall);
            else AddSlopeWindows(wall);
            bool hasFlue = building.Gables[i] || building.StandsAlone && wall.Use != WallUse.Street;
            if (house.Style.Has(Feature.Chimneys) && hasFlue && wall.Rooms > 1 && house.Chance(chimneys == 0 ? 0.85f : 0.4f) && TryAddChimney(wall)) chimneys++;
            if (house.Style.Has(Feature.Stacks) && building.Gables[i] && wall.Rooms > 3 && house.Chance(0.3f))
                AddOnRoof(wall.Frame.At(wall.Frame.Length * 0.3f, 0, -2), isStack: true);
            if (house.Style.Has(Feature.Vents) && !building.Gables[i])
                for (int room = 1; room < wall.Rooms - 1; room += 3) AddOnRoof(wall.Frame.At(wall.MiddleOf(room), 0, -5.5f), isStack: false);
        }
    }

    private void AddOnRoof(Vector3 above, bool isStack)
    {
        if (RoofShape.HeightAt(faces, new(above.X, above.Z)) is not { } height) return;
        var things = new RoofThings(house, above with { Y = height - 0.3f }, 0);
        if (isStack) things.Stack();
        else things.Cowl();
    }

    /// <summary>Caps on every edge above the eaves. Two slopes share an edge, so each looks whether an earlier one had it.</summary>
    private void AddRidges()
    {
        const float thick = 0.17f;
        var colour = house.Style.Roof == Surfaces.Slates && !building.StandsAlone ? Paints.Zinc : building.Tint.Darker(0.85f);
        for (int k = 0; k < faces.Count; k++)
        {
            var corners = faces[k].Corners;
            for (int i = 0; i < corners.Length && !faces[k].IsGable; i++)
            {
                Vector3 from = corners[i], to = corners[(i + 1) % corners.Length];
                if (Math.Max(from.Y, to.Y) < building.Top + 0.2f || HasEdge(k, from, to)) continue;
                Bodies.Beam(house.Sketch, Surfaces.Paint, colour.Light, from, to, thick, thick);
            }
        }
    }

    private bool HasEdge(int before, Vector3 from, Vector3 to)
    {
        for (int k = 0; k < before; k++)
        {
            int ends = 0;
            foreach (var corner in faces[k].Corners)
                if (Vector3.Distance(corner, from) < 0.1f || Vector3.Distance(corner, to) < 0.1f) ends++;
            if (ends > 1) return true;
        }
        return false;
    }

    private float? HeightAt(WallFrame wall, float right, float inwards) => RoofShape.HeightAt(faces, wall.From + wall.Along * right - wall.Outwards * inwards);

    private bool TryAddChimney(HouseWall wall)
    {
        const float half = 0.7f, thick = 0.6f, potStep = 0.42f;
        var frame = wall.Frame;
        float at = frame.Length * house.Between(0.35f, 0.65f), inwards = building.Gables[wall.Index] ? 0.15f : 2;
        if (HeightAt(frame, at, inwards + thick) is not { } roof) return false;
        float top = roof + house.Between(1.2f, 1.9f);
        bool isRendered = house.Style.Roof == Surfaces.Slates && !house.Style.Has(Feature.Porch);
        house.Sketch.IsSolid = true;
        var foot = frame.At(at, roof - 1, -inwards - thick / 2);
        house.Sketch.Box(isRendered ? house.Style.Plain : Surfaces.Brick, (isRendered ? building.Wall : Paints.Brick).Light, foot, new(2 * half, top - foot.Y, thick), frame.Turn);
        house.Sketch.IsSolid = false;
        new WallShapes(house.Sketch, frame).Block(at - half - 0.08f, at + half + 0.08f, top - 0.16f, top + 0.02f, -inwards - thick - 0.08f, 0.08f - inwards, Paints.Stone);
        for (int i = -1; i <= 1; i++)
        {
            float tall = house.Between(0.3f, 0.65f);
            var pot = frame.At(at + i * potStep, top, -inwards - thick / 2);
            Bodies.Lathe(house.Sketch, Surfaces.Paint, Paints.Clay.Light, pot, [new(0.15f, 0), new(0.11f, tall)], 6);
            Bodies.Lathe(house.Sketch, Surfaces.Paint, Paints.Iron.Light, pot, [new(0.11f, tall), new(0, tall)], 6);
        }
        if (house.Chance(0.35f)) new RoofThings(house, frame.At(at + half + 0.05f, top - 0.8f, -inwards - thick / 2), house.Between(0, 360)).Aerial();
        return true;
    }

    private void AddAtticWindow(HouseWall wall)
    {
        const float half = 0.42f, height = 1.05f;
        float middle = wall.Frame.Length / 2, low = building.Top + 0.55f;
        bool fits = HeightAt(wall.Frame, middle - half, 0.1f) > low + height + 0.3f && HeightAt(wall.Frame, middle + half, 0.1f) > low + height + 0.3f;
        if (!fits || wall.Use == WallUse.Party && wall.HiddenUpTo >= building.Top) return;
        var frame = wall.Frame;
        new WallShapes(house.Sketch, frame).Panel(middle - half - 0.1f, middle + half + 0.1f, low - 0.1f, low + height + 0.1f, 0.03f, house.Style.Trim);
        AddWindow(wall, 0, frame.At(middle - half, low, WallShapes.Proud), frame.At(middle + half, low, WallShapes.Proud), new(0, height, 0));
    }

    /// <summary>Dormers towards the street, skylights here and there.</summary>
    private void AddSlopeWindows(HouseWall wall)
    {
        bool hasDormers = house.Style.Has(Feature.Dormers) && (wall.Use == WallUse.Street || house.Chance(0.4f));
        bool hasPediment = wall.Use == WallUse.Street && house.Style.Has(Feature.Portico);
        for (int room = 0; room < wall.Rooms && !hasPediment; room++)
        {
            if (hasDormers && (room + wall.Rooms) % 2 == 0 && TryAddDormer(wall, room)) continue;
            if (house.Style.Roof != Surfaces.Thatch && house.Chance(0.3f)) AddSkylight(wall, room);
        }
    }

    /// <summary>Whether this wall's own slope is the roof over a stretch of it, so many metres in.</summary>
    private bool IsOnSlope(WallFrame wall, float left, float right, float inwards)
    {
        float height = building.Top + inwards * RoofShape.Pitch;
        return HeightAt(wall, left, inwards) is { } one && HeightAt(wall, right, inwards) is { } other && Math.Abs(one - height) + Math.Abs(other - height) < 0.25f;
    }

    private bool TryAddDormer(HouseWall wall, int room)
    {
        const float half = 0.7f, from = 0.6f, height = 1.35f, rise = 0.5f, eaves = 0.14f;
        var (frame, sketch) = (wall.Frame, house.Sketch);
        float middle = wall.MiddleOf(room), low = building.Top + from * RoofShape.Pitch, high = low + height;
        float back = from + height / RoofShape.Pitch, ridgeBack = back + rise / RoofShape.Pitch;
        if (!IsOnSlope(frame, middle - half, middle + half, back) || !(HeightAt(frame, middle, ridgeBack) > high + rise - 0.2f)) return false;
        var trim = house.Style.Trim.Light;
        sketch.IsSolid = true;
        sketch.Plate(Surfaces.Paint, trim,
            [frame.At(middle - half, low, -from), frame.At(middle - half, high, -from), frame.At(middle, high + rise, -from), frame.At(middle + half, high, -from), frame.At(middle + half, low, -from)],
            frame.Normal);
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            float cheek = middle + side * half, edge = cheek + side * eaves, edgeHeight = high - eaves * rise / half;
            var outwards = new Vector3(frame.Along.X, 0, frame.Along.Y) * side;
            sketch.Plate(Surfaces.Paint, trim, [frame.At(cheek, low, -from), frame.At(cheek, high, -from), frame.At(cheek, high, -back)], outwards);
            sketch.Plate(house.Style.Roof, building.Tint.Darker(0.92f).Light,
                [frame.At(edge, edgeHeight, eaves - from), frame.At(middle, high + rise, eaves - from), frame.At(middle, high + rise, -ridgeBack), frame.At(edge, edgeHeight, eaves - back)],
                Vector3.UnitY);
        }
        sketch.IsSolid = false;
        AddWindow(wall, room, frame.At(middle - half + 0.16f, low + 0.16f, 0.03f - from), frame.At(middle + half - 0.16f, low + 0.16f, 0.03f - from), new(0, height - 0.2f, 0));
        return true;
    }

    private void AddSkylight(HouseWall wall, int room)
    {
        const float run = 1.15f, lift = 0.08f;
        var frame = wall.Frame;
        float half = house.Style.Has(Feature.Vents) ? 1.1f : 0.45f, middle = wall.MiddleOf(room), from = house.Between(1.2f, 2);
        if (!IsOnSlope(frame, middle - half, middle + half, from + run)) return;
        float low = building.Top + from * RoofShape.Pitch + lift;
        Vector3 left = frame.At(middle - half, low, -from), right = frame.At(middle + half, low, -from), up = new Vector3(0, run * RoofShape.Pitch, 0) - frame.Normal * run;
        AddWindow(wall, room, left, right, up);
        ReadOnlySpan<Vector3> rim = [left, right, right + up, left + up];
        for (int i = 0; i < rim.Length; i++) Bodies.Beam(house.Sketch, Surfaces.Paint, Paints.Lead.Light, rim[i], rim[(i + 1) % rim.Length], 0.1f, 0.1f);
    }

    /// <summary>One of the front's own windows, cut out of its picture.</summary>
    private void AddWindow(HouseWall wall, int room, Vector3 left, Vector3 right, Vector3 up)
    {
        const int storey = 3;
        var window = house.Style.Windows[0];
        float column = room * HouseWall.Columns + 3;
        var lowLeft = wall.InPicture(column + window.Left / BuildingModeller.Room, storey + window.Low / Building.Storey);
        var upRight = wall.InPicture(column + (window.Left + window.Width) / BuildingModeller.Room, storey + (window.Low + window.Height) / Building.Storey);
        house.Sketch.Face(building.Facade, building.Wall.Light, [left, left + up, right + up, right], [lowLeft, new(lowLeft.X, upRight.Y), upRight, new(upRight.X, lowLeft.Y)]);
    }
}
