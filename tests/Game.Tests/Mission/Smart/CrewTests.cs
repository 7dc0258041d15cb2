/*
 * Puts crewed cars and tanks before a hero on foot, or in a tank of his own, and checks what
 * becomes of the people in them when a car tips over, freezes, is shot at, lifted or left.
 * SmartCarTests.Send makes each car, hands it to the smart car manager and returns it. Steps such
 * as hits and freezes then go in through track.Do, while Run and Until let time pass and can watch
 * every step. xUnit makes a new instance for each test case, so the track is not shared between
 * them, and Dispose ends it.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Weapon.Projectiles;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Smart;

/// <summary>Cars with people in them on the open runway, and what befalls both.</summary>
public sealed class CrewTests : IDisposable
{
    private readonly ITestOutputHelper output;
    private readonly Track track = new();

    public CrewTests(ITestOutputHelper output)
    {
        this.output = output;
        // Cars are sent to x 600, z -900 unless a test gives an offset, so the hero stands 25 m to
        // the side of them and out of their way.
        track.Yard.Put(625, 0.05f, -900);
    }

    private SmartCarManager Cars => track.Yard.Find<SmartCarManager>();

    public void Dispose() => track.Dispose();

    /// <summary>
    /// Takes the positions from the first sound entry of the depot. An empty list means that no
    /// siren is heard, a single one that one car sounds it.
    /// </summary>
    private IReadOnlyList<Vector3> Sirens() => track.Depot.GetInfoForSoundBehaviours()[0].Positions;

    [Fact]
    public void Some_drive_alone_and_some_in_company()
    {
        var saloon = track.Yard.Find<IDatabaseManager>().GetInfo<CarForSpawn>("CarForSpawn/SedanA");
        // Both ends of the range (1, 2) count. Fifty draws have to bring up both sizes and no
        // other, and no crew may hold the same name twice.
        var crews = Enumerable.Range(0, 50).Select(_ => saloon.GetRandomNpcNames(new(1, 2), track.Yard.World.Random)).ToList();
        Assert.Equal([1, 2], crews.Select(crew => crew.Length).Distinct().Order());
        Assert.All(crews, crew => Assert.Distinct(crew));
    }

    [Fact]
    public void Nose_to_a_wall_it_backs_out_and_finds_its_way()
    {
        var car = SmartCarTests.Send(track, Track.Saloon, CarBehaviourType.QuestCar);
        var start = car.Transform.Position;
        // The wall is 1 m thick with its middle 3.4 m ahead, so its near face is 2.9 m from the
        // middle of the car. It is 14 m wide, which leaves no way on but to back out first.
        track.Yard.Build(start + new Vector3(0, 2, 3.4f), new(14, 4, 1));
        track.Do(() =>
        {
            // The behaviour is ended before the waypoints are set, so that the car follows the way
            // given here.
            car.BehaviourController.DeInit();
            car.Autopilot.SetWayPoints([start + new Vector3(0, 0, 40), start + new Vector3(0, 0, 80)]);
        });
        float back = 0;
        // Keeps the greatest distance behind the start while it waits for the car to get 30 m
        // beyond it, well past the wall. At least 1 m back proves that it reversed and did not
        // push through.
        double time = track.Until(() => car.Transform.Position.Z > start.Z + 30, 40, () => back = MathF.Max(back, start.Z - car.Transform.Position.Z));
        output.WriteLine($"{back:0.0} m back, past the wall after {time:0.0} s, health {car.Status.CurrentHealth}/{car.Status.MaxHealth}");
        Assert.InRange(back, 1, 25);
    }

    [Theory]
    [InlineData(100)]
    [InlineData(180)]
    public void Whoever_tips_over_is_thrown_out_and_nobody_takes_the_car_meanwhile(float roll)
    {
        var car = SmartCarTests.Send(track, Track.Saloon, CarBehaviourType.CowardCar, crew: ["NPC/OldMan1", "NPC/OldWoman1"]);
        track.Yard.Run(0.2);
        Assert.True(Cars.IsPlayerCanGetInVehicle(car.ID));
        // Raised by 1.6 m, the rolled car has room to turn over above the ground. Both velocities
        // are cleared so that it drops from rest.
        car.Transform.Place(car.Transform.Position + Vector3.UnitY * 1.6f, Rotations.Euler(0, 0, roll));
        (car.Body.Velocity, car.Body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        // The clock for leaving starts here and not at the fall: from the moment the crew begins
        // to leave, the car has to be empty within 0.5 to 1.2 s, and it is barred to the hero from
        // the start of that time.
        track.Until(() => car.Crew!.IsLeaving, 5);
        Assert.False(Cars.IsPlayerCanGetInVehicle(car.ID));
        double time = track.Until(() => !car.Status.NPCs.IsAnyExist(), 4);
        output.WriteLine($"out after {time:0.0} s");
        Assert.InRange(time, 0.5, 1.2);
    }

    [Fact]
    public void A_car_that_its_people_have_left_counts_as_traffic_and_stays_only_while_the_hero_may_miss_it()
    {
        var car = SmartCarTests.Send(track, "Vehicle/Car/Police/Police", CarBehaviourType.None);
        track.Do(car.Crew!.ThrowOut);
        track.Yard.Run(8);
        // Once empty, the car is held under the same ID as a parked vehicle, yet the traffic still
        // counts it as one of its own.
        Assert.IsType<ParkedVehicle>(track.Depot.Find(car.ID));
        Assert.Equal(1, track.Yard.Find<ITrafficManager>().GetCountMoveCar());
        // The hero goes from 25 m beside the car to about 60 m ahead of it, and only then may it
        // vanish from the depot.
        track.Yard.Put(600, 0.05f, -840);
        track.Until(() => track.Depot.Find(car.ID) == null, 12);
    }

    [Theory]
    [InlineData(DamageType.Bullet, 1)]
    [InlineData(DamageType.Ice, 0)]
    public void Whom_ice_kills_in_his_seat_leaves_no_body_there_whoever_holds_the_car(DamageType type, int bodies)
    {
        var car = SmartCarTests.Send(track, Track.Saloon, CarBehaviourType.None);
        var chest = car.DriverSeat.DamageCheckSitPosition.Position;
        // The hit starts 0.8 m beside the driver's chest and points at it, with 500 damage, so
        // that it strikes the man in the seat.
        var hit = VehicleUtils.PlainHit(car.ID, track.Yard.Player.GetPlayerID(), 500, type, chest - Vector3.UnitX * 0.8f, Vector3.UnitX);
        // Dialling by the car's ID finds whoever holds the car at the time, so the hit takes the
        // way that any other hit in the game would.
        track.Do(() => track.Depot.Dialer.Dial<IHitReceiverManager>(car.ID).Hit(hit));
        Assert.True(car.Status.NPCs[SitPosition.Driver]!.IsDead);
        Assert.Equal(bodies, Bodies());
        // The car goes from the smart car manager to the parked ones. The count is taken again
        // because the change of holder must neither bring a body back nor lose one.
        track.Do(() => track.Depot.Park(Cars.RemoveVehicleControl(car.ID)!));
        Assert.Equal(bodies, Bodies());

        // Counts the people's models below the car's own object, so a dead driver who is still
        // shown in his seat makes 1.
        int Bodies() => track.Vehicle.Presenter.Object.AllBelow<CustomNPCModelHelper>().Count();
    }

    [Fact]
    public void The_siren_of_a_police_car_falls_silent_when_it_freezes()
    {
        var car = SmartCarTests.Send(track, Track.Police, CarBehaviourType.None);
        track.Do(() => car.Presenter.SetEnableBeaconLight(true));
        Assert.Single(Sirens());
        track.Do(() => car.Status.SetFreezeAmount(1, track.Yard.World.Clock.Now));
        Assert.Empty(Sirens());
    }

    [Fact]
    public void A_crew_that_gets_out_leaves_the_lights_on_without_the_siren_until_nobody_is_wanted()
    {
        track.Yard.World.Commands.Run("freeze health on");
        track.Yard.World.Commands.Run("stars");
        var car = SmartCarTests.Send(track, Track.Police, CarBehaviourType.None);
        track.Do(() => car.SwitchBeacon(true));
        Assert.Single(Sirens());
        track.Do(car.Crew!.ThrowOut);
        // From here on the car is looked up by its ID, since the depot now holds a ParkedVehicle
        // in place of the SmartCar.
        track.Until(() => track.Depot.Find(car.ID) is ParkedVehicle, 8);
        track.Yard.Run(0.2);
        Assert.Empty(Sirens());
        // The two are checked apart: the siren has stopped with the crew's leaving, but the beacon
        // stays lit for as long as the hero has a star.
        Assert.True(track.Depot.Find(car.ID)!.Model.BeaconLights!.IsOn);

        track.Yard.World.Commands.Run("stars reset");
        track.Yard.Run(0.2);
        Assert.False(track.Depot.Find(car.ID)!.Model.BeaconLights!.IsOn);
    }

    [Fact]
    public void A_frozen_car_neither_drives_nor_lets_anybody_out()
    {
        var car = SmartCarTests.Send(track, Track.Saloon, CarBehaviourType.None);
        // An amount of 1 freezes the car fully and 0 thaws it. The clock's time goes with it.
        track.Do(() => car.Status.SetFreezeAmount(1, track.Yard.World.Clock.Now));
        track.Yard.Run(4);
        Assert.True(car.Status.NPCs.IsExist(SitPosition.Driver));
        track.Do(() =>
        {
            car.BehaviourController.DeInit();
            car.Autopilot.SetWayPoints([car.Transform.Position + new Vector3(30, 0, 30)]);
        });
        // Measured only after the four seconds of standing and the new way, so the 0.2 m allowed
        // are for the frozen car's settling alone.
        var place = car.Transform.Position;
        track.Yard.Run(3);
        Assert.InRange(Vector3.Distance(place, car.Transform.Position), 0, 0.2);

        track.Do(() => car.Status.SetFreezeAmount(0, track.Yard.World.Clock.Now));
        // No new way is set after the thaw. The car has to take up the one it was given while
        // frozen and get more than 10 m along within 6 s.
        track.Until(() => Vector3.Distance(place, car.Transform.Position) > 10, 6);
    }

    [Fact]
    public void Who_lifts_a_crewed_car_and_sets_it_down_gets_its_people_out()
    {
        var car = SmartCarTests.Send(track, Track.Saloon, CarBehaviourType.QuestCar);
        // The lift turns the car's behaviour to Aerostat at once, whatever it was before. Setting
        // it down is what makes the crew get out, within 12 s.
        track.Do(() => Cars.Grab(car.ID, Vector3.UnitY * 6));
        Assert.Equal(CarBehaviourType.Aerostat, car.BehaviourController.CurrentBehaviourType);
        track.Do(() => Cars.GrabEnd(car.ID));
        track.Until(() => !car.Status.NPCs.IsAnyExist(), 12);
    }

    [Fact]
    public void Police_count_as_beaten_by_the_hero_in_their_seats_and_with_their_car_but_not_when_others_do_it()
    {
        // The three tanks stand at 0, 20 and -20 m aside so that none is in another's place, and
        // the counts add up from one to the next: 0 for a stranger's shot, 1 for the hero's, 2
        // after he blows up the last one with its crew inside.
        var car = SmartCarTests.Send(track, "Vehicle/Special/PoliceTank", CarBehaviourType.None, crew: ["NPC/PoliceSwat1"]);
        Shoot(car, -5);
        Assert.Equal((0, 0, 0), Beaten());
        car = SmartCarTests.Send(track, "Vehicle/Special/PoliceTank", CarBehaviourType.None, new(20, 0, 0), crew: ["NPC/PoliceSwat1"]);
        Shoot(car, track.Yard.Player.GetPlayerID());
        Assert.Equal((1, 1, 1), Beaten());
        car = SmartCarTests.Send(track, "Vehicle/Special/PoliceTank", CarBehaviourType.None, new(-20, 0, 0), crew: ["NPC/PoliceSwat1"]);
        track.Do(() => Cars.Hit(VehicleUtils.PlainHit(car.ID, track.Yard.Player.GetPlayerID(), 1e6f, DamageType.Explosion, car.Transform.Position, Vector3.UnitY)));
        track.Yard.Run(0.2);
        Assert.Equal((2, 2, 2), Beaten());

        void Shoot(SmartCar target, int shooter)
        {
            var seat = target.DriverSeat.DamageCheckSitPosition.Position;
            track.Do(() => Cars.Hit(VehicleUtils.PlainHit(target.ID, shooter, 5000, DamageType.Bullet, seat + Vector3.UnitZ * 0.6f, -Vector3.UnitZ)));
            // Without this a count of zero after the stranger's shot could just as well come from
            // a miss.
            Assert.True(target.Status.NPCs[SitPosition.Driver]!.IsDead);
        }

        (float, float, float) Beaten()
        {
            var statistics = track.Yard.Find<IGameStatisticsManager>();
            return (statistics.GetRate(GameStatisticsType.KillPeople), statistics.GetRate(GameStatisticsType.KillCops),
                statistics.GetRate(GameStatisticsType.KillDriverOrPassenger));
        }
    }

    [Fact]
    public void Its_shells_hit_a_hero_who_sits_in_a_tank_himself()
    {
        track.Drive<TankPlayerActor>("Vehicle/Special/Tank", new(625, 0, -900));
        // Has to be kept before Send, after which track.Vehicle is the car that was sent.
        var own = track.Vehicle;
        SmartCarTests.Send(track, "Vehicle/Special/PoliceTank", CarBehaviourType.QuestTank, crew: ["NPC/PoliceSwat1"]);
        float before = own.Status.CurrentHealth;
        track.Yard.Run(40);
        output.WriteLine($"{before} -> {own.Status.CurrentHealth}");
        // The loss over 40 s has a lower bound, which shows that shells do reach a hero in a
        // vehicle, and an upper one, which keeps a single tank from being too strong.
        Assert.InRange(before - own.Status.CurrentHealth, 250, 900);
    }

    [Fact]
    public void Of_two_tanks_one_at_a_time_is_seen_to_aim_and_then_fires()
    {
        var yard = track.Yard;
        // The hero has to last through 25 s of fire from two tanks, as the test is about their
        // turns and not about the damage.
        yard.World.Commands.Run("freeze health on");
        // With the hero at x 25 from the start, the tanks stand 12 m to either side of him and 32
        // m ahead, turned by 180 degrees to face him.
        int[] tanks = [.. new[] { -12, 12 }.Select(aside
            => SmartCarTests.Send(track, "Vehicle/Special/PoliceTank", CarBehaviourType.QuestTank, new(25 + aside, 0, 32), 180, "NPC/PoliceSwat1").ID)];
        var (turns, aims, shots) = (yard.Find<FightTurns>(), new double[2], new List<(double Time, double Aim)>());
        int before = 0;
        yard.Run(25, () =>
        {
            int now = yard.World.Scenes.AllComponents<Rocket>().Count;
            // A rise in the number of rockets is a shot, while a fall only means that one is gone.
            // The shot is noted before the aims are brought up to date, because a tank that has
            // fired may lose its turn in the same step, and its aim would then read 0.
            if (now > before) shots.Add((yard.World.Clock.Now, aims.Max()));
            before = now;
            // Adds 0.02 s for each step in a row in which the tank is next, and starts again at 0
            // when it is not: 75 such steps make an aim of 1.5 s.
            for (int i = 0; i < 2; i++) aims[i] = turns.MenaceTo(tanks[i], yard.Player.GetPlayerID()) == Menace.IsNext ? aims[i] + 0.02 : 0;
            // At every step at least one of the two has to be at 0, so they never aim together.
            Assert.Contains(0, aims);
        });
        output.WriteLine(string.Join(", ", shots.Select(shot => $"{shot.Time:0.0} s after {shot.Aim:0.0} s")));
        Assert.InRange(shots.Count, 5, 12);
        Assert.All(shots, shot => Assert.InRange(shot.Aim, 1, 2.5));
        Assert.All(shots.Zip(shots.Skip(1)), pair => Assert.InRange(pair.Second.Time - pair.First.Time, 1, 8));
    }

    [Fact]
    public void A_tank_follows_the_hero_with_its_gun_fires_every_four_seconds_and_no_more_without_a_driver()
    {
        var yard = track.Yard;
        yard.World.Commands.Run("freeze health on");
        var tank = SmartCarTests.Send(track, "Vehicle/Special/PoliceTank", CarBehaviourType.QuestTank, crew: ["NPC/PoliceSwat1"]);
        var muzzle = tank.Model.Turrets.AllTurrets[0].FireTransforms[0];
        var shots = new List<(double Time, float Angle)>();
        int before = Shells();
        yard.Run(25, () =>
        {
            int now = Shells();
            // The angle lies between the barrel and the line from the muzzle to a point 1 m above
            // the hero's feet, taken in the step in which the shell appears.
            if (now > before) shots.Add((yard.World.Clock.Now, Vectors.Angle(muzzle.Forward, yard.Place + Vector3.UnitY - muzzle.Position)));
            before = now;
        });
        output.WriteLine(string.Join(", ", shots.Select(shot => $"{shot.Time:0.0} s at {shot.Angle:0} degrees")));
        Assert.InRange(shots.Count, 4, 7);
        Assert.All(shots, shot => Assert.InRange(shot.Angle, 0, 25));
        // Each shot is paired with the next one: shots at 5, 9 and 14 s give gaps of 4 and 5 s.
        // The 3.9 leaves a little room for the length of a step.
        Assert.All(shots.Zip(shots.Skip(1)), pair => Assert.InRange(pair.Second.Time - pair.First.Time, 3.9, 12));

        // Its bow follows him too.
        var aside = tank.Transform.Position + tank.Transform.Right * 20;
        // The hero now stands 20 m to the right of the tank, so it has to turn by about a quarter
        // before its bow points at him. Heights are left out of that angle.
        yard.Put(aside.X, yard.Place.Y, aside.Z);
        yard.Run(6);
        Assert.InRange(Vectors.Angle(tank.Transform.Forward.Flat(), (yard.Place - tank.Transform.Position).Flat()), 0, 15);

        var driver = tank.Status.NPCs[SitPosition.Driver]!;
        var seat = tank.DriverSeat.DamageCheckSitPosition.Position;
        track.Do(() => Cars.Hit(VehicleUtils.PlainHit(tank.ID, yard.Player.GetPlayerID(), 5000, DamageType.Bullet, seat + Vector3.UnitZ * 0.6f, -Vector3.UnitZ)));
        Assert.True(driver.IsDead);
        // The shot through the seat kills the driver and takes nothing from the tank, so the
        // silence that follows is due to the missing driver and not to a wreck.
        Assert.Equal(tank.Status.MaxHealth, tank.Status.CurrentHealth);
        yard.Run(6);
        // Taken anew after six seconds, in which shells already in the air can land. From then on
        // it is a ceiling: the number may fall but not rise above it.
        before = Shells();
        yard.Run(10, () => Assert.InRange(Shells(), 0, before));

        int Shells() => yard.World.Scenes.AllComponents<Rocket>().Count;
    }
}
