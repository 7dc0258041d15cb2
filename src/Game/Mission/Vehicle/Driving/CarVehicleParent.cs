using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>A part of a wheeled vehicle that is updated between the gearbox and the struts.</summary>
public interface IFixedUpdateProcess
{
    void FixedUpdateProcess();
}

/// <summary>
/// The physics controller of wheeled vehicles. The order of <see cref="FixedUpdateProcess"/> is part of the feel: struts read their wheel's contact
/// of the step before, wheels read the strut and the drive of this one.
/// </summary>
public class CarVehicleParent : VehicleParent
{
    /// <summary>Speeds below which a vehicle without throttle brakes by itself, and below which its brake latches, in metres a second.</summary>
    private const float ParkingSpeed = 5, StandingSpeed = 1;

    /// <summary>
    /// How hard the locked wheels of one that is shoved resist: in metres a second squared at 1 m/s, growing with the square of the speed up to the second,
    /// so that also a weak engine moves it, but none fast; and in radians a second squared.
    /// </summary>
    private const float LockedDrag = 0.5f, MostLockedDrag = 12, LockedTurnDrag = 1.5f;

    /// <summary>The same in metres for a two-wheeler, which only leans on its stand.</summary>
    private const float StandDrag = 0.1f;

    /// <summary>
    /// How fast it slides off another vehicle on which a crash has left one of its wheels, in metres a second and a second squared, and the cosine of the
    /// tilt from which on it does.
    /// </summary>
    private const float SlideSpeed = 1.5f, SlideRate = 8, Tilted = 0.985f;

    /// <summary>Factor of the tyres' grip aside right after the hull has struck something.</summary>
    private const float StruckGrip = 0.6f;

    /// <summary>Forward slip that is not heard yet.</summary>
    private const float SlipThreshold = 0.2f;

    private readonly List<IFixedUpdateProcess> extraParts = [];
    private readonly VehicleBalance? balance;
    private Quaternion norm = Quaternion.Identity;
    private Vector3 wheelContactsVelocity;
    private bool isFirstStep;
    private bool wheelsGetContact;

    /// <param name="wheels">Where the model has its wheels.</param>
    /// <param name="rotationPart">Its steering wheel or handlebar.</param>
    public CarVehicleParent(CarPreset preset, IReadOnlyList<WheelMount> wheels, RotationPart? rotationPart = null)
    {
        Preset = preset;
        Suspensions = Suspension.Hang(this, wheels);
        Gearbox = preset.Gearbox.IsPedalled ? new BicycleTransmission(this) : new GearboxTransmission(this);
        Engine = new GasMotor(this);
        Steering = new(this, rotationPart);
        Assist = new(this);
        balance = preset.Balance.LeanFactor == Vector3.Zero ? null : new(this);
    }

    public CarPreset Preset { get; }

    public Suspension[] Suspensions { get; }

    public Motor Engine { get; internal set; }

    public GearboxTransmission Gearbox { get; }

    public SteeringControl Steering { get; }

    public VehicleAssist Assist { get; }

    public PedalsRotate? Pedals { get; private set; }

    public TracksVisualiser? Tracks { get; init; }

    /// <summary>What keeps it afloat for a while; null for what sinks like a stone.</summary>
    public Flotation? Flotation { get; internal set; }

    // Inputs.

    public float AccelInput { get; private set; }

    public float BrakeInput { get; private set; }

    /// <summary>How hard the brake on all wheels is pulled, which stops the vehicle and holds it.</summary>
    public float EbrakeInput { get; private set; }

    /// <summary>How hard the lever for slides is pulled, which locks the wheels that have a hand brake, whatever the pedals do.</summary>
    public float HandBrakeInput { get; private set; }

    public float SteerInput { get; private set; }

    public float PitchInput { get; private set; }

    public float RollInput { get; private set; }

    public bool UseRollAssist { get; private set; }

    // The frame of reference, fresh in each step.

