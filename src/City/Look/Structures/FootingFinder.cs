using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Furnishing;
using Halyard.City.Land;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>Finds free ground for what is built after the city is finished, such as legs and stairs. Any thread may ask.</summary>
internal sealed class FootingFinder(CityContent city)
{
    /// <summary>Radius in metres round a tree or a thing that counts as taken.</summary>
    private const float ThingRoom = 0.9f;

    private const float Stride = 1.5f;

    /// <summary>Slope up to which ground counts as level, and the longest way in metres from stairs to a footway.</summary>
    private const float MostSlope = 0.3f, FarthestFootway = 24;

    /// <summary>Streets of asphalt, whose parking bays and gutters are paved with setts.</summary>
    private readonly (List<Vector2> Line, float HalfWidth)[] streets =
    [
        .. from street in city.Plan.Streets
           let kind = city.Plan.Roads[street.Kind]
           where street.Level == 0 && kind is { ForCars: true, Cobbled: false }
           select (street.Line(kind), kind.HalfWidth),
    ];

    /// <summary>Whether a place is on asphalt, or in a parking bay or gutter beside it.</summary>
    public bool IsRoad(Vector3 place)
    {
        var point = Flat(place);
        return Array.Exists(city.Tiles[Tile.At(point).Index].Ground.Patches, patch => patch.Surface is Surfaces.Asphalt or Surfaces.Cobbles
            && Covers(patch, point) && (patch.Surface == Surfaces.Asphalt || IsBetweenKerbs(point)));
    }

    /// <summary>Whether a strip is dry land without roads, houses and porches and, if asked, without trees and things.</summary>
    public bool IsFree(Vector3 from, Vector3 to, float halfWidth, bool ofThings)
    {
        Vector2[] line = [Flat(from), Flat(to)];
        var aside = Vector3.Cross(Vector3.UnitY, to - from).Unit() * halfWidth;
        foreach (var point in Lines.Divide(line, Stride))
        {
            var place = new Vector3(point.X, 0, point.Y);
            if (city.Ground.IsWater(point) || IsRoad(place + aside) || IsRoad(place - aside)) return false;
        }
        var strip = Footprint.Along(line[0], line[1], halfWidth);
        if (HasHouse(from, to) || HousesNear(line[0]).SelectMany(Door.Of).Any(door => door.HasPorch && door.Room.Overlaps(strip))) return false;
        return !ofThings || !ThingsOn(from, to, halfWidth).Any();
    }

    /// <summary>Whether a footbridge between two places has no house in its way and, if asked, no tree and nothing that reaches up to it.</summary>
    public bool HasRoomForBridge(Vector3 from, Vector3 to, float halfWidth, bool ofThings)
        => !HasHouse(from, to) && !(ofThings && ThingsOn(from, to, halfWidth)
            .Any(thing => city.Plan.Things[thing.Kind] is var kind && (kind.Crown > 0 || city.Ground.At(thing.At) + kind.Height * thing.Size > from.Y)));

    /// <summary>Whether the ground between two places is dry and has no steep slope.</summary>
    public bool IsLevel(Vector3 from, Vector3 to)
    {
        var line = Lines.Divide([Flat(from), Flat(to)], Stride);
        float mostRise = MostSlope * Vector2.Distance(line[0], line[1]);
        for (int i = 1; i < line.Count; i++)
            if (city.Ground.IsWater(line[i]) || MathF.Abs(city.Ground.At(line[i]) - city.Ground.At(line[i - 1])) > mostRise) return false;
        return true;
    }

    /// <summary>Whether one gets straight from a place to a footway, over level ground.</summary>
    public bool LeadsToFootway(Vector3 place)
    {
        for (int i = 0; i < city.People.Count; i++)
        {
            var point = city.People[i];
            if (point.IsGuard || Vector3.Distance(point.Point, place) > 2 * FarthestFootway) continue;
            foreach (int link in point.LinkedPointIndexes)
            {
                var way = city.People[link].Point - point.Point;
                var nearest = point.Point + way * Math.Clamp(Vector3.Dot(place - point.Point, way) / way.LengthSquared(), 0, 1);
                if (Vector3.Distance(nearest, place) < FarthestFootway && IsLevel(place, nearest) && !HasHouse(place, nearest, WalkableCity.WalkerRadius))
                    return true;
            }
        }
        return false;
    }

    private bool IsBetweenKerbs(Vector2 point) => Array.Exists(streets, street => Lines.Nearest(street.Line, point).Away < street.HalfWidth);

    private bool HasHouse(Vector3 from, Vector3 to, float halfWidth = 1)
    {
        var strip = Area.Strip([Flat(from), Flat(to)], halfWidth);
        return HousesNear(Flat(from)).Any(house => house.Outline.Overlaps(strip));
    }

    private IEnumerable<Thing> ThingsOn(Vector3 from, Vector3 to, float halfWidth) => Around(Flat(from)).SelectMany(tile => tile.Things)
        .Where(thing => Lines.Gap(Flat(from), Flat(to), thing.At, thing.At) <= halfWidth + ThingRoom);

    private IEnumerable<Building> HousesNear(Vector2 point)
        => Around(point).SelectMany(tile => tile.Buildings).Where(house => Vector2.Distance(house.Corners[0], point) < Tile.Size);

    private IEnumerable<TileContent> Around(Vector2 point) => city.Tiles.Where((_, i) => Tile.Of(i).DistanceTo(point) < Tile.Size / 2);

    private static bool Covers(GroundPatch patch, Vector2 point)
    {
        for (int i = 0; i < patch.Triangles.Length; i += 3)
        {
            Vector2 a = patch.Points[patch.Triangles[i]], b = patch.Points[patch.Triangles[i + 1]], c = patch.Points[patch.Triangles[i + 2]];
            if (Lines.Cross(b - a, point - a) > 0 && Lines.Cross(c - b, point - b) > 0 && Lines.Cross(a - c, point - c) > 0) return true;
        }
        return false;
    }

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}
