using System.Numerics;
using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>Models the windows above one wall: in its gable, or dormers and skylights on its slope. Each takes its texture from the front.</summary>
internal readonly struct RoofWindows(Trimming house, HouseWall wall, List<RoofFace> faces)
{
    private const float Pitch = RoofShape.Pitch;

    private readonly WallShapes shapes = new(house.Sketch, wall.Frame);
    private readonly Building building = wall.Building;
    private readonly FrontStyle style = wall.Style;

    public void Add()
    {
        if (building.Gables[wall.Index]) AddAtticWindow();
        else if (wall.Use != WallUse.Street || !style.Has(Feature.Portico)) AddToSlope();
    }

    private void AddAtticWindow()
    {
        const float half = 0.42f, height = 1.05f, rim = 0.1f, headroom = 0.3f;
        float left = wall.Frame.Length / 2 - half, right = left + 2 * half, low = building.Top + 0.55f, high = low + height;
        bool fits = RoofAt(left, rim) > high + headroom && RoofAt(right, rim) > high + headroom;
        if (!fits || wall.HiddenUpTo >= building.Top) return;
        shapes.Panel(left - rim, right + rim, low - rim, high + rim, WallShapes.Proud / 2, style.Trim);
        AddPane(0, new(left, low, WallShapes.Proud), 2 * half, WallShapes.Up * height);
    }

    private void AddToSlope()
    {
        bool hasDormers = style.Has(Feature.Dormers) && (wall.Use == WallUse.Street || house.Chance(0.4f));
        for (int room = 0; room < wall.Rooms; room++)
        {
            if (hasDormers && (room + wall.Rooms) % 2 == 0 && TryAddDormer(room)) continue;
            if (style.Roof != Surfaces.Thatch && house.Chance(0.3f)) AddSkylight(room);
        }
    }

    private bool TryAddDormer(int room)
    {
        const float half = 0.7f, front = 0.6f, height = 1.35f, rise = 0.5f, eaves = 0.14f, rim = 0.16f;
        const float back = front + height / Pitch, ridgeBack = back + rise / Pitch;
        float middle = wall.MiddleOf(room), left = middle - half, right = middle + half, low = building.Top + front * Pitch, high = low + height;
        if (!IsOnSlope(left, back) || !IsOnSlope(right, back) || !IsOnSlope(middle, ridgeBack)) return false;
        var peak = new Vector3(middle, high + rise, -front);
        house.Sketch.IsSolid = true;
        shapes.Face(style.Trim, WallShapes.Out,
            [new(left, low, -front), new(left, high, -front), peak, new(right, high, -front), new(right, low, -front)]);
        foreach (float side in (ReadOnlySpan<float>)[-1, 1])
        {
            float cheek = middle + side * half;
            var edge = new Vector3(cheek + side * eaves, high - eaves * rise / half, eaves - front);
            ReadOnlySpan<Vector3> triangle = [new(cheek, low, -front), new(cheek, high, -front), new(cheek, high, -back)];
            shapes.Face(building.Tint.Darker(0.85f), WallShapes.Across * side, triangle, style.Roof);
            shapes.Face(building.Tint.Darker(0.92f), WallShapes.Up,
                [edge, peak with { Z = edge.Z }, peak with { Z = -ridgeBack }, edge with { Z = eaves - back }], style.Roof);
        }
        house.Sketch.IsSolid = false;
        AddPane(room, new(left + rim, low + rim, WallShapes.Proud / 2 - front), 2 * (half - rim), WallShapes.Up * (height - rim));
        return true;
    }

    private void AddSkylight(int room)
    {
        const float run = 1.15f, lift = 0.08f, rim = 0.1f;
        float width = style.Has(Feature.Vents) ? 2.2f : 0.9f, left = wall.MiddleOf(room) - width / 2, inwards = house.Between(1.2f, 2);
        if (!IsOnSlope(left, inwards + run) || !IsOnSlope(left + width, inwards + run)) return;
        Vector3 corner = new(left, building.Top + inwards * Pitch + lift, -inwards), across = new(width, 0, 0), up = new(0, run * Pitch, -run);
        house.Sketch.IsSolid = true;
        AddPane(room, corner, width, up);
        house.Sketch.IsSolid = false;
        ReadOnlySpan<Vector3> corners = [corner, corner + across, corner + across + up, corner + up];
        for (int i = 0; i < corners.Length; i++) shapes.Bar(corners[i], corners[(i + 1) % corners.Length], rim, Paints.Lead);
    }

    private void AddPane(int room, Vector3 corner, float width, Vector3 up)
    {
        // The last room of the top storey has an ordinary window in every picture.
        var cell = new Vector2((room + 1) * HouseWall.Columns - 1, 3);
        var window = style.Windows[0];
        var from = cell + new Vector2(window.Left, window.Low) / BuildingModeller.Room;
        var to = from + new Vector2(window.Width, window.Height) / BuildingModeller.Room;
        var other = corner + WallShapes.Across * width;
        house.Sketch.Face(building.Facade, building.Wall.Light,
            [shapes.InWorld(corner), shapes.InWorld(corner + up), shapes.InWorld(other + up), shapes.InWorld(other)],
            [wall.InPicture(from.X, from.Y), wall.InPicture(from.X, to.Y), wall.InPicture(to.X, to.Y), wall.InPicture(to.X, from.Y)]);
    }

    private float? RoofAt(float right, float inwards) => RoofShape.HeightAt(faces, wall.Frame.At(right, 0, -inwards));

    /// <summary>Whether the roof there is this wall's own slope, and not a hip, a valley or the flat top.</summary>
    private bool IsOnSlope(float right, float inwards)
        => RoofAt(right, inwards) is { } height && Math.Abs(height - building.Top - inwards * Pitch) < 0.15f;
}
