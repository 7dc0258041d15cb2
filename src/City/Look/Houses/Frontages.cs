using Halyard.City.Blocks;

namespace Halyard.City.Look.Houses;

/// <summary>Enumerates a wall's frontages from the left without allocating.</summary>
internal struct Frontages(HouseWall wall)
{
    public Frontage Current { get; private set; }

    public static IEnumerable<(HouseWall Wall, Frontage Frontage)> ShopsOf(IEnumerable<Building> buildings)
        => Of(buildings).Where(front => front.Frontage.IsShop);

    /// <summary>All frontages but those of walls that bear a picture, and so have neither doors nor windows.</summary>
    public static IEnumerable<(HouseWall Wall, Frontage Frontage)> Of(IEnumerable<Building> buildings)
    {
        foreach (var building in buildings.Where(building => building.HasFronts && !building.IsUpperPart))
            for (int i = 0; i < building.Corners.Length; i++)
            {
                var wall = new HouseWall(building, i);
                if (wall.BearsPicture) continue;
                foreach (var frontage in wall.Frontages) yield return (wall, frontage);
            }
    }

    public readonly Frontages GetEnumerator() => this;

    public bool MoveNext()
    {
        int next = Current.FirstRoom + Current.Rooms;
        if (next < wall.Rooms) Current = wall.FrontageAt(next);
        return next < wall.Rooms;
    }
}
