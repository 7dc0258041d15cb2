/*
 * Plays the hero on foot by keys and stick and measures where he ends up, how fast and how high.
 * Each case builds a new Yard, usually puts him at a chosen spot, holds keys for a while and then
 * reads his place, speed or state. Obstacles are blocks built to measure beside him, or Bystanders
 * handed to the Yard as neighbours. With yaw 0 he faces +Z, so "got past" is a check on Z alone.
 * Checks given to Hold run after each frame and see what the end would hide.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Game.Common;

namespace Halyard.Game.Tests.Mission.Hero;

public class WalkTests
{
    [Theory]
    [InlineData("W+D", 45, 5.6)]
    [InlineData("D+Shift", 90, 9.6)]
    [InlineData("S+Shift", 180, 9.6)]
    [InlineData("Shift", 0, 0)]
    public void He_goes_where_the_keys_point_and_two_are_not_faster_than_one(string keys, float yaw, float speed)
    {
        using var yard = new Yard();
        yard.Put(-60, 0.05f, 0);
        yard.Hold(keys, 2);
        Assert.Equal(speed, yard.Speed, 0.2f);
        Assert.Equal(0, Numbers.TurnBetween(yaw, yard.Player.GetPlayerTransform().Euler.Y), 1f);
        // Running costs stamina only with a direction: "D+Shift" contains "+Shift", while "Shift"
        // alone does not and must leave it full.
        Assert.Equal(keys.Contains("+Shift"), yard.Player.GetPlayerStamina() < yard.Player.GetPlayerMaxStamina());
    }

    /// <summary>Only a stick can be pushed by a quarter.</summary>
    [Theory, InlineData(0.1f, false), InlineData(0.3f, true), InlineData(0.5f, false), InlineData(1, false)]
    public void A_stick_that_is_hardly_pushed_makes_him_sneak(float push, bool sneaks)
    {
        using var yard = new Yard();
        // A push of 0.1 is too little to sneak and 0.5 already too much, so only 0.3 lies in the
        // band.
        yard.World.Input.Set(Axis.PadLeftY, push);
        yard.Run(1.5);
        Assert.Equal(sneaks, yard.Body.State().Name == "Sneak");
        if (sneaks) Assert.InRange(yard.Speed, 0.8f, 1.6f);
    }

    [Fact]
    public void He_jumps_on_a_bench_and_higher_than_that_only_so_far()
    {
        using var yard = new Yard();
        yard.Put(-3, 0.05f, 7.2f);
        yard.Hold("Space", 0.2);
        // The jump comes first, so that he is already in the air when he moves towards the bench.
        yard.Hold("W", 0.2);
        yard.Run(0.8);
        Assert.Equal(0.45f, yard.Place.Y, 0.05f);

        float top = 0;
        // Measured from the seat at 0.45 m, so the range is the height of the jump itself and not
        // that above the ground.
        yard.Hold("Space", 1, () => top = MathF.Max(top, yard.Place.Y - 0.45f));
        Assert.InRange(top, 1.15f, 1.4f);
    }

    /// <summary>Stairs of three steepnesses, and ramps; from 50 degrees on nobody stands.</summary>
    [Theory]
    [InlineData(10, 20, 2.9, 3.2)]
    [InlineData(17, 20, 2.9, 3.2)]
    [InlineData(24, 20, 2.9, 3.2)]
    [InlineData(-10, 10, 1.3, 2.2)]
    [InlineData(-20, 10, 3, 6)]
    [InlineData(-30, 10, 0, 2.5)]
    public void Stairs_and_slopes_carry_him_as_far_as_they_should(float x, float z, double lowest, double highest)
    {
        using var yard = new Yard();
        yard.Put(x, 0.05f, z);
        float top = 0;
        // The highest point counts and not the last, since within 2 s he may pass the top or slide
        // back down.
        yard.Hold("W", 2, () => top = MathF.Max(top, yard.Place.Y));
        Assert.InRange(top, lowest, highest);
    }

    /// <summary>Nobody runs on the spot. The fence lies ahead, 5 m away.</summary>
    [Theory]
    [InlineData(5, 5, 0)]
    [InlineData(45, 90, 3.7)]
    public void At_a_wall_he_stands_or_goes_along_it(float yaw, float newYaw, float speed)
    {
        using var yard = new Yard();
        yard.Put(5, 0.05f, 94, yaw);
        // The key stays down to the end, so his speed is read while he still pushes against the
        // fence.
        yard.Press("W");
        yard.Run(3);
        Assert.Equal(newYaw, yard.Player.GetPlayerTransform().Euler.Y, 2f);
        // This is the speed that the animator plays. His own would be 0 at the wall even if his
        // legs went on running.
        Assert.Equal(speed, yard.Body.Speed.Length(), 0.3f);
    }

    /// <summary>Beside a shop window the camera looks through the pot, so that the player would not know what holds him.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.25f)]
    [InlineData(-0.25f)]
    public void A_flower_pot_between_him_and_his_way_does_not_hold_him(float aside)
    {
        using var yard = new Yard();
        // The wall's face is at x 60.6, and the pot reaches to 60.35 when it is not set aside,
        // which leaves a gap of 0.25 m.
        yard.Build(new(60.8f, 2, -60), new(0.4f, 4, 12));
        yard.Build(new(60 + aside, 1, -59), new(0.7f, 2, 0.7f));
        yard.Put(60, 0.05f, -60);
        yard.Hold("W", 3);
        // The pot ends at z -58.65, so beyond -57 he has left it behind.
        Assert.True(yard.Place.Z > -57, $"{yard.Place}");
    }

    /// <summary>The gap between them is too narrow for him, and he runs a little towards the wall.</summary>
    [Theory]
    [InlineData(0.47f, 22)]
    [InlineData(0.47f, 40)]
    [InlineData(0.8f, 40)]
    [InlineData(2, 40)]
    public void A_planter_beside_the_wall_along_which_he_runs_does_not_hold_him(float height, float yaw)
    {
        using var yard = new Yard();
        yard.Build(new(60.8f, 2, -55), new(0.4f, 4, 20));
        // Half the height as centre sets the planter on the ground. It spans x 59.35 to 60.25, so
        // 0.35 m remain to the wall, and he starts right before that gap.
        yard.Build(new(59.8f, height / 2, -57), new(0.9f, height, 1.8f)).Layer = yard.World.Layers[MissionLayers.Prop];
        yard.Put(60.3f, 0.05f, -58.25f, yaw);
        yard.Hold("W+Shift", 3);
        Assert.True(yard.Place.Z > -55, $"{yard.Place}");
    }

    /// <summary>He would climb the bench and stand there before whoever sits on it.</summary>
    [Theory]
    [InlineData(-0.45f, 10)]
    [InlineData(0.45f, 10)]
    [InlineData(-0.45f, 40)]
    [InlineData(0.45f, 40)]
    [InlineData(0, 40)]
    [InlineData(-0.45f, 25)]
    [InlineData(0.45f, 55)]
    [InlineData(-0.45f, 55)]
    public void A_bench_by_the_wall_on_which_somebody_sits_does_not_hold_him(float seat, float yaw)
    {
        // Made before the yard, which takes it as a neighbour when it starts; people can be put in
        // only once the yard exists.
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        yard.Build(new(60.8f, 2, -55), new(0.4f, 4, 20));
        // The bench lies from z -57.9 to -56.1, so a seat of -0.45 or 0.45 puts the person in its
        // near or far half.
        yard.Build(new(60.3f, 0.23f, -57), new(0.54f, 0.46f, 1.8f)).Layer = yard.World.Layers[MissionLayers.Prop];
        people.Put(yard, new(60.25f, 0, -57 + seat));
        yard.Put(60.2f, 0.05f, -62, yaw);
        yard.Hold("W+Shift", 3);
        Assert.True(yard.Place.Z > -55, $"{yard.Place}");
    }

    [Fact]
    public void He_runs_into_a_parked_car_and_does_not_push_it_along()
    {
        using var yard = new Yard();
        yard.Put(60, 0.05f, -60);
        yard.World.Commands.Run("spawn Vehicle/Car/SedanA 6");
        // The car gets a second to settle, so that its own movement after the spawn is not taken
        // for a push.
        yard.Run(1);
        double before = CarPlace();
        yard.Hold("W+Shift", 3);
        Assert.Equal(before, CarPlace(), 0.3);

        // Index 2 is Z, the direction in which he runs at the car.
        double CarPlace() => (double)yard.World.Report.Take()["spawned"]!["position"]![2]!;
    }

    /// <summary>Only somebody who comes at him faster than anybody walks does him harm.</summary>
    [Theory]
    [InlineData(1.5f, 100, 100)]
    [InlineData(16, 80, 95)]
    public void Somebody_he_runs_into_does_not_fell_him_and_hurts_only_by_a_speed_of_his_own(float speed, float least, float most)
    {
        var people = new Bystanders();
        using var yard = new Yard(neighbours: people);
        var walker = people.Put(yard, new(0, 0, 12));
        yard.Hold("W+Shift", 2, () =>
        {
            // The yard runs at 60 frames a second, so a speed of 16 is about 0.27 m a frame.
            walker.Position -= Vector3.UnitZ * (speed / 60);
            // Asked in each frame, as he could fall and be up again before the 2 s are over.
            Assert.Equal("DefaultPlayerActor", yard.Actor);
        });
        Assert.InRange(yard.Player.GetPlayerHP(), least, most);
    }

    /// <summary>
    /// The turns of the legs add up to 0, so each of the four rounds begins with the same view. In
    /// all he is steered for about 60 s, long enough for small differences between frame rates to
    /// add up.
    /// </summary>
    [Fact]
    public void The_same_hands_lead_to_the_same_place_at_any_frame_rate()
    {
        (string, float)[] legs = [("W", 60), ("W+Shift", -90), ("S", 0), ("A+W", 120), ("D", -30), ("W+Space", 45), ("S+Shift", -105)];
        var ends = new List<Vector3>();
        foreach (double framesPerSecond in (ReadOnlySpan<double>)[30, 60, 144])
        {
            // Each rate gets a yard of its own, so nothing is carried over from the run before.
            using var yard = new Yard(framesPerSecond);
            yard.Put(-60, 0.05f, -40);
            for (int round = 0; round < 4; round++)
            {
                foreach (var (keys, turn) in legs)
                {
                    yard.Press(keys);
                    // Look rounds to whole frames, so its time must fit all three rates: half a
                    // second is 15, 30 or 72 frames.
                    yard.Look(turn, 0, 0.5);
                    // This time fits none of the rates; Run shortens its last frame to keep the
                    // moment of letting go the same.
                    yard.Run(1.473);
                    yard.Press(keys, false);
                    yard.Run(0.171);
                }
            }
            ends.Add(yard.Place);
        }
        TestContext.Current.TestOutputHelper!.WriteLine(string.Join(", ", ends));
        // Neighbouring rates are compared, so the ends at 30 and 144 may lie up to 0.4 m apart.
        Assert.True(Vector3.Distance(ends[0], ends[1]) < 0.2f && Vector3.Distance(ends[1], ends[2]) < 0.2f, string.Join(", ", ends));
    }
}
