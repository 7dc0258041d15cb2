using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;
using Halyard.City.Blocks;
using Halyard.City.Furnishing;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City;

/// <summary>The generated city as the game uses it: plain data, sorted by tiles, without anything that was only needed to build it.</summary>
public sealed record CityContent(
    CityPlan Plan,
    Ground Ground,
    TileContent[] Tiles,
    Landmark[] Landmarks,
    RoadDeck[] Decks,
    WaterSheet[] Water,
    Signal[] Signals,
    RoadMap Cars,
    RoadMap People)
{
    private readonly ConcurrentDictionary<MethodInfo, Lazy<object>> derived = [];

    public ParkedCar[] Parked => Derive(ParkedCars.Find);

    public WalkableCity Walkable => Derive(static city => new WalkableCity(city));

    /// <summary>The height of all that something in the air must pass over. It is stored with the city, since finding it leaves a lot of garbage.</summary>
    public HeightGrid Roofs
    {
        get => Derive(Land.Roofs.Find);
        internal init => derived[((Func<CityContent, HeightGrid>)Land.Roofs.Find).Method] = new(value);
    }

    public IEnumerable<Building> Buildings => Tiles.SelectMany(tile => tile.Buildings);

    /// <summary>
    /// Something that follows from the city alone. It is computed on first use, by any thread, and shared by all games of the program, so nobody may
    /// change it.
    /// </summary>
    /// <param name="find">A static function, by which the result is known.</param>
    public T Derive<T>(Func<CityContent, T> find) where T : class
        => (T)derived.GetOrAdd(find.Method, _ => new(() => find(this))).Value;

    /// <summary>An empty city on level ground, for what is drawn apart from the city.</summary>
    internal static CityContent Bare(CityPlan plan)
        => new(plan, new(new(), new(), new bool[HeightGrid.Count], new bool[HeightGrid.Count]), [], [], [], [], [], new([]), new([]));

    public static CityContent Of(BuiltCity city)
    {
        var grounds = GroundCutter.Cut(city);
        var built = city.Blocks.Built;
        var buildings = built.Buildings.ToLookup(building => Tile.At(building.Corners[0]).Index);
        var things = Replacements.Apply(city.Things, city.Plan).ToLookup(thing => Tile.At(thing.At).Index);
        var marks = city.Marks.ToLookup(mark => Tile.At(mark.From).Index);
        var tracks = city.Tracks.ToLookup(track => Tile.At(track.From.At).Index);
        var tiles = new TileContent[grounds.Length];
        for (int i = 0; i < tiles.Length; i++) tiles[i] = new(grounds[i], [.. buildings[i]], [.. things[i]], [.. marks[i]], [.. tracks[i]]);
        Landmark[] landmarks = [.. city.Blocks.Sites.Select(site => Stand(city, site))];
        return new(
            city.Plan, city.Ground, tiles, landmarks, [.. city.Decks], [.. WaterOf(city.Shores, landmarks)],
            [.. city.Signals], RoadMapExport.Of(city.Lanes), RoadMapExport.Of(city.Walks));
    }

    /// <summary>Sets the height of a landmark. What stands over a pit stands on its edge; ships float.</summary>
    private static Landmark Stand(BuiltCity city, PlacedSite site)
    {
        bool isOverPit = city.Shores.Pits.Exists(pit => pit.Area.Overlaps(site.Area));
        float ground = isOverPit ? site.Area.Outline.Max(city.Ground.At) : city.Ground.At(site.Plan.At);
        return new(site.Plan, site.Plan.Lift + Math.Max(0, ground));
    }

    /// <summary>The sea, out to the horizon, every lake and every pool.</summary>
    private static IEnumerable<WaterSheet> WaterOf(Shores shores, Landmark[] landmarks)
    {
        var pits = Area.Union(shores.Pits.Select(pit => pit.Area));
        var sea = Area.Box(Vector2.Zero, new(16000, 16000)).Without(shores.Land.Grow(-8)).Without(pits);
        yield return new(0, sea.Triangulate());
        foreach (var water in shores.Waters)
            if (water.Plan.Kind == WaterKind.Lake) yield return new(water.Plan.Level, water.Area.Grow(4).Triangulate());
        foreach (var pool in PaddlingPool.WaterOf(landmarks))
            yield return new(pool.Max.Y, Area.Box(new(pool.Centre.X, pool.Centre.Z), new(pool.Size.X, pool.Size.Z)).Triangulate());
    }
}
