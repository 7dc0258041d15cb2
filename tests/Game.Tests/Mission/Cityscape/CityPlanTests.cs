/*
 * Checks the city plan and the city built from it: names, spacing, shops, lanes, paint, light,
 * water, parked cars, storage and footways. The plan is parsed once; the built city and its
 * content are made when a test first asks for them, and then shared, so tests must leave them
 * unchanged. Most tests measure those shared objects, while a few need nothing but the plan. The
 * test with moved streets builds a second city from an altered copy of the plan, and it ends in
 * AssertSound, as does the check of the city as planned.
 */
using System.Numerics;
using Halyard.City;
using Halyard.City.Blocks;
using Halyard.City.Checks;
using Halyard.City.Furnishing;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Look.Houses;
using Halyard.City.Plan;
using Halyard.City.Storage;
using Halyard.City.Streets;
using Halyard.Engine.Content;
using Halyard.Engine.Geometry;
using Halyard.Engine.Navigation;

namespace Halyard.Game.Tests.Mission.Cityscape;

public sealed class CityPlanTests
{
    /// <summary>
    /// Static fields are set in the order they are written, so the bytes must stand above the plan
    /// parsed from them. They are kept because the store tests load by the same bytes.
    /// </summary>
    private static readonly byte[] PlanFile = File.ReadAllBytes(ContentFolder.Find().PathOf("city/city.json"));
    private static readonly CityPlan Plan = CityPlan.Parse(PlanFile);

    /// <summary>
    /// Asking for Content builds City first. A Lazy made this way lets one thread build while
    /// others wait, and it keeps an exception too: if building fails, each test that asks
    /// afterwards fails with the same one.
    /// </summary>
    private static readonly Lazy<BuiltCity> City = new(() => new(Plan));
    private static readonly Lazy<CityContent> Content = new(() => CityContent.Of(City.Value));

    /// <summary>Places and people that quests, texts and signs speak of.</summary>
    private static readonly string[] Known =
    [
        "Old Moorings", "The Masts", "The Stays", "Lantern Row", "Ballast Quay", "The Kilns", "The Bunks", "Long Sands", "Patience Point",
        "Crown Hill", "Plumb Park", "College Green", "The Saucers", "Upbeck", "Windrow Field",
        "Town Hall", "The Needle", "The Great Cleat", "Even Keel", "The Four Aunts", "Lullade Tower", "The Anvil", "Half Pier", "Patience Light",
        "The Hole", "The Plumb", "College of Knots and Navigation", "The Giant Teacup", "The Tied Barn", "The Windsock",
        "Riggers' Hall", "St. Bramble's", "Whistle House", "The Brig", "Fish Market", "The Drydock", "The Belt", "Long Bridge", "Low Bridge",
        "The Straw", "The Plumb Line", "The station formerly below Crown Hill",
        "Reserve depot", "Fence of the Hole", "Fish Market cellars", "Canal Steps", "The Cannery", "Lullade plant",
        "The Spill", "Kiln Cut", "The Kettle", "The Milk Jug", "The Lookout", "The Overture", "The Heavy Hat", "The Bitter Pilot", "Crow's Nest",
        "The Late Ferry", "Upper Halyard", "Robots' car park",
        "Dot Hawser", "Pim Tolley", "Jonah Brill", "Juniper Stroud", "Silas Pym", "Odalys Roe", "Dr. Sorrel Okoro", "Hollis Quay",
        "Sergeant Prosper Dunn", "Mrs. Selma Sallow", "Oswin Teale", "Barnaby Reed", "Major Merrick Thrupp", "Mortimer Dace", "Zinnia Pell",
    ];

    /// <summary>
    /// Except leaves the known names that the plan lacks, so a failure lists just those. Names that
    /// only the plan has don't matter.
    /// </summary>
    [Fact]
    public void Everything_that_the_game_speaks_of_stands_in_the_plan() => Assert.Empty(Known.Except(Plan.Names()));

