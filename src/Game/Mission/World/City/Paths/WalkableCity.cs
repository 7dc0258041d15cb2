/*
 * Answers where a walker can stand, one navigation tile at a time. The constructor gathers the
 * whole city once: a single area of land and bridge decks, and an index of everything that blocks
 * the way. Build then cuts out the part round one tile and passes HeightAt along for the heights.
 * Nothing is changed after construction, which lets several threads build tiles side by side.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Navigation;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Land;
using Halyard.Game.Mission.World.City.Look;
using Halyard.Game.Mission.World.City.Streets;

namespace Halyard.Game.Mission.World.City.Paths;

/// <summary>Knows where people can go on the ground, over bridges and on piers, and what stands in their way. Any thread may ask.</summary>
internal sealed class WalkableCity
{
    private const float WalkerRadius = 0.35f, RailingWidth = 0.3f;

    private readonly CityContent city;
    private readonly Area ground;
    private readonly (RoadDeck Deck, Vector2[] Line)[] bridges;
    private readonly AreaIndex<Area> obstacles = new();

    public WalkableCity(CityContent city)
    {
        this.city = city;
        var shores = new Shores(city.Plan);
        bridges = [.. city.Decks.Where(deck => deck.HasWalkway)
            .Select(deck => (deck, deck.Line.Select(point => new Vector2(point.X, point.Z)).ToArray()))];
        // Keeps a walker's middle clear of the railing: a half width of 4 with a pavement of 2
        // leaves 5.35 to each side.
        var decks = bridges.Select(bridge => Area.Strip(bridge.Line, bridge.Deck.HalfWidth + bridge.Deck.Pavement - RailingWidth - WalkerRadius));
        // Basins are taken out before the decks are added, so that a bridge across one stays
        // walkable.
        ground = Area.Union([shores.Land.Without(Area.Union(shores.Basins)), .. decks]);
        foreach (var tile in city.Tiles)
        {
            foreach (var building in tile.Buildings) Add(building.Outline);
            foreach (var thing in tile.Things)
                foreach (var area in thing.Obstacles(city.Plan.Things[thing.Kind])) Add(area);
        }
        // Sites of open ground are no obstacle, and landmarks without a site are skipped.
        foreach (var landmark in city.Landmarks)
            if (PlacedSite.At(landmark.Plan) is { IsOpenGround: false } site) Add(site.Area);
        foreach (var car in ParkedCars.Find(city)) Add(Area.Box(car.At, new(car.Kind.Body.X, car.Kind.Body.Z), car.Turn));
        foreach (var deck in city.Decks)
            if (deck.IsTunnel) AddCutting(deck);
    }

    public NavigationTile Build(int x, int z)
    {
        // Reaches 2 metres beyond the tile on every side, so that obstacles just outside still
        // count at its edge.
        var square = Area.Box(new Vector2(x + 0.5f, z + 0.5f) * NavigationTile.Size, new(NavigationTile.Size + 4));
        return NavigationTile.Build(x, z, WalkerRadius, [new(ground.Shared(square), [.. obstacles.Near(square)], HeightAt)]);
    }

    private float HeightAt(Vector2 place)
    {
        foreach (var (deck, line) in bridges)
        {
            var (along, away) = Lines.Nearest(line, place);
            // Uses the full width, railing included, unlike the walkable strip. The first bridge
            // that covers the place decides.
            if (away < deck.HalfWidth + deck.Pavement) return deck.HeightAt(along / Lines.Length(line));
        }
        // Kerb height is added everywhere, matching the points of FootWays on pavements.
        return city.Ground.Heights.At(place) + FootWays.KerbHeight;
    }

    private void Add(Area area) => obstacles.Add(area, area);

    /// <summary>Where a road goes down to its tunnel it has walls, but no roof yet.</summary>
    private void AddCutting(RoadDeck deck)
    {
        // Each stretch is judged by its far end. Where enough earth lies above the road, nothing
        // is added and people can walk over the tunnel.
        for (int i = 1; i < deck.Line.Length; i++)
            if (deck.Land[i] - deck.Line[i].Y < RoadDeck.TunnelCover)
                Add(Area.Strip([new(deck.Line[i - 1].X, deck.Line[i - 1].Z), new(deck.Line[i].X, deck.Line[i].Z)], deck.HalfWidth + RoadDeck.WallWidth));
    }
}
