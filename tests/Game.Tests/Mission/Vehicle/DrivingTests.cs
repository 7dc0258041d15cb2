/*
 * Puts a hero at the wheel on a test track, plays keys and measures how vehicle, camera and lights
 * respond. A test makes its own Track and disposes of it, so no state passes from one to the next.
 * The usual order is to build obstacles, call Drive, give a starting speed with Launch, and let
 * time pass with Run, Hold or Until. Callbacks passed to Run and Hold collect extremes such as the
 * lowest speed or the greatest tilt, which are then compared with a range. With yaw 0 the way
 * leads along +Z, and a positive heading points to the right.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>A new hero at the wheel, played by keys.</summary>
public sealed class DrivingTests(ITestOutputHelper output)
{
    /// <summary>
    /// Both frame rates must land in the same narrow ranges, which is how the test shows that
    /// acceleration, braking and the turn of the view do not depend on the length of a frame.
    /// </summary>
    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void The_saloon_speeds_up_brakes_and_reverses_and_the_view_turns_alike_at_any_frame_rate(int framesPerSecond)
    {
        using var track = new Track(framesPerSecond);
        var yard = track.Yard;
        track.Drive(Track.Saloon);
        var lights = ((CarPresenter)track.Vehicle.Presenter).Car.Lights!;
        yard.Press("W");
        // The second wait starts where the first ended, so the two are added to give the time from
        // standstill to 100.
        double toFifty = track.Until(() => track.Kmh >= 50, 5), toHundred = toFifty + track.Until(() => track.Kmh >= 100, 6);
        yard.Run(5);
        yard.Run(2, () => Assert.InRange(track.Kmh, 109, 111));
        Assert.False(lights.IsBraking);

        // It first coasts from its top speed of about 110 down to 100, so that the braking
        // distance is measured from the same speed at either frame rate.
        yard.Press("W", false);
        track.Until(() => track.Kmh <= 100, 5);
        float from = track.Place.Z;
        yard.Press("S");
        yard.Run(0.2);
        Assert.True(lights.IsBraking);
        track.Until(() => track.Kmh < 1, 5);
        float way = track.Place.Z - from;
        // S is still down: the key that has stopped the car now drives it backwards.
        track.Until(() => track.Kmh < -10, 2);
        yard.Press("S", false);
        yard.Run(5);

        float before = yard.Eye.Transform.Euler.Y;
        yard.Look(90, 0, 0.5);
        yard.Run(1);
        // The difference is taken as a turn between two angles, as a plain subtraction would go
        // wrong where the angle wraps round.
        float turned = Numbers.TurnBetween(before, yard.Eye.Transform.Euler.Y);
        output.WriteLine($"50 after {toFifty:0.00} s, 100 after {toHundred:0.00} s, stands after {way:0.0} m, view {turned:0.0}");
        Assert.InRange(toFifty, 2.4, 2.7);
        Assert.InRange(toHundred, 6, 6.6);
        Assert.InRange(way, 29, 32);
        Assert.Equal(90, turned, 0.5);
    }

    [Theory]
    [InlineData("Vehicle/Car/SedanA")]
    [InlineData(Track.Saloon)]
    [InlineData("Vehicle/Car/Taxi")]
    public void A_small_city_car_is_quick_from_one_crossing_to_the_next(string key)
    {
        using var track = new Track();
        track.Drive(key);
        track.Yard.Press("W");
        Assert.InRange(track.Until(() => track.Kmh >= 60, 5), 2.7, 3.2);
    }

    /// <summary>On the other side it would climb over the roof, which then fills the picture.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void Whoever_backs_along_a_house_sees_the_view_turn_round_on_the_open_side(int side)
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive(Track.Saloon);
        // The block is 2 m thick with its middle 3 m aside, so its face stands 2 m from the middle
        // of the car's way and leaves no room for the view on that side.
        yard.Build(Track.Start + new Vector3(side * 3, 6, 0), new(2, 12, 160));
        yard.Hold("W", 1);
        float nearest = float.MaxValue;
        // Measured on the flat: a view that swung over the roof would pass almost straight above
        // him and bring this distance close to 0, however high it was.
        yard.Hold("S", 5, () => nearest = MathF.Min(nearest, Vector3.Distance(yard.Eye.Transform.Position.Flat(), yard.Place.Flat())));
        Assert.True(nearest > 3, $"{nearest} m");
    }

    [Theory]
    [InlineData(Track.Saloon)]
    [InlineData("Vehicle/Car/Van")]
    [InlineData("Vehicle/Car/Ambulance")]
    public void The_road_is_in_sight_from_ten_metres_before_the_bonnet(string key)
    {
        using var track = new Track();
        track.Drive(key);
        track.Yard.Run(1);
        var (eye, size) = (track.Vehicle.Transform.ToLocal(track.Yard.Eye.Transform.Position), track.Status.Info.VehicleDimensions);
        // Fall per metre of the line of sight that just clears the front edge at full vehicle
        // height. Divided into that height it gives the hidden stretch before the nose. With the
        // eye 3 m up and 5 m behind the middle of a car 1.5 m high and 4 m long, that is 1.5 / 7,
        // which hides 7 m. An eye below roof height gives a negative value and fails.
        float slope = (eye.Y - size.Y) / (size.Z / 2 - eye.Z);
        Assert.InRange(size.Y / slope, 0, 10);
    }

    [Fact]
    public void A_trigger_brakes_as_hard_as_it_is_pulled_and_the_view_swings_behind_the_way()
    {
        using var track = new Track();
        track.Drive(Track.Saloon);
        track.Yard.Look(120, 25, 0.3);
        Assert.True(track.Yard.Eye.Transform.Forward.Y > 0.2f);
        // The spread runs the two pulls one after the other with the same car, 0.3 first. The
        // second run starts where the first has stopped, so each takes its own starting z.
        float[] ways = [.. ((float[])[0.3f, 1]).Select(pull =>
        {
            float from = track.Place.Z;
            track.Launch(100);
            track.Yard.World.Input.Set(Axis.PadLeftTrigger, pull);
            track.Until(() => track.Kmh < 1, 10);
            return track.Place.Z - from;
        })];
        output.WriteLine($"{ways[0]:0.0} m at 0.3, {ways[1]:0.0} m at 1");
        Assert.True(ways[0] > ways[1] * 1.25f);
        // The view was turned 120 degrees aside at the beginning. Above 0.95 it is within about 18
        // degrees of the way again, without another touch of the look control.
        Assert.True(track.Yard.Eye.Transform.Forward.Z > 0.95f);
    }

    /// <summary>
    /// The parked saloon faces him from 30 m ahead, so any light of its own would add to the
    /// counts. By day the brake gives two red glows and by night there are four. After 4 s in
    /// reverse the view looks back at the car's front, hence two white ones and no red.
    /// </summary>
    [Fact]
    public void Only_who_drives_shines_red_when_he_brakes_and_by_night_white_ahead_and_red_behind()
    {
        using var track = new Track();
        var (yard, depot) = (track.Yard, track.Depot);
        track.Park(Track.Saloon, Track.Start + new Vector3(0, 0, 30), yaw: 180);
        track.Drive(Track.Saloon);
        // He stands on the brake.
        Assert.Equal((0, 2), Seen(12));
        Assert.Equal((0, 4), Seen(23));
        yard.Hold("S", 4);
        Assert.Equal((2, 0), Seen(23));

        (int White, int Red) Seen(float hour)
        {
            yard.World.Picture.Hour = hour;
            yard.Run(0.1);
            // Finds the renderer also while it is switched off, which happens when nothing shines
            // and then counts as no glows. Just the first Count entries of the particle array are
            // in use. Green tells the colours apart: white has much of it, red little.
            var glows = depot.Object.FindBelow<ParticleRenderer>(withInactive: true)!;
            var shown = glows.IsEnabled ? glows.Particles.AsSpan(0, glows.Count).ToArray() : [];
            return (shown.Count(glow => glow.Colour.Y > 0.5f), shown.Count(glow => glow.Colour.Y < 0.5f));
        }
    }

    [Fact]
    public void The_view_looks_back_while_he_reverses_and_ahead_as_soon_as_he_steps_on_the_throttle()
    {
        using var track = new Track();
        var (yard, eye) = (track.Yard, track.Yard.Eye.Transform);
        track.Drive(Track.Saloon);
        yard.Hold("S", 4);
        Assert.True(eye.Forward.Z < -0.9f);
        yard.Press("W");
        // Within 0.7 s the view must look ahead, to about 37 degrees, and the run after it shows
        // that it does not swing back while the car still changes direction.
        yard.Run(0.7);
        output.WriteLine($"{track.Kmh:0} km/h, looks {eye.Forward.Z:0.00} ahead");
        Assert.True(eye.Forward.Z > 0.8f);
        yard.Run(3, () => Assert.True(eye.Forward.Z > 0.8f));
    }

    [Fact]
    public void The_faster_the_wider_and_lower_the_view_which_leans_a_little_into_bends()
    {
        using var track = new Track();
        var (yard, eye) = (track.Yard, track.Yard.Eye);
        track.Drive(Track.SportsBike);
        yard.Press("W");
        track.Until(() => track.Kmh > 90, 10);
        var slow = Look();
        track.Until(() => track.Kmh > 145, 15);
        yard.Run(0.5);
        var fast = Look();
        float lean = 0;
        // The right-hand vector of the view dips when it leans to the right, so its negated height
        // is the sine of the lean. Starting from 0, the maximum ignores a lean to the wrong side,
        // which then fails the lower bound of 0.5.
        yard.Hold("D", 0.8, () => lean = MathF.Max(lean, float.RadiansToDegrees(MathF.Asin(-eye.Transform.Right.Y))));
        yard.Run(2);
        float rest = float.RadiansToDegrees(MathF.Asin(-eye.Transform.Right.Y));
        output.WriteLine($"{slow} to {fast}, leans by {lean:0.0}, then {rest:0.00}");
        Assert.InRange(fast.Width - slow.Width, 8, 20);
        Assert.InRange(slow.Height - fast.Height, 0.15, 0.6);
        Assert.InRange(lean, 0.5, 2.1);
        Assert.InRange(rest, -0.2, 0.2);

        (float Width, float Height) Look() => (eye.FieldOfView, eye.Transform.Position.Y - track.Place.Y);
    }

    /// <summary>
    /// Takes the highest turning rate in either direction, in degrees a second, while the lock and
    /// the direction of travel are reversed. Under 60 it would hardly turn, over 150 it would spin.
    /// </summary>
    [Fact]
    public void Backing_with_full_lock_it_turns_and_does_not_spin()
    {
        using var track = new Track();
        track.Drive("Vehicle/Car/CoupeB");
        float most = 0;
        track.Yard.Hold("S+A", 1.5, Watch);
        track.Yard.Hold("W+D", 1, Watch);
        Assert.InRange(most, 60, 150);

        void Watch() => most = MathF.Max(most, float.RadiansToDegrees(MathF.Abs(track.Car.LocalAngularVel.Y)));
    }

    [Fact]
    public void The_hand_brake_leaves_marks_that_stay_for_ten_seconds_and_fade_in_one()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive(Track.Saloon);
        var marks = yard.World.Scenes.FindComponent<TireEffectsController>()!.Marks;
        yard.Press("W");
        track.Until(() => track.Kmh >= 65, 6);
        yard.Press("W", false);
        // Plain acceleration must leave nothing, so whatever is found later comes from the slide.
        Assert.Empty(marks);

        float slide = 0;
        yard.Hold("D+Space", 0.7, () => slide = MathF.Max(slide, track.Drift));
        yard.Run(2);
        Assert.InRange(slide, 15, 45);
        // Takes the mark with the most points, because the checks below read its fourth one.
        var mark = marks.MaxBy(each => each.Count)!;
        float darkness = mark.Points[3].Colour.W;
        Assert.All(mark.Points.ToArray(), point => Assert.InRange(point.Position.Y, 0, 0.06));
        // Runs up to 9.9 s after the end of the mark, whatever time has passed since. The next
        // steps reach 10.5 s, where half the darkness is left, and 11.1 s, where the mark is
        // switched off.
        yard.Run(mark.EndTime + 9.9 - yard.World.Clock.Now);
        Assert.Equal(darkness, mark.Points[3].Colour.W);
        yard.Run(0.6);
        Assert.Equal(darkness / 2, mark.Points[3].Colour.W, 0.03);
        yard.Run(0.6);
        Assert.False(mark.IsEnabled);
    }

    [Theory]
    [InlineData(Track.Saloon)]
    [InlineData(Track.SportsBike)]
    public void Left_on_a_slope_it_stays_where_it_is_and_falls_asleep(string key)
    {
        using var track = new Track();
        // The slab is 2 m thick and tilted by 15 degrees, so above its middle the surface lies 1 /
        // cos 15 = 1.035 m higher, at about 10.04 m. Placed at 10.3 m, the vehicle drops by a
        // hand's breadth and settles.
        track.Yard.Build(default, new(60, 2, 60)).Transform.Place(Track.Start + Vector3.UnitY * 9, Rotations.Euler(-15, 0, 0));
        track.Drive(key, Track.Start + Vector3.UnitY * 10.3f);
        track.Yard.Run(2);
        // Taken before he gets out, so that a jerk on leaving the seat counts towards the 5 mm as
        // well as any creeping during the 20 s.
        var from = track.Place;
        track.Yard.Hold("E", 0.1);
        track.Yard.Run(20);
        Assert.Equal(nameof(DefaultPlayerActor), track.Yard.Actor);
        Assert.InRange(Vector3.Distance(from, track.Place), 0, 0.005);
        Assert.True(track.Vehicle.Body.IsAsleep);
    }

    [Theory]
    [InlineData(Track.Saloon)]
    [InlineData("Vehicle/Car/Ambulance")]
    public void Stranded_on_its_belly_it_is_rocked_free(string key)
    {
        using var track = new Track();
        // The block reaches up to 0.8 m while the vehicle is set down at 0.7 m, so it rests on its
        // middle with the wheels in the air. The check for no grounded wheels makes sure of that
        // before the throttle is used.
        track.Yard.Build(Track.Start + Vector3.UnitY * 0.4f, new(1, 0.8f, 2));
        track.Drive(key, Track.Start + Vector3.UnitY * 0.7f);
        Assert.Equal(0, track.Car.GroundedWheels);
        track.Yard.Press("W");
        // The 8 s given to Until are the one condition set on getting free.
        output.WriteLine($"{track.Until(() => track.Kmh > 20, 8):0.0} s");
    }

    [Theory]
    [InlineData(Track.Saloon)]
    [InlineData("Vehicle/Car/Van")]
    public void A_heap_of_bodies_does_not_slow_it_down(string key)
    {
        using var track = new Track(50);
        track.Drive(key);
        track.Do(() =>
        {
            var people = track.Yard.Find<INPCManager>();
            for (int i = 0; i < 12; i++)
            {
                // Scatters the twelve over five tracks without chance: the remainder runs through
                // 1, 3, 0, 2, 4, so x goes -0.35, 0.35, -0.7, 0, 0.7 and round again. Each lies
                // 0.35 m behind the one before, from 14 to 17.85 m.
                var place = Track.Start + new Vector3((i * 7 + 6) % 5 * 0.35f - 0.7f, 0, 14 + i * 0.35f);
                people.DropNPCToRagdoll(people.SpawnSmartNPC("NPC/SimpleMan1", place, Rotations.Yaw(i * 57)), OrderExecute.Now, Vector3.Zero, -1);
            }
        });
        // Gives the bodies time to fall, so that the car meets a heap and not people who still
        // stand.
        track.Yard.Run(0.7);
        track.Launch(57);
        track.Yard.Hold("W", 1.5, () => Assert.InRange(track.Kmh, 54, 80));
    }

    [Fact]
    public void It_slides_past_a_trunk_that_it_only_grazes()
    {
        using var track = new Track();
        // The trunk covers x from 0.61 to 0.99 m, which is the outer part of the car's front. No
        // key is held, so the speed that is left comes from the launch alone.
        track.Yard.Build(Track.Start + new Vector3(0.8f, 1.5f, 10), new(0.38f, 3, 0.38f));
        track.Drive(Track.Saloon);
        track.Launch(60);
        track.Yard.Run(1.5, () => Assert.InRange(track.Kmh, 25, 65));
    }

    /// <summary>
    /// The house's face stands that many metres to the right of the way. At 3.2 m, with the trunk
    /// 0.7 m to the left, it narrows the side on which the car would pass; at 9 m there is plenty
    /// of room.
    /// </summary>
    [Theory]
    [InlineData(0.35f, "W", 9)]
    [InlineData(-0.35f, "W", 9)]
    [InlineData(-0.7f, "W", 3.2f)]
    [InlineData(0, "W+D", 9)]
    [InlineData(0, "W+A", 9)]
    public void Stopped_by_a_trunk_it_gets_past_it_on_the_throttle(float aside, string keys, float house)
    {
        using var track = new Track();
        var trunk = track.Yard.Build(Track.Start + new Vector3(aside, 1.5f, 10), new(0.38f, 3, 0.38f));
        trunk.Layer = track.Yard.World.Layers[MissionLayers.Thin];
        track.Yard.Build(Track.Start + new Vector3(house + 0.5f, 3, 10), new(1, 6, 40));
        track.Drive(Track.Saloon);
        track.Launch(70);
        // Long enough at 70 km/h to cover the 10 m to the trunk. The place is noted after that, so
        // the 4 m count from where the car was stopped.
        track.Yard.Hold("W", 0.8);
        var before = track.Place;
        track.Yard.Press(keys);
        double seconds = track.Until(() => Vector3.Distance(track.Place, before) > 4, 3);
        output.WriteLine($"{aside} {keys}: stood {before.Z - Track.Start.Z:0.0} m on, free after {seconds:0.0} s, heads for {track.Heading:0}");
    }

    [Theory]
    [InlineData(Track.Saloon)]
    [InlineData("Vehicle/Car/Van")]
    public void It_grazes_a_wall_and_drives_on_along_it(string key)
    {
        using var track = new Track();
        const float angle = -28;
        track.Yard.Build(default, new(1, 6, 60)).Transform.Place(Track.Start + new Vector3(-11, 0, 34), Rotations.Yaw(angle));
        track.Drive(key);
        track.Launch(60);
        float least = 60;
        // Uses the length of the velocity and not the speed along the nose, so sideways sliding on
        // the wall is not mistaken for a loss.
        track.Yard.Hold("W", 2.5, () => least = MathF.Min(least, track.Vehicle.Body.Velocity.Length() * 3.6f));
        output.WriteLine($"{least:0} km/h, heads for {track.Heading:0}");
        Assert.InRange(least, 45, 58);
        // It has to end up parallel to the wall within 6 degrees, that is heading between -34 and
        // -22.
        Assert.InRange(track.Heading, angle - 6, angle + 6);
    }

    [Fact]
    public void Nobody_sits_on_a_motorbike_that_stands_with_its_front_wheel_up_a_wall()
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 2, 2.6f), new(10, 4, 1));
        track.Yard.Build(Track.Start + new Vector3(0, 0.55f, 1.8f), new(10, 1.1f, 0.6f));
        track.Drive(Track.SportsBike, Track.Start - Vector3.UnitZ * 6);
        // He mounts 6 m away, then the bike is set upright: -0.95 rad about X lifts the nose by
        // some 54 degrees, with a ledge under its front and the wall behind the ledge.
        track.Do(() => track.Vehicle.Transform.Place(Track.Start + new Vector3(0, 0.6f, 1.1f), Quaternion.CreateFromAxisAngle(Vector3.UnitX, -0.95f)));
        track.Yard.Press("W");
        track.UntilActor<RagdollPlayerActor>(3);
    }

    /// <summary>He would have to back out of every corner that he takes too wide.</summary>
    [Fact]
    public void Steered_away_it_comes_off_a_wall_that_it_has_struck_steeply()
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(6, 3, 0), new(2, 6, 60));
        // The wall's face is 5 m to the right, and a yaw of 70 leads into it just 20 degrees off
        // the square.
        track.Drive(Track.Saloon, yaw: 70);
        track.Launch(30);
        track.Yard.Hold("W", 0.4);
        track.Yard.Press("W+A");
        // Both must hold at the same moment: a heading below 25 degrees without speed would be
        // turning on the spot, and speed at a steep heading would be another push into the wall.
        output.WriteLine($"{track.Until(() => track.Kmh > 15 && track.Heading < 25, 2.5):0.0} s");
    }

    [Theory]
    [InlineData(Track.Saloon, 30)]
    [InlineData(Track.Saloon, 70)]
    [InlineData("Vehicle/Car/Van", 50)]
    public void A_wall_throws_back_what_drives_into_it_also_while_the_throttle_is_held(string key, float speed)
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 3, 20), new(30, 6, 1));
        track.Drive(key);
        track.Launch(speed);
        float farthest = track.Place.Z, back = 0;
        track.Yard.Hold("W", 3, () =>
        {
            farthest = MathF.Max(farthest, track.Place.Z);
            // Compares with the farthest point so far, so this is the longest way back. At least
            // 0.25 m shows that held throttle does not swallow the rebound, and 2 m caps it.
            back = MathF.Max(back, farthest - track.Place.Z);
        });
        output.WriteLine($"{back:0.00} m back, heads for {track.Heading:0}");
        Assert.InRange(back, 0.25f, 2);
    }

    /// <param name="angle">Degrees between the wall and its way.</param>
    [Theory]
    [InlineData(50, 90)]
    [InlineData(65, 60)]
    [InlineData(80, 60)]
    public void A_plain_wall_struck_at_a_slant_neither_speeds_it_up_nor_throws_it_far(float angle, float kmh)
    {
        using var track = new Track();
        var middle = Track.Start + new Vector3(0, 3, 15);
        // Unturned, the wall would run along the car's way, so its yaw is also the angle at which
        // it is struck.
        track.Yard.BuildHouse(middle, new(1, 6, 60), angle);
        track.Drive(Track.Saloon);
        track.Launch(kmh);
        float nearest = float.MaxValue, back = 0, fastest = 0;
        track.Yard.Run(2, () =>
        {
            // Distance from the middle plane of the wall along its normal, so sliding along it
            // does not count as being thrown back. The nearest value is updated first, which keeps
            // the difference from falling below 0.
            float away = MathF.Abs(Vector3.Dot(track.Place - middle, Vector3.Transform(Vector3.UnitX, Rotations.Yaw(angle))));
            nearest = MathF.Min(nearest, away);
            back = MathF.Max(back, away - nearest);
            fastest = MathF.Max(fastest, track.Vehicle.Body.Velocity.Length() * 3.6f);
        });
        output.WriteLine($"{back:0.00} m back, at most {fastest:0} km/h, heads for {track.Heading:0}");
        Assert.InRange(back, 0, 1.5f);
        // No throttle is given, so a speed above that of the launch could come from nowhere but
        // the collision.
        Assert.InRange(fastest, 0, kmh);
    }

    /// <param name="edge">How far the corner stands to the right of the middle of his way.</param>
    /// <param name="turn">By how many degrees its house is turned to the right.</param>
    [Theory]
    [InlineData(0.4f, 0, 92)]
    [InlineData(0.4f, -15, 50)]
    [InlineData(0.1f, 15, 50)]
    public void A_corner_that_it_strikes_beside_its_middle_throws_it_aside_and_lets_it_past(float edge, float turn, float kmh)
    {
        using var track = new Track();
        var corner = Track.Start + new Vector3(edge, 0, 20);
        // Shifts the middle of the house by half its length and width, turned along with it, so
        // that its near left corner falls exactly on the chosen point.
        track.Yard.BuildHouse(corner + Vector3.Transform(new(10, 4, 10), Rotations.Yaw(turn)), new(20, 8, 20), turn);
        track.Drive(Track.Saloon);
        track.Launch(kmh);
        track.Until(() => track.Place.Z > corner.Z, 3);
        output.WriteLine($"{track.Kmh:0} km/h, heads for {track.Heading:0}");
        // It must lose speed but not stop: from 92 km/h between 18.4 and 73.6 may be left. The
        // negative heading says that it was thrown to the left, away from the house.
        Assert.InRange(track.Vehicle.Body.Velocity.Length() * 3.6f, kmh * 0.2f, kmh * 0.8f);
        Assert.InRange(track.Heading, -50, -3);
    }

    /// <summary>It would strike the corner again and again.</summary>
    [Fact]
    public void A_corner_past_which_a_parked_car_does_not_let_it_stops_it_for_good()
    {
        using var track = new Track();
        var corner = Track.Start + new Vector3(0.4f, 0, 20);
        track.Yard.BuildHouse(corner + new Vector3(10, 4, 10), new(20, 8, 20), 0);
        // Stands to the left of the corner and 2 m before it, just where the car would be thrown
        // in order to get past.
        track.Do(() => _ = new VehicleContainer(track.Depot, track.Make("Vehicle/Car/Taxi", corner + new Vector3(-2.35f, 0, -2)), SimpleCarPresenter.Template));
        track.Drive(Track.Saloon);
        track.Launch(92);
        track.Until(() => track.Kmh < 0, 2);
        float fastest = 0;
        // Kmh is negative on the way back, so starting from 0 this sees nothing but a renewed run
        // at the corner.
        track.Yard.Run(1, () => fastest = MathF.Max(fastest, track.Kmh));
        output.WriteLine($"{fastest:0} km/h again");
        Assert.InRange(fastest, 0, 10);
    }

    [Fact]
    public void Stopped_by_a_task_beside_a_corner_it_stays_where_it_is()
    {
        using var track = new Track();
        track.Yard.BuildHouse(Track.Start + new Vector3(10.4f, 4, 30), new(20, 8, 20), 0);
        track.Drive(Track.Saloon);
        track.Launch(50);
        // The corner lies 0.4 m to the right and 20 m on, so at 17.2 m the nose is close before
        // it. Stopped there by ResetVelocity, the car must not get the sideways push of a real
        // impact.
        track.Until(() => track.Place.Z > Track.Start.Z + 17.2f, 3);
        track.Do(track.Yard.Find<CarPlayerActor>().ResetVelocity);
        track.Yard.Run(1);
        Assert.InRange(track.Place.X - Track.Start.X, -0.1f, 0.1f);
    }

    [Fact]
    public void No_corner_throws_it_over_the_edge_of_a_quay()
    {
        using var track = new Track();
        // The quay is 3 m high and reaches from 1 m left of the way to 19 m right of it. The house
        // corner stands 0.2 m to the right, so being thrown aside to the left leads towards the
        // drop, and the height at the end shows whether it fell.
        track.Yard.Build(Track.Start + new Vector3(9, 1.5f, 10), new(20, 3, 60));
        track.Yard.BuildHouse(Track.Start + new Vector3(10.2f, 7, 30), new(20, 8, 20), 0);
        track.Drive(Track.Saloon, Track.Start + Vector3.UnitY * 3);
        track.Launch(60);
        track.Yard.Run(3);
        Assert.InRange(track.Place.Y, 2.9f, 3.3f);
    }

    [Theory]
    [InlineData(-0.4f)]
    [InlineData(0.4f)]
    public void Before_a_house_a_column_turns_its_nose_to_the_street(float aside)
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(aside, 2, 4), new(0.6f, 4, 0.6f));
        // The house fills the left side from 3 m on, so the free side is the right. A positive
        // heading is expected even when the column stands to the right of the middle.
        track.Yard.Build(Track.Start + new Vector3(-3.5f, 2, 4), new(1, 4, 30));
        track.Drive("Vehicle/Car/CoupeA");
        track.Yard.Hold("W", 3);
        Assert.InRange(track.Heading, 8, 100);
    }

    [Theory]
    [InlineData(0.14f, 1, 2.2f)]
    [InlineData(0.02f, 0, 0.3f)]
    public void A_kerb_jolts_the_picture_for_a_moment_and_costs_neither_way_nor_speed(float height, float least, float most)
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, height / 2, 27), new(20, height, 40));
        track.Drive(Track.Saloon);
        track.Launch(40);
        float view = track.Yard.Eye.FieldOfView, jolt = 0;
        // The left operand is read before the assignment inside the brackets, so this is how much
        // the field of view narrowed since the last call. A slow change stays small; the jolt of
        // the kerb stands out.
        track.Yard.Hold("W", 1.5, () => jolt = MathF.Max(jolt, view - (view = track.Yard.Eye.FieldOfView)));
        output.WriteLine($"{jolt:0.00} degrees, {track.Kmh:0} km/h, heads for {track.Heading:0.0}");
        Assert.InRange(jolt, least, most);
        Assert.InRange(track.Heading, -1, 1);
        Assert.InRange(track.Kmh, 38, 70);
    }

    [Fact]
    public void A_bicycle_neither_turns_a_saloon_nor_wears_it_down()
    {
        using var track = new Track();
        track.Park(Track.Bicycle, Track.Start + new Vector3(0.7f, 0, 10), 90);
        track.Drive(Track.Saloon);
        track.Launch(55);
        track.Yard.Hold("W", 1.5);
        // The bicycle stands 0.7 m off the middle, where a heavy obstacle would turn the car; one
        // degree and 3 points of health are allowed.
        Assert.InRange(track.Heading, -1, 1);
        Assert.InRange(track.Status.CurrentHealth, track.Status.MaxHealth - 3, track.Status.MaxHealth);
    }

    [Fact]
    public void A_cyclist_pushes_a_parked_motorbike_out_of_his_way()
    {
        using var track = new Track();
        track.Drive(Track.Bicycle);
        // Noted before the motorbike is parked, so that the bicycle itself can be looked up again
        // and measured at the end.
        int own = track.Status.VehicleID;
        track.Park(Track.SportsBike, Track.Start + Vector3.UnitZ * 2.3f);
        track.Yard.Hold("W", 5);
        Assert.InRange(track.Depot.Find(own)!.Transform.Position.Z - Track.Start.Z, 2, 40);
    }

    /// <summary>
    /// The last value is the side on which it has to end: 1 for +X, -1 for -X, 0 for neither. The
    /// second case shows that steering outweighs the offset: it starts 0.7 m to the right and still
    /// has to leave to the left.
    /// </summary>
    [Theory]
    [InlineData("W+D", 0, true, 1)]
    [InlineData("W+A", 0.7f, true, -1)]
    [InlineData("W", 0.7f, false, 1)]
    [InlineData("W", 0, false, 0)]
    [InlineData("S+D", 0, true, -1)]
    public void Held_up_by_a_car_it_slips_off_to_the_side_to_which_it_is_steered_or_hangs_out(string keys, float aside, bool isInTraffic, int side)
    {
        using var track = new Track();
        var place = Track.Start + Vector3.UnitZ * 9;
        track.Yard.Put(place.X - 6, 0.05f, place.Z - 4);
        // In traffic it stays on its lane as if it were a wall, and parked it can be pushed.
        if (isInTraffic) track.Do(() => _ = new VehicleContainer(track.Depot, track.Make("Vehicle/Car/Taxi", place), SimpleCarPresenter.Template));
        else track.Park("Vehicle/Car/Taxi", place);
        track.Drive(Track.Saloon, Track.Start + Vector3.UnitX * aside, keys[0] == 'S' ? 180 : 0);
        // Drives straight with the first key for 1.3 s until the taxi holds it up, and steers
        // after that. For S the car is turned round, so that its tail meets the taxi.
        track.Yard.Press(keys[..1]);
        track.Yard.Run(1.3);
        track.Yard.Press(keys);
        track.Yard.Run(2.4);
        float way = track.Place.X - Track.Start.X - aside;
        // Less than half a metre counts as no side at all: a drift of -0.3 m gives 0, one of -0.8
        // m gives -1.
        Assert.Equal(side, MathF.Abs(way) < 0.5f ? 0 : MathF.Sign(way));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void A_row_of_hedges_slows_it_but_does_not_hold_it(float kmh)
    {
        using var track = new Track();
        track.Drive(Track.Saloon);
        // From a standstill the row is close before the nose, so there is no run-up; otherwise it
        // is 9 m off. Three hedges 3.6 m apart leave no way round in the middle.
        var row = track.Place + Vector3.UnitZ * (kmh == 0 ? 3.2f : 9);
        track.Do(() => track.Yard.Find<PDOManager>().Take([.. Enumerable.Range(-1, 3).Select(i
            => new PDOPlace(new("Prop/Hedge"), Matrix4x4.CreateTranslation(row + Vector3.UnitX * (i * 3.6f)), new((_, _) => { }, 0)))]));
        track.Yard.Run(0.3);
        track.Launch(kmh);
        track.Yard.Hold("W", 3);
        Assert.InRange(track.Kmh, 25, 83);
    }

    /// <summary>He could not see where he drives.</summary>
    [Fact]
    public void Along_a_wall_that_it_scrapes_the_view_turns_to_where_it_is_driven()
    {
        using var track = new Track();
        track.Drive(Track.Saloon);
        track.Yard.Look(40, 0, 0.2);
        track.Yard.Press("W");
        // Setting the speed back to 10 km/h again and again while W is held imitates a car that a
        // wall keeps slow, without needing the wall.
        track.Yard.Run(2.5, () => track.Launch(10));
        Assert.InRange(Vectors.Angle(track.Yard.Eye.Transform.Forward.Flat(), track.Vehicle.Transform.Forward.Flat()), 0, 8);
    }

    [Fact]
    public void Wedged_between_a_wall_and_a_tree_it_turns_out_the_way_it_is_steered()
    {
        using var track = new Track();
        // The wall's face is 2.45 m ahead and the tree begins 2.35 m behind, which leaves 4.8 m
        // for the car. It has to get 3 m away within 8 s without any reversing by the player.
        track.Yard.Build(Track.Start + new Vector3(0, 1, 2.95f), new(20, 2, 1));
        track.Yard.Build(Track.Start + new Vector3(-0.5f, 1, -2.55f), new(0.4f, 2, 0.4f));
        track.Drive(Track.Saloon, yaw: 12);
        track.Yard.Press("W+D");
        output.WriteLine($"{track.Until(() => Vector3.Distance(track.Place, Track.Start) > 3, 8):0.0} s");
    }

    [Fact]
    public void With_only_its_nose_to_a_wall_it_does_not_turn_on_the_spot()
    {
        using var track = new Track();
        // The wall's face is 2.7 m ahead and nothing stands behind. The help that turns a wedged
        // car must not set in here, since it can simply back out.
        track.Yard.Build(Track.Start + new Vector3(0, 1, 3.2f), new(20, 2, 1));
        track.Drive(Track.Saloon);
        track.Yard.Hold("W", 1);
        track.Yard.Hold("W+D", 4);
        output.WriteLine($"turned by {track.Heading:0.0}");
        Assert.InRange(track.Heading, -3, 3);
    }

    [Fact]
    public void Boxed_in_by_tubs_it_hops_out_only_after_both_ways_were_tried()
    {
        using var track = new Track();
        // Tubs 0.6 m high stand before and behind, with their faces 2.45 m from the start.
        foreach (int side in (int[])[-1, 1]) track.Yard.Build(Track.Start + new Vector3(0, 0.3f, side * 2.95f), new(4, 0.6f, 1));
        track.Drive(Track.Saloon);
        float highest = 0;
        // Five seconds in a single direction must not lift it by more than 0.1 m; the hop is kept
        // for when backing has been tried as well.
        track.Yard.Hold("W", 5, () => highest = MathF.Max(highest, track.Place.Y));
        Assert.InRange(highest, 0, 0.1);
        // Goes back and forth in turns of 2 s, beginning with S, and stops as soon as it is 3 m
        // away.
        for (int i = 0; i < 4 && Vector3.Distance(track.Place, Track.Start) < 3; i++) track.Yard.Hold(i % 2 == 0 ? "S" : "W", 2);
        Assert.InRange(Vector3.Distance(track.Place, Track.Start), 3, 100);
    }

    [Fact]
    public void Caught_between_a_wall_and_a_post_it_gets_through_the_post_which_then_stands_firm_again()
    {
        using var track = new Track();
        track.Yard.Build(Track.Start + new Vector3(0, 4, 3.2f), new(20, 8, 1));
        var post = track.Yard.Build(Track.Start + new Vector3(0, 4, -2.55f), new(2, 8, 0.4f));
        post.Layer = track.Yard.World.Layers[MissionLayers.Thin];
        track.Drive(Track.Saloon);
        // The changes of direction show that it is caught on both sides; the long S after them is
        // the one that has to lead through the post.
        foreach (string way in (string[])["W", "S", "W"]) track.Yard.Hold(way, 2);
        track.Yard.Hold("S", 5);
        Assert.InRange(track.Place.Z, -1300, Track.Start.Z - 5);
        // Now it drives at the post from the far side. Had the post stayed passable, the car would
        // come back beyond 4 m behind the start.
        track.Yard.Hold("W", 5);
        Assert.InRange(track.Place.Z, -1300, Track.Start.Z - 4);
    }

    [Theory]
    [InlineData(0.9f, -3.2f, 20)]
    [InlineData(-1.2f, -2.6f, 40)]
    public void A_wheel_that_a_crash_has_left_on_somebody_elses_boot_comes_down(float aside, float along, float turn)
    {
        using var track = new Track();
        track.Drive(Track.Saloon);
        // Both cars are placed in one step, so the pose after the crash is complete before time
        // runs on.
        track.Do(() =>
        {
            track.Depot.Park(track.Make("Vehicle/Car/Offroad", Track.Start + new Vector3(aside, 0.5f, along), turn));
            track.Vehicle.Transform.Place(track.Place, Rotations.Euler(-25, turn, 0));
        });
        track.Yard.Run(3);
        output.WriteLine($"Tilted by {track.Tilt:0}");
        Assert.InRange(track.Tilt, 0, 2);
    }

    /// <summary>It stood on top of the coupe, or was thrown on its roof.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(3.5f)]
    public void An_ambulance_that_is_deep_in_a_coupe_comes_out_aside_and_does_not_climb_it(float ahead)
    {
        using var track = new Track();
        track.Drive("Vehicle/Car/CoupeA");
        track.Park("Vehicle/Car/Ambulance", Track.Start + new Vector3(-0.9f, 0.05f, ahead));
        float most = 0;
        // Keeps the worst tilt of the 4 s, because a car that climbs the other and drops off again
        // would look fine at the end.
        track.Yard.Run(4, () => most = MathF.Max(most, track.Tilt));
        output.WriteLine($"{most:0} degrees");
        Assert.InRange(most, 0, 15);
        Assert.InRange(track.Tilt, 0, 2);
    }

    [Fact]
    public void A_motorbike_lifts_its_wheel_keeps_his_hands_on_the_grips_and_throws_him_off_at_a_wall()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive(Track.SportsBike);
        yard.Hold("W+Ctrl", 2);
        output.WriteLine($"wheelie {track.NoseUp:0.0}");
        Assert.InRange(track.NoseUp, 25, 33);
        yard.Hold("W", 1);
        yard.Hold("W+D", 1);
        var grips = track.Vehicle.DriverSeat.HumanoidIKFollowTargets!;
        // Checked straight after a bend, when the bike leans and the hands have the most to
        // follow; 13 cm are allowed.
        Assert.InRange(Vector3.Distance(yard.Body.GetBone(HumanBone.LeftHand).Transform.Position, grips.LeftHand!.Position), 0, 0.13);
        Assert.InRange(Vector3.Distance(yard.Body.GetBone(HumanBone.RightHand).Transform.Position, grips.RightHand!.Position), 0, 0.13);

        foreach (var (key, kmh, isThrown) in ((string, int, bool)[])[(Track.SportsBike, 25, false), (Track.SportsBike, 50, true),
            (Track.Bicycle, 30, true)])
        {
            // Uses the speed as an offset to the right as well, which puts the three walls, each 4
            // m wide, at 25, 50 and 30 m.
            var start = Track.Start + Vector3.UnitX * kmh;
            yard.Build(start + new Vector3(0, 2, 5), new(4, 4, 1));
            track.Drive(key, start);
            track.Launch(kmh);
            yard.Run(1);
            Assert.Equal(isThrown ? nameof(RagdollPlayerActor) : nameof(CarPlayerActor), yard.Actor);
            // After each change of vehicle one holder may be left, so the one from the round
            // before has to be gone.
            Assert.Equal(1, track.Holders);
        }
    }

    [Fact]
    public void A_motorbike_that_grazes_a_car_rides_on_along_it()
    {
        using var track = new Track();
        track.Drive(Track.SportsBike);
        track.Park("Vehicle/Car/CoupeA", Track.Start + new Vector3(1.15f, 0, 9), -10);
        track.Launch(40);
        float widest = 0;
        track.Yard.Hold("W", 1.5, () => widest = MathF.Max(widest, MathF.Abs(track.Heading)));
        output.WriteLine($"turned by {widest:0.0}, then {track.Heading:0.0}");
        Assert.Equal(nameof(CarPlayerActor), track.Yard.Actor);
        Assert.InRange(track.Heading, -20, 20);
    }

    [Fact]
    public void After_a_knock_the_view_is_behind_a_slow_car_within_half_a_second_of_throttle()
    {
        using var track = new Track();
        track.Drive(Track.Saloon);
        track.Yard.Hold("W", 1);
        var car = track.Vehicle.Transform;
        // Turns the car under the camera as a crash would, by 70 degrees about its own upright
        // axis, without moving it.
        track.Do(() => car.Place(car.Position, car.Rotation * Rotations.Yaw(70)));
        track.Yard.Hold("W", 0.5);
        var look = Vector3.Transform(Vector3.UnitZ, track.Yard.Find<ICameraManager>().GetGameCameraRotation());
        Assert.InRange(Vectors.SignedAngle(car.Forward.Flat(), look.Flat(), Vector3.UnitY), -10, 10);
    }

    /// <param name="from">Where the car comes from, in degrees to the right of where the rider looks.</param>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 90)]
    [InlineData(0, 180)]
    [InlineData(50, 90)]
    [InlineData(50, -90)]
    [InlineData(20, 180)]
    public void Whoever_is_rammed_on_a_motorbike_flies_on_and_away_from_what_rammed_him(float kmh, float from)
    {
        using var track = new Track();
        track.Drive(Track.SportsBike);
        // Kept here because Park makes the car the track's vehicle: below, bike is the ridden one
        // and track.Vehicle the one that rams it.
        var bike = track.Vehicle;
        var (metres, side) = (kmh / 3.6f, Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(from)));
        // The car starts 8 m off on its side, shifted by the way the bike covers in 0.3 s so that
        // they meet. At 50 km/h that is 13.9 * 0.3 = 4.2 m.
        track.Park("Vehicle/Car/CoupeA", Track.Start + side * 8 + Vector3.UnitZ * (metres * 0.3f), from + 180);
        track.Yard.Frame();
        bike.Body.Velocity = Vector3.UnitZ * metres;
        // From behind, the bike's own speed is added, or the car would close in too slowly; this
        // way it always comes up at 20 m/s.
        track.Vehicle.Body.Velocity = -side * 20 + (from == 180 ? Vector3.UnitZ * metres : default);
        track.UntilActor<RagdollPlayerActor>(1);
        var start = track.Yard.Place;
        track.Yard.Run(0.3);
        var way = (track.Yard.Place - start) / 0.3f;
        output.WriteLine($"{way:0.0}");
        Assert.InRange(Vector3.Dot(way, -side), 12, 24);
        // Struck from the side he must keep his speed ahead in part: at 50 km/h between about 5.9
        // and 15.9 m/s.
        if (MathF.Abs(from) == 90) Assert.InRange(way.Z, metres * 0.5f - 1, metres + 2);
    }

    [Fact]
    public void A_bicycle_is_pedalled_coasts_with_a_still_crank_and_hops()
    {
        using var track = new Track();
        track.Drive(Track.Bicycle);
        track.Yard.Hold("W", 8);
        Assert.InRange(track.Kmh, 32, 36);
        // More than two full turns of the crank in 8 s of pedalling.
        Assert.True(track.Car.Pedals!.Degrees > 720);
        track.Yard.Run(0.1);
        float crank = track.Car.Pedals.Degrees, height = 0;
        track.Yard.Hold("Space", 1.5, () => height = MathF.Max(height, track.Place.Y));
        Assert.InRange(height, 0.5, 1.5);
        // Compared exactly: with W released the crank may not move at all, not even during the
        // hop.
        Assert.Equal(crank, track.Car.Pedals.Degrees);
        Assert.InRange(track.Kmh, 22, 36);
    }

    /// <summary>
    /// The same obstacle once as a bed 0.2 m high and once as a wall of 4 m. Its middle is 20 m on,
    /// so beyond 23 m the car has crossed it, and the limit of 35 degrees of tilt holds for both.
    /// </summary>
    [Theory]
    [InlineData(0.2f, true)]
    [InlineData(4, false)]
    public void A_car_rolls_over_a_flower_bed_and_stays_on_its_wheels_before_a_wall(float height, bool getsOver)
    {
        using var track = new Track();
        track.Drive(Track.Saloon);
        track.Yard.Build(Track.Start + new Vector3(0.6f, height / 2, 20), new(4, height, 1.5f));
        track.Launch(35);
        float tilt = 0;
        track.Yard.Hold("W", 3, () => tilt = MathF.Max(tilt, track.Tilt));
        output.WriteLine($"{track.Place.Z - Track.Start.Z:0} m, tilted by {tilt:0}");
        Assert.Equal(getsOver, track.Place.Z - Track.Start.Z > 23);
        Assert.InRange(tilt, 0, 35);
    }
}
