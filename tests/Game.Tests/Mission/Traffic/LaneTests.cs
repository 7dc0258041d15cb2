/*
 * Sends cars over a small road network and checks how they treat the hero, the police, obstacles
 * and each other. The constructor lays two lanes and puts the hero beside them; a test may then
 * lay others, move him with Stand and add cars with Send. Places are given in metres from Cross
 * along the lane, negative before it. The vehicle, status and place that the track reports belong
 * to whatever was placed last, so tests keep a reference or an ID before they place another. A
 * vehicle can change between TrafficCar, SmartCar and ParkedVehicle under one ID, which is why
 * many look it up again in the depot.
 */
using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Smart;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Traffic;

/// <summary>A few cars on two lanes that cross at a right angle.</summary>
public sealed class LaneTests : IDisposable
{
    /// <summary>
    /// The points are 8 m apart and run from 156 m before Cross to 164 m beyond it. Numbers 19 and
    /// 20 lie 4 m before and 4 m behind it, so Cross itself is no point of either lane.
    /// </summary>
    private const int PointsOfLane = 41;

    private const string Person = "NPC/OldMan1";

    /// <summary>Where they cross. One leads north, the other east.</summary>
    private static readonly Vector3 Cross = new(600, 0, -800);

    private readonly Track track = new();
    private readonly ITestOutputHelper output;

    public LaneTests(ITestOutputHelper output)
    {
        this.output = output;
        Lay([]);
        // Ten metres off both lanes, so that he holds up nobody until a test moves him.
        Stand(Cross + new Vector3(10, 0, -10));
    }

    private Yard Yard => track.Yard;

    public void Dispose() => track.Dispose();

    [Fact]
    public void A_car_stops_for_the_hero_hoots_more_than_once_and_goes_on_slowly()
    {
        Stand(Cross + Vector3.UnitZ * -20);
        var car = Send(-65);
        track.Until(() => car.StuckTime > 0, 12);
        // The gap is measured from the front bumper, hence half the car's length off the distance
        // between the centres.
        Assert.InRange(Yard.Place.Z - car.Transform.Position.Z - car.Info.VehicleDimensions.Z / 2, 1.5, 3.2);
        Yard.Run(10);
        Assert.InRange(car.Honks, 2, 3);
        Assert.Equal(100, Yard.Player.GetPlayerHP());

        Stand(Cross + new Vector3(4, 0, -20));
        track.Until(() => car.Velocity > 0, 1.5);
        // The wait ends as soon as the car moves, so this is the speed at which it sets off, not
        // one reached later.
        Assert.Equal(2.5, car.Velocity, 0.01);
    }

    [Fact]
    public void A_car_brakes_as_soon_as_the_hero_walks_towards_its_lane()
    {
        const float kerb = 3.4f;
        // He faces the lane, which Stand cannot do, so the sectors have to be updated by hand
        // here.
        Yard.Put(Cross.X + kerb, 0.05f, Cross.Z - 20, yaw: 270);
        track.Do(Yard.Find<ISectorManager>().UpdateActiveSectorsNow);
        var car = Send(-65);
        track.Until(() => Yard.Place.Z - car.Transform.Position.Z < 8, 12);
        // The car must still be at full speed 8 m away: a man who merely stands at the kerb is no
        // reason to brake.
        Assert.InRange(car.Velocity, 10, 11);
        Yard.Hold("W", 1.2);
        Yard.Run(1);
        // He must really have stepped at least 1.5 m towards the lane, or the unharmed hero below
        // would prove nothing.
        Assert.InRange(Yard.Place.X - Cross.X, -4, kerb - 1.5f);
        Assert.Equal(100, Yard.Player.GetPlayerHP());
        Assert.IsType<DefaultPlayerActor>(Yard.Actors.GetCurrentActor());
    }

    [Fact]
    public void A_car_that_waits_for_the_hero_goes_on_waiting_while_he_lies_and_gets_up()
    {
        Stand(Cross + Vector3.UnitZ * -20);
        var car = Send(-45);
        track.Until(() => car.StuckTime > 0, 12);
        // Throws him down without moving him away, so that the car has to wait through both
        // changes of actor, to the ragdoll and back.
        track.Do(() => Yard.Actors.GetCurrentActor().PlayerExplode(Vector3.UnitY, DamageType.Blunt, 1, ForceMode.Impulse));
        track.UntilActor<RagdollPlayerActor>(1);
        track.UntilActor<DefaultPlayerActor>(8);
        Assert.Equal((0, 100), (car.Velocity, Yard.Player.GetPlayerHP()));
    }

    [Theory]
    [InlineData(Person)]
    [InlineData(Track.Bicycle)]
    [InlineData(Track.SportsBike)]
    [InlineData("Vehicle/Moto/Chopper")]
    public void A_car_stops_for_what_lies_in_its_lane(string thing)
    {
        var place = Cross + Vector3.UnitZ * -20;
        if (thing == Person) track.Do(() =>
        {
            int id = Yard.Find<INPCManager>().SpawnSmartNPC(Person, NPCBehaviourType.Dance, place, Quaternion.Identity);
            track.Depot.Dialer.Dial<IHitReceiverManager>(id).Hit(VehicleUtils.PlainHit(id, -1, 5000, DamageType.Blunt, place, Vector3.UnitZ));
        });
        else
        {
            track.Park(thing, place + Vector3.UnitY * 0.3f);
            // Turned across the lane and tipped by 80 degrees, the bike lies almost flat, so the
            // car has to notice something low.
            track.Do(() => track.Vehicle.Transform.Rotation = Rotations.Yaw(90) * Rotations.About(Vector3.UnitZ, 80));
        }
        Yard.Run(2);
        var car = Send(-55);
        track.Until(() => car.StuckTime > 0, 12);
        Assert.InRange(place.Z - car.Transform.Position.Z - car.Info.VehicleDimensions.Z / 2, 0.5f, 4.5f);
    }

