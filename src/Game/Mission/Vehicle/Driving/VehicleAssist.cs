using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>Arcade driving aids: controllable slides, downforce, recovery from a roll, level flight, and the drag of water.</summary>
public sealed class VehicleAssist(CarVehicleParent vp)
{
    /// <summary>
    /// Speeds in metres a second between which the hand brake swings the tail round, the spin that it reaches with full lock, in radians a second, and how fast.
    /// </summary>
    private const float SwingFrom = 2.5f, SwingUpTo = 16, SwingSpin = 2.4f, SwingRate = 8;

    private const float AngularDragInAir = 2, GroundCheckDistance = 100, GroundSteepnessLimit = 0.5f;
    private const float UpDotThresholdRollInputProcess = 0.1f, MaxAngularSpeedRollInputProcess = 0.5f;
    private const int StepsOfJumpDrag = 20;

    /// <summary>Height above the ground from which a vehicle flies, in metres.</summary>
    private const float AirborneHeight = 5;

    /// <summary>Seconds after which a vehicle that has hung motionless hops, and the speed of that.</summary>
    private const float WedgedSeconds = 3, HopSpeed = 4, HopSeconds = 0.7f;

    /// <summary>Share of a spin that is taken in a second once the steering is let go, and the most of it, in radians a second squared.</summary>
    private const float StraightenRate = 20, MostStraightening = 12;

    private readonly VehicleAssistPreset preset = vp.Preset.Assist;

    /// <summary>Distance between its front and its rear wheels in metres; 0 for what has none, as a mech or a submarine.</summary>
    private readonly float wheelbase = vp.Suspensions is [] ? 0 : vp.Suspensions.Max(strut => strut.Ahead) - vp.Suspensions.Min(strut => strut.Ahead);

    private int angDragTime;
    private float wedgedTime, hopTime;

    /// <summary>Whether an overturned vehicle is righted. With nobody there to do it, it stays as it lies.</summary>
    public bool AutoRollOver { get; set; }

    /// <summary>Whether it is being rolled back on to its wheels.</summary>
    public bool RolledOver { get; private set; }

    /// <summary>Whether a hop is just freeing it.</summary>
    public bool IsHopping => hopTime > 0;

    private Body Body => vp.Body;

    /// <summary>Whether enough wheels are on the ground for the aids that need it: one, or all of them.</summary>
    private bool HasGrip => vp.GroundedWheels > 0 && (!preset.BasedOnWheelsGrounded || vp.GroundedWheels >= vp.Suspensions.Length);

    /// <summary>How much it slides, by its speed to the side. The power of a negative number is not a number: size first.</summary>
    private float Slide => preset.DriftSpinCurve[MathF.Pow(MathF.Abs(vp.LocalVelocity.X), preset.DriftSpinExponent)];

    internal void ResetParameters()
    {
        (angDragTime, wedgedTime, hopTime, RolledOver, AutoRollOver) = (0, 0, 0, false, preset.AutoRollOver);
        vp.VehicleBody?.AngularDrag = preset.InitialAngularDrag;
    }

    /// <summary>Frees it from what it hangs on.</summary>
    /// <param name="push">Change of its velocity, in metres a second.</param>
    internal void Hop(Vector3 push)
    {
        hopTime = HopSeconds;
        Body.Push(push, ForceMode.VelocityChange);
    }

    internal void FixedUpdateProcess()
    {
        hopTime -= Clock.Step;
        if (HasGrip || preset.ApplyDownforceInAir) PressDown();
        if (vp.GroundedWheels > 0) HelpOnGround();
        else if (preset.AngularDragOnJump)
        {
            angDragTime = Math.Max(0, angDragTime - 1);
            Body.AngularDrag = angDragTime > 0 && vp.UpDot > 0.5f ? AngularDragInAir : preset.InitialAngularDrag;
        }

        bool isInWater = vp.VehicleEnv == VehicleEnvironment.Water;
        if (AutoRollOver) RollOver(mayHop: !isInWater);
        float rise = vp.LocalVelocity.Y;
        if ((preset.ApplyFallLimitUpwards ? MathF.Abs(rise) : -rise) > preset.FallSpeedLimit) Body.Push(vp.UpDir * -rise, ForceMode.Acceleration);
        if (vp.UseRollAssist && !isInWater && vp.GroundedWheels < vp.Suspensions.Length) FlipAssistProcess();
        Body.Drag = isInWater ? preset.WaterDrag : preset.DefaultDrag;
    }