    [Fact]
    [NeedsCity]
    public void The_city_keeps_its_rules() => AssertSound(City.Value, Content.Value);

    [Fact]
    [NeedsCity]
    public void Every_kind_of_thing_finds_a_place_and_keeps_its_distance_from_its_like()
    {
        // On the bed of the sea only wrecks keep an order.
        var things = Replacements.Apply(City.Value.Things, Plan).Where(thing => !thing.IsSunken || Plan.Things[thing.Kind].On == Mount.Bed)
            .ToLookup(thing => thing.Kind, thing => thing.At);
        // Goes through the kinds of the plan, not the things found, so a kind without a single
        // thing is noticed: the lookup gives an empty sequence for it and the first assert fails.
        foreach (var (name, kind) in Plan.Things)
        {
            Vector2[] spots = [.. things[name]];
            Assert.True(spots.Length > 0, $"no {name} stands in the city");
            // Each spot is compared with those before it, which meets every pair once. Kinds whose
            // Apart is 0 skip the loop and need only be present.
            for (int i = 0; i < spots.Length && kind.Apart > 0; i++)
            {
                // What takes another's room may stand in pairs, each a little off the middle.
                var (pair, apart) = kind.Replaces != null ? (2 * kind.Width, kind.Apart - 2 * kind.Width) : (0, kind.Apart);
                // Forbidden are gaps from pair up to, but not including, apart. A replacing kind
                // with Width 1 and Apart 20 may stand closer than 2 or at least 18 away; a kind
                // that replaces nothing has pair 0, so even two on one spot fail.
                Assert.DoesNotContain(spots[..i], other => Vector2.Distance(other, spots[i]) is var gap && gap >= pair && gap < apart);
            }
        }
    }

    [Fact]
    [NeedsCity]
    public void Every_shop_of_the_plan_has_its_front_near_its_place()
    {
        var buildings = City.Value.Blocks.Built.Buildings;
        var signs = new ShopSigns(Plan, buildings);
        // Keyed by what the sign says, with the middle of the door on the ground as value: the
        // start of the wall plus the way along it.
        var doors = Frontages.ShopsOf(buildings).ToLookup(
            shop => signs.At(shop.Wall, shop.Frontage), shop => shop.Wall.Frame.From + shop.Wall.Frame.Along * shop.Wall.MiddleOf(shop.Frontage.Door));
        // A shop whose sign hangs nowhere gets an empty sequence from the lookup and so fails as
        // well. A front of the right shop counts only within 25 of the planned place.
        Assert.All(Plan.Places.Where(place => place.Kind.StartsWith("Shop/")),
            place => Assert.Contains(doors[Plan.ShopAt(place)], door => Vector2.Distance(door, place.At) < 25));
    }

    /// <summary>But theatres stand side by side, each with its ticket office.</summary>
    [Fact]
    [NeedsCity]
    public void No_business_has_two_branches_side_by_side()
    {
        const float nextDoor = 10;
        var buildings = City.Value.Blocks.Built.Buildings;
        var signs = new ShopSigns(Plan, buildings);
        var branches = Frontages.ShopsOf(buildings).ToLookup(
            shop => signs.At(shop.Wall, shop.Frontage), shop => shop.Wall.Frame.From + shop.Wall.Frame.Along * shop.Wall.MiddleOf(shop.Frontage.Door));
        // Fronts whose sign gives no shop have a null key and are left out. A door is told from
        // the others by its point, so it doesn't count as its own neighbour; doors 9 apart fail,
        // doors 10 apart pass.
        foreach (var doors in branches.Where(branch => branch.Key is { } shop && Plan.Shops[shop].Trade != Trade.Foyer))
            Assert.DoesNotContain(doors, door => doors.Any(other => other != door && Vector2.Distance(other, door) < nextDoor));
    }

