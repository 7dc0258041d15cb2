using Halyard.City.Blocks;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>
/// Takes the hillocks out of concrete yards: their ground becomes as even as the streets round it allow. Along shores and quays the land stays as it is.
/// </summary>
internal static class YardLeveller
{
    /// <summary>Number of grid points that a yard's ground keeps from water, and the rounds in which it settles.</summary>
    private const int FromWater = 3, Rounds = 400;

    public static void Level(Ground ground, List<Block> blocks)
    {
        foreach (var block in blocks.Where(block => block.IsConcrete))
        {
            var yard = new AreaFinder(block.Area);
            int[] free = [.. HeightGrid.Between(block.Area.Min, block.Area.Max).Where(cell => yard.Has(HeightGrid.PlaceOf(cell)) && !IsNearWater(ground, cell))];
            var heights = ground.Heights;
            for (int round = 0; round < Rounds; round++)
                foreach (int cell in free)
                    heights[cell] = (heights[cell - 1] + heights[cell + 1] + heights[cell - HeightGrid.Side] + heights[cell + HeightGrid.Side]) / 4;
        }
    }

    private static bool IsNearWater(Ground ground, int cell)
    {
        for (int row = -FromWater; row <= FromWater; row++)
            for (int column = -FromWater; column <= FromWater; column++)
                if (cell + row * HeightGrid.Side + column is var near && (near < 0 || near >= HeightGrid.Count || ground.IsWet(near))) return true;
        return false;
    }
}
