using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>Finds traps among buildings: ground or low roofs with higher walls all round, from which whoever drops in can't get out.</summary>
internal static class ClosedYards
{
    /// <summary>Half the width of a person plus clearance, in metres.</summary>
    public const float HalfBody = 0.33f;

    /// <summary>Height in metres that anybody can jump.</summary>
    private const float Jump = 0.8f;

    /// <summary>The areas between these buildings from which a person can't get out.</summary>
    public static IEnumerable<Area> Among(IEnumerable<Building> buildings)
    {
        var walls = Area.Union(buildings.Where(building => !building.IsUpperPart).Select(building => building.Outline.Grow(HalfBody, Corners.Mitred)));
        return walls.Parts.SelectMany(part => part.Holes).Select(Area.Of);
    }

    /// <summary>Whether a roof is a trap: no way leads down, nor over a neighbour that is about as low.</summary>
    public static bool IsWell(Building house, IEnumerable<Building> block)
    {
        if (house.IsUpperPart || house.StandsAlone || house.Walls.Contains(WallUse.Street)) return false;
        return Among(block.Where(other => other.Top > house.Top + Jump)).Any(well => well.Contains(house.Outline.InnerPoint));
    }
}
