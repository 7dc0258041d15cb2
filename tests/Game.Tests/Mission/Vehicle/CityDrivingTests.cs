/*
 * Takes vehicles that stand about in the city, drives them with simulated keys and checks that
 * they can be boarded, keep going and stay above ground or on the water. A test builds its own
 * Track on a city Yard and disposes of it at the end; the helpers work on the Track handed to
 * them. The street test calls Take for one parked car of each kind, then Roam, which gathers
 * faults over many random runs and fails once at the end. Time passes in Run, Hold, Frame and the
 * Until calls, so an assertion judges the state those have left.
 */
using System.Numerics;
using Halyard.City.Look;
using Halyard.City.Paths;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>Vehicles on the city's own streets. HALYARD_MINUTES=60 drives for an hour.</summary>
public sealed class CityDrivingTests(ITestOutputHelper output)
{
    private const int FramesPerSecond = 50;

    /// <summary>
    /// The order counts: Roam may press any of these but draws the key to release from index 1 on,
    /// so W, which it holds from the start, stays down until ReleaseAll.
    /// </summary>
    private static readonly Button[] Keys = [Button.W, Button.A, Button.D, Button.S, Button.Space, Button.Shift, Button.Ctrl];

    /// <summary>
    /// If the variable is missing or no number, TryParse fails and 2 minutes are driven. A value of
    /// 60 gives 60 * 5 = 300 runs of up to 12 s, which makes the hour.
    /// </summary>
    [Fact]
    [NeedsCity]
    public void What_stands_at_the_kerbs_can_be_taken_and_any_keys_never_leave_it_stuck_or_below_the_ground()
    {
        using var track = new Track(Yard.City(FramesPerSecond));
        track.Yard.World.Commands.Run("crowd off");
        track.Yard.World.Commands.Run("traffic off");
        var cars = track.Yard.World.Scenes.FindComponent<ParkingPlaces>()!.Cars;
        foreach (var kind in cars.DistinctBy(car => car.Kind)) Take(track, kind);
        Roam(track, int.TryParse(Environment.GetEnvironmentVariable("HALYARD_MINUTES"), out int minutes) ? minutes : 2);
    }

    [Fact]
    [NeedsCity]
    public void The_Roller_of_the_beach_lets_him_in_from_any_side_and_does_not_roll_away()
    {
        using var track = new Track(Yard.City(FramesPerSecond));
        var roller = track.Yard.World.Scenes.FindComponent<SpecialVehiclePlaces>()!.Spawns.Single(spawn => spawn.Vehicle.Name == "Vehicle/Special/Ball");
        for (int side = 0; side < 360; side += 90) Board(track, roller, side);
    }

    [Fact]
    [NeedsCity]
    public void A_speedboat_passes_below_the_bridge_at_full_speed_and_stays_on_the_water()
    {
        using var track = new Track(Yard.City(FramesPerSecond));
        var yard = track.Yard;
        yard.World.Commands.Run("teleport -372 -852 180");
        yard.Run(3);
        var pier = track.Depot.Shown.ToArray().First(each => each.Info.Prototype == VehiclePrototype.Ship).Transform.Position;
        yard.Put(pier.X, 0.2f, pier.Z + 4.2f, 180);
        yard.Run(0.6);
        yard.Hold("W", 1.2);
        yard.Hold("E", 0.3);
        track.UntilActor<ShipPlayerActor>(8);
        yard.Run(1.5);
        var boat = yard.Find<ShipPlayerActor>().Held!;
        // Three courses, all from z = -480. After 6 s of throttle z must lie between -380 and
        // -280, so the boat has made 100 to 200 m; one that is held up falls short.
        foreach (float x in (float[])[172, 185, 200])
        {
            yard.World.Commands.Run(FormattableString.Invariant($"teleport {x} -480"));
            yard.Run(4);
            // Starts at 0, so a hull that rises does not count and the check below catches one
            // that dips under -1.
            float lowest = 0;
            yard.Hold("W", 6, () => lowest = MathF.Min(lowest, boat.Transform.Position.Y));
            Assert.InRange(lowest, -1, 0);
            Assert.InRange(boat.Transform.Position.Z, -380, -280);
        }
    }

