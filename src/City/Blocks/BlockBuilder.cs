using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>
/// Generates the buildings and yards of one block. Each block has a random seed of its own, so a change elsewhere in the plan leaves it as it is.
/// </summary>
internal sealed class BlockBuilder
{
    private const float ServiceAlley = 4.4f;

    /// <summary>Least area of a courtyard in square metres; the houses round a smaller one cover it.</summary>
    private const float LeastCourt = 90;

    /// <summary>Greatest height in metres of a pitched roof on a house in a yard.</summary>
    private const float BackRoof = 2.4f;

    /// <summary>By how many metres a house may stand above its street, to be level with the court behind it.</summary>
    private const float HighestBase = 1.6f;

    /// <summary>How often a block is built again with one more passage.</summary>
    private const int MostExtraPassages = 8;

    /// <summary>Largest number of floors of towers near the flight path through the Needle.</summary>
    private const int LowSkyFloors = 34;

    private readonly BlockSurroundings surroundings;
    private readonly Block block;
    private readonly BlockKind kind;
    private readonly Random random;
    private readonly YardFurnisher yards;
    private readonly BuiltBlock built = new();
    private readonly Area front;
    private readonly Area court;

    /// <summary>Distance from the pavement to the houses in metres.</summary>
    private readonly float plinth;

    private Area passages = Area.Empty;
    private PaintColour tint = PaintColour.White;
    private PaintColour wall = PaintColour.White;
    private string facade = "";
    private bool hasShops;
    private float roof;

    private BlockBuilder(BlockSurroundings surroundings, Block block)
    {
        (this.surroundings, this.block, kind) = (surroundings, block, block.Kind);
        random = new(block.Seed);
        // With chance of their own, other things in the yards leave the houses as they are.
        yards = new(surroundings.Plan, kind, new(block.Seed + 1), built);
        plinth = Math.Max(0.3f, kind.Depth * 0.035f);
        front = block.Area.Grow(-plinth, Corners.Mitred);
        court = kind.Form == BlockForm.Row
            ? Area.Union(block.Area.Grow(-kind.Depth, Corners.Mitred).Parts.Where(part => part.Size > LeastCourt)) : Area.Empty;
    }

    private IEnumerable<PlacePlan> NamedShops => surroundings.Plan.Places.Where(place => surroundings.Plan.ShopAt(place) >= 0);

    public static BuiltBlock Build(BlockSurroundings surroundings, Block block)
    {
        // Only the finished houses show where they close a yard in. The same chance builds them again with a passage into it.
        var closed = new List<Area>();
        while (true)
        {
            var builder = new BlockBuilder(surroundings, block);
            builder.Build(closed);
            if (ClosedYards.Among(builder.built.Buildings).FirstOrDefault() is not { } yard || closed.Count == MostExtraPassages) return builder.built;
            closed.Add(yard);
        }
    }

    private void Build(List<Area> closedYards)
    {
        var free = block.Area.Without(surroundings.Wharves);
        var forecourts = DivideIntoLots(free);
        foreach (var forecourt in forecourts)
            foreach (var open in forecourt.Without(surroundings.Sites).Parts) yards.Furnish(open, passages);
        OpenCourts([.. court.Parts, .. closedYards]);
        foreach (var lot in built.Lots) BuildOn(lot);
        ClearBackHouses();
        if (kind.Cottages > 0) BuildCottages();
        for (int i = 0; i < built.Buildings.Count; i++) built.Buildings[i] = PartyWalls.Measure(built.Buildings[i], built.Buildings);
        FurnishOpenGround(free, forecourts);
        if (kind.Trees > 0) yards.Plant(free.Without(surroundings.Sites).Without(surroundings.Views).Grow(-2.5f).Without(BuiltArea(2.5f)).Without(passages));
    }

    /// <summary>Divides the free land into lots. Those that touch a landmark become its forecourts and are returned.</summary>
    private List<Area> DivideIntoLots(Area free)
    {
        if (kind.Lot == 0) return [];
        var divider = new LotDivider(kind.Lot, random);
        foreach (var piece in free.Parts) divider.Divide(piece);
        var forecourts = divider.Lots.FindAll(surroundings.Sites.Overlaps);
        built.Lots.AddRange(divider.Lots.Except(forecourts));
        return forecourts;
    }

