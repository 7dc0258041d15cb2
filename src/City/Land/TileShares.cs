using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>An area that covers much of the city, divided among all tiles by recursive halving, so that no operation is large twice.</summary>
internal sealed class TileShares
{
    private readonly Area[] shares = new Area[Tile.Side * Tile.Side];

    public TileShares(Area area)
    {
        Array.Fill(shares, Area.Empty);
        Divide(area, 0, 0, Tile.Side, Tile.Side);
    }

    public Area this[Tile tile] => shares[tile.Index];

    private void Divide(Area area, int west, int south, int east, int north)
    {
        if (area.IsEmpty) return;
        int width = east - west, height = north - south;
        if (width == 1 && height == 1)
        {
            shares[new Tile(west, south).Index] = area;
            return;
        }
        if (width >= height)
        {
            int middle = west + width / 2;
            Divide(area.Shared(Block(west, south, middle, north)), west, south, middle, north);
            Divide(area.Shared(Block(middle, south, east, north)), middle, south, east, north);
        }
        else
        {
            int middle = south + height / 2;
            Divide(area.Shared(Block(west, south, east, middle)), west, south, east, middle);
            Divide(area.Shared(Block(west, middle, east, north)), west, middle, east, north);
        }
    }

    private static Area Block(int west, int south, int east, int north)
    {
        Vector2 min = new Tile(west, south).Min, max = new Tile(east, north).Min;
        return Area.Box((min + max) / 2, max - min);
    }
}
