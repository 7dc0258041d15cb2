using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Look.Decks;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;
using Halyard.Engine.Physics;

namespace Halyard.City.Furnishing;

/// <summary>Tracks which ground is still free. Every thing of the city is placed here, first come first served.</summary>
internal sealed class FreeGround
{
    /// <summary>Length in metres of a segment of fences and hedges. They ask for less room, so that they meet at corners.</summary>
    public const float FencePiece = 4;

    /// <summary>Half the width in metres of an edge, so that nothing touches it.</summary>
    private const float Hair = 0.01f;

    private const float Cell = 10;

    /// <summary>Clearance in metres along footpaths, round landmarks, round the poles of traffic lights, and where a quest plays.</summary>
    private const float Shoulder = 0.33f, SiteMargin = 1, SignalMargin = 0.6f, StageMargin = 3;

    /// <summary>Distance in metres by which plants may lean over the edge of a paved walkway.</summary>
    private const float LeaningOver = 0.4f;

    /// <summary>Length in metres of the way onto a pier on which nothing stands, nor close beside it.</summary>
    private const float PierMouth = 18, BesidePier = 1.6f;

    /// <summary>Distances in metres that lamp posts keep from trees, whose crowns would swallow their light, and from each other.</summary>
    private const float LampToTree = 3, LampToLamp = 5;

    /// <summary>Distance in metres between a boulder and a bush, which would hide it from drivers.</summary>
    private const float RockToBush = 4;

    /// <summary>Steepest slope with which things lean, steepest bank for things with roots, and the largest gap in metres below a corner.</summary>
    private const float SteepestSlope = 0.4f, SteepestBank = 0.8f, WidestGap = 0.12f;

    /// <summary>Largest difference in metres between the drawn ground and its heights.</summary>
    private const float MostDoubt = 0.2f;

    /// <summary>Least height of the ground in metres; lower ground is washed by the waves.</summary>
    private const float LowestGround = 0.35f;

    private readonly Dictionary<(int X, int Z), List<Claim>> claims = [];
    private readonly AreaIndex<Building> buildings = new();
    private readonly List<Thing> loners = [];
    private readonly CityPlan plan;
    private readonly Ground ground;
    private readonly AreaFinder dry;
    private readonly AreaFinder roads;

    /// <summary>Pavements and paved yards, on which nothing grows wild and no stone lies about.</summary>
    private readonly AreaFinder paved;

    [Flags]
    private enum Use { Edge = 1, Verge = 2, Way = 4, Thin = 8, Taken = 16, Flags = 32, Tree = 64, Lamp = 128, Rock = 256, Bush = 512 }

    private readonly record struct Claim(Footprint Footprint, Use Use);

    public FreeGround(BuiltCity city)
    {
        (plan, ground) = (city.Plan, city.Ground);
        var closed = Area.Union([
            city.Surfaces.Cuttings.Grow(SiteMargin), .. city.Shores.Basins, .. city.Surfaces.Viaducts.Select(viaduct => viaduct.Deck),
            .. city.Decks.Where(deck => !deck.IsTunnel).Select(OutlineOf),
            .. city.Blocks.Sites.Where(site => site.Plan.Lift == 0).Select(site => site.Area.Grow(SiteMargin)),
        ]);
        var open = city.Shores.Land.Without(closed);
        (dry, roads) = (new(open), new(city.Surfaces.Roads));
        var yards = city.Blocks.Built.Yards.ToLookup(yard => yard.Surface is Surfaces.Grass or Surfaces.Earth, yard => yard.Area);
        var pavedBlocks = Area.Union(city.Blocks.Blocks.Where(block => block.IsPaved).Select(block => block.Area));
        paved = new(Area.Union([city.Surfaces.Pavements, pavedBlocks.Without(Area.Union(yards[true])), .. yards[false]]));
        foreach (var ring in open.Rings.Concat(city.Surfaces.Roads.Rings)) ClaimRing(ring, Use.Edge);
        foreach (var ring in city.Surfaces.Taken.Rings) ClaimRing(ring, Use.Verge);
        foreach (var building in city.Blocks.Built.Buildings)
        {
            buildings.Add(building.Outline, building);
            ClaimRing(building.Corners, Use.Edge);
            foreach (var door in Door.Of(building)) Add(new(door.Room, Use.Taken));
        }
        // Grass leans over the edge of a lawn, but doesn't grow through flagstones.
        foreach (var walkway in city.Blocks.Built.Yards.Where(yard => yard.IsKerbed && yard.Surface == Surfaces.Paving))
            foreach (var ring in walkway.Area.Grow(-LeaningOver).Rings) ClaimRing(ring, Use.Flags);
        foreach (var point in city.Walks.Points)
            foreach (int link in point.Links)
                if (link > point.Id) KeepWay(point.Ground, city.Walks.Points[link].Ground, Shoulder);
        foreach (var pier in city.Streets.Edges.Where(edge => edge.Kind.IsFootpath && edge.HasDeckAt(edge.Length)))
            KeepWay(pier.At(0).Point, pier.At(PierMouth).Point, pier.Kind.HalfWidth + BesidePier);
        foreach (var stage in plan.Stages)
            for (int i = 1; i < stage.Length; i++) KeepWay(stage[i - 1], stage[i], StageMargin);
        foreach (var deck in city.Decks)
            foreach (var stop in plan.Places.Select(place => MetroPlatforms.Find(deck, place)).OfType<MetroPlatforms>())
                foreach (var strip in stop.GroundBelow()) Add(new(strip, Use.Way));
        foreach (var signal in city.Signals)
            Add(new(new(new(signal.Pole.X, signal.Pole.Z), Vector2.UnitY, new(SignalMargin)), Use.Taken));
    }

