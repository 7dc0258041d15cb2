using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>Darker slabs that divide squares and quays into fields, with a stone on its corner wherever two rows of them cross.</summary>
internal static class SquareBands
{
    /// <summary>Metres from one row to the next, twice what the texture of the flags covers, so that the rows lie in line with them; and their width.</summary>
    private const float Apart = 9.6f, Width = 0.6f;

    /// <summary>Half the diagonal of the stones in metres, and the distance of a yard's frame from its edge.</summary>
    private const float Stone = 0.95f, FromWall = 1.1f;

    /// <summary>Half the side in metres of the largest bed that a frame passes as if it were not there.</summary>
    private const float HalfBed = 1.5f;

    public static Area On(Tile tile)
    {
        var parts = new List<Area>();
        int firstX = FirstBeyond(tile.Min.X), lastX = FirstBeyond(tile.Max.X), firstZ = FirstBeyond(tile.Min.Y), lastZ = FirstBeyond(tile.Max.Y);
        for (int x = firstX; x < lastX; x++) parts.Add(Area.Box(new(x * Apart, tile.Centre.Y), new(Width, Tile.Size)));
        for (int z = firstZ; z < lastZ; z++) parts.Add(Area.Box(new(tile.Centre.X, z * Apart), new(Tile.Size, Width)));
        for (int x = firstX; x < lastX; x++)
            for (int z = firstZ; z < lastZ; z++) parts.Add(Area.Box(new(x * Apart, z * Apart), new(MathF.Sqrt(2) * Stone), 45));
        return Area.Union(parts);
    }

    /// <summary>The rows of darker flags on the courts behind houses, which run one way only and lie closer together.</summary>
    public static Area OnCourts(Tile tile)
    {
        const float apart = Apart / 2;
        var rows = new List<Area>();
        for (float x = MathF.Ceiling(tile.Min.X / apart) * apart; x < tile.Max.X; x += apart)
            rows.Add(Area.Box(new(x, tile.Centre.Y), new(Width, Tile.Size)));
        return Area.Union(rows);
    }

    /// <summary>A frame round a paved yard, a step from its walls, and the fields inside.</summary>
    /// <param name="fields">The bands that divide squares there.</param>
    public static Area OnYard(Area yard, Area fields)
    {
        Area whole = yard.Grow(HalfBed, Corners.Mitred).Grow(-HalfBed, Corners.Mitred);
        Area frame = whole.Grow(-FromWall, Corners.Mitred), inner = frame.Grow(-Width, Corners.Mitred);
        return Area.Union(frame.Without(inner), fields.Shared(inner));
    }

    private static int FirstBeyond(float metres) => (int)MathF.Ceiling(metres / Apart);
}
