using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>A driver's input.</summary>
/// <param name="Move">Steering to the right and throttle, from -1 to 1.</param>
/// <param name="Lean">A rider's weight: 1 over the handlebar, -1 back for a wheelie.</param>
/// <param name="HasKeys">Whether he steers with keys, which know only full lock.</param>
public readonly record struct DriverInput(Vector2 Move, float Lean = 0, bool HandBrake = false, bool HasKeys = false);

/// <summary>Shapes a player's input for a wheeled vehicle and updates it.</summary>
public sealed class CarDriver(CarVehicleParent vehicle, VehicleStatus status)
{
    public const float MsecToKmh = 3.6f;

    /// <summary>Speed above which pulling back brakes and does not reverse yet, in metres a second.</summary>
    private const float ParkingSpeedThreshold = 0.5f;

    private const float CreepSpeed = 6;

    /// <summary>Share of the full lock to which a key turns the steering wheel at once, and the seconds for which it is held until that is all of it.</summary>
    private const float FirstTurn = 0.66f, LockSeconds = 0.4f;

    /// <summary>Share of its smallest side that a flying vehicle may cover in a step.</summary>
    private const float DimensionsMultiplier = 0.45f, SmoothTimeLimitSpeed = 0.1f;

    /// <summary>Seconds below the first speed after which it gets a shove, of the second speed, and a lift; in metres a second.</summary>
    private const float RockAfter = 0.7f, RockSpeed = 0.5f, RockPush = 2.5f, RockLift = 1.6f;

    /// <summary>Factor by which each further shove is stronger, up to the second. It is free once it has moved by so many metres.</summary>
    private const float RockGain = 1.2f, MostRockGain = 3.6f, FreeDistance = 1.5f;

    /// <summary>Tries after which a vehicle with all wheels on the ground counts as wedged, and not as one that pushes against a wall.</summary>
    private const int BothWays = 2;

    /// <summary>Rate at which a wedged vehicle turns, in radians a second.</summary>
    private const float WedgedTurn = 0.6f;

    /// <summary>Seconds of throttle, ahead or back, within that distance after which it counts as wedged for good.</summary>
    private const float WedgedSeconds = 4;

    /// <summary>Metres around it within which something counts as holding it.</summary>
    private const float HoldingReach = 0.1f;

    /// <summary>Limits of pitch and roll rate, in radians a second, and of climb, in metres a second, for a tilted vehicle that touches a wall.</summary>
    private const float WallTilt = 0.5f, WallClimb = 1;

    /// <summary>Cosine of the tilt up to which a vehicle counts as level.</summary>
    private const float Level = 0.97f;

    /// <summary>Metres without which a vehicle can't back out of where it is stuck.</summary>
    private const float RoomToBackOut = 1;

    /// <summary>Seconds for which a rider straightens his vehicle after a graze, those in which he does most of it, and the steering that ends it.</summary>
    private const float StraightenFor = 0.5f, StraightenIn = 0.12f, LeastSteer = 0.3f;

    /// <summary>
    /// Where its nose begins, as a share of its length from the middle, and as shares of its width a side of that and the middle, where the steering
    /// decides on which side it passes what it touches.
    /// </summary>
    private const float NoseShare = 0.25f, SideShare = 0.06f, MiddleShare = 0.15f;

    /// <summary>That middle before another vehicle, which is as wide as itself, and the speed in metres a second up to which it slips off one.</summary>
    private const float VehicleMiddleShare = 0.3f, PushingSpeed = 5;

    /// <summary>Rate at which the nose turns off what it touches, for each metre a second, and the limits of that, in radians a second.</summary>
    private const float FendRate = 0.2f, LeastFend = 0.7f, MostFend = 2.5f;

    /// <summary>
    /// Metres without which it can't pass something on a side, and those ahead of the other side within which there is no such side: fewer while it is
    /// steered there.
    /// </summary>
    private const float RoomAside = 3, WallAhead = 1, SteeredWallAhead = 0.35f;

    private readonly VehicleInfo info = status.Info;

