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
        mesh.Divide(area, new(0, 0, Cells, Cells));
        return new([.. mesh.points], [.. mesh.triangles]);
    }

    private void Divide(Area area, GridBlock squares)
    {
        if (area.Size < Crumb) return;
        if (area.Size > squares.Squares * HeightGrid.Cell * HeightGrid.Cell - Crumb)
        {
            for (int x = squares.West; x < squares.East; x++)
                for (int z = squares.South; z < squares.North; z++) AddSquare(x, z);
        }
        else if (squares.Squares == 1)
        {
            var mesh = area.Triangulate();
            foreach (int index in mesh.Triangles) triangles.Add(IndexOf(mesh.Points[index]));
        }
        else
        {
            foreach (var half in squares.Halves) Divide(area.Shared(half.AreaFrom(corner, HeightGrid.Cell)), half);
        }
    }

    private void AddSquare(int x, int z)
    {
        int first = IndexOf(At(x, z)), across = IndexOf(At(x + 1, z + 1));
        triangles.AddRange([first, IndexOf(At(x + 1, z)), across, first, across, IndexOf(At(x, z + 1))]);
    }

    private Vector2 At(int x, int z) => corner + new Vector2(x, z) * HeightGrid.Cell;

    private int IndexOf(Vector2 point)
    {
        if (known.TryGetValue(point, out int index)) return index;
        points.Add(point);
        return known[point] = points.Count - 1;
    }
}
