/*
 * Runs traffic, lights, route lines and parked cars on the loaded city and checks them frame by
 * frame. The first test moves the hero from place to place, gathers faults about cars near him and
 * asserts only at the end, so that one bad junction does not hide the next. The second shares one
 * city between WatchLights and FollowRoute, each of which teleports him to its own start. The
 * third clears the street of other traffic and follows one car from the kerb.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Activity.Encounters;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Mission.Traffic.Gps;
using Halyard.Game.Mission.Traffic.Intersections;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Vehicle;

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
        var (traffic, minds, camera) = (yard.Find<MovingTraffic>(), yard.Find<SmartCarManager>(), yard.Find<ICameraManager>());
        var kerbs = yard.Find<TrafficManager>();
        var (lanes, pavements) = yard.World.Scenes.FindComponent<RoadNetwork>() is { } roads ? (roads.CarMap, roads.PedestrianMap) : default;
        yard.Find<IGameWheelOfFortuneManager>().SetBlockStatus(true);
        yard.World.Commands.Run("freeze health on");
        // Nobody is robbed or besieged meanwhile: drivers leave a street in which there are shots.
        yard.Find<RandomEncountersManager>().IsEnabled = false;
        var random = new Random(1);
        // The knots come first, then a hundred lane points drawn with a fixed seed, so that a run
        // can be repeated. By default three places are visited, all of them knots; with 40 it is
        // the seven knots and 33 drawn points.
        var places = Knots.Concat(Enumerable.Range(0, 100).Select(_ => lanes[random.Next(lanes.Count)].Point).Select(at => new Vector2(at.X, at.Z)));
        SortedSet<string> faults = [];
        HashSet<int> known = [], faulty = [];
        foreach (var place in places.Take(Setting("HALYARD_PLACES", 3)))
        {
            // The hero is put on the pavement point nearest to the place, measured on the ground
            // plan, because on the lane itself he would hold up the cars that are to be watched.
            var stand = Enumerable.Range(0, pavements.Count).Select(i => pavements[i]).Where(point => point.Spawner)
                .MinBy(point => Vector2.Distance(place, new(point.Point.X, point.Point.Z)))!.Point;
            yard.World.Commands.Run(FormattableString.Invariant($"teleport {stand.X} {stand.Z}"));
            yard.Run(10);
            // Cars that came during the first ten seconds after the teleport count as known and
            // are not blamed for appearing in view.
            known.UnionWith(traffic.Held.ToArray().Select(car => car.ID));
            (float Cars, float Speed, float Wait, int Frames) seen = default;
            bool isFight = false;
            yard.Run(Setting("HALYARD_MINUTES", 1) * 60, () =>
            {
                using var _ = yard.World.Enter();
                // Whoever hears shots drives as he likes, and others have to wait for him.
                isFight |= minds.Held.Length > 0;
                // Those may drive off before his eyes.
                foreach (var parked in kerbs.Held) known.Add(parked.ID);
                foreach (var car in traffic.Held)
                {
                    // The ID has to be added before the view is tested. A car is thus judged only
                    // in the frame in which it first turns up; the other way round, one that
                    // appeared round the corner and drove into view later would be reported.
                    if (known.Add(car.ID) && IsInPlainView(car)) Note(car, "appears in view");
                    seen.Speed += car.Velocity;
                    // Once there has been a fight, waits and touches no longer count at this
                    // place, but speed and number of cars still do.
                    if (isFight) continue;
                    seen.Wait = MathF.Max(seen.Wait, car.StuckTime);
                    if (car.StuckTime > car.Patience - 1) Note(car, "is stuck");
                    if (Touched(car) is { } other) Note(car, $"touches {other}");
                }
                (seen.Cars, seen.Frames) = (seen.Cars + traffic.Held.Length, seen.Frames + 1);
            });
            // Speed is summed over cars and frames and therefore divided by the sum of cars, not
            // by the frames. Two cars at 10 m/s for 100 frames give 2000 / 200 = 10 m/s, or 36
            // km/h.
            output.WriteLine($"{place:0}: {seen.Cars / seen.Frames:0.0} cars at {seen.Speed / seen.Cars * 3.6f:0} km/h, "
                + $"longest wait {seen.Wait:0} s{(isFight ? ", after a fight in the street" : "")}");
            // Only the first three knots must be busy, with at least three quarters of the cars
            // that the quality setting allows on average.
            if (Knots.AsSpan(0, 3).Contains(place) && seen.Cars / seen.Frames < 0.75 * yard.Find<IQualityManager>().GetMaxMovingCarCount())
                faults.Add($"too few cars at {place}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Note(TrafficCar car, string fault)
        {
            // A car is reported once, with its first fault, or one jam would fill the list with a
            // line for each frame as its position changes.
            if (faulty.Add(car.ID)) faults.Add($"{fault}: {car.Info} at {car.Transform.Position:0.0} heading {car.Transform.Euler.Y:0}");
        }

        // The pattern with var matches whatever it gets and only names the point at the top of the
        // car. That point must lie in the camera's view with no cover between, so a car whose roof
        // is hidden counts as unseen.
        bool IsInPlainView(TrafficCar car) => car.Transform.Position + Vector3.UnitY * car.Info.VehicleDimensions.Y is var roof
            && camera.IsInCameraFrustum(roof) && !yard.World.Physics.IsBlocked(camera.GetGameCameraPosition(), roof, MissionLayers.Cover(yard.World.Layers));

        string? Touched(TrafficCar car)
        {
            // The probe is smaller than the car in all three directions, so that passing closely
            // is no touch. One slot for the result is enough, since a single collider makes the
            // fault.
            var (size, found) = (car.Info.VehicleDimensions * new Vector3(0.9f, 0.4f, 0.95f), new Collider[1]);
            // The car's own object is left out, or it would be found touching itself.
            var filter = new QueryFilter(
                yard.World.Layers.Mask(MissionLayers.Vehicle, MissionLayers.Default, MissionLayers.Furniture, MissionLayers.Thin), Except: car.Presenter.Object);
            int count = yard.World.Physics.Overlap(Probe.Box(car.Transform.ToWorld(Vector3.UnitY), size, car.Transform.Rotation), filter, found);
            return count > 0 ? found[0].Object.Name : null;
        }
    }

    [Fact]
    [NeedsCity]
    public void Lights_hold_the_cars_and_routes_lie_on_the_road()
    {
        using var track = new Track(Yard.City(25));
        WatchLights(track);
        FollowRoute(track);
    }

    private static void WatchLights(Track track)
    {
        var (yard, traffic) = (track.Yard, track.Yard.Find<MovingTraffic>());
        var junction = yard.Find<StreetIntersectionManager>().Intersections.MinBy(each => Vector3.Distance(each.Position, new(142, 0, -197)))!;
        var streets = junction.Lines.SelectMany(line => line.Streets).ToArray();
        var pole = streets[0].Signal.Pole;
        // Swapping the two parts of Ahead and negating one gives a step at a right angle to it:
        // for (0, 1) the hero stands at X + 1 beside the pole, with Z unchanged.
        yard.World.Commands.Run(FormattableString.Invariant($"teleport {pole.X + streets[0].Signal.Ahead.Y} {pole.Z - streets[0].Signal.Ahead.X}"));
        var (changes, line) = (new List<double>(), junction.CurrentActiveLineIndex);
        int halted = 0;
        yard.Run(50, () =>
        {
            // The left side is read before the assignment on the right, so the old line is
            // compared with the new one and replaced in the same step.
            if (line != (line = junction.CurrentActiveLineIndex)) changes.Add(yard.World.Clock.Now);
            // Nothing is checked before the first change, whose phase began unseen, nor in the two
            // seconds after a change, when cars may still be clearing the junction.
            if (changes.Count == 0 || yard.World.Clock.Now - changes[^1] < 2) return;
            foreach (var street in streets.Where(street => street.CarLights.Status == SignalStatus.Red))
                foreach (var car in traffic.Held)
                {
                    var stop = street.CarCollider.Transform;
                    // The front bumper in the space of the stop's collider: Z is negative before
                    // the stop and positive beyond it, X is the distance to the side.
                    var nose = stop.ToLocal(car.Transform.ToWorld(Vector3.UnitZ * (car.Info.VehicleDimensions.Z / 2)));
                    // Leaves out cars that head more than about 26 degrees away from the street's
                    // direction (the cosine is below 0.9) and those beside its lanes.
                    if (Vector3.Dot(car.Transform.Forward, stop.Forward) < 0.9f || MathF.Abs(nose.X) > street.Signal.HalfWidth) continue;
                    Assert.False(nose.Z is > -1 and < 0 && car.Velocity > 0, $"{car.Info} runs a red light.");
                    // Counts frames in which a car stands, not cars. It need only be above zero,
                    // as proof that somebody met a red light at all.
                    if (nose.Z is > -4 and < 0 && car.Velocity == 0) halted++;
                }
        });
        Assert.True(halted > 0);
        // Measured between the second and third change, so the 50 seconds must bring at least
        // three. At 12 seconds a phase they do.
        Assert.Equal(12, changes[2] - changes[1], 0.1);

        var red = streets.First(street => street.CarLights.Status == SignalStatus.Red);
        var across = red.CarCollider.Transform;
        // The collider that stops cars must not stop shots: the ray crosses it at a height of 2.4
        // m, from a metre before to a metre behind.
        Assert.False(yard.World.Physics.IsBlocked(across.ToWorld(new(0, 2.4f, -1)), across.ToWorld(new(0, 2.4f, 1)), MissionLayers.Shootable(yard.World.Layers)));
        Assert.Equal(SignalStatus.Green, red.PedestrianLights.Status);

        // One fallen pole has to switch off the whole junction. The 13 seconds are longer than a
        // phase of 12, so a change of lights falls within them and must not bring any back.
        track.Do(() => junction.SetPole(red.Signal, stands: false));
        yard.Run(13);
        Assert.All(streets, street => Assert.Equal((SignalStatus.Off, false), (street.CarLights.Status, street.CarCollider.IsEnabled)));
        // An angry driver may have knocked over another one meanwhile.
        track.Do(() => Array.ForEach(streets, street => junction.SetPole(street.Signal, stands: true)));
        Assert.Contains(streets, street => street.CarLights.Status == SignalStatus.Green);
    }

    /// <summary>From Ballast Quay to Crown Hill.</summary>
    private static void FollowRoute(Track track)
    {
        var (yard, gps) = (track.Yard, track.Yard.Find<GpsManager>());
        var (lanes, hill) = (yard.World.Scenes.FindComponent<RoadNetwork>()!.CarMap, new Vector3(34, 55, 686));
        var start = RoadRoute.Find(lanes, new(285, 3, -415), hill)[0];
        yard.World.Commands.Run(FormattableString.Invariant($"teleport {start.Point.X} {start.Point.Z}"));
        track.Drive(Track.Saloon, start.Point, start.Rotation.ToEuler().Y);
        var (quest, own) = (gps.Lines[0], gps.Lines[1]);
        track.Do(() => gps.SetNewDestination(hill, GpsLineType.PlayerMark));
        // The line may still lead to the story's next quest for a moment.
        yard.Run(1);
        Assert.True(own.Renderer.IsEnabled);
        // The path ends on a road near the hill, not on its top, hence the flat distance with up
        // to 60 m to spare.
        Assert.InRange((own.Path[^1] - hill).Flat().Length(), 0, 60);
        Assert.Same(own.Path, yard.Find<IMapManager>().Chart.Routes[GpsLineType.PlayerMark]);
        var road = yard.World.Layers.Mask(MissionLayers.Terrain, MissionLayers.Deck);
        // A ray of only 10 cm downwards from the first fifty edge points must meet ground or deck,
        // so the line may neither float higher nor sink below the road.
        Assert.All(own.Renderer.Points[..50].ToArray(), edge => Assert.True(yard.World.Physics.Ray(edge.Position, -Vector3.UnitY, 0.1f, road).Found));

        // In a pursuit only the map shows it.
        track.Do(() => gps.IsPursuit = true);
        yard.Run(1);
        Assert.Equal((false, true), (own.Renderer.IsEnabled, yard.Find<IMapManager>().Chart.Routes.ContainsKey(GpsLineType.PlayerMark)));
        track.Do(() => gps.IsPursuit = false);

        track.Do(() => gps.SetNewDestination(hill, GpsLineType.QuestMark));
        yard.Run(1);
        // With both marks set to the same goal the two lines run side by side. Each is 0.8 m wide
        // and their edge points with the same index are 0.8 m apart, so they neither overlap nor
        // leave a gap.
        var (left, right) = (quest.Renderer.Points[5], own.Renderer.Points[5]);
        Assert.Equal((0.8f, 0.8f), (left.Width, right.Width));
        Assert.Equal(0.8, Vector3.Distance(left.Position, right.Position), 0.05);

        var first = own.Path[0];
        yard.Hold("W", 2);
        // The path must begin farther on after two seconds of driving, since the part already
        // driven is dropped.
        Assert.InRange(Vector3.Distance(first, own.Path[0]), 4, 30);
        // Once he is back on foot, both lines and the routes on the map have to go.
        track.Do(yard.Actors.ResetActorToDefault);
        Assert.False(own.Renderer.IsEnabled || quest.Renderer.IsEnabled);
        Assert.Empty(yard.Find<IMapManager>().Chart.Routes);
    }

    /// <summary>Where the player sees no traffic, a parked car drives off: from the kerb into its lane, and on without touching anything.</summary>
    [Fact]
    [NeedsCity]
    public void A_parked_car_pulls_out_into_an_empty_street()
    {
        using var yard = Yard.City(25);
        var (traffic, kerbs) = (yard.Find<MovingTraffic>(), yard.Find<TrafficManager>());
        yard.Find<RandomEncountersManager>().IsEnabled = false;
        yard.World.Commands.Run("teleport 805 258 259");
        HashSet<int> parked = [];
        (int ID, Vector3 Kerb, float Metres) first = default;
        yard.Run(20, () =>
        {
            using var _ = yard.World.Enter();
            foreach (var car in kerbs.Held) parked.Add(car.ID);
            // Iterates over a copy, because removing a car changes the set that is held.
            foreach (var car in traffic.Held.ToArray())
            {
                // Whatever was never seen parked is removed at once, which keeps the street empty.
                // The first car known from the kerb is followed by its ID, with 0 meaning none
                // yet. Its distance grows only while its health is full, so a collision ends the
                // measurement.
                if (!parked.Contains(car.ID)) traffic.ForcedRemoveObjectByID(car.ID);
                else if (first.ID == 0) first = (car.ID, car.Transform.Position, 0);
                else if (first.ID == car.ID && car.Status.CurrentHealth == car.Status.MaxHealth)
                    first.Metres = MathF.Max(first.Metres, Vector3.Distance(car.Transform.Position, first.Kerb));
            }
        });
        Assert.InRange(first.Metres, 40, 300);
    }

    /// <summary>
    /// Falls back to the usual value when the variable is missing or is no whole number.
    /// </summary>
    private static int Setting(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), out int value) ? value : usual;
}