    [Fact]
    public void Of_two_that_reach_the_crossing_together_one_gives_way()
    {
        // Both start 50 m before the crossing at right angles and would meet there if neither gave
        // way.
        var (north, east) = (Send(-50), Send(-50, yaw: 90));
        float nearest = float.MaxValue;
        // The smallest distance between the centres is kept from all frames until both are 10 m
        // past, since a near miss would not show at the end.
        track.Until(() => north.Transform.Position.Z > Cross.Z + 10 && east.Transform.Position.X > Cross.X + 10, 15,
            () => nearest = MathF.Min(nearest, Vector3.Distance(north.Transform.Position, east.Transform.Position)));
        Assert.True(nearest > 5.5f, $"{nearest} m");
    }

    [Fact]
    public void Whoever_finds_the_way_beyond_a_junction_blocked_turns_off_elsewhere()
    {
        // From the middle of the first lane one can also go on in the other.
        const int fork = PointsOfLane / 2 - 1;
        // The fork is point 19 of the first lane. The extra link goes to 41 + 19 + 1 = 61, which
        // is point 20 of the second lane, 4 m east of Cross.
        var lanes = Lay([PointsOfLane + fork + 1]);
        var map = Yard.Find<IRoadManager>().GetGroundedVehicleMap();
        // The id of a car chooses its branch. One that goes straight on sees the van before it and drives round it.
        track.Do(() =>
        {
            // Looks for an ID whose branch is the turn. Each pass makes a status and asks for the
            // ID after it, which the next car made will get: if 7 was made, the answer for 8 is
            // tested. Going straight on leads to the X of Cross, turning to 4 m east of it, so the
            // loop ends at the turn. No other vehicle may be made between this and Send.
            while (map.GetNextRandomPoint(lanes[fork], track.Make(Track.Saloon, Cross).VehicleID + 1).Point.X < Cross.X + 1) { }
        });
        var car = Send(-60);
        var wanted = map.GetNextRandomPoint(lanes[fork], car.ID);
        var ahead = Vector3.Transform(Vector3.UnitZ, wanted.Rotation);
        // Stands 12 m down the branch that this car would choose.
        track.Park("Vehicle/Car/Van", Cross + ahead * 12 + Vector3.UnitY * 0.05f, wanted.Rotation.ToEuler().Y);
        track.Until(() => Vector3.Distance(car.Transform.Position, Cross) > 20 && car.Transform.Position.Z > Cross.Z - 5, 40);
        // The way it took is measured along the blocked branch. No more than 5 m means that it
        // left by the other one, though it is over 20 m from Cross.
        Assert.InRange(MathF.Abs(Vector3.Dot(car.Transform.Position - Cross, ahead)), 0, 5);
    }

    [Fact]
    public void A_rammed_car_slides_as_a_body_with_its_driver_and_takes_what_the_knock_was_worth()
    {
        Stand(Cross + new Vector3(0, 0, -22));
        var car = Send(-30);
        // Both are read before the van is parked, because the track then refers to the van, and it
        // is the van that Launch sets going.
        var (status, from) = (car.Status, car.Transform.Position);
        track.Park("Vehicle/Car/Van", from + new Vector3(-6, 0.05f, 0.5f), yaw: 90);
        track.Launch(50);
        Yard.Run(2);

        // The ID is the same but the object is another: the knock has made a ParkedVehicle of the
        // TrafficCar, while its status and driver stay.
        var loose = Assert.IsType<ParkedVehicle>(track.Depot.Find(status.VehicleID));
        Assert.InRange(loose.Transform.Position.X - from.X, 1.5, 15);
        Assert.InRange(status.MaxHealth - status.CurrentHealth, 8, 50);
        Assert.True(loose.Crew!.Has(SitPosition.Driver));
        // One holder only: the change must not leave the car registered with two at once.
        Assert.Equal((1, 1, 1), (track.HoldersOf(status.VehicleID), Yard.Find<ITrafficManager>().GetCountMoveCar(), Yard.Find<ITrafficManager>().GetCountParkingCar()));
    }

    [Theory, InlineData(9, 0), InlineData(40, 1)]
    public void Whoever_rams_a_patrol_is_wanted_but_nobody_is_for_a_touch_in_the_traffic(float kmh, int stars)
    {
        // The van holds up the patrol, which therefore stands when it is rammed, and the speed of
        // the hero alone decides.
        track.Park("Vehicle/Car/Van", Cross + Vector3.UnitZ * -22);
        var patrol = Send(-32, key: Track.Police, crew: "NPC/Police1Weak");
        track.Until(() => patrol.StuckTime > 0, 5);
        track.Drive(Track.Saloon, patrol.Transform.Position + new Vector3(0, 0.3f, -9));
        bool touches = false;
        track.Until(() => touches, 6, () =>
        {
            // Either sign will do: the patrol has been knocked loose and is another object by now,
            // or the centres are less than 4.6 m apart. It is tested before Launch, so that he is
            // no longer pushed once he has touched it.
            touches = track.Depot.Find(patrol.ID) != patrol || Vector3.Distance(track.Place, patrol.Transform.Position) < 4.6f;
            if (!touches) track.Launch(kmh);
        });
        Yard.Run(0.5);
        Assert.Equal(stars, Yard.Find<IPoliceManager>().CurrentCriminalStars());
    }

    /// <summary>
    /// At 1 m from the middle the car would hit him and goes on waiting; at 1.3 m it gets by, and
    /// within the nine seconds it must have done so.
    /// </summary>
    [Theory, InlineData(1), InlineData(1.3f)]
    public void Whoever_stands_beside_a_lane_holds_it_up_for_long_only_where_he_would_be_run_over(float aside)
    {
        Stand(Cross + new Vector3(aside, 0, -20));
        var car = Send(-45);
        track.Until(() => car.StuckTime > 1, 8);
        Yard.Run(9);
        Assert.Equal(aside > 1.2f, car.Transform.Position.Z > Yard.Place.Z);
        Assert.Equal(100, Yard.Player.GetPlayerHP());
    }

