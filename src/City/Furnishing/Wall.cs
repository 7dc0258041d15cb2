using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Look.Houses;

namespace Halyard.City.Furnishing;

/// <summary>A position on a house's wall, and the height of the ground below it.</summary>
internal readonly record struct Wall(Building House, int Index, Vector2 At, float Ground)
{
    public float Height => House.Top - Ground;

    public Vector2 Outwards => House.FrameOf(Index).Outwards;

    /// <summary>The nearest position between two windows; null where the wall has only one.</summary>
    public Vector2? Pier
    {
        get
        {
            var wall = new HouseWall(House, Index);
            if (wall.Rooms < 2) return null;
            float rooms = Math.Clamp(MathF.Round(Vector2.Distance(wall.Frame.From, At) / wall.RoomWidth), 1, wall.Rooms - 1);
            return wall.Frame.From + wall.Frame.Along * rooms * wall.RoomWidth;
        }
    }
}