    /// <summary>The steering wheel, from -1 at full lock to the left to 1.</summary>
    private float wheel;
    private Vector3 straightWay;
    private float straightenTime;
    private Vector3 refLimitSpeed;
    private float hangTime, strainTime;
    private Vector3 hangPlace;
    private int triedWay, tries;

    /// <summary>What held it for good. It goes through that until it is clear of it.</summary>
    private readonly List<Collider> passed = [];

    /// <summary>Speed at which the throttle closes, in kilometres an hour.</summary>
    public float SpeedLimit { get; set; }

    /// <summary>How far the throttle opens.</summary>
    public float AccInputLimit { get; set; } = 1;

    /// <summary>Speed ahead, in kilometres an hour.</summary>
    public float CarSpeed { get; private set; }

    public bool IsBraking { get; private set; }

    /// <summary>Whether no throttle frees it any more.</summary>
    public bool IsWedged => strainTime > WedgedSeconds;

    /// <param name="mayAccelerate">Without it only the steering answers.</param>
    public void Step(DriverInput input, bool mayAccelerate = true)
    {
        var body = vehicle.Body;
        var curve = vehicle.Preset.ControlCurve;
        var move = mayAccelerate ? input.Move : Vector2.Zero;
        bool isAtLimit = move.Y < 0 ? -CarSpeed >= MathF.Min(SpeedLimit, vehicle.Preset.ReverseSpeedLimit) : CarSpeed >= SpeedLimit;
        wheel = input.HasKeys ? TurnByKeys(input.Move.X) : input.Move.X;
        float steer = curve[wheel], accel = isAtLimit ? 0 : curve[Math.Clamp(move.Y, -AccInputLimit, AccInputLimit)];
        vehicle.SetRawAxis(move.X, move.Y);
        float forward = Vector3.Dot(body.Velocity, body.Transform.Forward);
        CarSpeed = forward * MsecToKmh;
        status.PlayerCanUseRollAssist |= vehicle.UpDot > 0;

        bool isRidden = info.Kind.IsRidden, isFree = isRidden && (vehicle.GroundedWheels == 0 || vehicle.Reversing);
        bool brakes = move.Y < 0 && forward > 0 && body.Velocity.Length() > ParkingSpeedThreshold;

        // The brakes bite less as the wheels slow down, so a light foot alone would never come to a stand.
        vehicle.SetAccel(brakes ? Numbers.Lerp(-1, move.Y, forward / CreepSpeed) : accel, brakes);

        // At a low limit the vehicle runs on; only a pedal that is let go lets it brake by itself.
        if (isAtLimit && move.Y != 0) vehicle.SetEbrake(0);
        vehicle.SetHandBrake(input.HandBrake ? 1 : 0);
        vehicle.SetSteer(steer);
        vehicle.SetRoll(isFree ? 0 : steer, status.PlayerCanUseRollAssist);
        vehicle.SetPitch(isFree ? 0 : isRidden ? input.Lean : move.Y);
        IsBraking = vehicle.EbrakeInput > 0 || input.HandBrake || (accel < 0 && vehicle.LocalVelocity.Z > 0);
        vehicle.FixedUpdateProcess(useLowQualityUpdate: false);
        if (vehicle.GroundedWheels == 0) LimitFlight(body);
        RockFree(input.HandBrake ? default : move);
        straightenTime = MathF.Abs(input.Move.X) > LeastSteer ? 0 : straightenTime - Clock.Step;
        if (straightenTime <= 0) return;
        float turn = float.DegreesToRadians(Vectors.SignedAngle(body.Transform.Forward.Flat(), straightWay, Vector3.UnitY));
        body.AngularVelocity = body.AngularVelocity.WithY(turn / StraightenIn);
    }

    /// <summary>The steering wheel after a step with a key held or let go. A short press so turns the vehicle only a little.</summary>
    private float TurnByKeys(float key)
        => wheel * key <= 0 ? key * FirstTurn : Numbers.Toward(wheel, key, (1 - FirstTurn) * Clock.Step / LockSeconds);

    /// <summary>Turns it along a way in the next moment, unless the driver steers.</summary>
    public void Straighten(Vector3 way) => (straightWay, straightenTime) = (way, StraightenFor);

