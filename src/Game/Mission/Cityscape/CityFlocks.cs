using System.Numerics;
using Halyard.City;
using Halyard.City.Plan;
using Halyard.Engine;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Values;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Things.Flocks;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>A flock of the city: where each animal begins, the box in which the hero scares it, and the room in which it moves.</summary>
internal sealed record FlockPlan(FlockPrototype Prototype, (Vector3 Place, Quaternion Turn)[] Seats, Box ScareBound, Box[] Anchors, RangedFloat Heights);

/// <summary>Seats gulls along the quays and on the beach, and lets shoals of fish stand in the water near the shore, in docks and in the river.</summary>
internal sealed class CityFlocks
{
    private const float Apart = 110, HighestQuay = 6, ScareReach = 8, WaterOut = 14;
    private const int Gulls = 9, Fish = 20;

    /// <summary>Distances in metres from one shoal to the next, from land to most of them and to the farthest one, and of their way to either side.</summary>
    private const float ShoalsApart = 24, Inshore = 40, Offshore = 110, FishWay = 8;

    /// <summary>Share of the places far out that have a shoal. Off a flat beach there is no deep water nearer to land.</summary>
    private const float OffshoreShare = 0.4f;

    /// <summary>Metres of water that fish need, that they keep from the bed and from the surface, and by which the highest of a shoal is above the lowest.</summary>
    private const float LeastDepth = 2.4f, OverBed = 0.6f, Shallowest = 0.5f, Band = 4.5f;

    /// <summary>Distance that they keep from bridges and piers, whose posts they would swim through, in metres.</summary>
    private const float BridgeGap = 3;

    private readonly CityContent city;
    private readonly RandomSource chance;
    private readonly List<FlockPlan> flocks = [];
    private readonly List<Vector2> taken = [];

    private CityFlocks(CityContent city) => (this.city, chance) = (city, new(city.Tiles.Length));

    public static FlockPlan[] Find(CityContent city)
    {
        var settled = new CityFlocks(city);
        settled.SettleQuays();
        settled.SettleBeaches();
        settled.SettleWater();
        return [.. settled.flocks];
    }

    public static void Add(SceneObject root, FlockPlan[] flocks)
    {
        var holder = root.AddChild("Flocks");
        root.Add(new SectorHelper<FlockSpawn> { Elements = Array.ConvertAll(flocks, flock => Add(holder, flock)) });
    }

    private static FlockSpawn Add(SceneObject holder, FlockPlan flock)
    {
        var point = holder.AddChild($"{flock.Prototype}");
        // The first animal stands for the flock, so both lie in one sector.
        point.Transform.Position = flock.Seats[0].Place;
        return point.Add(new FlockSpawn
        {
            FlockPrototype = flock.Prototype,
            SpawnPositions = flock.Seats,
            ScareBound = flock.ScareBound,
            Anchors = flock.Anchors,
            Heights = flock.Heights,
            // They appear at the edge of the active sectors, where a gull is a dot.
            SpawnInFrustum = true,
        });
    }

    private void SettleQuays()
    {
        foreach (var quay in city.Tiles.SelectMany(tile => tile.Ground.Quays))
        {
            var along = (quay.To - quay.From).Unit();
            var seaward = Lines.Right(along);
            if (quay.HighFrom > HighestQuay || !city.Ground.IsWater(quay.From + seaward * WaterOut) || !TryTake(quay.From)) continue;
            AddGulls(quay.From - seaward * 2.2f, along, seaward);
        }
    }

    private void SettleBeaches()
    {
        foreach (var towels in city.Tiles.SelectMany(tile => tile.Things).Where(thing => thing.Kind == "towels"))
            if (TryTake(towels.At)) AddGulls(towels.At + towels.Ahead * 5, Lines.Right(towels.Ahead), towels.Ahead);
    }

