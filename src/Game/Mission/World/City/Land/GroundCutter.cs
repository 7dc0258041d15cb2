using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Game.Mission.World.City.Blocks;
using Halyard.Game.Mission.World.City.Paths;
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Land;

/// <summary>Cuts the ground of every tile along kerbs, yards, shores and basins, so that each piece is of one kind.</summary>
internal sealed class GroundCutter
{
    private const float KerbWidth = 0.24f, QuayPiece = 4, LeastDrop = 0.3f;

    private readonly BuiltCity city;
    private readonly Area basins;
    private readonly Area pits;
    private readonly Area dryLand;
    private readonly Area kerbs;
    private readonly AreaIndex<Block> blocks = new();
    private readonly AreaIndex<Yard> yards = new();
    private readonly AreaIndex<PlacedSite> flatSites = new();
    private readonly List<Kerb>[] kerbLines = NewLists<Kerb>();
    private readonly List<QuayWall>[] quays = NewLists<QuayWall>();

    private GroundCutter(BuiltCity city)
    {
        this.city = city;
        basins = Area.Union(city.Shores.Basins);
        pits = Area.Union(city.Shores.Pits.Select(pit => pit.Area));
        dryLand = city.Shores.Land.Without(pits).Without(city.Surfaces.Cuttings);
        kerbs = city.Surfaces.Pavements.Shared(city.Surfaces.Roads.Grow(KerbWidth));
        foreach (var block in city.Blocks.Blocks) blocks.Add(block.Area, block);
        foreach (var yard in city.Blocks.Built.Yards) yards.Add(yard.Area, yard);
        foreach (var site in city.Blocks.Sites)
            if (site.Plan.Shape is "flat" or "apron") flatSites.Add(site.Area, site);
        FindKerbs();
        FindQuays();
    }

    public static TileGround[] Cut(BuiltCity city)
    {
        var cutter = new GroundCutter(city);
        var tiles = new TileGround[Tile.Side * Tile.Side];
        Parallel.For(0, tiles.Length, i => tiles[i] = cutter.Cut(Tile.Of(i)));
        return tiles;
    }

    private static List<T>[] NewLists<T>()
    {
        var lists = new List<T>[Tile.Side * Tile.Side];
        for (int i = 0; i < lists.Length; i++) lists[i] = [];
        return lists;
    }

    private TileGround Cut(Tile tile)
    {
        var patches = new List<GroundPatch>();
        var square = tile.Area;
        var land = dryLand.Shared(square);
        if (!land.IsEmpty) CutLand(land, square, patches);
        Add(GroundCover.PitFloor, pits.Shared(square), isFloor: true);
        Add(GroundCover.SeaBed, basins.Without(pits).Shared(square), isFloor: true);
        Add(GroundCover.SeaBed, square.Without(city.Shores.Land).Without(basins));
        return new([.. patches], [.. kerbLines[tile.Index]], [.. quays[tile.Index]]);

        void Add(GroundCover cover, Area area, bool isFloor = false) => AddPatch(patches, cover, area, 0, isFloor);
    }

    private void CutLand(Area land, Area square, List<GroundPatch> patches)
    {
        var surfaces = city.Surfaces;
        Area roads = surfaces.Roads.Shared(land), pavements = surfaces.Pavements.Shared(land), paths = surfaces.Paths.Shared(land);
        var cobbles = surfaces.Cobbles.Shared(square);
        var stones = kerbs.Shared(pavements);
        var medians = surfaces.Medians.Shared(land);
        AddPatch(patches, GroundCover.Road, roads.Without(cobbles));
        AddPatch(patches, GroundCover.Of(BlockForm.Green), medians, FootWays.KerbHeight);
        AddPatch(patches, GroundCover.OldStreet, roads.Shared(cobbles));
        AddPatch(patches, GroundCover.Kerbstone, stones, FootWays.KerbHeight);
        AddPatch(patches, GroundCover.OldStreet, pavements.Shared(cobbles).Without(stones), FootWays.KerbHeight);
        AddPatch(patches, GroundCover.Pavement, pavements.Without(cobbles).Without(stones), FootWays.KerbHeight);
        AddPatch(patches, GroundCover.Path, paths);

        var rest = land.Without(roads).Without(medians).Without(pavements).Without(paths);
        foreach (var site in flatSites.Near(square))
            rest = TakeOut(rest, site.Area, site.Plan.Shape == "flat" ? GroundCover.Runway : GroundCover.Apron, patches);
        // Yards and blocks come sorted, so that every start gives the same triangles.
        foreach (var yard in yards.Near(square).OrderBy(yard => yard.Area.Centre.X).ThenBy(yard => yard.Area.Centre.Y))
            rest = TakeOut(rest, yard.Area, new(yard.Surface, yard.Tint), patches);
        foreach (var block in blocks.Near(square).OrderBy(block => block.Area.Centre.X).ThenBy(block => block.Area.Centre.Y))
            rest = TakeOut(rest, block.Area, GroundCover.Of(block.Kind.Form), patches);
        AddPatch(patches, GroundCover.Of(BlockForm.Plaza), rest);
    }

    private static Area TakeOut(Area from, Area area, GroundCover cover, List<GroundPatch> patches)
    {
        if (!from.Overlaps(area)) return from;
        AddPatch(patches, cover, from.Shared(area));
        return from.Without(area);
    }

    private static void AddPatch(List<GroundPatch> patches, GroundCover cover, Area area, float lift = 0, bool isFloor = false)
    {
        if (area.Size < 0.02f) return;
        var mesh = area.Triangulate();
        if (mesh.Triangles.Length > 0) patches.Add(new(cover.Surface, cover.Tint, lift, isFloor, mesh.Points, mesh.Triangles));
    }

    private void FindKerbs()
    {
        var pavements = new AreaFinder(city.Surfaces.Pavements);
        var medians = new AreaFinder(city.Surfaces.Medians);
        foreach (var ring in city.Surfaces.Roads.Rings)
            for (int i = 0; i < ring.Length; i++)
            {
                Vector2 from = ring[i], to = ring[(i + 1) % ring.Length], middle = (from + to) / 2;
                var outwards = Lines.Right(Vector2.Normalize(to - from));
                var beyond = middle + outwards * 0.05f;
                if (pavements.Has(beyond) || medians.Has(beyond)) kerbLines[Tile.At(middle).Index].Add(new(from, to));
            }
    }

    private void FindQuays()
    {
        foreach (var ring in basins.Rings)
        {
            Vector2[] closed = [.. ring, ring[0]];
            var points = Lines.Divide(closed, QuayPiece);
            for (int i = 1; i < points.Count; i++)
            {
                Vector2 from = points[i], to = points[i - 1];
                float highFrom = city.Ground.Heights.At(from), highTo = city.Ground.Heights.At(to);
                float lowFrom = city.Ground.Floors.At(from), lowTo = city.Ground.Floors.At(to);
                if (highFrom - lowFrom > LeastDrop || highTo - lowTo > LeastDrop)
                    quays[Tile.At((from + to) / 2).Index].Add(new(from, to, highFrom, highTo, lowFrom, lowTo));
            }
        }
    }
}
