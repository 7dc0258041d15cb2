/*
 * Decides by arithmetic whether a point near a house front falls on glass. The constructor stores
 * a bounding circle for each building that has fronts. IsAt uses circle and height to pass over
 * distant houses, then hands the walls to IsPane one by one until a pane is found. IsPane turns
 * the point into a room, a storey and a place in that room, and compares it with the shop front or
 * the style's windows.
 */
using System.Numerics;
using Halyard.City.Blocks;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Houses;

/// <summary>Tells whether a point of a house front lies on a window pane. Panes are part of the wall's texture, so its collider does not know them.</summary>
public sealed class WindowPanes : Component
{
    /// <summary>Metres that a point may lie before or behind the wall.</summary>
    private const float Skin = 0.2f;

    /// <summary>Metres above a shop's floor between which its front is glass.</summary>
    private const float ShopSill = 0.5f, ShopLintel = 2.7f;

    private readonly (Building Building, Vector2 Middle, float Radius)[] houses;

    public WindowPanes(IEnumerable<Building> buildings)
        => houses = [.. buildings.Where(building => building.HasFronts).Select(building =>
        {
            var middle = building.Corners.Aggregate((sum, corner) => sum + corner) / building.Corners.Length;
            // Skin widens the circle, so a point slightly in front of a corner still reaches the
            // wall test.
            return (building, middle, building.Corners.Max(corner => Vector2.Distance(corner, middle)) + Skin);
        })];

    public bool IsAt(Vector3 point)
    {
        var place = new Vector2(point.X, point.Z);
        foreach (var (building, middle, radius) in houses)
        {
            if (Vector2.DistanceSquared(place, middle) > radius * radius || point.Y < building.Floor || point.Y > building.Top) continue;
            for (int i = 0; i < building.Corners.Length; i++)
                if (IsPane(new(building, i), place, point.Y)) return true;
        }
        return false;
    }

    private static bool IsPane(in HouseWall wall, Vector2 place, float height)
    {
        if (wall.Rooms == 0 || wall.BearsPicture) return false;
        var way = place - wall.Frame.From;
        float right = Vector2.Dot(way, wall.Frame.Along);
        if (right <= 0 || right >= wall.Frame.Length || MathF.Abs(Vector2.Dot(way, wall.Frame.Outwards)) > Skin) return false;

        // The cast rounds down: with rooms 4 m wide, 9 m along the wall is room 2. The storey
        // stops at the topmost one, so points above its floor stay in it.
        int room = (int)(right / wall.RoomWidth), storey = 0;
        while (height >= wall.FloorOf(storey + 1) && storey < wall.Storeys - 1) storey++;
        if (storey < wall.FirstFreeStorey) return false;
        if (storey == 0 && !wall.Building.IsUpperPart)
        {
            // A shop is asked first, so its door column counts as glass too.
            if (FrontageOf(wall, room) is { IsShop: true } shop) return height - shop.Floor is > ShopSill and < ShopLintel;
            if (wall.ColumnOf(room) == HouseWall.DoorColumn) return false;
        }
        // Style windows are measured in a room of standard width. Scaling maps the middle of a
        // stretched room to the middle of the standard one.
        float left = (right - room * wall.RoomWidth) * BuildingModeller.Room / wall.RoomWidth, up = height - wall.FloorOf(storey);
        foreach (var window in wall.Style.Windows)
            if (left > window.Left && left < window.Left + window.Width && up > window.Low && up < window.Low + window.Height) return true;
        return false;
    }

    private static Frontage FrontageOf(in HouseWall wall, int room)
    {
        // Relies on frontages in ascending order. With two rooms and then three, room 2 fails 2 <
        // 2 and is found by 2 < 5.
        foreach (var frontage in wall.Frontages)
            if (room < frontage.FirstRoom + frontage.Rooms) return frontage;
        return default;
    }
}
