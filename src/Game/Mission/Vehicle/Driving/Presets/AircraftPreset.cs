using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>Handling of a plane, in metres, seconds and degrees.</summary>
public sealed record AircraftPreset
{
    /// <summary>Speed from which its wings carry it, in metres a second. In the air they do so down to half of that.</summary>
    public float TakeoffSpeed { get; init; } = 7;

    /// <summary>Acceleration with which the propeller pulls it along the ground, in metres a second squared.</summary>
    public float Thrust { get; init; } = 4;

    /// <summary>Height above the ground below which the gear is out, in metres.</summary>
    public float GroundCheckDistance { get; init; } = 5;

    /// <summary>Height above the sea that it can reach.</summary>
    public float MaxHeight { get; init; } = 365;

    /// <summary>Degrees that the propeller turns in a second for each metre a second, and at least.</summary>
    public float BladeRotationSpeed { get; init; } = 60;

    public float LeastBladeSpeed { get; init; } = 900;

    /// <summary>Degrees by which it rocks, by the seconds of a minute.</summary>
    public Curve TurbulenceCurve { get; init; } = Curve.Constant(0);

    /// <summary>Degrees by which each leg of the gear folds: the front one about x, those at the sides about z.</summary>
    public Vector2 GearFold { get; init; } = new(95, 85);
}
