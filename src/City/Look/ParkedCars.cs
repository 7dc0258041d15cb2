/*
 * Builds the list of vehicles standing parked in a city, each with a kind, a paint and a place.
 * Find gathers kerb and yard places and lets Choose give each a kind by the quarter it lies in,
 * then appends the two-wheelers at the homes. Only after that does it turn the vehicles nearest to
 * certain places into service vehicles, since it needs the whole list to measure from. Every
 * choice is a hash of the position, so the same city yields the same vehicles without any stored
 * state.
 */
using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using static Halyard.City.Look.ParkedKind;

namespace Halyard.City.Look;

/// <summary>Chooses the vehicles parked at the kerbs and in the yards.</summary>
internal static class ParkedCars
{
    private const int PlacesPerTwoWheeler = 8;

    /// <summary>Distance in metres to the right of the footway.</summary>
    private const float AsideAtHome = 1.1f;

    /// <summary>
    /// Used outside the listed quarters. Mist fills three of the seven entries, so it comes up
    /// about three times in seven.
    /// </summary>
    private static readonly ParkedKind[] Anywhere = [Mist, Mist, Mist, Drizzle, Drizzle, Overcast, Cloudbank];
    private static readonly ParkedKind[] RiddenAnywhere = [Bicycle, Chopper, TrailBike, SportsBike];

    /// <summary>Vehicles by kind of quarter. One that is named twice is twice as frequent.</summary>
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

    /// <summary>
    /// A quarter without an entry still gets two-wheelers, from RiddenAnywhere.
    /// </summary>
    private static readonly Dictionary<string, ParkedKind[]> RiddenInQuarter = new()
    {
        ["old"] = [Bicycle, Bicycle, Chopper], ["towers"] = [SportsBike], ["lantern"] = [SportsBike, SportsBike, Chopper],
        ["works"] = [Chopper], ["kilns"] = [Chopper, TrailBike], ["heath"] = [TrailBike], ["field"] = [TrailBike], ["campus"] = [Bicycle],
    };

    /// <summary>Vehicles at the places of a kind.</summary>
    private static readonly Dictionary<string, ParkedKind[]> AtPlace = new()
    {
        ["Police"] = [Constable, Pursuit, Constable], ["Hospital"] = [Ambulance],
    };

    public static ParkedCar[] Find(CityContent city)
    {
        // Homes bypass Choose, so their kinds are not drawn by chance.
        ParkedCar[] cars = [.. Choose(city, [.. AtKerbs(city), .. city.Tiles.SelectMany(tile => InYards(tile, city))]), .. AtHomes(city)];
        foreach (var place in city.Plan.Places)
        {
            if (!AtPlace.TryGetValue(place.Kind, out var kinds)) continue;
            // Sorting happens once, when the loop below starts, and a replaced car keeps its
            // position, so overwriting entries does not disturb the order.
            var nearest = Enumerable.Range(0, cars.Length).OrderBy(i => Vector2.DistanceSquared(cars[i].At, place.At));
            // Zip stops at the shorter side: a Police place converts its three nearest vehicles,
            // or fewer if the city has fewer. Where two places share a nearest vehicle, the later
            // one wins.
            foreach (var (i, kind) in nearest.Zip(kinds)) cars[i] = Paint(kind, cars[i].Place);
        }
        return cars;
    }

    /// <summary>
    /// The vehicles at the hero's homes. No car gets into the lanes where he lives, so a bicycle and a trail bike wait at his door.
    /// </summary>
    private static IEnumerable<ParkedCar> AtHomes(CityContent city)
    {
        foreach (var home in city.Plan.Places.Where(place => place.Kind == "Home"))
        {
            // The nearest point of the footway stands for the door, so a city with a home needs at
            // least one point in People.
            var door = Enumerable.Range(0, city.People.Count).Select(i => city.People[i])
                .MinBy(point => Vector2.DistanceSquared(home.At, new(point.Point.X, point.Point.Z)))!;
            foreach (var (kind, ahead) in ((ParkedKind, float)[])[(Bicycle, 5), (TrailBike, 8)])
            {
                // The offset turns with the door. For an unrotated door at x 10, z 20 the bicycle
                // stands at x 11.1, z 25 and the trail bike at z 28.
                var place = door.Point + Vector3.Transform(new(AsideAtHome, 0, ahead), door.Rotation);
                // Height is read from the ground at the shifted spot, which may differ from that
                // at the door.
                yield return Paint(kind, Rotations.Compose(place with { Y = city.Ground.Heights.At(new(place.X, place.Z)) }, door.Rotation,
                    Vector3.One));
            }
        }
    }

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
        // Stored as an array so that each area is worked out once, not again for every place.
        var quarters = city.Plan.Quarters.Select(quarter => (quarter.Kind, Area: Area.Of(quarter.At))).ToArray();
        foreach (var place in places)
        {
            // Where quarters overlap, the first in the plan counts. Outside them all, both lookups
            // below fall back to their general lists.
            string quarter = quarters.FirstOrDefault(quarter => quarter.Area.Contains(new Vector2(place.M41, place.M43))).Kind ?? "";
            var kinds = InQuarter.GetValueOrDefault(quarter, Anywhere);
            // The factor 5 makes this a separate draw. Occupied kerb places all have an even
            // unscaled hash, so reusing it would give one two-wheeler in four instead of one in
            // eight.
            if (Chance(place.Translation * 5, PlacesPerTwoWheeler) == 0) kinds = RiddenInQuarter.GetValueOrDefault(quarter, RiddenAnywhere);
            yield return Paint(kinds[Chance(place.Translation * 2, kinds.Length)], place);
        }
    }

    /// <summary>
    /// A kind without paints gets null, which also keeps Chance from dividing by zero.
    /// </summary>
    private static ParkedCar Paint(ParkedKind kind, Matrix4x4 place)
        => new(kind, kind.Paints.Length > 0 ? kind.Paints[Chance(place.Translation * 3, kind.Paints.Length)] : null, place);

    /// <summary>A random index that is always the same at a position, but unlike its neighbours'.</summary>
    private static int Chance(Vector3 place, int many) => (int)((uint)((int)place.X * 73856093 ^ (int)place.Z * 19349663) % 9973 % many);
}
