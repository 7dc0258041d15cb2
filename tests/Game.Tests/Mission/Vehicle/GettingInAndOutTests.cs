/*
 * Plays out how the hero gets into and out of vehicles in a simulated mission: which vehicle he
 * picks, the way to its door, sitting down, leaving at rest or at speed, and what befalls the
 * people inside. A test places him and a vehicle round Kerb, lets time run, holds keys, and then
 * looks at the current actor, positions, health or tilt. The track's Status, Vehicle and Holders
 * speak of the vehicle made last, so an ID that matters later is read before another one is
 * parked. Where a test ends on Until or UntilActor, that wait is its final check.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Moves.Falling;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Vehicle;

public sealed class GettingInAndOutTests(ITestOutputHelper output) : IDisposable
{
    /// <summary>
    /// Places in the tests are offsets from here. A saloon parked without a yaw heads along +Z and
    /// has its driver's door on the -X side, so someone at Kerb.X - 2.2 with yaw 90 stands before
    /// that door and faces it.
    /// </summary>
    private static readonly Vector3 Kerb = Track.Start;

    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so no vehicle, wall or NPC
    /// carries over from one case to the next. Dispose ends the track with its case.
    /// </summary>
    private readonly Track track = new(60);

    private Yard Yard => track.Yard;

    public void Dispose() => track.Dispose();

    [Fact]
    public void He_gets_into_the_car_at_which_the_sign_points_though_another_one_passes()
    {
        Yard.Put(Kerb.X - 2.2f, 0.05f, Kerb.Z, 20);
        track.Park(Track.Saloon, Kerb);
        // Read before the bicycle is parked, since from then on Status belongs to the bicycle.
        int meant = track.Status.VehicleID;
        Yard.Run(1);
        // No time runs between this and the key, so the bicycle turns up after the sign has had a
        // whole second to settle on the saloon. The choice has to hold while he is on his way.
        track.Park(Track.Bicycle, Kerb + new Vector3(-1.3f, 0, 2.7f));
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Actor == nameof(CarPlayerActor), 5);
        Assert.True(Yard.Player.IsCarIDPlayer(meant));
    }

    [Fact]
    public void Where_the_car_at_which_the_sign_points_drives_off_he_takes_no_other_one()
    {
        Yard.Put(Kerb.X, 0.05f, Kerb.Z, 90);
        track.Park(Track.Saloon, Kerb - Vector3.UnitX * 2.7f);
        track.Park(Track.Saloon, Kerb + Vector3.UnitX * 2.5f);
        Yard.Run(0.1);
        // Launches the second saloon, the one on the side to which he looks. At 150 km/h, about 42
        // m/s, it is some 12 m off after the 0.3 s that follow, while the first still stands
        // behind his back.
        track.Launch(150);
        Yard.Run(0.3);
        Yard.Hold("E", 0.05);
        Yard.Run(2);
        // Two seconds on foot show that the press was not passed on to the car behind him. The
        // second press then gets him into a car, so the first one did not fail for want of one
        // within reach.
        Assert.Equal(nameof(DefaultPlayerActor), Yard.Actor);

        Yard.Hold("E", 0.05);
        track.UntilActor<CarPlayerActor>(5);
    }

    /// <summary>Whoever only stands there keeps the one at which the sign points.</summary>
    [Theory]
    [InlineData(0.35)]
    [InlineData(0.6)]
    public void He_gets_into_the_one_that_he_walks_up_to_and_not_into_the_car_beside_his_way(double walk)
    {
        Yard.Put(Kerb.X - 2, 0.05f, Kerb.Z, 0);
        track.Park(Track.Saloon, Kerb + Vector3.UnitZ);
        track.Park("Vehicle/Special/Mech", Kerb + new Vector3(-2, 0, 5));
        // The ID of the mech, which was parked last. It stands straight ahead of him at yaw 0,
        // whereas the saloon lies 2 m to the side of the line he walks.
        int meant = track.Status.VehicleID;
        Yard.Run(1);
        Yard.Hold("W", walk);
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Player.IsCarIDPlayer(meant), 5);
    }

    /// <summary>He stands at the corner of a car with a bicycle right before him.</summary>
    /// <param name="yaw">Where he looks: past the hull of the car, or away from it.</param>
    [Theory]
    [InlineData(200, true)]
    [InlineData(290, false)]
    public void Between_a_car_and_a_bicycle_he_takes_the_car_unless_he_turns_away_from_it(float yaw, bool takesCar)
    {
        var corner = Kerb + new Vector3(-1.5f, 0, 3);
        Yard.Put(corner.X, 0.05f, corner.Z, yaw);
        track.Park(Track.Saloon, Kerb);
        int car = track.Status.VehicleID;
        // Turning UnitZ by his yaw gives the way he looks, so the bicycle stands one metre before
        // him in either case, and the extra 90 degrees set it across his path.
        track.Park(Track.Bicycle, corner + Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(yaw)), yaw + 90);
        Yard.Run(1);
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Actor == nameof(CarPlayerActor), 6);
        // Either way he must end up driving something. Where takesCar is false, that something is
        // not the saloon, which leaves the bicycle.
        Assert.Equal(takesCar, Yard.Player.IsCarIDPlayer(car));
    }

    /// <summary>It takes him a moment to get off, and to see that he has.</summary>
    [Theory, InlineData(1.9, false), InlineData(2.5, false), InlineData(3.2, true)]
    public void Whoever_presses_the_key_again_as_he_gets_off_a_bicycle_stays_off(double seconds, bool getsOn)
    {
        track.Drive(Track.Bicycle);
        Yard.Hold("E", 0.1);
        // The first press has already lasted 0.1 s. Taking it off makes the second press begin
        // exactly the given number of seconds after the first, for instance 1.8 s of waiting for
        // the 1.9 case.
        Yard.Run(seconds - 0.1);
        Yard.Hold("E", 0.1);
        Yard.Run(2);
        Assert.Equal(getsOn ? nameof(CarPlayerActor) : nameof(DefaultPlayerActor), Yard.Actor);
    }

    /// <summary>Else it would vanish before whoever stands at its door, and come back as he climbs in.</summary>
    [Fact]
    public void A_strider_gives_way_to_the_camera_only_above_his_head()
    {
        track.Park("Vehicle/Special/Mech", Kerb);
        var hull = track.Vehicle.Model.Renderer.Hull!.Value;
        // Two rules in one range: the hull begins no lower than the top of his head, and it is at
        // least a metre high. Without the upper bound a hull shrunk to nothing far up would pass
        // as well.
        Assert.InRange(hull.Min.Y, Yard.Player.GetModelHeight(), hull.Max.Y - 1);
    }

    [Theory]
    [InlineData(95)]
    [InlineData(-160)]
    public void Whoever_looks_elsewhere_while_he_gets_out_runs_that_way(float turn)
    {
        track.Drive(Track.Saloon, Kerb);
        Yard.Hold("E", 0.05);
        Yard.Run(0.8);
        Yard.Look(turn, 0, 0.3);
        // Taken after he has looked round in the midst of getting out. This is the direction that
        // has to survive the rest of the exit, the short step back and the run, to within 3
        // degrees.
        float view = Yard.Eye.Transform.Euler.Y;
        Yard.Hold("S", 0.2);
        Yard.Hold("W+Shift", 2.5);
        Assert.Equal(nameof(DefaultPlayerActor), Yard.Actor);
        Assert.InRange(Numbers.TurnBetween(view, Yard.Eye.Transform.Euler.Y), -3, 3);
    }

    [Fact]
    public void A_twitch_of_the_mouse_while_he_gets_out_does_not_keep_the_view_from_turning_past_his_car()
    {
        track.Drive(Track.Saloon, Kerb);
        Yard.Hold("E", 0.05);
        Yard.Run(0.8);
        // Two degrees stand for a hand that merely touches the mouse. Unlike the deliberate turn
        // in the test above, it must not count as a choice of view, so the camera still swings by
        // 10 to 30 degrees on its own.
        Yard.Look(2, 0, 0.1);
        float view = Yard.Eye.Transform.Euler.Y;
        Yard.Run(2.5);
        Assert.InRange(Numbers.TurnBetween(view, Yard.Eye.Transform.Euler.Y), 10, 30);
    }

    [Fact]
    public void He_gets_into_the_empty_one_beside_him_and_not_into_one_that_has_pulled_up_before_his_eyes()
    {
        Yard.Put(Kerb.X - 2.2f, 0.05f, Kerb.Z, 45);
        // Make hands back the status before the vehicle stands in the world, so the driver is
        // entered first and Depot.Park then puts the car down with him in it.
        track.Make(Track.Saloon, Kerb + new Vector3(-1.2f, 0, 4.8f)).NPCs.Add(SitPosition.Driver, Yard.Find<INPCManager>().CreateStatus("NPC/StreetGangster1"));
        track.Do(() => track.Depot.Park(track.Status));
        track.Park(Track.Saloon, Kerb);
        // The empty saloon, parked after the occupied one and therefore the one to which Status
        // now belongs.
        int meant = track.Status.VehicleID;
        Yard.Run(1);
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Actor == nameof(CarPlayerActor), 5);
        Assert.True(Yard.Player.IsCarIDPlayer(meant));
    }

    [Fact]
    public void A_constable_whom_he_pulls_out_during_a_quest_protests_and_goes()
    {
        Yard.World.Commands.Run("freeze stars on");
        track.Do(() => Yard.Find<IPedestrianManager>().KeepsOut = true);
        Yard.Put(Kerb.X - 2.2f, 0.05f, Kerb.Z, 45);
        var constable = Yard.Find<INPCManager>().CreateStatus("NPC/Police1Weak");
        track.Make("Vehicle/Car/Police/Police", Kerb).NPCs.Add(SitPosition.Driver, constable);
        track.Do(() => track.Depot.Park(track.Status));
        Yard.Run(0.5);
        Yard.Hold("E", 0.05);
        // The order counts: Protest has to be seen before the wait for WalkOff starts. Each wait
        // has its own limit of 12 s.
        foreach (string state in (string[])["Protest", "WalkOff"])
            track.Until(() => StateOf() == state, 12);

        // Once is enough, even if the hero stays at his side.
        for (int i = 0; i < 12; i++)
        {
            // Moves the hero after the constable once a second for twelve seconds, 3 m off along
            // -Z, so that any further protest would have its cause close by. The constable has to
            // stay in the registry for all that time, or the lookup fails.
            var place = Yard.Find<NPCRegistry>().Find(constable.NPCID)!.GetInstancePosition();
            Yard.Put(place.X, place.Y, place.Z - 3);
            Yard.Run(1);
            Assert.NotEqual("Protest", StateOf());
        }

        // Null once the NPC is no longer registered, which matches neither of the awaited states.
        string? StateOf() => Yard.Find<NPCRegistry>().Find(constable.NPCID)?.BehaviourController.CurrentStateName;
    }

    [Theory]
    [InlineData(Track.Saloon)]
    [InlineData("Vehicle/Car/Van")]
    [InlineData("Vehicle/Car/BeachCar")]
    [InlineData(Track.SportsBike)]
    public void He_runs_up_from_any_side_and_gets_in_and_out_without_a_leap(string key)
    {
        for (int side = 0; side < 360; side += 45)
        {
            // The same number serves as degrees and as metres: at 90 degrees the vehicle stands 90
            // m along X. Vehicles of successive rounds are thus 45 m apart, and those left over
            // from earlier rounds are out of his way.
            var place = Kerb + Vector3.UnitX * side;
            // Seven metres behind the vehicle's place as seen along his own line of sight, so that
            // he looks straight at it whatever the side.
            var from = place + Vector3.Transform(new(0, 0.05f, -7), Rotations.Yaw(side));
            Yard.Put(from.X, from.Y, from.Z, side);
            track.Park(key, place);
            // Stays down until he is at the wheel, so he comes running when he presses E and the
            // run has to pass into the walk to the door without a jump.
            Yard.Press("W");
            track.Until(() => Vector3.Distance(Yard.Place, place) < track.Status.Info.VehicleDimensions.X + 2, 3);
            Yard.Hold("E", 0.05);
            var hips = Yard.Body.GetBone(HumanBone.Hips).Transform;
            var last = hips.Position;
            float leap = 0;
            double seconds = track.Until(() => Yard.Actor == nameof(CarPlayerActor), 5, NoteLeap);
            Yard.Press("W", false);
            Yard.Run(1.2, NoteLeap);
            // Once seated he must sit on the seat's own point to the millimetre. Getting out
            // starts from there, and an offset here would show up as a leap later.
            Assert.InRange(Vector3.Distance(Yard.Place, track.Vehicle.DriverSeat.SitPosition.Position), 0, 0.001);

            Yard.Hold("E", 0.05);
            // The 0.05 s for which the key was held are part of the exit, but passed before the
            // wait began.
            double leaving = 0.05 + track.Until(() => Yard.Actor == nameof(DefaultPlayerActor), 2.6, NoteLeap);
            Yard.Run(0.5, NoteLeap);
            output.WriteLine($"from {side}: in {seconds:0.0} s, out {leaving:0.00} s, longest stride of the hips {leap:0.00} m");
            Assert.InRange(leap, 0, 0.19);
            // Looser than the check on the seat: by now he has had half a second on his own feet
            // and may stand up to 0.55 m from the point at the door.
            Assert.InRange(Vector3.Distance(Yard.Place, track.Vehicle.DriverSeat.OpenPosition.Position), 0, 0.55);
            Assert.Equal(1, track.Holders);
            // Seats without a door joint have nothing to shut. For the others, progress 0 means
            // that the door is back where it started.
            Assert.All(track.Vehicle.Presenter.Seats, seat => Assert.True(seat.DoorJoint == null || seat.AnimationProgress == 0));

            // The right side is worked out before either variable is set, so the distance is from
            // the previous step to this one. The largest single step is kept; at sixty steps a
            // second the allowed 0.19 m would be about 11 m/s.
            void NoteLeap() => (leap, last) = (MathF.Max(leap, Vector3.Distance(last, hips.ShownPosition)), hips.ShownPosition);
        }
    }

    /// <param name="seconds">From when he begins to sit down. He has the wheel after about one.</param>
    [Theory]
    [InlineData(0.7)]
    [InlineData(1.2)]
    [InlineData(1.7)]
    public void Whoever_changes_his_mind_as_he_sits_down_gets_out_again(double seconds)
    {
        Yard.Put(Kerb.X - 2.2f, 0.05f, Kerb.Z, 90);
        track.Park(Track.Saloon, Kerb);
        Yard.Run(1);
        Yard.Hold("E", 0.05);
        // Counts from the animation and not from the key, because the walk to the door takes a
        // time of its own and the cases need an exact moment within the sitting down.
        track.Until(() => Yard.Body.State().Name == "EnterL", 5);
        Yard.Run(seconds);
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Actor == nameof(GetOutFromCarPlayerActor), 1.2);
    }

    [Theory]
    [InlineData("MouseRight")]
    [InlineData("PadRightTrigger")]
    public void Whoever_raises_his_gun_while_he_shuts_the_door_leaves_it_and_aims(string key)
    {
        Yard.World.Commands.Run("give Weapon/Pistol/Pistol9mm");
        track.Drive(Track.Saloon);
        Yard.Run(0.5);
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Body.State().Name.StartsWith("Shut", StringComparison.Ordinal), 4);
        Yard.Press(key);
        // A quarter of a second is too short to finish the door and then draw, so the aim has to
        // break into the shutting animation.
        track.Until(() => Yard.Body.State().Name.StartsWith("Aim", StringComparison.Ordinal), 0.25);
        Yard.Press(key, areDown: false);
    }

    [Fact]
    public void A_car_is_offered_only_to_feet_on_the_ground()
    {
        var offers = Yard.Find<IActivityOfferPanel>();
        Yard.Put(Kerb.X - 2.2f, 0.05f, Kerb.Z, 90);
        track.Park(Track.Saloon, Kerb);
        Yard.Run(1);
        Assert.NotNull(offers.Rival);
        Yard.Do("up 2.2");
        bool isHidden = false;
        // Looks at every step and remembers a single miss, since the offer may be gone for a mere
        // part of the 0.6 s. One look at the end could come too late.
        Yard.Run(0.6, () => isHidden |= offers.Rival == null);
        Assert.True(isHidden);
        Yard.Run(1.2);
        Assert.NotNull(offers.Rival);
    }

    [Fact]
    public void Who_presses_the_key_in_a_leap_beside_a_car_gets_in_as_he_lands()
    {
        Yard.Put(Kerb.X - 2.2f, 0.05f, Kerb.Z, 90);
        track.Park(Track.Saloon, Kerb);
        Yard.Run(1);
        Yard.Do("up 1");
        Yard.Run(0.1);
        // The key is up again 0.15 s after the leap began, while he is still in the air. The press
        // therefore has to be kept until he lands.
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Actor == nameof(CarPlayerActor), 5);
    }

    /// <summary>Else he would pull a stranger out of his car, with the police after him, for a key that he pressed for nothing.</summary>
    [Fact]
    public void A_car_that_comes_by_after_he_pressed_the_key_in_vain_is_left_alone()
    {
        Yard.Put(Kerb.X - 2.2f, 0.05f, Kerb.Z, 90);
        Yard.Run(1);
        Yard.Hold("E", 0.05);
        // Put there after the key has been released, with no time in between. That separates a
        // press made with nothing in reach from one made in a leap beside a car, which does count.
        track.Park(Track.Saloon, Kerb);
        Yard.Run(1.5);
        Assert.Equal(nameof(DefaultPlayerActor), Yard.Actor);
        // The same car at the same place takes him in at a new press, so it was refused before
        // because of the timing and not because he could not reach it.
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Actor == nameof(CarPlayerActor), 5);
    }

    /// <summary>Behind pots at its corner, the near door is the farther one.</summary>
    [Fact]
    public void He_takes_the_door_to_which_the_way_is_free()
    {
        Yard.Put(Kerb.X - 0.5f, 0.05f, Kerb.Z + 3.2f, 180);
        track.Park(Track.Police, Kerb);
        // The two pots stand off the corner on the -X side and bar the way to the door that is
        // nearer to him, as he starts at X - 0.5.
        foreach (var pot in (Vector3[])[new(-1.5f, 0.5f, 2.8f), new(-2.3f, 0.5f, 2.5f)])
            Yard.Build(Kerb + pot, new(0.6f, 1, 0.6f)).Layer = Yard.World.Layers[MissionLayers.Furniture];
        Yard.Run(1);
        Yard.Hold("E", 0.05);
        float side = 0;
        // Keeps the farthest he has got towards +X. He ends on the driver's seat whichever door he
        // takes, so his final place would not tell which way he went; a value of 1.2 to 2 m means
        // the far door.
        track.Until(() => Yard.Actor == nameof(CarPlayerActor), 5, () => side = MathF.Max(side, Yard.Place.X - Kerb.X));
        Assert.InRange(side, 1.2f, 2);
    }

    [Fact]
    public void Somebody_who_stands_in_his_way_to_a_door_costs_him_only_some_steps()
    {
        Yard.Put(Kerb.X - 1.2f, 0.05f, Kerb.Z + 4.2f, 180);
        track.Park(Track.Police, Kerb);
        Yard.Run(1);
        foreach (var place in (Vector3[])[new(-1.5f, 0.05f, 2.9f), new(0.2f, 0.05f, 2.9f), new(-2.6f, 0.05f, 1.5f)])
            track.Do(() => Yard.Find<INPCManager>().SpawnSmartNPC("NPC/DefaultNPC", Kerb + place, Quaternion.Identity));
        Yard.Run(0.1);
        Yard.Hold("E", 0.05);
        var (last, way) = (Yard.Place, 0f);
        // Adds up the level length of his path step by step; the old place is read before the
        // tuple is assigned. A straight line between start and end would hide a detour, and the
        // upper bound of 8 m is there to catch one.
        track.Until(() => Yard.Actor == nameof(CarPlayerActor), 6, () => (last, way) = (Yard.Place, way + (Yard.Place - last).Flat().Length()));
        output.WriteLine($"{way:0.0} m");
        Assert.InRange(way, 4, 8);
    }

    [Fact]
    public void A_car_behind_a_wall_is_not_offered()
    {
        var offers = Yard.Find<IActivityOfferPanel>();
        Yard.Put(Kerb.X - 2.6f, 0.05f, Kerb.Z, 90);
        track.Park(Track.Saloon, Kerb);
        Yard.Run(1);
        Assert.NotNull(offers.Rival);
        // A wall 0.2 m thick and 2.4 m high between him and the car, built after the offer has
        // been seen. The offer therefore has to be withdrawn and not merely never made.
        Yard.Build(new(Kerb.X - 1.5f, 1.2f, Kerb.Z), new(0.2f, 2.4f, 6));
        Yard.Run(1);
        Assert.Null(offers.Rival);
    }

    /// <summary>He climbs over what is low, and steps round what is narrow.</summary>
    [Theory]
    [InlineData(1.25f, 6, false)]
    [InlineData(0.9f, 6, true)]
    [InlineData(1.25f, 0.8f, true)]
    public void A_motorbike_behind_a_hedge_is_not_offered(float height, float width, bool isOffered)
    {
        Yard.Put(Kerb.X - 2.7f, 0.05f, Kerb.Z, 90);
        track.Park(Track.SportsBike, Kerb);
        // Half the height as centre sets the hedge on the ground. At 1.25 m high and 6 m wide it
        // hides the motorbike; lowered to 0.9 m or narrowed to 0.8 m it does not.
        Yard.Build(new(Kerb.X - 1.5f, height / 2, Kerb.Z), new(0.8f, height, width)).Layer = Yard.World.Layers[MissionLayers.Furniture];
        Yard.Run(1);
        Assert.Equal(isOffered, Yard.Find<IActivityOfferPanel>().Rival != null);
    }

    /// <summary>Else the whole helicopter would vanish before whoever runs against its tail.</summary>
    [Fact]
    public void A_helicopter_does_not_give_way_to_a_camera_beside_its_tail()
    {
        track.Park("Vehicle/Special/Helicopter", Kerb);
        var renderer = track.Vehicle.Model.Renderer;
        // Beside the tail, 3 m behind the middle. The hull, a single box round everything, takes
        // in this empty spot, while the solid parts do not. The same point moved to X = 0 does lie
        // in a solid part, so the tail itself still counts.
        var besideTail = new Vector3(0.8f, 1.7f, -3);
        Assert.True(renderer.Hull!.Value.Contains(besideTail));
        Assert.DoesNotContain(renderer.SolidParts, box => box.Contains(besideTail));
        Assert.Contains(renderer.SolidParts, box => box.Contains(besideTail with { X = 0 }));
    }

    /// <summary>Their seats are reached from the front, from behind a wing or by a climb.</summary>
    [Theory]
    [InlineData("Vehicle/Special/Helicopter")]
    [InlineData("Vehicle/Special/Plane")]
    [InlineData("Vehicle/Special/Mech")]
    [InlineData("Vehicle/Special/Ball")]
    public void He_gets_into_what_is_no_car_from_any_side_stays_in_looks_ahead_and_sees_it_when_he_has_got_out(string key)
    {
        for (int side = 0; side < 360; side += 45)
        {
            var place = Kerb + Vector3.UnitX * side;
            track.Park(key, place);
            var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(side));
            // The dot product is the reach of the vehicle's box in his direction, to which a metre
            // is added. At 0 degrees that is half its length, at 90 half its width, and at 45
            // about 0.71 times the sum of both, so he starts close but outside of it.
            var from = place - way * (1 + Vector3.Dot(Vector3.Abs(way), track.Status.Info.VehicleDimensions / 2));
            Yard.Put(from.X, 0.05f, from.Z, side);
            Yard.Hold("E", 0.5);
            // Asks for any driving actor, since not all of these vehicles are driven by
            // CarPlayerActor. The 0.5 s are those of the held key.
            double seconds = 0.5 + track.Until(() => Yard.Actors.GetCurrentActor().IsPlayerVehicleDrive(), 8);
            Yard.Run(1.5);
            // Asked again after 1.5 s, because a key held for half a second might otherwise get
            // him in and straight out again.
            Assert.True(Yard.Actors.GetCurrentActor().IsPlayerVehicleDrive());
            Assert.Equal("Seated", Yard.Find<SeatedHero>().Animator.State().Tag);
            float aside = Numbers.TurnBetween(track.Heading, Yard.Eye.Transform.Euler.Y);
            Yard.Hold("E", 0.1);
            double leaving = 0.1 + track.UntilActor<DefaultPlayerActor>(4);
            output.WriteLine($"from {side}: in {seconds:0.0} s, out {leaving:0.0} s; the view {aside:0} degrees from the way ahead");
            Assert.InRange(aside, -10, 10);
            Assert.Equal(1, track.Holders);
            Yard.Run(1);
            // Nearer to its hull the camera would see through it.
            Vector3 eye = track.Vehicle.Transform.ToLocal(Yard.Eye.Transform.Position).Flat(), half = track.Status.Info.VehicleDimensions.Flat() / 2;
            // Clamping the eye to the footprint gives the nearest point of the box, and the
            // distance to it is the gap. An eye over the footprint would clamp to itself and give
            // 0, which fails.
            Assert.True(Vector3.Distance(eye, Vector3.Clamp(eye, -half, half)) > 0.8f, $"{eye}");
        }
    }

    [Fact]
    public void Out_of_a_helicopter_that_hovers_low_he_sees_it_come_down_beside_him()
    {
        track.Drive<HelicopterPlayerActor>("Vehicle/Special/Helicopter");
        Yard.Hold("Space", 4);
        track.Until(() => track.Vehicle.Transform.Position.Y > Kerb.Y + 4, 10);
        Yard.Run(1);
        Yard.Hold("E", 0.1);
        track.UntilActor<DefaultPlayerActor>(5);
        Yard.Run(6);
        // No part of a vehicle may be within 1.5 m of the camera after the helicopter has had six
        // seconds to sink. The height check below makes sure that it really has come down and does
        // not still hover.
        Assert.False(Yard.World.Physics.Touches(Probe.Sphere(Yard.Eye.Transform.Position, 1.5f), Yard.World.Layers.Mask(MissionLayers.Vehicle)));
        Assert.InRange(track.Vehicle.Transform.Position.Y - Yard.Place.Y, -1, 1);
    }

    [Fact]
    public void A_burning_helicopter_stutters_and_one_that_is_whole_does_not()
    {
        track.Drive<HelicopterPlayerActor>("Vehicle/Special/Helicopter");
        Yard.Hold("Space", 5);
        Yard.Run(2);
        Assert.InRange(FindSwing(), 0, 2);
        track.Vehicle.SetHealth(track.Status.MaxHealth * 0.19f);
        Assert.InRange(FindSwing(), 5, 60);

        // Takes the heading afresh at each call, so the second measurement does not include any
        // drift from the first. Returns the greatest deviation to either side within six seconds,
        // not the final one, as a swing may return to where it began.
        float FindSwing()
        {
            float heading = track.Heading, most = 0;
            Yard.Run(6, () => most = MathF.Max(most, MathF.Abs(Numbers.TurnBetween(heading, track.Heading))));
            return most;
        }
    }

    /// <summary>Its middle lies beyond the ledge, off which it would tip.</summary>
    [Fact]
    public void A_helicopter_stays_on_a_ledge_as_its_pilot_has_left_it()
    {
        Yard.Put(Kerb.X - 9, 0.05f, Kerb.Z, 90);
        // The top of the ledge is 10 m up and its edge lies 0.6 m along Z from the helicopter's
        // middle, which therefore hangs over nothing. Six seconds later the height must be within
        // 0.2 m of the top.
        Yard.Build(Kerb + new Vector3(0, 5, 2.6f), new(14, 10, 4));
        track.Park("Vehicle/Special/Helicopter", Kerb + Vector3.UnitY * 10.02f);
        Yard.Run(6);
        Assert.InRange(track.Place.Y - Kerb.Y, 9.9f, 10.2f);
    }

    /// <summary>He has just got out of it, and looks at the car.</summary>
    [Fact]
    public void He_gets_into_the_helicopter_at_which_he_stands_and_not_into_the_car_before_his_eyes()
    {
        Yard.Put(Kerb.X - 1.6f, 0.05f, Kerb.Z + 0.8f, 0);
        track.Park(Track.Saloon, Kerb + new Vector3(-1.6f, 0, 5));
        track.Park("Vehicle/Special/Helicopter", Kerb);
        int meant = track.Status.VehicleID;
        Yard.Run(1);
        Yard.Hold("E", 0.05);
        track.Until(() => Yard.Player.IsCarIDPlayer(meant), 5);
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(1)]
    public void A_parachute_opens_for_whoever_pulls_at_it_as_he_leaps_out_of_a_helicopter(double after)
    {
        track.Do(() => Yard.Find<IStorageManager>().ChangeItemCount("Item/Parachute/Infantry", 1, false));
        Yard.Do("wear Item/Parachute/Infantry");
        track.Drive<HelicopterPlayerActor>("Vehicle/Special/Helicopter");
        Yard.Press("Space");
        // Forty metres leave room for the later case, in which he falls for a whole second before
        // he pulls.
        track.Until(() => track.Vehicle.Transform.Position.Y > Kerb.Y + 40, 15);
        Yard.Press("Space", false);
        Yard.Hold("E", 0.05);
        Yard.Run(after);
        Yard.Hold("X", 0.05);
        // The tight limit makes the pull itself open the parachute. In the case of 0.05 s he has
        // scarcely left his seat, and the press may not get lost in the exit.
        track.UntilActor<ParachutePlayerActor>(0.2);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void With_a_wall_at_the_near_door_he_takes_the_other_and_leaves_by_the_free_one(int side)
    {
        Wall(side);
        // Starts behind the car but 0.7 m towards the walled side, so the blocked door would be
        // the nearer one.
        Yard.Put(Kerb.X + side * 0.7f, 0.05f, Kerb.Z - 3.4f);
        track.Park(Track.Saloon, Kerb);
        Yard.Hold("E", 0.05);
        output.WriteLine($"{track.UntilActor<CarPlayerActor>(5):0.0} s");
        Yard.Run(1.2);
        Yard.Hold("E", 0.05);
        track.UntilActor<DefaultPlayerActor>(3);
        // The sign is turned round: with the wall at -1 he must stand at about X + 1.32, on the
        // free side, though the driver's seat is on the other.
        Assert.Equal(-side * 1.32, Yard.Place.X - Kerb.X, 0.1);
    }

    /// <param name="aside">Metres by which he stands beside the line from the middle of an obstacle to the door.</param>
    /// <param name="distance">Metres from him to it; at the least he leans on it.</param>
    /// <param name="width">That of a trunk, or of a kiosk.</param>
    [Theory]
    [InlineData(0, 0.56f, 0.4f)]
    [InlineData(0.25f, 0.5f, 0.4f)]
    [InlineData(0, 0.6f, 2)]
    [InlineData(0.4f, 0.6f, 2)]
    [InlineData(-0.4f, 0.6f, 2)]
    [InlineData(0, 1.5f, 2.6f)]
    public void Round_what_stands_before_the_door_he_walks_in_a_bow(float aside, float distance, float width)
    {
        Yard.Put(Kerb.X - 4, 0.05f, Kerb.Z, 90);
        track.Park(Track.Saloon, Kerb);
        Yard.Run(0.5);
        var door = track.Vehicle.Presenter.Seats[0].OpenPosition.Position;
        // Stands 1.5 m before the door and rises 3 m, too high to climb. The door's place is known
        // once the car is parked, hence the hero is put down first at a distance and then again,
        // measured from the obstacle.
        var obstacle = door + new Vector3(-1.5f, 1.5f, 0);
        Yard.Build(obstacle, new(0.4f, 3, width));
        Yard.Put(obstacle.X - distance, 0.05f, obstacle.Z + aside, 90);
        // Calls GetIn directly instead of using the key, so that the test covers the walk and not
        // the choice of a vehicle behind an obstacle.
        track.Do(() => Yard.Find<IDefaultPlayerActor>().GetIn(track.Status.VehicleID));
        Yard.Run(0.1);
        Assert.Equal(nameof(GoToCarPlayerActor), Yard.Actor);
        // 2.5 s to reach the door leaves time for a bow round the obstacle, but not for getting
        // stuck on it first.
        var opens = track.Until(() => Yard.Body.State().Name.StartsWith("Open"), 2.5);
        output.WriteLine($"at the door after {opens:0.0} s");
        track.UntilActor<CarPlayerActor>(4);
    }

    [Fact]
    public void Between_two_walls_he_stays_on_foot_and_whoever_sits_there_comes_out_behind()
    {
        Wall(-1);
        Wall(1);
        Yard.Put(Kerb.X, 0.05f, Kerb.Z - 3.4f);
        track.Park(Track.Saloon, Kerb);
        Yard.Hold("E", 0.05);
        Yard.Run(0.5);
        // A refusal has to leave everything as it was: he is on foot and the car still has its one
        // holder. A second holder would mean that a claim on the car was made and not given back.
        Assert.Equal((nameof(DefaultPlayerActor), 1), (Yard.Actor, track.Holders));
        Assert.Equal(SituationType.NoWayIn, Yard.Find<Notification>().Current);

        // Puts him behind the wheel without a door, the one way to test leaving when both sides
        // are walled up.
        track.Do(() => Yard.Find<IDefaultPlayerActor>().ForceInteract(track.Status.VehicleID));
        Yard.Run(1.2);
        Yard.Hold("E", 0.05);
        Yard.Run(0.5);
        Assert.Equal((nameof(DefaultPlayerActor), 1), (Yard.Actor, track.Holders));
        // Behind the rear of the car. With both doors blocked, the exit may not put him into a
        // wall or leave him inside.
        Assert.InRange(Yard.Place.Z - Kerb.Z, -3.2, -2.4);
    }

    [Fact]
    public void A_new_key_stops_him_on_his_way()
    {
        Yard.Put(Kerb.X, 0.05f, Kerb.Z - 4.6f);
        track.Park(Track.Saloon, Kerb);
        Yard.Hold("E", 0.2);
        Assert.Equal(nameof(GoToCarPlayerActor), Yard.Actor);
        Yard.Hold("S", 0.1);
        Assert.Equal((nameof(DefaultPlayerActor), 1), (Yard.Actor, track.Holders));
    }

    [Fact]
    public void On_a_long_way_round_a_push_ahead_stops_him_too()
    {
        Yard.Put(Kerb.X, 0.05f, Kerb.Z - 25);
        track.Park(Track.Saloon, Kerb);
        track.Do(() => Yard.Find<IDefaultPlayerActor>().GetIn(track.Status.VehicleID));
        Yard.Run(2.2);
        Assert.Equal(nameof(GoToCarPlayerActor), Yard.Actor);
        // W after 2.2 s on a way of 25 m stops him, while in the next test W after 0.2 s on a
        // short way lets him go on.
        Yard.Hold("W", 0.1);
        Assert.Equal((nameof(DefaultPlayerActor), 1), (Yard.Actor, track.Holders));
    }

    [Fact]
    public void Whoever_already_pushes_ahead_gets_in_and_drives_off()
    {
        Yard.Put(Kerb.X, 0.05f, Kerb.Z - 4.6f);
        track.Park(Track.Saloon, Kerb);
        Yard.Hold("E", 0.2);
        Assert.Equal(nameof(GoToCarPlayerActor), Yard.Actor);
        // Held from shortly after the key until the end. The same press must neither break off the
        // walk nor be lost on sitting down, as it is what makes the car drive off.
        Yard.Press("W");
        track.UntilActor<CarPlayerActor>(6);
        Yard.Run(3);
        Assert.True(track.Kmh > 20);
    }

    [Theory]
    [InlineData(Track.Saloon, 60, 0.83)]
    [InlineData(Track.SportsBike, 60, 0.83)]
    [InlineData(Track.Saloon, 130, 0.7)]
    public void From_a_fast_one_he_jumps_and_it_goes_on_without_him(string key, float kmh, double within)
    {
        track.Drive(key);
        track.Launch(kmh);
        Yard.Press("E");
        // The time from key to fall is fixed to within 0.06 s, and is shorter at 130 km/h than at
        // 60.
        Assert.Equal(within, track.UntilActor<RagdollPlayerActor>(2), 0.06);
        var left = track.Place;
        Yard.Run(0.5);
        // Heard by the name of the sound clip. It has to play while he slides and to have stopped
        // once he is on his feet, or a looping voice would be left behind.
        Assert.True(IsScraping());
        Yard.Run(1);
        Assert.True(track.Place.Z - left.Z > 8);
        track.UntilActor<DefaultPlayerActor>(10);
        Assert.True(Yard.Player.GetPlayerHP() > 70);
        Assert.False(IsScraping());

        bool IsScraping() => Yard.World.Sound.Voices.Any(static voice => voice.Clip.Name.StartsWith("move/scrape"));
    }

    [Theory]
    [InlineData(30, false, 0, 1)]
    [InlineData(100, false, 5, 25)]
    [InlineData(100, true, 25, 75)]
    public void A_leap_hurts_by_speed_and_most_against_a_wall(float kmh, bool isAtWall, float least, float most)
    {
        track.Drive(Track.SportsBike);
        track.Launch(kmh);
        // The near face is 26.5 m ahead. At 100 km/h, nearly 28 m/s, the bike would cover that in
        // about a second, so he is off it before the wall and hits it as he flies.
        if (isAtWall) Yard.Build(track.Place + new Vector3(0, 3, 27), new(40, 8, 1));
        Yard.Press("E");
        track.UntilActor<RagdollPlayerActor>(2);
        float health = Yard.Player.GetPlayerHP();
        // Keeps the lowest health seen, as a reading at the end could hide an injury that has
        // partly healed.
        Yard.Run(2, () => health = MathF.Min(health, Yard.Player.GetPlayerHP()));
        output.WriteLine($"{100 - health:0.0}");
        Assert.InRange(100 - health, least, most);
    }

    [Fact]
    public void A_car_that_rolls_into_him_where_he_lies_hurts_him_no_more_for_his_leap()
    {
        track.Drive(Track.SportsBike);
        track.Launch(100);
        Yard.Press("E");
        track.UntilActor<RagdollPlayerActor>(2);
        Yard.Run(1.6);
        track.Park(Track.Saloon, Yard.Place.WithY(0) - Vector3.UnitZ * 7);
        var car = track.Vehicle;
        // Wipes out what the leap has cost him, so that the loss measured from 100 below belongs
        // to the car alone.
        Yard.Player.HealPlayer(100);
        float health = 100;
        Yard.Run(2, () =>
        {
            // The speed is set anew at each step while he lies there, as friction or the contact
            // would slow the car. At 8 m/s it covers the 7 m in under a second. Once he is up, it
            // is left to itself.
            if (Yard.Actor == nameof(RagdollPlayerActor)) car.Body.Velocity = Vector3.UnitZ * 8;
            health = MathF.Min(health, Yard.Player.GetPlayerHP());
        });
        output.WriteLine($"{100 - health:0.0}");
        Assert.InRange(100 - health, 0, 9);
    }

    /// <summary>By a low wall, over which he flies, and by a high one.</summary>
    [Theory]
    [InlineData(0.7f, 73, 60)]
    [InlineData(4, 73, 60)]
    [InlineData(0.7f, 100, 30)]
    [InlineData(4, 100, 30)]
    [InlineData(0.9f, 200, 80)]
    [InlineData(4, 200, 80)]
    public void Whoever_is_thrown_off_at_speed_is_hurt_but_lives(float height, float kmh, float most)
    {
        // Half the height as centre puts the wall on the ground, with its near face 13.5 m ahead.
        // No key is pressed here: the crash itself has to throw him off.
        Yard.Build(Track.Start + new Vector3(0, height / 2, 14), new(8, height, 1));
        track.Drive(Track.SportsBike);
        track.Launch(kmh);
        track.UntilActor<RagdollPlayerActor>(3);
        float health = 100;
        Yard.Run(3, () => health = MathF.Min(health, Yard.Player.GetPlayerHP()));
        output.WriteLine($"{100 - health:0.0}");
        // The lower bound matters as well: a crash that costs less than 5 would mean that the
        // throw did no real harm.
        Assert.InRange(100 - health, 5, most);
    }

    /// <summary>Off a quay. The last one has sunk by the time he leaps.</summary>
    [Theory]
    [InlineData(Track.Saloon, 32, 2.5f)]
    [InlineData(Track.SportsBike, 40, 2.5f)]
    [InlineData(Track.Saloon, 54, 0.5f)]
    public void Whoever_leaps_into_the_sea_plunges_and_swims(string key, float from, float leastWay)
    {
        // The quay is 8 m high and ends 45 m ahead, one metre above the water at 7. Pressing E at
        // 32 or 40 m starts the exit on the quay, at 54 m the car is already past the edge.
        Yard.Build(Track.Start + new Vector3(0, 4, 15), new(12, 8, 60));
        track.Flood(7, 200);
        track.Drive(key, Track.Start + Vector3.UnitY * 8.1f);
        track.Launch(70);
        track.Until(() => track.Place.Z > Track.Start.Z + from, 8);
        Yard.Press("E");
        Vector3? entry = null;
        float deepest = 0, way = 0;
        double leaps = 0, start = Yard.World.Clock.Now;
        Yard.Run(5, () =>
        {
            var hips = Yard.Body.GetBone(HumanBone.Hips).Transform.Position;
            // Counting starts once the hips are 0.2 m under water. Below this line, way and leaps
            // thus concern the water alone and not the flight.
            if (hips.Y > 6.8f) return;
            // Set once, at the first step under water, and kept even if he comes up and dives
            // again.
            entry ??= hips;
            (deepest, way) = (MathF.Max(deepest, 7 - hips.Y), MathF.Max(way, Vector3.Distance(hips.Flat(), entry.Value.Flat())));
            // One step is a sixtieth of a second. This adds up how long the leap's animation goes
            // on under water, where it should soon give way to swimming.
            if (Yard.Body.State().Name.StartsWith("JumpOut")) leaps += 1 / 60.0;
        });
        output.WriteLine($"{way:0.0} m through the water, {deepest:0.0} m deep, leaps there for {leaps:0.00} s, {Yard.Actor}");
        Assert.InRange(way, leastWay, 12);
        Assert.InRange(leaps, 0, 0.6);
        Assert.Contains("Swimming", Yard.Actor);
    }

    /// <summary>Only what rolls on wheels has a way back onto them.</summary>
    [Theory]
    [InlineData(90)]
    [InlineData(-90)]
    public void He_climbs_into_a_helicopter_that_lies_on_its_side(float roll)
    {
        int side = Math.Sign(roll);
        // The two cases mirror each other: at a roll of 90 he comes from -X and looks along +X, at
        // -90 the other way round.
        Yard.Put(Kerb.X - side * 6, 0.05f, Kerb.Z, side * 90);
        track.Make("Vehicle/Special/Helicopter", Kerb + Vector3.UnitY * 2).LastWorldRotation = Rotations.Euler(0, 0, roll);
        track.Do(() => track.Depot.Park(track.Status));
        Yard.Run(3);
        // A check on the setup: it fell from 2 m and could have righted itself, and then the climb
        // would prove nothing.
        Assert.True(track.Tilt > 60);
        Yard.Hold("W", 0.6);
        Yard.Hold("E", 0.05);
        output.WriteLine($"{track.Until(() => Yard.Actors.GetCurrentActor().IsPlayerVehicleDrive(), 7):0.0} s");
    }

    [Fact]
    public void A_low_box_beside_the_door_of_the_ball_does_not_keep_him_out()
    {
        Yard.Put(Kerb.X, 0.05f, Kerb.Z - 10);
        track.Park("Vehicle/Special/Ball", Kerb);
        Yard.Run(1);
        var door = track.Vehicle.Presenter.Seats[0].OpenPosition.Position;
        // Half a metre high, and reaching from 0.5 to 1.7 m before the door, so it lies across the
        // way from his place 2.2 m off. The door's point has to be read from the parked ball
        // before he is put there.
        Yard.Build(door + new Vector3(-1.1f, 0.25f, 0.3f), new(1.2f, 0.5f, 3));
        Yard.Put(door.X - 2.2f, 0.05f, door.Z + 0.2f, yaw: 90);
        Yard.Hold("E", 0.05);
        output.WriteLine($"{track.Until(() => Yard.Actors.GetCurrentActor().IsPlayerVehicleDrive(), 5):0.0} s");
    }

    [Theory]
    [InlineData(Track.Saloon, 180, 1.6f)]
    [InlineData(Track.SportsBike, 90, 0.3f)]
    public void One_that_lies_is_back_on_its_wheels_before_he_gets_in(string key, float roll, float height)
    {
        Yard.Put(Kerb.X - 3, 0.05f, Kerb.Z, 90);
        // The rotation goes into the status before Depot.Park, so the vehicle comes into the world
        // already lying. The saloon is upside down and needs more height than the bike on its
        // side.
        track.Make(key, Kerb + Vector3.UnitY * height).LastWorldRotation = Rotations.Euler(0, 0, roll);
        track.Do(() => track.Depot.Park(track.Status));
        Yard.Run(3);
        Assert.True(track.Tilt > 60);
        Yard.Hold("E", 0.05);
        track.UntilActor<CarPlayerActor>(9);
        // He may not be at the wheel of something that is still tilted: the righting has to be
        // over before he sits.
        Assert.True(track.Tilt < 5);
    }

    /// <summary>On its side in a gap as narrow as it is high.</summary>
    [Fact]
    public void Into_a_car_that_can_not_roll_back_he_climbs_as_it_lies()
    {
        Yard.Put(Kerb.X, 0.05f, Kerb.Z - 5);
        // The inner faces are 0.8 m to either side of the middle, which leaves a gap of 1.6 m
        // between blocks 3 m high. The car lies in it on its side with no room to turn.
        foreach (int side in (int[])[-1, 1]) Yard.Build(Kerb + new Vector3(side * 1.3f, 1.5f, 0), new(1, 3, 5));
        track.Make(Track.Saloon, Kerb + new Vector3(0.7f, 1, 0)).LastWorldRotation = Rotations.Euler(0, 0, 90);
        track.Do(() => track.Depot.Park(track.Status));
        Yard.Run(3);
        Assert.True(track.Tilt > 60);
        Yard.Hold("E", 0.05);
        output.WriteLine($"{track.UntilActor<CarPlayerActor>(6):0.0} s, tilts by {track.Tilt:0}");
    }

    [Fact]
    public void Taken_away_while_he_lifts_a_bike_he_can_still_drive_the_next_vehicle()
    {
        Yard.Put(Kerb.X - 3, 0.05f, Kerb.Z, 90);
        track.Make(Track.SportsBike, Kerb + Vector3.UnitY * 0.3f).LastWorldRotation = Rotations.Euler(0, 0, 90);
        track.Do(() => track.Depot.Park(track.Status));
        Yard.Run(3);
        Yard.Hold("E", 0.05);
        // The bike's body becomes kinematic while he lifts it, which marks the moment in which to
        // interrupt him.
        track.Until(() => track.Vehicle.Body.IsKinematic, 3);
        // Ends the lifting from outside, as a restarted quest does. If the actor kept anything of
        // it, the drive in the saloon would show it by not getting past 20 km/h.
        track.Do(Yard.Actors.GetCurrentActor().OnQuestRestart);
        track.Drive(Track.Saloon, Kerb + Vector3.UnitX * 20);
        Yard.Hold("W", 2);
        Assert.True(track.Kmh > 20);
    }

    [Fact]
    public void A_throng_round_him_does_not_hide_the_car_from_his_key()
    {
        // Looks away from the car, so neither his view nor the nearest bodies point to it.
        Yard.Put(Kerb.X - 2, 0.05f, Kerb.Z, -90);
        for (int i = 0; i < 16; i++) Yard.World.Commands.Run("spawn NPC/DefaultNPC 1.5");
        track.Park(Track.Saloon, Kerb);
        Yard.Run(0.1);
        Yard.Hold("E", 0.05);
        Assert.Equal(nameof(GoToCarPlayerActor), Yard.Actor);
    }

    [Theory]
    [InlineData(false, SitPosition.Driver, -1)]
    [InlineData(true, SitPosition.FirstPassenger, 1)]
    public void Whoever_is_pulled_out_falls_on_the_side_that_is_free_and_the_car_has_a_holder(bool isBlocked, SitPosition door, int side)
    {
        track.Drive(Track.Saloon);
        // Kept because a police car may be parked next, which would then be the one that Status
        // speaks of. For the same reason the holders are asked for by ID at the end.
        var car = track.Status;
        // Stands 2.2 m to the left, against the driver's door, so that he has to come out on the
        // passenger's side.
        if (isBlocked) track.Park(Track.Police, Track.Start - new Vector3(2.2f, 0, 0));
        var actor = Yard.Find<ICarPlayerActor>();
        Assert.Equal(side, MathF.Sign(actor.GetVehicleDriverSitPosition().X - Track.Start.X));
        track.Do(actor.OpenDriverDoor);
        Yard.Run(1);
        Assert.True(actor.IsDoorOpened(door));
        Yard.Run(1.6);
        // An opened door shuts by itself: open after 1 s, shut after 2.6 s. It therefore has to be
        // opened once more before he is dragged out.
        Assert.False(actor.IsDoorOpened(door));
        track.Do(actor.OpenDriverDoor);
        Yard.Run(1);
        track.Do(actor.LeaveVehicleByForce);
        Assert.Equal(1.5, track.UntilActor<RagdollPlayerActor>(2), 0.06);
        Assert.Equal(side, MathF.Sign(Yard.Place.X - Track.Start.X));
        Assert.Equal(1, track.HoldersOf(car.VehicleID));
    }

    [Theory]
    [InlineData(Track.Saloon, -2, false)]
    [InlineData(Track.Saloon, 2, false)]
    [InlineData(Track.Saloon, -2, true)]
    [InlineData(Track.SportsBike, 2, false)]
    public void He_pulls_one_out_and_the_other_leaves_by_himself_unless_they_are_frozen(string key, float side, bool areFrozen)
    {
        var people = Yard.Find<INPCManager>();
        int[] ids = ParkWithCrew(key, side);
        if (areFrozen) track.Status.SetFreezeAmount(1, 0);
        Yard.Hold("E", 0.05);
        HashSet<int> fallen = [];
        // Collects everyone who was a ragdoll at any step, since someone who has got up again by
        // the end would be missed.
        double seconds = track.Until(() => Yard.Actor == nameof(CarPlayerActor), 6, () => fallen.UnionWith(ids.Where(people.IsNPCInRagdoll)));
        output.WriteLine($"{seconds:0.0} s");
        // Frozen, all of them fall. Otherwise it is the one at the hero's door: from +X at the
        // saloon the second ID, from -X the first, and at the motorbike the first even from +X.
        // Order makes the set comparable with the list.
        Assert.Equal(areFrozen ? ids : [ids[side > 0 && key == Track.Saloon ? 1 : 0]], fallen.Order());
        Assert.All(ids, id => Assert.True(people.IsNPCAlive(id)));
        Assert.True(Yard.Find<IPoliceManager>().CurrentCriminalPoints() > 0);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void Beside_a_wall_both_come_out_by_his_door(int side)
    {
        Wall(side);
        // Puts him on the side away from the wall, so the door he opens is the one that is free.
        int[] ids = ParkWithCrew(Track.Saloon, -2 * side);
        Yard.Hold("E", 0.05);
        track.UntilActor<CarPlayerActor>(6);
        Yard.Run(1);
        var people = Yard.Find<INPCManager>();
        // Multiplying by -side turns both cases the same way: the result is positive on the hero's
        // side. 1 to 4 m means out of the car and near it, not in the wall or still seated.
        Assert.All(ids, id => Assert.InRange((people.GetInstancePosition(id) - Kerb).X * -side, 1, 4));
    }

    [Fact]
    public void They_keep_their_seats_when_he_turns_away_and_die_with_the_car()
    {
        int[] ids = ParkWithCrew(Track.Saloon, -2.6f);
        Yard.Hold("E", 0.1);
        Assert.Equal(nameof(GoToCarPlayerActor), Yard.Actor);
        Assert.NotNull(((CarStatus)track.Status).CarSoundController);
        int id = track.Status.VehicleID;
        track.Do(() => Yard.Find<IUniversalDialer>().Dial<IExplodableManager>(id)
            .Explode(id, -1, Kerb, Vector3.UnitX, 100, DamageType.Explosion, 0, ForceMode.Impulse, HitCondition.None));
        // The explosion damages the car without destroying it. The crew has to sit through that,
        // and the hit of 1000 further down is more than enough for what is left.
        Assert.Equal(340, track.Status.CurrentHealth);
        Yard.Hold("S", 2.5);
        // The array from ParkWithCrew was taken before he turned away, so this compares the crew
        // of then with that of now.
        Assert.Equal(ids, track.Vehicle.Crew!.Ids);
        track.Do(() => Yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(track.Status.VehicleID).Hit(VehicleUtils.PlainHit(track.Status.VehicleID, -1, 1000,
            DamageType.Bullet, Kerb,
            Vector3.UnitY)));
        Yard.Run(1);
        var people = Yard.Find<INPCManager>();
        // Dead and a ragdoll both: when the car is destroyed they have to fall out as bodies, not
        // vanish with it or stay alive in their seats.
        Assert.All(ids, id => Assert.Equal((true, false), (people.IsNPCInRagdoll(id), people.IsNPCAlive(id))));
    }

    /// <summary>
    /// Puts the hero beside Kerb, facing it from either side, and parks a vehicle with an NPC for
    /// every SitPosition. The seats are filled in the status before Depot.Park, and the crew is
    /// read after 0.2 s, when the vehicle has it. Returns their IDs as a copy; Status and Vehicle
    /// then belong to this vehicle.
    /// </summary>
    private int[] ParkWithCrew(string key, float side)
    {
        Yard.Put(Kerb.X + side, 0.05f, Kerb.Z, side < 0 ? 90 : -90);
        Yard.Run(2.1);
        var seats = track.Make(key, Kerb).NPCs;
        track.Do(() =>
        {
            foreach (var seat in Enum.GetValues<SitPosition>()) seats.Add(seat, Yard.Find<INPCManager>().CreateStatus("NPC/StreetGangster1"));
            track.Depot.Park(track.Status);
        });
        Yard.Run(0.2);
        return [.. track.Vehicle.Crew!.Ids];
    }

    /// <summary>
    /// Expects -1 or 1. The wall is 0.4 m thick and reaches from 1.25 to 1.65 m beside the middle
    /// of a car at Kerb, so it stands right at the door. It is 3 m high and 3 m long, which leaves
    /// the way round the car's ends open.
    /// </summary>
    private void Wall(int side) => Yard.Build(Kerb + new Vector3(side * 1.45f, 1.5f, 0), new(0.4f, 3, 3));
}