    /// <summary>Opens every courtyard to the street through a passage between two houses, wide enough for a car where the houses are large.</summary>
    private void OpenCourts(Area[] courts)
    {
        var ways = new List<Area>();
        foreach (var part in courts)
        {
            Vector2 inside = part.InnerPoint, outside = block.Area.NearestOnEdge(inside);
            var end = outside + Vector2.Normalize(outside - inside);
            ways.Add(Area.Strip([inside, end], kind.Depth < 12 ? 1.4f : 2.4f, Corners.Mitred));
            built.Passages.Add(new(outside, inside));
        }
        passages = Area.Union(ways);
    }

    /// <summary>Removes back houses that would cut a corner off their courtyard, or stand in a shaft of higher walls.</summary>
    private void ClearBackHouses()
    {
        while (built.Buildings.Exists(IsBackHouse) && FindInTheWay() is { } house) built.Buildings.Remove(house);

        Building? FindInTheWay()
        {
            var backHouses = built.Buildings.FindAll(IsBackHouse);
            var closed = Area.Union(ClosedYards.Among(built.Buildings)).Grow(2 * ClosedYards.HalfBody);
            return backHouses.Where(house => closed.Overlaps(house.Outline)).MinBy(house => house.Outline.Size)
                ?? backHouses.Find(house => ClosedYards.IsWell(house, built.Buildings));
        }

        static bool IsBackHouse(Building building) => building.Form == BuildingForm.BackHouse;
    }

    private void PickLooks()
    {
        if (kind.Tints is { } tints) tint = wall = Pick(tints);
        if (kind.Walls is { } walls) wall = Pick(walls);
        facade = kind.Facades is { } facades ? Pick(facades) : "";
        if (kind.WallsOf.TryGetValue(facade, out var own)) wall = Pick(own);
        hasShops = random.NextSingle() < kind.Shops;
        roof = random.NextSingle() < kind.Flat ? 0 : kind.Roof;
    }

    private void BuildOn(Area lot)
    {
        PickLooks();
        hasShops |= HoldsNamedShop(lot);
        switch (kind.Form)
        {
            case BlockForm.Row: BuildRowHouse(lot); break;
            case BlockForm.Tower: BuildTower(lot); break;
            case BlockForm.House: BuildHouse(lot); break;
            case BlockForm.Slab: BuildSlab(lot, BuildingForm.Slab, garden: 5, mostLong: 56, mostDeep: 14); break;
            case BlockForm.Shed: BuildSlab(lot, BuildingForm.Shed, garden: 5.5f, mostLong: 70, mostDeep: 45); break;
            case BlockForm.Stack: BuildStacks(lot); break;
            case BlockForm.Field: built.Yards.Add(new(lot, "grass", tint)); break;
        }
    }

    private bool HoldsNamedShop(Area lot)
    {
        const float beside = 8;
        return NamedShops.Any(shop => Vector2.Distance(Vector2.Clamp(shop.At, lot.Min, lot.Max), shop.At) < beside);
    }

    private void FurnishOpenGround(Area free, List<Area> forecourts)
    {
        var open = kind.Form == BlockForm.Row ? court.Without(Area.Union(forecourts)).Without(BuiltArea(0.4f))
            : kind.Lot == 0 ? free.Without(surroundings.Sites) : Area.Empty;
        foreach (var part in open.Parts) yards.Furnish(part, passages);
        if (kind.Form != BlockForm.Tower) return;
        var behind = block.Area.Grow(-ServiceAlley / 2, Corners.Mitred).Shared(free);
        foreach (var alley in behind.Without(Area.Union([surroundings.Sites, BuiltArea(0), .. forecourts])).Parts) yards.FurnishAlley(alley, passages);
    }

    private Area BuiltArea(float room) => Area.Union(built.Buildings.Select(building => building.Outline.Grow(room)));

    private T Pick<T>(T[] from) => from[random.Next(from.Length)];

    /// <summary>A random height for a building of this kind; 0 for one without floors.</summary>
    private float PickHeight()
    {
        int floors = random.Next(kind.Low, kind.High + 1);
        return floors > 0 ? floors * Building.Storey + Building.TallerGroundFloor : 0;
    }

    /// <summary>A terraced house: wall to wall along the street, with a courtyard behind.</summary>
    private void BuildRowHouse(Area lot)
    {
        Add(lot.Shared(front).Without(court).Without(passages), PickHeight(), BuildingForm.Row);
        if (random.NextSingle() >= kind.Sheds) return;
        float height = Building.Storey * random.Next(1, Math.Max(2, kind.Low)) + 0.5f;
        Add(lot.Shared(court).Without(passages), height, BuildingForm.BackHouse);
    }