    /// <summary>
    /// Turns the nose away from what it touches with one side: along a wall that it grazes, and past a post or a trunk. Before a house it passes
    /// that on the side of the street. Another vehicle it pushes or rams as it likes, and slips off it once that has slowed it down; with the tail, too,
    /// where it is steered.
    /// </summary>
    /// <param name="other">The vehicle that it touches; null for what nothing moves.</param>
    public void Fend(Vector3 place, Transform? other)
    {
        var (body, size, steer) = (vehicle.Body, info.VehicleDimensions, vehicle.SteerInput);
        var touched = body.Transform.ToLocal(place);
        bool isSteered = MathF.Abs(steer) > LeastSteer, backs = other != null && isSteered && vehicle is { Reversing: true, BrakeInput: > 0 };
        int end = backs ? -1 : 1;
        if ((vehicle.AccelInput <= 0 && !backs) || touched.Z * end < size.Z * NoseShare) return;
        if (other != null && vehicle.VelocityMagnitude > PushingSpeed) return;
        // A push into the middle of a car stays one, however its bumper is dented.
        float right = other != null && !isSteered ? body.Transform.ToLocal(other.Position).X : touched.X;
        bool isInMiddle = MathF.Abs(right) / size.X < (other != null ? VehicleMiddleShare : isSteered ? MiddleShare : SideShare);
        if (isInMiddle && !isSteered) return;
        float way = isInMiddle ? MathF.Sign(steer) : -MathF.Sign(right);
        // A wall right before it has no end on that side.
        float ahead = steer * way > LeastSteer ? SteeredWallAhead : WallAhead;
        if (!IsFree(new(way * size.X / 2, size.Y * 0.6f, end * size.Z / 4), Vector3.UnitZ * (end * (size.Z / 4 + ahead)))) return;
        if (!HasRoomAside(way) && HasRoomAside(-way)) way = -way;
        float turn = way * end * Math.Clamp(vehicle.VelocityMagnitude * FendRate, LeastFend, MostFend), spin = body.AngularVelocity.Y;
        body.AngularVelocity = body.AngularVelocity.WithY(turn > 0 ? MathF.Max(spin, turn) : MathF.Min(spin, turn));

        bool HasRoomAside(float right)
            => IsFree(new(right * size.X / 2, size.Y * 0.6f, end * size.Z / 4), new Vector3(2 * right, 0, end).Unit() * RoomAside);

        bool IsFree(Vector3 from, Vector3 line)
            => !body.World.Physics.IsBlocked(body.Transform.ToWorld(from), body.Transform.ToWorld(from + line), MissionLayers.Fixed(body.World.Layers));
    }

    /// <summary>Limits pitch, roll and climb of a vehicle at a wall, which would else end up on its tail or its side. A hop that frees it is left alone.</summary>
    public void KeepDown()
    {
        if (vehicle.UpDot > Level || vehicle.Assist.IsHopping) return;
        var body = vehicle.Body;
        var spin = body.Transform.DirectionToLocal(body.AngularVelocity);
        body.AngularVelocity = body.Transform.DirectionToWorld(new(Math.Clamp(spin.X, -WallTilt, WallTilt), spin.Y, Math.Clamp(spin.Z, -WallTilt, WallTilt)));
        if (body.Velocity.Y > WallClimb && vehicle.GroundedWheels < vehicle.Suspensions.Length) body.Velocity = body.Velocity.WithY(WallClimb);
    }

