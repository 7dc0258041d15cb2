/*
 * Tests the grid of sectors that wake and sleep around the hero, and the road map that is searched
 * by sector. A proxy camera names the hero as the one it follows; the tests move him with Walk,
 * which steps the world so that the sector manager can catch up, and then ask which sectors are
 * active. The road tests build small maps by hand, where points refer to each other by their index
 * in the list.
 */
using System.Numerics;
using System.Reflection;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Tests.Mission.Location;

public sealed class SectorTests : IDisposable
{
    /// <summary>A camera that knows nothing but whom it follows.</summary>
    public class Follower : DispatchProxy
    {
        public Transform? Target { get; set; }

        /// <summary>
        /// Only the question for the follow target gets an answer; other calls return null, so code
        /// under test that needs more from the camera has to be given it here.
        /// </summary>
        protected override object? Invoke(MethodInfo? targetMethod, object?[]? args)
            => targetMethod!.Name == nameof(ICameraManager.GetFollowTarget) ? Target : null;
    }

    private readonly TestWorld test = new();
    private readonly Transform hero;
    /// <summary>
    /// The bounds span 2700 metres each way, which makes 90 rows of 90 sectors with sides of 30
    /// metres.
    /// </summary>
    private readonly SectorManager sectors = new() { Config = new(new(new(-1350), new(1350))) };
    private readonly SceneContext context;