    [Fact]
    public void A_waiting_cyclist_bears_with_somebody_who_walks_into_him()
    {
        Stand(Cross + Vector3.UnitZ * -20);
        var cyclist = Send(-35, key: "Vehicle/Bicycle/City");
        track.Until(() => cyclist.StuckTime > 1, 12);
        // A body of a man's size and weight without gravity. Its speed is set again in each frame,
        // so it keeps pressing however often it is stopped.
        var walker = Yard.Build(cyclist.Transform.Position + new Vector3(1.2f, 1, 0), new(0.5f, 1.8f, 0.5f)).Add(new Body { Mass = 80, UsesGravity = false });
        float nearest = float.MaxValue;
        Yard.Run(2, () =>
        {
            walker.Velocity = Vector3.UnitX * -1.5f;
            nearest = MathF.Min(nearest, walker.Transform.Position.X - cyclist.Transform.Position.X);
        });
        // It gets as close as 0.7 m, so it did reach the rider, but never out on his other side.
        Assert.InRange(nearest, 0, 0.7f);
        // The same object means that he was not knocked out of the traffic.
        Assert.Same(cyclist, track.Depot.Find(cyclist.ID));
    }

    [Fact]
    public void A_bicycle_without_its_rider_lies_in_the_lane_only_while_the_hero_may_miss_it()
    {
        Stand(Cross + Vector3.UnitZ * -20);
        var cyclist = Send(-35, key: "Vehicle/Bicycle/City");
        track.Until(() => cyclist.StuckTime > 0, 12);
        int id = cyclist.ID;
        // Thrown once at 9 m/s from the side, unlike the slow walker who is bearable: this one
        // must part the rider from his bicycle.
        Yard.Build(cyclist.Transform.Position + new Vector3(1.5f, 1, 0), new(0.5f, 1.8f, 0.5f))
            .Add(new Body { Mass = 80, UsesGravity = false, Velocity = Vector3.UnitX * -9 });
        Yard.Run(8);
        Assert.False(Assert.IsType<ParkedVehicle>(track.Depot.Find(id)).Status.NPCs.IsAnyExist());
        // Sixty metres farther on and beside the lane he no longer has the bicycle near him, so it
        // may be cleared away.
        Stand(Cross + new Vector3(10, 0, 40));
        track.Until(() => track.Depot.Find(id) == null, 12);
    }

    [Fact]
    public void Whoever_is_hit_in_traffic_gets_past_and_drives_on_after_a_while()
    {
        // Keeps the status rather than the car, since the status lasts through the changes to
        // SmartCar and back while the car object does not.
        var status = Send(-60).Status;
        Yard.Run(2);
        track.Do(() => track.Depot.Dialer.Dial<IHitReceiverManager>(status.VehicleID)
            .Hit(VehicleUtils.PlainHit(status.VehicleID, -1, 20, DamageType.Blunt, track.Place, Vector3.UnitX)));
        // The hit at once makes a SmartCar of it. Only after a while may it be a TrafficCar again,
        // now driving, and with exactly the 20 points of the hit gone.
        Assert.IsType<SmartCar>(track.Vehicle);
        track.Until(() => track.Vehicle is TrafficCar { Velocity: > 5 }, 25);
        Assert.Equal(status.MaxHealth - 20, status.CurrentHealth);
    }

    [Fact]
    public void A_shot_at_a_passing_car_gives_its_driver_a_mind_without_a_jerk_and_one_through_the_window_kills_him()
    {
        var car = Send(-110);
        Yard.Run(5);
        var (status, place, speed) = (car.Status, car.Transform.Position, car.Velocity);
        Assert.InRange(speed, 9, 11);
        Shoot(place + Vector3.UnitY * 0.5f, Vector3.UnitZ, 10);
        Yard.Run(0.02);
        Assert.IsType<SmartCar>(track.Vehicle);
        // The car must be where its old speed would have taken it: at 10 m/s that is 0.2 m in 0.02
        // s, with 0.15 m allowed for the change of object.
        Assert.InRange(Vector3.Distance(place + Vector3.UnitZ * speed * 0.02f, track.Place), 0, 0.15);
        Assert.InRange(track.Vehicle.Body.Velocity.Z, speed, speed * 1.21f);
        Assert.Equal(status.MaxHealth - 10, status.CurrentHealth, 0.01f);

        var (driver, seat) = (status.NPCs[SitPosition.Driver]!, track.Vehicle.DriverSeat.DamageCheckSitPosition.Position);
        // Fired from 0.8 m beside the seat, so it meets the driver. The car's own health must stay
        // at the loss of 10 from the first shot, though this one is worth 500.
        Shoot(seat - Vector3.UnitX * 0.8f, Vector3.UnitX, 500);
        Assert.True(driver.IsDead);
        Assert.Equal(status.MaxHealth - 10, status.CurrentHealth, 0.01f);
        track.Until(() => track.Vehicle.Body.Velocity.Length() < 0.5f, 12);

        void Shoot(Vector3 from, Vector3 direction, float damage) => track.Do(() => track.Depot.Dialer.Dial<IHitReceiverManager>(status.VehicleID)
            .Hit(VehicleUtils.PlainHit(status.VehicleID, Yard.Player.GetPlayerID(), damage, DamageType.Bullet, from, direction)));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(75)]
    public void A_patrol_comes_with_its_beacon_on_and_its_crew_steps_out_also_at_the_foot_of_a_tower(float height)
    {
        Yard.World.Commands.Run("freeze health on");
        var spot = Cross + new Vector3(height > 0 ? 9 : 3, 0, 30);
        // Standing at the foot first updates the sectors for this spot. Only then is he put on the
        // tower.
        Stand(spot);
        if (height > 0)
        {
            // The block is 2 m thick and its centre is a metre below the given height, so its top
            // is just where he is put: at 75 m.
            Yard.Build(spot + new Vector3(0, height - 1, 0), new(6, 2, 6));
            Yard.Put(spot.X, height + 0.05f, spot.Z);
        }
        var patrol = Send(height > 0 ? -50 : -80, key: Track.Police, crew: ["NPC/PoliceSwat1", "NPC/PoliceSwat1"]);
        for (int star = 0; star < 4; star++) Yard.World.Commands.Run("stars");
        track.Until(() => track.Vehicle is SmartCar, 6);
        // Height is left out, since the patrol at the foot of the tower would otherwise never be
        // within 25 m of him.
        track.Until(() => Vector3.Distance(track.Place.Flat(), Yard.Place.Flat()) < 25, 25);
        Assert.True(track.Vehicle.Model.BeaconLights!.IsOn);
        track.Until(() => track.Vehicle.Body.Velocity.Length() < 1, 4);
        // It bars the street to him.
        if (height == 0) Assert.InRange(Vector3.Dot(track.Vehicle.Transform.Forward, (Yard.Place - track.Place).Flat().Unit()), -0.5f, 0.5f);
        // The time begins when the patrol has almost stopped. Its crew must neither jump out at
        // once nor stay seated.
        double time = track.Until(() => !patrol.Status.NPCs.IsAnyExist(), 6);
        Assert.InRange(time, 0.5, 4);
    }

