using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>Keeps two-wheelers upright and leans them into bends.</summary>
public sealed class VehicleBalance(CarVehicleParent vp)
{
    private readonly VehicleBalancePreset preset = vp.Preset.Balance;
    private Vector3 targetLeanActual;

    internal void ResetParameters() => targetLeanActual = Vector3.Zero;

    internal void FixedUpdateProcess()
    {
        // Faster than the threshold the rider can lift the front wheel, but not the rear one.
        if (vp.GroundedWheels > 0) ApplyLean(Math.Clamp(vp.PitchInput, -1, vp.VelocityMagnitude > preset.EndoSpeedThreshold ? 0 : 1));
        else vp.Body.TwistLocal(new(vp.PitchInput * preset.PitchForce, 0, 0));
    }

    private void ApplyLean(float pitch)
    {
        var wall = preset.InstabilityDotRange;
        if (preset.ForcedInstabilityOnWalls && (wall.InRange(vp.UpDot) || wall.InRange(vp.WheelNormalAverage.Y)))
        {
            vp.Body.Push(vp.UpDir * preset.InstabilityForce, ForceMode.Acceleration);
            return;
        }

        // All signs below rest on the first of these pointing LEFT.
        Vector3 left = vp.FromGround(Vector3.UnitX), front = vp.FromGround(Vector3.UnitY), up = vp.GroundNormal;
        targetLeanActual = Numbers.Lerp(targetLeanActual, vp.FromGround(TargetLean(pitch, front)), 1 - preset.LeanSmoothness).Unit();

        var spin = vp.LocalAngularVel;
        float pitching = preset.LeanPitchCurve[MathF.Abs(pitch)] * (spin.X - preset.DotFactor * Vector3.Dot(vp.ForwardDir, targetLeanActual));
        float rolling = -preset.DotFactor * Vector3.Dot(vp.RightDir, targetLeanActual) - spin.Z;
        var torque = (left * pitching + front * rolling) * preset.TorqueForce;
        if (vp.GroundedWheels == 1)
        {
            float yaw = preset.LeanFactor.Y * vp.SteerInput - vp.ToGround(vp.Body.AngularVelocity).Z;
            torque += up * (yaw * (preset.TorqueForce * preset.LeanYawCurve[MathF.Abs(vp.SteerInput)] + (preset.LeanFactor.Y > 0 ? 1 : 0)));
        }

        vp.Body.Twist(torque, ForceMode.Acceleration);
    }

    /// <summary>Where the rider wants the top of the vehicle, in the ground frame.</summary>
    private Vector3 TargetLean(float pitch, Vector3 front)
    {
        var (factor, normal) = (preset.LeanFactor, vp.WheelNormalAverage);

        // A steeply pitched bike follows the ground, any other stands upright.
        var still = vp.ToGround(normal.Y <= 1e-5f ? normal : Numbers.Lerp(Vector3.UnitY, normal, 2 * MathF.Abs(front.Y)));
        float roll = vp.RollInput, mostSlide = factor.Z * preset.SlideLeanFactor;
        float slide = Math.Clamp(vp.LocalVelocity.X * preset.SlideLeanFactor, -mostSlide, mostSlide);
        float bend = Math.Clamp(slide - preset.LeanRollCurve[MathF.Abs(vp.LocalVelocity.Z)] * factor.Z * roll, -factor.Z, factor.Z);
        return new(
            Numbers.Lerp(still.X, bend, MathF.Abs(roll)),
            factor.X * pitch.Sign() * MathF.Pow(MathF.Abs(pitch), preset.PitchExponent),
            still.Z * (1 - MathF.Max(MathF.Abs(factor.X * pitch), MathF.Abs(factor.Z * roll))));
    }
}
