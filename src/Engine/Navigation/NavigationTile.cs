using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.Engine.Navigation;

/// <summary>
/// An immutable navmesh tile: the walkable ground of one grid square as triangles. It is built on a worker, and whoever moves a bench makes a new
/// one.
/// </summary>
public sealed class NavigationTile
{
    /// <summary>Side length in metres.</summary>
    public const float Size = 100;

    private const int Cells = 20;
    private const float CellSize = Size / Cells;

    // The triangles of each small square, one after the other.
    private readonly int[] cellStarts = new int[Cells * Cells + 1];
    private readonly int[] cellTriangles;

    /// <summary>The ground of each floor, for copies with more obstacles.</summary>
    private readonly Ground[] grounds;

    private NavigationTile(int x, int z, float radius, Ground[] grounds, Vector3[] corners, int[] triangles, int[] floorStarts)
    {
        (X, Z, Radius, this.grounds) = (x, z, radius, grounds);
        Corners = corners;
        Triangles = triangles;
        FloorStarts = floorStarts;
        Neighbours = FindNeighbours(triangles);
        BorderEdges = FindBorderEdges();
        cellTriangles = SortIntoCells();
    }

    /// <summary>Grid position of the tile, counted from the square whose south-west corner is the origin.</summary>
    public int X { get; }

    public int Z { get; }

    /// <summary>Radius of the walker for whom the tile was built.</summary>
    public float Radius { get; }

    public int TriangleCount => Triangles.Length / 3;

    internal Vector3[] Corners { get; }

    /// <summary>Vertex indices, three per triangle, counter-clockwise with north at the top.</summary>
    internal int[] Triangles { get; }

    /// <summary>For each edge the neighbouring triangle, or -1. An edge has the index of the corner at which it starts.</summary>
    internal int[] Neighbours { get; }

    /// <summary>Edges on the western, eastern, southern and northern border, which connect to the next tile.</summary>
    internal int[][] BorderEdges { get; }

    /// <summary>The first triangle of each floor.</summary>
    internal int[] FloorStarts { get; }

    private Vector2 Origin => new(X * Size, Z * Size);

    /// <summary>Builds a tile. It takes some milliseconds and so belongs on a worker.</summary>
    public static NavigationTile Build(int x, int z, float radius, IEnumerable<WalkableFloor> floors)
    {
        var square = Area.Box(new((x + 0.5f) * Size, (z + 0.5f) * Size), new(Size));
        var builder = new Builder();
        foreach (var floor in floors)
        {
            // What stands just outside still keeps a walker away, and a corner that grows does so by twice the radius.
            var around = square.Grow(2 * radius + 0.1f, Geometry.Corners.Mitred);
            var taken = floor.Obstacles.Where(around.Overlaps).Select(obstacle => obstacle.Grow(radius, Geometry.Corners.Mitred));
            builder.Add(new(floor.Open.Shared(square), [.. taken]), floor.HeightAt);
        }
        return builder.Finish(x, z, radius);
    }

    /// <summary>A copy with more obstacles. An obstacle only counts for floors near its own height.</summary>
    public NavigationTile Without(IReadOnlyList<(Area Outline, float Height)> obstacles)
    {
        var builder = new Builder();
        for (int i = 0; i < FloorStarts.Length; i++)
        {
            int floor = i;
            var taken = obstacles
                .Where(obstacle => MathF.Abs(HeightAt(floor, obstacle.Outline.Centre) - obstacle.Height) < NavigationMesh.HeightTolerance)
                .Select(obstacle => obstacle.Outline.Grow(Radius, Geometry.Corners.Mitred));
            builder.Add(grounds[i] with { Taken = [.. grounds[i].Taken, .. taken] }, place => HeightAt(floor, place));
        }
        return builder.Finish(X, Z, Radius);
    }

    internal (Vector3 A, Vector3 B, Vector3 C) CornersOf(int triangle)
        => (Corners[Triangles[triangle * 3]], Corners[Triangles[triangle * 3 + 1]], Corners[Triangles[triangle * 3 + 2]]);

    internal (Vector3 From, Vector3 To) EndsOf(int edge) => (Corners[Triangles[edge]], Corners[Triangles[edge % 3 == 2 ? edge - 2 : edge + 1]]);

    /// <summary>Finds the nearest triangle, if one is nearer than the best so far.</summary>
    internal bool FindNearest(Vector3 place, ref float best, out int triangle, out Vector3 nearest)
    {
        (triangle, nearest) = (-1, default);
        var least = (new Vector2(place.X, place.Z) - Origin - new Vector2(best)) / CellSize;
        var most = (new Vector2(place.X, place.Z) - Origin + new Vector2(best)) / CellSize;
        int left = Math.Max((int)MathF.Floor(least.X), 0), right = Math.Min((int)MathF.Floor(most.X), Cells - 1);
        int low = Math.Max((int)MathF.Floor(least.Y), 0), high = Math.Min((int)MathF.Floor(most.Y), Cells - 1);
        for (int z = low; z <= high; z++)
        for (int x = left; x <= right; x++)
        {
            int cell = z * Cells + x;
            for (int i = cellStarts[cell]; i < cellStarts[cell + 1]; i++)
            {
                var (a, b, c) = CornersOf(cellTriangles[i]);
                var found = Triangles2D.Nearest(a, b, c, place);
                float distance = NavigationMesh.Distance(found, place);
                if (distance >= best) continue;
                (best, triangle, nearest) = (distance, cellTriangles[i], found);
                if (best == 0) return true;
            }
        }
        return triangle >= 0;
    }

