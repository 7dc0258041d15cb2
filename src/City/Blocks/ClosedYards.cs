using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Finds the traps among buildings: ground or low roofs with higher walls all round, where whoever drops in has to stay.</summary>
internal static class ClosedYards
{
    /// <summary>Half the width of a person with some room to spare, in metres.</summary>
    public const float HalfBody = 0.33f;

    /// <summary>Metres that anybody can jump up.</summary>
    private const float Jump = 0.8f;

    /// <summary>Where a person can stand between these buildings without a way out.</summary>
    public static IEnumerable<Area> Among(IEnumerable<Building> buildings)
    {
        var walls = Area.Union(buildings.Where(building => !building.IsUpperPart).Select(building => building.Outline.Grow(HalfBody, Corners.Mitred)));
        return walls.Parts.SelectMany(part => part.Holes).Select(Area.Of);
    }

    /// <summary>Whether a roof has no way off it, neither down nor over a neighbour that is about as low.</summary>
    public static bool IsWell(Building house, IEnumerable<Building> block)
    {
        if (house.IsUpperPart || house.StandsAlone || house.Walls.Contains(WallUse.Street)) return false;
        return Among(block.Where(other => other.Top > house.Top + Jump)).Any(well => well.Contains(house.Outline.InnerPoint));
    }
}
