using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>
/// Takes the hillocks out of concrete yards, and makes the courts between terraced houses as level as the streets round them allow. Along shores and quays
/// the land stays as it is.
/// </summary>
internal static class YardLeveller
{
    /// <summary>Number of grid points that a yard's ground keeps from water, and the most rounds in which it settles.</summary>
    private const int FromWater = 3, MostRounds = 400;

    /// <summary>Metres by which no point moves in a round any more once the ground has settled.</summary>
    private const float Settled = 2e-6f;

    /// <summary>Distance in metres from a street within which its points shape the edge of the pavement.</summary>
    private const float FromStreet = 4.5f;

    /// <summary>How stiff the ground below houses is, as a share of a court's: what a court lies lower or higher than the street is hidden there.</summary>
    private const float BelowHouses = 0.25f;

    public static void Level(Ground ground, List<Block> blocks)
    {
        foreach (var block in blocks.Where(block => block.IsConcrete)) Settle(ground, block.Area, block.Area);
        foreach (var block in blocks.Where(block => block.Kind.Form == BlockForm.Row))
            if (block.Area.Grow(-block.Kind.Depth) is { IsEmpty: false } court) Settle(ground, block.Area.Grow(-FromStreet), court);
    }

    /// <summary>Lets every point of an area sink or rise to the mean of its neighbours, of which those on open ground count most.</summary>
    private static void Settle(Ground ground, Area area, Area open)
    {
        var (inside, yard, heights) = (new AreaFinder(area), new AreaFinder(open), ground.Heights);
        int[] free = [.. HeightGrid.Between(area.Min, area.Max).Where(cell => inside.Has(HeightGrid.PlaceOf(cell)) && !IsNearWater(ground, cell))];
        int[] around = [-1, 1, -HeightGrid.Side, HeightGrid.Side];
        var pulls = Array.ConvertAll(free, cell => Array.ConvertAll(around, step => Stiffness(cell + step)));
        float moved = Settled;
        for (int round = 0; round < MostRounds && moved >= Settled; round++)
        {
            moved = 0;
            for (int i = 0; i < free.Length; i++)
            {
                var (sum, weight) = (0f, 0f);
                for (int side = 0; side < around.Length; side++) (sum, weight) = (sum + pulls[i][side] * heights[free[i] + around[side]], weight + pulls[i][side]);
                moved = Math.Max(moved, MathF.Abs(sum / weight - heights[free[i]]));
                heights[free[i]] = sum / weight;
            }
        }

        float Stiffness(int cell) => yard.Has(HeightGrid.PlaceOf(cell)) ? 1 : BelowHouses;
    }

    private static bool IsNearWater(Ground ground, int cell)
    {
        for (int row = -FromWater; row <= FromWater; row++)
            for (int column = -FromWater; column <= FromWater; column++)
                if (cell + row * HeightGrid.Side + column is var near && (near < 0 || near >= HeightGrid.Count || ground.IsWet(near))) return true;
        return false;
    }
}
