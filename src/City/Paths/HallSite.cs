using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Furnishing;
using Halyard.City.Look.Decks;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Paths;

/// <summary>The site of a metro stop's entrance hall: the middle of its threshold, and the direction out of its door.</summary>
public sealed record HallSite(string Name, Vector3 Door, Vector2 Ahead)
{
    /// <summary>Measures of its walls, and of the paving before its door, in metres.</summary>
    public const float Width = 4.4f, Depth = 4.6f, Wall = 0.3f, Apron = 2.6f;

    /// <summary>Radius of open ground that it needs, and the length of the free ground before its door, in metres.</summary>
    private const float Room = 3.2f, Forecourt = 5;

    private const float Reach = 300, MostUnevenness = 0.3f, LeastHeight = 0.5f, WayWidth = 2.4f;

    /// <summary>Distances in metres from a footway at which the door is tried.</summary>
    private static readonly float[] Setbacks = [3, 2, 4.5f, 6, 8, 11];

    /// <summary>Outline of its back and side walls.</summary>
    internal Area Walls => Area.Strip([Spot(-1, 0), Spot(-1, -1), Spot(1, -1), Spot(1, 0)], Wall);

    /// <summary>Its floor with the paving before the door, where no grass grows.</summary>
    private Footprint Floor => new(Flat(Door) + Ahead * (Apron - Depth) / 2, Ahead, new Vector2(Width, Depth + Apron) / 2);

    /// <summary>The stops that need a hall, since the viaduct does not reach them.</summary>
    internal static IEnumerable<PlacePlan> StopsIn(CityPlan plan, IReadOnlyCollection<RoadDeck> decks)
        => plan.Places.Where(place => place.Kind == "MetroStation" && !decks.Any(deck => MetroPlatforms.Find(deck, place) != null));

    /// <summary>Finds a site for each hall of the city that has room for one.</summary>
    internal static HallSite[] FindAll(CityContent city, WalkableCity walkable)
    {
        var (footings, open, ways) = (new FootingFinder(city), new OpenGround(city, walkable), new Clearways(city));
        return [.. StopsIn(city.Plan, city.Decks).Select(stop => Find(stop, city, walkable, footings, open, ways)).OfType<HallSite>()];
    }

    /// <summary>Finds the open ground nearest to a stop that faces a footway.</summary>
    private static HallSite? Find(PlacePlan stop, CityContent city, WalkableCity walkable, FootingFinder footings, OpenGround open, Clearways ways)
    {
        var footways = Enumerable.Range(0, city.People.Count).Select(i => city.People[i])
            .Where(point => point.LinkedPointIndexes.Length > 0 && Away(point) < Reach).OrderBy(Away);
        foreach (var point in footways)
        {
            var along = Flat(city.People[point.LinkedPointIndexes[0]].Point - point.Point);
            if (along == Vector2.Zero) continue;
            foreach (float setback in Setbacks)
                foreach (int side in (int[])[-1, 1])
                {
                    var ahead = Lines.Right(Vector2.Normalize(along)) * side;
                    var site = new HallSite(stop.Name, open.At(Flat(point.Point) - ahead * setback), ahead);
                    if (!site.HasRoom(city, walkable, ways, Math.Max(setback, Forecourt))) continue;
                    Vector3[] corners = [open.At(site.Spot(-1, 0)), open.At(site.Spot(1, 0)), open.At(site.Spot(-1, -1)), open.At(site.Spot(1, -1))];
                    float lowest = corners.Min(corner => corner.Y), highest = corners.Max(corner => corner.Y);
                    if (lowest > LeastHeight && highest - lowest < MostUnevenness && !corners.Any(footings.IsRoad))
                        return site with { Door = site.Door with { Y = highest } };
                }
        }
        return null;

        float Away(RoadPoint point) => Vector2.Distance(Flat(point.Point), stop.At);
    }

    private bool HasRoom(CityContent city, WalkableCity walkable, Clearways ways, float forecourt)
    {
        var middle = Spot(0, -0.5f);
        var foot = new Vector3(middle.X, Door.Y, middle.Y);
        if (ways.AreBlockedBy(foot, foot, 2 * Room, Width) || !walkable.IsFree(middle, Room) || city.Ground.IsWater(middle)) return false;
        if (ThingsNear(city).Any(thing => Vector2.Distance(thing.At, middle) < Room + 0.5f || Footprint.Of(thing, city.Plan.Things[thing.Kind]).Overlaps(Floor)))
            return false;
        for (float metres = 1; metres <= forecourt; metres++)
            if (!walkable.IsFree(Flat(Door) + Ahead * metres, WayWidth / 2)) return false;
        return true;
    }

    private IEnumerable<Thing> ThingsNear(CityContent city) => new[] { Floor.Corner(-1, -1), Floor.Corner(1, -1), Floor.Corner(-1, 1), Floor.Corner(1, 1) }
        .Select(corner => Tile.At(corner).Index).Distinct().SelectMany(tile => city.Tiles[tile].Things);

    /// <summary>Converts local coordinates: half widths to the right, and depths ahead.</summary>
    private Vector2 Spot(float right, float ahead) => Flat(Door) + Lines.Right(Ahead) * (right * Width / 2) + Ahead * (ahead * Depth);

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