    [Fact]
    [NeedsCity]
    public void Cars_turn_round_the_island_at_the_end_of_a_street_without_touching_it()
    {
        const float halfCar = 1;
        var (points, islands) = (City.Value.Lanes.Points, City.Value.Surfaces.Medians);
        var ends = City.Value.Streets.Nodes.Where(RoadSurfaces.HasIsland).ToList();
        // Without this the loop below could pass by having nothing to look at.
        Assert.NotEmpty(ends);
        foreach (var end in ends)
        {
            // The island must really be among the medians, or no lane could overlap it and the
            // next check would prove nothing.
            Assert.True(islands.Contains(end.At));
            // Links are indices into the same list of points. Each link that starts within the
            // turning radius is widened to a car's breadth and tried, even if it ends farther out.
            foreach (var point in points.Where(point => Vector2.Distance(point.Ground, end.At) < RoadSurfaces.TurningRadius))
                Assert.DoesNotContain(point.Links, link => islands.Overlaps(Area.Strip([point.Ground, points[link].Ground], halfCar)));
        }
    }

    [Fact]
    [NeedsCity]
    public void Every_cash_machine_and_gym_of_the_plan_has_its_machine()
    {
        foreach (var (name, kind) in Plan.Things.Where(thing => thing.Value.Serves != null))
        {
            var machines = City.Value.Things.FindAll(thing => thing.Kind == name);
            var places = Plan.Places.Where(place => place.Kind == kind.Serves).ToList();
            // Distance alone isn't enough: two places 30 apart with one machine between them would
            // both find it within 40, but here 2 is not 1.
            Assert.Equal(places.Count, machines.Count);
            Assert.All(places, place => Assert.Contains(machines, machine => Vector2.Distance(machine.At, place.At) < 40));
        }
    }

    /// <summary>Nobody mends setts with tar, or paints lanes on them.</summary>
    [Fact]
    [NeedsCity]
    public void Asphalt_is_mended_with_asphalt_and_setts_are_left_alone()
    {
        // The setts are drawn in by 0.2, so that a mark which just reaches their edge isn't
        // counted as lying on them.
        var setts = new AreaFinder(City.Value.Surfaces.Cobbles.Grow(-0.2f));
        // Of lines and dividers only the middle is tested, so one may begin or end on setts.
        Assert.DoesNotContain(City.Value.Marks, mark => mark.Kind is MarkKind.Line or MarkKind.Divider && setts.Has((mark.From + mark.To) / 2));
        var mends = City.Value.Marks.Where(mark => mark.Kind is MarkKind.Patch or MarkKind.NewLane or MarkKind.Bleached or MarkKind.Collar).ToList();
        // All four kinds must occur in the city, or the corners below would say nothing about the
        // missing one.
        Assert.Equal(4, mends.DistinctBy(mark => mark.Kind).Count());
        foreach (var mark in mends)
        {
            // Half the width, square to the run of the mark; added to and taken from both ends it
            // gives the four corners. The mark needs some length, since a zero vector can't be
            // normalized.
            var aside = Lines.Right(Vector2.Normalize(mark.To - mark.From)) * mark.Width / 2;
            Assert.DoesNotContain([mark.From - aside, mark.From + aside, mark.To - aside, mark.To + aside], corner => setts.Has(corner));
        }
    }