    /// <summary>He comes, finds it and all round it at rest in their places, takes it by his key, and no copy stays behind.</summary>
    private static void Take(Track track, ParkedCar car)
    {
        var (yard, place) = (track.Yard, car.Place.Translation);
        track.Do(yard.Actors.ResetActorToDefault);
        // The point is given in the car's own space: half its width plus 0.9 m to its left. Turned
        // 90 degrees further than the car, he faces its side.
        Visit(yard, Vector3.Transform(new(-car.Kind.Body.X / 2 - 0.9f, 0.3f, 0), car.Place), car.Turn + 90);
        yard.Run(3);
        Assert.InRange(yard.Find<ITrafficManager>().GetCountParkingCar(), 1, yard.Find<IQualityManager>().GetMaxParkingCarCount() + 2);
        Assert.All(track.Depot.Shown.ToArray().Where(each => Vector3.Distance(each.Transform.Position, place) < 30), each =>
            Assert.True(each.Body.IsAsleep && each.Status.CurrentHealth == each.Status.MaxHealth, $"{each.Info} at {each.Transform.Position}"));
        yard.Hold("E", 0.1);
        track.UntilActor<CarPlayerActor>(6);
        var taken = yard.Find<CarPlayerActor>().Held!;
        Assert.Equal(car.Kind.Model, taken.Info.Model);
        yard.Run(1.5);
        Assert.InRange(Vector3.Distance(taken.Transform.Position, place), 0, 0.3);
        // The ray starts 2.6 m above the parking place and ends 0.4 m below it. The first body it
        // meets must be the one he sits in, so a second car over the same spot shows up.
        Assert.Equal(taken.Body, yard.World.Physics.Ray(place + Vector3.UnitY * 2.6f, -Vector3.UnitY, 3,
            MissionLayers.Ground(yard.World.Layers)).Body);
    }

