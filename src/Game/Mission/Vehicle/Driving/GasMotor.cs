using Halyard.Engine.Maths;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The base of engines.</summary>
public abstract class Motor
{
    public abstract void ResetParameters();

    public abstract void FixedUpdateProcess();

    /// <summary>Engine speed as a share of its highest, for the sound. Call it once a frame.</summary>
    public abstract float GetTargetPitch();

    /// <summary>How hard it pulls, from 0 to 1, for the sound.</summary>
    public virtual float Load => 1;

    /// <summary>Poses what it moves on the model, once a frame.</summary>
    public virtual void Show(float delta) { }
}

/// <summary>Converts the throttle into a target speed and a torque, by the speed of the wheels.</summary>
public sealed class GasMotor(CarVehicleParent vp) : Motor
{
    /// <summary>Share of the wheels' speed that the motor feels in reverse, which keeps it eager.</summary>
    private const float ReverseFeedback = 0.4f;

    /// <summary>Share of its highest speed at which it roars under full throttle while the wheels stand, as with a slipping clutch.</summary>
    private const float ClutchSpeed = 0.3f;

    private readonly GasMotorPreset preset = vp.Preset.Motor;
    private readonly DriveForce targetDrive = new();
    private float actualAccel;
    private float airPitch = 1;

    public override float Load => MathF.Abs(actualAccel);

    public override void ResetParameters()
    {
        (actualAccel, airPitch) = (0, 1);
        targetDrive.Reset();
    }

    public override void FixedUpdateProcess()
    {
        actualAccel = vp.Reversing && vp.AccelInput < 1e-5f ? vp.BrakeInput : vp.AccelInput;
        float throttle = preset.CanReverse ? actualAccel : actualAccel.Clamp01();
        float input = preset.InputCurve[MathF.Abs(throttle)] * throttle.Sign();
        targetDrive.Rpm = Numbers.Lerp(targetDrive.Rpm, input * preset.MaxRPM, 1 - preset.Inertia);
        targetDrive.Torque = targetDrive.FeedbackRPM > targetDrive.Rpm ? 0
            : preset.TorqueCurve[targetDrive.FeedbackRPM / 1000]
                * Numbers.Lerp(targetDrive.Torque, input != 0 ? preset.Power : 0, 1 - preset.Inertia);

        var output = vp.Gearbox.TargetDrive;
        output.SetDrive(targetDrive);
        targetDrive.FeedbackRPM = output.FeedbackRPM * (vp.Reversing ? ReverseFeedback : 1);
    }

    /// <summary>The speed of the motor for the sound. The note dips at a shift, and sinks while the vehicle flies without throttle.</summary>
    public override float GetTargetPitch()
    {
        airPitch = vp.GroundedWheels > 0 || actualAccel != 0 ? 1 : Numbers.Lerp(airPitch, 0, vp.Body.Clock.Delta * 0.5f);
        var (left, delay) = (vp.Gearbox.ShiftTime, vp.Preset.Gearbox.ShiftDelay);
        float shift = left > 0 ? Math.Min(delay, left * left) / (float)delay : 1;
        float wheels = MathF.Abs(targetDrive.FeedbackRPM / preset.MaxRPM);
        return shift * airPitch * MathF.Max(wheels, vp.Preset.Gearbox.IsPedalled ? 0 : ClutchSpeed * Load);
    }
}