    /// <summary>However wide a road is, nobody who drives or stands on it has nothing but asphalt before him.</summary>
    [Fact]
    [NeedsCity]
    public void Setts_kerbs_or_paint_are_never_far_on_a_road()
    {
        const float near = 7;
        var asphalt = new AreaFinder(City.Value.Surfaces.Roads.Without(City.Value.Surfaces.Cobbles));
        // These marks look like asphalt or dirt to a driver, so they don't count as paint that
        // breaks up the surface.
        MarkKind[] wear = [MarkKind.Patch, MarkKind.Seam, MarkKind.NewLane, MarkKind.Bleached, MarkKind.Collar, MarkKind.Cover, MarkKind.Tyre];
        // Marks are sorted by their middles into square cells as wide as the distance asked for,
        // so that each lane point need look at a few cells instead of every mark.
        var paint = City.Value.Marks.Where(mark => !wear.Contains(mark.Kind)).Select(mark => (mark.From + mark.To) / 2).ToLookup(Cell);
        var bare = City.Value.Lanes.Points.Where(point => !City.Value.Lanes.IsOffGround(point) && IsBare(point.Ground)).Select(point => point.Ground);
        Assert.Empty(bare);

        // Floor keeps cells equally wide on both sides of zero: x = -3 falls into cell -1, where a
        // plain cast would put it into cell 0 together with x = 3.
        static (int, int) Cell(Vector2 at) => ((int)MathF.Floor(at.X / near), (int)MathF.Floor(at.Y / near));

        bool IsBare(Vector2 at)
        {
            // Sixteen probes on a circle of radius 7, then sixteen at 3.5. One that misses the
            // asphalt has found setts or the edge of the road, and the place isn't bare.
            for (int i = 0; i < 32; i++)
                if (!asphalt.Has(at + Lines.Polar(i % 16 * MathF.Tau / 16) * (i < 16 ? near : near / 2))) return false;
            // A mark nearer than 7 can lie no farther off than the next cell, so nine cells are
            // enough. The distance is still measured, because their corners reach beyond 7.
            for (int x = -1; x <= 1; x++)
                for (int z = -1; z <= 1; z++)
                    if (paint[Cell(at + new Vector2(x, z) * near)].Any(mark => Vector2.Distance(mark, at) < near)) return false;
            return true;
        }
    }

    [Fact]
    [NeedsCity]
    public void By_night_streets_have_pools_of_light_and_nobody_walks_through_the_dark()
    {
        // The first two are levels of light, the last two shares of the pavement points. Fewer
        // than 2% may lie below 0.02, yet more than 10% must lie below 0.2, so neither unlit nor
        // evenly lit streets pass.
        const float dark = 0.02f, between = 0.2f, mostDark = 0.02f, leastBetween = 0.1f;
        var light = new NightLight(Plan, City.Value.Things);
        // Takes walk points only along streets that are for cars and have lamps; footpaths and
        // unlit lanes aren't judged.
        float[] pavements = [.. City.Value.Walks.Points.Where(point => point.Edge is { Kind: { ForCars: true, Lamps: > 0 } }).Select(point => light.At(point.Ground))];
        float gaps = ShareBelow(dark), shade = ShareBelow(between);
        Assert.True(gaps < mostDark && shade > leastBetween, $"{gaps:P1} dark, {shade:P1} between pools");

        // Without any points this is 0 divided by 0f, which is NaN; comparisons with it are false,
        // so the test fails instead of passing on nothing.
        float ShareBelow(float most) => pavements.Count(there => there < most) / (float)pavements.Length;
    }

    /// <summary>
    /// Only the sixteen largest are compared, by size from the greatest down; smaller junctions may
    /// repeat a design.
    /// </summary>
    [Fact]
    [NeedsCity]
    public void No_two_of_the_largest_junctions_have_the_same_floor()
        => Assert.Distinct(City.Value.Surfaces.Designs.OrderByDescending(design => JunctionFloor.Between(design.Key).Size).Take(16).Select(design => design.Value));

    /// <summary>Street trees stand so near the kerb that leaves have room on one side only.</summary>
    [Fact]
    [NeedsCity]
    public void Leaves_lie_below_most_street_trees()
    {
        var things = City.Value.Things.ToLookup(thing => thing.Kind, thing => thing.At);
        // A lime counts as a street tree if a pit has exactly the same position, with no
        // tolerance, so both must be placed from one value.
        var limes = things["lime"].Where(tree => things["tree_pit"].Contains(tree)).ToList();
        int shedding = limes.Count(tree => things["leaves"].Any(leaves => Vector2.Distance(leaves, tree) < 1.2f));
        // Whole division still asks for more than half: of 5 limes 3 must shed, as 5 / 2 is 2.
        // With no limes 0 > 0 fails.
        Assert.True(shedding > limes.Count / 2, $"{shedding} of {limes.Count}");
    }

