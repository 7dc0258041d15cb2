using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Furnishing;
using Halyard.City.Land;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>Finds free ground for what is built after the city is finished, such as legs and stairs. Any thread may ask.</summary>
internal sealed class FootingFinder(CityContent city)
{
    /// <summary>Radius in metres round a tree or a thing that counts as taken.</summary>
    private const float ThingRoom = 0.9f;

    private const float Stride = 1.5f;

    public bool IsRoad(Vector3 place)
    {
        var point = Flat(place);
        return Array.Exists(city.Tiles[Tile.At(point).Index].Ground.Patches, patch => patch.Surface == Surfaces.Asphalt && Covers(patch, point));
    }

    public bool HasHouse(Vector3 from, Vector3 to)
    {
        var strip = Area.Strip([Flat(from), Flat(to)], 1);
        return HousesNear(Flat(from)).Any(house => house.Outline.Overlaps(strip));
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
        var things = ofThings ? Around(line[0]).SelectMany(tile => tile.Things) : [];
        return things.All(thing => Lines.Gap(line[0], line[1], thing.At, thing.At) > halfWidth + ThingRoom);
    }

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