    public Vector3 LocalAngularVel { get; private set; }

    public Vector3 ForwardDir { get; private set; }

    public Vector3 RightDir { get; private set; }

    public Vector3 UpDir { get; private set; }

    public float ForwardDot => ForwardDir.Y;

    public float RightDot => RightDir.Y;

    public float UpDot => UpDir.Y;

    public Vector3 WheelNormalAverage { get; private set; }

    public int GroundedWheels { get; private set; }

    public virtual bool IsOnGround => GroundedWheels > 0;

    public bool Reversing { get; private set; }

    /// <summary>Whether the vehicle is hung up on something. Its other wheels drive then, or the player would be stuck for good.</summary>
    internal bool DrivenWheelsHang { get; private set; }

    internal Body Body => VehicleBody ?? throw new InvalidOperationException("A vehicle without a body can't be stepped.");

    /// <summary>Filter for what its wheels stand on.</summary>
    internal QueryFilter Ground { get; set; }

    internal Vector3 GroundNormal => FromGround(Vector3.UnitZ);

    public void AddPedals(Transform crank, Transform[] pedals) => extraParts.Add(Pedals = new(this, crank, pedals));

    public override void SetupVehicle(Body? body)
    {
        base.SetupVehicle(body);
        AccelInput = BrakeInput = EbrakeInput = HandBrakeInput = SteerInput = PitchInput = RollInput = 0;
        (UseRollAssist, Reversing, DrivenWheelsHang, IsPushed, GroundedWheels) = (false, false, false, false, 0);
        WheelNormalAverage = LocalAngularVel = ForwardDir = RightDir = UpDir = Vector3.Zero;
        isFirstStep = wheelsGetContact = true;
        if (body != null)
        {
            (body.CentreOfMass, body.InertiaSize) = (Preset.CenterOfMassOffset, Preset.InertiaSize);
            Ground = new(MissionLayers.WheelGround(body.World.Layers), Except: body.Object);
        }

        Assist.ResetParameters();
        Steering.ResetParameters();
        Engine.ResetParameters();
        Gearbox.ResetParameters();
        balance?.ResetParameters();
        foreach (var strut in Suspensions) strut.ResetParameters();
    }

    /// <summary>Sets the throttle. Negative values brake, and reverse once the vehicle stands.</summary>
    /// <param name="parking">Brakes all wheels instead: as hard as a negative value says, or fully.</param>
    public void SetAccel(float value, bool parking)
    {
        const float least = 0.01f;
        value = Math.Clamp(value, -1, 1);
        (AccelInput, BrakeInput) = value < -least ? (0f, 1f) : (value, 0f);
        bool isResting = MathF.Abs(value) < least && VelocityMagnitude < ParkingSpeed;
        if (isResting || parking) AccelInput = BrakeInput = 0;

        // A full brake on letting go of the throttle would stop every crawl with a jerk; it comes on gently instead.
        SetEbrake(parking ? value < -least ? -value : 1 : isResting ? 1 - VelocityMagnitude / ParkingSpeed : 0);
    }

    public void SetEbrake(float value)
    {
        bool isLatched = (value > 0 || EbrakeInput > 0) && VelocityMagnitude < StandingSpeed && AccelInput.IsZero() && BrakeInput.IsZero();
        EbrakeInput = isLatched ? 1 : value.Clamp01();
    }

    public void SetHandBrake(float value) => HandBrakeInput = value.Clamp01();

    public void SetSteer(float value) => SteerInput = Math.Clamp(value, -1, 1);

    public void SetPitch(float value) => PitchInput = Math.Clamp(value, -1, 1);

    public void SetRoll(float value, bool useRollAssist) => (RollInput, UseRollAssist) = (Math.Clamp(value, -1, 1), useRollAssist);

    /// <summary>
    /// Time until which its tyres slip aside more easily, since it has struck something or is pulled by a rope: held by them it would stop dead at every
    /// trunk that it grazes.
    /// </summary>
    public double SlipsUntil { get; set; } = double.NegativeInfinity;

