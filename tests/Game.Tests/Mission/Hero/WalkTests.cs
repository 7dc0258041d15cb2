using System.Numerics;

namespace Halyard.Game.Tests.Mission.Hero;

public class WalkTests
{
    /// <summary>Metres a second; seconds to nearly full speed; metres to a stand.</summary>
    [Theory]
    [InlineData("W", 5.3, 5.8, 0.4, 0.7)]
    [InlineData("W+D", 5.3, 5.8, 0.45, 0.7)]
    [InlineData("W+Shift", 9.2, 10, 0.4, 1.1)]
    [InlineData("S+Shift", 9.2, 10, 0.8, 1.1)]
    public void He_answers_at_once_and_stops_with_weight(string keys, double slowest, double fastest, double start, double stop)
    {
        using var yard = new Yard();
        yard.Put(-60, 0.05f, 0);
        double until = 0, time = 0;
        yard.Hold(keys, 2, () =>
        {
            time += 1 / 60.0;
            if (yard.Speed < slowest * 0.95) until = time;
        });
        Assert.InRange(yard.Speed, slowest, fastest);
        Assert.InRange(until, 0.05, start);
        var place = yard.Place;
        yard.Run(1);
        Assert.True(yard.Speed < 0.05);
        Assert.InRange(Vector3.Distance(place, yard.Place), 0.2, stop);
    }

    [Fact]
    public void He_jumps_on_a_bench_and_higher_than_that_only_so_far()
    {
        using var yard = new Yard();
        yard.Put(-3, 0.05f, 7.2f);
        yard.Hold("Space", 0.2);
        yard.Hold("W", 0.2);
        yard.Run(0.8);
        Assert.Equal(0.45f, yard.Place.Y, 0.05f);

        float top = 0;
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
        yard.Press("W");
        yard.Run(3);
        Assert.Equal(newYaw, yard.Player.GetPlayerTransform().Euler.Y, 2f);
        Assert.Equal(speed, yard.Body.Speed.Length(), 0.3f);
    }

    [Fact]
    public void The_same_hands_lead_to_the_same_place_at_any_frame_rate()
    {
        (string, float)[] legs = [("W", 60), ("W+Shift", -90), ("S", 0), ("A+W", 120), ("D", -30), ("W+Space", 45), ("S+Shift", -105)];
        var ends = new List<Vector3>();
        foreach (double framesPerSecond in (ReadOnlySpan<double>)[30, 60, 144])
        {
            using var yard = new Yard(framesPerSecond);
            yard.Put(-60, 0.05f, -40);
            for (int round = 0; round < 4; round++)
            {
                foreach (var (keys, turn) in legs)
                {
                    yard.Press(keys);
                    yard.Look(turn, 0, 0.5);
                    yard.Run(1.473);
                    yard.Press(keys, false);
                    yard.Run(0.171);
                }
            }
            ends.Add(yard.Place);
        }
        Assert.True(Vector3.Distance(ends[0], ends[1]) < 0.2f && Vector3.Distance(ends[1], ends[2]) < 0.2f, string.Join(", ", ends));
    }
}