    public List<Thing> Things { get; } = [];

    /// <summary>Places a thing if there is room. Only one beside a street may reach over the street's edge.</summary>
    /// <param name="berth">Metres that it keeps from the footways besides their own clearance.</param>
    public bool TryPut(Thing thing, bool isByStreet = false, float berth = 0)
    {
        var kind = plan.Things[thing.Kind];
        thing = thing.Varied(kind);
        var footprint = Footprint.Of(thing, kind);
        var hindrances = Use.Edge | Use.Taken | (isByStreet ? 0 : Use.Verge) | kind.Solid switch
        {
            Solidity.Cover => Use.Flags,
            Solidity.None => Use.Thin,
            _ => Use.Thin | Use.Way,
        };
        if (IsClaimed(footprint, hindrances) || !IsLevel(footprint, kind.Roots) || !dry.Has(thing.At)) return false;
        if (berth > 0 && IsClaimed(footprint.Grow(berth), Use.Way)) return false;
        var (isTree, isLamp) = (kind.Crown > 0, kind is { Light: not null, IsUpright: true });
        if ((isTree || isLamp) && IsClaimed(footprint.Grow(LampToTree), isTree ? Use.Lamp : Use.Tree)) return false;
        if (isLamp && IsClaimed(footprint.Grow(LampToLamp), Use.Lamp)) return false;
        bool isWild = kind is { Vary: > 0, Crown: 0, Solid: Solidity.Thin or Solidity.Firm };
        var wild = !isWild ? 0 : kind.Of == Substance.Stone ? Use.Rock : kind.Solid == Solidity.Thin ? Use.Bush : 0;
        if (wild != 0 && IsClaimed(footprint.Grow(RockToBush), (Use.Rock | Use.Bush) ^ wild)) return false;
        if (roads.Has(thing.At) != (kind.On == Mount.Road) || BuildingAt(thing.At) != null) return false;
        if (isWild && paved.Has(thing.At)) return false;
        if (kind.Apart > 0 && !TryKeepApart(thing, kind.Apart)) return false;
        if (kind.Solid != Solidity.Cover)
            Add(new(footprint, (kind.Solid == Solidity.Thin && kind.Parts == null ? Use.Thin : Use.Taken) | (isTree ? Use.Tree : 0) | (isLamp ? Use.Lamp : 0) | wild));
        Things.Add(thing);
        if (kind.Legs is { } leg) Things.AddRange(kind.Boxes.Select(part => thing with { Kind = leg, At = thing.SpotOf(part.Foot) }));
        return true;
    }

    /// <summary>Places a thing on a roadway, which lies a kerb below all other ground.</summary>
    public void TryPutOnRoad(Thing thing) => TryPut(thing with { Lift = -FootWays.KerbHeight }, isByStreet: true);

    public void TryFence(string fence, Vector2 from, Vector2 to)
    {
        if (fence == "") return;
        var piece = Thing.Facing(fence, (from + to) / 2, Lines.Right(to - from));
        TryPut(piece with { Stretch = Vector2.Distance(from, to) / FencePiece });
    }

