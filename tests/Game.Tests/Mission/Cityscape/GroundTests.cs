using System.Numerics;
using Halyard.City;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.Game.Tests.Mission.Cityscape;

public sealed class GroundTests
{
    [Fact]
    public void Hard_ground_lies_on_the_land_without_gaps_in_two_triangles_for_each_square_that_it_fills()
    {
        const int squares = 8, open = 4;
        var tile = Tile.At(Vector2.Zero);
        var area = Area.Box(tile.Centre, new(squares * HeightGrid.Cell)).Without(Area.Disc(tile.Centre, 3));
        var mesh = GridMesh.Cut(area, tile);
        var triangles = mesh.Triangles.Select(corner => mesh.Points[corner]).Chunk(3).ToList();
        Assert.Equal(area.Size, triangles.Sum(corners => Lines.Cross(corners[1] - corners[0], corners[2] - corners[0]) / 2), 0.1f);
        Assert.All(triangles, corners => Assert.Single(corners.Select(corner => SquareOf(corner + 0.01f * (corners.Aggregate(Vector2.Add) / 3 - corner))).Distinct()));
        Assert.Equal(2 * (squares * squares - open), triangles.Count(corners => SquareOf(corners.Aggregate(Vector2.Add) / 3) is var square && !IsOpen(square)));

        Vector2 SquareOf(Vector2 point) => new(MathF.Floor((point.X - tile.Min.X) / HeightGrid.Cell), MathF.Floor((point.Y - tile.Min.Y) / HeightGrid.Cell));

        bool IsOpen(Vector2 square) => Vector2.Distance(tile.Min + (square + new Vector2(0.5f)) * HeightGrid.Cell, tile.Centre) < HeightGrid.Cell;
    }

    /// <summary>As where a pavement ends at the foot of a slope.</summary>
    [Fact]
    public void No_slit_opens_between_two_surfaces_that_meet_on_twisted_ground()
    {
        const float most = 0.05f;
        var heights = new HeightGrid();
        heights[HeightGrid.Nearest(new(HeightGrid.Cell))] = 2;
        var ground = new Ground(heights, new(), new bool[HeightGrid.Count], new bool[HeightGrid.Count]);
        var pavement = EdgeOf([new(0, 0), new(5, 0), new(5, 5)], [0, 1, 2]);
        var slope = EdgeOf([new(0, 0), new(2, 2), new(5, 5), new(0, 5)], [0, 1, 3, 1, 2, 3]);
        for (float along = 0; along <= 5; along += 0.1f) Assert.InRange(HeightOn(pavement, along) - HeightOn(slope, along), -most, most);

        // The corners on the diagonal where the two meet: how far east, and how high.
        Vector2[] EdgeOf(Vector2[] points, int[] triangles)
        {
            using var sketch = new MeshSketch(isDrawn: false);
            var patch = new GroundPatch(Surfaces.Paving, PaintColour.Parse("#808080"), 0, IsFloor: false, GroundUse.Near | GroundUse.Solid, points, triangles, []);
            new GroundModeller(sketch, ground).AddNear(new([patch], [], []));
            var mesh = sketch.BuildSolid()!;
            return [.. Enumerable.Range(0, mesh.TriangleCount).Select(mesh.CornersOf).SelectMany(corners => (Vector3[])[corners.A, corners.B, corners.C])
                .Where(corner => MathF.Abs(corner.X - corner.Z) < 0.001f).Select(corner => new Vector2(corner.X, corner.Y)).OrderBy(corner => corner.X)];
        }

        static float HeightOn(Vector2[] edge, float along)
        {
            int next = Math.Max(1, Array.FindIndex(edge, corner => corner.X >= along - 0.001f));
            Vector2 from = edge[next - 1], to = edge[next];
            return to.X - from.X < 0.001f ? to.Y : float.Lerp(from.Y, to.Y, (along - from.X) / (to.X - from.X));
        }
    }
}