    [Fact]
    [NeedsCity]
    public void Boulders_and_bushes_lie_on_soft_ground()
    {
        string[] wild = ["rock", "gorse", "shrub"], hard = [Surfaces.Paving, Surfaces.Cobbles, Surfaces.Hardstanding];
        // Keeps for each tile only its hard patches seen from near. A thing that lies outside the
        // tiles has no key here and throws.
        var tiles = Content.Value.Tiles.Index().ToDictionary(tile => Tile.Of(tile.Index), tile => tile.Item.Ground.Patches.Where(IsHard));
        Assert.Empty(
            from thing in City.Value.Things
            where wild.Contains(thing.Kind)
            from patch in tiles[Tile.At(thing.At)]
            where Covers(patch, thing.At)
            select $"{thing.Kind} at {thing.At:F0} on {patch.Surface}");

        bool IsHard(GroundPatch patch) => patch.Use.HasFlag(GroundUse.Near) && hard.Contains(patch.Surface);

        // Takes three corners at a time, as seen from the point. It is inside when all three cross
        // products are positive, so triangles must be wound that way round, and a point exactly on
        // an edge isn't covered.
        static bool Covers(GroundPatch patch, Vector2 at) => patch.Triangles.Select(corner => patch.Points[corner] - at).Chunk(3)
            .Any(way => Lines.Cross(way[0], way[1]) > 0 && Lines.Cross(way[1], way[2]) > 0 && Lines.Cross(way[2], way[0]) > 0);
    }

    /// <summary>A stone stops a car dead, a bush doesn't, so whoever drives through a bush must not meet one.</summary>
    [Fact]
    [NeedsCity]
    public void No_boulder_is_hidden_behind_a_bush()
    {
        const float hidden = 5;
        var bushes = City.Value.Things.FindAll(thing => thing.Kind is "gorse" or "shrub");
        var boulders = City.Value.Things.FindAll(thing => thing.Kind == "rock");
        // A city without boulders would otherwise pass the next line untested.
        Assert.NotEmpty(boulders);
        Assert.DoesNotContain(boulders, boulder => bushes.Exists(bush => Vector2.Distance(bush.At, boulder.At) < hidden));
    }

    [Fact]
    public void Goods_stand_in_stacks_with_room_for_a_car_between_them()
    {
        const float halfCar = 2;
        var built = new BuiltBlock();
        new YardFurnisher(Plan, Plan.Kinds["works"], new(1), built).Fill(Plan.Yards["cargo"], Area.Box(Vector2.Zero, new(160, 90), 25));
        var goods = Area.Union(built.Things.SelectMany(thing => thing.Obstacles(Plan.Things[thing.Kind])));
        // Growing by 0.2 joins goods with hardly a gap between them, so each remaining part is one
        // stack.
        int stacks = goods.Grow(0.2f).Parts.Count();
        // At least ten stacks, with ten things or more in each on average: 300 things allow 30
        // stacks at most, and fewer than 100 things can't pass.
        Assert.InRange(stacks, 10, built.Things.Count / 10);
        // Both sides of a gap grow by 2, so stacks less than about 4 apart would run together and
        // lower the count. The same count means that every gap is wide enough.
        Assert.Equal(stacks, goods.Grow(halfCar).Parts.Count());
    }

    /// <summary>From a roof one sees thousands of them.</summary>
    [Fact]
    public void Trees_are_cheap_from_afar()
    {
        using var test = new TestWorld();
        // Things with a crown are the trees. Three indices make a triangle, so the last level of
        // the model's first part must have 6 to 24 of them.
        foreach (var (name, _) in Plan.Things.Where(thing => thing.Value.Crown > 0))
            Assert.InRange(test.World.Models.Get("city/" + name).Parts[0].Levels[^1].WithArrays().Indices.Length / 3, 6, 24);
    }

