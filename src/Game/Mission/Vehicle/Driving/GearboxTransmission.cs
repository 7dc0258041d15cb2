using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>A ratio, 0 for neutral and negative for reverse, with the range of wheel speeds that it serves.</summary>
public readonly record struct Gear(float Ratio, float MinRPM, float MaxRPM);

/// <summary>An automatic gearbox. It shifts by the speed of the wheels, within ranges that follow from the motor's torque curve.</summary>
public class GearboxTransmission(CarVehicleParent vp)
{
    private readonly GearboxTransmissionPreset preset = vp.Preset.Gearbox;
    private readonly DriveForce newDrive = new();

    /// <summary>Its ratios: reverse gears first, then neutral, then the forward gears.</summary>
    public Gear[] Gears { get; } = CalculateRpmRanges(vp.Preset.Gearbox.Ratios, vp.Preset.Motor.MaxRPM);

    /// <summary>Drive that the motor sets.</summary>
    public DriveForce TargetDrive { get; } = new();

    public int CurrentGear { get; protected set; }

    /// <summary>Steps without drive that are left of a shift.</summary>
    public int ShiftTime { get; private set; }

    protected CarVehicleParent Vehicle => vp;

    protected int FirstGear => Array.FindIndex(Gears, gear => gear.Ratio == 0) + 1;

    public static Gear[] CalculateRpmRanges(float[] ratios, float maxRPM)
    {
        const float used = 0.55f;
        var gears = new Gear[ratios.Length];
        for (int i = 0; i < gears.Length; i++)
        {
            var (ratio, previous, next) = (ratios[i], ratios[Math.Max(i - 1, 0)], ratios[Math.Min(i + 1, ratios.Length - 1)]);
            float own = ratio == 0 ? 0 : maxRPM / ratio;
            float min = ratio < 0 ? own : ratio == 0 || previous == 0 ? 0 : maxRPM / previous - (own - maxRPM / previous) / 2;
            float max = ratio > 0 ? own : ratio == 0 || next == 0 ? 0 : maxRPM / next + (maxRPM / next - own) / 2;
            gears[i] = new(ratio, min * used, max * used);
        }

        return gears;
    }

    public void ResetParameters()
    {
        (CurrentGear, ShiftTime) = (Math.Clamp(preset.StartGear, 0, Gears.Length - 1), 0);
        TargetDrive.Reset();
    }

    public void FixedUpdateProcess()
    {
        ShiftTime = Math.Max(0, ShiftTime - 1);
        float ratio = Gears[CurrentGear].Ratio;
        bool drives = ratio != 0 && ShiftTime == 0;

        // A tank turns its tracks either way by the pedals.
        float rpm = preset.SkidSteerDrive ? MathF.Abs(TargetDrive.Rpm) * (vp.AccelInput - vp.BrakeInput).Sign() : TargetDrive.Rpm;
        newDrive.Rpm = drives ? rpm / ratio : 0;
        newDrive.Torque = drives ? TargetDrive.Torque * MathF.Abs(ratio) : 0;
        ChooseGear(ratio == 0 ? 0 : TargetDrive.FeedbackRPM / MathF.Abs(ratio));
        SetOutputDrives(ratio);
    }

    public void ShiftToGear(int gear) => (CurrentGear, ShiftTime) = (Math.Clamp(gear, 0, Gears.Length - 1), preset.ShiftDelay);

    /// <param name="wheelRPM">The speed of the driven wheels.</param>
    protected virtual void ChooseGear(float wheelRPM)
    {
        if (ShiftTime > 0 || vp.GroundedWheels == 0) return;
        if (preset.SkidSteerDrive)
        {
            if (Gears[CurrentGear].Ratio <= 0) ShiftToGear(FirstGear);
            return;
        }

        if (MathF.Abs(vp.LocalVelocity.Z) <= 1 && vp.AccelInput <= 0 && vp.BrakeInput <= 0) return;
        var (upper, lower) = (Neighbour(1), Neighbour(-1));
        if (upper != CurrentGear && WantsUpshift(Gears[CurrentGear], Gears[upper], wheelRPM)) ShiftToGear(upper);
        else if (lower != CurrentGear && WantsDownshift(Gears[CurrentGear], Gears[lower], wheelRPM)) ShiftToGear(lower);
    }

    private bool WantsUpshift(Gear gear, Gear upper, float wheelRPM)
    {
        float speed = vp.LocalVelocity.Z, threshold = gear.Ratio < 0 ? MathF.Min(1, preset.ShiftThreshold) : preset.ShiftThreshold;
        if ((vp.BrakeInput > 0 && upper.Ratio >= 0) || (speed < 0 && vp.AccelInput <= 0)) return false;
        bool leavesReverse = gear.Ratio <= 0 && upper.Ratio > 0 && (!vp.Reversing || (vp.AccelInput > 0 && speed > gear.Ratio * 10));
        return leavesReverse || wheelRPM >= upper.MinRPM + (gear.MaxRPM - upper.MinRPM) * threshold;
    }

    private bool WantsDownshift(Gear gear, Gear lower, float wheelRPM)
    {
        float speed = vp.LocalVelocity.Z;
        if (lower.Ratio <= 0 && (vp.AccelInput > 0 || speed >= 1)) return false;

        // Wheels that spin on the spot look fast; a driver who pulls back must get his reverse gear all the same.
        if (vp.Reversing && speed < 1) return true;
        bool entersReverse = gear.Ratio >= 0 && lower.Ratio < 0 && (vp.Reversing || (vp.BrakeInput > 0 && speed < gear.Ratio * 10));
        return entersReverse || wheelRPM <= lower.MaxRPM - (lower.MaxRPM - gear.MinRPM) * preset.ShiftThreshold;
    }

    /// <summary>The next gear up or down that is not neutral.</summary>
    private int Neighbour(int direction)
    {
        int gear = Math.Clamp(CurrentGear + direction, 0, Gears.Length - 1);
        while (Gears[gear].Ratio == 0 && gear > 0 && gear < Gears.Length - 1) gear += direction;
        return gear;
    }

    private void SetOutputDrives(float ratio)
    {
        int active = 0;
        foreach (var strut in vp.Suspensions) active += strut.TargetDrive.Active ? 1 : 0;
        float feedback = 0;
        foreach (var strut in vp.Suspensions)
        {
            var drive = strut.TargetDrive;
            if (!drive.Active) continue;
            drive.SetDrive(newDrive, MathF.Pow(1f / active, preset.DriveDividePower));
            feedback += (preset.SkidSteerDrive ? MathF.Abs(drive.FeedbackRPM) : drive.FeedbackRPM) / active;
        }

        TargetDrive.FeedbackRPM = feedback * ratio;
    }
}
