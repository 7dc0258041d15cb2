using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>A steering wheel or handlebar of a model.</summary>
/// <param name="Axis">In the space of its parent; a positive turn about it steers right.</param>
/// <param name="SteerRange">Degrees at full lock.</param>
public sealed record RotationPart(Transform Part, Vector3 Axis, float SteerRange)
{
    public void Rotate(float steerAngle) => Part.LocalRotation = Rotations.About(Axis, steerAngle * SteerRange);
}

/// <summary>Limits the steering by speed and smooths it in time, so that a key press is not full lock at once.</summary>
public sealed class SteeringControl(CarVehicleParent vp, RotationPart? rotationPart)
{
    private const float ShowSeconds = 0.03f;

    private readonly SteeringControlPreset preset = vp.Preset.Steering;
    private float riseInputTimer;
    private float shownAngle;

    /// <summary>How far the wheels are turned, from -1 at full lock to the left to 1.</summary>
    public float SteerAngle { get; private set; }

    internal void ResetParameters()
    {
        SteerAngle = riseInputTimer = shownAngle = 0;
        Show(0);
    }

    internal void FixedUpdateProcess()
    {
        bool isHeld = MathF.Abs(vp.SteerInput) >= preset.BlindArea;
        riseInputTimer = isHeld ? riseInputTimer + Clock.Step : 0;
        Steer(vp.SteerInput, vp.LocalVelocity.Z, isHeld ? preset.SteerRate * preset.SteerPerTimeCurve[riseInputTimer] : preset.AlignRate);
    }

    internal void UpdateProcessFake(float velMag, float steering, float delta) => Steer(steering, velMag, preset.SteerRate * delta / Clock.Step);

    internal void Show(float delta)
    {
        shownAngle += (SteerAngle - shownAngle) * Numbers.Approach(ShowSeconds, delta);
        rotationPart?.Rotate(shownAngle);
    }

    private void Steer(float input, float speed, float rate)
    {
        SteerAngle = Numbers.Lerp(SteerAngle, preset.SteerCurve[MathF.Abs(speed)] * input, rate);
        foreach (var strut in vp.Suspensions) strut.SteerAngle = SteerAngle * strut.Axle.SteerFactor;
    }
}
