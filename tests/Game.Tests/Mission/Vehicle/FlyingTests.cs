/*
 * Flies the helicopter and the plane by key presses in a simulated world and checks where machine,
 * hero and camera end up. A test builds obstacles from boxes given by their centre and size, seats
 * the hero with Drive, then lets time pass with Run, Hold or Until. Until gives back the seconds
 * it waited for its condition, and those waits are often checked or printed. Where a plane has to
 * be airborne at once, its transform is placed first and TakeToTheAir is called on its vehicle
 * parent afterwards, or the current actor is teleported.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>The hero in the air, played by keys.</summary>
public sealed class FlyingTests(ITestOutputHelper output)
{
    private const string Helicopter = "Vehicle/Special/Helicopter";

    [Fact]
    public void The_helicopter_is_boarded_flown_to_a_high_roof_and_landed_there()
    {
        using var track = new Track();
        var yard = track.Yard;
        const float roof = 101;
        var goal = Track.Start + new Vector3(60, 0, 90);
        // A box is placed by its centre, so half the height puts its top at 101. The roof reaches
        // 12 from its middle to each edge.
        yard.Build(goal + Vector3.UnitY * roof / 2, new(24, roof, 24));
        yard.Put(Track.Start.X - 4, 0.05f, Track.Start.Z, 90);
        track.Park(Helicopter, Track.Start);
        yard.Run(0.3);
        yard.Hold("E", 0.5);
        yard.Press("Space");
        // The rotor comes up while he gets in.
        double boarding = 0.5 + track.UntilActor<HelicopterPlayerActor>(6), spinUp = track.Until(() => track.Place.Y > 0.1f, 5);
        track.Until(() => track.Place.Y > roof + 6, 15);
        yard.Press("Space", false);
        // With Space released the climb gets 1.5 s to die away. Only then is the height taken that
        // the hover must keep to within half a metre for 3 s.
        yard.Run(1.5);
        float height = track.Place.Y;
        yard.Run(3, () => Assert.InRange(track.Place.Y - height, -0.5, 0.5));

        var way = (goal - track.Place).Flat();
        // Only the view is turned, and the machine has to follow it. Atan2 with X first gives the
        // yaw from the Z axis: for a goal 60 to the side and 90 ahead that is about 34 degrees.
        yard.Look(Numbers.TurnBetween(yard.Eye.Transform.Euler.Y, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z))), 0, 0.5);
        yard.Run(1.5);
        Assert.InRange(Vectors.Angle(track.Vehicle.Transform.Forward.Flat(), way), 0, 3);
        yard.Press("W");
        track.Until(() => (goal - track.Place).Flat().Length() < 50, 12);
        // W is released 50 m before the goal and the machine coasts for 2.5 s. It has to stop
        // within 10 m of the middle, which is still inside the roof's edge at 12.
        yard.Press("W", false);
        yard.Run(2.5);
        float off = (goal - track.Place).Flat().Length();
        yard.Press("C");
        double landing = track.Until(() => track.Place.Y < roof + 0.2f, 8);
        yard.Press("C", false);
        output.WriteLine($"seated after {boarding:0.0} s, off the ground {spinUp:0.00} s later; {off:0.0} m from the middle of the roof, down in {landing:0.0} s");
        Assert.InRange(boarding + spinUp, 2, 4.5);
        Assert.InRange(spinUp, 1.5, 2.5);
        Assert.InRange(off, 0, 10);

        yard.Hold("E", 0.1);
        track.UntilActor<DefaultPlayerActor>(5);
        yard.Run(1);
        Assert.InRange(yard.Place.Y, roof - 0.1f, roof + 0.1f);
        Assert.InRange(track.Vehicle.Status.CurrentHealth, 880, 900);
    }

    /// <summary>On the ground, in the open, before a house and below a high wall.</summary>
    [Theory]
    [InlineData(100, 30)]
    [InlineData(9, 14)]
    [InlineData(9, 40)]
    [InlineData(6, 40)]
    public void The_helicopter_stays_whole_in_the_picture(float wall, float height)
    {
        using var track = new Track();
        // The wall stands behind the machine, on the side from which the camera looks. At a
        // distance of 100 it is out of the way, which gives the case in the open.
        track.Yard.Build(Track.Start + new Vector3(0, height / 2, -wall), new(60, height, 1));
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        track.Yard.Run(3);
        // Each turn adds to the one before, so the view passes through 0, 90, 180 and 270 degrees.
        // The check also runs during the turns, not only when they are done.
        foreach (int turn in (ReadOnlySpan<int>)[0, 90, 90, 90])
        {
            track.Yard.Look(turn, 0, 0.5, () =>
            {
                var half = track.Vehicle.Info.VehicleDimensions / 2;
                var eye = track.Yard.Find<ICameraManager>();
                // Takes the four corners of the footprint at the height of the machine's origin,
                // so a view that cuts off nose, tail or side fails.
                foreach (float x in (ReadOnlySpan<float>)[-half.X, half.X])
                    foreach (float z in (ReadOnlySpan<float>)[-half.Z, half.Z])
                        Assert.True(eye.IsInCameraFrustum(track.Vehicle.Transform.ToWorld(new(x, 0, z))), $"{turn}: {x} {z}");
            });
        }
    }

    [Fact]
    public void Whoever_sinks_while_he_looks_straight_down_still_has_what_lies_ahead_of_him_at_the_top_of_the_picture()
    {
        using var track = new Track();
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        track.Yard.Hold("Space", 9);
        // 120 degrees is more than it takes to look straight down, so the view is driven against
        // its lower limit.
        track.Yard.Look(0, -120, 0.5);
        var camera = track.Yard.Find<ICameraManager>().GetGameCameraTransform();
        // Up.Y is 0 when the camera looks exactly straight down and negative once it has tipped
        // over. Staying above 0 keeps what lies ahead at the top of the picture.
        track.Yard.Hold("C", 1.5, () => Assert.True(camera.Up.Y > 0, $"{camera.Up}"));
    }

    /// <summary>He steers and aims by it: a wall behind him must not turn it to the ground.</summary>
    [Theory]
    [InlineData(6)]
    [InlineData(14)]
    public void The_view_of_a_helicopter_stays_level_while_he_turns_before_a_high_front(float wall)
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 20, -wall), new(60, 40, 1));
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        track.Yard.Look(180, 0, 0.5);
        // The first half turn and these 3 s let the camera settle before anything is measured.
        // Only the second half turn, spread over 2 s, counts.
        track.Yard.Run(3);
        float steepest = 0;
        // The Y of a unit forward vector is the sine of its angle to the horizon, negated here so
        // that looking down is positive. The steepest moment may thus lie between about 0.17 and
        // 0.42, which is 10 to 25 degrees.
        track.Yard.Look(180, 0, 2, () => steepest = MathF.Max(steepest, -track.Yard.Find<ICameraManager>().GetGameCameraForward().Y));
        Assert.InRange(float.RadiansToDegrees(MathF.Asin(steepest)), 10, 25);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(0)]
    public void The_helicopter_climbs_out_from_below_a_balcony(float ahead)
    {
        using var track = new Track();
        const float height = 20;
        // The slab is 10 deep. With 3 ahead it spans from 2 behind the start to 8 before it; with
        // 0 it reaches 5 both ways. Rising straight up therefore hits it from below in both cases.
        track.Yard.Build(Track.Start + new Vector3(0, height, ahead), new(20, 1, 10));
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        track.Yard.Press("Space");
        // Nothing is asserted afterwards: getting 3 m above the slab's middle within 14 s is what
        // the test asks for.
        track.Until(() => track.Place.Y > height + 3, 14);
    }

    /// <summary>Across a lane its tail hangs below the eaves of one side. It turns until it fits through.</summary>
    [Fact]
    public void The_helicopter_climbs_out_of_a_lane_that_is_narrower_than_it_is_long()
    {
        using var track = new Track();
        const float eaves = 10;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The walls' inner faces are 5 to each side, so the lane is 10 wide. The eaves below
            // reach in to 3.5 on each side and leave a gap of 7 at the top.
            track.Yard.Build(Track.Start + new Vector3(side * 5.5f, eaves / 2, 0), new(1, eaves, 60));
            track.Yard.Build(Track.Start + new Vector3(side * 4.5f, eaves, 0), new(2, 0.4f, 60));
        }
        // It starts across the lane and 1.6 off the middle, so that one end of it lies under the
        // eaves.
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start + new Vector3(1.6f, 0, 0), yaw: 90);
        track.Yard.Press("Space");
        output.WriteLine($"out after {track.Until(() => track.Place.Y > eaves + 3, 15):0.0} s");
    }

    [Fact]
    public void A_plane_that_flies_into_a_facade_comes_down_the_right_way_up()
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 50, 60), new(60, 100, 1));
        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start + new Vector3(0, 0, 20));
        track.Vehicle.Body.Transform.Position += Vector3.UnitY * 30;
        track.Yard.Press("W");
        track.Launch(144);
        // The tilt is checked all the way down, not only at the end, so a plane that rolls over
        // and rights itself before the ground fails too.
        track.Until(() => track.Place.Y < 3, 6, () => Assert.InRange(track.Tilt, 0, 45));
    }

    [Fact]
    public void The_helicopter_does_not_stick_to_a_facade_into_which_it_is_steered()
    {
        using var track = new Track();
        const float away = 60;
        track.Yard.Build(Track.Start + new Vector3(0, 50, away), new(60, 100, 1));
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        track.Yard.Hold("Space", 6);
        // W stays down to the end of the test, so the later climb has to succeed while the machine
        // is still being steered at the wall.
        track.Yard.Press("W");
        track.Yard.Run(8);
        float gap = Track.Start.Z + away - track.Place.Z, height = track.Place.Y;
        track.Yard.Hold("Space", 2);
        output.WriteLine($"{gap:0.0} m before the wall, then {track.Place.Y - height:0.0} m up; {track.Status.CurrentHealth} of {track.Status.MaxHealth}");
        // The gap runs from the machine's origin to the middle of the wall, whose face is half a
        // metre nearer.
        Assert.InRange(gap, 5, 10);
        Assert.InRange(track.Place.Y - height, 8, 40);
    }

    [Fact]
    public void He_jumps_out_in_the_air_and_the_machine_comes_down_with_its_rotor_running_out()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        yard.Run(3);
        yard.Hold("Space", 5);
        yard.Run(1);
        var engine = (HelicopterVehicleParent)track.Vehicle.Model.VehicleParent!;
        yard.Hold("E", 0.1);
        // The actor is known by its name here. He counts as outside only when he is neither the
        // pilot nor still in the act of getting out.
        double outside = track.Until(() => track.Yard.Actor is not (nameof(GetOutFromCarPlayerActor) or nameof(HelicopterPlayerActor)), 4);
        engine = (HelicopterVehicleParent)track.Vehicle.Model.VehicleParent!;
        float force = engine.EngineForce;
        yard.Run(1);
        output.WriteLine($"outside after {outside + 0.1:0.0} s, {force:0.0} to {engine.EngineForce:0.0}");
        // The engine's force must fall by 1 in the second after he has left, evenly enough to stay
        // within 0.05.
        Assert.Equal(force - 1, engine.EngineForce, 0.05);
        yard.Run(1);
        Assert.True(yard.Player.GetPlayerPosition().Y < track.Place.Y);
        Assert.True(track.Vehicle.Body.Velocity.Y < -5);
        Assert.Equal(1, track.Holders);
    }

    /// <summary>It falls away from him, and its blast spares him.</summary>
    [Theory]
    [InlineData(Helicopter)]
    [InlineData("Vehicle/Special/Plane")]
    public void Left_high_in_the_air_it_spins_down_and_crashes(string key)
    {
        using var track = new Track();
        var yard = track.Yard;
        if (key == Helicopter) track.Drive<HelicopterPlayerActor>(key, Track.Start);
        else track.Drive<AircraftPlayerActor>(key, Track.Start);
        // Teleporting the current actor takes the machine along, so both start 90 up without a
        // climb.
        track.Do(() => yard.Actors.GetCurrentActor().TeleportPlayer(Track.Start + Vector3.UnitY * 90, Quaternion.Identity, true));
        yard.Hold("W", 4);
        float flown = track.Vehicle.Body.Velocity.Flat().Length();
        yard.Hold("E", 0.1);
        // He is out at once, as fast as he has flown.
        Assert.Equal(nameof(DefaultPlayerActor), yard.Actor);
        // He may lose up to 15 percent of the machine's level speed in getting out, but must not
        // gain any.
        Assert.InRange(yard.Player.GetPlayerVelocity().Flat().Length(), flown * 0.85f, flown);
        yard.Run(0.9);
        output.WriteLine($"from {flown:0.0} to {yard.Player.GetPlayerVelocity().Flat().Length():0.0} m/s after a second");
        // A second after he has left, the abandoned engine must still be audible.
        Assert.Contains(yard.World.Sound.Voices, voice => voice.Gain > 0 && voice.Clip.Name.StartsWith(key == Helicopter ? "helicopter" : "aircraft"));
        float health = yard.Player.GetPlayerHP(), spin = 0, speed = 0;
        // Spin and sinking speed are kept as peaks while it falls, since the state after the crash
        // no longer shows them.
        double time = track.Until(() => !track.Status.IsAlive, 12, () =>
        {
            (spin, speed) = (MathF.Max(spin, track.Vehicle.Body.AngularVelocity.Length()), MathF.Max(speed, -track.Vehicle.Body.Velocity.Y));
        });
        output.WriteLine($"down after {time:0.0} s at {speed:0} m/s, spinning with {spin:0.0}; he is {Vector3.Distance(yard.Place, track.Place):0} m away");
        Assert.InRange(speed, 20, 60);
        Assert.True(spin > 1);
        yard.Run(1);
        // The health was noted before the crash, and must be unchanged a second after it.
        Assert.Equal(health, yard.Player.GetPlayerHP());
    }

    [Fact]
    public void The_plane_takes_off_flies_within_its_limits_lands_and_taxis()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start);
        var plane = (AircraftVehicleParent)track.Vehicle.Model.VehicleParent!;
        var gear = track.Vehicle.Model.Renderer.Object.FindBelow<ModelParts>()!.Get("GearL").Transform;
        yard.Press("W");
        // The plane first gathers 95 km/h on the ground, and only then is it pulled up.
        track.Until(() => track.Kmh > 95, 25);
        float run = track.Place.Z - Track.Start.Z;
        yard.Press("Space");
        track.Until(() => track.Place.Y > 15, 12);
        float pitch = 0;
        yard.Run(6, () => pitch = MathF.Max(pitch, track.NoseUp));
        yard.Press("Space", false);
        // The gear's rest pose is the identity rotation, so an angle of 80 to 90 degrees to it
        // means that the leg has folded away.
        Assert.InRange(Rotations.Angle(gear.LocalRotation, Quaternion.Identity), 80, 90);
        yard.Run(6);
        float full = track.Kmh, height = track.Place.Y;

        yard.Press("D");
        yard.Run(4);
        // After 4 s the bank is steady enough to read. The heading is taken again one second
        // later, so the difference is already in degrees per second.
        float heading = track.Heading, bank = track.LeanRight;
        yard.Run(1);
        float turn = Numbers.TurnBetween(heading, track.Heading);
        yard.Press("D", false);
        yard.Press("W", false);
        yard.Run(1);
        // One second without throttle may cost at most 8 percent of the speed: from 195 km/h it
        // must still do about 179. The idle speed is read only after 5 s more.
        Assert.InRange(track.Kmh, full * 0.92f, full);
        yard.Run(5);
        float idle = track.Kmh;
        output.WriteLine($"takes off after {run:0} m; up {pitch:0}, {full:0} km/h, {idle:0} without throttle; banks {bank:0}, turns {turn:0} a second; "
            + $"level at {height:0} and {track.Place.Y:0} m");
        Assert.InRange(pitch, 24, 30.5);
        Assert.InRange(full, 190, 197);
        Assert.InRange(idle, 93, 101);
        Assert.InRange(bank, 24, 32);
        Assert.InRange(turn, 38, 48);

        track.Vehicle.Transform.Place(Track.Start + Vector3.UnitY * 250, Quaternion.Identity);
        plane.TakeToTheAir();
        // The height is overwritten at each step, so the last one remains. From 250 the climb must
        // gain at least 100 in 12 s and yet end no higher than 366, which checks the ceiling.
        yard.Hold("W+Space", 12, () => height = track.Place.Y);
        Assert.InRange(height, 350, 366);

        track.Vehicle.Transform.Place(Track.Start + Vector3.UnitY * 25, Quaternion.Identity);
        plane.TakeToTheAir();
        yard.Run(4);
        yard.Press("C");
        track.Until(() => track.Place.Y < 6, 15);
        // C is released below 6 m and the plane has to settle by itself. The time to touch down
        // counts from here.
        yard.Press("C", false);
        double touch = track.Until(() => !plane.IsFlying, 20);
        yard.Press("S");
        double stop = track.Until(() => track.Kmh < 5, 15);
        yard.Press("S", false);
        yard.Run(1);
        output.WriteLine($"down after {touch:0.0} s, stands after {stop:0.0} s, health {track.Vehicle.Status.CurrentHealth:0}, tilt {track.Tilt:0}");
        Assert.InRange(track.Tilt, 0, 5);
        Assert.InRange(track.Status.CurrentHealth, track.Status.MaxHealth - 10, track.Status.MaxHealth);
        yard.Hold("W+D", 2);
        Assert.True(track.Kmh > 8);
    }

    [Theory]
    [InlineData("S")]
    [InlineData("S+Space")]
    public void The_plane_comes_down_and_stands_still_while_the_key_for_slower_is_held_however_hard_he_pulls(string keys)
    {
        using var track = new Track();
        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start);
        var plane = (AircraftVehicleParent)track.Vehicle.Model.VehicleParent!;
        track.Vehicle.Transform.Place(Track.Start + Vector3.UnitY * 30, Quaternion.Identity);
        plane.TakeToTheAir();
        track.Yard.Press(keys);
        // The keys stay down from the air to the standstill. The second wait starts only when the
        // first is over, so it measures the roll on the ground alone.
        double touch = track.Until(() => !plane.IsFlying, 20), stop = track.Until(() => track.Kmh < 5, 15);
        output.WriteLine($"down after {touch:0.0} s, stands after {stop:0.0} s and {track.Place.Z - Track.Start.Z:0} m");
        Assert.InRange(track.Tilt, 0, 5);
        Assert.InRange(track.Status.CurrentHealth, track.Status.MaxHealth - 10, track.Status.MaxHealth);

        // It backs off only when he pulls anew.
        var stand = track.Place;
        track.Yard.Run(5);
        // Standing means slower than 5 km/h, so it may still roll up to 3 m on. Going back more
        // than half a metre would mean that the held key had turned from brake to reverse.
        Assert.InRange(track.Place.Z - stand.Z, -0.5f, 3);
        track.Yard.Press(keys, false);
        track.Yard.Run(0.3f);
        stand = track.Place;
        track.Yard.Hold("S", 4);
        Assert.True(track.Place.Z < stand.Z - 3);
    }

    [Fact]
    public void A_house_in_its_way_wrecks_the_plane_and_a_mast_costs_it_much_of_its_health()
    {
        // Each obstacle comes with the share of health that may be left at most: nothing after the
        // house, 67 percent after the mast.
        foreach (var (size, left) in ((Vector3, float)[])[(new(20, 60, 5), 0), (new(0.3f, 60, 0.3f), 0.67f)])
        {
            using var track = new Track();
            track.Yard.Build(Track.Start + new Vector3(0, 30, 120), size);
            track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start);
            track.Vehicle.Transform.Place(Track.Start + Vector3.UnitY * 30, Quaternion.Identity);
            ((AircraftVehicleParent)track.Vehicle.Model.VehicleParent!).TakeToTheAir();
            track.Yard.Hold("W", 4);
            output.WriteLine($"{size}: {track.Status.CurrentHealth} of {track.Status.MaxHealth}");
            Assert.True(track.Status.CurrentHealth <= track.Status.MaxHealth * left);
        }
    }

    [Fact]
    public void A_plane_that_only_catches_a_tower_with_its_wing_flies_on_no_more_and_at_full_speed_is_wrecked()
    {
        foreach (float kmh in (ReadOnlySpan<float>)[150, 270])
        {
            using var track = new Track();
            // The tower spans from 4 to 10 to the side of the flight path, so the fuselage passes
            // and only a wing meets it.
            track.Yard.Build(Track.Start + new Vector3(7, 50, 120), new(6, 100, 6));
            track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start);
            track.Vehicle.Transform.Place(Track.Start + Vector3.UnitY * 70, Quaternion.Identity);
            var plane = (AircraftVehicleParent)track.Vehicle.Model.VehicleParent!;
            // ForwardSpeed is in metres per second: 150 km/h gives about 41.7, 270 gives 75.
            plane.ForwardSpeed = kmh / 3.6f;
            plane.TakeToTheAir();
            track.Yard.Press("W");
            double crash = track.Until(() => !plane.IsFlying || !track.Status.IsAlive, 6);
            output.WriteLine($"{kmh} km/h: after {crash:0.0} s {track.Status.CurrentHealth:0} of {track.Status.MaxHealth}");
            if (kmh > 200) Assert.False(track.Status.IsAlive);
            else track.Until(() => track.Place.Y < 5, 8, () => Assert.False(plane.IsFlying));
        }
    }

    [Fact]
    public void A_helicopter_that_sinks_says_why_and_shows_no_keys_to_climb()
    {
        const float surface = 9;
        using var track = new Track();
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start + Vector3.UnitZ * 100);
        var notices = track.Yard.Find<Notification>();
        var climb = track.Yard.Find<IAirView>().GetViewObject()!.FindNamed(nameof(InputType.VerticalHelicopter))!;
        // The hint must be visible first, or its absence after the flood would prove nothing.
        Assert.True(climb.IsActiveInTree);
        track.Flood(surface, width: 200);
        track.Until(() => notices.Current == SituationType.EngineDrowned, 1);
        // One more frame lets the view react to the drowned engine before the hint is looked at.
        track.Yard.Frame();
        Assert.False(climb.IsActiveInTree);
        track.Until(() => notices.Current == SituationType.Drowning, 8);
    }

    [Fact]
    public void A_plane_that_dives_into_the_sea_is_broken_floats_until_he_is_out_and_sinks()
    {
        const float surface = 30;
        using var track = new Track();
        track.Flood(surface, width: 600);
        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start - Vector3.UnitX * 500);
        // He boards 500 m off to the side, and the plane is then set 25 m above the water, to be
        // dived in with W and C.
        track.Vehicle.Transform.Place(Track.Start + Vector3.UnitY * (surface + 25), Quaternion.Identity);
        var plane = (AircraftVehicleParent)track.Vehicle.Model.VehicleParent!;
        plane.TakeToTheAir();
        track.Yard.Press("W");
        track.Yard.Press("C");
        track.Until(() => !plane.IsFlying, 10);
        track.Yard.Run(4);
        output.WriteLine($"{track.Status.CurrentHealth} of {track.Status.MaxHealth}, {track.Place.Y - surface:0.0} m above the sea at {track.Kmh:0} km/h");
        // The plane must lose at least 30 percent of its health but not all of it, so that he can
        // still get out of a floating wreck.
        Assert.InRange(track.Status.CurrentHealth, 1, track.Status.MaxHealth * 0.7f);
        Assert.InRange(track.Place.Y - surface, -3, 1);
        Assert.InRange(track.Kmh, -15, 15);

        track.Yard.Hold("E", 0.1);
        track.Until(() => track.Yard.Actor == "SwimmingPlayerActor", 3);
        // It has filled further while he got out.
        track.Until(() => track.Place.Y < surface - 8, 17);
    }

    [Fact]
    public void Whoever_is_put_elsewhere_in_the_air_flies_on()
    {
        using var track = new Track();
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        track.Yard.Run(3);
        track.Yard.Hold("Space", 2);
        Put();
        Assert.InRange(track.Place.Y, 75, 105);

        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start);
        Put();
        Assert.InRange(track.Place.Y, 75, 85);
        // The plane stood still before it was moved and no key is held, so the flying speed has to
        // come with being put into the air.
        Assert.InRange(track.Kmh, 90, 200);

        void Put()
        {
            track.Do(() => track.Yard.Actors.GetCurrentActor().TeleportPlayer(Track.Start + Vector3.UnitY * 80, Quaternion.Identity, true));
            track.Yard.Run(3);
        }
    }

    [Fact]
    public void A_pilot_sees_what_lies_under_his_crosshair_past_his_plane()
    {
        using var track = new Track();
        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start);
        track.Do(() => track.Yard.Actors.GetCurrentActor().TeleportPlayer(Track.Start + Vector3.UnitY * 80, Quaternion.Identity, true));
        var half = track.Vehicle.Info.VehicleDimensions / 2;
        foreach (var (keys, down) in ((string, float)[])[("W", 0), ("W", 20), ("W+Space", 0)])
        {
            track.Yard.Look(0, -down, 0.2);
            track.Yard.Hold(keys, 1.5);
            var (eye, way) = track.Yard.Find<ICameraManager>().GetShootRay();
            // The machine's origin lies at its underside, so the box runs from 0 to the full
            // height instead of half below and half above.
            var hull = new Box(-half with { Y = 0 }, half with { Y = half.Y * 2 });
            var behind = ShotUtils.BoundsExitPoint(hull, track.Vehicle.Transform, eye, way, 100);
            output.WriteLine($"{keys}, {down} down: nose up by {track.NoseUp:0}, the hull is in the way for {Vector3.Distance(eye, behind):0.0} m");
            // The exit point equals the eye when the ray does not run through the hull, so
            // equality means a free view along the crosshair.
            Assert.Equal(eye, behind);
        }
    }

    /// <summary>Who only knows that W is the throttle must not end in the fence behind the runway.</summary>
    [Fact]
    public void The_plane_takes_off_by_itself_and_frees_itself_from_a_crash()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start);
        yard.Press("W");
        // Space is never pressed here. W alone must lift the plane to 8 m, and the bounds below
        // keep the run between 100 and 240 m.
        track.Until(() => track.Place.Y > 8, 12);
        float run = track.Place.Z - Track.Start.Z;
        yard.Run(6);
        yard.Press("W", false);
        output.WriteLine($"at 8 m after {run:0} m, then level at {track.Place.Y:0} m");
        Assert.InRange(run, 100, 240);
        Assert.InRange(track.Place.Y, 10, 40);

        var wall = Track.Start + Vector3.UnitX * 60;
        yard.Build(wall + new Vector3(0, 5, 8), new(30, 10, 2));
        track.Drive<AircraftPlayerActor>("Vehicle/Special/Plane", Track.Start - Vector3.UnitX * 60);
        // The plane is dropped almost on its back, rolled by 165 degrees, with the wall's face 7 m
        // ahead. Holding W must right it to within 15 degrees, and S must then take it more than 5
        // m away.
        track.Vehicle.Transform.Place(wall + Vector3.UnitY * 3, Rotations.Euler(0, 20, 165));
        yard.Hold("W", 8);
        Assert.InRange(track.Tilt, 0, 15);
        var from = track.Place;
        yard.Hold("S", 6);
        Assert.True(Vector3.Distance(from, track.Place) > 5);
    }
}