    [Fact]
    [NeedsCity]
    public void Parked_cars_suit_their_quarters_and_are_as_solid_as_they_look()
    {
        ParkedCar[] cars = Content.Value.Parked;
        Assert.Equal(ParkedKind.Cloudbank, CommonestIn("Ballast Quay"));
        Assert.Equal(ParkedKind.Overcast, CommonestIn("The Masts"));

        using var test = new TestWorld();
        // Each kind is measured once, however many cars of it are parked. Length and height of the
        // visible model may differ from the solid body by 0.3.
        foreach (var kind in cars.Select(car => car.Kind).Distinct())
        {
            var seen = test.World.Models.Get(kind.StillModel).Bounds;
            Assert.Equal(seen.Max.Z - seen.Min.Z, kind.Body.Z, 0.3f);
            Assert.Equal(seen.Max.Y, kind.Roof.X, 0.3f);
        }

        ParkedKind CommonestIn(string name)
        {
            // Single throws if the plan has no quarter of this name or more than one. MaxBy throws
            // too if no car is parked there, since it has no pair to return.
            var quarter = Area.Of(Plan.Quarters.Single(quarter => quarter.Name == name).At);
            return cars.Where(car => quarter.Contains(car.At)).CountBy(car => car.Kind).MaxBy(count => count.Value).Key;
        }
    }

    [Fact]
    [NeedsCity]
    public void Water_is_where_the_plan_has_it_and_roads_are_dry()
    {
        var city = Content.Value;
        var boxes = CityWaters.Find(Plan, city.Ground);
        Assert.InRange(boxes.Count, 2, 40);
        for (int i = 0; i < HeightGrid.Count; i++)
        {
            var place = HeightGrid.PlaceOf(i);
            // The point tried lies on the floor itself. Both answers must agree, so a dry hollow
            // below zero may not be in a box of water any more than a wet spot may be outside one;
            // a floor at -0.2 is passed over.
            float floor = city.Ground.FloorOf(i);
            // At the edge of a beach nobody can tell.
            if (floor < -0.3f) Assert.True(IsWet(new(place.X, floor, place.Y)) == city.Ground.IsWet(i), $"{place}, floor {floor}");
        }
        foreach (var roads in new[] { city.Cars, city.People })
            for (int i = 0; i < roads.Count; i++) Assert.False(IsWet(roads[i].Point), $"{roads[i].Point}");

        bool IsWet(Vector3 point) => boxes.Exists(box => box.Contains(point));
    }

    [Fact]
    [NeedsCity]
    public void The_same_plan_gives_the_same_city_and_a_file_brings_it_back()
    {
        string folder = Directory.CreateTempSubdirectory().FullName, other = Path.Combine(folder, "other.city"), unused = Path.Combine(folder, "unused.city");
        File.WriteAllText(other, "");
        File.WriteAllText(unused, "");
        // Dated back to twice the time that unused files are kept, so loading must delete it,
        // while the other file, just written, must stay.
        File.SetLastWriteTimeUtc(unused, DateTime.UtcNow - 2 * CityStore.KeptUnused);
        // The builder given to the store hands out the shared content, so a load that has to build
        // costs little here.
        var store = new CityStore(folder, _ => Content.Value);

        // That of the game was built by whoever needed it first, in most cases another program.
        byte[] stored = Pack(CityStore.Load(ContentFolder.Find())), first = Pack(store.Load(PlanFile));
        // Cities are compared as the bytes the archive writes for them, which covers whatever is
        // stored without naming it.
        Assert.True(first.AsSpan().SequenceEqual(stored));
        Assert.Equal((true, false), (File.Exists(other), File.Exists(unused)));

        // Only a builder takes the lock.
        File.Delete(Assert.Single(Directory.GetFiles(folder, "*.lock")));
        Assert.True(first.AsSpan().SequenceEqual(Pack(store.Load(PlanFile))));
        Assert.Empty(Directory.GetFiles(folder, "*.lock"));
        Directory.Delete(folder, recursive: true);

        static byte[] Pack(CityContent city)
        {
            using var file = new MemoryStream();
            CityArchive.Write(city, file);
            return file.ToArray();
        }
    }

