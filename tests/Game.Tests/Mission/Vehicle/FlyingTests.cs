using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving;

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
        yard.Build(goal + Vector3.UnitY * roof / 2, new(24, roof, 24));
        yard.Put(Track.Start.X - 4, 0.05f, Track.Start.Z, 90);
        track.Park(Helicopter, Track.Start);
        yard.Run(0.3);
        yard.Hold("E", 0.5);
        track.UntilActor<HelicopterPlayerActor>(6);
        yard.Press("Space");
        double grounded = track.Until(() => track.Place.Y > 0.1f, 5);
        track.Until(() => track.Place.Y > roof + 6, 15);
        yard.Press("Space", false);
        yard.Run(1.5);
        float height = track.Place.Y;
        yard.Run(3, () => Assert.InRange(track.Place.Y - height, -0.5, 0.5));

        var way = (goal - track.Place).Flat();
        yard.Look(Numbers.TurnBetween(yard.Eye.Transform.Euler.Y, float.RadiansToDegrees(MathF.Atan2(way.X, way.Z))), 0, 0.5);
        yard.Run(1.5);
        Assert.InRange(Vectors.Angle(track.Vehicle.Transform.Forward.Flat(), way), 0, 3);
        yard.Press("W");
        track.Until(() => (goal - track.Place).Flat().Length() < 18, 12);
        yard.Press("W", false);
        yard.Run(2.5);
        float off = (goal - track.Place).Flat().Length();
        yard.Press("C");
        double landing = track.Until(() => track.Place.Y < roof + 0.2f, 8);
        yard.Press("C", false);
        output.WriteLine($"off the ground after {grounded:0.0} s; {off:0.0} m from the middle of the roof, down in {landing:0.0} s");
        Assert.InRange(grounded, 3.2, 4.5);
        Assert.InRange(off, 0, 10);

        yard.Hold("E", 0.1);
        track.UntilActor<DefaultPlayerActor>(5);
        yard.Run(1);
        Assert.InRange(yard.Place.Y, roof - 0.1f, roof + 0.1f);
        Assert.InRange(track.Vehicle.Status.CurrentHealth, 880, 900);
    }

    [Fact]
    public void He_jumps_out_in_the_air_and_the_machine_comes_down_with_its_rotor_running_out()
    {
        using var track = new Track();
        var yard = track.Yard;
        track.Drive<HelicopterPlayerActor>(Helicopter, Track.Start);
        yard.Run(3);
        yard.Hold("Space", 5);
        var engine = (HelicopterVehicleParent)track.Vehicle.Model.VehicleParent!;
        yard.Hold("E", 0.1);
        double outside = track.Until(() => track.Yard.Actor is not (nameof(GetOutFromCarPlayerActor) or nameof(HelicopterPlayerActor)), 4);
        engine = (HelicopterVehicleParent)track.Vehicle.Model.VehicleParent!;
        float force = engine.EngineForce;
        yard.Run(1);
        output.WriteLine($"outside after {outside + 0.1:0.0} s, {force:0.0} to {engine.EngineForce:0.0}");
        Assert.Equal(force - 1, engine.EngineForce, 0.05);
        Assert.True(yard.Player.GetPlayerPosition().Y < track.Place.Y);
        Assert.True(track.Vehicle.Body.Velocity.Y < -5);
        Assert.Equal(1, track.Holders);
    }
}