    private void HelpOnGround()
    {
        angDragTime = StepsOfJumpDrag;
        Body.AngularDrag = preset.InitialAngularDrag;
        if (!HasGrip) return;
        if (preset.DriftSpinAssist > 0) SpinAssist();
        if (vp.HandBrakeInput > 0 && vp.Suspensions.Length > 3) SwingTail();
        if (preset.StraightenAssist) StraightenUp();
        if (preset.DriftPush > 0) DriftPush();
    }

    private void PressDown()
    {
        float force = preset.DownforceCurve[MathF.Abs(vp.LocalVelocity.Z)] * preset.Downforce;
        bool lifts = preset.InvertDownforceInReverse && vp.LocalVelocity.Z < 0;
        Body.Push(vp.UpDir * (lifts ? force : -force), ForceMode.Acceleration);
        if (lifts) Body.TwistLocal(Vector3.UnitX * force, ForceMode.Acceleration);
    }

    private void SpinAssist()
    {
        var velocity = vp.LocalVelocity;
        float steer = vp.SteerInput, spin = vp.LocalAngularVel.Y, wanted;
        if (preset.AutoSteerDrift)
        {
            // Backwards it would spin the car faster and faster.
            if (velocity.Z < 0) return;
            float side = MathF.Sign(steer);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(-(side == velocity.X.Sign() ? side : steer) * preset.MaxDriftAngle));
            Vector3 heading = velocity.Flat().Unit(), drift = new(sin, 0, cos), missing = heading - drift;
            wanted = side * missing.Length() * missing.Z.Sign() * preset.DriftSpinSpeed - spin * Vector3.Dot(heading, drift).Clamp01() * 2;
        }
        else
        {
            bool isBacking = velocity.Z < 0 && vp.BrakeInput > 0 && vp.BrakeInput >= vp.AccelInput;
            wanted = steer * preset.DriftSpinSpeed * (isBacking ? -1 : 1);
        }