    /// <summary>He walks up to a machine until he touches it, gets in, and it stays where it is.</summary>
    private static void Board(Track track, SpawnInfo machine, int side)
    {
        var yard = track.Yard;
        track.Do(yard.Actors.ResetActorToDefault);
        // Far enough off for the last one to go.
        yard.World.Commands.Run("teleport 90 -520");
        yard.Run(1);
        var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(side));
        // Seven metres short of the machine on the line along which he will walk. At side 0 the
        // way is +Z, so he starts at its z - 7 and looks straight at it.
        var from = new Vector3(machine.At.X, 0, machine.At.Y) - way * 7;
        yard.World.Commands.Run(FormattableString.Invariant($"teleport {from.X} {from.Z} {side}"));
        yard.Run(2);
        // Single throws if the machine has not appeared, and also if the one from the side before
        // is still there.
        var vehicle = track.Depot.Shown.ToArray().Single(each => each.Info.GetName() == machine.Vehicle.Name).Transform;
        var place = vehicle.Position;
        yard.Run(3);
        Assert.Equal(0, Vector3.Distance(place, vehicle.Position), 0.1f);
        yard.Hold("W", 1.2);
        yard.Hold("E", 0.1);
        track.Until(() => yard.Actors.GetCurrentActor().IsPlayerVehicleDrive(), 9);
        yard.Run(5);
        // Heights are left out, as he may sit well above the point where the machine rests.
        Assert.True(Vector3.Distance(yard.Place.Flat(), place.Flat()) < 2.5f, $"{machine.Vehicle} from {side}°: from {place} to {yard.Place}");
    }

    /// <summary>
    /// The command moves him by x and z; Put then sets the exact height and the direction, so it
    /// has to come second.
    /// </summary>
    private static void Visit(Yard yard, Vector3 place, float yaw = 0)
    {
        yard.World.Commands.Run(FormattableString.Invariant($"teleport {place.X} {place.Z}"));
        yard.Put(place.X, place.Y, place.Z, yaw);
    }

    /// <summary>
    /// Twelve seconds with each vehicle, from speed in some lane; then full throttle or full reverse, with any lock, must get it going.
    /// </summary>
    private void Roam(Track track, int minutes)
    {
        // The seed is the number of minutes, so a run of the same length draws the same lanes and
        // keys again.
        var (yard, random) = (track.Yard, new Random(minutes));
        var lanes = yard.World.Scenes.FindComponent<RoadNetwork>()!.CarMap;
        var kinds = track.Depot.Database.GetAllInfoByType<CarInfo>()
            .Where(info => info.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle && track.Depot.CanMake(info)).ToArray();
        var (water, solids) = (yard.Find<IWaterManager>(), MissionLayers.Cover(yard.World.Layers));
        List<string> faults = [];
        float way = 0;
        for (int run = 0; run < minutes * 5; run++)
        {
            RoadPoint start;
            do start = lanes[random.Next(lanes.Count)];
            while (start.Parking);
            track.Do(yard.Actors.ResetActorToDefault);
            Visit(yard, start.Point + Vector3.UnitY * 0.2f);
            track.Drive(kinds[run % kinds.Length].GetName(), start.Point,
                Vectors.SignedAngle(Vector3.UnitZ, Vector3.Transform(Vector3.UnitZ, start.Rotation).Flat(), Vector3.UnitY));
            track.Launch(MathF.Min(70, track.Status.Info.MinSpeedLimit));
            yard.Press("W");
            var last = track.Place;
            for (int frame = 0; frame < 12 * FramesPerSecond && Drives(); frame++)
            {
                // A key goes down about once in 40 frames, but one of the six after W is let go in
                // one frame of four. Such a key therefore stays down for some 24 frames, about
                // half a second.
                if (random.Next(40) == 0) yard.World.Input.Set(Keys[random.Next(Keys.Length)], true);
                if (random.Next(4) == 0) yard.World.Input.Set(Keys[random.Next(1, Keys.Length)], false);
                // Refilled before each frame, or the knocks of a long run would add up and wreck
                // the vehicle.
                track.Do(() => track.Vehicle.SetHealth(track.Status.MaxHealth));
                yard.Frame();
                // Arguments are evaluated from left to right: the old place is read first, then
                // last takes the new one.
                way += Vector3.Distance(last, last = track.Place);
            }
            yard.World.Input.ReleaseAll();
            var middle = track.Vehicle.Body.WorldCentreOfMass;
            // A vehicle whose centre is less than a metre above water, or in it, is not judged for
            // this run.
            if (water.IsInWater(middle.WithY(middle.Y - 1))) continue;
            // Looks for something solid between the centre of mass and a height of -100; with
            // nothing there, it has fallen through. Otherwise Any tries the key sets in turn and
            // stops at the first that works.
            if (!yard.World.Physics.IsBlocked(middle + Vector3.UnitY * 0.2f, middle.WithY(-100), solids)) Note("is below the ground");
            else if (Drives() && !((string[])["W", "S", "W+A", "S+D", "W+D", "S+A", "W", "S"]).Any(GetsGoing)) Note("is stuck");

            void Note(string fault) => faults.Add($"{track.Status.Info} {fault} at {track.Place}, turned by {track.Vehicle.Transform.Euler},"
                + $" on {track.Car.GroundedWheels} wheels, in run {run}.");
        }
        output.WriteLine($"{way / 1000:0.0} km");
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        bool Drives() => yard.Actor == nameof(CarPlayerActor);

        // Takes the farthest point within 3 s, not the last one, since it may roll back. Leaving
        // the wheel counts as going too, because then there is nothing left to test.
        bool GetsGoing(string keys)
        {
            var from = track.Place;
            float farthest = 0;
            yard.Hold(keys, 3, () => farthest = MathF.Max(farthest, Vector3.Distance(from, track.Place)));
            return farthest > 1.5f || !Drives();
        }
    }
}
