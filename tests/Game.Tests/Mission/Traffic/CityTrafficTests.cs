using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Mission.Traffic.Roads;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Traffic;

/// <summary>Traffic on the city's own lanes. HALYARD_PLACES=40 HALYARD_MINUTES=5 is the long run.</summary>
public sealed class CityTrafficTests(ITestOutputHelper output)
{
    /// <summary>Old Moorings, and the junctions where cars that did not give way jammed most.</summary>
    private static readonly Vector2[] Knots = [new(-145, -470), new(455, 339), new(142, -197), new(625, -444), new(-563, 45), new(401, 80), new(-349, -401)];

    [Fact]
    [NeedsCity]
    public void The_streets_fill_unseen_and_nobody_jams_or_touches()
    {
        using var yard = Yard.City(25);
        var (traffic, camera) = (yard.Find<MovingTraffic>(), yard.Find<ICameraManager>());
        var (lanes, pavements) = yard.World.Scenes.FindComponent<RoadNetwork>() is { } roads ? (roads.CarMap, roads.PedestrianMap) : default;
        yard.Find<IGameWheelOfFortuneManager>().SetBlockStatus(true);
        yard.World.Commands.Run("freeze health on");
        var random = new Random(1);
        var places = Knots.Concat(Enumerable.Range(0, 100).Select(_ => lanes[random.Next(lanes.Count)].Point).Select(at => new Vector2(at.X, at.Z)));
        SortedSet<string> faults = [];
        HashSet<int> known = [], faulty = [];
        foreach (var place in places.Take(Setting("HALYARD_PLACES", 3)))
        {
            var stand = Enumerable.Range(0, pavements.Count).Select(i => pavements[i]).Where(point => point.Spawner)
                .MinBy(point => Vector2.Distance(place, new(point.Point.X, point.Point.Z)))!.Point;
            yard.World.Commands.Run(FormattableString.Invariant($"teleport {stand.X} {stand.Z}"));
            yard.Run(10);
            known.UnionWith(traffic.Held.Select(car => car.ID));
            (float Cars, float Speed, float Wait, int Frames) seen = default;
            yard.Run(Setting("HALYARD_MINUTES", 1) * 60, () =>
            {
                using var _ = yard.World.Enter();
                foreach (var car in traffic.Held)
                {
                    if (known.Add(car.ID) && IsInPlainView(car)) Note(car, "appears in view");
                    if (car.StuckTime > MovingTraffic.MaxStuckTime - 1) Note(car, "is stuck");
                    if (Touched(car) is { } other) Note(car, $"touches {other}");
                    (seen.Speed, seen.Wait) = (seen.Speed + car.Velocity, MathF.Max(seen.Wait, car.StuckTime));
                }
                (seen.Cars, seen.Frames) = (seen.Cars + traffic.Held.Count, seen.Frames + 1);
            });
            output.WriteLine($"{place:0}: {seen.Cars / seen.Frames:0.0} cars at {seen.Speed / seen.Cars * 3.6f:0} km/h, longest wait {seen.Wait:0} s");
            if (Knots.AsSpan(0, 3).Contains(place) && seen.Cars / seen.Frames < 0.75 * yard.Find<IQualityManager>().GetMaxMovingCarCount())
                faults.Add($"too few cars at {place}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Note(TrafficCar car, string fault)
        {
            if (faulty.Add(car.ID)) faults.Add($"{fault}: {car.Info} at {car.Transform.Position:0.0} heading {car.Transform.Euler.Y:0}");
        }

        bool IsInPlainView(TrafficCar car) => car.Transform.Position + Vector3.UnitY * car.Info.VehicleDimensions.Y is var roof
            && camera.IsInCameraFrustrum(roof) && !yard.World.Physics.IsBlocked(camera.GetGameCameraPosition(), roof, MissionLayers.CameraObstacles(yard.World.Layers));

        string? Touched(TrafficCar car)
        {
            var (size, found) = (car.Info.VehicleDimensions * new Vector3(0.9f, 0.4f, 0.95f), new Collider[1]);
            var filter = new QueryFilter(yard.World.Layers.Mask(MissionLayers.Vehicle, MissionLayers.Default, MissionLayers.Thin), Except: car.Presenter.Object);
            int count = yard.World.Physics.Overlap(Probe.Box(car.Transform.ToWorld(Vector3.UnitY), size, car.Transform.Rotation), filter, found);
            return count > 0 ? found[0].Object.Name : null;
        }
    }

    private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out int value) ? value : usual;
}
