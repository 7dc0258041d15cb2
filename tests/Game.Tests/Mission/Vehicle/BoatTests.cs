/*
 * Checks how a speedboat floats, rights itself, drives, collides and sounds on a flooded track.
 * Most tests begin with SwimAboard, which parks the boat and has the hero climb in from the water,
 * then hold keys through the yard and sample the boat's place, tilt and speed while time runs. The
 * test framework builds a new instance for each case, so the constructor floods a fresh track and
 * Dispose releases it. Measured values go to the output before most range checks, which helps when
 * a bound has to be retuned.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Moves.Swimming;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>A lake on the runway, and the hero in a boat on it, played by keys.</summary>
public sealed class BoatTests : IDisposable
{
    private const string Speedboat = "Vehicle/Special/Speedboat";
    private const float Surface = 4;

    /// <summary>
    /// Lies at water level, so a Y offset from it reads directly as height above or below the
    /// surface.
    /// </summary>
    private static readonly Vector3 Middle = new(770, Surface, -1000);

    private readonly ITestOutputHelper output;
    private readonly Track track = new();

    public BoatTests(ITestOutputHelper output)
    {
        this.output = output;
        track.Flood(Surface, width: 400);
    }

    /// <summary>
    /// Looked up on each use, so it follows the vehicle the track holds at that moment, also after
    /// a second boat is brought in.
    /// </summary>
    private ShipVehicleParent Ship => (ShipVehicleParent)track.Vehicle.Model.VehicleParent!;

    public void Dispose() => track.Dispose();

    [Fact]
    public void At_rest_it_rides_the_waves()
    {
        track.Yard.Put(850, 0.1f, Middle.Z);
        track.Park(Speedboat, Middle);
        track.Yard.Run(3);
        // With the boat's origin this far under the surface the rise is zero: at Y 3.6 it gives
        // 3.6 + 0.4 - 4 = 0, at 3.7 it gives 0.1.
        const float draught = 0.4f;
        float most = float.MinValue, least = float.MaxValue, tilt = 0;
        track.Yard.Run(60, () =>
        {
            float rise = track.Place.Y + draught - Surface;
            (most, least, tilt) = (MathF.Max(most, rise), MathF.Min(least, rise), MathF.Max(tilt, track.Tilt));
        });
        output.WriteLine($"between {least:0.00} and {most:0.00} m, tilts by {tilt:0.0}, drifts {Vector3.Distance(track.Place, Middle):0.0} m");
        // The drawn surface is flat: it must always cut the hull, and never reach into the cockpit.
        Assert.InRange(most, 0.04, 0.15);
        // Both extremes need a minimum size as well as a limit, so a boat lying motionless fails
        // just like one that heaves too far.
        Assert.InRange(least, -0.15, -0.04);
        Assert.InRange(tilt, 1, 10);
        Assert.Equal(BoatState.Water, Ship.BoatState);
    }

    [Theory]
    [InlineData(0, 175)]
    [InlineData(170, 0)]
    public void Turned_over_it_comes_up_again(float pitch, float roll)
    {
        SwimAboard();
        track.Vehicle.Transform.Place(Middle, Rotations.Euler(pitch, 0, roll));
        double seconds = track.Until(() => track.Tilt < 20, 8);
        // Two more seconds show that it stays upright and did not merely swing through the 20
        // degrees on its way over.
        track.Yard.Run(2);
        output.WriteLine($"after {seconds:0.0} s, then {track.Tilt:0} degrees");
        Assert.InRange(track.Tilt, 0, 15);
    }

    [Theory]
    [InlineData(0.4f, 2)]
    [InlineData(-1, -6)]
    public void Pressed_under_a_hull_it_comes_up_beside_it(float aside, float ahead)
    {
        SwimAboard();
        // The box is 1.6 high around a centre 0.9 under the surface, so it fills the water from
        // 1.7 to 0.1 below it. The boat starts 3.4 down, beneath it. In the first case the nearer
        // long side is 1.35 away towards negative X; in the second the end of the box is only 0.5
        // ahead.
        track.Yard.Build(Middle + new Vector3(aside, -0.9f, ahead), new(3.5f, 1.6f, 13));
        track.Vehicle.Transform.Place(Middle - Vector3.UnitY * 3.4f, Quaternion.Identity);
        double seconds = track.Until(() => track.Place.Y > Surface - 0.8f && track.Tilt < 15, 15);
        output.WriteLine($"after {seconds:0.0} s at {track.Place - Middle}");
        // Reaching 20 km/h afterwards proves that it came up free of the box and can still be
        // driven.
        track.Yard.Hold("W", 4);
        Assert.InRange(track.Kmh, 20, 100);
    }

    [Fact]
    public void Held_down_where_there_is_no_open_water_it_waits_below_what_holds_it()
    {
        SwimAboard();
        track.Yard.Build(Middle - Vector3.UnitY * 0.9f, new(60, 1.6f, 60));
        track.Vehicle.Transform.Place(Middle - Vector3.UnitY * 3.4f, Quaternion.Identity);
        float highest = float.MinValue;
        track.Yard.Run(6, () => highest = MathF.Max(highest, track.Place.Y));
        output.WriteLine($"up to {highest:0.0} m");
        // The lid's underside is at 0.9 + 0.8 = 1.7 below the surface and its edges are 30 away,
        // so a higher reading would mean the boat had passed through it.
        Assert.InRange(highest, Surface - 4, Surface - 1.7f);
    }

    [Fact]
    public void It_reaches_its_speed_turns_backs_and_stands_still_on_land()
    {
        var yard = track.Yard;
        SwimAboard();
        yard.Press("W");
        double half = track.Until(() => track.Kmh > 30, 10);
        yard.Run(14);
        float top = track.Kmh;
        var from = track.Place;
        yard.Press("A");
        float heading = track.Heading, lean = 0;
        // A left turn lowers the heading, hence start minus current; LeanRight is negated so that
        // leaning to the left counts as positive.
        double turn = track.Until(() => heading - track.Heading > 90, 10, () => lean = MathF.Max(lean, -track.LeanRight));
        yard.Press("A", false);
        yard.Press("W", false);
        // Taken before the boat coasts, so it covers the turn alone.
        var width = track.Place - from;
        double stop = track.Until(() => track.Kmh < 8, 20);
        yard.Press("S");
        yard.Run(6);
        output.WriteLine($"30 after {half:0.0} s, then {top:0.0}; 90 degrees in {turn:0.0} s and {width.X:0} x {width.Z:0} m, leaning by {lean:0}; "
            + $"slow after {stop:0.0} s, astern {-track.Kmh:0.0}");
        yard.Press("S", false);
        Assert.InRange(top, 93, 101);
        Assert.InRange(half, 0.8, 4);
        Assert.InRange(turn, 1, 4.5);
        Assert.InRange(-track.Kmh, 4, 20);

        // He has to leave the first boat before he is given another, this time on dry ground,
        // where four seconds of throttle may shift it by 0.3 at most.
        track.Do(yard.Actors.ResetActorToDefault);
        track.Drive<ShipPlayerActor>(Speedboat, new(900, 0.1f, -1000));
        from = track.Place;
        yard.Hold("W", 4);
        Assert.InRange(Vector3.Distance(from, track.Place), 0, 0.3);
        Assert.Equal(BoatState.Grounded, Ship.BoatState);
    }

    [Fact]
    public void One_that_he_has_jumped_off_runs_out_of_way()
    {
        SwimAboard();
        track.Yard.Press("W");
        track.Until(() => track.Kmh > 70, 20);
        track.Yard.Press("W", false);
        track.Yard.Hold("E", 0.1);
        // Pressing E at speed throws him off as a ragdoll, unlike the calm exit into the water or
        // onto his feet when the boat lies still.
        track.UntilActor<RagdollPlayerActor>(3);
        var from = track.Place;
        track.Yard.Run(12);
        output.WriteLine($"{Vector3.Distance(track.Place, from):0} m, {track.Kmh:0.0} km/h");
        Assert.InRange(Vector3.Distance(track.Place, from), 10, 60);
        Assert.InRange(track.Kmh, -2, 2);
    }

    [Fact]
    public void Going_astern_stops_it_within_a_few_lengths()
    {
        SwimAboard();
        track.Yard.Hold("W", 12);
        var from = track.Place;
        track.Yard.Press("S");
        double seconds = track.Until(() => track.Kmh < 3, 8);
        output.WriteLine($"stands after {seconds:0.0} s and {Vector3.Distance(from, track.Place):0} m");
        // The lower bound rejects a boat that stops dead, the upper one a boat that hardly brakes.
        Assert.InRange(seconds, 1.5, 3.5);
    }

    [Theory]
    [InlineData(27, true)]
    [InlineData(8, false)]
    public void At_speed_it_leaps_off_the_waves_and_comes_down_upright_with_its_engine_running(float speed, bool leaps)
    {
        SwimAboard();
        track.Do(() => Ship.MaxForwardSpeed = speed);
        track.Yard.Press("W");
        float highest = 0, tilt = 0;
        int count = 0;
        bool flies = false, drowns = false;
        track.Yard.Run(25, () =>
        {
            float height = track.Place.Y + 0.4f - Surface;
            (highest, tilt) = (MathF.Max(highest, height), MathF.Max(tilt, track.Tilt));
            // Must come before flies is updated, because it needs the state of the previous step.
            // A leap starts above 0.4 and ends only at 0.2 or lower, so heights of 0.5, 0.3, 0.5,
            // 0.1, 0.45 count as two leaps, not three.
            if (height > 0.4f && !flies) count++;
            flies = height > (flies ? 0.2f : 0.4f);
            // Latched over the whole run, so even one step in this state fails the test.
            drowns |= Ship.VehicleEnv == VehicleEnvironment.Water;
        });
        output.WriteLine($"{count} leaps, up to {highest:0.0} m, tilts by {tilt:0}, {track.Kmh:0} km/h");
        Assert.Equal(leaps, count > 2);
        Assert.InRange(tilt, 0, 30);
        Assert.False(drowns);
    }

    [Fact]
    public void It_backs_out_from_before_a_wall_and_turns_away_at_once()
    {
        var yard = track.Yard;
        SwimAboard();
        yard.Build(Middle + new Vector3(0, 0, 8), new(30, 6, 1));
        yard.Hold("W", 5);
        // Five seconds of throttle have pressed the bow against the wall by now; turn and way are
        // measured from there.
        var (place, heading) = (track.Place, track.Heading);
        yard.Hold("S+D", 2);
        float turn = MathF.Abs(track.Heading - heading), way = Vector3.Distance(place, track.Place);
        output.WriteLine($"{turn:0} degrees, {way:0.0} m");
        Assert.InRange(turn, 50, 120);
        Assert.InRange(way, 1, 8);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.2f)]
    [InlineData(-0.8f)]
    public void It_slides_off_a_post_before_its_bow(float aside)
    {
        SwimAboard();
        track.Yard.Build(Middle + new Vector3(aside, 0, 8), new(0.5f, 8, 0.5f));
        track.Yard.Hold("W", 6);
        output.WriteLine($"{track.Place - Middle}");
        // The post stands 8 ahead, so 20 or more means that the boat got past it and did not hang
        // on it.
        Assert.InRange(track.Place.Z - Middle.Z, 20, 200);
    }

    [Fact]
    public void A_pier_dents_it_and_throws_it_back()
    {
        SwimAboard();
        track.Yard.Build(Middle + new Vector3(0, 0, 80), new(30, 12, 1));
        track.Yard.Press("W");
        float speed = 0, back = 0;
        // The peak is gathered while waiting, and the wait ends once the speed falls below half of
        // it: after a peak of 80 km/h, below 40. With the peak still at zero, a boat at rest does
        // not end it.
        track.Until(() => track.Kmh < speed / 2, 15, () => speed = MathF.Max(speed, track.Kmh));
        track.Yard.Run(0.5, () => back = MathF.Max(back, -track.Kmh));
        output.WriteLine($"At {speed:0} km/h, back with {back:0.0}, {track.Status.CurrentHealth} of {track.Status.MaxHealth}");
        Assert.InRange(back, 3, 20);
        Assert.InRange(track.Status.CurrentHealth / track.Status.MaxHealth, 0.7, 0.97);
    }

    [Fact]
    public void Run_up_a_beach_it_slides_back_into_the_water()
    {
        var yard = track.Yard;
        SwimAboard();
        // The slab's top is level with the water at its middle; tilted by 7 degrees over a length
        // of 30, it runs from about 1.8 under the surface to 1.8 above.
        yard.Build(Middle + new Vector3(0, -0.5f, 30), new(30, 1, 30)).Transform.Rotation = Rotations.Euler(-7, 0, 0);
        yard.Hold("W", 6);
        var place = track.Place;
        Assert.Equal(BoatState.Grounded, Ship.BoatState);
        Assert.Equal(SituationType.Aground, yard.Find<Notification>().Current);
        yard.Hold("S", 6);
        output.WriteLine($"From {place} to {track.Place}");
        Assert.Equal(BoatState.Water, Ship.BoatState);
        // Positive means back towards where it came from, so it must have left the slope the way
        // it went up.
        Assert.InRange(place.Z - track.Place.Z, 4, 40);
    }

    [Fact]
    public void A_swimmer_climbs_into_it_and_leaves_it_again()
    {
        var yard = track.Yard;
        SwimAboard();
        Assert.Equal(nameof(ShipPlayerActor), yard.Actor);
        yard.Hold("E", 0.1);
        yard.Run(2);
        Assert.Contains(yard.Actor, (string[])[nameof(SwimmingPlayerActor), nameof(DefaultPlayerActor)]);
        Assert.Equal(1, track.Holders);
    }

    [Fact]
    public void It_idles_then_barks_then_the_water_tears_past_and_an_empty_one_is_silent()
    {
        SwimAboard();
        Assert.Equal(["boat/engine/variant1"], Heard());
        track.Yard.Press("W");
        track.Yard.Run(0.4);
        // Only the load sound is required this early; the full set is compared once the boat is
        // fast.
        Assert.Contains("boat/engine/load", Heard());
        track.Yard.Run(6);
        Assert.Equal(["boat/engine/load", "boat/engine/variant1", "boat/hull"], Heard());
        track.Yard.Press("W", false);
        track.Do(track.Yard.Actors.ResetActorToDefault);
        // They fade.
        track.Yard.Run(2.5);
        Assert.Empty(Heard());

        // Sorted, so the expected lists must be in name order, whatever order the voices started
        // in; sounds from outside the boat are left out.
        string[] Heard() => [.. track.Yard.World.Sound.Voices.Select(voice => voice.Clip.Name).Where(clip => clip.StartsWith("boat/")).Order()];
    }

    private void SwimAboard()
    {
        var yard = track.Yard;
        // He starts 3 to the side of the boat and 1.4 under the surface, and gets a second to
        // become a swimmer, which is asserted so that a failure here isn't mistaken for one of
        // boarding.
        yard.Put(Middle.X - 3, Surface - 1.4f, Middle.Z, 90);
        track.Park(Speedboat, Middle);
        yard.Run(1);
        Assert.Equal(nameof(SwimmingPlayerActor), yard.Actor);
        yard.Hold("E", 0.5);
        track.UntilActor<ShipPlayerActor>(2);
        // Lets boarding settle before the calling test presses keys or moves the boat.
        yard.Run(1.2);
    }
}