    [Fact]
    [NeedsCity]
    public void A_stored_city_whose_second_half_is_zeroed_is_built_anew()
    {
        var folder = Directory.CreateTempSubdirectory("halyard-cities-");
        var store = new CityStore(folder.FullName, _ => Content.Value);
        store.Load(PlanFile);
        string path = Assert.Single(folder.GetFiles("*.city")).FullName;
        byte[] whole = File.ReadAllBytes(path);
        // The length stays as it was, so size alone can't betray the damage: of 101 bytes 50 are
        // kept and 51 become zero.
        File.WriteAllBytes(path, [.. whole[..(whole.Length / 2)], .. new byte[whole.Length - whole.Length / 2]]);

        Assert.Equal(City.Value.Signals.Count, store.Load(PlanFile).Signals.Length);
        // The sound city must also be back on disk, byte for byte, or the next load would meet the
        // damaged file again.
        Assert.True(whole.AsSpan().SequenceEqual(File.ReadAllBytes(path)));
        folder.Delete(recursive: true);
    }

    [Theory]
    [NeedsCity]
    [InlineData("Riggers' Hall Attic", "Mrs. Selma Sallow")]
    [InlineData("The Brig", "Gannet Bay")]
    public void People_find_their_way_through_lanes_and_over_bridges(string start, string goal)
    {
        var walkable = Content.Value.Walkable;
        using var test = new TestWorld();
        var ways = test.World.Navigation[0];
        // The box around both ends, counted in tiles. Only tiles in and near it are built, as the
        // whole city would take longer.
        Vector3 from = PlaceOf(start), to = PlaceOf(goal), least = Vector3.Min(from, to) / NavigationTile.Size,
            most = Vector3.Max(from, to) / NavigationTile.Size;
        // A cast cuts towards zero, so the lower margin is 2 to leave a spare tile below zero as
        // well: -3.5 starts at -5, and 3.5 at the other end stops at 4. Spare tiles let the way
        // swing outside the box.
        for (int x = (int)least.X - 2; x <= most.X + 1; x++)
            for (int z = (int)least.Z - 2; z <= most.Z + 1; z++) ways.Add(walkable.Build(x, z));
        var way = new List<Vector3>();
        Assert.Equal(PathResult.Complete, ways.FindPath(from, to, way));
        Assert.All(way, point => Assert.True(point.Y > 0, $"{point} is under water."));

        // Starts from the nearest point of the walks, since a place itself may lie where nobody
        // can stand.
        Vector3 PlaceOf(string name) => City.Value.Walks.Nearest(Plan.Places.First(place => place.Name == name).At).At;
    }

    /// <summary>As a person at work on the plan would: whoever moves a street must not have to mend anything else.</summary>
    [Fact]
    [NeedsCity]
    public void The_rules_hold_when_every_street_is_moved_a_little()
    {
        // The fixed seed gives the same moves in every run. The upper bound is exclusive, so each
        // street shifts by whole steps from -6 to 6 in both directions, independently of the
        // others.
        var random = new Random(1);
        var moved = Plan with { Streets = [.. Plan.Streets.Select(street => street.Moved(new(random.Next(-6, 7), random.Next(-6, 7))))] };
        var city = new BuiltCity(moved);
        AssertSound(city, CityContent.Of(city));
    }

    /// <summary>First as it was planned, then as it stands.</summary>
    private static void AssertSound(BuiltCity city, CityContent content)
    {
        using var survey = new CitySurvey(content);
        // Faults of plan and survey are gathered before the assert, so one failure shows them all,
        // a line for each.
        BrokenRule[] broken = [.. new CityChecks(city).Broken(), .. survey.Broken()];
        Assert.True(broken.Length == 0, string.Join('\n', broken.SelectMany(rule => rule.Faults.Select(fault => $"{rule.Rule}: {fault}"))));
    }
}
