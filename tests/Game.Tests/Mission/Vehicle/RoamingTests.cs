/*
 * Drives a mech and a ball by key presses and checks their speed, jumps, collisions, camera, and
 * how the hero gets in and out. Each test makes its own Track, sets up walls or parked vehicles
 * where it needs them, and has Drive put the hero at the controls. Press leaves a key down until
 * it is called with false, while Hold gives it for a set time. Distances are laid out from
 * Track.Start, with +Z as the way ahead. The track's Vehicle, Status and Place follow the vehicle
 * last parked or driven, so a test that needs an earlier one must keep its status first.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>The hero in a mech and in a ball, played by keys.</summary>
public sealed class RoamingTests(ITestOutputHelper output)
{
    private const string Mech = "Vehicle/Special/Mech", Ball = "Vehicle/Special/Ball";

    /// <summary>
    /// The bounds are km/h: the lower one must be reached within 10 s, and a second later the speed
    /// must still lie between both.
    /// </summary>
    [Theory]
    [InlineData(Mech, 54, 57)]
    [InlineData(Ball, 95, 103)]
    public void It_goes_to_where_he_looks_and_to_either_side_of_it(string key, float least, float most)
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<RoamingPlayerActor>(key);
        // W stays down through the turn of the view below, so the vehicle has to bend its way
        // while it is moving.
        yard.Press("W");
        double time = track.Until(() => Speed() > least, 10);
        yard.Run(1);
        output.WriteLine($"{least} km/h after {time:0.0} s, then {Speed():0.0}");
        Assert.InRange(Speed(), least, most);
        Assert.InRange(Way(), -2, 2);
        Assert.InRange(((CarStatus)track.Status).CarSoundController!.RpmPercentage, 0.8f, 1);
        yard.Look(90, 0, 0.3);
        yard.Run(3.5);
        Assert.InRange(Way(), 84, 96);
        yard.Press("W", false);
        // The ways follow from the view at 90: left is 90 - 90 = 0, right is 90 + 90 = 180, and
        // back is 90 + 180 = 270, which is -90 as a signed angle.
        foreach (var (stick, way) in new[] { ("A", 0f), ("D", 180), ("S", -90) })
        {
            yard.Hold(stick, key == Ball ? 5 : 3);
            output.WriteLine($"{stick}: {Way():0}");
            // Way jumps from 180 to -180, so a plain difference would fail for D: -178 is 2
            // degrees off, not 358.
            Assert.InRange(MathF.Abs(Numbers.TurnBetween(way, Way())), 0, 12);
            Assert.InRange(track.Tilt, 0, 0.1);
        }

        float Speed() => track.Vehicle.Body.Velocity.Flat().Length() * 3.6f;
        // Degrees about the vertical from +Z, with +X at 90. It is taken from the velocity, so it
        // tells where the vehicle moves and not where it faces.
        float Way() => Vectors.SignedAngle(Vector3.UnitZ, track.Vehicle.Body.Velocity.Flat(), Vector3.UnitY);
    }

    [Fact]
    public void A_ball_swings_onto_its_tread_after_a_sharp_turn()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<RoamingPlayerActor>(Ball);
        var shell = track.Vehicle.Transform.Object.FindNamed("Shell")!.Transform;
        yard.Press("W");
        yard.Run(2);
        yard.Look(90, 0, 0.3);
        // The view now faces +X, so the turn counts as done once the velocity is within 30 degrees
        // of it. The hubs get half a second more before their tilt is sampled.
        double turned = track.Until(() => Vectors.Angle(track.Vehicle.Body.Velocity.Flat(), Vector3.UnitX) < 30, 3);
        yard.Run(0.5);
        float most = 0;
        // The shell's right axis makes 90 degrees with the vertical when the hubs are level, so
        // the difference is the tilt to either side: 97 gives 7.
        yard.Run(1, () => most = MathF.Max(most, MathF.Abs(90 - Vectors.Angle(shell.Right, Vector3.UnitY))));
        output.WriteLine($"Its way has turned after {turned:0.0} s; the hubs then tilt by {most:0} degrees.");
        Assert.InRange(most, 0, 10);
    }

    [Theory]
    [InlineData(Mech, 11)]
    [InlineData(Ball, 3.5f)]
    public void It_jumps_from_the_ground_only_and_nobody_leaves_a_mech_in_the_air(string key, float metres)
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<RoamingPlayerActor>(key);
        // The vehicle settles first, since both the height of the jump and the landing are
        // measured from this ground.
        yard.Run(1);
        float ground = track.Place.Y, height = 0;
        yard.Hold("Space", 0.1);
        yard.Run(0.3);
        // This second press falls in the air and must add nothing; a further jump would lift the
        // height out of its tolerance of 1 m.
        yard.Hold("Space", 0.1);
        // The mech is still in the air, so this press must not let him out. The check of the actor
        // after the landing depends on it.
        if (key == Mech) yard.Hold("E", 0.1);
        yard.Run(4, () => height = MathF.Max(height, track.Place.Y - ground));
        output.WriteLine($"{height:0.0} m high");
        Assert.Equal(metres, height, 1f);
        Assert.InRange(track.Place.Y - ground, -0.05, 0.05);
        Assert.Equal(nameof(RoamingPlayerActor), yard.Actor);
        // The same key works once it stands, which shows that the earlier press failed because of
        // the air beneath.
        yard.Hold("E", 0.3);
        track.UntilActor<DefaultPlayerActor>(4);
    }

    [Fact]
    public void A_mech_that_lands_shakes_the_car_beside_it_and_neither_itself_nor_its_driver()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Park(Track.Saloon, Track.Start + Vector3.UnitX * 4);
        // Taken before Drive, after which track.Status belongs to the mech.
        var (car, whole) = (track.Status, track.Status.CurrentHealth);
        track.Drive<RoamingPlayerActor>(Mech);
        float own = track.Status.CurrentHealth, health = yard.Player.GetPlayerHP();
        yard.Run(0.5);
        // Standing beside the car must cost it nothing, so that the later loss can be put down to
        // the landing.
        Assert.Equal(whole, car.CurrentHealth);
        yard.Hold("Space", 0.1);
        yard.Run(4);
        Assert.InRange(whole - car.CurrentHealth, 5, 100);
        Assert.Equal((own, health), (track.Status.CurrentHealth, yard.Player.GetPlayerHP()));
    }

    [Theory]
    [InlineData(0, 12)]
    [InlineData(1, 16)]
    [InlineData(-1.8f, 14)]
    public void A_mech_that_comes_down_on_a_car_squashes_it_unhurt(float aside, float ahead)
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Park(Track.Saloon, Track.Start + new Vector3(aside, 0, ahead));
        var car = track.Status;
        track.Drive<RoamingPlayerActor>(Mech);
        float whole = track.Status.CurrentHealth;
        yard.Press("W");
        track.Until(() => track.Place.Z > Track.Start.Z + 1, 3);
        // Only the upward speed is replaced. The mech keeps its walking speed, which carries it
        // forward onto the car while W stays down.
        track.Vehicle.Body.Velocity = track.Vehicle.Body.Velocity.WithY(8);
        yard.Run(0.9);
        yard.Press("W", false);
        yard.Run(1.5);
        Assert.True(car is { IsAlive: false, IsCrushed: true }, $"{car.CurrentHealth}");
        // Unhurt allows for a loss of up to 5 here, whereas the car must be both dead and crushed.
        Assert.InRange(track.Status.CurrentHealth, whole - 5, whole);
    }

    /// <summary>It walks along a house front, out of which a gable stands by a metre.</summary>
    [Theory, InlineData(-1), InlineData(1)]
    public void A_mech_steps_round_a_corner_that_stops_one_side_of_it(int side)
    {
        using var track = new Track();
        var yard = track.Yard;
        // The wall is 2 m thick, so its near face is 1.3 m from the mech's line. The gable's face
        // is at 0.3 m and covers the stretch from 6 to 14 m ahead.
        yard.Build(Track.Start + new Vector3(side * 2.3f, 5, 0), new(2, 10, 40));
        yard.Build(Track.Start + new Vector3(side * 1.3f, 5, 10), new(2, 10, 8));
        track.Drive<RoamingPlayerActor>(Mech);
        yard.Hold("W", 5);
        float turned = Numbers.TurnBetween(0, yard.Eye.Transform.Euler.Y);
        output.WriteLine($"{track.Place - Track.Start}, the view turned by {turned:0}");
        // The gable ends at 14 m, so 15 means that the mech has come past the whole of it.
        Assert.True(track.Place.Z > Track.Start.Z + 15);
        Assert.InRange(turned, -20, 20);
    }

    [Theory, InlineData(0.5f), InlineData(0.7f), InlineData(0.9f)]
    public void A_mech_steps_over_a_wall_that_does_not_reach_its_knees(float height)
    {
        using var track = new Track();
        var yard = track.Yard;
        // Raising the centre by half the height stands the wall on the ground. It is 0.4 m thick
        // at 6 m, so the 8 m awaited below lie behind it.
        yard.Build(Track.Start + new Vector3(0, height / 2, 6), new(20, height, 0.4f));
        track.Drive<RoamingPlayerActor>(Mech);
        yard.Press("W");
        output.WriteLine($"behind it after {track.Until(() => track.Place.Z > Track.Start.Z + 8, 3):0.0} s");
    }

    [Fact]
    public void One_sees_past_a_mech_who_stands_before_it()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<RoamingPlayerActor>(Mech);
        yard.Run(2);
        foreach (float metres in new[] { 8, 16 })
        {
            // A point 1.2 m above the ground, straight ahead of the mech, stands for the chest of
            // someone before it.
            var (eye, chest) = (yard.Eye.Transform.Position, track.Place + track.Vehicle.Transform.Forward * metres + Vector3.UnitY * 1.2f);
            var way = chest - eye;
            // The ray ends at the chest, so only what lies between it and the eye can be hit, and
            // that must not be the mech itself.
            Assert.NotSame(track.Vehicle.Body, yard.World.Physics.Ray(eye, way.Unit(), way.Length(), LayerMask.Everything).Body);
        }
    }

    [Theory]
    [InlineData(Mech, "Vehicle/Special/Tank")]
    [InlineData(Ball, "Vehicle/Car/Van")]
    public void It_knocks_aside_what_it_has_pushed_against_a_house(string key, string obstacle)
    {
        using var track = new Track();
        var yard = track.Yard;
        yard.Build(Track.Start + new Vector3(0, 5, 14), new(60, 10, 2));
        // The house front is at 13 m and the obstacle stands crosswise at 9 m, half a metre off
        // the line. To get to 10 m, the vehicle has to move it out of the way.
        track.Park(obstacle, Track.Start + new Vector3(0.5f, 0, 9), yaw: 90);
        track.Drive<RoamingPlayerActor>(key);
        yard.Run(4);
        yard.Press("W");
        output.WriteLine($"at the house after {track.Until(() => track.Place.Z > Track.Start.Z + 10, 8):0.0} s");
    }

    [Fact]
    public void Whoever_stands_beside_the_way_of_a_mech_stumbles_unhurt()
    {
        using var track = new Track();
        var yard = track.Yard;
        yard.Put(Track.Start.X + 1.5f, 0.05f, Track.Start.Z + 10);
        yard.World.Commands.Run("spawn NPC/Tourist1 3");
        yard.Run(0.2);
        NPCContainer tourist = null!;
        // Keeps the last person the registry yields; the variable stays null if there is none.
        foreach (var person in yard.Find<NPCRegistry>()) tourist = person;
        track.Drive<RoamingPlayerActor>(Mech);
        yard.Press("W");
        track.Until(() => tourist.CurrentState == NPCState.Ragdoll, 3);
        output.WriteLine($"he lies {tourist.GetInstancePosition() - track.Place} off");
        // Being knocked into a ragdoll must not cost him any health.
        Assert.Equal(tourist.Status.MaxHP, tourist.Status.CurrentHP);
    }

    /// <summary>One wall is 2 m from its middle, and the other 8.</summary>
    [Theory, InlineData(-1), InlineData(1)]
    public void In_a_lane_the_camera_leaves_the_near_wall_room_and_still_looks_past_a_mech(int side)
    {
        using var track = new Track();
        var yard = track.Yard;
        yard.Build(Track.Start + new Vector3(side * 3, 6, 0), new(2, 12, 60));
        yard.Build(Track.Start + new Vector3(side * -9, 6, 0), new(2, 12, 60));
        track.Drive<RoamingPlayerActor>(Mech);
        yard.Run(2);
        // Multiplying by -side makes the offset positive when the camera moves away from the near
        // wall, whichever side that is on.
        float aside = (yard.Eye.Transform.Position.X - track.Place.X) * -side;
        output.WriteLine($"{aside:0.0} m toward the middle");
        Assert.InRange(aside, 1.5, 5);
    }

    /// <summary>Walls on three sides block the only door.</summary>
    [Theory]
    [InlineData(Mech)]
    [InlineData(Ball)]
    public void In_a_niche_he_climbs_in_from_behind(string key)
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Park(key, Track.Start);
        // The walls are 0.4 m thick, so their inner faces stand 0.35 - 0.2 = 0.15 m off the
        // vehicle's sides. Assert.Single also makes sure that the measured vehicle is the only
        // one.
        float side = Assert.Single(track.Depot.Shown.ToArray()).Info.VehicleDimensions.X / 2 + 0.35f;
        foreach (float x in new[] { -side, side }) yard.Build(Track.Start + new Vector3(x, 2, 0), new(0.4f, 4, 4));
        yard.Build(Track.Start + new Vector3(0, 2, side), new(4, 4, 0.4f));
        // The side walls reach 2 m back from the start, so at 2.6 m he stands just outside the
        // open end.
        yard.Put(Track.Start.X, 0.05f, Track.Start.Z - 2.6f);
        yard.Hold("E", 0.05);
        track.UntilActor<RoamingPlayerActor>(4);
    }

    [Fact]
    public void A_mech_stays_in_the_picture_with_a_wall_behind_it()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<RoamingPlayerActor>(Mech);
        yard.Run(2);
        // The wall goes up only after the camera has settled, so the camera has to give way. Its
        // near face is 4.25 m behind the mech.
        yard.Build(track.Place - track.Vehicle.Transform.Forward * 4.5f + Vector3.UnitY * 6, new(30, 12, 0.5f));
        yard.Run(1);
        var eye = yard.Eye.Transform;
        // Lifting the mech's place to the height of the eye makes this a level vector, so length
        // and angle leave the height of the camera out.
        var way = track.Place.WithY(eye.Position.Y) - eye.Position;
        output.WriteLine($"{way.Length():0.0} m off");
        Assert.InRange(way.Length(), 1, 5);
        Assert.InRange(Vectors.SignedAngle(eye.Forward.Flat(), way, Vector3.UnitY), -30, 30);
    }

    /// <summary>A kerb and a few stairs, then a slope on which it is left alone.</summary>
    [Theory]
    [InlineData(Mech)]
    [InlineData(Ball)]
    public void It_takes_steps_and_stays_where_it_is_left(string key)
    {
        using var track = new Track();
        var yard = track.Yard;
        // Each slab is 0.15 m high and starts 2 m beyond the one below: at 20, 22, 24 and 26 m.
        // All end at 40 m, and the topmost surface is at 0.6 m, which the lower bound of 0.58 asks
        // for.
        for (int i = 0; i < 4; i++) yard.Build(Track.Start + new Vector3(0, 0.075f + 0.15f * i, 30 + i * 1), new(10, 0.15f, 20 - i * 2));
        var slope = yard.Build(Track.Start + new Vector3(60, 0, 0), new(20, 0.5f, 40));
        // A slope of 8 degrees along Z, 60 m aside of the stairs so that the two trials do not
        // meet.
        slope.Transform.Rotation = Rotations.Euler(-8, 0, 0);
        track.Drive<RoamingPlayerActor>(key);
        float high = 0;
        yard.Press("W");
        yard.Run(5, () => high = MathF.Max(high, track.Place.Y));
        yard.Press("W", false);
        Assert.InRange(high, 0.58f, 1.6f);
        Assert.True(track.Place.Z > Track.Start.Z + 35);

        track.Drive<RoamingPlayerActor>(key, Track.Start + new Vector3(60, 0.4f, 0));
        yard.Hold("E", 0.3);
        track.UntilActor<DefaultPlayerActor>(5);
        // He has left it by now. It gets a second to come to rest before its place is noted, and
        // then may creep no more than 0.1 m in 5 s.
        yard.Run(1);
        var left = track.Place;
        yard.Run(5);
        Assert.InRange(Vector3.Distance(left, track.Place), 0, 0.1);
    }
}
