using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Driving.Presets;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>The contact of a wheel with the ground.</summary>
public sealed class WheelContact
{
    public bool Grounded { get; internal set; }

    /// <summary>Distance from the highest place of the hub down to where it is, in metres.</summary>
    public float Distance { get; internal set; }

    public Vector3 Point { get; internal set; }

    public Vector3 Normal { get; internal set; }

    /// <summary>Velocity of the vehicle over the ground, in the wheel's axes.</summary>
    public Vector3 RelativeVelocity { get; internal set; }

    /// <summary>Velocity of the ground itself.</summary>
    public Vector3 Velocity { get; internal set; }

    public Collider? Col { get; internal set; }
}

/// <summary>The physics of a wheel: ground contact, rotation, and grip. Its own axes: x rolls, y is up, z is the axle.</summary>
public sealed class Wheel
{
    /// <summary>Height above its resting place by which a wheel is shown at most, in metres; any more and it would come through the wing.</summary>
    private const float MostShownRise = 0.1f, MostForkTravel = 0.07f;

    /// <summary>Seconds in which the picture follows the steps of the physics.</summary>
    private const float ShowSeconds = 0.015f;

    /// <summary>Steps from one look at what the ground is made of to the next, which costs as much as a ray.</summary>
    private const int StepsOfGround = 8;

    private readonly CarVehicleParent vp;
    private readonly Suspension strut;
    private readonly AxlePreset axle;
    private readonly WheelMount mount;
    private readonly Vector3 restPosition;
    private Quaternion steering = Quaternion.Identity;
    private Quaternion rotation = Quaternion.Identity;
    private Vector3 forceApplicationPoint;
    private Vector3 pointVelocity;
    private Vector3 frictionForce;
    private float shownSpin;
    private float shownSteer;
    private float shownRise;
    private int stepsToLook;

    internal Wheel(CarVehicleParent vp, Suspension strut, WheelMount mount)
    {
        (this.vp, this.strut, this.mount, axle) = (vp, strut, mount, strut.Axle);
        restPosition = mount.Visual?.LocalPosition ?? default;
    }

    public DriveForce TargetDrive { get; } = new();

    public WheelContact ContactPoint { get; } = new();

    public bool Grounded => ContactPoint.Grounded;

    public float TireRadius => mount.Hub.Y;

    public float TireWidth => axle.TireWidth;

    /// <summary>The speed that the ground imposes on it.</summary>
    public float RawRPM { get; private set; }

    /// <summary>Rotation speed after drive and brakes.</summary>
    public float CurrentRPM { get; private set; }

    public float ForwardSlip { get; private set; }

    public float SidewaysSlip { get; private set; }

    /// <summary>Share of the strut's travel at which the wheel is shown.</summary>
    public float TravelDist { get; private set; }

    public float AirTime { get; private set; }

    /// <summary>Whether it last rolled on grass, sand or soil.</summary>
    public bool IsOnSoftGround { get; private set; }

    /// <summary>The point of the ground below the wheel as it is drawn in this frame.</summary>
    public Vector3 ShownContact
        => Vector3.Transform(mount.Hub with { Y = (strut.RestCompression - TravelDist) * axle.SuspensionDistance }, vp.Body.Transform.ShownMatrix);

    /// <summary>Angle by which it is turned to the right, in degrees. The wheel on the inside of a bend turns further.</summary>
    private float SteerDegrees
        => (1 + (strut.SteerAngle.Sign() == strut.FlippedSideFactor ? 1 : -1) * axle.AckermannFactor) * strut.SteerDegrees
            - strut.FlippedSideFactor * axle.ToeAngle;

    private float SidewaysSkid => MathF.Abs(SidewaysSlip) - axle.SilentSidewaysSlip;

    /// <summary>How much the tyre slides, from 0 to 1. Slip that belongs to plain cornering does not count.</summary>
    public float Skid(float forwardThreshold)
        => MathF.Max(SidewaysSkid, MathF.Abs(ForwardSlip) - forwardThreshold).Clamp01();

    internal void ResetParameters()
    {
        (frictionForce, steering, TravelDist) = (Vector3.Zero, Quaternion.Identity, strut.RestCompression);
        RawRPM = CurrentRPM = ForwardSlip = SidewaysSlip = AirTime = shownSteer = shownRise = 0;
        (stepsToLook, IsOnSoftGround) = (0, false);
        TargetDrive.Reset();
        ResetContactPoint();
        Show(0);
    }

