using System.Collections.Concurrent;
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

    /// <summary>Metres between two places of a strip that are looked at, and the side of the squares in which things and pieces of road are sorted.</summary>
    private const float Stride = 1.5f, Cell = 5;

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

    private readonly ConcurrentDictionary<Tile, SortedTile> tiles = [];

    /// <summary>A triangle of asphalt or setts.</summary>
    private readonly record struct RoadPiece(Vector2 A, Vector2 B, Vector2 C, bool IsAsphalt)
    {
        public bool Covers(Vector2 point) => Lines.Cross(B - A, point - A) > 0 && Lines.Cross(C - B, point - B) > 0 && Lines.Cross(A - C, point - C) > 0;
    }

    /// <summary>What stands in a tile. Stairs are tried at thousands of places, so it is sorted once.</summary>
    private sealed record SortedTile(
        ILookup<(int X, int Z), RoadPiece> Roads, ILookup<(int X, int Z), Thing> Things, (Vector2 Min, Vector2 Max, Area Outline)[] Houses, Footprint[] Porches)
    {
        public static SortedTile Of(TileContent tile)
        {
            var pieces = from patch in tile.Ground.Patches
                         where patch.Use.HasFlag(GroundUse.Near) && patch.Surface is Surfaces.Asphalt or Surfaces.Cobbles
                         from corners in patch.Triangles.Chunk(3)
                         select new RoadPiece(patch.Points[corners[0]], patch.Points[corners[1]], patch.Points[corners[2]], patch.Surface == Surfaces.Asphalt);
            var cells = from piece in pieces
                        from cell in Squares.Touching(Vector2.Min(piece.A, Vector2.Min(piece.B, piece.C)), Vector2.Max(piece.A, Vector2.Max(piece.B, piece.C)), Cell)
                        select (cell, piece);
            return new(
                cells.ToLookup(entry => entry.cell, entry => entry.piece), tile.Things.ToLookup(thing => CellOf(thing.At)),
                Array.ConvertAll(tile.Buildings, house => (house.Outline.Min, house.Outline.Max, house.Outline)),
                [.. tile.Buildings.SelectMany(Door.Of).Where(door => door.HasPorch).Select(door => door.Room)]);
        }
    }

    /// <summary>Whether a place is on asphalt, or in a parking bay or gutter beside it.</summary>
    public bool IsRoad(Vector3 place)
    {
        var point = Flat(place);
        foreach (var piece in Sorted(Tile.At(point)).Roads[CellOf(point)])
            if (piece.Covers(point) && (piece.IsAsphalt || IsBetweenKerbs(point))) return true;
        return false;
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
        if (HasHouse(from, to) || Around(line[0]).Any(tile => Array.Exists(tile.Porches, porch => porch.Overlaps(strip)))) return false;
        return !ofThings || !ThingsOn(from, to, halfWidth).Any();
    }

    /// <summary>Whether a tree or a thing stands so near to a place that one hardly gets between.</summary>
    public bool HasThings(Vector3 place, float thickness)
    {
        var half = Vector3.UnitX * (thickness / 2);
        return ThingsOn(place - half, place + half, thickness / 2).Any();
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

    /// <summary>Whether a house stands on a strip.</summary>
    public bool HasHouse(Vector3 from, Vector3 to, float halfWidth = 1)
    {
        Vector2 min = Vector2.Min(Flat(from), Flat(to)) - new Vector2(halfWidth), max = Vector2.Max(Flat(from), Flat(to)) + new Vector2(halfWidth);
        Area? strip = null;
        foreach (var tile in Around(Flat(from)))
            foreach (var house in tile.Houses)
                if (house.Min.X < max.X && house.Min.Y < max.Y && house.Max.X > min.X && house.Max.Y > min.Y
                    && house.Outline.Overlaps(strip ??= Area.Strip([Flat(from), Flat(to)], halfWidth))) return true;
        return false;
    }

    private bool IsBetweenKerbs(Vector2 point) => Array.Exists(streets, street => Lines.Nearest(street.Line, point).Away < street.HalfWidth);

    private IEnumerable<Thing> ThingsOn(Vector3 from, Vector3 to, float halfWidth)
    {
        var (start, end, room) = (Flat(from), Flat(to), halfWidth + ThingRoom);
        return from cell in Squares.Touching(Vector2.Min(start, end) - new Vector2(room), Vector2.Max(start, end) + new Vector2(room), Cell)
               from tile in Around(start)
               from thing in tile.Things[cell]
               where Lines.Gap(start, end, thing.At, thing.At) <= room
               select thing;
    }

    private IEnumerable<SortedTile> Around(Vector2 point)
    {
        Tile first = Tile.At(point - new Vector2(Tile.Size / 2)), last = Tile.At(point + new Vector2(Tile.Size / 2));
        for (int z = first.Z; z <= last.Z; z++)
            for (int x = first.X; x <= last.X; x++) yield return Sorted(new(x, z));
    }

    private SortedTile Sorted(Tile tile) => tiles.GetOrAdd(tile, static (tile, city) => SortedTile.Of(city.Tiles[tile.Index]), city);

    private static (int X, int Z) CellOf(Vector2 point) => ((int)MathF.Floor(point.X / Cell), (int)MathF.Floor(point.Y / Cell));

    private static Vector2 Flat(Vector3 place) => new(place.X, place.Z);
}
