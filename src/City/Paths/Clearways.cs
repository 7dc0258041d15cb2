using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Paths;

/// <summary>The space that cars and people pass through. Pillars, parapets and walls are checked against it. Any thread may ask.</summary>
internal sealed class Clearways
{
    private const float Cell = 20;

    /// <summary>Half the width and the height of a car and of a walker.</summary>
    private static readonly Vector2 Car = new(1.4f, 4.2f), Walker = new(0.3f, 2.2f);

    private readonly ILookup<(int X, int Z), Way> ways;

    private readonly record struct Way(Vector3 From, Vector3 To, Vector2 Room);

    public Clearways(CityContent city) => ways = WaysOf(city.Cars, Car).Concat(WaysOf(city.People, Walker))
        .SelectMany(way => CellsOf(Flat(way.From), Flat(way.To), way.Room.X), (way, cell) => (way, cell))
        .ToLookup(entry => entry.cell, entry => entry.way);

    /// <summary>Whether a wall with its foot between two points would block somebody. For a pillar both are the same.</summary>
    public bool AreBlockedBy(Vector3 from, Vector3 to, float thickness, float height)
    {
        float foot = Math.Min(from.Y, to.Y), top = Math.Max(from.Y, to.Y) + height;
        foreach (var cell in CellsOf(Flat(from), Flat(to), thickness / 2))
            foreach (var way in ways[cell])
            {
                if (top < Math.Min(way.From.Y, way.To.Y) || foot > Math.Max(way.From.Y, way.To.Y) + way.Room.Y) continue;
                if (Lines.Gap(Flat(from), Flat(to), Flat(way.From), Flat(way.To)) < thickness / 2 + way.Room.X) return true;
            }
        return false;
    }

    private static IEnumerable<Way> WaysOf(RoadMap map, Vector2 room)
    {
        for (int i = 0; i < map.Count; i++)
        {
            var point = map[i];
            foreach (int link in point.LinkedPointIndexes) yield return new(point.Point, map[link].Point, room);
            if (!point.Parking) continue;
            var halfCar = Vector3.Transform(Vector3.UnitZ * room.X, point.Rotation);
            yield return new(point.Point - halfCar, point.Point + halfCar, room with { X = 1 });
        }
    }

    private static IEnumerable<(int X, int Z)> CellsOf(Vector2 from, Vector2 to, float margin)
        => Squares.Touching(Vector2.Min(from, to) - new Vector2(margin), Vector2.Max(from, to) + new Vector2(margin), Cell);

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