    internal void Land()
    {
        forceApplicationPoint = strut.GripPoint;
        (pointVelocity, rotation) = (Vector3.Zero, strut.Rotation);
        GetWheelContact();
    }

    internal void FixedUpdateProcess(bool getContact)
    {
        // The point of the step before looks like a mistake but calms the car: with the new one it slides three times as far in a swerve.
        pointVelocity = vp.Body.VelocityAt(forceApplicationPoint);
        rotation = strut.Rotation * steering;
        if (getContact) GetWheelContact();
        else if (Grounded) ContactPoint.Point += pointVelocity * Clock.Step;
        AirTime = Grounded ? 0 : AirTime + Clock.Step;
        forceApplicationPoint = strut.GripPoint;
        ApplyDrive();

        // It drops smoothly in the air and snaps up on contact.
        bool isPushed = strut.Compression < TravelDist || Grounded;
        TravelDist = isPushed ? strut.Compression : Numbers.Lerp(TravelDist, strut.Compression, axle.ExtendSpeed * Clock.Step);
        steering = Rotations.Yaw(SteerDegrees);
        rotation = strut.Rotation * steering;
        GetSlip();
        if (Grounded) ApplyFriction();
    }

    internal void UpdateProcessFake(float velMag)
    {
        RawRPM = CurrentRPM = velMag / TireRadius * DriveForce.RpmPerRadian;
        TravelDist = strut.Compression;
    }

    internal void Show(float delta)
    {
        if (mount.Visual is not { } visual) return;
        float follow = Numbers.Approach(ShowSeconds, delta);
        shownSpin = (shownSpin + CurrentRPM / DriveForce.RpmPerRadian * delta) % MathF.Tau;
        shownSteer += (SteerDegrees - shownSteer) * follow;
        shownRise += ((strut.RestCompression - TravelDist) * axle.SuspensionDistance - shownRise) * follow;
        var spin = Quaternion.CreateFromAxisAngle(Vector3.UnitX, shownSpin);
        if (mount.IsOnFork)
        {
            visual.LocalPosition = restPosition - restPosition.Unit() * Math.Clamp(shownRise, -MostForkTravel / 2, MostForkTravel);
            visual.LocalRotation = spin;
            return;
        }

        visual.LocalPosition = restPosition + Vector3.UnitY * MathF.Min(shownRise, MostShownRise);
        visual.LocalRotation = mount.IsInTrack ? spin : Rotations.Euler(0, shownSteer, GetCamber()) * spin;
    }

    /// <summary>Its angle about the vehicle's long axis, in degrees. The wheels of a solid axle stand square to the line between them.</summary>
    private float GetCamber()
    {
        float own = strut.FlippedSideFactor * (axle.CamberOffset + axle.CamberCurve[TravelDist]);
        if (!axle.SolidAxleCamber || strut.OppositeWheel is not { Wheel: var other }) return own;
        return own + float.RadiansToDegrees(MathF.Atan((shownRise - other.shownRise) / (mount.Hub.X - other.mount.Hub.X)));
    }

    private void GetWheelContact()
    {
        var physics = vp.Body.World.Physics;
        var (from, down) = (strut.MaxCompressPoint, strut.SpringDirection);
        float length = axle.SuspensionDistance + TireRadius;
        var hit = physics.Ray(from, down, length, vp.Ground);

        // The strut may begin inside what it stands on. Inside a vehicle it has only come from the side, and must not climb that.
        if (!hit.Found) hit = physics.Ray(from - down * TireRadius, down, length, vp.Tracks == null ? WithoutVehicles(vp.Ground) : vp.Ground);
        if (!hit.Found)
        {
            ResetContactPoint();
            return;
        }

        var contact = ContactPoint;
        (contact.Grounded, contact.Distance, contact.Normal, contact.Col) = (true, hit.Distance - TireRadius, hit.Normal, hit.Collider);

        // The strut pushes here in the next step, when the vehicle has moved on.
        contact.Point = hit.Point + pointVelocity * Clock.Step;
        contact.Velocity = hit.Body?.VelocityAt(contact.Point) ?? Vector3.Zero;
        contact.RelativeVelocity = rotation.Unturn(pointVelocity - contact.Velocity);
        if (vp.Preset.SoftGroundDrag > 0 && --stepsToLook <= 0) (stepsToLook, IsOnSoftGround) = (StepsOfGround, hit.Substance is Substance.Grass or Substance.Sand);
    }

    private QueryFilter WithoutVehicles(QueryFilter ground)
        => ground with { Layers = ground.Layers & ~vp.Body.World.Layers.Mask(MissionLayers.Vehicle) };

