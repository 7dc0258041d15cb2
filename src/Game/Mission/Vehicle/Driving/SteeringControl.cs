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

    /// <summary>Factor of the speed by which the steering is limited while it reverses: there the nose swings round twice as far.</summary>
    private const float ReverseStretch = 2.5f;

    private readonly SteeringControlPreset preset = vp.Preset.Steering;
    private float riseInputTimer;
    private float shownAngle;
    private float restAngle;

    /// <summary>How far the wheels are turned, from -1 at full lock to the left to 1.</summary>
    public float SteerAngle { get; private set; }

    /// <summary>Sets the rate in radians a second at which the vehicle turns while it is not steered, until the next step.</summary>
    /// <param name="length">Of the vehicle, in metres.</param>
    internal void TurnWhenLetGo(float rate, float length)
    {
        const float wheelbase = 0.6f;    // as a share of the length
        float speed = MathF.Max(1, MathF.Abs(vp.LocalVelocity.Z)), degrees = float.RadiansToDegrees(MathF.Atan(rate * length * wheelbase / speed));
        restAngle = degrees / vp.Preset.Front.SteerRangeMax;
    }

    internal void ResetParameters()
    {
        SteerAngle = riseInputTimer = shownAngle = restAngle = 0;
        Show(0);
    }

    internal void FixedUpdateProcess()
    {
        bool isHeld = MathF.Abs(vp.SteerInput) >= preset.BlindArea;
        riseInputTimer = isHeld ? riseInputTimer + Clock.Step : 0;
        float speed = vp.LocalVelocity.Z;
        if (isHeld) Steer(vp.SteerInput * Allowed(speed < 0 ? speed * ReverseStretch : speed), preset.SteerRate * preset.SteerPerTimeCurve[riseInputTimer]);
        else Steer(restAngle, preset.AlignRate);
        restAngle = 0;
    }

    internal void UpdateProcessFake(float velMag, float steering, float delta) => Steer(Allowed(velMag) * steering, preset.SteerRate * delta / Clock.Step);

    internal void Show(float delta)
    {
        shownAngle += (SteerAngle - shownAngle) * Numbers.Approach(ShowSeconds, delta);
        rotationPart?.Rotate(shownAngle);
    }

    private float Allowed(float speed) => preset.SteerCurve[MathF.Abs(speed)];

    private void Steer(float angle, float rate)
    {
        SteerAngle = Numbers.Lerp(SteerAngle, angle, rate);
        foreach (var strut in vp.Suspensions) strut.SteerAngle = SteerAngle * strut.Axle.SteerFactor;
    }
}
