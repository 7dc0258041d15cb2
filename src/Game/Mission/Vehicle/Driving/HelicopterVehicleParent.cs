using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Driving.Presets;
using Halyard.Game.Mission.Vehicle.Models;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// The physics controller of hovering vehicles: helicopters in the air, submarines in the water. The engine has to spin up before it carries the
/// vehicle; from then on gravity is off, and the vehicle heads away from a point that the driver gives, as a rule his camera.
/// </summary>
/// <param name="preset">Its handling.</param>
/// <param name="rotors">What turns on its model.</param>
/// <param name="stick">What the pilot steers with.</param>
/// <param name="tail">That of a submarine.</param>
public sealed class HelicopterVehicleParent(HelicopterPreset preset, Rotors? rotors = null, Transform? stick = null, SwimmingTail? tail = null)
    : VehicleParent
{
    /// <summary>Shares of a wrong attitude that it corrects in a second.</summary>
    private const float AttitudeRate = 8;

    private const float MaxPitch = 1.2f;

    /// <summary>
    /// How much of its change of force in the air is heard as pitch, since a governor keeps the rotor turning, and by how much the pitch glides in a second.
    /// </summary>
    private const float PitchOfForce = 0.4f, PitchGlide = 0.3f;

    /// <summary>Climb in metres a second below which something holds it down, and the push in metres a second squared that frees it.</summary>
    private const float HeldClimb = 0.3f, SlipPush = 5;

    /// <summary>
    /// Room in metres that it needs above itself and round it to climb on, the steps in metres and degrees in which it looks for that aside and by turning, and how far
    /// aside; seconds between two such looks, and those for which it then keeps its heading, so that its tail stays clear.
    /// </summary>
    private const float Headroom = 4, Play = 0.3f, SlipStep = 2, TurnStep = 30, SlipReach = 12;

    private const double LookSeconds = 0.25, BerthSeconds = 1.5;

    /// <summary>Radians a second in which it turns to such a heading.</summary>
    private const float BerthTurn = 1.6f;

    /// <summary>
    /// Distances in metres between which a wall ahead turns its thrust back, so that it hovers before a facade into which its pilot steers, and does not
    /// hang on it by friction, and the least seconds of its flight by which both are farther.
    /// </summary>
    private const float WallAhead = 9, WallAtNose = 4, WallForesight = 0.6f;

    /// <summary>Metres below it within which it no longer falls, but settles.</summary>
    private const float FallHeight = 1.2f;

    /// <summary>
    /// In free fall: its drag, its acceleration aside, its spin under the rotor and its roll in radians a second, and the share of them gained in one.
    /// </summary>
    private const float FallDrag = 0.04f, FallPush = 1.5f, FallSpin = 4.5f, FallRoll = 0.7f, FallRate = 1.2f;

    /// <summary>Degrees of the stick for each by which the machine leans.</summary>
    private const float StickShare = 0.5f;

    /// <summary>
    /// Cosine of the steepest slope on which its skids hold, which the tiled roofs of the city just keep to, the distances of their ends from its middle to
    /// the side and ahead, and their play in metres.
    /// </summary>
    private const float SteepestStand = 0.84f, SkidAside = 1.1f, SkidAhead = 1.7f, SkidPlay = 0.4f;

    /// <summary>Push down a steeper slope in metres a second squared, and its share of the force that presses it down.</summary>
    private const float SlopePush = 14, SlopeShare = 1.6f;

    /// <summary>
    /// Height in metres below which the air under its rotor brakes a running machine, the speed downwards that this leaves it right above the ground and for
    /// each metre higher, and the share of a greater speed that is lost in a second.
    /// </summary>
    private const float CushionHeight = 5, TouchSpeed = 0.5f, SpeedByHeight = 2, CushionRate = 12;

    /// <summary>
    /// Speeds in metres and radians a second below which one that its pilot has left on a roof stays as he left it, also on a ridge from which it would
    /// tip, the cosine of a slope that is none, and the place and size of what its skids touch.
    /// </summary>
    private const float StandingSpeed = 0.6f, StandingSpin = 0.3f, LevelGround = 0.99f;

    /// <summary>Metres that its rotor keeps above walls between which it does not fit.</summary>
    private const float RotorPlay = 0.5f;

    /// <summary>
    /// Acceleration in metres a second squared away from a wall for each metre that its blades would reach into it, and the share of its speed toward the wall
    /// that it then loses in a second.
    /// </summary>
    private const float BladePush = 14, BladeBrake = 5;

    /// <summary>How much farther than by the stick it leans against its way while it brakes.</summary>
    private const float BrakeLean = 1.6f;

    private static readonly Vector3 SkidPlace = new(0, 0.05f, 0.45f), SkidSize = new(2.1f, 0.3f, 3);

    /// <summary>
    /// After a knock: its greatest turn aside in radians a second, and the seconds for which it lasts; the share of the knock that it gets over in a second, and
    /// that at which it has; the degrees by which it sways, and the rate of that in radians a second; and its acceleration downwards.
    /// </summary>
    private const float KnockTurn = 3.2f, KnockSeconds = 0.22f, KnockLoss = 1.8f, LeastKnock = 0.12f, KnockSway = 18, SwayRate = 7, KnockSink = 3;

    private float forwardSpeedMultiplier, quickness;
    private float knock;
    private double knockedUntil;
    private float liftForce, pitch;
    private Vector2 tilt;

    /// <summary>Its braking to the right and ahead, as a share of the most that it can.</summary>
    private Vector2 braking;

    /// <summary>The push that frees it from what holds it down, and the heading in degrees with which it fits through there.</summary>
    private Vector3? slip;

    private float berth;
    private double berthUntil, nextLook;

    /// <summary>The way that it takes in free fall, which is away from the driver's door; null while it does not fall.</summary>
    private Vector3? fallsTo;

    public HelicopterPreset Preset { get; } = preset;

    /// <summary>Input of the driver, which stays until he changes it.</summary>
    public Inputs InputForMove { get; set; }

    public bool EngineOn { get; set; }

    /// <summary>Degrees by which it lists to its right, as one that takes in water does.</summary>
    public float Heel { get; set; }

    /// <summary>Whether it keeps its blades out of walls by itself. An autopilot looks for its own way.</summary>
    public bool KeepsBladesClear { get; set; }

    public bool IsEngineReady { get; private set; }

    /// <summary>Whether it is moved by the driver, and not by gravity.</summary>
    public bool CanFly => EngineOn && IsEngineReady;

    public override float EnginePitch => pitch;

    public override bool IsRestless => EngineForce > 0;

    private Body Body => VehicleBody ?? throw new InvalidOperationException("A helicopter without a body can't be stepped.");

    public override void SetupVehicle(Body? body)
    {
        base.SetupVehicle(body);
        (EngineOn, IsEngineReady, InputForMove, liftForce, pitch, tilt, Heel, fallsTo) = (false, false, default, 0, 0, Vector2.Zero, 0, null);
        (slip, berthUntil, nextLook, knock, knockedUntil, KeepsBladesClear, braking) = (null, 0, 0, 0, 0, false, Vector2.Zero);
        UpdateMoveParameters(0);
        if (body == null) return;
        (body.CentreOfMass, body.InertiaSize) = (Preset.CenterOfMassOffset, Preset.InertiaSize);
    }

    /// <summary>Whether its skids hold on a slope with this normal.</summary>
    public static bool CanStandOn(Vector3 normal) => normal.Y > SteepestStand;

    /// <param name="speedStat">The driver's skill, from 0 to 1.</param>
    /// <param name="quickness">Factor by which it reaches another speed sooner.</param>
    public void UpdateMoveParameters(float speedStat, float quickness = 1)
        => (forwardSpeedMultiplier, this.quickness) = ((speedStat + 1) * Preset.ForwardMoveCoef, quickness);

    /// <summary>Spares an engine that is running already the time to come up.</summary>
    public void StartAtOnce() => (EngineOn, EngineForce) = (true, Preset.StandardEngineForce);

    /// <summary>
    /// Brings the rotor up for one more physics step, while its pilot is still on his way to the seat. It does not carry yet, and runs down if he stays away.
    /// </summary>
    public void WarmUp() => EngineForce = MathF.Min(Preset.StandardEngineForce, EngineForce + (Preset.StartEngineSpeed + 1) * Clock.Step);

    /// <summary>Turns it aside for a moment, and lets it sway. It flies on the way that its pilot steers.</summary>
    /// <param name="share">How hard, from -1, which is to the left, to 1.</param>
    public void Knock(float share)
    {
        if (MathF.Abs(share) > MathF.Abs(knock)) (knock, knockedUntil) = (share, Body.Clock.Now + KnockSeconds);
    }

    public override void FixedUpdateProcess(bool useLowQualityUpdate)
    {
        LocalVelocity = Body.Transform.DirectionToLocal(Body.Velocity);
        VelocityMagnitude = Body.Velocity.Length();
        RunEngine();
        Body.UsesGravity = !IsEngineReady;
        (Body.Drag, Body.AngularDrag) = (Preset.Drag, Preset.AngularDrag);
        if (liftForce <= 0 && tail == null) FeelGround();
        if (!CanFly) return;
        Lift(InputForMove.YInput);
        Turn(InputForMove.CamPos);
        var move = new Vector2(InputForMove.XInput, InputForMove.ZInput);
        if (move.LengthSquared() > 1) move = move.Unit();
        Move(move);
        KeepBladesClear();
        Tilt(move);
    }

    /// <summary>Advances by one physics step without a driver. An engine that was on stays so: it hovers while the pilot climbs out.</summary>
    public override void StepWithoutDriver(bool parking, bool useLowQualityUpdate)
    {
        InputForMove = new() { CamPos = Body.Transform.ToWorld(-Vector3.UnitZ) };
        bool isLeft = !EngineOn && rotors != null;
        if (isLeft && StandsStill())
        {
            RunEngine();
            (Body.UsesGravity, Body.Velocity, Body.AngularVelocity) = (false, Vector3.Zero, Vector3.Zero);
            return;
        }
        FixedUpdateProcess(useLowQualityUpdate);
        if (isLeft) Fall();
    }

    public override void Show(float delta)
    {
        float rate = Preset.BladeRotationSpeed * EngineForce;
        rotors?.Show(rate, Preset.BlurByRotationSpeed[rate], delta);
        tail?.Show(LocalVelocity.Z * Preset.Drag / Preset.ForwardMoveCoef, VehicleBody?.AngularVelocity.Y ?? 0, delta);
        stick?.LocalRotation = Rotations.Euler(tilt.Y * StickShare, 0, -tilt.X * StickShare);
    }

    private bool StandsStill()
    {
        var (place, world) = (Body.Transform, Body.World);
        if (Body.Velocity.Length() > StandingSpeed || Body.AngularVelocity.Length() > StandingSpin) return false;
        var solids = new QueryFilter(MissionLayers.Structures(world.Layers), Except: Body.Object);
        // On level ground it needs no help.
        return world.Physics.Ray(place.Position + Vector3.UnitY, -Vector3.UnitY, 1 + SkidPlay, solids).Normal.Y < LevelGround
            && world.Physics.Touches(Probe.Box(place.ToWorld(SkidPlace), SkidSize, place.Rotation), solids);
    }

    /// <summary>
    /// Lets it settle softly, and slip from a steep roof or a ledge, which the friction of its skids would turn into a landing place.
    /// </summary>
    private void FeelGround()
    {
        var (place, world) = (Body.Transform, Body.World);
        var solids = new QueryFilter(MissionLayers.Structures(world.Layers), Except: Body.Object);
        var ground = world.Physics.Ray(place.Position + Vector3.UnitY, -Vector3.UnitY, 1 + CushionHeight, solids);
        float height = ground.Found ? ground.Distance - 1 : CushionHeight, excess = -Body.Velocity.Y - TouchSpeed - SpeedByHeight * MathF.Max(0, height);
        if (CanFly && ground.Found && excess > 0) Body.Push(Vector3.UnitY * (excess * CushionRate), ForceMode.Acceleration);
        // It stays upright, and so rests on the end of a skid.
        float upright = !ground.Found ? 0
            : (MathF.Abs(Vector3.Dot(ground.Normal, place.Right)) * SkidAside + MathF.Abs(Vector3.Dot(ground.Normal, place.Forward)) * SkidAhead) / ground.Normal.Y;
        if (ground.Found && CanStandOn(ground.Normal) && height < upright + SkidPlay) return;
        float push = SlopePush - SlopeShare * liftForce;
        if (height < upright + SkidPlay) Body.Push((-Vector3.UnitY).Along(ground.Normal) * push, ForceMode.Acceleration);
        else if (liftForce == -Preset.MaxLiftForce && Body.Velocity.Y > -HeldClimb) Body.Push(FindWayOffLedge() * push, ForceMode.Acceleration);
    }

    /// <summary>The direction away from what only one side of it rests on; zero without such a thing.</summary>
    private Vector3 FindWayOffLedge()
    {
        var (place, world) = (Body.Transform, Body.World);
        Vector3 ahead = place.Forward.Flat().Unit(), right = place.Right.Flat().Unit(), away = Vector3.Zero;
        foreach (var side in (ReadOnlySpan<Vector3>)[ahead * SkidAhead, ahead * -SkidAhead, right * SkidAside, right * -SkidAside])
        {
            var end = place.Position + side;
            if (world.Physics.IsBlocked(end + Vector3.UnitY, end - Vector3.UnitY * SkidPlay, MissionLayers.Structures(world.Layers))) away -= side;
        }
        return away.Unit();
    }

    /// <summary>Lets it drop like a stone, swinging round under a rotor that nobody holds against.</summary>
    private void Fall()
    {
        var place = Body.Transform;
        var below = new QueryFilter(MissionLayers.WheelGround(Body.World.Layers), Except: Body.Object);
        bool falls = VehicleEnv == VehicleEnvironment.None
            && !Body.World.Physics.Ray(place.Position + Vector3.UnitY, -Vector3.UnitY, FallHeight + 1, below).Found;
        fallsTo = falls ? fallsTo ?? place.Right.Flat().Unit() : null;
        if (fallsTo is not { } aside) return;
        (Body.Drag, Body.AngularDrag) = (FallDrag, 0);
        Body.Push(aside * FallPush, ForceMode.Acceleration);
        var spin = Vector3.UnitY * FallSpin + Vector3.Cross(Vector3.UnitY, aside) * FallRoll;
        Body.AngularVelocity = Vector3.Lerp(Body.AngularVelocity, spin, FallRate * Clock.Step);
    }

    private void RunEngine()
    {
        if (!EngineOn) (IsEngineReady, EngineForce, liftForce) = (false, MathF.Max(0, EngineForce - Clock.Step), 0);
        else if (IsEngineReady) EngineForce = Preset.StandardEngineForce + liftForce / Preset.MaxLiftForce * Preset.FloatingForce;
        else if (EngineForce >= Preset.StandardEngineForce) IsEngineReady = true;
        else EngineForce += Preset.StartEngineSpeed * Clock.Step;
        float share = EngineForce / Preset.StandardEngineForce;
        if (IsEngineReady) share = MathF.Min(1 + (share - 1) * PitchOfForce, MaxPitch);
        // An engine that ran already in other hands is heard at its speed at once.
        pitch = pitch > 0 ? Numbers.Toward(pitch, share, PitchGlide * Clock.Step) : share;
    }

    private void Lift(float input)
    {
        float change = Clock.Step * Preset.LiftForceChangeSpeed, rise = Body.Velocity.Y;
        if (input < 0 && SinksIntoGap()) input = 0;
        if (input == 0)
        {
            liftForce = Numbers.Lerp(liftForce, 0, change);
            Body.Push(Vector3.UnitY * (-rise * Preset.HoverDrag), ForceMode.Acceleration);
        }
        else
        {
            if (input.Sign() != liftForce.Sign()) liftForce = 0;
            liftForce = Math.Clamp(liftForce + input * change, -Preset.MaxLiftForce, Preset.MaxLiftForce);
        }
        if (liftForce > 0 && Body.Transform.Position.Y >= Preset.MaxHeightOfFly)
        {
            liftForce = 0;
            if (rise > 0) Body.Push(Vector3.UnitY * (rise * -0.5f), ForceMode.VelocityChange);
        }
        bool isHeld = liftForce == Preset.MaxLiftForce && rise < HeldClimb;
        if (!isHeld) slip = null;
        else if (Body.Clock.Now >= nextLook) (slip, nextLook) = (FindWayOut(), Body.Clock.Now + LookSeconds);
        Body.Push(slip ?? Vector3.UnitY * liftForce, ForceMode.Acceleration);
    }

    /// <summary>Whether its descent, if it were let go now, would end between walls that stand closer than its rotor is wide.</summary>
    private bool SinksIntoGap()
    {
        if (Preset.RotorReach == 0) return false;
        var hub = Body.Transform.Position + Vector3.UnitY * Preset.RotorHeight;
        float way = RotorPlay + MathF.Max(0, -Body.Velocity.Y) / Preset.HoverDrag;
        var solids = new QueryFilter(MissionLayers.Structures(Body.World.Layers), Except: Body.Object);
        var ground = Body.World.Physics.Ray(hub, -Vector3.UnitY, way + Preset.RotorHeight, solids);
        if (ground.Found) way = MathF.Min(way, ground.Distance - Preset.RotorHeight);
        // One that is between them already may land.
        return way > 0 && !IsGap(hub) && IsGap(hub - Vector3.UnitY * way);

        bool IsGap(Vector3 middle)
        {
            const int directions = 4;
            for (int i = 0; i < directions; i++)
            {
                var aside = Vector3.Transform(Vector3.UnitX, Rotations.Yaw(i * 180f / directions));
                var (one, other) = (WallAt(aside), WallAt(-aside));
                if (one.Found && other.Found && one.Distance + other.Distance < 2 * Preset.RotorReach) return true;
            }
            return false;

            Hit WallAt(Vector3 aside) => Body.World.Physics.Ray(middle, aside, 2 * Preset.RotorReach, solids);
        }
    }

    /// <summary>
    /// The push that brings it out from below eaves, a balcony or a bridge that stop its climb, and would hold it by friction if it went on. Between two
    /// roofs it may have to turn along the lane, and only does that. Null below the open sky.
    /// </summary>
    private Vector3? FindWayOut()
    {
        const int directions = 8, turns = 3;
        var (place, world) = (Body.Transform, Body.World);
        float heading = place.Forward.Yaw();
        if (IsOpenAbove(Vector3.Zero, heading)) return null;
        // It goes on as it has begun.
        if (slip != null && Body.Clock.Now < berthUntil) return slip;
        var solids = new QueryFilter(MissionLayers.Structures(world.Layers), Except: Body.Object);
        var middle = place.Position + Preset.CenterOfMassOffset;
        Span<Vector3> ways = stackalloc Vector3[directions];
        Span<float> reaches = stackalloc float[directions];
        for (int i = 0; i < directions; i++)
        {
            ways[i] = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(heading + i * 360f / directions));
            var wall = world.Physics.Ray(middle, ways[i], SlipReach, solids);
            reaches[i] = wall.Found ? wall.Distance : SlipReach;
        }
        Span<int> open = stackalloc int[directions];
        for (float distance = 0; distance <= SlipReach; distance += SlipStep)
        {
            // PERF: below a closed roof one ray for each place spares it the boxes for each turn.
            int count = 0;
            for (int i = 0; i < (distance > 0 ? directions : 1); i++)
                if (distance <= reaches[i] && !world.Physics.Ray(middle + ways[i] * distance, Vector3.UnitY, Headroom, solids).Found) open[count++] = i;
            // The least turn first, to either side.
            for (int turn = 0; count > 0 && turn <= turns * 2; turn++)
            {
                float turned = heading + (turn + 1) / 2 * (turn % 2 == 0 ? -TurnStep : TurnStep);
                foreach (int i in open[..count])
                {
                    if (!IsOpenAbove(ways[i] * distance, turned)) continue;
                    (berth, berthUntil) = (turned, Body.Clock.Now + BerthSeconds);
                    return distance > 0 ? ways[i] * SlipPush : Vector3.Zero;
                }
            }
        }
        return -place.Forward.Flat().Unit() * SlipPush;
    }

    /// <summary>Whether its hull could climb on from a place beside it.</summary>
    private bool IsOpenAbove(Vector3 aside, float heading)
    {
        var (place, world) = (Body.Transform.Position, Body.World);
        var solids = new QueryFilter(MissionLayers.Structures(world.Layers), Except: Body.Object);
        var rotation = Rotations.Yaw(heading);
        foreach (var part in Preset.Hull)
        {
            var centre = place + aside + Vector3.Transform(part.Centre, rotation) + Vector3.UnitY * (Headroom / 2);
            if (world.Physics.Touches(Probe.Box(centre, part.Size + new Vector3(Play, Headroom, Play), rotation), solids)) return false;
        }
        return true;
    }

    /// <summary>Brings its tail toward a point, the softer the less is missing.</summary>
    private void Turn(Vector3 camPos)
    {
        if (knock != 0)
        {
            Body.Push(-Vector3.UnitY * (KnockSink * MathF.Abs(knock)), ForceMode.Acceleration);
            knock *= 1 - KnockLoss * Clock.Step;
            if (MathF.Abs(knock) < LeastKnock) knock = 0;
        }
        if (Body.Clock.Now < knockedUntil)
        {
            Body.AngularVelocity = Body.AngularVelocity.WithY(knock * KnockTurn);
            return;
        }
        if (Body.Clock.Now < berthUntil)
        {
            float missing = Numbers.TurnBetween(Body.Transform.Forward.Yaw(), berth);
            Body.AngularVelocity = Body.AngularVelocity.WithY(Math.Clamp(float.DegreesToRadians(missing) * AttitudeRate, -BerthTurn, BerthTurn));
            return;
        }
        float aside = Body.Transform.ToLocal(camPos).X;
        bool isBehind = Vector3.Dot(Body.Transform.Forward, camPos - Body.Transform.Position) <= 0;
        if (isBehind && MathF.Abs(aside) < Preset.Delta) return;
        // What lies right astern needs a turn to one side or the other.
        float share = isBehind ? Math.Clamp(aside / Preset.DeltaForStartSmooth, -1, 1) : aside < 0 ? -1 : 1;
        Body.TwistLocal(Vector3.UnitY * (-share * Preset.TurnCoef * Body.Mass));
    }

    private void Move(Vector2 input)
    {
        Vector3 forward = Body.Transform.Forward.Flat().Unit(), right = Body.Transform.Right.Flat().Unit();
        var velocity = Body.Velocity.Flat();
        var brake = velocity * (Preset.BrakeDrag * (1 - input.Length()));
        // More drag goes with more thrust, so that its greatest speed stays the same.
        var drag = velocity * (Preset.Drag * (quickness - 1));
        var thrust = KeepOffWalls((forward * input.Y + right * input.X) * (forwardSpeedMultiplier * quickness));
        var push = thrust - brake - drag;
        // The drag of the body itself counts, too.
        float lost = velocity.Length() * Preset.Drag - Vector3.Dot(push, velocity.Unit());
        if (lost > Preset.MaxBraking) push += velocity.Unit() * (lost - Preset.MaxBraking);
        Body.Push(push, ForceMode.Acceleration);
        var against = velocity.Unit() * (-Math.Clamp(lost / Preset.MaxBraking, 0, 1) * (1 - input.Length()));
        braking = new(Vector3.Dot(against, right), Vector3.Dot(against, forward));
    }

    private Vector3 KeepOffWalls(Vector3 thrust)
    {
        if (thrust == Vector3.Zero) return thrust;
        var world = Body.World;
        var middle = Body.Transform.ToWorld(Preset.CenterOfMassOffset);
        float speed = MathF.Max(0, Vector3.Dot(Body.Velocity, thrust.Unit()));
        float foresight = MathF.Max(speed * WallForesight, speed * speed / (2 * Preset.MaxBraking));
        var wall = world.Physics.Ray(middle, thrust.Unit(), WallAhead + foresight, new(MissionLayers.Structures(world.Layers), Except: Body.Object));
        if (!wall.Found) return thrust;
        var away = wall.Normal.Flat();
        float into = MathF.Min(0, Vector3.Dot(thrust, away));
        return thrust - away * (into * 2 * Numbers.InverseLerp(WallAhead + foresight, WallAtNose + foresight, wall.Distance));
    }

    /// <summary>Pushes it away from walls that its blades would reach into, since its hull alone would let it come much nearer.</summary>
    private void KeepBladesClear()
    {
        const int directions = 8;
        if (!KeepsBladesClear) return;
        var solids = new QueryFilter(MissionLayers.Structures(Body.World.Layers), Except: Body.Object);
        var hub = Body.Transform.Position + Vector3.UnitY * Preset.RotorHeight;
        var push = Vector3.Zero;
        for (int i = 0; i < directions; i++)
        {
            var way = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(i * 360f / directions));
            var wall = Body.World.Physics.Ray(hub, way, Preset.RotorReach, solids);
            if (wall.Found) push -= way * ((Preset.RotorReach - wall.Distance) * BladePush + MathF.Max(0, Vector3.Dot(Body.Velocity, way)) * BladeBrake);
        }
        Body.Push(push, ForceMode.Acceleration);
    }

    private void Tilt(Vector2 input)
    {
        tilt = Vector2.Lerp(tilt, (input + braking * BrakeLean) * new Vector2(Preset.TurnTiltConst, Preset.ForwardTiltConst), Clock.Step);
        var place = Body.Transform;
        float heading = place.Forward.Yaw();
        var (sway, roll) = MathF.SinCos((float)(Body.Clock.Now * SwayRate % Math.Tau));
        var lean = tilt + new Vector2(sway, roll) * (KnockSway * MathF.Abs(knock));
        Body.AngularVelocity = TurnTo(place.Rotation, Rotations.Euler(lean.Y, heading, -lean.X - Heel), AttitudeRate).WithY(Body.AngularVelocity.Y);
    }

    /// <param name="XInput">To the right.</param>
    /// <param name="YInput">Up.</param>
    /// <param name="ZInput">Ahead.</param>
    /// <param name="CamPos">What its tail points at.</param>
    public readonly record struct Inputs(float XInput, float YInput, float ZInput, Vector3 CamPos = default);
}
