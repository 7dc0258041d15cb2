using System.Numerics;
using Halyard.Engine;

namespace Halyard.City.Land;

/// <summary>
/// Covers water of any outline with a few axis-aligned boxes. They reach into the ground beside it, where nobody can be, but never into a dry place
/// that lies lower than the surface, nor further than the water itself.
/// </summary>
internal sealed class WaterDivider
{
    private const int Side = HeightGrid.Side;

    /// <summary>Distance in metres to which the sea goes on beyond the city.</summary>
    private const float Horizon = 8000;

    private const float Bottom = -60;

    /// <summary>Depth in metres of water that nobody notices on a beach.</summary>
    private const float Shallow = 0.3f;

    private readonly float level;
    private readonly bool[] isWater = new bool[HeightGrid.Count];
    private readonly bool[] isBarred = new bool[HeightGrid.Count];

    private int mostWest = Side, mostEast, mostSouth = Side, mostNorth;

    private WaterDivider(Ground ground, float level, Predicate<Vector2> belongsToIt)
    {
        this.level = level;
        for (int i = 0; i < HeightGrid.Count; i++)
        {
            isWater[i] = ground.IsWet(i) && belongsToIt(HeightGrid.PlaceOf(i));
            if (isWater[i]) Widen(i);
            else if (ground.FloorOf(i) < level - Shallow) BarRound(i);
        }
    }

    /// <param name="ground">Of the whole city.</param>
    /// <param name="level">Height of the surface.</param>
    /// <param name="belongsToIt">Asked about every wet place.</param>
    public static List<Box> Divide(Ground ground, float level, Predicate<Vector2> belongsToIt)
    {
        var divider = new WaterDivider(ground, level, belongsToIt);
        var boxes = new List<Box>();
        for (int i = 0; i < HeightGrid.Count; i++)
            if (divider.isWater[i]) boxes.Add(divider.TakeAround(i));
        return boxes;
    }

    private void Widen(int cell)
    {
        int x = cell % Side, z = cell / Side;
        (mostWest, mostEast) = (Math.Min(mostWest, x), Math.Max(mostEast, x));
        (mostSouth, mostNorth) = (Math.Min(mostSouth, z), Math.Max(mostNorth, z));
    }

    /// <summary>Excludes a cell and its neighbours: a dry dock ends between two grid points, so those next to it stay dry as well.</summary>
    private void BarRound(int cell)
    {
        int x = cell % Side, z = cell / Side;
        for (int k = Math.Max(z - 1, 0); k <= Math.Min(z + 1, Side - 1); k++)
            for (int i = Math.Max(x - 1, 0); i <= Math.Min(x + 1, Side - 1); i++) isBarred[k * Side + i] = true;
    }

    /// <summary>Grows a box from a cell to all sides as far as possible, and marks the water in it as covered.</summary>
    private Box TakeAround(int cell)
    {
        int west = cell % Side, east = west, south = cell / Side, north = south;
        for (bool grows = true; grows;)
        {
            grows = false;
            if (IsFree(west - 1, west - 1, south, north)) (west, grows) = (west - 1, true);
            if (IsFree(east + 1, east + 1, south, north)) (east, grows) = (east + 1, true);
            if (IsFree(west, east, south - 1, south - 1)) (south, grows) = (south - 1, true);
            if (IsFree(west, east, north + 1, north + 1)) (north, grows) = (north + 1, true);
        }
        for (int z = south; z <= north; z++) Array.Clear(isWater, z * Side + west, east - west + 1);
        return new(new(EdgeOf(west, -1), Bottom, EdgeOf(south, -1)), new(EdgeOf(east, 1), level, EdgeOf(north, 1)));
    }

    private bool IsFree(int west, int east, int south, int north)
    {
        if (west < mostWest || south < mostSouth || east > mostEast || north > mostNorth) return false;
        for (int z = south; z <= north; z++)
            if (Array.IndexOf(isBarred, true, z * Side + west, east - west + 1) >= 0) return false;
        return true;
    }

    private static float EdgeOf(int line, int side)
    {
        if (side < 0 ? line == 0 : line == Side - 1) return side * Horizon;
        return HeightGrid.PlaceOf(line).X + side * HeightGrid.Cell / 2;
    }
}