    /// <summary>A tower on a podium. The tallest gather round the crown of the city.</summary>
    private void BuildTower(Area lot)
    {
        float nearness = MathF.Exp(-Vector2.DistanceSquared(lot.Centre, surroundings.Plan.Crown) / (230 * 230));
        float luck = 0.15f + 0.85f * MathF.Pow(random.NextSingle(), 1.5f);
        int floors = (int)float.Lerp(kind.Low, kind.High, nearness * luck);
        if (surroundings.LowSky.Overlaps(lot)) floors = Math.Min(floors, LowSkyFloors);
        var podium = lot.Grow(-ServiceAlley / 2, Corners.Mitred);
        if (podium.IsEmpty) return;
        if (floors < 11)
        {
            Add(podium, floors * Building.Storey + Building.TallerGroundFloor, BuildingForm.Office);
            return;
        }
        float podiumHeight = random.Next(3, 6) * Building.Storey + Building.TallerGroundFloor;
        int before = built.Buildings.Count;
        Add(podium, podiumHeight, BuildingForm.Podium);
        if (built.Buildings.Count == before || LongBox.Around(podium) is not { } box) return;
        var shaft = box.Inner(0.62f + 0.12f * random.NextSingle(), 36, 30).Shared(podium);
        foreach (var tier in TowerTiers.Of(shaft, floors, random))
            Add(tier.Outline, tier.Floors * Building.Storey, tier.Form, built.Buildings[^1].Top);
    }

    /// <summary>A free-standing slab. Some lots stay open.</summary>
    private void BuildSlab(Area lot, BuildingForm form, float garden, float mostLong, float mostDeep)
    {
        float height = random.NextSingle() < kind.Open && !HoldsNamedShop(lot) ? 0 : PickHeight();
        if (height == 0)
        {
            yards.Furnish(lot, passages);
            return;
        }
        var inner = lot.Grow(-garden, Corners.Mitred);
        if (LongBox.Around(inner) is { } box) Add(box.Inner(0.95f, mostLong, mostDeep).Shared(inner), height, form);
    }

    /// <summary>A detached house near the street, front towards it, with a garden round it. Lots behind the houses, or too small for one, are shared.</summary>
    private void BuildHouse(Area lot)
    {
        Vector2 centre = lot.Centre, near = block.Area.NearestOnEdge(centre);
        float away = Vector2.Distance(centre, near);
        if (away is < 6 or > 26)
        {
            yards.Furnish(lot, passages);
            return;
        }
        var facing = (near - centre) / away;
        float wide = kind.Grand ? 15 + 2.5f * random.NextSingle() : 9.5f + 4 * random.NextSingle();
        float deep = (kind.Grand ? 10.5f : 7.5f) + 2 * random.NextSingle();
        float turn = MathF.Atan2(facing.X, facing.Y) * 180 / MathF.PI;
        var inner = lot.Grow(-1.3f, Corners.Mitred);
        var at = near - facing * Math.Max(4.5f + deep / 2, Math.Min(away, 13));
        foreach (float size in (float[])[1, 0.85f, 0.7f])
        {
            var house = Area.Box(at, new Vector2(wide, deep) * size, turn);
            if (!inner.Contains(house)) continue;
            Add(house, PickHeight(), BuildingForm.House);
            if (kind.Grand) AddWings(inner, at, new Vector2(wide, deep) * size, facing, turn);
            return;
        }
        yards.Furnish(lot, passages);
    }

    private void BuildCottages()
    {
        foreach (var (at, turn) in CottagePlots.Find(surroundings, block.Area, kind.Cottages))
        {
            PickLooks();
            Add(Area.Box(at, new(9.5f + 4 * random.NextSingle(), 7.5f), turn), PickHeight(), BuildingForm.House);
        }
    }

