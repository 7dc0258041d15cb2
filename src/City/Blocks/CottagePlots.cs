using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Finds plots for single houses in open country: beside a road, on even ground, and out of everybody's way.</summary>
internal static class CottagePlots
{
    /// <summary>Distance from the edge of the block to the middle of a house, and the house's radius with its clearance, in metres.</summary>
    private const float SetBack = 12, Radius = 9.5f;

    private const float Step = 6, SteepestRise = 2.5f, AboveSea = 2, FromPlaces = 25;

    /// <summary>Positions and headings of the houses, in degrees to the right of north.</summary>
    public static List<(Vector2 At, float Turn)> Find(BlockSurroundings surroundings, Area block, float apart)
    {
        var plots = new List<(Vector2 At, float Turn)>();
        foreach (var ring in block.Grow(-SetBack).Rings)
            for (float along = 0, length = Lines.Length(ring); along < length; along += Step)
            {
                var at = Lines.At(ring, along).Point;
                if (plots.Exists(plot => Vector2.Distance(plot.At, at) < apart) || !IsFit(surroundings, at)) continue;
                var facing = block.NearestOnEdge(at) - at;
                if (surroundings.Roads.Contains(at + facing)) plots.Add((at, MathF.Atan2(facing.X, facing.Y) * 180 / MathF.PI));
            }
        return plots;
    }

    private static bool IsFit(BlockSurroundings surroundings, Vector2 at)
    {
        var plot = Area.Disc(at, Radius, 2);
        float[] heights = Array.ConvertAll(plot.Outline, surroundings.Ground.At);
        return heights.Min() > AboveSea && heights.Max() - heights.Min() < SteepestRise
            && !surroundings.Sites.Overlaps(plot) && !surroundings.Wharves.Overlaps(plot)
            && Array.TrueForAll(surroundings.Plan.Places, place => Vector2.Distance(place.At, at) > FromPlaces);
    }
}
