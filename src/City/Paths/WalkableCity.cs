using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Look.Landmarks.Bunks;
using Halyard.City.Look.Landmarks.CrownHill;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;
using Halyard.Engine.Navigation;

namespace Halyard.City.Paths;

/// <summary>The walkable area on the ground, over bridges, on piers and on some roofs, with its obstacles. Any thread may ask.</summary>
public sealed class WalkableCity
{
    public const float WalkerRadius = 0.35f;

    private const float RailingWidth = 0.3f;

    /// <summary>Metres outside a tile within which a thing's middle may lie that is in the way there.</summary>
    private const float ThingReach = 8;

    /// <summary>Number of navmesh tiles that stay in memory even if nobody uses them: those around two places.</summary>
    private const int KeptTiles = 32;

    private readonly CityContent city;
    private readonly Area ground;

    /// <summary>The ways in the Hole, which are nobody's regular walk, so that nothing is put there.</summary>
    private readonly Area pitWays = Area.Empty;

    private readonly Landmark? hole;
    private readonly float pitFloor;
    private readonly RoadDeck[] bridges;
    private readonly RoofFloor[] roofs;
    private readonly AreaIndex<(Area Area, Thing? Of)> obstacles = new();

    /// <summary>
    /// Walls of the metro halls. Apart from the other obstacles, because an index takes nothing more once it has been searched, and the halls are
    /// placed by searching it.
    /// </summary>
    private readonly AreaIndex<(Area Area, Thing? Of)> hallWalls = new();

    /// <summary>The tiles that were built last, for whoever comes back and for the next game.</summary>
    private readonly Queue<NavigationTile> latest = new(KeptTiles);

    /// <summary>All tiles that are still in memory, because they are kept or because some game walks on them. It guards <see cref="latest"/>, too.</summary>
    private readonly Dictionary<(int X, int Z, float Radius), WeakReference<NavigationTile>> built = [];

    public WalkableCity(CityContent city)
    {
        this.city = city;
        roofs = RoofFloor.Find(city);
        var shores = new Shores(city.Plan);
        bridges = [.. city.Decks.Where(deck => deck.HasWalkway)];
        var decks = bridges.Select(deck => Area.Strip(deck.Course, deck.HalfWidth + deck.Pavement - RailingWidth - WalkerRadius));
        ground = Area.Union([shores.Land.Without(Area.Union(shores.Basins)), .. decks]);
        hole = Array.Find(city.Landmarks, landmark => landmark.Plan.Pit != null);
        if (hole != null) (pitWays, pitFloor) = (Hole.WaysOf(hole.Plan), city.Plan.Pits.First(pit => pit.Name == hole.Plan.Pit).Floor);
        foreach (var tile in city.Tiles)
        {
            foreach (var building in tile.Buildings) Add(building.Outline);
            foreach (var thing in tile.Things)
                foreach (var area in thing.Obstacles(city.Plan.Things[thing.Kind])) obstacles.Add(area, (area, thing));
        }
        foreach (var landmark in city.Landmarks)
            if (PlacedSite.At(landmark.Plan) is { IsOpenGround: false } site) Add(site.Plan switch
            {
                { Shape: Anvil.Shape } => site.Area.Without(Anvil.OpenTo(site.Plan)),
                { Pit: not null } => site.Area.Without(pitWays),
                _ => site.Area,
            });
        foreach (var car in city.Parked) Add(Area.Box(car.At, new(car.Kind.Body.X, car.Kind.Body.Z), car.Turn));
        foreach (var deck in city.Decks)
            if (deck.IsTunnel) AddCutting(deck);
        MetroHalls = HallSite.FindAll(city, this);
        hallWalls = new();
        foreach (var hall in MetroHalls) hallWalls.Add(hall.Walls, (hall.Walls, null));
    }

    /// <summary>Entrances of the stops that the viaduct does not reach, on ground that all else has left open.</summary>
    public IReadOnlyList<HallSite> MetroHalls { get; }

    public bool IsFree(Vector2 place, float radius)
    {
        var room = new Vector2(radius);
        return ground.Contains(place) && !IsTaken(obstacles) && !IsTaken(hallWalls);

        bool IsTaken(AreaIndex<(Area Area, Thing? Of)> index)
            => index.Exists(place - room, place + room, (place, radius), static (obstacle, disc) => obstacle.Area.Reaches(disc.place, disc.radius));
    }

    /// <param name="gone">Things that have been knocked out of the way.</param>
    public NavigationTile Build(int x, int z, float radius = WalkerRadius, Thing[]? gone = null)
    {
        var low = new Vector2(x, z) * NavigationTile.Size - new Vector2(ThingReach);
        var high = low + new Vector2(NavigationTile.Size + 2 * ThingReach);
        gone = [.. (gone ?? []).Where(thing => Vector2.Clamp(thing.At, low, high) == thing.At)];
        if (gone.Length > 0) return BuildAnew(x, z, radius, gone);
        lock (built)
            if (built.TryGetValue((x, z, radius), out var known) && known.TryGetTarget(out var inUse)) return inUse;
        var tile = BuildAnew(x, z, radius, []);
        lock (built)
        {
            if (latest.Count == KeptTiles) latest.Dequeue();
            latest.Enqueue(tile);
            built[(x, z, radius)] = new(tile);
        }
        return tile;
    }

    private NavigationTile BuildAnew(int x, int z, float radius, Thing[] gone)
    {
        var square = Area.Box(new Vector2(x + 0.5f, z + 0.5f) * NavigationTile.Size, new(NavigationTile.Size + 4));
        var standing = ObstaclesNear(square).Where(obstacle => obstacle.Of is not { } thing || !gone.Contains(thing));
        return NavigationTile.Build(x, z, radius,
        [
            new(Area.Union([ground.Shared(square), pitWays.Shared(square)]), [.. standing.Select(obstacle => obstacle.Area)], HeightAt),
            .. roofs.Where(roof => roof.Area.Overlaps(square)).Select(roof => roof.Within(square)),
        ]);
    }

    private float HeightAt(Vector2 place)
    {
        foreach (var deck in bridges)
        {
            var (along, away) = Lines.Nearest(deck.Course, place);
            if (away < deck.HalfWidth + deck.Pavement) return deck.HeightAt(along / Lines.Length(deck.Course));
        }
        if (hole != null && Hole.DepthAt(hole.Plan, place) is { } share) return float.Lerp(hole.Ground, pitFloor, share);
        return city.Ground.PavementAt(place);
    }

    private IEnumerable<(Area Area, Thing? Of)> ObstaclesNear(Area area) => obstacles.Near(area).Concat(hallWalls.Near(area));

    private void Add(Area area) => obstacles.Add(area, (area, null));

    /// <summary>Adds the walls of a road that goes down to its tunnel, where it has no roof yet.</summary>
    private void AddCutting(RoadDeck deck)
    {
        for (int i = 1; i < deck.Line.Length; i++)
            if (deck.Land[i] - deck.Line[i].Y < RoadDeck.TunnelCover)
                Add(Area.Strip([deck.Course[i - 1], deck.Course[i]], deck.HalfWidth + RoadDeck.WallWidth));
    }
}
