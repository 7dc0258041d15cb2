using System.Numerics;
using Halyard.City;
using Halyard.City.Paths;
using Halyard.Engine;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Values;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Things.Flocks;

namespace Halyard.Game.Mission.Cityscape;

/// <summary>Seats gulls along the quays and on the beach, and lets fish stand in the water before the quays.</summary>
internal sealed class CityFlocks
{
    private const float Apart = 110, HighestQuay = 6, ScareReach = 8;
    private const int Gulls = 9, Fish = 16;

    /// <summary>Distances from the quay to the fish and of their way to either side, and the depth that they need below them, in metres.</summary>
    private const float FishOut = 14, FishWay = 10, LeastDepth = 4.5f;

    /// <summary>Distance that they keep from bridges, whose piers they would swim through, in metres.</summary>
    private const float BridgeGap = 8;

    private readonly SceneObject holder;
    private readonly CityContent city;
    private readonly RandomSource chance;
    private readonly List<FlockSpawn> spawns = [];
    private readonly List<Vector2> taken = [];

    private CityFlocks(SceneObject holder, CityContent city) => (this.holder, this.city, chance) = (holder, city, new(city.Tiles.Length));

    public static void Add(SceneObject root, CityContent city)
    {
        var flocks = new CityFlocks(root.AddChild("Flocks"), city);
        flocks.SettleQuays();
        flocks.SettleBeaches();
        root.Add(new SectorHelper<FlockSpawn> { Elements = [.. flocks.spawns] });
    }

    private void SettleQuays()
    {
        foreach (var quay in city.Tiles.SelectMany(tile => tile.Ground.Quays))
        {
            var along = (quay.To - quay.From).Unit();
            var seaward = Lines.Right(along);
            var offshore = quay.From + seaward * FishOut;
            if (quay.HighFrom > HighestQuay || !city.Ground.IsWater(offshore) || !TryTake(quay.From)) continue;
            AddGulls(quay.From - seaward * 2.2f, along, seaward);
            if (IsOpen(offshore) && IsOpen(offshore + along * FishWay) && IsOpen(offshore - along * FishWay)) AddFish(offshore, along);
        }
    }

    private void SettleBeaches()
    {
        foreach (var towels in city.Tiles.SelectMany(tile => tile.Things).Where(thing => thing.Kind == "towels"))
            if (TryTake(towels.At)) AddGulls(towels.At + towels.Ahead * 5, Lines.Right(towels.Ahead), towels.Ahead);
    }

    private bool IsOpen(Vector2 place) => city.Ground.At(place) < -LeastDepth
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
               select Point(seat, city.Ground.Heights.At(seat) + FootWays.KerbHeight),
        ];
        if (seats.Length == 0) return;
        float floor = seats.Min(seat => seat.Y);
        Box[] anchors = [Around(Point(middle + away * 32 + along * 14, floor + 14), new(30, 7, 30)),
            Around(Point(middle + away * 24 - along * 20, floor + 22), new(30, 7, 30))];
        Put(FlockPrototype.Bird, seats, Point(middle, floor), anchors, new(floor, float.MaxValue));
    }

    private void AddFish(Vector2 middle, Vector2 along)
    {
        var centre = Point(middle, -1.8f);
        Vector3[] seats = [.. Enumerable.Range(0, Fish).Select(_ => centre + chance.InSphere() * new Vector3(2, 0.8f, 2))];
        Box[] anchors = [Around(Point(middle + along * FishWay, -2.4f), new(8, 2.4f, 8)),
            Around(Point(middle - along * FishWay, -2.4f), new(8, 2.4f, 8))];
        Put(FlockPrototype.Fish, seats, centre, anchors, new(-LeastDepth, -0.5f));
    }

    private void Put(FlockPrototype prototype, Vector3[] seats, Vector3 middle, Box[] anchors, RangedFloat heights)
    {
        var point = holder.AddChild($"{prototype}");
        // The first animal stands for the flock, so both lie in one sector.
        point.Transform.Position = seats[0];
        spawns.Add(point.Add(new FlockSpawn
        {
            FlockPrototype = prototype,
            SpawnPositions = [.. seats.Select(seat => (seat, Rotations.Yaw(chance.Range(0f, 360))))],
            ScareBound = Around(middle, new(2 * ScareReach, ScareReach, 2 * ScareReach)),
            Anchors = anchors,
            Heights = heights,
            // They appear at the edge of the active sectors, where a gull is a dot.
            SpawnInFrustum = true,
        }));
    }

    private static Vector3 Point(Vector2 place, float height) => new(place.X, height, place.Y);

    private static Box Around(Vector3 middle, Vector3 size) => new(middle - size / 2, middle + size / 2);
}