    public void KeepWay(Vector2 from, Vector2 to, float halfWidth) => Add(new(Footprint.Along(from, to, halfWidth), Use.Way));

    /// <summary>Takes the ground up to a distance in metres to each side of a place.</summary>
    public void Take(Vector2 at, float halfSide) => Add(new(new(at, Vector2.UnitY, new(halfSide)), Use.Taken));

    /// <summary>Takes the ground along a line, also from what else grows over the edges of paths.</summary>
    public void Take(Vector2 from, Vector2 to, float halfWidth) => Add(new(Footprint.Along(from, to, halfWidth), Use.Taken));

    /// <summary>Lays a thing that is part of a path, unless the ground was dug away there or is drawn at another height.</summary>
    public void Lay(Thing thing)
    {
        if (dry.Has(thing.At) && ground.Heights.DoubtAt(thing.At) <= MostDoubt) Things.Add(thing);
    }

    /// <summary>Adds a thing that is held by a house and needs no ground.</summary>
    public void Hang(Thing thing) => Things.Add(thing);

    /// <summary>The first wall on the line between two points.</summary>
    public Wall? WallBetween(Vector2 from, Vector2 to)
    {
        (float Share, Wall? Wall) nearest = (float.MaxValue, null);
        foreach (var building in buildings.Near(Vector2.Min(from, to), Vector2.Max(from, to)))
            for (int i = 0; i < building.Corners.Length; i++)
            {
                Vector2 start = building.Corners[i], end = building.Corners[(i + 1) % building.Corners.Length];
                if (!Lines.Meet(from, to, start, end, out float share, out _) || share >= nearest.Share) continue;
                var at = Vector2.Lerp(from, to, share);
                nearest = (share, new(building, i, at, ground.Heights.At(at)));
            }
        return nearest.Wall;
    }

    private static Area OutlineOf(RoadDeck deck)
        => Area.Strip(deck.Course, deck.HalfWidth + deck.Pavement + RoadDeck.WallWidth);

    private bool TryKeepApart(Thing thing, float apart)
    {
        if (loners.Exists(other => other.Kind == thing.Kind && Vector2.Distance(other.At, thing.At) < apart)) return false;
        loners.Add(thing);
        return true;
    }

    private Building? BuildingAt(Vector2 at) => buildings.Near(at, at).FirstOrDefault(building => building.Outline.Contains(at));

    private bool IsLevel(in Footprint footprint, float roots)
    {
        float middle = ground.Heights.At(footprint.Centre);
        if (middle < LowestGround || ground.IsWater(footprint.Centre) && !ground.IsDug(HeightGrid.Nearest(footprint.Centre))) return false;
        if (ground.Heights.DoubtAt(footprint.Centre) > Math.Max(MostDoubt, roots)) return false;
        foreach (int ahead in (ReadOnlySpan<int>)[-1, 1])
        {
            float one = ground.Heights.At(footprint.Corner(1, ahead)), opposite = ground.Heights.At(footprint.Corner(-1, -ahead));
            float slope = MathF.Abs(one - opposite) / (2 * footprint.Half.Length()), gap = MathF.Abs((one + opposite) / 2 - middle);
            if (slope > (roots > 0 ? SteepestBank : SteepestSlope) || gap > Math.Max(WidestGap, roots)) return false;
        }
        return true;
    }

    private bool IsClaimed(Footprint footprint, Use uses)
    {
        foreach (var cell in CellsOf(footprint))
        {
            if (!claims.TryGetValue(cell, out var near)) continue;
            foreach (var claim in near)
                if ((claim.Use & uses) != 0 && claim.Footprint.Overlaps(footprint)) return true;
        }
        return false;
    }

    private void ClaimRing(Vector2[] ring, Use use)
    {
        for (int i = 0; i < ring.Length; i++) Add(new(Footprint.Along(ring[i], ring[(i + 1) % ring.Length], Hair), use));
    }

    private void Add(Claim claim)
    {
        foreach (var cell in CellsOf(claim.Footprint))
        {
            if (!claims.TryGetValue(cell, out var near)) claims[cell] = near = [];
            near.Add(claim);
        }
    }

    private static IEnumerable<(int X, int Z)> CellsOf(Footprint footprint)
        => Squares.Touching(footprint.Centre - footprint.Extent, footprint.Centre + footprint.Extent, Cell);
}