    /// <summary>Factor of the grip that its tyres have against sliding aside.</summary>
    internal float SideGrip => Body.Clock.Now < SlipsUntil ? StruckGrip : 1;

    /// <summary>Whether another vehicle pushes against it while it stands on its brakes: they drag then, and no longer hold.</summary>
    public bool IsPushed { get; set; }

    /// <summary>Shoves a vehicle that is stuck.</summary>
    public void PushCar(Vector3 direction, float pushForce, float rotateForce)
    {
        Body.Push(direction * pushForce);
        Body.Twist(direction * rotateForce);
    }

    public override void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        // A vehicle that has just changed hands would drop on its springs if they began without ground.
        if (isFirstStep)
            foreach (var strut in Suspensions) strut.FindGround();
        isFirstStep = false;

        UpdateParams();
        Assist.FixedUpdateProcess();
        Flotation?.FixedUpdateProcess();
        Steering.FixedUpdateProcess();
        Engine.FixedUpdateProcess();
        Gearbox.FixedUpdateProcess();
        foreach (var part in extraParts) part.FixedUpdateProcess();
        foreach (var strut in Suspensions) strut.FixedUpdateProcess();
        foreach (var strut in Suspensions) strut.Wheel.FixedUpdateProcess(wheelsGetContact || !useLowQualityUpdate);
        wheelsGetContact = !wheelsGetContact;
        balance?.FixedUpdateProcess();
        if (SlidesOff()) return;
        if (EbrakeInput < 1 || GroundedWheels < Math.Max(2, Suspensions.Length - 1)) return;
        if (IsPushed) DragAlong();
        else HoldStill();
    }

    public override void StepWithoutDriver(bool parking, bool useLowQualityUpdate)
    {
        VelocityMagnitude = Body.Velocity.Length();
        SetRawAxis(0, 0);
        SetAccel(0, parking);
        HandBrakeInput = SteerInput = PitchInput = RollInput = 0;
        FixedUpdateProcess(useLowQualityUpdate);
    }

    /// <summary>Poses steering, struts and wheels of a vehicle that is moved without physics.</summary>
    /// <param name="compression">How far the wheels hang out, from 0 to 1; none leaves them as the model was drawn.</param>
    public void UpdateProcessFake(float velMag, float steering, float? compression, float delta)
    {
        Steering.UpdateProcessFake(velMag, steering, delta);
        foreach (var strut in Suspensions) strut.UpdateProcessFake(velMag, compression);
    }

    public override void Show(float delta)
    {
        Steering.Show(delta);
        Engine.Show(delta);
        Pedals?.Show(delta);
        foreach (var strut in Suspensions) strut.Wheel.Show(delta);
        Tracks?.Show(TracksVisualiser.SpeedOf(this), delta);
    }

    /// <summary>The engine's speed, as a share of its highest.</summary>
    public virtual float GetTargetEnginePitch() => Engine.GetTargetPitch();

    /// <summary>How hard the engine pulls, from 0 to 1, for the sound.</summary>
    public virtual float EngineLoad => Engine.Load;

    /// <summary>How much the tyres screech, from 0 to 1, by the wheel that slides most.</summary>
    public float GetWheelScreechAmount()
    {
        float most = 0;
        foreach (var strut in Suspensions) most = MathF.Max(most, strut.Wheel.Skid(SlipThreshold));
        return most * most;
    }

    /// <summary>
    /// Turns a vector from the ground frame into the world. Its z points away from the ground, its y to the front, and so its x to the LEFT.
    /// </summary>
    internal Vector3 FromGround(Vector3 vector) => Vector3.Transform(vector, norm);

    internal Vector3 ToGround(Vector3 vector) => norm.Unturn(vector);

    private void UpdateParams()
    {
        GetGroundedWheels();
        var rotation = Body.Transform.Rotation;
        var velocity = Body.Velocity;
        LocalVelocity = rotation.Unturn(velocity - wheelContactsVelocity);
        LocalAngularVel = rotation.Unturn(Body.AngularVelocity);
        VelocityMagnitude = velocity.Length();
        (ForwardDir, RightDir, UpDir) = (Body.Transform.Forward, Body.Transform.Right, Body.Transform.Up);
        norm = Rotations.Look(GroundedWheels > 0 ? WheelNormalAverage : UpDir, ForwardDir);
        if (BrakeInput > 0 && LocalVelocity.Z < 1) Reversing = true;
        else if (LocalVelocity.Z >= 0) Reversing = false;
    }

    private void GetGroundedWheels()
    {
        (GroundedWheels, wheelContactsVelocity) = (0, Vector3.Zero);
        bool drives = false;
        foreach (var strut in Suspensions)
        {
            if (!strut.Wheel.Grounded) continue;
            var contact = strut.Wheel.ContactPoint;
            bool isFirst = GroundedWheels++ == 0;
            wheelContactsVelocity = isFirst ? contact.Velocity : (wheelContactsVelocity + contact.Velocity) / 2;
            WheelNormalAverage = isFirst ? contact.Normal : (WheelNormalAverage + contact.Normal).Unit();
            drives |= strut.Axle.DriveEnabled;
        }

        DrivenWheelsHang = GroundedWheels > 0 && !drives;
    }

    /// <summary>Moves a vehicle off another one on which its brakes would hold it for good. Tracks mean to roll over others, and a rider falls.</summary>
    private bool SlidesOff()
    {
        if (Tracks != null || Suspensions.Length < 4 || UpDot > Tilted || VelocityMagnitude > ParkingSpeed) return false;
        foreach (var strut in Suspensions)
        {
            if (strut.Wheel.ContactPoint.Col?.Body is not { } carrier || carrier.Object.Layer != Body.World.Layers[MissionLayers.Vehicle]) continue;
            var away = (Body.WorldCentreOfMass - carrier.WorldCentreOfMass).Flat().Unit();
            if (Vector3.Dot(Body.Velocity, away) < SlideSpeed) Body.Velocity += away * (SlideRate * Clock.Step);
            return true;
        }
        return false;
    }

    /// <summary>Lets a braked car slide before whoever pushes it, who gets the slower on the less he weighs.</summary>
    private void DragAlong()
    {
        float spin = Vector3.Dot(Body.AngularVelocity, WheelNormalAverage);
        var slide = (Body.Velocity - wheelContactsVelocity).Along(WheelNormalAverage);
        float drag = Suspensions.Length < 3 ? StandDrag : MathF.Min(LockedDrag * slide.LengthSquared(), MostLockedDrag);
        Body.Velocity -= slide.ClampLength(drag * Clock.Step);
        Body.ComingVelocityChange -= Body.ComingVelocityChange.Along(WheelNormalAverage);
        Body.AngularVelocity -= WheelNormalAverage * Math.Clamp(spin, -LockedTurnDrag * Clock.Step, LockedTurnDrag * Clock.Step);
    }

    /// <summary>
    /// Holds a parked car still. Tyres brake only what moves, so it would creep down every slope; it stays free to bob on its springs.
    /// </summary>
    private void HoldStill()
    {
        const float gripsFully = 0.2f;
        var along = (Body.Velocity - wheelContactsVelocity).Along(WheelNormalAverage);
        float speed = along.Length();
        if (speed >= StandingSpeed) return;
        float lost = speed < gripsFully ? 1 : 1 - speed / StandingSpeed;
        Body.Velocity -= along * lost;
        Body.ComingVelocityChange -= Body.ComingVelocityChange.Along(WheelNormalAverage) * lost;
        Body.AngularVelocity -= WheelNormalAverage * (Vector3.Dot(Body.AngularVelocity, WheelNormalAverage) * lost);
    }
}
