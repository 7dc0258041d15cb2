/*
 * Turns a building's ring of corners into wall frames, with the last wall closing back to corner
 * 0; of equally long walls, LongestWall returns the first.
 */
using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

internal static class BuildingWalls
{
    public static WallFrame FrameOf(this Building building, int wall)
        => new(building.Corners[wall], building.Corners[(wall + 1) % building.Corners.Length]);

    public static int LongestWall(this Building building)
    {
        int longest = 0;
        for (int i = 1; i < building.Corners.Length; i++)
            if (building.FrameOf(i).Length > building.FrameOf(longest).Length) longest = i;
        return longest;
    }
}
