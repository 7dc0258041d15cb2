using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// The physics controller of planes. On the ground it is a car on its gear; in the air it flies where its nose points, and a bank turns it.
/// </summary>
public sealed class AircraftVehicleParent(CarPreset preset, IReadOnlyList<WheelMount> wheels, AircraftParts? parts = null)
    : CarVehicleParent(preset, wheels)
{
    /// <summary>Angles of the steepest climb, dive and bank, and by which these change in a second at a full stick. In degrees.</summary>
    private const float TurnAngle = 30;

    /// <summary>Degrees of heading in a second for each of bank.</summary>
    private const float TurnFactor = 1.5f;

    /// <summary>Speed that a full dive adds, in metres a second.</summary>
    private const float GFactor = 2.5f;

    /// <summary>Metres a second by which it gains speed in a second at most as long as the ground is right below it: it goes on as it rolled.</summary>
    private const float GainOverGround = 7;

    /// <summary>Seconds in which the engine runs down from full throttle once that is let go.</summary>
    private const float RunDownSeconds = 4;

    /// <summary>Seconds in which the nose and the wings come level again by themselves.</summary>
    private const float PitchSeconds = 1, RollSeconds = 0.5f;

    /// <summary>Shares of a wrong attitude that it corrects in a second.</summary>
    private const float AttitudeRate = 10;

    /// <summary>Shares of the engine's revolutions in level flight: without throttle, and with all of it.</summary>
    private const float IdleRpm = 0.54f, FullRpm = 0.85f;

    /// <summary>
    /// When it lifts off by itself, left to run at full throttle: at so many times its least speed, up to so many metres, with this pull.
    /// </summary>
    private const float EagerSpeed = 1.3f, EagerHeight = 8, EagerPull = -0.4f;

    /// <summary>Held back in the air it sinks with its nose so many degrees down, and slows to so many times its take-off speed.</summary>
    private const float SinkAngle = 12, SinkSpeed = 0.75f;

    /// <summary>The same angle from so many metres above the ground and the sea on.</summary>
    private const float SteepSinkAngle = 22, SteepSinkHeight = 40;

    /// <summary>
    /// Left without throttle it sinks as well once it has become slow, with its nose so many degrees down, and its wings rock by so many in so many seconds.
    /// </summary>
    private const float GlideAngle = 9, StallRock = 3.5f, RockSeconds = 2.3f;

    /// <summary>Height above the sea at which it sinks no more until there is land below it, and that of the highest sea bed. In metres.</summary>
    private const float LeastOverSea = 25, SeaBed = -0.5f;

    /// <summary>Without a pilot its nose follows its fall by this share in a second, and it rolls so fast, in radians a second.</summary>
    private const float DiveRate = 1.3f, DiveRoll = 0.9f;

    /// <summary>Speed below which the brakes hold it after a landing, in metres a second.</summary>
    private const float StandingEnd = 1;

    /// <summary>Seconds for which it obeys nobody after a crash, and the height in metres below which its wheels catch it.</summary>
    private const float TumbleSeconds = 1.2f, CatchHeight = 0.3f;

    /// <summary>Seconds for which it floats, and the shares of its weight that the water carries at first and once it is full.</summary>
    private const float FloatSeconds = 9, Buoyancy = 1.35f, FullBuoyancy = 0.75f;

    private readonly AircraftPreset flight = preset.Flight;
    private Vector3 eulerAngles;
    private float xVel, zVel;
    private float gear = 1;
    private float throttle;
    private float height;
    private bool isPiloted, isLanding;
    private double tumblesUntil;

    /// <summary>Whether a crash has ended its flight: it falls, and obeys again only on its wheels.</summary>
    private bool falls;

    /// <summary>Input of the pilot: bank to the right, throttle, nose down.</summary>
    public Inputs InputForMove { get; private set; }

    /// <summary>Speed at full throttle, in metres a second; without any it is half of it.</summary>
    public float ForwardSpeed { get; set; } = 20;

    /// <summary>How much sooner it takes on another speed, from 0 to 1.</summary>
    public float AccelAdditional { get; set; }

    /// <summary>Share by which it leans and turns faster.</summary>
    public float TurnAdditional { get; set; }

    public bool IsFlying { get; private set; }

    /// <summary>Whether it rolls fast enough to be pulled up.</summary>
    public bool CanTakeOff => !IsFlying && EngineForce > flight.TakeoffSpeed;

    public override bool IsOnGround => !IsFlying;

    private float HeldBackSpeed => MathF.Min(ForwardSpeed / 2, flight.TakeoffSpeed * SinkSpeed);

    public override void SetupVehicle(Body? body)
    {
        base.SetupVehicle(body);
        (InputForMove, IsFlying, isPiloted, isLanding, xVel, zVel, gear, throttle, tumblesUntil, falls)
            = (default, false, false, false, 0, 0, 1, 0, 0, false);
    }

    public void SetInput(Inputs inputs)
    {
        bool isEager = inputs is { YInput: 1, ZInput: 0 } && EngineForce > flight.TakeoffSpeed * EagerSpeed && height < EagerHeight;
        (InputForMove, isPiloted) = (isEager ? inputs with { ZInput = EagerPull } : inputs, true);
        SetSteer(inputs.XInput);
        bool backsTooFast = inputs.YInput < 0 && EngineForce < -Preset.ReverseSpeedLimit / CarDriver.MsecToKmh;
        // Whoever still holds back from the descent wants it to stand; only a new pull backs it off.
        isLanding = inputs.YInput < 0 && (isLanding || IsFlying);
        bool stands = isLanding && !IsFlying && EngineForce < StandingEnd;
        SetAccel(backsTooFast || stands ? 0 : inputs.YInput, parking: stands);
    }

    /// <summary>Puts it into the air, where it flies on whatever its speed was.</summary>
    public void TakeToTheAir()
    {
        (IsFlying, falls) = (true, false);
        Body.Velocity = Body.Transform.Forward * MathF.Max(EngineForce, ForwardSpeed);
        ReadAttitude();
    }

    /// <summary>Lets it spin out of his hands and fall.</summary>
    /// <param name="spin">In radians a second.</param>
    public void Tumble(Vector3 spin) => (Body.AngularVelocity, tumblesUntil, falls) = (spin, Body.Clock.Now + TumbleSeconds, true);

    public override void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        EngineForce = Vector3.Dot(Body.Velocity, Body.Transform.Forward);
        // From inside the hull, since its lowest point may lie a hair below the ground.
        var hit = Body.World.Physics.Ray(Body.Transform.Position + Vector3.UnitY, -Vector3.UnitY, flight.GroundCheckDistance + 1, Ground);
        height = hit.Found ? hit.Distance - 1 : float.PositiveInfinity;
        gear = Numbers.Toward(gear, IsFlying && !hit.Found ? 0 : 1, Clock.Step);
        bool tumbles = Body.Clock.Now < tumblesUntil;
        if (falls && !tumbles) falls = !HasGroundContact();
        IsFlying = isPiloted && !falls && VehicleEnv != VehicleEnvironment.Water && (IsFlying ? StaysUp() : TakesOff());
        Body.UsesGravity = !IsFlying;
        if (VehicleEnv == VehicleEnvironment.Water) Float();
        if (!IsFlying)
        {
            if (tumbles) SetAccel(0, parking: false);
            if (!tumbles || height < CatchHeight) base.FixedUpdateProcess(useLowQualityUpdate: false);
            // Pulled by its wheels alone it would rear up on its tail.
            if (GroundedWheels > 0) Body.Push(ForwardDir * (AccelInput * flight.Thrust), ForceMode.Acceleration);
            ReadAttitude();
            return;
        }
        VelocityMagnitude = Body.Velocity.Length();
        LocalVelocity = Body.Transform.DirectionToLocal(Body.Velocity);
        foreach (var strut in Suspensions) strut.UpdateProcessFake(0, null);
        MoveProcess();
        TurnProcess();
    }

    /// <summary>Advances by one physics step without a driver. With nobody to hold it up it comes down.</summary>
    public override void StepWithoutDriver(bool parking, bool useLowQualityUpdate)
    {
        (isPiloted, InputForMove) = (false, default);
        base.StepWithoutDriver(parking, useLowQualityUpdate);
        if (height > flight.GroundCheckDistance && VehicleEnv == VehicleEnvironment.None)
            Body.AngularVelocity = Vector3.Cross(ForwardDir, Body.Velocity.Unit()) * DiveRate + ForwardDir * DiveRoll;
    }

    public override void Show(float delta)
    {
        base.Show(delta);
        parts?.Show(this, eulerAngles, gear, delta);
    }

    /// <summary>A propeller always pulls; its speed alone tells how hard.</summary>
    public override float EngineLoad => 1;

    public override float GetTargetEnginePitch()
        => IsFlying ? Numbers.Lerp(IdleRpm, FullRpm, throttle) : MathF.Max(base.GetTargetEnginePitch(), 0.15f + 0.3f * AccelInput);

    /// <summary>Bobs at the surface while its hull fills, and then sinks.</summary>
    private void Float()
    {
        Flooded = MathF.Min(1, Flooded + Clock.Step / FloatSeconds);
        Body.Push(Body.World.Physics.Gravity * -(Flooded < 1 ? Buoyancy : FullBuoyancy), ForceMode.Acceleration);
    }

    /// <summary>Whether it takes off: pulled up at speed it leaves the ground, and so does one that has rolled over an edge.</summary>
    private bool TakesOff() => EngineForce > flight.TakeoffSpeed && (InputForMove.ZInput < 0 || !HasGroundContact());

    /// <summary>Whether it stays in the air. Wheels that touch the ground take over, unless it is pulled up again without being held back.</summary>
    private bool StaysUp()
    {
        if (EngineForce < flight.TakeoffSpeed / 2) return false;
        return InputForMove is { ZInput: < 0, YInput: >= 0 } || !HasGroundContact();
    }

    private bool HasGroundContact()
    {
        foreach (var strut in Suspensions)
        {
            strut.FindGround();
            if (strut.Wheel.Grounded) return true;
        }
        return false;
    }

    private void MoveProcess()
    {
        float wish = Math.Clamp(InputForMove.YInput, -1, 1), idle = ForwardSpeed / 2;
        throttle = wish < 0 ? wish : MathF.Max(wish, throttle - Clock.Step / RunDownSeconds);
        float wanted = throttle < 0 ? Numbers.Lerp(idle, HeldBackSpeed, -throttle)
            : idle * (throttle + 1) + eulerAngles.X / TurnAngle * GFactor;
        float gain = float.IsInfinity(height) ? wanted - EngineForce : MathF.Min(wanted - EngineForce, GainOverGround);
        EngineForce += gain * Clock.Step * (AccelAdditional + 1);
        Body.Velocity = Body.Transform.Forward * EngineForce;
    }

    private void TurnProcess()
    {
        // It levels out in time, not when it is past the height.
        bool isTooHigh = Body.Transform.Position.Y + Body.Velocity.Y * 1.3f * PitchSeconds > flight.MaxHeight && InputForMove.ZInput < 0;
        float stall = InputForMove.YInput > 0 ? 0 : Numbers.InverseLerp(ForwardSpeed * 0.75f, ForwardSpeed * 0.52f, EngineForce);
        float sink = InputForMove.YInput > 0 ? 0 : FindSinkAngle();
        float rest = MathF.Max(sink * -InputForMove.YInput, MathF.Min(sink, GlideAngle * stall));
        eulerAngles.X = Lean(eulerAngles.X, isTooHigh ? 0 : InputForMove.ZInput, ref xVel, PitchSeconds, rest);
        // Slower than its engine keeps it by itself, its wings don't carry it: however hard he pulls, it sinks.
        float mush = InputForMove.YInput > 0 ? 0 : Numbers.InverseLerp(ForwardSpeed / 2, HeldBackSpeed, EngineForce);
        eulerAngles.X = MathF.Max(eulerAngles.X, Numbers.Lerp(-TurnAngle, MathF.Min(sink, GlideAngle), mush));
        eulerAngles.X = MathF.Min(eulerAngles.X, FindSteepestDive());
        eulerAngles.Z = Lean(eulerAngles.Z, -InputForMove.XInput, ref zVel, RollSeconds);
        eulerAngles.Y -= eulerAngles.Z * TurnFactor * (1 + TurnAdditional) * Clock.Step;
        float rock = StallRock * stall * (float)Math.Sin(Body.Clock.Now * Math.Tau / RockSeconds);
        var wanted = eulerAngles with { Z = eulerAngles.Z + rock + flight.TurbulenceCurve[(float)(Body.Clock.Now % 60)] };
        Body.AngularVelocity = TurnTo(Body.Transform.Rotation, Rotations.Euler(wanted), AttitudeRate);
    }

    private float FindSinkAngle()
    {
        var place = Body.Transform.Position;
        var below = Body.World.Physics.Ray(place, -Vector3.UnitY, SteepSinkHeight, Ground);
        if (place.Y < LeastOverSea && !(below.Found && below.Point.Y > SeaBed)) return 0;
        return place.Y < SteepSinkHeight || below.Found ? SinkAngle : SteepSinkAngle;
    }

    /// <summary>The steepest dive that it may make. Close to the ground it flares by itself, so that also a beginner touches down gently.</summary>
    private float FindSteepestDive()
    {
        const float touch = 1, perMetre = 0.8f;
        return float.RadiansToDegrees(MathF.Asin(Math.Clamp((touch + height * perMetre) / MathF.Max(EngineForce, 1), 0, 1)));
    }

    /// <summary>Leans it. The farther it leans already, the slower it leans on; let go, it comes back to its angle of rest.</summary>
    private float Lean(float angle, float input, ref float velocity, float backSeconds, float rest = 0)
    {
        if (MathF.Abs(input) < 0.01f) return Numbers.SmoothDamp(angle, rest, ref velocity, backSeconds, Clock.Step);
        velocity = 0;
        float share = input * angle > 0 ? 1 - MathF.Abs(angle) / TurnAngle : 1;
        return Math.Clamp(angle + input * TurnAngle * (1 + TurnAdditional) * Clock.Step * share, -TurnAngle, TurnAngle);
    }

    private void ReadAttitude()
    {
        var euler = Body.Transform.Euler;
        eulerAngles = new(Numbers.TurnBetween(0, euler.X), euler.Y, Numbers.TurnBetween(0, euler.Z));
    }

    /// <param name="XInput">Bank, or steering, to the right.</param>
    /// <param name="YInput">Throttle.</param>
    /// <param name="ZInput">Nose down.</param>
    public readonly record struct Inputs(float XInput, float YInput, float ZInput);
}
