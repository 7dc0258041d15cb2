using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Engine.Scenes;
using static Halyard.City.Look.ParkedKind;

namespace Halyard.City.Look;

/// <summary>Cars that stand at the kerbs and in the yards and never drive. Those at the kerbs go as soon as the traffic parks its own.</summary>
public static class ParkedCars
{
    /// <summary>Metres from which on they are left out.</summary>
    private const float Reach = 300;

    private static readonly ParkedKind[] Anywhere = [Mist, Mist, Mist, Drizzle, Drizzle, Overcast, Cloudbank];

    /// <summary>By the kind of quarter. What is named twice stands there twice as often.</summary>
    private static readonly Dictionary<string, ParkedKind[]> InQuarter = new()
    {
        ["old"] = [Drizzle, Drizzle, Drizzle, Drizzle, Mist, Cab, Cloudbank],
        ["towers"] = [Overcast, Overcast, Overcast, Overcast, Mist, Cab, Cab, Chandelier, Cloudbank],
        ["stays"] = [Mist, Mist, Mist, Mist, Drizzle, Drizzle, Overcast],
        ["lantern"] = [Squall, Squall, Gale, Cab, Cab, Mist, Mist, Drizzle],
        ["works"] = [Cloudbank, Cloudbank, Cloudbank, Drizzle, Mist, Ridge],
        ["kilns"] = [Cloudbank, Cloudbank, Drizzle, Drizzle, Mist],
        ["bunks"] = [Drizzle, Drizzle, Mist, Mist, Cloudbank],
        ["hotel"] = [Paddle, Paddle, Mist, Mist, Drizzle, Cab, Squall],
        ["beach"] = [Paddle],
        ["heath"] = [Drizzle, Ridge],
        ["villa"] = [Chandelier, Chandelier, Chandelier, Overcast, Gale, Ridge],
        ["campus"] = [Drizzle, Drizzle, Drizzle, Mist],
        ["saucer"] = [Mist, Mist, Mist, Overcast, Drizzle, Ridge],
        ["field"] = [Ridge, Ridge, Ridge, Cloudbank],
        ["grass"] = [Ridge, Cloudbank, Overcast],
    };

    public static void Add(Scene scene, CityContent city)
    {
        foreach (var cars in city.Parked.GroupBy(car => (car.Kind, car.Paint)))
        {
            string model = cars.Key.Kind.Model;
            var copies = new CopiesRenderer { Model = scene.World.Models.Get(model), Places = [.. cars.Select(car => car.Place)], Reach = Reach };
            if (cars.Key.Paint is { } paint) copies.Values.Set(LookNames.FirstPaint, paint.Light);
            scene.AddObject(model).Add(copies);
        }
    }

    internal static IEnumerable<ParkedCar> Find(CityContent city)
        => Choose(city, [.. AtKerbs(city), .. city.Tiles.SelectMany(tile => InYards(tile, city))]);

    private static IEnumerable<Matrix4x4> AtKerbs(CityContent city)
    {
        for (int i = 0; i < city.Cars.Count; i++)
        {
            var point = city.Cars[i];
            // Every other place is free.
            if (point.Parking && Chance(point.Point, 2) == 0) yield return Rotations.Compose(point.Point, point.Rotation, Vector3.One);
        }
    }

    private static IEnumerable<Matrix4x4> InYards(TileContent tile, CityContent city)
        => tile.Things.Where(thing => thing.Kind == ThingKind.Car).Select(thing => CityCopies.PlaceOf(thing, city));

    private static IEnumerable<ParkedCar> Choose(CityContent city, Matrix4x4[] places)
    {
        var quarters = city.Plan.Quarters.Select(quarter => (quarter.Kind, Area: Area.Of(quarter.At))).ToArray();
        foreach (var place in places)
        {
            string quarter = quarters.FirstOrDefault(quarter => quarter.Area.Contains(new Vector2(place.M41, place.M43))).Kind ?? "";
            var kinds = InQuarter.GetValueOrDefault(quarter, Anywhere);
            var kind = kinds[Chance(place.Translation * 2, kinds.Length)];
            yield return new(kind, kind.Paints.Length > 0 ? kind.Paints[Chance(place.Translation * 3, kind.Paints.Length)] : null, place);
        }
    }

    /// <summary>Always the same at a place, but unlike its neighbours.</summary>
    private static int Chance(Vector3 place, int many) => (int)((uint)((int)place.X * 73856093 ^ (int)place.Z * 19349663) % 9973 % many);
}