    private void ResetContactPoint()
    {
        var contact = ContactPoint;
        (contact.Grounded, contact.Distance, contact.Normal, contact.Col) = (false, axle.SuspensionDistance, vp.UpDir, null);
        contact.Point = contact.Velocity = contact.RelativeVelocity = Vector3.Zero;
    }

    private void ApplyDrive()
    {
        float wanted = axle.DriveInverted ? -TargetDrive.Rpm : TargetDrive.Rpm;
        float torque = strut.TargetDrive.Active ? TargetDrive.Torque : 0;
        // The hand brake holds the rear wheels only: front ones that braked as well, as with the pedals let go, would stop the car before it turns.
        float held = vp.HandBrakeInput > 0 ? axle.HandBrakeForce * vp.HandBrakeInput : axle.EbrakeForce * vp.EbrakeInput;
        RawRPM = Grounded
            ? -strut.FlippedSideFactor * ContactPoint.RelativeVelocity.X / TireRadius * DriveForce.RpmPerRadian
            : Numbers.Lerp(RawRPM, wanted, torque + axle.BrakeForce * vp.BrakeInput + held);

        // While the vehicle stands or rolls back, the throttle is the brake.
        bool isForward = (axle.SkidSteerBrake ? vp.LocalAngularVel.Y : vp.LocalVelocity.Z) > 0;
        float brake = axle.BrakeForce * (isForward ? vp.BrakeInput : vp.AccelInput.Clamp01());
        if (torque.IsZero()) brake += axle.AxleFriction * 0.1f;
        float speed = Numbers.Lerp(Numbers.Lerp(RawRPM, wanted, axle.RpmBiasCurve[torque]), 0, MathF.Max(brake, held));
        CurrentRPM = Numbers.Lerp(RawRPM, speed, axle.RpmBiasCurve[brake + torque + held]);
        TargetDrive.FeedbackRPM = Numbers.Lerp(CurrentRPM, RawRPM, axle.FeedbackRpmBias);
    }

    private void GetSlip()
    {
        ForwardSlip = Grounded ? (RawRPM - CurrentRPM) * 0.01f / axle.ForwardCurveStretch : 0;
        SidewaysSlip = Grounded ? ContactPoint.RelativeVelocity.Z * 0.1f / axle.SidewaysCurveStretch : 0;
    }

    private void ApplyFriction()
    {
        var (forward, side) = (ForwardSlip, SidewaysSlip);
        float forwardInput = axle.SlipDependence is SlipDependenceMode.Dependent or SlipDependenceMode.Forward ? forward - side : forward;
        float sideInput = axle.SlipDependence is SlipDependenceMode.Dependent or SlipDependenceMode.Sideways ? side - forward : side;
        float forwardShare = (axle.ForwardSlipDependence - MathF.Abs(side).Clamp01()).Clamp01();
        float sideShare = (axle.SidewaysSlipDependence - MathF.Abs(forward).Clamp01()).Clamp01();
        float x = strut.FlippedSideFactor * forwardShare * axle.ForwardFrictionCurve[MathF.Abs(forwardInput)] * forward.Sign() * axle.ForwardFriction;
        float z = -sideShare * axle.SidewaysFrictionCurve[MathF.Abs(sideInput)] * side.Sign() * axle.SidewaysFriction
            * axle.NormalFrictionCurve[ContactPoint.Normal.Y] * vp.SideGrip;
        float pressed = (1 - strut.Compression) * (10 * MathF.Abs(strut.Rotation.Unturn(pointVelocity).Z)).Clamp01();
        float drag = vp.Preset.SlideDrag * SidewaysSkid.Clamp01();
        if (IsOnSoftGround)
        {
            (x, z) = (x * vp.Preset.SoftGroundGrip, z * vp.Preset.SoftGroundGrip);
            drag += vp.Preset.SoftGroundDrag;
        }
        x -= ContactPoint.RelativeVelocity.X * drag / vp.Suspensions.Length;

        var target = Vector3.Transform(new(x, 0, z), rotation) * Numbers.Lerp(1, pressed, axle.CompressionFrictionFactor);
        frictionForce = Numbers.Lerp(frictionForce, target, 1 - axle.FrictionSmoothness);

        vp.Body.PushAt(frictionForce, forceApplicationPoint, ForceMode.Acceleration);

        // A crate under a tyre is not shot away with the force that moves a car.
        if (ContactPoint.Col?.Body is { } ground) ground.PushAt(-frictionForce * MathF.Min(ground.Mass, vp.Body.Mass), ContactPoint.Point);
    }
}