    public SectorTests()
    {
        var camera = DispatchProxy.Create<ICameraManager, Follower>();
        // The camera has to be registered before Begin adds the sector manager. The hero can be
        // made only in the running world, so the camera gets its target last.
        test.World.Companion<Mocks>().Add(camera);
        context = test.Begin(scene => scene.AddObject("Sectors").Add(sectors), new() { IsTestContext = true });
        hero = test.AddObject().Transform;
        ((Follower)(object)camera).Target = hero;
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void Sectors_count_from_the_south_west_row_by_row()
    {
        Assert.Equal(0, sectors.GetSector(new(-1349, 0, -1349)));
        // A worked case: -1319 is 31 metres from the edge, so it falls in column 1 and row 1, and
        // 1 * 90 + 1 = 91. Places outside are drawn to the nearest sector, here the last, 89 * 90
        // + 89 = 8099.
        Assert.Equal(91, sectors.GetSector(new(-1319, 0, -1319)));
        Assert.Equal(8099, sectors.GetSector(new(5000, 0, 5000), out bool isOutside));
        Assert.True(isOutside);
        Assert.Equal(new(-1305, 0, -1335), sectors.GetSectorCenter(1));
    }

    [Theory]
    [InlineData(0, 98, 98)]
    [InlineData(20, 243, 21)]
    public void What_is_alive_stretches_ahead_of_a_runner(float speed, float ahead, float behind)
    {
        // Eight seconds let the active area settle at this speed. For a runner at 20 the farthest
        // middle ahead must then lie between 198 and 258 metres, and the farthest behind between
        // 25 and 100.
        Walk(speed, 8);
        var active = new List<int>();
        sectors.GetActiveSectors(active);
        var ways = active.ConvertAll(sector => sectors.GetSectorCenter(sector).Z - hero.Position.Z);
        // A sector counts by its middle, and the hero has run on since the last look.
        Assert.InRange(ways.Max(), ahead - 45, ahead + 15);
        // A circle round the hero is always alive.
        Assert.InRange(-ways.Min(), Math.Max(behind, 70) - 45, Math.Max(behind, 70) + 30);
    }

    [Fact]
    public void New_sectors_wake_before_old_ones_fall_asleep()
    {
        // The first sectors wake before anyone listens, so that only the events of the jump are
        // recorded.
        Walk(0, 3);
        ISectorManager manager = sectors;
        var told = new List<string>();
        manager.AddListener<SectorActivateEvent>(_ => told.Add("awake"), EventContextType.Scene);
        manager.AddListener<SectorDeactivateEvent>(_ => told.Add("asleep"), EventContextType.Scene);
        hero.Position = new(500, 0, 500);
        Walk(0, 3);
        Assert.Equal(["awake", "asleep"], told);
        Assert.True(sectors.IsInActiveSector(new(500, 0, 500)));
        Assert.False(sectors.IsInActiveSector(Vector3.Zero));
    }

    /// <summary>With the same choice at every fork half of all cars would drive round a roundabout for good.</summary>
    [Fact]
    public void Every_car_leaves_a_ring_in_the_end()
    {
        // The list is exit 0, entrance 1 and ring 2 to 4. The ring runs 1, 2, 3, 4 and back to 1,
        // since 4 % 4 + 1 = 1, and all four of its points also lead to the exit.
        RoadPoint exit = new() { Parking = false }, entrance = new() { Parking = false, LinkedPointIndexes = [2, 0] };
        var map = context.InjectDependenciesTo(new GroundedVehicleMap());
        var ring = Enumerable.Range(2, 3).Select(i => new RoadPoint { Parking = false, LinkedPointIndexes = [i % 4 + 1, 0] });
        map.SetMap(new([exit, entrance, .. ring]), test.World.Failures);
        Assert.All(Enumerable.Range(0, 12), seed =>
        {
            var point = entrance;
            // The seed goes in by reference and changes from fork to fork, which is what breaks
            // the circle. Twenty forks have to be enough for all twelve seeds.
            for (int i = 0; i < 20 && point != exit; i++) point = map.GetNextRandomPoint(point, ref seed);
            Assert.Same(exit, point);
        });
    }

    [Fact]
    public void Cars_find_their_way()
    {
        RoadPoint start = new() { Parking = false, LinkedPointIndexes = [1, 2] }, left = new() { Parking = false, Point = new(-20, 0, 20) },
            right = new() { Parking = false, Point = new(20, 0, 20) };
        Walk(0, 3);
        var map = context.InjectDependenciesTo(new GroundedVehicleMap());
        map.SetMap(new([start, left, right]), test.World.Failures);

        // Seeds 0, 1 and 2 pick links 0, 1 and 0, as the seed modulo the two links does.
        Assert.Equal([left, right, left], Enumerable.Range(0, 3).Select(seed => map.GetNextRandomPoint(start, seed)));
        // A point that leads nowhere is its own successor, so the caller gets a point even at a
        // dead end.
        Assert.Same(left, map.GetNextRandomPoint(left, 5));
        Assert.True(map.TryGetNearestRoadPoint(new(19, 0, 19), out var nearest));
        Assert.Same(right, nearest);
        // Seen from the origin and turned by -45 degrees, the left point lies straight ahead at
        // about 28 metres, between the 5 and 50 that are passed.
        Assert.True(map.TryGetNearestRoadPointInFront([sectors.GetSector(left.Point)], out var next, Vector3.Zero, Rotations.Yaw(-45), 5, 50));
        Assert.Same(left, next);

        // Where the road goes down into a tunnel, its next point is already below the ground.
        map.SetMap(new([start, left, right]), test.World.Failures, new(place => place.Y > 10 ? 5 : 3));
        Assert.True(map.TryGetNearestRoadPointInFront([sectors.GetSector(left.Point)], out next, Vector3.Zero, Rotations.Yaw(-45), 5, 50));
        Assert.Same(left, next);
        // The right point is only 11 metres from here, yet with this ground given the start is the
        // answer.
        Assert.True(map.TryGetNearestRoadPoint(new(19, 0, 9), out nearest));
        Assert.Same(start, nearest);
    }

    private void Walk(float speed, float seconds)
    {
        for (float time = 0; time < seconds; time += 0.02f)
        {
            // The hero moves before the step, so the world sees his new place in the same step; at
            // speed 20 that is 0.4 metres.
            hero.Position += Vector3.UnitZ * speed * 0.02f;
            test.Step();
        }
    }
}
