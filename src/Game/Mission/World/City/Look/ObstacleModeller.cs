using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>What one runs into of the things that stand in the city as copies.</summary>
internal static class ObstacleModeller
{
    /// <summary>Width, height and depth.</summary>
    private static readonly Dictionary<string, Vector3> Sizes = new()
    {
        ["bin"] = new(0.6f, 0.95f, 0.6f),
        ["bench"] = new(1.8f, 0.46f, 0.5f),
        ["bed"] = new(3.2f, 0.5f, 1.4f),
        ["pot"] = new(0.55f, 0.5f, 0.55f),
        ["hedge"] = new(4.8f, 1.3f, 0.85f),
        ["stall"] = new(3, 1, 1.5f),
        ["table"] = new(0.9f, 0.75f, 0.9f),
        ["crate"] = new(1.3f, 1.1f, 1.3f),
        ["barrel"] = new(0.85f, 0.95f, 0.85f),
    };

    /// <summary>None for what one walks over or under.</summary>
    public static Vector3? SizeOf(string thing) => Sizes.TryGetValue(thing, out var size) ? size : null;

    public static SolidMesh? MakeFurniture(TileContent tile, CityContent city, int index)
    {
        var sketch = new MeshSketch { IsSolid = true };
        foreach (var thing in tile.Things)
            if (Sizes.TryGetValue(thing.Kind, out var size)) sketch.Box(Surfaces.Paint, Vector4.One, CityCopies.PlaceOf(thing, city).Translation, size, thing.Turn);
        foreach (var car in ParkedCars.Find(city))
            if (Tile.At(new(car.M41, car.M43)).Index == index) sketch.Box(Surfaces.Metal, Vector4.One, car.Translation, ParkedCars.Size, TurnOf(car));
        return sketch.BuildSolid();
    }

    private static float TurnOf(Matrix4x4 place) => MathF.Atan2(place.M31, place.M33) * 180 / MathF.PI;

    /// <summary>Trunks and poles, which hide nobody.</summary>
    public static SolidMesh? MakePosts(TileContent tile, CityContent city, int index)
    {
        var sketch = new MeshSketch { IsSolid = true };
        foreach (var tree in tile.Trees)
        {
            float thickness = 0.045f * tree.Height;
            Post(new(tree.At.X, city.Ground.At(tree.At), tree.At.Y), thickness, 0.45f * tree.Height);
        }
        foreach (var thing in tile.Things)
            if (thing.Kind == "lamp") Post(CityCopies.PlaceOf(thing, city).Translation, 0.18f, 5.8f);
        foreach (var signal in city.Signals)
        {
            var foot = SignalModeller.PlaceOf(signal).Translation;
            if (Tile.At(new(foot.X, foot.Z)).Index == index) Post(foot, 0.2f, 3.7f);
        }
        return sketch.BuildSolid();

        void Post(Vector3 foot, float thickness, float height) => sketch.Box(Surfaces.Paint, Vector4.One, foot, new(thickness, height, thickness));
    }
}
