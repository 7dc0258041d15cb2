using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Mission.Vehicle.Driving.Presets;

/// <summary>Settings of a <see cref="VehicleAssist"/>.</summary>
public sealed record VehicleAssistPreset
{
    /// <summary>Whether it helps on the ground only while all wheels touch it.</summary>
    public bool BasedOnWheelsGrounded { get; init; }

    public float DriftSpinAssist { get; init; }

    public float DriftSpinSpeed { get; init; }

    public float DriftSpinExponent { get; init; } = 1;

    /// <summary>Whether steering sets the angle of a slide, up to <see cref="MaxDriftAngle"/>, and not how fast the vehicle turns in it.</summary>
    public bool AutoSteerDrift { get; init; }

    public float MaxDriftAngle { get; init; } = 70;

    /// <summary>Spin of a slide, by metres a second sideways. Where it rises from the very start, every fast bend ends in a spin.</summary>
    public Curve DriftSpinCurve { get; init; } = Curve.Lines((0, 0), (10, 1));

    public float DriftPush { get; init; }

    public bool StraightenAssist { get; init; }

    public float Downforce { get; init; } = 1;

    public Curve DownforceCurve { get; init; } = Curve.Lines((0, 0), (20, 1));

    /// <summary>Whether the downforce also acts in flight.</summary>
    public bool ApplyDownforceInAir { get; init; }

    /// <summary>Whether the downforce becomes a lift while it reverses.</summary>
    public bool InvertDownforceInReverse { get; init; }

    public bool AutoRollOver { get; init; }

    /// <summary>
    /// Length of the ray that finds an overturned vehicle. It must reach beyond the farthest edge of the roof, or the vehicle stays on it.
    /// </summary>
    public float RollCheckDistance { get; init; } = 1;

    public float RollOverForce { get; init; } = 1;

    public float RollSpeedThreshold { get; init; }

    public float InitialAngularDrag { get; init; } = 0.05f;

    public bool AngularDragOnJump { get; init; }

    public float DefaultDrag { get; init; }

    public float WaterDrag { get; init; } = 2;

    public float FallSpeedLimit { get; init; } = float.PositiveInfinity;

    /// <summary>Whether the limit also holds for the way up.</summary>
    public bool ApplyFallLimitUpwards { get; init; }

    /// <summary>How the driver turns the vehicle in flight: pitch, yaw and roll.</summary>
    public Vector3 FlipPower { get; init; } = new(1, 0, -1);

    /// <summary>How it levels itself in flight.</summary>
    public Vector3 RotationCorrection { get; init; } = new(1, 0, 5);

    public Curve RightDotForceCurve { get; init; } = Curve.Lines((0, 0), (0.5f, 5), (1, 30));

    public Curve SpeedScaleCurve { get; init; } = Curve.Lines((0, 0.1f), (7, 1), (20, 0.1f));
}

/// <summary>Settings of a <see cref="VehicleBalance"/>.</summary>
public sealed record VehicleBalancePreset
{
    /// <summary>How far it leans in pitch, yaw and roll; a factor f leans by atan(f / (1 - f)). A vehicle without any has no balance.</summary>
    public Vector3 LeanFactor { get; init; }

    public float LeanSmoothness { get; init; }

    public Curve LeanRollCurve { get; init; } = Curve.Lines((0, 0), (10, 1));

    public Curve LeanPitchCurve { get; init; } = Curve.Lines((0, 0), (1, 1));

    public Curve LeanYawCurve { get; init; } = Curve.Lines((0, 0), (1, 1));

    public float SlideLeanFactor { get; init; } = 1;

    public float EndoSpeedThreshold { get; init; }

    public float PitchExponent { get; init; } = 1;

    /// <summary>Torque with which the rider pitches in the air, in newton metres.</summary>
    public float PitchForce { get; init; } = 2000;

    public float DotFactor { get; init; } = 10;

    public float TorqueForce { get; init; } = 25;

    /// <summary>Whether it is pushed off where it or its ground stands too steeply: nobody rides along a wall.</summary>
    public bool ForcedInstabilityOnWalls { get; init; } = true;

    public RangedFloat InstabilityDotRange { get; init; } = new(-0.3f, 0.1f);

    public float InstabilityForce { get; init; } = 1;
}
