using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Cars that stand at the kerbs and in the yards and never drive. Those at the kerbs go as soon as the traffic parks its own.</summary>
internal static class ParkedCars
{
    public static readonly Vector3 Size = new(1.75f, 1.35f, 4.2f);

    /// <summary>Metres from which on they are left out.</summary>
    private const float Reach = 350;

    private static readonly string[] Models = ["parked_sedan", "parked_hatch", "parked_estate"];

    private static readonly Vector4[] Paints = [.. new[] { "#b8c4c8", "#f2efe6", "#3d4a58", "#a8392c", "#d8a63c", "#4f7f74", "#7fa3b8", "#8c8478" }.Select(paint => Colour.Parse(paint).Light)];

    public static void Add(Scene scene, CityContent city)
    {
        foreach (var cars in Find(city).GroupBy(car => Chance(car.Translation, Models.Length)))
            scene.AddObject(Models[cars.Key]).Add(new CopiesRenderer
            {
                Model = scene.World.Models.Get("vehicles/" + Models[cars.Key]),
                Places = [.. cars],
                Tints = [.. cars.Select(car => Paints[Chance(car.Translation * 3, Paints.Length)])],
                Reach = Reach,
            });
    }

    public static IEnumerable<Matrix4x4> Find(CityContent city)
    {
        for (int i = 0; i < city.Cars.Count; i++)
        {
            var point = city.Cars[i];
            // Every other place is free.
            if (point.Parking && Chance(point.Point, 2) == 0) yield return Rotations.Compose(point.Point, point.Rotation, Vector3.One);
        }
        foreach (var tile in city.Tiles)
            foreach (var thing in tile.Things)
                if (thing.Kind == ThingKind.Car) yield return CityCopies.PlaceOf(thing, city);
    }

    /// <summary>Always the same at a place, but unlike its neighbours.</summary>
    private static int Chance(Vector3 place, int many) => (int)((uint)((int)place.X * 73856093 ^ (int)place.Z * 19349663) % 9973 % many);
}
