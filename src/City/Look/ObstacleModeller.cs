using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Physics;

namespace Halyard.City.Look;

/// <summary>Builds colliders for the things that are drawn as instances.</summary>
internal static class ObstacleModeller
{
    /// <summary>Depth in metres to which a box reaches into the ground, so that no bump leaves a gap below it.</summary>
    private const float Root = 0.15f;

    public static SolidMesh? MakeFurniture(TileContent tile, CityContent city) => MakeSolid(tile, city, Solidity.Firm);

    /// <summary>The collider of trunks, poles and fences, which cameras and glances pass.</summary>
    public static SolidMesh? MakePosts(TileContent tile, CityContent city) => MakeSolid(tile, city, Solidity.Thin);

    private static SolidMesh? MakeSolid(TileContent tile, CityContent city, Solidity solidity)
    {
        using var sketch = new MeshSketch();
        foreach (var thing in tile.Things)
        {
            var kind = city.Plan.Things[thing.Kind];
            if (kind.Solid != solidity || kind.Prop != null) continue;
            var place = CityCopies.PlaceOf(thing, city);
            foreach (var (foot, size) in kind.Boxes) AddBox(sketch, place, foot, size, kind.Of);
        }
        return sketch.BuildSolid();
    }

    private static void AddBox(MeshSketch sketch, in Matrix4x4 place, Vector3 foot, Vector3 size, Substance substance)
    {
        // Clockwise from above.
        ReadOnlySpan<Vector2> corners = [new(-1, -1), new(-1, 1), new(1, 1), new(1, -1)];
        Span<Vector3> low = stackalloc Vector3[corners.Length], high = stackalloc Vector3[corners.Length];
        for (int i = 0; i < corners.Length; i++)
        {
            var corner = foot + new Vector3(corners[i].X * size.X, 0, corners[i].Y * size.Z) / 2;
            (low[i], high[i]) = (Vector3.Transform(corner with { Y = -Root }, place), Vector3.Transform(corner with { Y = size.Y }, place));
        }
        sketch.AddSolid(high, substance);
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++) sketch.AddSolid([low[i], high[i], high[before], low[before]], substance);
    }
}
