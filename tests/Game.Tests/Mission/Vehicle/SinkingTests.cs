/*
 * Follows vehicles into deep water: how they float, fill, sink and lie on the bed, and how the
 * hero gets in and out meanwhile. The constructor floods the track, each test drops or parks a
 * vehicle near x 600, z -1000, and Track reports its place, tilt and speed. Flooded, read from the
 * vehicle's parent model, runs from 0 when dry to 1 when full and marks how far the sinking has
 * come. xUnit builds a new instance for each case, so no lake or car is shared between them.
 */
using System.Numerics;
using Halyard.Game.Mission.Moves.Swimming;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Holders;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>Cars that drive off a quay into a deep lake.</summary>
public sealed class SinkingTests : IDisposable
{
    /// <summary>
    /// Height of the water in the world. A sunken car is expected to lie near height 0, so the lake
    /// is about 9 m deep.
    /// </summary>
    private const float Surface = 9;

    private readonly ITestOutputHelper output;
    private readonly Track track = new();

    public SinkingTests(ITestOutputHelper output)
    {
        this.output = output;
        track.Flood(Surface, width: 400);
    }

    public void Dispose() => track.Dispose();

    [Theory]
    [InlineData(Track.Saloon, 50, 4)]
    [InlineData(Track.Saloon, 110, 1)]
    [InlineData("Vehicle/Car/Ambulance", 20, 2)]
    public void A_car_floats_for_some_seconds_sinks_nose_first_and_comes_to_lie_on_its_wheels(string key, float kmh, float fall)
    {
        track.Drive<CarPlayerActor>(key, new(600, Surface + fall, -1000));
        track.Do(() => track.Launch(kmh));
        float height = track.Vehicle.Info.VehicleDimensions.Y, steepest = 0;
        // Timing starts with the first water inside, so the length of the fall, which differs
        // between the cases, doesn't count.
        track.Until(() => track.Vehicle.Model.VehicleParent!.Flooded > 0, 3);
        double start = track.Yard.World.Clock.Now;
        float deepest = 0;
        track.Yard.Run(2.5, () => deepest = MathF.Max(deepest, Surface - track.Place.Y));
        // Taken after 2.5 s, when the plunge is over, so this is how deep it floats and not how
        // deep it dived.
        float draught = Surface - track.Place.Y, trim = track.NoseUp;
        // Under means that the roof is half a metre below the surface: a car 1.5 m high has to be
        // lower than 7. Nose down is negative, hence the minimum.
        double under = track.Until(() => track.Place.Y + height < Surface - 0.5f, 12, () => steepest = MathF.Min(steepest, track.NoseUp));
        double down = track.Until(() => track.Vehicle.Body.Velocity.Length() < 0.2f, 20, () => steepest = MathF.Min(steepest, track.NoseUp));
        track.Yard.Run(3);
        output.WriteLine($"{deepest:0.0} m deep, then {draught / height:0.00} of it under water, {trim:0} degrees; under after {2.5 + under:0.0} s, "
            + $"{steepest:0} degrees; down {down:0.0} s later, {track.Place.Y:0.0} m, tilts by {track.Tilt:0}");
        Assert.InRange(draught / height, 0.3, 0.9);
        // The 2.5 s spent on the plunge belong to the time afloat, as the second wait starts only
        // after them.
        Assert.InRange(2.5 + under, 4, 11);
        Assert.InRange(steepest, -60, -15);
        Assert.InRange(track.Place.Y, -0.5, 0.7);
        Assert.InRange(track.Tilt, 0, 10);
    }

    [Fact]
    public void Pulled_out_it_runs_dry_and_drives_again()
    {
        track.Drive(Track.Saloon, new(600, Surface + 0.5f, -1000));
        track.Yard.Run(9);
        // Puts the car back on the runway just above the ground, with the water still in it, so
        // that it can drain.
        track.Do(() => track.Vehicle.Transform.Position = Track.Start + Vector3.UnitY * 0.2f);
        track.Yard.Run(8);
        Assert.Equal(0, track.Vehicle.Model.VehicleParent!.Flooded);
        track.Yard.Hold("W", 3);
        Assert.InRange(track.Kmh, 20, 120);
    }

    [Theory]
    [InlineData(1.5)]
    [InlineData(9)]
    public void He_gets_out_at_any_time_and_the_car_sinks_on_without_him(double after)
    {
        track.Drive(Track.Saloon, new(600, Surface + 0.5f, -1000));
        track.Do(() => track.Launch(40));
        track.Yard.Run(after);
        float flooded = track.Vehicle.Model.VehicleParent!.Flooded;
        track.Yard.Hold("E", 0.1);
        // Nobody stands on the water to shut his door.
        track.Until(() => track.Yard.Actor is nameof(SwimmingPlayerActor) or nameof(UnderwaterSwimmingPlayerActor), 4,
            () => Assert.DoesNotContain("Shut", track.Yard.Body.State().Name, StringComparison.Ordinal));
        // Without him the water may only rise from what was there when he pressed the key, up to 1
        // for full.
        Assert.InRange(track.Vehicle.Model.VehicleParent!.Flooded, flooded, 1);
        track.Until(() => track.Place.Y < 1, 20);
        output.WriteLine($"{flooded:0.0} full");
    }

    [Fact]
    public void It_stays_afloat_for_him_who_gets_in_from_a_jetty()
    {
        // The jetty is 2 m thick round a centre 0.9 m below the surface, so its top is 0.1 m above
        // the water and he starts just over it.
        track.Yard.Build(new(596.5f, Surface - 0.9f, -1000), new(4, 2, 30));
        track.Yard.Put(597.8f, Surface + 0.15f, -1000, 90);
        track.Park(Track.Saloon, new(600, Surface - 0.6f, -1000));
        track.Yard.Run(1);
        float deepest = 0;
        track.Yard.Hold("E", 0.05);
        track.Until(() => track.Yard.Actor == nameof(CarPlayerActor), 8, () => deepest = MathF.Max(deepest, Surface - track.Place.Y));
        output.WriteLine($"{deepest:0.00} m under water");
        // While he boards, the roof may dip no more than half a metre below the surface.
        Assert.InRange(deepest, 0, track.Vehicle.Info.VehicleDimensions.Y + 0.5f);
    }

    [Fact]
    public void A_motorbike_that_he_leaves_under_water_does_not_splash_again()
    {
        const float high = 30;
        // A second flood raises the water from 9 to 30, which leaves the bike room to go on
        // sinking after he has left it.
        track.Flood(high, width: 400);
        track.Drive(Track.SportsBike, new(600, high + 1.5f, -1000));
        track.Yard.Run(0.5);
        track.Yard.Hold("E", 0.1);
        track.Until(() => track.Vehicle is ParkedVehicle, 4);
        // The parked bike must still be moving fast, or the silence checked below would prove
        // nothing.
        Assert.True(track.Vehicle.Body.Velocity.Length() > 3);
        track.Yard.Run(0.2);
        Assert.DoesNotContain(track.Yard.World.Sound.Voices, voice => voice.Clip.Name.StartsWith("move/splash"));
    }
}
