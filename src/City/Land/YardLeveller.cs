using Halyard.City.Blocks;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>
/// Takes the hillocks out of concrete yards: their ground becomes as even as the streets round it allow. Along shores and quays the land stays as it is.
/// </summary>
internal static class YardLeveller
{
    /// <summary>Number of grid points that a yard's ground keeps from water, and the most rounds in which it settles.</summary>
    private const int FromWater = 3, MostRounds = 400;

    /// <summary>Metres by which no point moves in a round any more once the ground has settled.</summary>
    private const float Settled = 2e-6f;

    public static void Level(Ground ground, List<Block> blocks)
    {
        foreach (var block in blocks.Where(block => block.IsConcrete))
        {
            var yard = new AreaFinder(block.Area);
            int[] free = [.. HeightGrid.Between(block.Area.Min, block.Area.Max).Where(cell => yard.Has(HeightGrid.PlaceOf(cell)) && !IsNearWater(ground, cell))];
            var heights = ground.Heights;
            float moved = Settled;
            for (int round = 0; round < MostRounds && moved >= Settled; round++)
            {
                moved = 0;
                foreach (int cell in free)
                {
                    float level = (heights[cell - 1] + heights[cell + 1] + heights[cell - HeightGrid.Side] + heights[cell + HeightGrid.Side]) / 4;
                    moved = Math.Max(moved, MathF.Abs(level - heights[cell]));
                    heights[cell] = level;
                }
            }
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