    /// <summary>Adds single-storey wings with a terrace on top to the house that was built last.</summary>
    private void AddWings(Area garden, Vector2 house, Vector2 size, Vector2 facing, float turn)
    {
        const float wide = 5.6f, hair = 0.02f;
        var main = built.Buildings[^1];
        foreach (float side in (float[])[-1, 1])
        {
            var wing = Area.Box(house + Lines.Right(facing) * side * ((size.X + wide) / 2 + hair), new(wide, size.Y - 2.5f), turn);
            if (random.Next(4) == 0 || !garden.Contains(wing)) continue;
            var corners = wing.Outline;
            built.Buildings.Add(new(
                corners, BuildingForm.House, main.Bottom, main.Floor, main.Floor + Building.Storey + Building.TallerGroundFloor,
                RoofHeight: 0, facade, wall, tint, [.. corners.Select(_ => WallUse.Court)], new bool[corners.Length], HasShops: false));
        }
    }

    /// <summary>Container stacks in pairs of rows, with lanes for lorries between them.</summary>
    private void BuildStacks(Area lot)
    {
        const float length = 12.2f, width = 2.4f, height = 2.6f;
        var inner = lot.Grow(-5, Corners.Mitred);
        if (LongBox.Around(inner) is not { } box) return;
        for (float across = 1.5f; across < box.Width; across += across % 12 < 6.5f ? 2.6f : 7)
            for (float along = 6.5f; along < box.Length; along += 13)
            {
                int high = random.Next(0, 5);
                if (kind.Tints is { } tints) (wall, tint) = (Pick(tints), Pick(tints));
                var stack = Area.Box(box.At(along, across), new(width, length), box.Turn);
                if (high > 0 && inner.Contains(stack)) Add(stack, high * height, BuildingForm.Stack);
            }
    }

    private void Add(Area outline, float height, BuildingForm form, float? foot = null)
    {
        if (height <= 0) return;
        foreach (var piece in outline.Parts)
        {
            float leastWidth = form == BuildingForm.Stack ? 0.9f : 1.3f;
            if (piece.Size < 28 || piece.Size / piece.EdgeLength < leastWidth) continue;
            if (piece.Holes.Length > 0)
            {
                AddHalves(piece, height, form, foot);
                continue;
            }
            bool hasOddCorners = form is BuildingForm.Row or BuildingForm.BackHouse or BuildingForm.Office or BuildingForm.Podium;
            var body = hasOddCorners ? WithFewCorners(piece) : piece;
            var corners = body.Outline;
            var uses = UsesOfWalls(corners, form);
            float bottom = foot ?? corners.Min(surroundings.Ground.At) - 0.5f, floor = foot ?? FloorOf(corners, uses, form);
            float roofHeight = form == BuildingForm.BackHouse ? MathF.Min(roof, BackRoof) : roof;
            built.Buildings.Add(new(
                corners, form, bottom, floor, floor + height, roofHeight, facade, wall, tint, uses, GablesOf(corners, form), hasShops));
        }
    }

    /// <summary>
    /// Height of the ground floor: just above the highest pavement before the house, or above its court where that lies higher. Where it lies much higher it
    /// buries a part of the back. Where a house stands alone the ground is levelled later, at half its slope.
    /// </summary>
    private float FloorOf(Vector2[] corners, WallUse[] uses, BuildingForm form)
    {
        float highest = corners.Max(surroundings.Ground.At), lowest = corners.Min(surroundings.Ground.At);
        if (form is BuildingForm.House or BuildingForm.Slab or BuildingForm.Shed or BuildingForm.Stack) return (highest + lowest) / 2 + Building.Doorstep;
        float atStreet = HighestBefore(WallUse.Street);
        // Doors to the street follow the pavement, so that a house on its lower side may stand as high as the court behind it.
        return (atStreet > float.MinValue ? Math.Clamp(HighestBefore(WallUse.Court), atStreet, atStreet + HighestBase) : highest) + Building.Doorstep;

        float HighestBefore(WallUse use)
            => Enumerable.Range(0, corners.Length).Where(wall => uses[wall] == use)
                .Select(wall => Math.Max(surroundings.Ground.At(corners[wall]), surroundings.Ground.At(corners[(wall + 1) % corners.Length])))
                .DefaultIfEmpty(float.MinValue).Max();
    }

    /// <summary>Builds a house round a yard of its own as two halves, since an outline can't have a hole.</summary>
    private void AddHalves(Area piece, float height, BuildingForm form, float? foot)
    {
        float middle = Area.Of(piece.Holes[0]).Centre.X;
        var east = Area.Of([new(middle, -2000), new(2000, -2000), new(2000, 2000), new(middle, 2000)]);
        Add(piece.Shared(east), height, form, foot);
        Add(piece.Without(east), height, form, foot);
    }

