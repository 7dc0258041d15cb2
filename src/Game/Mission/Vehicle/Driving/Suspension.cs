using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The position of a wheel in a model.</summary>
/// <param name="Hub">In the vehicle's space; its height is the tyre's radius.</param>
/// <param name="Visual">The part of the model that shows it.</param>
/// <param name="IsOnFork">It hangs on the handlebar, which steers it and along which it springs.</param>
/// <param name="IsInTrack">It runs in the belt of a tank, and is never seen to turn aside.</param>
public readonly record struct WheelMount(Vector3 Hub, Transform? Visual = null, bool IsOnFork = false, bool IsInTrack = false);

/// <summary>The suspension of one wheel: pushes the body off the ground and passes drive, brakes and steering on.</summary>
public sealed class Suspension
{
    private const float Gravity = 9.81f;

    private readonly CarVehicleParent vp;
    private readonly Vector3 mount;
    private readonly Vector3 localSpringDirection;
    private readonly Quaternion initialRotation;

    /// <summary>Share of the lock of each axle. Wheels between the outermost ones steer less, so that all roll round one point.</summary>
    private readonly float steerShare;

    private Suspension(CarVehicleParent vp, AxlePreset axle, WheelMount wheel, float shareOfWeight, float steerShare)
    {
        (this.vp, Axle, this.steerShare) = (vp, axle, steerShare);

        // Struts look outwards, so a wheel's own x runs backwards on the right and forwards on the left.
        FlippedSideFactor = wheel.Hub.X.Sign();
        initialRotation = Rotations.Yaw(90 * FlippedSideFactor);
        float caster = MathF.Sin(float.DegreesToRadians(axle.CasterAngle)), side = MathF.Sin(float.DegreesToRadians(axle.SideAngle));
        localSpringDirection = new Vector3(-FlippedSideFactor * caster, MathF.Max(MathF.Abs(caster), MathF.Abs(side)) - 1, -side).Unit();

        // Hung so that it carries its share of the weight at the height that the model was drawn at.
        RestCompression = 1 - MathF.Pow(Gravity * shareOfWeight / axle.SpringForce, 1 / MathF.Max(1, axle.SpringExponent));
        mount = wheel.Hub + Vector3.UnitY * (axle.SuspensionDistance * RestCompression);
        Wheel = new(vp, this, wheel);
    }

    public AxlePreset Axle { get; }

    public Wheel Wheel { get; }

    public DriveForce TargetDrive { get; } = new();

    /// <summary>-1 for a wheel on the left, else 1.</summary>
    public float FlippedSideFactor { get; }

    /// <summary>How far it sits ahead of the vehicle's origin, in metres.</summary>
    public float Ahead => mount.Z;

    /// <summary>How far the steering has turned it, from -1 to 1.</summary>
    public float SteerAngle { get; set; }

    public float SteerDegrees => MathF.Abs(SteerAngle) * steerShare * (SteerAngle > 0 ? Axle.SteerRangeMax : Axle.SteerRangeMin);

    /// <summary>How far the wheel hangs out: 0 is fully compressed, 1 fully extended.</summary>
    public float Compression { get; private set; }

    /// <summary>How much further the ground has pressed it in within the last step, as a share of its way.</summary>
    public float Blow { get; private set; }

    /// <summary>The compression of a vehicle at rest.</summary>
    public float RestCompression { get; }

    internal Suspension? OppositeWheel { get; private set; }

    internal Vector3 MaxCompressPoint { get; private set; }

    internal Vector3 SpringDirection { get; private set; }

    /// <summary>The point where the tyre's grip pulls at the body.</summary>
    internal Vector3 GripPoint { get; private set; }

    internal Quaternion Rotation { get; private set; } = Quaternion.Identity;

    /// <summary>Makes the struts of a vehicle. Wheels ahead of the origin belong to the front axle.</summary>
    internal static Suspension[] Hang(CarVehicleParent vp, IReadOnlyList<WheelMount> wheels)
    {
        if (wheels.Count == 0) return [];
        float front = wheels.Max(wheel => wheel.Hub.Z), rear = wheels.Min(wheel => wheel.Hub.Z);
        float onFront = Numbers.InverseLerp(rear, front, vp.Preset.CenterOfMassOffset.Z);
        int frontWheels = wheels.Count(wheel => wheel.Hub.Z > 0);
        Suspension[] struts = [.. wheels.Select(wheel => wheel.Hub.Z > 0
            ? new Suspension(vp, vp.Preset.Front, wheel, onFront / frontWheels, wheel.Hub.Z / front)
            : new Suspension(vp, vp.Preset.Rear, wheel, (1 - onFront) / (wheels.Count - frontWheels), wheel.Hub.Z / rear))];
        foreach (var strut in struts) strut.OppositeWheel = Array.Find(struts, other => other != strut && other.mount.Z == strut.mount.Z);
        return struts;
    }

    internal void ResetParameters()
    {
        (SteerAngle, Compression, Blow) = (0, RestCompression, 0);
        TargetDrive.Reset();
        TargetDrive.Active = Axle.DriveEnabled;
        Wheel.ResetParameters();
    }

    /// <summary>Lets the wheel look for the ground ahead of its first step.</summary>
    internal void FindGround()
    {
        GetSpringVectors();
        Wheel.Land();
    }

    internal void FixedUpdateProcess()
    {
        GetSpringVectors();
        float distance = Wheel.ContactPoint.Distance, before = Compression;
        Compression = Axle.SuspensionDistance > 0 ? (distance / Axle.SuspensionDistance).Clamp01() : 0;
        Blow = before - Compression;
        if (Wheel.Grounded) ApplySuspensionForce(penetration: MathF.Min(0, distance));
        TargetDrive.Active = Axle.DriveEnabled || vp.DrivenWheelsHang;
        TargetDrive.FeedbackRPM = Wheel.TargetDrive.FeedbackRPM;
        Wheel.TargetDrive.SetDrive(TargetDrive);
    }

    internal void UpdateProcessFake(float velMag, float? compression)
    {
        Compression = compression ?? RestCompression;
        Wheel.UpdateProcessFake(velMag);
    }

    private void GetSpringVectors()
    {
        var place = vp.Body.Transform;
        Rotation = place.Rotation * initialRotation;
        MaxCompressPoint = place.ToWorld(mount);
        GripPoint = place.ToWorld(mount with { Y = Axle.GripHeight });
        SpringDirection = Vector3.Transform(localSpringDirection, Rotation);
    }

    private void ApplySuspensionForce(float penetration)
    {
        var (body, normal) = (vp.Body, vp.GroundNormal);
        float rising = Vector3.Dot(body.VelocityAt(MaxCompressPoint), normal);

        // A leaning two-wheeler is pushed along its own strut.
        var direction = Axle.LeaningForce ? Numbers.Lerp(vp.UpDir, normal, MathF.Pow(MathF.Abs(Vector3.Dot(normal, vp.UpDir)), 5)) : normal;
        float pressed = MathF.Pow(Axle.SpringForceCurve[1 - Compression], MathF.Max(1, Axle.SpringExponent));
        var push = direction * (Axle.SpringForce * (pressed - Axle.SpringDampening * Math.Clamp(rising, -1, 1)));
        if (Compression.IsZero()) push -= normal * ((Math.Clamp(rising, -Axle.HardContactSensitivity, 0) + penetration) * Axle.HardContactForce);
        body.PushAt(push, Wheel.ContactPoint.Point, ForceMode.Acceleration);
    }
}
