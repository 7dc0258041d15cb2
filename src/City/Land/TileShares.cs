using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>An area that covers much of the city, divided among all tiles by recursive halving, so that no operation is large twice.</summary>
internal sealed class TileShares
{
    private readonly Area[] shares = new Area[Tile.Side * Tile.Side];

    public TileShares(Area area)
    {
        Array.Fill(shares, Area.Empty);
        Divide(area, new(0, 0, Tile.Side, Tile.Side));
    }

    public Area this[Tile tile] => shares[tile.Index];

    private void Divide(Area area, GridBlock tiles)
    {
        if (area.IsEmpty) return;
        if (tiles.Squares == 1)
        {
            shares[new Tile(tiles.West, tiles.South).Index] = area;
            return;
        }
        foreach (var half in tiles.Halves) Divide(area.Shared(half.AreaFrom(new Tile(0, 0).Min, Tile.Size)), half);
    }
}