    /// <summary>
    /// Simplifies an outline. Street corners and bends give up to 28 corners; houses are built with few, and the plinth takes up the difference.
    /// </summary>
    private Area WithFewCorners(Area piece)
    {
        var corners = piece.Outline.ToList();
        while (corners.Count > 4)
        {
            int least = 0;
            for (int i = 1; i < corners.Count; i++)
                if (OffsetOf(corners, i) < OffsetOf(corners, least)) least = i;
            if (OffsetOf(corners, least) > (corners.Count > 8 ? 2 * plinth : plinth)) break;
            corners.RemoveAt(least);
        }
        var plain = Area.Of(corners);
        bool isClose = !plain.IsEmpty && piece.Grow(plinth * 0.95f).Contains(plain) && plain.Without(piece).Size < 0.45f;
        return isClose && plain.Parts.Count() == 1 ? plain : piece;
    }

    /// <summary>Distance of a corner from the line between its neighbours.</summary>
    private static float OffsetOf(List<Vector2> corners, int i)
    {
        Vector2 before = corners[(i + corners.Count - 1) % corners.Count], after = corners[(i + 1) % corners.Count];
        return MathF.Abs(Vector2.Dot(corners[i] - before, Lines.Right(Vector2.Normalize(after - before))));
    }

    private WallUse[] UsesOfWalls(Vector2[] corners, BuildingForm form)
    {
        var uses = new WallUse[corners.Length];
        for (int i = 0; i < uses.Length; i++)
        {
            var middle = (corners[i] + corners[(i + 1) % corners.Length]) / 2;
            uses[i] = form switch
            {
                BuildingForm.Row => front.DistanceToEdge(middle) < 0.8f ? WallUse.Street
                    : passages.DistanceToEdge(middle) < 0.3f || !court.IsEmpty && court.DistanceToEdge(middle) < 0.8f ? WallUse.Court : WallUse.Party,
                BuildingForm.Podium or BuildingForm.Office or BuildingForm.Slab => block.Area.DistanceToEdge(middle) < 9 ? WallUse.Street : WallUse.Court,
                _ => WallUse.Court,
            };
        }
        if (form == BuildingForm.House) uses[FrontOf(corners)] = WallUse.Street;
        if (form == BuildingForm.Shed && hasShops) uses[ShopWallOf(corners)] = WallUse.Street;
        return uses;
    }

    /// <summary>Index of the wall that faces a shop of the plan. A shed has no front otherwise.</summary>
    private int ShopWallOf(Vector2[] corners)
        => Enumerable.Range(0, corners.Length)
            .MinBy(wall => NamedShops.Min(shop => Lines.Nearest([corners[wall], corners[(wall + 1) % corners.Length]], shop.At).Away));

    /// <summary>Index of the front wall: the one nearest to the street that still has room for a porch.</summary>
    private int FrontOf(Vector2[] corners)
    {
        const float porch = 3.2f;
        return Enumerable.Range(0, corners.Length).MinBy(wall =>
        {
            Vector2 from = corners[wall], to = corners[(wall + 1) % corners.Length], ahead = Lines.Right(Vector2.Normalize(to - from)) * porch;
            bool hasRoom = block.Area.Contains(Area.Of([from, from + ahead, to + ahead, to]));
            return (!hasRoom, block.Area.DistanceToEdge((from + to) / 2));
        });
    }

    /// <summary>
    /// Which walls are gables. A terraced house has eaves to street and courtyard, and gables to its neighbours; a cottage has gables at its short
    /// ends.
    /// </summary>
    private bool[] GablesOf(Vector2[] corners, BuildingForm form)
    {
        int count = corners.Length;
        var gables = new bool[count];
        if (roof <= 0 && form != BuildingForm.Row) return gables;
        for (int i = 0; i < count; i++)
        {
            Vector2 from = corners[i], to = corners[(i + 1) % count], next = corners[(i + 2) % count];
            var middle = (from + to) / 2;
            gables[i] = form switch
            {
                BuildingForm.Row => front.DistanceToEdge(middle) > 0.8f && (court.IsEmpty || court.DistanceToEdge(middle) > 0.8f),
                BuildingForm.House or BuildingForm.Shed when !kind.Grand => Vector2.Distance(from, to) < Vector2.Distance(to, next),
                _ => false,
            };
        }
        return gables;
    }
}
