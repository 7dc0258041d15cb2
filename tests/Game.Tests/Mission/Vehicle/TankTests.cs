/*
 * Plays the tank through key presses, view turns and mouse clicks in a simulated yard with a
 * runway beside it. A test builds a Track, puts up houses or parked cars with Build and Park,
 * seats the hero with Drive, then lets time pass with Run or Until and checks place, heading,
 * speed or health. Until fails when its time runs out, so some tests need no assertion of their
 * own. Track.Vehicle, Place, Heading and Kmh follow the vehicle made last, so a test must drive
 * the tank last or keep the tank and the statuses of cars in locals. At yaw 0 a vehicle faces +Z,
 * and a growing heading turns it towards +X.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Models;
using Halyard.Game.Mission.Vehicle.Turrets;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>The hero in a tank, played by keys.</summary>
public sealed class TankTests(ITestOutputHelper output)
{
    private const string Tank = "Vehicle/Special/Tank", Strider = "Vehicle/Special/Mech";

    [Fact]
    public void It_speeds_up_stops_and_turns_within_a_street()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<TankPlayerActor>(Tank);
        yard.Press("W");
        // Until counts from its own call, so the time to 49 km/h is the sum of both waits.
        double half = track.Until(() => track.Kmh > 25, 10), most = half + track.Until(() => track.Kmh > 49, 20);
        yard.Run(5);
        float top = track.Kmh;
        yard.Press("W", false);
        var from = track.Place;
        track.Until(() => track.Kmh < 1, 15);
        float way = Vector3.Distance(from, track.Place);
        from = track.Place;
        yard.Press("D");
        double turn = track.Until(() => track.Heading > 90, 12);
        yard.Press("D", false);
        yard.Run(2);
        // The tank began facing +Z and has turned towards +X, so its shift along X tells how much
        // room to the side the turn took.
        float width = track.Place.X - from.X;
        yard.Press("S");
        yard.Run(4);
        output.WriteLine($"25 after {half:0.0} s, 49 after {most:0.0} s, then {top:0.0}; runs out in {way:0.0} m; "
            + $"90 degrees in {turn:0.0} s and {width:0.0} m; back at {track.Kmh:0}");
        Assert.InRange(most, 4, 8);
        Assert.InRange(top, 50, 52);
        Assert.InRange(way, 10, 28);
        Assert.InRange(turn, 1, 3.5);
        Assert.InRange(width, 1, 9);
        // Kmh is the speed along the nose, so driving backwards gives a negative number.
        Assert.InRange(track.Kmh, -26, -15);
    }

    [Fact]
    public void Its_tower_follows_the_view_while_the_hull_turns_and_one_shell_wrecks_a_saloon()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<TankPlayerActor>(Tank);
        var tank = track.Vehicle;
        var muzzle = tank.Model.Turrets.GetFireTransforms(TurretSlot.MainGun)[0];
        // The view goes a quarter turn to the right while the hull stays, so only the tower can
        // close the gap that Missing measures.
        yard.Look(90, 0, 0.3);
        yard.Run(1.2);
        Assert.InRange(Missing(), 0, 3);
        yard.Press("D");
        yard.Run(1);
        // The hull has had a second to start turning. From here the gap is checked while it turns,
        // with 6 degrees allowed instead of 3 because the tower must keep making up for the hull.
        yard.Run(2, () => Assert.InRange(Missing(), 0, 6));
        var belts = TracksVisualiser.SpeedOf(track.Car);
        Assert.InRange(belts.X - belts.Y, 1, 3);
        yard.Press("D", false);

        // Looks far down, then far up, to reach the ends of the barrel's travel. For -120 the
        // barrel must lie between -6 and -4 degrees; for 160 anything from 20 to 61 will do.
        foreach (var (look, barrel) in new[] { (-120f, -5f), (160, 60) })
        {
            yard.Look(0, look, 0.5);
            yard.Run(1.5);
            Assert.InRange(Up(muzzle), look < 0 ? barrel - 1 : 20, barrel + 1);
        }
        yard.Look(0, -200, 0.5);

        track.Do(yard.Actors.ResetActorToDefault);
        track.Drive<TankPlayerActor>(Tank, Track.Start + Vector3.UnitX * 60);
        // Drive has made a second tank, so the local must be fetched again, and before Park below
        // makes the saloon the latest vehicle.
        tank = track.Vehicle;
        track.Park(Track.Saloon, Track.Start + new Vector3(60, 0, 30), 90);
        var saloon = track.Status;
        yard.Run(1);
        track.AimAt(saloon.LastWorldPosition + Vector3.UnitY * 0.7f);
        yard.Run(1);
        yard.Hold("MouseLeft", 0.1);
        float nose = 0;
        // The recoil is brief, so the highest pitch during the run is kept; the value at the end
        // could miss it.
        yard.Run(2, () => nose = MathF.Max(nose, float.RadiansToDegrees(MathF.Asin(tank.Transform.Forward.Y))));
        output.WriteLine($"the shot lifts its nose by {nose:0.0} degrees");
        Assert.False(saloon.IsAlive);
        Assert.InRange(nose, 0.5, 6);

        // Both directions are laid flat first, so the height of the barrel or of the view doesn't
        // count, only the angle between them seen from above.
        float Missing() => Vectors.Angle(muzzle.Forward.Flat(), yard.Eye.Transform.Forward.Flat());
    }

    /// <summary>
    /// The view swings round within 0.1 s and the button is up again 0.1 s later, long before the
    /// tower can have come round by 170 degrees. The shot must still follow within 3 s, and with
    /// the barrel no more than 12 degrees beside the view.
    /// </summary>
    [Theory]
    [InlineData(45)]
    [InlineData(170)]
    public void A_shell_for_which_he_clicks_at_once_waits_until_the_tower_has_come_round(float turn)
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<TankPlayerActor>(Tank);
        yard.Run(1);
        var muzzle = track.Vehicle.Model.Turrets.GetFireTransforms(TurretSlot.MainGun)[0];
        var gun = yard.Find<IPlayerWeaponManager>().GetEquippedWeaponControl(ShotSlot.Shoot)!;
        yard.Look(turn, 0, 0.1);
        yard.Press("MouseLeft");
        yard.Run(0.1);
        yard.Press("MouseLeft", false);
        // At 50 frames a second a frame takes 0.02 s, so a limit of 0.05 s catches the shot within
        // a few frames, before the tower can turn much further and spoil the angle measured next.
        double time = track.Until(() => gun.TimeSinceLastShot() < 0.05f, 3);
        float aside = Vectors.Angle(muzzle.Forward.Flat(), yard.Eye.Transform.Forward.Flat());
        output.WriteLine($"fired after {time:0.0} s, {aside:0} degrees beside the view");
        Assert.InRange(aside, 0, 12);
    }

    /// <summary>Between two houses, wherever one looks.</summary>
    [Theory, InlineData(Tank, 7), InlineData(Tank, 12), InlineData(Strider, 9), InlineData(Strider, 14)]
    public void Its_tower_and_the_pavement_opposite_are_in_the_picture_in_a_narrow_street(string key, float width)
    {
        using var track = new Track();
        var yard = track.Yard;
        // Each house is 4 m wide and its centre lies 2 m behind its front, so the fronts are
        // exactly the given width apart: for 7 m the centres are at 5.5 m and the fronts at 3.5 m
        // to either side.
        foreach (int side in (int[])[-1, 1]) yard.Build(Track.Start + new Vector3(side * (width / 2 + 2), 6, 0), new(4, 12, 60));
        // Drive checks the name of the actor that the hero ends up in, so the strider needs its
        // own type.
        if (key == Tank) track.Drive<TankPlayerActor>(key);
        else track.Drive<RoamingPlayerActor>(key);
        var vehicle = track.Vehicle;
        // Collects the bad views instead of stopping at the first, so that a failure names them
        // all.
        var missing = new List<string>();
        for (int turn = 0; turn < 180; turn += 45)
        {
            yard.Run(1.5);
            var ahead = yard.Eye.Transform.Forward.Flat().Unit();
            // The distance to the house front along the view. In a 7 m street it is 3.5 m looking
            // straight across and about 4.9 m at 45 degrees. The floor of 0.2 keeps it finite
            // along the street, where it gives 17.5 m.
            float toWall = width / 2 / MathF.Max(MathF.Abs(ahead.X), 0.2f);
            var tower = yard.Eye.ToView(vehicle.Transform.Position + Vector3.UnitY * vehicle.Info.VehicleDimensions.Y);
            var opposite = yard.Eye.ToView(vehicle.Transform.Position + ahead * toWall);
            output.WriteLine($"{turn} degrees: the tower at {tower:0.00}, the pavement at {opposite:0.00}");
            if (tower is not { X: > 0.1f and < 0.9f, Y: > 0.18f and < 0.8f, Z: > 1 } || opposite.Y is < 0.18f or > 0.8f)
                missing.Add($"{turn}: {tower:0.00} {opposite:0.00}");
            yard.Look(45, 0, 0.3);
        }
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    /// <summary>Its barrel goes down by few degrees, and not even level where it stands nose up.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(4)]
    [InlineData(12)]
    public void Its_shell_hits_the_car_under_the_crosshair_however_near(float gap)
    {
        using var track = new Track();
        var yard = track.Yard;
        // This block reaches from 1.9 to 2.9 m ahead and 0.7 m up. The tank is set down from 1 m
        // above the ground, so its front comes to rest on it and the nose points up.
        yard.Build(Track.Start + new Vector3(0, 0.3f, 2.4f), new(4, 0.8f, 1));
        track.Drive<TankPlayerActor>(Tank, Track.Start + Vector3.UnitY);
        var tank = track.Vehicle;
        track.Park(Track.Saloon, Track.Start + Vector3.UnitZ * (4 + gap), 90);
        var saloon = track.Status;
        yard.Run(1);
        track.AimAt(saloon.LastWorldPosition + Vector3.UnitY * 0.7f);
        yard.Run(1);
        output.WriteLine($"the barrel points up by {Up(tank.Model.Turrets.GetFireTransforms(TurretSlot.MainGun)[0]):0.0} degrees");
        yard.Hold("MouseLeft", 0.1);
        yard.Run(2);
        Assert.False(saloon.IsAlive);
    }

    [Fact]
    public void Its_shell_bursts_before_the_wall_through_which_the_barrel_pokes()
    {
        using var track = new Track();
        var yard = track.Yard;
        // The wall stands from 3.3 to 3.5 m ahead, nearer than the muzzle reaches. One car is
        // beside the tank, on its side of the wall, and the other behind the wall in the line of
        // fire: the first must be hurt by the burst, the second not at all.
        yard.Build(Track.Start + new Vector3(0, 3, 3.4f), new(40, 6, 0.2f));
        track.Drive<TankPlayerActor>(Tank);
        track.Park(Track.Saloon, Track.Start + new Vector3(3.5f, 0, 0));
        var before = track.Status;
        track.Park(Track.Saloon, Track.Start + Vector3.UnitZ * 7, 90);
        var behind = track.Status;
        yard.Run(1);
        var whole = (before.CurrentHealth, behind.CurrentHealth);
        yard.Hold("MouseLeft", 0.1);
        yard.Run(1);
        output.WriteLine($"cars before and behind it: {whole} to {(before.CurrentHealth, behind.CurrentHealth)}");
        Assert.True(before.CurrentHealth < whole.Item1);
        Assert.Equal(whole.Item2, behind.CurrentHealth);
    }

    /// <summary>
    /// The wall's face is 9 m ahead. In the first case the tank meets it nearly head on and the
    /// keys steer it to the right; in the second it comes at 40 degrees with W alone, so the wall
    /// itself has to turn it. Both must end up running along it towards +X.
    /// </summary>
    [Theory]
    [InlineData(0, "W+D")]
    [InlineData(40, "W")]
    public void A_wall_does_not_hold_it(float yaw, string keys)
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 2, 10), new(90, 6, 2));
        track.Drive<TankPlayerActor>(Tank, yaw: yaw);
        track.Yard.Run(1);
        foreach (string key in keys.Split('+')) track.Yard.Press(key);
        output.WriteLine($"along it after {track.Until(() => track.Heading > 80, 8):0.0} s");
        track.Yard.Run(2);
        Assert.True(track.Place.X > Track.Start.X + 5);
    }

    [Theory]
    [InlineData(0.8f)]
    [InlineData(1.6f)]
    public void The_corner_of_a_house_knocks_it_aside_but_not_off_its_course(float edge)
    {
        using var track = new Track();
        // The house is 10 m wide, so its side lies at the given edge, 0.8 or 1.6 m right of the
        // tank's middle line, and its near corner is 15 m ahead. The tank therefore clips it with
        // its right side.
        track.Yard.Build(Track.Start + new Vector3(edge + 5, 2, 25), new(10, 6, 20));
        track.Drive<TankPlayerActor>(Tank, yaw: 0);
        track.Yard.Press("W");
        float knocked = 0;
        // The largest swing is only written out. What counts is that the heading is back within 5
        // degrees at the end, well past the corner.
        track.Yard.Run(7, () => knocked = MathF.Max(knocked, MathF.Abs(track.Heading)));
        output.WriteLine($"knocked by {knocked:0} degrees, then {track.Heading:0} off, {track.Place.Z - Track.Start.Z:0} m on");
        Assert.InRange(track.Heading, -5, 5);
        Assert.True(track.Place.Z > Track.Start.Z + 30);
    }

    /// <summary>Its nose lies at the wall, and one side at the porch.</summary>
    [Theory]
    [InlineData(-5, -3.8f)]
    [InlineData(-10, -4.6f)]
    public void It_finds_out_from_beside_a_porch(float yaw, float porch)
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 2, 10), new(90, 6, 2));
        track.Yard.Build(Track.Start + new Vector3(porch, 2, 8), new(3, 6, 2));
        track.Drive<TankPlayerActor>(Tank, yaw: yaw);
        track.Yard.Run(1);
        track.Yard.Press("W");
        // The wall's face is 9 m ahead, so pushing straight on can't take the tank 12 m away; it
        // has to slide free of the porch and along the wall. Until fails if that takes over 12 s.
        output.WriteLine($"out after {track.Until(() => Vector3.Distance(track.Place, Track.Start) > 12, 12):0.0} s");
    }

    /// <summary>The lane is as wide as it is long, and its corners need more to turn there.</summary>
    [Theory]
    [InlineData(6.5f, 2, "W")]
    [InlineData(6.4f, 8, "W+A")]
    [InlineData(6.5f, -6, "S")]
    public void It_gets_out_from_across_a_lane_between_houses(float width, float yaw, string keys)
    {
        using var track = new Track();
        // The lane runs along X here, with house fronts at half the width to either side: 3.25 m
        // for a width of 6.5. The tank stands across it.
        foreach (int side in new[] { -1, 1 }) track.Yard.Build(Track.Start + new Vector3(0, 3, side * (width / 2 + 1)), new(60, 6, 2));
        track.Drive<TankPlayerActor>(Tank, yaw: yaw);
        track.Yard.Press(keys);
        // Waits for a turn that is well under way, at over 0.85 radians a second, so that the push
        // below meets the tank when its corners are close to the houses.
        track.Until(() => MathF.Abs(track.Vehicle.Body.AngularVelocity.Y) > 0.85f, 12);
        track.Yard.Press(keys, areDown: false);
        // A blow halfway round doesn't drive it through a house.
        track.Vehicle.Body.Velocity = new(0, 0, 8);
        track.Yard.Run(1);
        Assert.InRange(track.Place.Z - Track.Start.Z, -1, 1);
        track.Yard.Press(keys);
        output.WriteLine($"out after {track.Until(() => MathF.Abs(track.Place.X - Track.Start.X) > 8, 12):0.0} s");
        Assert.InRange(track.Place.Z - Track.Start.Z, -width / 2, width / 2);
    }

    /// <summary>Police cars and burnt wrecks stand across a lane that is hardly wider than it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void It_gets_through_a_jam_of_cars_and_wrecks_between_houses(int first)
    {
        using var track = new Track();
        foreach (int side in new[] { -1, 1 }) track.Yard.Build(Track.Start + new Vector3(side * 4, 3, 20), new(2, 6, 60));
        // Six cars stand 3 m apart, from 7 to 22 m ahead, and every third is burnt. With first at
        // 0 those are the ones at 10 and 19 m; the other two cases shift them, so each place is
        // once a wreck.
        for (int i = 0; i < 6; i++) Block(track, Track.Start + Vector3.UnitZ * (7 + 3 * i), (i + first) % 3 == 1);
        track.Drive<TankPlayerActor>(Tank);
        track.Yard.Press("W");
        output.WriteLine($"through after {track.Until(() => track.Place.Z > Track.Start.Z + 26, 9):0.0} s");
    }

    [Fact]
    public void It_presses_flat_a_wreck_that_a_house_keeps_before_it()
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 2, 9), new(90, 6, 2));
        Block(track, Track.Start + Vector3.UnitZ * 6, isBurnt: true);
        // Drive makes the tank the latest vehicle, so the wreck's id must be kept now to look it
        // up afterwards.
        int wreck = track.Status.VehicleID;
        track.Yard.Run(3);
        track.Drive<TankPlayerActor>(Tank, Track.Start - Vector3.UnitZ);
        track.Yard.Press("W");
        output.WriteLine($"flat after {track.Until(() => track.Depot.Find(wreck)!.Status.IsCrushed, 4):0.0} s");
    }

    [Fact]
    public void In_water_up_to_its_engine_the_hero_is_told_to_get_out()
    {
        using var track = new Track();
        // The lake's near edge lies 50 m beyond Start, so the tank has to stand further on to be
        // in the water.
        track.Drive<TankPlayerActor>(Tank, Track.Start + Vector3.UnitZ * 100);
        track.Flood(2, 200);
        track.Yard.Run(0.5);
        var notices = track.Yard.Find<Notification>();
        Assert.Equal(SituationType.EngineDrowned, notices.Current);
        track.Yard.Hold("E", 0.3);
        track.Yard.Run(3);
        Assert.NotEqual(SituationType.EngineDrowned, notices.Current);
    }

    [Fact]
    public void The_option_how_tanks_drive_counts_at_once_after_a_pause()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<TankPlayerActor>(Tank);
        // Turns the view but not the hull. As long as W means forward for the hull, the heading
        // stays at 0; once the option makes it mean forward for the view, the same key brings the
        // tank round to about 90.
        yard.Look(90, 0, 0.3);
        yard.Hold("W", 3);
        Assert.InRange(track.Heading, -2, 2);
        yard.Hold("Escape", 0.05);
        yard.Run(0.5);
        yard.Find<IPreferenceManager>().SaveValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, true);
        yard.Hold("Escape", 0.05);
        yard.Run(0.5);
        yard.Hold("W", 4);
        Assert.InRange(track.Heading, 80, 100);
    }

    /// <summary>Puts a car across its way.</summary>
    private static void Block(Track track, Vector3 place, bool isBurnt)
    {
        track.Park(Track.Police, place, 90);
        int id = track.Status.VehicleID;
        var blast = VehicleUtils.PlainHit(id, -1, 5000, DamageType.Bullet, place, Vector3.UnitY);
        // The hit must run inside the world, hence Do. A car that isn't to burn is only parked.
        if (isBurnt) track.Do(() => track.Depot.Dialer.Dial<IHitReceiverManager>(id).Hit(blast));
    }

    private static float Up(Transform muzzle) => float.RadiansToDegrees(MathF.Asin(muzzle.Forward.Y));
}