        Twist(0, (wanted - spin) * preset.DriftSpinAssist * Slide, 0);
    }

    /// <summary>Ends a turn with the steering. By its tyres alone the body would spin on for a quarter of a second after the wheels stand straight.</summary>
    private void StraightenUp()
    {
        if (vp.HandBrakeInput > 0 || !vp.SteerInput.IsZero()) return;
        float spin = vp.LocalAngularVel.Y, asked = vp.LocalVelocity.Z * MathF.Tan(float.DegreesToRadians(vp.Suspensions[0].SteerDegrees)) / wheelbase;
        float tooMuch = spin - Math.Clamp(asked, MathF.Min(0, spin), MathF.Max(0, spin));
        Twist(0, Math.Clamp(-tooMuch * StraightenRate, -MostStraightening, MostStraightening) * (1 - Slide), 0);
    }

    /// <summary>Brings the tail round on the hand brake at a street corner's speed, at which the tyres alone would only stop the car.</summary>
    private void SwingTail()
    {
        float speed = vp.LocalVelocity.Z, share = ((speed - SwingFrom) / SwingFrom).Clamp01() * ((SwingUpTo - speed) / SwingFrom).Clamp01();
        float missing = vp.SteerInput * SwingSpin - vp.LocalAngularVel.Y;
        if (missing * vp.SteerInput > 0) Twist(0, missing * SwingRate * share, 0);
    }

    /// <summary>Pushes against the slide and along the drive.</summary>
    private void DriftPush()
    {
        var velocity = vp.LocalVelocity;
        float along = MathF.Abs(Vector3.Dot(vp.ForwardDir, Body.Velocity.Unit()));
        float push = MathF.Abs(preset.DriftPush * velocity.X * (vp.AccelInput - vp.BrakeInput) * (1 - along));
        Body.Push(vp.FromGround(new(push * velocity.X.Sign(), push * velocity.Z.Sign(), 0)), ForceMode.Acceleration);
    }

    private void RollOver(bool mayHop)
    {
        // A wheel that touches a parapet from the side carries nothing.
        bool hangs = (vp.GroundedWheels == 0 || vp.UpDot < 0.5f) && vp.VelocityMagnitude < preset.RollSpeedThreshold, lies = hangs && vp.UpDot < 0.8f;
        RolledOver = lies && (LiesOn(vp.UpDir) || LiesOn(vp.RightDir) || LiesOn(-vp.RightDir));
        if (RolledOver) Twist(0, 0, -vp.RightDot.Sign() * preset.RollOverForce);

        // A motorbike can come to rest on its nose, where no roll brings it down.
        else if (lies && (LiesOn(vp.ForwardDir) || LiesOn(-vp.ForwardDir))) Twist(vp.ForwardDot.Sign() * preset.RollOverForce, 0, 0);

        // Wedged between two walls, or flat on its belly, no turning helps. A hop every few seconds does.
        wedgedTime = mayHop && hangs && vp.VelocityMagnitude < 0.5f ? wedgedTime + Clock.Step : 0;
        if (wedgedTime < WedgedSeconds) return;
        wedgedTime = 0;

        // It comes down upright, away from whatever it leant on.
        var upright = Vector3.Cross(vp.UpDir, Vector3.UnitY);
        if (lies && upright != Vector3.Zero) Body.AngularVelocity = upright.Unit() * (MathF.Acos(Math.Clamp(vp.UpDot, -1, 1)) / HopSeconds);
        Hop((Vector3.UnitY + vp.UpDir.Flat() / 2 + vp.ForwardDir * ((vp.AccelInput - vp.BrakeInput) / 2)) * HopSpeed);
    }

    private bool LiesOn(Vector3 direction) => Cast(direction, preset.RollCheckDistance).Found;

    private void FlipAssistProcess()
    {
        if (vp.GroundedWheels == 0 && !Cast(-Vector3.UnitY, AirborneHeight).Found) Fly();
        else if (!vp.RollInput.IsZero()) TipBack();
    }

    private void Fly()
    {
        Vector3 spin = vp.LocalAngularVel, power = preset.FlipPower, input = new(vp.PitchInput, 0, vp.RollInput), wanted = input * power;
        Twist(Turn(power.X, input.X, spin.X), Turn(power.Y, input.Y, spin.Y), Turn(power.Z, input.Z, spin.Z));

        // Whatever the driver does not turn is calmed, and levelled to the ground that he is going to land on.
        var course = Rotations.Look(Vector3.UnitY, Body.Velocity);
        var landing = Cast(Body.Velocity - Vector3.UnitY, GroundCheckDistance);
        var normal = landing.Found && landing.Normal.Y >= GroundSteepnessLimit ? landing.Normal : Vector3.UnitY;
        float up = Vector3.Dot(vp.UpDir, normal), forward = Vector3.Dot(vp.ForwardDir, normal), right = Vector3.Dot(vp.RightDir, normal);
        var correction = preset.RotationCorrection;
        var levelling = new Vector3(
            forward * (1 - MathF.Abs(right)) * correction.X,
            MathF.Abs(up) * Vector3.Dot(vp.ForwardDir, Vector3.Transform(Vector3.UnitX, course)) * correction.Y,
            -right * (1 - MathF.Abs(forward)) * correction.Z) - 10 * up * up * spin;
        float ahead = Vector3.Dot(vp.ForwardDir, Vector3.Transform(Vector3.UnitY, course));
        float yaw = (vp.SqrVelocityMagnitude > 5 ? Calm(ahead, spin.Y) : 0) + (vp.SqrVelocityMagnitude > 10 ? levelling.Y : 0);
        Twist(
            wanted.X.IsZero() ? Calm(vp.UpDot, spin.X) + levelling.X : 0,
            yaw,
            wanted.Z.IsZero() ? Calm(vp.UpDot, spin.Z) + levelling.Z : 0);

        static float Calm(float level, float spin) => -spin * 10 * MathF.Pow(level.Clamp01(), Math.Clamp(10 - MathF.Abs(spin), 2, 10));

        static float Turn(float power, float input, float spin)
            => MathF.Abs(spin) > 1 && !input.IsZero() && (input * power.Sign()).Sign() != spin.Sign()
                ? -MathF.Abs(power) * spin
                : input * power - MathF.Abs(power) * spin * (1 - MathF.Abs(input));
    }

    /// <summary>Puts a tilted vehicle back on its wheels when it is steered towards the side that hangs in the air.</summary>
    private void TipBack()
    {
        float roll = vp.RollInput, spin = vp.LocalAngularVel.Z;
        bool isFast = MathF.Abs(spin) > MaxAngularSpeedRollInputProcess, helps = roll.Sign() == vp.RightDot.Sign();
        if (vp.UpDot <= UpDotThresholdRollInputProcess)
        {
            if (!isFast && helps) Body.TwistLocal(new(0, 0, -roll), ForceMode.VelocityChange);
            return;
        }

        if (vp.GroundedWheels > 0 ? isFast || !helps : isFast && roll.Sign() != spin.Sign()) return;
        Twist(0, 0, -roll * preset.RightDotForceCurve[MathF.Abs(vp.RightDot)] * preset.SpeedScaleCurve[vp.VelocityMagnitude]);
    }

    private Hit Cast(Vector3 direction, float length) => Body.World.Physics.Ray(Body.WorldCentreOfMass, direction, length, vp.Ground);

    private void Twist(float x, float y, float z) => Body.TwistLocal(new(x, y, z), ForceMode.Acceleration);
}