    private void SettleWater()
    {
        Vector2[] ways = [new(1, 0), new(0, 1), Vector2.Normalize(new(1, 1)), Vector2.Normalize(new(1, -1))];
        for (float x = -CityPlan.HalfSide; x < CityPlan.HalfSide; x += ShoalsApart)
            for (float z = -CityPlan.HalfSide; z < CityPlan.HalfSide; z += ShoalsApart)
            {
                var place = new Vector2(x, z) + new Vector2(chance.Range(0f, 1), chance.Range(0f, 1)) * (ShoalsApart / 2);
                // Land first: most of the water is far from it, and bridges take longer to look for.
                if (!HasLand(Inshore) && (chance.Range(0f, 1) > OffshoreShare || !HasLand(Offshore)) || !IsOpen(place)) continue;
                int open = Array.FindIndex(ways, way => IsOpen(place + way * FishWay) && IsOpen(place - way * FishWay));
                if (open >= 0) AddFish(place, ways[open]);

                bool HasLand(float away) => Array.Exists(ways, way => IsLand(place + way * away) || IsLand(place - way * away));
            }
    }

    private bool IsLand(Vector2 place) => !city.Ground.IsWater(place);

    private bool IsOpen(Vector2 place) => city.Ground.IsWater(place) && city.Ground.At(place) < -LeastDepth
        && !Array.Exists(city.Decks, deck => Lines.Nearest(deck.Course, place).Away < deck.HalfWidth + BridgeGap);

    private bool TryTake(Vector2 place)
    {
        if (taken.Exists(other => Vector2.Distance(other, place) < Apart)) return false;
        taken.Add(place);
        return true;
    }

    private void AddGulls(Vector2 middle, Vector2 along, Vector2 away)
    {
        Vector3[] seats =
        [
            .. from i in Enumerable.Range(0, Gulls)
               let seat = middle + along * chance.Range(-3.5f, 3.5f) + away * chance.Range(-1.2f, 1.2f)
               where !city.Ground.IsWater(seat - away * 2)
               select Point(seat, city.Ground.PavementAt(seat)),
        ];
        if (seats.Length == 0) return;
        float floor = seats.Min(seat => seat.Y);
        Box[] anchors = [Around(Point(middle + away * 32 + along * 14, floor + 14), new(30, 7, 30)),
            Around(Point(middle + away * 24 - along * 20, floor + 22), new(30, 7, 30))];
        Put(FlockPrototype.Bird, seats, Point(middle, floor), anchors, new(floor, float.MaxValue));
    }

    private void AddFish(Vector2 middle, Vector2 along)
    {
        float bed = new[] { middle, middle + along * FishWay, middle - along * FishWay }.Max(city.Ground.At);
        float top = -Shallowest - chance.Range(0f, Math.Max(0, -bed - OverBed - Band));
        var heights = new RangedFloat(Math.Max(bed + OverBed, top - Band), top);
        float depth = (heights.MinValue + heights.MaxValue) / 2;
        var centre = Point(middle, depth);
        Vector3[] seats = [.. Enumerable.Range(0, Fish).Select(_ => centre + chance.InSphere() * new Vector3(2.4f, heights.MaxValue - depth, 2.4f))];
        var room = new Vector3(9, heights.MaxValue - heights.MinValue, 9);
        Put(FlockPrototype.Fish, seats, centre, [Around(Point(middle + along * FishWay, depth), room), Around(Point(middle - along * FishWay, depth), room)], heights);
    }

    private void Put(FlockPrototype prototype, Vector3[] seats, Vector3 middle, Box[] anchors, RangedFloat heights)
        => flocks.Add(new(prototype, Array.ConvertAll(seats, seat => (seat, Rotations.Yaw(chance.Range(0f, 360)))),
            Around(middle, new(2 * ScareReach, ScareReach, 2 * ScareReach)), anchors, heights));

    private static Vector3 Point(Vector2 place, float height) => new(place.X, height, place.Y);

    private static Box Around(Vector3 middle, Vector3 size) => new(middle - size / 2, middle + size / 2);
}
