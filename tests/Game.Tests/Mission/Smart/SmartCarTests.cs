/*
 * Drives computer-steered cars along lanes, past walls, people and fights, and after a hero in his
 * own car, and checks how they steer, brake, ram and give up. Some tests end the behaviour with
 * DeInit and give the autopilot its way by hand, while others leave the behaviour in charge and
 * watch what it does. Send makes a car with its crew and is used by the crew tests too. Lane lays
 * out a way as points with rounded corners, and DistanceTo measures how far a car strays from it.
 * Since Send changes track.Vehicle, tests keep the hero's own car in a variable before they call
 * it.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Tests.Mission.Location;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Smart;

public sealed class SmartCarTests(ITestOutputHelper output)
{
    /// <summary>Where sectors are.</summary>
    private static readonly Vector3 Start = new(600, 0, -900);

    /// <summary>
    /// The last row drives with only 5 frames a second, to show that the steering holds with steps
    /// of 0.2 s as it does with 0.02 s.
    /// </summary>
    [Theory]
    [InlineData("Vehicle/Car/SedanB", 50, 10)]
    [InlineData("Vehicle/Car/Police/Police", 50, 28)]
    [InlineData("Vehicle/Car/Van", 50, 28)]
    [InlineData("Vehicle/Moto/Sport", 50, 20)]
    [InlineData("Vehicle/Car/SedanB", 5, 28)]
    public void It_drives_round_a_block_of_houses_in_its_lane(string key, int framesPerSecond, float speed)
    {
        using var track = new Track(framesPerSecond);
        Vector3[] corners = [new(0, 0, 90), new(70, 0, 90), new(70, 0, 20), new(140, 0, 20), new(140, 0, 120), new(40, 0, 120)];
        var way = Lane([Vector3.Zero, .. corners], radius: 6).ConvertAll(point => point + Start);
        // Houses 4 metres beside the middle of the lane, at every corner.
        foreach (var (x, z) in ((float, float)[])[(35, 55), (105, 55), (105, -19)]) track.Yard.Build(Start + new Vector3(x, 4, z), new(62, 8, 62));
        // The houses are 8 m high, so this puts the hero on the roof of the first one, near the
        // car but out of its way.
        track.Yard.Put(Start.X + 35, 8.05f, Start.Z + 55);

        var car = Send(track, key, CarBehaviourType.QuestCar);
        car.BehaviourController.DeInit();
        car.Autopilot.SetWayPoints(way);
        car.Autopilot.FastDrive(speed > 10, speed);
        float fastest = 0, farthest = 0;
        double time = track.Until(() => car.Autopilot.LastWaypointReached, 90, () =>
        {
            fastest = MathF.Max(fastest, car.Body.Velocity.Length());
            // The sensor point is brought down to height 0, where the way lies, so only the
            // distance to the side counts.
            farthest = MathF.Max(farthest, DistanceTo(way, car.Autopilot.SensorPoint.WithY(0)));
        });
        output.WriteLine($"{time:0.0} s, at most {fastest:0.0} m/s and {farthest:0.0} m off, health {car.Status.CurrentHealth}/{car.Status.MaxHealth}");
        // The houses begin 4 m from the middle of the lane. Two metres at most, together with full
        // health, mean that the car neither cut a corner nor touched a wall.
        Assert.InRange(farthest, 0, 2);
        Assert.Equal(car.Status.MaxHealth, car.Status.CurrentHealth);
        Assert.InRange(Vector3.Distance(car.Transform.Position, way[^1]), 0, 20);
    }

    /// <summary>
    /// Works on WayPoints alone, without a car or a track.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Who_races_past_a_point_in_the_next_lane_does_not_turn_back_for_it(bool races)
    {
        var way = new WayPoints();
        way.Set([Start + Vector3.UnitZ * 20, Start + Vector3.UnitZ * 40, Start + Vector3.UnitZ * 60], Start);
        // Goes by in steps of half a metre from 10 to 29.5 m ahead, always 6 m to the side of the
        // points. The first point at 20 m is thus passed but never reached: who races goes on to
        // the one at 40 m, who doesn't still has the first.
        for (float ahead = 10; ahead < 30; ahead += 0.5f) way.Step(Start + new Vector3(6, 0, ahead), 0.02f, races);
        Assert.Equal(Start.Z + (races ? 40 : 20), way.Current.Z);
    }

    [Fact]
    public void It_waits_where_the_ground_has_yet_to_come_and_then_drives_on()
    {
        var ground = new HalfGround();
        using var track = new Track(50, ground);
        // Near the hero, or it would go back to the traffic.
        track.Drive(Track.Saloon);
        var from = Track.Start + new Vector3(12, 0, -20);
        // The ground ends 50 m along a way of 120 m, so the car comes to the edge long before its
        // last point.
        ground.Edge = from.Z + 50;
        // Send adds Start to the place, so it is taken off here.
        var car = Send(track, "Vehicle/Car/SedanB", CarBehaviourType.QuestCar, from - Start);
        car.BehaviourController.DeInit();
        car.Autopilot.SetWayPoints(Lane([from, from + new Vector3(0, 0, 120)], radius: 6));
        car.Autopilot.FastDrive(true, 15);
        track.Yard.Run(12);
        // The middle of the car may come to rest up to 1 m beyond the edge, but not before it and
        // not farther.
        Assert.InRange(car.Transform.Position.Z - ground.Edge, 0, 1);

        // Now there is ground everywhere, and the car has to drive on by itself, as it gets no new
        // way or order.
        ground.Edge = float.PositiveInfinity;
        track.Until(() => car.Autopilot.LastWaypointReached, 20);
    }

    /// <summary>
    /// The hero is in the lane 70 m ahead. In the rows where he lies, a push each second throws him
    /// down again, since a driver must brake for someone on the ground as well.
    /// </summary>
    [Theory]
    [InlineData(true, 20, false)]
    [InlineData(true, 20, true)]
    [InlineData(true, 10, true)]
    [InlineData(false, 20, false)]
    public void A_driver_who_flees_brakes_for_people_and_one_who_hunts_does_not(bool sparesPeople, float speed, bool lies)
    {
        using var track = new Track(50);
        var car = Send(track, "Vehicle/Car/SedanB", CarBehaviourType.QuestCar);
        car.BehaviourController.DeInit();
        track.Yard.Put(Start.X, 0.05f, Start.Z + 70);
        car.Autopilot.SetWayPoints(Lane([Start, Start + new Vector3(0, 0, 160)], radius: 6));
        car.Autopilot.FastDrive(speed > 10, speed, sparesPeople: sparesPeople);
        for (int second = 0; second < 10; second++)
        {
            if (lies) track.Yard.Do("push 0 0 1");
            track.Yard.Run(1);
        }
        // Ten seconds are enough to pass the 70 m even at 10 m/s, so a car that is still before
        // him has stopped for him.
        Assert.Equal(sparesPeople, car.Transform.Position.Z < Start.Z + 70);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_driver_who_backs_out_spares_whoever_stands_behind_him_but_not_one_who_hunts(bool sparesPeople)
    {
        using var track = new Track(50);
        // The near face of the wall is 2.9 m ahead of the middle of the car, which has to back out
        // before it can go round.
        track.Yard.Build(Start + new Vector3(0, 1, 3.4f), new(12, 2, 1));
        var car = Send(track, "Vehicle/Car/SedanB", CarBehaviourType.QuestCar);
        car.BehaviourController.DeInit();
        // 3.7 m behind the middle of the car puts him close to its tail, so that backing out must
        // reach him at once.
        float behind = Start.Z - 3.7f;
        track.Yard.Put(Start.X, 0.05f, behind);
        car.Autopilot.SetWayPoints([Start + new Vector3(0, 0, 60)]);
        car.Autopilot.FastDrive(true, 15, sparesPeople: sparesPeople);
        track.Yard.Run(7);
        // If he is still within half a metre of his place, he was spared. If not, the car has
        // moved him.
        Assert.Equal(sparesPeople, MathF.Abs(track.Yard.Place.Z - behind) < 0.5f);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_driver_waits_before_a_fight_and_drives_on_when_it_is_over_or_he_is_attacked_himself(bool isAttacked)
    {
        using var track = new Track(50);
        track.Yard.Put(Start.X, 0.05f, Start.Z + 45);
        track.Yard.World.Commands.Run("freeze health on");
        track.Yard.World.Commands.Run("spawn NPC/Story/Gull 3");
        track.Yard.Run(2);
        var car = Send(track, "Vehicle/Car/SedanB", CarBehaviourType.CowardCar);
        // The car is already rolling, so it has to brake for the fight and doesn't merely fail to
        // set out.
        car.Body.Velocity = Vector3.UnitZ * 10;
        track.Yard.Run(6);
        Assert.Equal("Wait", car.BehaviourController.CurrentStateName);
        // The hero is 45 m ahead, so the car must have stopped at least 15 m short of him.
        Assert.InRange(car.Transform.Position.Z, Start.Z, Start.Z + 30);

        if (isAttacked) track.Do(() => car.Status.NPCs[SitPosition.Driver]!.AttackedByID(track.Yard.Player.GetPlayerID()));
        else track.Yard.Act("fight 40");
        // Both ways end the waiting but lead to different states: a driver who is attacked himself
        // seeks a way out of there, one whose fight is over looks for the exit to drive on.
        track.Until(() => car.BehaviourController.CurrentStateName == (isAttacked ? "SeekWay" : "SeekExit"), 8);
    }

    [Fact]
    public void A_driver_stops_before_the_line_of_fire_also_after_a_shot_has_struck_him()
    {
        using var track = new Track(50);
        // He stands 10 m beside the lane and is turned across it, so that what is fired between
        // him and the gangster crosses the lane 40 m ahead of the car.
        track.Yard.Put(Start.X - 10, 0.05f, Start.Z + 40, 90);
        track.Yard.World.Commands.Run("freeze health on");
        track.Yard.World.Commands.Run("spawn NPC/StreetGangster2 22");
        track.Yard.Run(1);
        var car = Send(track, "Vehicle/Car/SedanB", CarBehaviourType.CowardCar);
        car.Body.Velocity = Vector3.UnitZ * 10;
        // The driver counts as attacked before he comes to the line of fire, and that must not
        // make him drive through it.
        track.Do(() => car.Status.NPCs[SitPosition.Driver]!.AttackedByID(track.Yard.Player.GetPlayerID()));
        // The range is checked in every step, not just at the end: the car may never come nearer
        // than 4 m to the line at 40 m, nor roll back more than 1 m.
        track.Yard.Run(5, () => Assert.InRange(car.Transform.Position.Z, Start.Z - 1, Start.Z + 36));
    }

    [Theory]
    [InlineData("Vehicle/Car/Police/Police")]
    [InlineData("Vehicle/Car/Police/Police2")]
    [InlineData("Vehicle/Car/Police/OffroadWithLights")]
    public void A_pursuer_moves_over_to_the_next_lane_without_braking(string key)
    {
        using var track = new Track(50);
        // Near it, or it would go back to the traffic.
        track.Yard.Put(Start.X - 20, 0.05f, Start.Z + 60);
        var car = Send(track, key, CarBehaviourType.QuestCar);
        car.BehaviourController.DeInit();
        car.Body.Velocity = Vector3.UnitZ * 34;
        car.Autopilot.FastDrive(true, 36, endSpeed: 36);
        const float lane = 3.6f;
        // The way begins 3.6 m to the side and only 8 m ahead, so at 34 m/s the car has about a
        // quarter of a second before its first point.
        car.Autopilot.SetWayPoints(Lane([Start + new Vector3(lane, 0, 8), Start + new Vector3(lane, 0, 200)], radius: 6));
        float slowest = float.PositiveInfinity, farthest = 0;
        track.Until(() => car.Transform.Position.Z > Start.Z + 110, 5, () =>
        {
            slowest = MathF.Min(slowest, car.Body.Velocity.Length());
            farthest = MathF.Max(farthest, car.Transform.Position.X - Start.X);
        });
        output.WriteLine($"At least {slowest:0.0} m/s, at most {farthest:0.0} m aside, at last {car.Transform.Position.X - Start.X:0.0}");
        // Faster than a family car at its limit.
        Assert.InRange(slowest, 31, 36);
        // The lower bound shows that the car did reach the lane, and the upper one that it swung
        // no more than 0.8 m beyond it.
        Assert.InRange(farthest, lane - 0.8f, lane + 0.8f);
    }

    /// <summary>The way itself goes over to the next lane within eight metres, and ends long before the car does.</summary>
    [Fact]
    public void One_who_hunts_the_hero_gains_speed_through_a_change_of_lanes_and_rolls_on_until_he_knows_his_further_way()
    {
        using var track = new Track(50);
        track.Yard.Put(Start.X - 20, 0.05f, Start.Z + 60);
        var car = Send(track, "Vehicle/Car/Police/OffroadWithLights", CarBehaviourType.QuestCar);
        car.BehaviourController.DeInit();
        car.Body.Velocity = Vector3.UnitZ * 30;
        car.Autopilot.FastDrive(true, 42, endSpeed: 42, push: 6);
        Vector3 aside = new(3.6f, 0, 0), change = Start + new Vector3(0, 0, 40), end = Start + new Vector3(0, 0, 120);
        // Two lanes are joined into one way: the first ends at 40 m and the second begins at 48 m,
        // 3.6 m to the side. The last point is at 120 m.
        car.Autopilot.SetWayPoints([.. Lane([Start, change], radius: 6), .. Lane([change + aside + Vector3.UnitZ * 8, end + aside], radius: 6)]);
        float slowest = float.PositiveInfinity;
        track.Until(() => car.Autopilot.LastWaypointReached, 6, () => slowest = MathF.Min(slowest, car.Body.Velocity.Length()));
        float speed = car.Body.Velocity.Length();
        track.Yard.Run(0.5);
        output.WriteLine($"At least {slowest:0.0} m/s, {speed:0.0} at the end of its way, {car.Body.Velocity.Length():0.0} half a second later");
        Assert.InRange(slowest, 29, 42);
        Assert.InRange(speed, 36, 43);
        // Half a second after the last point its speed has changed by 3 m/s at most, so it neither
        // brakes for the end of its way nor races off.
        Assert.InRange(speed - car.Body.Velocity.Length(), -3, 3);
        Assert.InRange(car.Transform.Position.X - Start.X, 2.5f, 4.7f);
    }

    [Theory]
    [InlineData(0, -16)]
    [InlineData(3, -1)]
    [InlineData(-3.2f, 2)]
    public void Police_who_reach_a_slow_driver_hit_him_from_behind_and_from_beside(float aside, float ahead)
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        for (int i = 0; i < 3; i++) track.Yard.World.Commands.Run("stars");
        Vector3 flight = Vector3.UnitZ * 8;
        // Offsets are given from the hero's car, which may have settled a little away from Start,
        // so its true position is used.
        var car = Send(track, Track.Police, CarBehaviourType.PoliceCar, own.Transform.Position - Start + new Vector3(aside, 0, ahead));
        car.Body.Velocity = own.Body.Velocity = flight;
        // A blow shows as a change of more than 0.5 m/s in the hero's flat velocity.
        double seconds = track.Until(() => Vector3.Distance(own.Body.Velocity.Flat(), flight) > 0.5f, 6, () =>
        {
            // Smaller changes, such as drag, are put right in each step so that they never add up
            // to a blow. A larger one is left as it is, for the condition to see.
            if (Vector3.Distance(own.Body.Velocity.Flat(), flight) < 0.5f) own.Body.Velocity = flight;
        });
        output.WriteLine($"After {seconds:0.0} s");
        // The police car has to be within 6 m at that moment, so the jolt came from it.
        Assert.InRange(Vector3.Distance(car.Transform.Position, own.Transform.Position), 1, 6);
    }

    [Fact]
    public void For_a_single_star_one_patrol_keeps_its_distance_from_a_slow_driver_and_the_other_goes_home()
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        track.Yard.World.Commands.Run("stars");
        Vector3 flight = Vector3.UnitZ * 8;
        // The patrols start 14 and 30 m behind. With one star only one of them is kept on call,
        // and it is the farther one that has to be let go, within 3 s.
        SmartCar[] cars = [.. ((float[])[14, 30]).Select(behind =>
            Send(track, Track.Police, CarBehaviourType.PoliceCar, own.Transform.Position - Start - behind * Vector3.UnitZ, crew: "NPC/Police1Weak"))];
        foreach (var car in cars) car.Body.Velocity = own.Body.Velocity = flight;
        track.Until(() => !cars[1].IsOnCall, 3, Flee);
        double end = track.Yard.World.Clock.Now + 12;
        // Until serves as a timed run here: the condition comes true after 12 s, before the limit
        // of 13.
        track.Until(() => track.Yard.World.Clock.Now > end, 13, Flee);
        // The patrol that stays started 14 m behind, so more than 20 m means that it has dropped
        // back of its own accord.
        Assert.True(cars[0].IsOnCall && Vector3.Distance(cars[0].Transform.Position, own.Transform.Position) > 20);

        void Flee()
        {
            // Checked before the velocity is set again, since setting it would wipe out the trace
            // of a blow.
            Assert.InRange(Vector3.Distance(own.Body.Velocity.Flat(), flight), 0, 0.5f);
            own.Body.Velocity = flight;
        }
    }

    [Fact]
    public void A_patrol_knocks_against_a_driver_drops_back_draws_level_and_gets_before_him()
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        for (int i = 0; i < 3; i++) track.Yard.World.Commands.Run("stars");
        Vector3 flight = Vector3.UnitZ * 7;
        var car = Send(track, Track.Police, CarBehaviourType.PoliceCar, own.Transform.Position - Start - 14 * Vector3.UnitZ, crew: "NPC/Police1Weak");
        car.Body.Velocity = own.Body.Velocity = flight;
        // The four places have to be reached in this order, each within 8 s of the one before,
        // because each call starts to look only after the last has come true.
        Reach("behind him", place => place.Z is > -5.5f and < -3);
        Reach("farther back", place => place.Z < -8);
        Reach("beside him", place => MathF.Abs(place.Z) < 1.5f && MathF.Abs(place.X) is > 2 and < 5);
        Reach("before him", place => place.Z > 3 && MathF.Abs(place.X) < 2.5f);

        void Reach(string where, Func<Vector3, bool> isThere)
        {
            // The place is that of the patrol as seen from the hero's car, with Z ahead and X to
            // the side: (3, 0, -1) is beside him and (0, 0, -4) is behind him. His speed is put
            // back in each step, so knocks don't slow him.
            double seconds = track.Until(() => isThere(own.Transform.ToLocal(car.Transform.Position)), 8, () => own.Body.Velocity = flight);
            output.WriteLine($"{where} after {seconds:0.0} s");
        }
    }

    [Fact]
    public void For_two_stars_a_patrol_passes_a_driver_without_a_blow_and_slows_him_down_until_he_stands()
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        for (int i = 0; i < 2; i++) track.Yard.World.Commands.Run("stars");
        // Shared with Drive, which holds the car at this speed. Lowering it below is what makes
        // the driver brake.
        float speed = 9;
        var car = Send(track, Track.Police, CarBehaviourType.PoliceCar, own.Transform.Position - Start - 14 * Vector3.UnitZ, crew: "NPC/Police1Strong");
        car.Body.Velocity = own.Body.Velocity = speed * Vector3.UnitZ;
        track.Until(() => Place().Z > 6, 12, Drive);
        // He brakes for it, as most do.
        track.Until(() => own.Body.Velocity.Length() < 1, 15, () =>
        {
            // He brakes by 6 m/s for each second in which the patrol is less than 9 m ahead and
            // nearly in line with him, so from 9 m/s he stands after 1.5 s. Max keeps him from
            // going backwards.
            if (Place().Z < 9 && MathF.Abs(Place().X) < 1.5f) speed = MathF.Max(0, speed - 6 * track.Yard.World.Clock.Delta);
            Drive();
        });
        Assert.InRange(Place().Z, 4, 10);

        Vector3 Place() => own.Transform.ToLocal(car.Transform.Position);

        void Drive()
        {
            // Sees a blow before the speed is set again. Braking changes the speed by just 0.12
            // m/s in a step of 0.02 s, well within the 0.7 allowed.
            Assert.InRange(Vector3.Distance(own.Body.Velocity.Flat(), speed * Vector3.UnitZ), 0, 0.7f);
            own.Body.Velocity = speed * Vector3.UnitZ;
        }
    }

    [Fact]
    public void All_who_stood_round_a_driver_are_after_him_when_he_breaks_out()
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        for (int i = 0; i < 2; i++) track.Yard.World.Commands.Run("stars");
        SmartCar[] cars = [.. ((Vector3[])[new(-4, 0, -9), new(0, 0, -9), new(4, 0, -9)]).Select(place =>
            Send(track, Track.Police, CarBehaviourType.PoliceCar, own.Transform.Position - Start + place, crew: ["NPC/Police1Strong", "NPC/Police1Strong"]))];
        // Gives the three patrols, side by side 9 m behind him, time to come up to a driver who
        // stands still.
        track.Yard.Run(4);
        double end = track.Yard.World.Clock.Now + 8;
        // At 12 m/s for 8 s he gets about 96 m away, so a car that is within 45 m of him at the
        // end must have followed.
        track.Until(() => track.Yard.World.Clock.Now > end, 9, () => own.Body.Velocity = Vector3.UnitZ * 12);
        Assert.All(cars, car => Assert.True(car.IsOnCall && Vector3.Distance(car.Transform.Position, own.Transform.Position) < 45));
    }

    [Fact]
    public void Whoever_hunts_a_driver_shows_himself_beside_him_and_then_drops_back()
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        Vector3 flight = Vector3.UnitZ * 8;
        var car = Send(track, Track.Saloon, CarBehaviourType.QuestChaseCar, own.Transform.Position - Start - 12 * Vector3.UnitZ);
        car.Body.Velocity = own.Body.Velocity = flight;
        track.Until(() => car.BehaviourController.CurrentStateName == "DropBack", 12, () => own.Body.Velocity = flight);
        float ahead = Ahead();
        // The hero's speed is held while the car drops back, so the growing gap is the hunter's
        // doing.
        track.Yard.Run(2.5, () => own.Body.Velocity = flight);
        output.WriteLine($"From {ahead:0.0} m to {Ahead():0.0} m");
        // It has to fall back by at least 5 m from where the state began, but stay within 20 m of
        // him, as it is still hunting.
        Assert.InRange(Ahead(), -20, ahead - 5);

        float Ahead() => own.Transform.ToLocal(car.Transform.Position).Z;
    }

    /// <summary>
    /// The rows come from behind, from either side and from the front, where the yaw turns the
    /// hunter to face him or to come in across his way.
    /// </summary>
    [Theory]
    [InlineData(0, -16, 0)]
    [InlineData(4, -14, 0)]
    [InlineData(-9, -6, 0)]
    [InlineData(3, 15, 180)]
    [InlineData(13, 1, -90)]
    public void Whoever_hunts_a_driver_who_stands_comes_up_to_him_and_stays_there(float x, float z, float yaw)
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle.Transform;
        // He has run into cars that are parked there.
        track.Park(Track.Saloon, Start + Vector3.UnitZ * 5.2f);
        track.Park(Track.Saloon, Start + new Vector3(2.6f, 0, 1));
        var car = Send(track, Track.Saloon, CarBehaviourType.QuestChaseCar, new(x, 0, z), yaw);
        double near = 0;
        // Adds up all the time spent within 9 m, with or without breaks. Of 25 s at least 15 have
        // to be near, which leaves 10 for coming up to him.
        track.Yard.Run(25, () => near += Vector3.Distance(own.Position, car.Transform.Position) < 9 ? track.Yard.World.Clock.Delta : 0);
        output.WriteLine($"Near for {near:0.0} s");
        Assert.InRange(near, 15, 25);
        // The hunter may nudge the standing car but not shove it away.
        Assert.InRange(Vector3.Distance(own.Position, Start), 0, 3);
    }

    [Theory]
    [InlineData(Track.Saloon, Track.Saloon, true, 180, 10, 15)]
    [InlineData(Track.Saloon, Track.Saloon, false, 0, 10, 15)]
    [InlineData(Track.Saloon, "Vehicle/Car/Van", true, 180, 7, 12)]
    [InlineData("Vehicle/Car/BeachCar", Track.Saloon, false, 0, 6, 12)]
    public void A_braked_car_that_is_rammed_is_pushed_on_at_walking_pace(string key, string other, bool hasDriver, float yaw, float least, float most)
    {
        using var track = new Track(50);
        track.Drive(key, Start);
        var own = track.Vehicle;
        track.Do(() =>
        {
            // The other car stands 8 m ahead of the hero's, facing him at a yaw of 180 and away
            // from him at 0.
            var status = track.Make(other, Start + Vector3.UnitZ * 8, yaw);
            if (hasDriver) status.NPCs.Add(SitPosition.Driver, track.Yard.Find<INPCManager>().CreateStatus("NPC/OldMan1"));
            track.Yard.Find<TrafficManager>().AddLoose(status);
        });
        // The hit comes at 14 m/s, and five seconds of W follow, so what is measured at the end is
        // steady pushing and no longer the blow.
        own.Body.Velocity = Vector3.UnitZ * 14;
        track.Yard.Hold("W", 5);
        // Metres a second times 3.6 give km/h: 3 m/s are 10.8. The way pushed is how far he has
        // got beyond the 8 m at which the other car stood.
        float kmh = own.Body.Velocity.Length() * 3.6f, pushed = track.Place.Z - Start.Z - 8;
        output.WriteLine($"{kmh:0} km/h, {pushed:0} m");
        Assert.InRange(kmh, least, most);
        Assert.InRange(pushed, 8, 25);
    }

    [Theory]
    [InlineData(2, 0, 0, 0)]
    [InlineData(2, 8, 0, 0)]
    [InlineData(2, 14, 0.8f, 0)]
    [InlineData(2, 8, 0.5f, 90)]
    [InlineData(4, 8, -0.5f, 0)]
    public void Police_who_get_before_a_driver_clear_his_way_and_are_not_pushed_along(int stars, float speed, float aside, float yaw)
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        for (int star = 0; star < stars; star++) track.Yard.World.Commands.Run("stars");
        // The patrol starts 6 m ahead and so already in his way, at his own speed and in one row
        // turned across the road.
        var car = Send(track, Track.Police, CarBehaviourType.PoliceCar, own.Transform.Position - Start + new Vector3(aside, 0, 6), yaw, "NPC/Police1Weak");
        car.Body.Velocity = own.Body.Velocity = Vector3.UnitZ * speed;
        double inTheWay = 0, longest = 0;
        track.Yard.Hold("W", 8, () =>
        {
            var place = own.Transform.ToLocal(car.Transform.Position);
            // Measures one stretch without a break: time adds up while the patrol is less than 7 m
            // ahead and within 1.6 m to the side, and goes back to 0 as soon as it is not. The
            // longest stretch is kept apart.
            inTheWay = place.Z is > 0 and < 7 && MathF.Abs(place.X) < 1.6f ? inTheWay + track.Yard.World.Clock.Delta : 0;
            longest = Math.Max(longest, inTheWay);
        });
        output.WriteLine($"At most {longest:0.0} s before him");
        Assert.InRange(longest, 0, 2.5);
    }

    /// <summary>For two stars he has nearly got away before that, and nobody else appears in his mirror.</summary>
    [Theory]
    [InlineData(1, 60, 0)]
    [InlineData(2, 60, 1)]
    [InlineData(2, 80, 0)]
    public void Police_whom_a_driver_leaves_behind_make_room_for_others_until_he_slows_down(int stars, float metres, int left)
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var (own, police) = (track.Vehicle, track.Yard.Find<PoliceManager>());
        for (int star = 0; star < stars; star++) track.Yard.World.Commands.Run("stars");
        Send(track, Track.Police, CarBehaviourType.QuestCar, own.Transform.Position - Start - metres * Vector3.UnitZ, crew: "NPC/Police1Weak");
        // One car counts while both stand, so a drop to 0 afterwards is due to the hero's speed
        // and distance.
        Assert.Equal(1, police.Forces.SmartCops);
        own.Body.Velocity = Vector3.UnitZ * 20;
        track.Yard.Run(0.1);
        // In a tenth of a second the distance hardly changes, so the rows compare the limits: 60 m
        // is too far for one star but not for two, for which 80 m is.
        Assert.Equal(left, police.Forces.SmartCops);
        own.Body.Velocity = Vector3.Zero;
        track.Yard.Run(0.1);
        // The same car counts again as soon as he stands, so the count is worked out from the
        // present state and nothing was removed.
        Assert.Equal(1, police.Forces.SmartCops);
    }

    [Fact]
    public void Of_a_patrol_that_has_stopped_a_driver_one_stays_at_the_wheel_and_is_after_him_as_soon_as_he_drives_off()
    {
        using var track = new Track(50);
        track.Drive(Track.Saloon, Start);
        var own = track.Vehicle;
        for (int star = 0; star < 2; star++) track.Yard.World.Commands.Run("stars");
        var car = Send(track, Track.Police, CarBehaviourType.PoliceCar, new(0, 0, -9), crew: ["NPC/Police1Strong", "NPC/Police1Strong"]);
        car.Body.Velocity = own.Body.Velocity = Vector3.UnitZ * 4;
        // The passenger getting out is the sign that the patrol has stopped him. The driver has to
        // be still in his seat then.
        track.Until(() => !car.Status.NPCs.IsExist(SitPosition.FirstPassenger), 12);
        Assert.True(car.Status.HasDriver);
        // At 12 m/s the hero leaves at once, and the patrol, with its driver still in, must be
        // doing more than 5 m/s along the road within 4 s.
        double seconds = track.Until(() => car.Body.Velocity.Z > 5, 4, () => own.Body.Velocity = Vector3.UnitZ * 12);
        output.WriteLine($"After him in {seconds:0.0} s");
    }

    /// <summary>
    /// Makes a car at an offset from Start, seats its crew and gives it to the smart car manager
    /// with the wanted behaviour. Without names a single old man drives.
    /// </summary>
    internal static SmartCar Send(Track track, string key, CarBehaviourType type, Vector3 place = default, float yaw = 0, params string[] crew)
    {
        track.Do(() =>
        {
            // The sectors round the hero are brought up to date first, so a test that moves him
            // has to do so before it sends a car.
            track.Yard.Find<ISectorManager>().UpdateActiveSectorsNow();
            var status = track.Make(key, Start + place, yaw);
            // The place in the list is the seat: the first name drives and the second is the first
            // passenger.
            foreach (var (seat, name) in (crew.Length > 0 ? crew : ["NPC/OldMan1"]).Index())
                status.NPCs.Add((SitPosition)seat, track.Yard.Find<INPCManager>().CreateStatus(name));
            // The manager has to hold the car before a behaviour can be set for it by its ID.
            track.Yard.Find<ISmartCarManager>().AddVehicleControl(status);
            track.Yard.Find<ISmartCarManager>().SetCarBehaviour(status.VehicleID, type);
        });
        // Fails unless the newest vehicle of the track is a smart car. Anyone who still needs the
        // vehicle before it has to keep it beforehand.
        return Assert.IsType<SmartCar>(track.Vehicle);
    }

    /// <summary>Points every 8 metres, and curves at the corners as the city's lanes have them.</summary>
    private static List<Vector3> Lane(Vector3[] corners, float radius)
    {
        List<Vector3> points = [corners[0]];
        var from = corners[0];
        for (int i = 1; i < corners.Length; i++)
        {
            bool isLast = i + 1 == corners.Length;
            var into = (corners[i] - corners[i - 1]).Unit();
            // A straight ends one radius before the corner, to leave room for the curve, but the
            // last runs right up to its corner. So each straight has to be longer than the radii
            // cut from it. With just two corners there is no curve, and the radius has no effect.
            var to = isLast ? corners[i] : corners[i] - into * radius;
            // Rounding down and adding one gives at least one piece, so nothing is divided by
            // zero, and none is longer than 8 m: 84 m make 11 pieces of about 7.6 m, and 8 m make
            // two of 4 m.
            int pieces = (int)(Vector3.Distance(from, to) / 8) + 1;
            for (int piece = 1; piece <= pieces; piece++) points.Add(Vector3.Lerp(from, to, piece / (float)pieces));
            // Leaves before the next corner is read, which the last one doesn't have.
            if (isLast) break;
            from = corners[i] + (corners[i + 1] - corners[i]).Unit() * radius;
            // Adds three points of a quadratic Bézier curve that has the corner as its control
            // point; its two ends are added outside the loop. For a right-angled corner with
            // radius 6 the middle point lies 1.5 m from the corner along either side.
            for (float share = 0.25f; share < 1; share += 0.25f)
                points.Add(Vector3.Lerp(Vector3.Lerp(to, corners[i], share), Vector3.Lerp(corners[i], from, share), share));
            points.Add(from);
        }
        return points;
    }

    /// <summary>
    /// Gives the shortest distance from a place to the line through the points, segment by segment,
    /// and not just to the nearest point. The way needs at least one point, and neighbours must
    /// differ, since the length of each segment is a divisor.
    /// </summary>
    private static float DistanceTo(List<Vector3> way, Vector3 place)
    {
        float least = Vector3.Distance(place, way[0]);
        for (int i = 1; i < way.Count; i++)
        {
            var along = way[i] - way[i - 1];
            // The share is where the place falls along the segment, held between its ends. For a
            // segment from z 0 to 8 and a place at x 2, z 10 it would be 1.25 and becomes 1, so
            // the distance is taken to the end: about 2.8.
            float share = Math.Clamp(Vector3.Dot(place - way[i - 1], along) / along.LengthSquared(), 0, 1);
            least = MathF.Min(least, Vector3.Distance(place, way[i - 1] + along * share));
        }
        return least;
    }
}
