/*
 * Drives vehicles through set manoeuvres on a simulated track and checks speeds, distances, angles
 * and times against bounds. Put makes a fresh vehicle of the model in info and clears the input;
 * Run then steps driver and yard together, and Hold is a Run that keeps a speed. The manoeuvres
 * hand their results to Note, which marks a figure out of bounds with an exclamation mark, and the
 * big test gathers the marked ones to assert once at its end. The methods share these fields, so
 * info has to be set before Put, and input after it.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Content;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>Every model on the test bench, with the throttle of a driver who has learnt all. The figures go to the test's output.</summary>
public sealed class HandlingTests(ITestOutputHelper output) : IDisposable
{
    private const float BestSpeedStat = 1.15f;

    private readonly Track track = new();
    private readonly List<string> figures = [];
    private VehicleContainer? vehicle;
    private CarDriver driver = null!;
    private VehicleInfo info = null!;
    /// <summary>
    /// Run reads this anew at each step, so a callback that sets it steers the step after.
    /// </summary>
    private DriverInput input;

    public void Dispose() => track.Dispose();

    [Fact]
    public void Every_model_reaches_its_best_speed_and_behaves_in_bends_and_after_jumps_and_rolls()
    {
        // A slab for Kerb: its top lies 0.15 m high, and it spans 800 to 1000 in x and 500 to 600
        // in z.
        track.Yard.Build(new(900, 0.075f, 550), new(200, 0.15f, 100));
        // The ramp for Jump. Tilted by 14 degrees, the top of the 8 m box starts about level with
        // the ground at z = -3.9 and ends 4 * sin 14° + cos 14° = 1.94 m high at z = 3.9.
        track.Yard.Build(default, new(8, 2, 8)).Transform.Place(new(300, 0, 0.24f), Rotations.Euler(-14, 0, 0));
        var failures = new List<string>();
        // Models that share their handling would give the same figures, so one of each is driven.
        foreach (var each in track.Depot.Database.GetAllInfoByType<CarInfo>()
            .Where(car => car is { Kind.IsCarLike: true, Prototype: not VehiclePrototype.Mech } && track.Depot.CanMake(car)).DistinctBy(car => car.Handling))
        {
            info = each;
            figures.Clear();
            Straight();
            Bend();
            Tap();
            Swerve();
            HandBrake();
            Kerb();
            Jump();
            Roll();
            output.WriteLine($"{each.Handling}: {string.Join(", ", figures)}");
            failures.AddRange(figures.Where(figure => figure.EndsWith('!')).Select(figure => $"{each.Handling}: {figure}"));
        }
        Assert.Empty(failures);
    }

    [Theory]
    [InlineData("Vehicle/Car/CoupeA", 0.4f, 0.75f)]
    [InlineData("Vehicle/Car/SedanA", 0.5f, 0.75f)]
    [InlineData("Vehicle/Car/Offroad", 0.93f, 1)]
    public void Grass_holds_up_whatever_is_not_made_for_it(string key, float least, float most)
    {
        info = track.Depot.Database.GetInfo<CarInfo>(key);
        // The road has to come first, as the grass is laid over the same place and stays there.
        float onRoad = SpeedAfter(7);
        // The top of the slab is at -0.98 + 1 = 0.02 m, which is the height at which SpeedAfter
        // sets the car down.
        track.Yard.Build(new(600, -0.98f, -1000), new(100, 2, 800)).Find<BoxCollider>()!.Substance = Substance.Grass;
        float onGrass = SpeedAfter(7);
        output.WriteLine($"{key}: {onGrass:0} km/h on grass, {onRoad:0} on a road");
        Assert.InRange(onGrass / onRoad, least, most);
    }

    [Fact]
    public void A_fast_car_with_full_lock_loses_speed_to_its_tyres()
    {
        info = track.Depot.Database.GetInfo<CarInfo>(Track.Saloon);
        Put(Track.Start, 120);
        // Full lock and full throttle together: the engine keeps pushing, so the loss from 120
        // km/h comes from the bend.
        input = new(Vector2.One);
        Run(4);
        Assert.InRange(track.Kmh, 85, 115);
    }

    private float SpeedAfter(float seconds)
    {
        Put(Track.Start + Vector3.UnitY * 0.02f, 0);
        input = new(Vector2.UnitY);
        Run(seconds);
        return track.Kmh;
    }

    /// <summary>
    /// With limits of 100 and 200 km/h this gives 100 + 1.15 * 100 = 215, so the best stat goes
    /// beyond the upper limit.
    /// </summary>
    private float TopSpeed => info.MinSpeedLimit + BestSpeedStat * (info.MaxSpeedLimit - info.MinSpeedLimit);

    private void Straight()
    {
        Put(Track.Start, 0);
        input = new(Vector2.UnitY);
        // The 2 km/h below the top let a slow model get there in reasonable time, since the last
        // bit of speed comes slowest.
        float fast = MathF.Min(100, TopSpeed - 2), half = Run(30, () => track.Kmh >= fast / 2);
        Note("to half s", half, 1, 5);
        // The second Run goes on from half speed, so the two times are added. A model that never
        // gets there runs out its 30 s and lands outside the bounds.
        Note($"to {fast:0} s", half + Run(30, () => track.Kmh >= fast), 3.5f, 15);
        Run(35, () => track.Kmh >= TopSpeed - 0.5f);
        Note($"top of {TopSpeed:0}", track.Kmh, TopSpeed - 1, TopSpeed + 1);
        // A fresh start at a known speed makes the distance from Track.Start the braking distance.
        Put(Track.Start, fast);
        input = new(-Vector2.UnitY);
        Run(10, () => track.Kmh < 1);
        Note("brakes m", track.Place.Z - Track.Start.Z, 5, 43);
        // The stick is still pulled back, so after the stop the same input drives backwards, and
        // Kmh turns negative.
        Run(7);
        Note("reverse", -track.Kmh, 4, 47);
    }

    private void Bend()
    {
        float kmh = MathF.Min(70, info.MinSpeedLimit);
        Put(Track.Start, kmh);
        Hold(kmh, 1, 4);
        // Radius is speed over yaw rate: 70 km/h is 19.4 m/s, and at 0.8 rad/s that makes about 24
        // m.
        Note($"radius at {kmh:0}", track.Kmh / CarDriver.MsecToKmh / vehicle!.Body.AngularVelocity.Y, 5, 42);
        // The bend goes right. What is ridden has to lean into it by 12 to 38 degrees, while a
        // body on four wheels may roll outwards by up to 11.
        Note("leans in", track.LeanRight, info.Kind.IsRidden ? 12 : -11, info.Kind.IsRidden ? 38 : 0);
    }

    /// <summary>A turn ends with the key.</summary>
    private void Tap()
    {
        float kmh = MathF.Min(50, info.MinSpeedLimit);
        Put(Track.Start, kmh);
        Hold(kmh, 0, 0.3f);
        Hold(kmh, 1, 0.1f);
        Hold(kmh, 0, 0.5f);
        float tapped = track.Heading;
        Hold(kmh, 1, 0.25f);
        Hold(kmh, 0, 0.12f);
        // Taken 0.12 s after the key is let go; what the heading still gains in the next second is
        // the turning on.
        float turned = track.Heading;
        Hold(kmh, 0, 1);
        Note("tap turns", tapped, 1.5f, 4.2f);
        Note("turns on by", track.Heading - turned, -0.5f, 1.2f);
        Put(Track.Start, 30);
        Hold(30, 1, 0.2f);
        Hold(30, 0, 0.8f);
        Note("short press turns at 30", track.Heading, 2.5f, info.Kind.IsRidden ? 9 : 6.5f);
        Hold(30, 1, 1);
        Note("°/s at 30", float.RadiansToDegrees(vehicle!.Body.AngularVelocity.Y), 45, info.Kind.IsRidden ? 100 : 75);
    }

    private void Swerve()
    {
        Put(Track.Start, MathF.Min(100, TopSpeed));
        float slide = 0, wheels = 4;
        for (int i = 0; i < 8; i++)
        {
            input = new(new(i % 2 == 0 ? 1 : -1, 1));
            // The first swing lasts half as long as the others, so that the weave goes to both
            // sides of the line instead of drifting off to the right.
            Run(i == 0 ? 0.35f : 0.7f, each: () => (slide, wheels) = (MathF.Max(slide, MathF.Abs(track.Drift)),
                MathF.Min(wheels, track.Car.GroundedWheels)));
        }
        Note("swerve slides", slide, 0, 15);
        // The count starts at 4 and can only fall, so a model with two suspensions passes with 2,
        // and one with four must keep them all down.
        Note("on wheels", wheels, track.Car.Suspensions.Length, 4);
    }

    /// <summary>Round a street corner, by a player who takes back lock as soon as the tail is out.</summary>
    private void HandBrake()
    {
        if (info.IsAbleToJump) return;
        Put(Track.Start, 65);
        Hold(65, 0, 0.5f);
        input = new(Vector2.UnitX, HandBrake: true);
        float time = Run(0.6f), most = 0, calm = 0;
        Run(5, each: () =>
        {
            // Steers for a heading of 90 degrees, less a share of the yaw rate. At 85 degrees and
            // 1 rad/s that is 0.2 - 0.4 = -0.2, which is opposite lock before the corner is done.
            input = new(new(Math.Clamp((90 - track.Heading) / 25 - vehicle!.Body.AngularVelocity.Y * 0.4f, -1, 1), 1));
            (time, most) = (time + Clock.Step, MathF.Max(most, track.Drift));
            // Keeps the last moment at which the car was still sliding or off its line. The time
            // includes the pull on the hand brake.
            if (MathF.Abs(track.Drift) > 6 || MathF.Abs(track.Heading - 90) > 8) calm = time;
        });
        Note("hand brake slides", most, info.Kind.IsRidden ? 0 : 15, 55);
        Note("straight after s", calm, 1, 2.6f);
        if (info.Kind.IsRidden) return;
        Put(Track.Start, 30);
        input = new(Vector2.UnitX, HandBrake: true);
        Run(1.2f);
        Note("hand brake turns at 30", track.Heading, 60, 130);
    }

    private void Kerb()
    {
        float kmh = MathF.Min(60, TopSpeed), tilt = 0;
        Put(new(860, 0, 494), kmh, yaw: 70);
        Hold(kmh, 0, 3, () => tilt = MathF.Max(tilt, track.Tilt));
        // Whoever has not got well over the edge at z = 500 gets NaN, which fails both comparisons
        // in Note and so is marked.
        Note("kerb tilts", track.Place.Z > 503 ? tilt : float.NaN, 0, 9);
    }

    private void Jump()
    {
        float kmh = MathF.Min(80, TopSpeed), height = 0, time = 0, calm = 0;
        Put(new(300, 0, -20), kmh);
        input = new(Vector2.UnitY * 0.3f);
        // Past z = 4 the ramp has ended, so wheels that lift at its foot do not count as the jump.
        Run(5, () => track.Car.GroundedWheels == 0 && track.Place.Z > 4);
        Run(5, () => track.Car.GroundedWheels > 0, () => height = MathF.Max(height, track.Place.Y));
        Note("jumps m", height, 2, 5.2f);
        Note("lands nose up", track.NoseUp, -25, 25);
        Run(3, each: () => (time, calm) = (time + Clock.Step, MathF.Abs(vehicle!.Body.Velocity.Y) > 0.2f ? time : calm));
        Note("calm after s", calm, 0, 1.8f);
    }

    private void Roll()
    {
        Put(Track.Start, 0);
        vehicle!.Transform.Place(Track.Start + Vector3.UnitY * (info.VehicleDimensions.Y + 0.1f), Rotations.Euler(0, 0, 180));
        // Run asks its condition before the first step, so the wheels need a moment on the roof
        // before they are asked about.
        Run(0.1f);
        Note("off its roof s", Run(10, () => track.Car.GroundedWheels == track.Car.Suspensions.Length && track.Tilt < 18), 0, 3);
    }

    private void Note(string what, float value, float least, float most)
        => figures.Add($"{what} {value:0.#}{(value >= least && value <= most ? "" : "!")}");

    private void Put(Vector3 place, float kmh, float yaw = 0) => track.Do(() =>
    {
        vehicle?.PutAway();
        vehicle = new(track.Depot, track.Make(info.GetName(), place, yaw), ComplexCarPresenter.Template);
        (driver, input) = (new(track.Car, track.Status) { SpeedLimit = TopSpeed }, default);
        track.Launch(kmh);
    });

    private void Hold(float kmh, float steer, float seconds, Action? each = null) => Run(seconds, each: () =>
    {
        // At or above the wanted speed a trace of throttle stays on, so the car neither speeds up
        // much nor coasts with the pedal released.
        input = new(new(steer, track.Kmh < kmh ? 1 : 0.02f), HasKeys: true);
        each?.Invoke();
    });

    /// <summary>Answers the seconds that have passed.</summary>
    private float Run(float seconds, Func<bool>? until = null, Action? each = null)
    {
        float time = 0;
        // The small margin keeps rounding in the summed steps from adding one more. The condition
        // is asked before each step, and the callback comes after it.
        for (; time < seconds - 0.001f && until?.Invoke() != true; time += Clock.Step)
        {
            driver.Step(input);
            track.Yard.Frame();
            each?.Invoke();
        }
        return time;
    }
}
