using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>What one runs into of the things that stand in the city as copies.</summary>
internal static class ObstacleModeller
{
    /// <summary>Metres that a box reaches into the ground, so that no bump leaves a gap below it.</summary>
    private const float Root = 0.15f;

    private static readonly Vector3 SignalPole = new(0.2f, 3.7f, 0.2f);

    public static SolidMesh? MakeFurniture(TileContent tile, CityContent city, int index)
    {
        var sketch = Sketch(tile, city, Solidity.Firm);
        foreach (var car in ParkedCars.Find(city))
            if (Tile.At(new(car.M41, car.M43)).Index == index) sketch.Box(Surfaces.Metal, Vector4.One, car.Translation, ParkedCars.Size, TurnOf(car));
        return sketch.BuildSolid();
    }

    private static float TurnOf(Matrix4x4 place) => MathF.Atan2(place.M31, place.M33) * 180 / MathF.PI;

    /// <summary>Trunks, poles and fences, which hide nobody.</summary>
    public static SolidMesh? MakePosts(TileContent tile, CityContent city, int index)
    {
        var sketch = Sketch(tile, city, Solidity.Thin);
        foreach (var signal in city.Signals)
        {
            var foot = SignalModeller.PlaceOf(signal).Translation;
            if (Tile.At(new(foot.X, foot.Z)).Index == index) sketch.Box(Surfaces.Metal, Vector4.One, foot, SignalPole);
        }
        return sketch.BuildSolid();
    }

    private static MeshSketch Sketch(TileContent tile, CityContent city, Solidity solidity)
    {
        var sketch = new MeshSketch { IsSolid = true };
        foreach (var thing in tile.Things)
        {
            var kind = city.Plan.Things[thing.Kind];
            if (kind.Solid != solidity) continue;
            var place = CityCopies.PlaceOf(thing, city);
            sketch.MadeOf = kind.Of;
            foreach (var (foot, size) in kind.Boxes) AddBox(sketch, Matrix4x4.CreateScale(size / 2) * Matrix4x4.CreateTranslation(foot) * place);
        }
        sketch.MadeOf = null;
        return sketch;
    }

    /// <summary>The box runs from -1 to 1 across and ahead, and from 0 to 2 upwards.</summary>
    private static void AddBox(MeshSketch sketch, Matrix4x4 box)
    {
        sketch.Prism(Surfaces.Paint, Vector4.One, [Corner(-1, -1), Corner(1, -1), Corner(1, 1), Corner(-1, 1)], 2 * box.M22 + Root);

        Vector3 Corner(int right, int ahead) => Vector3.Transform(new(right, 0, ahead), box) - Vector3.UnitY * Root;
    }
}