    [Fact]
    public void Whoever_drives_off_before_the_eyes_of_the_police_has_a_patrol_car_in_his_mirror()
    {
        Yard.World.Commands.Run("freeze health on");
        // Lays the lanes again, now with points where cars may appear, because no patrol is sent
        // by hand here.
        Lay([], spawns: true);
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -60));
        for (int star = 0; star < 2; star++) Yard.World.Commands.Run("stars");
        track.Do(() => Yard.Find<INPCManager>().SpawnSmartNPC("NPC/Police1Strong", NPCBehaviourType.QuestActor1, track.Place + Vector3.UnitX * 5, Quaternion.Identity));
        var cars = Yard.Find<SmartCarManager>();
        // Four goes, because one alone might succeed by luck. Each starts from the same place,
        // standing, and with no police car left over from the last.
        for (int go = 0; go < 4; go++)
        {
            Yard.Press("W", false);
            track.Do(() => (track.Vehicle.Transform.Position, track.Vehicle.Transform.Rotation) = (Cross + new Vector3(0, 0.3f, -60), Quaternion.Identity));
            track.Launch(0);
            // The call has been answered, and nobody else is due for a while.
            Yard.Run(go == 0 ? 6 : 1);
            track.Do(() => { foreach (var car in cars.Held.ToArray()) cars.ForcedRemoveObjectByID(car.ID); });
            track.Launch(45);
            // W is held only below 50 km/h, so that he neither stops nor runs away from a patrol
            // that has just appeared.
            track.Until(() => cars.Held.ToArray().Any(IsBehind), 6, () => Yard.Press("W", track.Kmh < 50));
        }

        bool IsBehind(SmartCar car) => car.Transform.Position.Z < track.Place.Z && Vector3.Distance(car.Transform.Position, track.Place) < 60;
    }

    [Fact]
    public void A_car_that_vanishes_behind_him_is_heard_driving_off()
    {
        Stand(Cross + new Vector3(8, 0, -30));
        var car = Send(-40);
        Yard.Run(2);
        var sounds = new FadingCars(Yard.Find<ISoundManager>());
        // The car is handed over before it is removed, while its place and its sound can still be
        // read.
        track.Do(() =>
        {
            sounds.Add(car);
            Yard.Find<MovingTraffic>().ForcedRemoveObjectByID(car.ID);
        });
        var heard = new List<float>();
        Yard.Run(3.5, () =>
        {
            // Nothing else updates this instance, so the test does it frame by frame.
            track.Do(() => sounds.Update(Yard.World.Clock.Delta));
            heard.Add(Yard.World.Sound.Voices.Where(voice => voice.Clip.Name.Contains("traffic")).Sum(voice => voice.Gain));
        });
        // Samples from four moments must not rise, and both in the middle must still be above
        // zero: the sound fades instead of breaking off, and ends in silence.
        Assert.InRange(heard[30], 0.01f, heard[2]);
        Assert.InRange(heard[100], 0.0001f, heard[30]);
        Assert.Equal(0, heard[^1]);
    }

    [Fact]
    public void Two_stars_bring_a_patrol_to_a_driver_who_stands_there_within_eight_seconds()
    {
        Lay([], spawns: true);
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -60));
        for (int star = 0; star < 2; star++) Yard.World.Commands.Run("stars");
        // Only patrols within 20 m count, so one that is merely on its way is not enough.
        track.Until(() => Yard.Find<SmartCarManager>().CountPoliceCars(Yard.Place, 20, except: 0) > 0, 8);
    }

    [Fact]
    public void Traffic_pulls_aside_before_a_siren_which_gets_past()
    {
        var car = Send(-70);
        for (int star = 0; star < 2; star++) Yard.World.Commands.Run("stars");
        var patrol = SmartCarTests.Send(track, Track.Police, CarBehaviourType.PoliceCar, crew: "NPC/Police1Strong");
        patrol.Body.Velocity = Vector3.UnitZ * 14;
        // Half a metre to the east of the lane's middle is taken as pulling aside; the patrol must
        // then get ahead as well.
        track.Until(() => car.Transform.Position.X - Cross.X > 0.5f, 4);
        track.Until(() => patrol.Transform.Position.Z > car.Transform.Position.Z, 6);
    }

    [Fact]
    public void Traffic_pulls_aside_before_the_beacon_of_the_hero_and_drives_on_through_the_crossing_before_him()
    {
        track.Drive(Track.Police, Cross + new Vector3(0, 0.3f, -110));
        var own = track.Vehicle;
        Yard.Hold("L", 0.1);
        var car = Send(-60);
        track.Until(() => car.Transform.Position.X - Cross.X > 0.5f, 4, Follow);
        track.Until(() => car.Transform.Position.Z > Cross.Z + 5, 15, Follow);

        // Follows at about 12 m, at a speed equal to what the gap has beyond that: 8 m/s at 20 m,
        // nothing at 12 m or less, and 14 m/s at most. The hero thus never rams the car he wants
        // to move.
        void Follow() => own.Body.Velocity = Vector3.UnitZ * Math.Clamp(car.Transform.Position.Z - own.Transform.Position.Z - 12, 0, 14);
    }

    [Fact]
    public void A_patrol_soon_goes_round_what_blocks_its_lane_though_nobody_is_wanted()
    {
        track.Park("Vehicle/Car/Van", Cross + Vector3.UnitZ * -20);
        Send(-55, key: Track.Police, crew: ["NPC/Police1Weak"]);
        // Twelve metres before Cross is 8 m beyond the van, so the patrol must have gone round it
        // and not only started to.
        track.Until(() => track.Place.Z > Cross.Z - 12, 25);
    }

    [Fact]
    public void A_patrol_that_has_come_off_its_lane_drives_back_to_it_while_nobody_is_wanted()
    {
        track.Do(() =>
        {
            // Twelve metres off the lane and turned away from it, so the depot keeps it as a
            // ParkedVehicle, where Send would get a TrafficCar.
            var status = track.Make(Track.Police, Cross + new Vector3(12, 0, -60), yaw: 90);
            status.NPCs.Add(SitPosition.Driver, Yard.Find<INPCManager>().CreateStatus("NPC/Police1Weak"));
            track.Depot.Park(status);
        });
        Assert.IsType<ParkedVehicle>(track.Vehicle);
        track.Until(() => track.Vehicle is TrafficCar { Velocity: > 5 }, 40);
    }

    [Fact]
    public void A_robot_in_the_traffic_bears_with_anybody_but_the_hero_for_whom_he_stands_up()
    {
        TransformerVehicleStatus robot = null!;
        track.Do(() => Yard.Find<ITrafficManager>().AddVehicleControl(robot = Yard.Find<ITransformerManager>().MakeVehicle(
            track.Depot.Database.GetInfo<VehicleInfo>("Transformer/TransformerCivilian Vehicle"), Cross + Vector3.UnitZ * -60, Quaternion.Identity)!));
        Yard.Run(2);
        Hit(-1);
        // A knock that is not the hero's costs it health but leaves it driving in the traffic.
        Assert.True(Assert.IsType<TrafficCar>(track.Depot.Find(robot.VehicleID)).Velocity > 5);
        Assert.Equal(robot.MaxHealth - 20, robot.CurrentHealth);

        Hit(Yard.Player.GetPlayerID());
        // The robot that stands up is found among the people under the ID that the vehicle had.
        track.Until(() => Yard.Find<NPCRegistry>().Find(robot.VehicleID) != null, 8);

        void Hit(int by) => track.Do(() => track.Depot.Dialer.Dial<IHitReceiverManager>(robot.VehicleID)
            .Hit(VehicleUtils.PlainHit(robot.VehicleID, by, 20, DamageType.Blunt, robot.LastWorldPosition, Vector3.UnitX)));
    }

    [Fact]
    public void Cars_stop_before_a_fight_also_when_so_many_have_a_mind_that_these_get_none()
    {
        var cars = Yard.Find<SmartCarManager>();
        track.Do(() =>
        {
            // Eight cars beside the lane, from 12 to 61 m beyond Cross, use up the minds, so that
            // the car sent below stays in the traffic.
            for (int i = 0; i < 8; i++)
            {
                int id = cars.SpawnSmartCar(new("Vehicle/Car/SedanB"), [new(Person)], Cross + new Vector3(-9, 0.3f, 12 + 7 * i), Quaternion.Identity);
                cars.SetCarBehaviour(id, CarBehaviourType.None);
                // Ice keeps them in their seats.
                cars.Find(id)!.Status.SetFreezeAmount(1, Yard.World.Clock.Now);
            }
        });
        var car = Send(-80);
        track.Until(() => car.StuckTime > 1, 12, Shoot);
        // It has to stop well before the shots but also come within 30 m, or it would have been
        // held up by something else.
        Assert.InRange(track.Place.Z, Cross.Z - 30, Cross.Z - 12);
        Yard.Run(3, Shoot);
        Assert.True(car.StuckTime > 3);
        // No more shots are registered from here on, and the car has to go on past Cross.
        track.Until(() => track.Place.Z > Cross.Z + 10, 20);

        void Shoot() => track.Do(() => Yard.Find<IBattlefieldManager>().RegisterSource(-2, BfSourceType.NPCShoot, Cross, 25));
    }

    /// <summary>He stands on the pavement. Whoever has passed him speeds off; whoever comes towards him stops.</summary>
    [Theory, InlineData(-30), InlineData(8)]
    public void Whoever_hears_the_hero_shoot_stays_in_his_lane_and_does_not_come_to_him(float metresToCross)
    {
        var hero = Cross + new Vector3(4.5f, 0, 0);
        Stand(hero);
        float from = Cross.Z + metresToCross;
        Send(metresToCross);
        Yard.Run(0.5);
        Yard.Run(7, () =>
        {
            track.Do(() => Yard.Find<IBattlefieldManager>().RegisterSource(Yard.Player.GetPlayerID(), BfSourceType.PlayerShoot, hero, 40));
            Assert.InRange(track.Place.X - Cross.X, -0.7f, 0.7f);
            // Who comes towards him may neither back away beyond his start nor get nearer than 5 m
            // before Cross.
            if (metresToCross < 0) Assert.InRange(track.Place.Z, from, Cross.Z - 5);
        });
        // Who started 8 m beyond him must be more than 50 m farther on after these seconds.
        if (metresToCross > 0) Assert.True(track.Place.Z > from + 50);
    }

    [Fact]
    public void Whoever_has_ducked_from_shots_goes_round_what_stands_in_his_lane_afterwards()
    {
        var hero = Cross + new Vector3(4.5f, 0, 0);
        Stand(hero);
        var car = Send(-30).Status;
        Yard.Run(4, () => track.Do(() => Yard.Find<IBattlefieldManager>().RegisterSource(Yard.Player.GetPlayerID(), BfSourceType.PlayerShoot, hero, 40)));
        // Read before the van is parked, when the place still is that of the car. The van thus
        // stands 12 m ahead of wherever it stopped.
        var van = track.Place + Vector3.UnitZ * 12;
        track.Park("Vehicle/Car/Van", van);
        track.Until(() => track.Depot.Find(car.VehicleID)!.Transform.Position.Z > van.Z + 5, 30);
    }

    /// <summary>On a street with two lanes each way the change of lanes is no crossing: nobody brakes for those who stay in theirs.</summary>
    [Fact]
    public void Two_lanes_flow_side_by_side_and_whoever_is_held_up_changes_to_the_free_one()
    {
        const int length = 50, change = 12;
        // Lane 1 follows lane 0 in the list, so point i of it has the index 50 + i. At each
        // twelfth point one may also change over: number 12 leads to 13 and to 63, and number 62
        // to 63 and to 13. The last point of a lane leads nowhere.
        RoadPoint Point(int lane, int i) => new()
        {
            Point = Cross + new Vector3(lane * 3.6f, 0, i * 8 - 144), SpeedLimit = 14, Parking = false, Spawner = false,
            LinkedPointIndexes = i + 1 == length ? [] : i % change == 0 ? [lane * length + i + 1, (1 - lane) * length + i + 1] : [lane * length + i + 1],
        };
        track.Do(() => Yard.Find<RoadManager>().Take(new()
        {
            CarMap = new([.. Enumerable.Range(0, 2 * length).Select(i => Point(i / length, i % length))]), PedestrianMap = new([]),
        }));
        // He looks away: whom he sees drives leisurely.
        Stand(Cross + new Vector3(12, 0, -40));
        Yard.Put(Yard.Place.X, 0.05f, Yard.Place.Z, 90);
        var slow = Send(-90, key: Track.Bicycle);
        List<TrafficCar> cars = [];
        // They start 14 m apart behind the bicycle in the same lane, so to overtake it they have
        // to change.
        for (int i = 1; i < 4; i++) cars.Add(Send(-90 - 14 * i));
        // Checked in each frame: a car that waits even briefly for one in the other lane makes the
        // test fail.
        track.Until(() => cars.TrueForAll(car => car.Transform.Position.Z > slow.Transform.Position.Z), 25,
            () => Assert.All(cars, car => Assert.Equal(0, car.StuckTime)));
    }

    [Fact]
    public void Whose_car_is_taken_apart_round_him_lands_in_the_street()
    {
        // The driver is kept from the status now, since the car is gone by the time he is looked
        // for.
        var (id, driver) = (Send(-60).ID, track.Status.NPCs[SitPosition.Driver]!);
        Yard.Run(2);
        track.Do(() => track.Depot.Dialer.Dial<IDropResources>(id).DropResources(id));
        Yard.Run(0.1);
        Assert.Null(track.Depot.Find(id));
        Assert.False(Yard.Find<NPCRegistry>().Find(driver.NPCID)!.Status.IsDead);
    }

    [Fact]
    public void The_hero_takes_a_car_out_of_the_traffic_and_it_stands_unharmed_where_he_leaves_it()
    {
        Stand(Cross + new Vector3(-0.6f, 0, -20));
        var car = Send(-35);
        var status = car.Status;
        track.Until(() => car.StuckTime > 0, 12);
        Yard.Hold("E", 0.1);
        track.UntilActor<CarPlayerActor>(8);
        Yard.Run(2);
        Assert.False(status.NPCs.IsAnyExist());
        // The car has left the traffic's holder as soon as he drives it, so it is not moved by
        // both.
        Assert.Empty(Yard.Find<MovingTraffic>().Held.ToArray());

        Yard.Hold("E", 0.1);
        Yard.Run(10);
        Assert.IsType<ParkedVehicle>(track.Depot.Find(status.VehicleID));
        Assert.Equal(status.MaxHealth, status.CurrentHealth, 1f);
    }

    [Fact]
    public void In_a_narrow_lane_a_car_keeps_to_the_side_for_the_hero_who_comes_towards_it()
    {
        Lay([], speedLimit: 7);
        track.Drive(Track.Saloon, Cross + Vector3.UnitX * -1.1f, yaw: 180);
        var (own, car) = (track.Status, Send(-60));
        Yard.Press("W");
        track.Until(() => Yard.Place.Z < car.Transform.Position.Z - 6, 12);
        // Still the same object, so the two cars never knocked each other loose; the healths below
        // show that they did not scrape either.
        Assert.Same(car, track.Depot.Find(car.ID));
        Assert.Equal((own.MaxHealth, car.Status.MaxHealth), (own.CurrentHealth, car.Status.CurrentHealth));
        Yard.Run(3);
        // Having let him pass, the car has to return to the middle of its lane.
        Assert.Equal(Cross.X, car.Transform.Position.X, 0.3f);
    }

    [Fact]
    public void Whoever_stands_nose_to_nose_with_the_hero_in_a_narrow_lane_backs_off_to_the_wall_and_lets_him_pass()
    {
        LayAlley();
        track.Drive(Track.Saloon, Cross + new Vector3(-0.4f, 0.3f, -30), yaw: 180);
        var (own, id) = (track.Vehicle, Send(-60).ID);
        // Looks the car up by its ID in each frame, because it may become another object while it
        // manoeuvres.
        track.Until(() => Other().X > Cross.X + 1.4f, 20);
        // The hero moves to the opposite wall, since from the middle even a car that has backed
        // off to its side would leave him too little room.
        track.Do(() => own.Transform.Position = own.Transform.Position with { X = Cross.X - 1.3f });
        Yard.Press("W");
        track.Until(() => own.Transform.Position.Z < Other().Z - 6, 10);

        Vector3 Other() => track.Depot.Find(id)!.Transform.Position;
    }

    [Fact]
    public void Patrols_that_come_to_a_driver_from_both_ends_of_a_narrow_lane_leave_him_a_way_out()
    {
        LayAlley();
        track.Drive(Track.Saloon, Cross + new Vector3(-1.2f, 0.3f, -70));
        var own = track.Vehicle;
        for (int star = 0; star < 2; star++) Yard.World.Commands.Run("stars");
        // He stands at -70 m between them, with one 30 m behind him and the other 38 m ahead,
        // facing him.
        SmartCar[] patrols = [Come(-100, 0), Come(-32, 180)];
        Yard.Run(10);
        foreach (var patrol in patrols)
            output.WriteLine($"{patrol.Transform.Position - Cross:0.0} heading {patrol.Transform.Euler.Y:0}, {patrol.BehaviourController.CurrentStateName}");
        Yard.Press("W");
        // Only W is pressed, without steering: the patrol ahead has to leave enough room on his
        // own line.
        track.Until(() => own.Transform.Position.Z > patrols[1].Transform.Position.Z + 6, 10);

        SmartCar Come(float metresToCross, float yaw)
        {
            var car = SmartCarTests.Send(track, Track.Police, CarBehaviourType.PoliceCar, yaw: yaw, crew: ["NPC/Police1Strong", "NPC/Police1Strong"]);
            car.Transform.Position = Cross + new Vector3(0, 0.3f, metresToCross);
            return car;
        }
    }

    [Fact]
    public void A_patrol_makes_up_its_mind_to_back_off_before_whoever_drives_at_it_in_a_narrow_lane()
    {
        LayAlley();
        track.Drive(Track.Saloon, Cross + new Vector3(-1.3f, 0.3f, -40), yaw: 180);
        Yard.World.Commands.Run("stars");
        var own = track.Vehicle;
        var patrol = SmartCarTests.Send(track, Track.Police, CarBehaviourType.PoliceCar, crew: ["NPC/Police1Strong", "NPC/Police1Strong"]);
        patrol.Transform.Position = Cross + new Vector3(0, 0.3f, -52);
        List<string> minds = [];
        track.Until(() => own.Transform.Position.Z < patrol.Transform.Position.Z - 6, 20, () =>
        {
            own.Body.Velocity = Vector3.UnitZ * -2.5f;
            // Notes a state only when it differs from the last one, so the list holds changes and
            // not frames.
            if (patrol.BehaviourController.CurrentStateName is var mind && minds.LastOrDefault() != mind) minds.Add(mind);
        });
        output.WriteLine(string.Join(", ", minds));
        // It must decide to pull over, but no more than three times, or it would be dithering
        // between two states.
        Assert.InRange(minds.Count(mind => mind == "PullOver"), 1, 3);
    }

    [Fact]
    public void A_patrol_that_can_neither_get_past_a_driver_in_a_narrow_lane_nor_back_off_lets_its_crew_out()
    {
        LayAlley();
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -54), yaw: 180);
        Yard.World.Commands.Run("stars");
        var patrol = SmartCarTests.Send(track, Track.Police, CarBehaviourType.PoliceCar, crew: ["NPC/Police1Strong", "NPC/Police1Strong"]);
        patrol.Transform.Position = Cross + new Vector3(0, 0.3f, -61);
        // The barrier is wider than the alley and its near face is 0.8 m behind the patrol's rear
        // bumper, so it cannot reverse out of the way.
        Yard.Build(Cross + new Vector3(0, 1, -61 - patrol.Info.VehicleDimensions.Z / 2 - 1), new(7, 2, 0.4f));
        track.Until(() => !patrol.Status.HasDriver, 25);
    }

    [Fact]
    public void Whoever_has_pulled_aside_before_a_chase_soon_goes_round_what_blocks_him_and_the_hero()
    {
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -85));
        var (own, id) = (track.Vehicle, Send(-70).ID);
        track.Park("Vehicle/Car/Van", Cross + Vector3.UnitZ * -20);
        for (int star = 0; star < 2; star++) Yard.World.Commands.Run("stars");
        SmartCarTests.Send(track, Track.Police, CarBehaviourType.PoliceCar, crew: "NPC/Police1Strong").Transform.Position = Cross + Vector3.UnitZ * -100;
        track.Until(() => track.Depot.Find(id)!.Transform.Position.Z > Cross.Z - 12, 20, () =>
        {
            float gap = track.Depot.Find(id)!.Transform.Position.Z - own.Transform.Position.Z;
            // The hero drives at 12 m/s and stops whenever the car is 8 m ahead or less, so he
            // presses on it without ramming it.
            track.Do(() => own.Body.Velocity = Vector3.UnitZ * (gap > 8 ? 12 : 0));
        });
    }

    [Fact]
    public void Nobody_shakes_off_a_hunter_at_a_crawl()
    {
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -140));
        var own = track.Vehicle;
        var hunter = SmartCarTests.Send(track, Track.Saloon, CarBehaviourType.QuestChaseCar);
        hunter.Transform.Position = Cross + new Vector3(0, 0.3f, -158);
        // At 6 m/s he covers 288 m, from 140 m before Cross to 148 m beyond it, which is just
        // short of the lane's end at 164 m.
        Yard.Run(48, () => own.Body.Velocity = Vector3.UnitZ * 6);
        float away = Vector3.Distance(own.Transform.Position, hunter.Transform.Position);
        output.WriteLine($"{away:0} m");
        Assert.InRange(away, 0, 70);
    }

    [Fact]
    public void A_hunter_whom_the_hero_has_left_behind_comes_to_him_when_he_stops()
    {
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -20));
        var (own, hunter) = (track.Vehicle, SmartCarTests.Send(track, Track.Saloon, CarBehaviourType.QuestChaseCar));
        hunter.Transform.Position = Cross + new Vector3(0, 0.3f, -38);
        // By then it no longer means to catch up with him.
        Yard.Run(23);
        // Puts it 65 m behind him, farther than it started, while he stands.
        hunter.Transform.Position = own.Transform.Position - Vector3.UnitZ * 65;
        track.Until(() => Vector3.Distance(own.Transform.Position, hunter.Transform.Position) < 9, 40);
    }

    [Fact]
    public void Traffic_keeps_away_from_where_somebody_who_hunts_the_hero_in_a_quest_has_stopped_him()
    {
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -20));
        Yard.Find<MovingTraffic>().IsChasedInQuest = true;
        var car = Send(-80);
        Yard.Run(10);
        // It comes within 35 m, so it did drive up, but stays at least 20 m away from him.
        Assert.InRange(Yard.Place.Z - car.Transform.Position.Z, 20, 35);
    }

    /// <summary>There is no siren yet, only a constable on foot.</summary>
    [Fact]
    public void Whoever_waits_before_a_driver_whom_the_police_are_after_makes_room_for_him()
    {
        Yard.World.Commands.Run("freeze health on");
        track.Drive(Track.Saloon, Cross + new Vector3(0, 0.3f, -66));
        track.Do(() => Yard.Find<INPCManager>().SpawnSmartNPC(Person, NPCBehaviourType.QuestActor1, Cross + Vector3.UnitZ * -46, Quaternion.Identity));
        Send(-52);
        Yard.Run(2);
        // The first car waits behind the man in the lane, this one behind the first, and the hero
        // stands behind both.
        int id = Send(-59.5f).ID;
        Yard.Run(5);
        Assert.InRange(Ahead(), 4, 9);
        Yard.World.Commands.Run("stars");
        track.Do(() => Yard.Find<INPCManager>()
            .SpawnSmartNPC("NPC/Police1Weak", NPCBehaviourType.QuestActor1, Yard.Place + Vector3.UnitX * 12, Rotations.Yaw(-90)));
        // He does not move, so the lead can grow from at most 9 m to over 14 only if the car gets
        // out of the queue, up to where the first one was sent.
        track.Until(() => Ahead() > 14, 8);

        float Ahead() => track.Depot.Find(id)!.Transform.Position.Z - Yard.Place.Z;
    }

    [Fact]
    public void Whoever_is_pushed_along_by_the_hero_hoots_and_drives_off_before_him()
    {
        int id = Send(-100).ID, hoots = 0;
        track.Drive(Track.Saloon, Cross + new Vector3(0.4f, 0.3f, -108));
        var own = track.Vehicle;
        track.Until(() => Gap() < 5, 12, () => own.Body.Velocity = Vector3.UnitZ * 16);
        // The most hoots seen are kept, because the count is read while he pushes and may have
        // started again by the end.
        Yard.Hold("W", 2, () => hoots = Math.Max(hoots, track.Depot.Find(id)!.Honks));
        Yard.Run(4);
        Assert.Equal(1, hoots);
        Assert.InRange(Gap(), 10, 40);

        float Gap() => track.Depot.Find(id)!.Transform.Position.Z - own.Transform.Position.Z;
    }

    /// <param name="turns">Where else the first lane leads from its middle.</param>
    /// <param name="spawns">Whether cars may appear there.</param>
    /// <param name="speedLimit">In metres a second.</param>
    private RoadMap Lay(int[] turns, bool spawns = false, float speedLimit = 11)
    {
        var lanes = new RoadMap([.. Lane(Vector3.UnitZ, 0, turns), .. Lane(Vector3.UnitX, PointsOfLane, [])]);
        track.Do(() => Yard.Find<RoadManager>().Take(new() { CarMap = lanes, PedestrianMap = new([]) }));
        return lanes;

        // The parameter first is the lane's offset in the joint list, so that links point to the
        // right lane. Of 41 points the last has no link and number 19, the last before Cross, gets
        // the extra turns. Without turns the lanes cross but are not joined.
        IEnumerable<RoadPoint> Lane(Vector3 ahead, int first, int[] turns) => Enumerable.Range(0, PointsOfLane).Select(i => new RoadPoint
        {
            Point = Cross + ahead * ((i - PointsOfLane / 2) * 8 + 4), Rotation = Rotations.Look(ahead), SpeedLimit = speedLimit, Parking = false, Spawner = spawns,
            LinkedPointIndexes = i + 1 == PointsOfLane ? [] : i + 1 == PointsOfLane / 2 ? [first + i + 1, .. turns] : [first + i + 1],
        });
    }

    /// <summary>Lays lanes that are one car wide, and puts walls along the first one.</summary>
    private void LayAlley()
    {
        Lay([], speedLimit: 7);
        // The walls are 1 m thick with their centres 3.7 m from the middle, which leaves 6.4 m
        // between them. They reach from 110 m to 10 m before Cross.
        foreach (int side in (int[])[-1, 1]) Yard.Build(Cross + new Vector3(side * 3.7f, 2, -60), new(1, 4, 100));
    }

    private void Stand(Vector3 place)
    {
        // The height of the place is ignored: he is set just above the ground.
        Yard.Put(place.X, 0.05f, place.Z);
        track.Do(Yard.Find<ISectorManager>().UpdateActiveSectorsNow);
    }

    private TrafficCar Send(float metresToCross, float yaw = 0, string key = Track.Saloon, params string[] crew)
    {
        track.Do(() =>
        {
            // The offset turns with the car: -50 means 50 m south of Cross at yaw 0 and 50 m west
            // of it at yaw 90, heading for it both times.
            var status = track.Make(key, Cross + Vector3.Transform(Vector3.UnitZ * metresToCross, Rotations.Yaw(yaw)), yaw);
            // Names fill the seats by their order, the first one being the driver. Without any, an
            // old man drives.
            foreach (var (seat, name) in (crew.Length > 0 ? crew : ["NPC/OldMan1"]).Index())
                status.NPCs.Add((SitPosition)seat, Yard.Find<INPCManager>().CreateStatus(name));
            track.Depot.Park(status);
        });
        // The depot decides what the vehicle becomes. The check fails here, and not later in some
        // wait, if the place or the heading did not put it into the traffic.
        return Assert.IsType<TrafficCar>(track.Vehicle);
    }
}
