using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>
/// Cuts an area of a tile along the grid of the height map, so that it lies on the land in as few triangles as it can: two for each square that it fills.
/// </summary>
internal sealed class GridMesh
{
    /// <summary>Squares along the side of a tile.</summary>
    private const int Cells = (int)(Tile.Size / HeightGrid.Cell);

    /// <summary>Square metres of an area that are not worth a triangle, and by which a block of squares may be less than full.</summary>
    private const float Crumb = 0.01f;

    private readonly Vector2 corner;
    private readonly List<Vector2> points = [];
    private readonly List<int> triangles = [];
    private readonly Dictionary<Vector2, int> known = [];

    private GridMesh(Tile tile) => corner = tile.Min;

    public static AreaMesh Cut(Area area, Tile tile)
    {
        var mesh = new GridMesh(tile);
        mesh.Divide(area, 0, 0, Cells, Cells);
        return new([.. mesh.points], [.. mesh.triangles]);
    }

    private void Divide(Area area, int west, int south, int east, int north)
    {
        if (area.Size < Crumb) return;
        int width = east - west, height = north - south;
        if (area.Size > width * height * HeightGrid.Cell * HeightGrid.Cell - Crumb)
        {
            for (int x = west; x < east; x++)
                for (int z = south; z < north; z++) AddSquare(x, z);
        }
        else if (width == 1 && height == 1)
        {
            var mesh = area.Triangulate();
            foreach (int index in mesh.Triangles) triangles.Add(IndexOf(mesh.Points[index]));
        }
        else if (width >= height)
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

    private void AddSquare(int x, int z)
    {
        int first = IndexOf(At(x, z)), across = IndexOf(At(x + 1, z + 1));
        triangles.AddRange([first, IndexOf(At(x + 1, z)), across, first, across, IndexOf(At(x, z + 1))]);
    }

    private Area Block(int west, int south, int east, int north) => Area.Box((At(west, south) + At(east, north)) / 2, At(east, north) - At(west, south));

    private Vector2 At(int x, int z) => corner + new Vector2(x, z) * HeightGrid.Cell;

    private int IndexOf(Vector2 point)
    {
        if (known.TryGetValue(point, out int index)) return index;
        points.Add(point);
        return known[point] = points.Count - 1;
    }
}