    /// <summary>
    /// Works a vehicle free that the throttle does not move. One that is wedged between two things turns the way it is steered; one that hangs
    /// on something with a wheel in the air is rocked off it. Each further try the other way shoves it harder, and in the end it gets through posts and
    /// whatever else stands or lies about.
    /// </summary>
    public void RockFree(Vector2 move)
    {
        var body = vehicle.Body;
        if (passed.Count > 0 && !body.World.Physics.Touches(SpaceAround(HoldingReach), Passable())) StopPassing();
        bool isPushed = MathF.Abs(move.Y) > 0.5f, strains = isPushed && vehicle.UpDot > 0.7f && body.Velocity.Length() < RockSpeed;
        hangTime = strains ? hangTime + Clock.Step : 0;
        strainTime += isPushed ? Clock.Step : 0;
        if (Vector3.Distance(body.Transform.Position, hangPlace) > FreeDistance) (hangPlace, triedWay, tries, strainTime) = (body.Transform.Position, 0, 0, 0);
        if (hangTime < RockAfter) return;
        int way = MathF.Sign(move.Y);
        if (way != triedWay) (triedWay, tries) = (way, tries + 1);
        if (move.X != 0 && Feel(-way, RoomToBackOut).Found) body.AngularVelocity = body.AngularVelocity.WithY(move.X * way * WedgedTurn);
        if (vehicle.GroundedWheels == vehicle.Suspensions.Length && tries <= BothWays) return;
        hangTime = 0;
        if (tries > BothWays && IsWedged) PassThrough();
        float gain = MathF.Min(RockGain * (tries - 1), MostRockGain);
        vehicle.Assist.Hop(body.Transform.Forward.Flat() * (way * (RockPush + gain)) + Vector3.UnitY * (RockLift + gain));
    }

    private void PassThrough()
    {
        var physics = vehicle.Body.World.Physics;
        var touched = new Collider[16];
        foreach (var obstacle in touched.AsSpan(0, physics.Overlap(SpaceAround(HoldingReach), Passable(), touched)))
        {
            if (!passed.Contains(obstacle)) passed.Add(obstacle);
            foreach (var hull in vehicle.Body.Object.AllBelow<Collider>()) physics.Ignore(obstacle, hull);
        }
        // Its wheels would still stand on it.
        if (passed.Count > 0) vehicle.Ground = vehicle.Ground with { Layers = MissionLayers.Structures(vehicle.Body.World.Layers) };
    }

    private void StopPassing()
    {
        var world = vehicle.Body.World;
        foreach (var obstacle in passed)
            foreach (var hull in vehicle.Body.Object.AllBelow<Collider>()) world.Physics.Ignore(obstacle, hull, ignore: false);
        passed.Clear();
        vehicle.Ground = vehicle.Ground with { Layers = MissionLayers.WheelGround(world.Layers) };
    }

    /// <summary>Everything but houses, the ground and vehicles.</summary>
    private LayerMask Passable()
        => vehicle.Body.World.Layers.Mask(MissionLayers.Furniture, MissionLayers.Thin, MissionLayers.Prop, MissionLayers.Debris);

    /// <summary>Its hull and so many metres around that.</summary>
    internal Probe SpaceAround(float reach)
    {
        var (place, size) = (vehicle.Body.Transform, info.VehicleDimensions);
        return Probe.Box(place.ToWorld(Vector3.UnitY * (size.Y / 2)), size + new Vector3(2 * reach), place.Rotation);
    }

    /// <summary>What it stands against.</summary>
    /// <param name="way">1 ahead, -1 behind it.</param>
    /// <param name="reach">Metres within which that counts.</param>
    internal Hit Feel(int way, float reach)
    {
        var (body, size) = (vehicle.Body, info.VehicleDimensions);
        var place = body.Transform;
        var half = Probe.Box(place.ToWorld(new(0, size.Y * 0.6f, way * size.Z / 4)), new(size.X * 0.9f, size.Y * 0.5f, size.Z / 2), place.Rotation);
        return body.World.Physics.Sweep(half, place.Forward * way, reach, new(MissionLayers.Ground(body.World.Layers), Except: body.Object));
    }

    /// <summary>Limits its speed in flight, never below what it drives: a motorbike would leave every hump at half its speed.</summary>
    private void LimitFlight(Body body)
    {
        var size = info.VehicleDimensions;
        float most = MathF.Max(MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * DimensionsMultiplier / Clock.Step, SpeedLimit / MsecToKmh + 2);
        body.Velocity = Numbers.SmoothDamp(body.Velocity, body.Velocity.ClampLength(most), ref refLimitSpeed, SmoothTimeLimitSpeed, Clock.Step);
    }
}