    private int EndOf(int floor) => floor + 1 < FloorStarts.Length ? FloorStarts[floor + 1] : TriangleCount;

    private float HeightAt(int floor, Vector2 place)
    {
        int end = EndOf(floor);
        float best = float.PositiveInfinity, height = 0;
        for (int i = FloorStarts[floor]; i < end && best > 0; i++)
        {
            var (a, b, c) = CornersOf(i);
            var found = Triangles2D.Nearest(a, b, c, new(place.X, 0, place.Y));
            float distance = Vector2.DistanceSquared(place, new(found.X, found.Z));
            if (distance < best) (best, height) = (distance, found.Y);
        }
        return height;
    }

    private static int[] FindNeighbours(int[] triangles)
    {
        int[] neighbours = new int[triangles.Length];
        var open = new Dictionary<(int, int), int>();
        for (int edge = 0; edge < triangles.Length; edge++)
        {
            neighbours[edge] = -1;
            int from = triangles[edge], to = triangles[edge % 3 == 2 ? edge - 2 : edge + 1];
            // The neighbour runs along the same edge the other way.
            if (open.Remove((to, from), out int other)) (neighbours[edge], neighbours[other]) = (other / 3, edge / 3);
            else open[(from, to)] = edge;
        }
        return neighbours;
    }

    private int[][] FindBorderEdges()
    {
        var found = new List<int>[] { [], [], [], [] };
        var far = Origin + new Vector2(Size);
        for (int edge = 0; edge < Triangles.Length; edge++)
        {
            if (Neighbours[edge] >= 0) continue;
            var (from, to) = EndsOf(edge);
            if (from.X == Origin.X && to.X == Origin.X) found[0].Add(edge);
            else if (from.X == far.X && to.X == far.X) found[1].Add(edge);
            else if (from.Z == Origin.Y && to.Z == Origin.Y) found[2].Add(edge);
            else if (from.Z == far.Y && to.Z == far.Y) found[3].Add(edge);
        }
        return [.. found.Select(side => side.ToArray())];
    }

    private int[] SortIntoCells()
    {
        // Two passes over all, the first of which only counts: a list for each cell would be thrown away at once.
        for (int i = 0; i < TriangleCount; i++)
        {
            var (left, low, right, high) = CellsOf(i);
            for (int z = low; z <= high; z++)
            for (int x = left; x <= right; x++) cellStarts[z * Cells + x + 1]++;
        }
        for (int cell = 0; cell < Cells * Cells; cell++) cellStarts[cell + 1] += cellStarts[cell];
        int[] sorted = new int[cellStarts[^1]];
        Span<int> next = stackalloc int[Cells * Cells];
        cellStarts.AsSpan(..^1).CopyTo(next);
        for (int i = 0; i < TriangleCount; i++)
        {
            var (left, low, right, high) = CellsOf(i);
            for (int z = low; z <= high; z++)
            for (int x = left; x <= right; x++) sorted[next[z * Cells + x]++] = i;
        }
        return sorted;
    }

    private (int Left, int Low, int Right, int High) CellsOf(int triangle)
    {
        var (a, b, c) = CornersOf(triangle);
        var least = Vector3.Min(a, Vector3.Min(b, c));
        var most = Vector3.Max(a, Vector3.Max(b, c));
        return (Cell(least.X - Origin.X), Cell(least.Z - Origin.Y), Cell(most.X - Origin.X), Cell(most.Z - Origin.Y));
    }

    private static int Cell(float offset) => Math.Clamp((int)(offset / CellSize), 0, Cells - 1);

    private sealed class Builder
    {
        private readonly List<Ground> grounds = [];
        private readonly List<Vector3> corners = [];
        private readonly List<int> triangles = [];
        private readonly List<int> floorStarts = [];

        public void Add(Ground ground, Func<Vector2, float> heightAt)
        {
            var mesh = Triangulator.OfThread.Cut(ground.Open, ground.Taken);
            grounds.Add(ground);
            floorStarts.Add(triangles.Count / 3);
            int first = corners.Count;
            foreach (int corner in mesh.Triangles) triangles.Add(first + corner);
            foreach (var point in mesh.Points) corners.Add(new(point.X, heightAt(point), point.Y));
        }

        public NavigationTile Finish(int x, int z, float radius)
            => new(x, z, radius, [.. grounds], [.. corners], [.. triangles], [.. floorStarts]);
    }

    /// <summary>One floor of the tile.</summary>
    /// <param name="Open">All that is not water, wall or fence for good.</param>
    /// <param name="Taken">What stands in the way, grown by the walker's radius. It may overlap.</param>
    private readonly record struct Ground(Area Open, Area[] Taken);
}
