using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Camera.Obstacles;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// The third-person camera of vehicles. Cars, sinking cars, balls and vehicles with guns all use it, with other settings. Its configs are the records
/// of the vehicles, by their names.
/// </summary>
public sealed class VehicleCameraBehaviour : Component, ICameraBehaviour, IFOVControlled
{
    /// <summary>Length in metres of a vehicle for which <see cref="CameraTargetOffset"/> is not scaled.</summary>
    private const float UsualCarModelLength = 5;

    /// <summary>Height of the point that the view circles, as a multiple of the vehicle's. It keeps the road ahead in sight.</summary>
    private const float FollowHeight = 1.15f;

    /// <summary>
    /// Height in metres of a car over whose roof one sees the road, and the degrees by which the view looks down more steeply for each metre that another has
    /// above that: it so shows what is before the bonnet of a van, too.
    /// </summary>
    private const float UsualHeight = 1.7f, DownOverRoof = 14;

    /// <summary>Speeds in metres a second from which the view turns to the direction of travel, and from which it does so at its full rate.</summary>
    private const float MoveThreshold = 5, FullSwingSpeed = 7;

    /// <summary>Speed in metres a second below which the throttle turns the view to where the vehicle points: after a knock one sees the street at once.</summary>
    private const float SettingOffSpeed = 11;

    /// <summary>Share of a slow vehicle's speed that leads along it while it drives. Whoever changes beside a wall is pushed aside, away from it.</summary>
    private const float AlongShare = 0.7f;

    private const float TimeBeforeAutoRotation = 0.5f, SwingSeconds = 0.25f, SettingOffSeconds = 0.15f, DirectionSeconds = 0.15f;

    /// <summary>Seconds for which a vehicle rolls back before the view turns round, and those in which it does, and comes back.</summary>
    private const float BackingSeconds = 2.4f, TurnRoundSeconds = 0.38f;

    /// <summary>Lag of the camera in seconds, its limit in metres, and its smoothing.</summary>
    private const float Lag = 0.05f, MostLag = 2.2f, LagSeconds = 0.3f;

    /// <summary>
    /// Speeds in metres a second between which the view sinks toward the road and comes nearer, the shares by which it does, and its smoothing. The wider field
    /// of view would else make the vehicle a toy far away.
    /// </summary>
    private const float CalmSpeed = 9, RushingSpeed = 40, Sinking = 0.6f, Nearing = 0.34f, RushSeconds = 0.5f;

    /// <summary>
    /// Metres by which it falls behind for each metre a second that the vehicle has gained, and comes up to one that brakes; the limits of that, the seconds
    /// for which it remembers a speed, and its smoothing.
    /// </summary>
    private const float Surge = 0.5f, MostBehind = 1.7f, MostUp = 1.5f, PaceSeconds = 0.65f, SurgeSeconds = 0.12f;

    /// <summary>
    /// Degrees by which it trembles at full speed and over a rough road, the vertical jolt in metres a second that counts as one, and its smoothing.
    /// </summary>
    private const float Tremble = 0.07f, RoughTremble = 0.3f, RoughJolt = 0.5f, RoughSeconds = 0.18f;

    /// <summary>Speeds in metres a second between which the street begins to blur, and the seconds for which a picture then is exposed.</summary>
    private const float SharpSpeed = 9, BlurredSpeed = 29, Exposure = 0.01f;

    /// <summary>Metres by which what stays sharp is larger than the vehicle, its height above the ground, and that of a rider's head.</summary>
    private const float HullMargin = 0.1f, HullClearance = 0.04f, RidersHeight = 1.95f;

    /// <summary>Degrees by which it leans into a bend for each metre a second squared that pulls outward, their limit, and the smoothing.</summary>
    private const float Lean = 0.22f, MostLean = 2, LeanSeconds = 0.35f;

    /// <summary>That limit for a plane, with which the horizon tilts.</summary>
    private const float MostBank = 9;

    /// <summary>Seconds in which it follows the vehicle up and down; metres by which it may be late.</summary>
    private const float RiseSeconds = 0.12f, MostLateRise = 0.6f;

    /// <summary>
    /// Metres that a view from above a vehicle's roof keeps from the walls behind it. At that height they have balconies and cornices, which would hide the
    /// street.
    /// </summary>
    private const float BalconyRoom = 1.6f;

    /// <summary>Metres by which it rises over a tower with a wall behind it, and those that it keeps from a roof above.</summary>
    private const float TowerRoom = 1.2f, Headroom = 0.5f;

    /// <summary>
    /// Metres behind a tower within which it keeps no room from balconies, those within which it looks further down, so as not to look past the tower, and
    /// the degrees by which it does so right above it.
    /// </summary>
    private const float BehindTower = 3.5f, NearTower = 6, TowerGlance = 38;

    /// <summary>Radians from which on the view turns round on the side that has more room, and the metres by which it must have more.</summary>
    private const float LongWayRound = 2, RoomGained = 1;

    /// <summary>Share of the way back that it goes in a second, once a wall has let it go.</summary>
    private const float ReturnRate = 3;

    /// <summary>
    /// Metres a second below which a vehicle that is backed against something counts as stuck, and seconds until the view then turns to where it is
    /// driven. One that is driven ahead does below <see cref="MoveThreshold"/>: it may scrape along a wall.
    /// </summary>
    private const float StuckSpeed = 1, StuckSeconds = 1;

    /// <summary>Degrees by which it looks further down, and metres by which it comes down, while a helicopter sinks, and their smoothing in seconds.</summary>
    private const float DownwardGlance = 24, GlanceDrop = 1.6f, GlanceSeconds = 0.35f;

    /// <summary>
    /// Metres that the line of sight keeps above the nose of an aircraft from which one looks down, and the steepest slope at which it does so by rising.
    /// </summary>
    private const float RoomOverNose = 1.3f, SteepestLook = 1.5f;

    /// <summary>Degrees by which one looks down from a helicopter at most: at those who stand right below it.</summary>
    private const float SteepestFromAbove = 84;

    /// <summary>Degrees below the middle of the picture that the lowest corner of a helicopter may have.</summary>
    private const float LowestCorner = 25;

    /// <summary>
    /// Degrees by which a low vehicle leaves the middle of the picture at most. At its left the instructions of a quest would cover it. The view never
    /// turns for a wall: whoever steers by it would steer against that.
    /// </summary>
    private const float MostLeft = 6, MostRight = 13;

    /// <summary>
    /// The same to the right for a large vehicle, and once a wall has brought the view right behind it: then it would stand behind the signs of its keys.
    /// </summary>
    private const float MostRightOfLarge = 30, MostRightWhenNear = 3;

    private const float WaterOffset = 0.5f, ChangeSeconds = 0.6f;

    /// <summary>The part of its distance below which a wall has brought the camera so near that it steps back into that wall.</summary>
    private const float Squeezed = 0.45f;

    /// <summary>Share of its distance that is left of it where the surface keeps it from rising.</summary>
    private const float NearestBelowSurface = 0.5f;

    /// <summary>Metres within which somebody who is after a submarine counts: then it leaves the crosshair free, and the eye stays under water with it.</summary>
    private const float SeaFight = 110;

    /// <summary>
    /// Metres by which it looks further past the hull for each one that the surface keeps it down, and their limit: it can't look over the hull there.
    /// </summary>
    private const float PastHull = 1.5f, MostPastHull = 3.5f;

    /// <summary>Seconds after he has begun to get in at which the camera starts to move round.</summary>
    private const float GoRoundFrom = 0.7f, GoRoundUntil = 4;

    private static readonly Curve Sideways = Curve.Lines((0, 0), (2, 2)), UpAndDown = Curve.Lines((0, 0), (4.3f, 2));

    private readonly SimpleCameraInterpolation interpolator = new();
    private readonly CameraPosture wanted = new(Vector3.Zero, Quaternion.Identity);

    [Inject] private ICameraDummy dummy = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] attackers = null!;
    private RotationByInputParams turning = new(UpAndDown, Sideways, 60, 50, -10);
    private VehicleInfo? config;
    private Vector3? bounds;
    private Vector3 center;
    private DummyStats stats;
    private Transform? followed;
    private Vector3 lastPlace;
    private Vector3 direction;
    private Vector3 lag;
    private float lateRise;
    private float pulledIn;
    private float sinceInput;
    private float stuckTime;
    private float backingTime;
    private float rush;
    private float pace;
    private float surge;
    private float lastRise;
    private float roughness;
    private float lean;
    private float glance;
    private float nearness;

    /// <summary>Metres by which the surface kept the camera down in the last frame.</summary>
    private float heldDown;
    private ActorInputs? pedals;

    /// <summary>Whether the driver has backed, and the view may still look there.</summary>
    private bool hasBacked;

    /// <summary>Seconds since it came to this vehicle; null once the view is behind it or the player has turned the camera.</summary>
    private float? sinceArrival;

    public required string Name { get; init; }

    /// <summary>The view is tilted as if from y metres higher, and z metres behind.</summary>
    public Vector3 CameraTargetOffset { get; init; } = new(0, 1.35f, 7.2f);

    public bool ScalesWithSize { get; init; } = true;

    /// <summary>Metres by which the view circles a higher point than it usually does, so that one can aim over the vehicle's roof.</summary>
    public float AddedHeight { get; init; }

    /// <summary>Whether what sticks out of houses gives way: balconies behind a tower, and the roofs from above which it looks down on a helicopter.</summary>
    internal bool SeesPastHouses => HasTower || config?.Prototype == VehiclePrototype.Heli;

    /// <summary>
    /// Whether the camera stands in a house behind the vehicle, whose walls then give way. One that kept out of it would look down on a helicopter's rotor,
    /// and not at what that heads for, or see nothing but the roof of a car beside the wall.
    /// </summary>
    internal bool IsInHouse { get; private set; }

    /// <summary>Motion blur of the present speed.</summary>
    internal Rush? Rush { get; private set; }

    /// <summary>Whether it returns behind the vehicle whenever it drives, and not only after getting in.</summary>
    public bool SwingsBack { get; init; }

    public CameraFovControllerSettings FieldOfView { get; init; } = new(Curve.Constant(1));

    private OpenSide OpenSide => field ??= new(dummy);

    /// <summary>The same for a low vehicle, which keeps its place in the picture but beside a house.</summary>
    private OpenSide Street => field ??= new(dummy) { Room = 4, SwingSeconds = 0.6f };

    private Vector3 Size => bounds ?? config?.VehicleDimensions ?? new(2, 1.5f, UsualCarModelLength);
    private Vector3 Offset => CameraTargetOffset * (ScalesWithSize ? Size.Z / UsualCarModelLength : 1) + (config?.CameraOffset ?? default);
    private bool HasTower => config?.Prototype is VehiclePrototype.Tank or VehiclePrototype.Mech;
    private float OverRoof => config?.Prototype == VehiclePrototype.Car ? MathF.Max(0, Size.Y - UsualHeight) * DownOverRoof : 0;
    private float DefaultPitch => MathF.Atan2(Offset.Y * (1 - Sinking * rush), Offset.Z) + float.DegreesToRadians((config?.CameraTilt ?? 0) + OverRoof);

    public string GetName() => Name;

    public string GetCurrentConfig() => config?.GetName() ?? "DefaultConfig";

    public CameraFovControllerSettings GetCameraFovControllerSettings() => FieldOfView;

    public float GetSpeedMultiplier() => turning.SpeedMult;

    public bool IsNeedAimAssist() => false;

    public bool IsModeForPlayer() => true;

    public UpdateLoop GetLoop() => UpdateLoop.Frame;

    public Vector3 GetTargetCenter() => center;

    public Vector3 GetTargetBounds() => Size;

    public bool NeedResetTargetBounds() => true;

    public void SetTargetBounds(Vector3 center, Vector3 bounds) => (this.center, this.bounds) = (center, bounds);

    public void SetConfig(string configName, bool onActivate)
    {
        if (configName == config?.GetName()) return;
        config = databaseManager.FindInfo<VehicleInfo>(configName);
        var pitch = config?.CameraPitch ?? new(-10, 50);
        float deepest = config?.Prototype == VehiclePrototype.Heli ? SteepestFromAbove : pitch.MaxValue;
        turning = turning with { YLimitMin = pitch.MinValue, YLimitMax = deepest };
    }

    public void OnActivate(Transform? target)
    {
        stats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
        interpolator.ResetInterpolation(ChangeSeconds);
        followed = null;
        SetNewTarget(target);
        pedals = new(inputManager);
        pedals.FollowMove();
        pedals.FollowAxis(InputType.VerticalHelicopter);
    }

    public void OnDeactivate()
    {
        bounds = null;
        pedals?.StopListening();
    }

    public void SetNewTarget(Transform? target)
    {
        if (target == followed || target == null) return;
        if (followed == null) SettleBehind(target);
        (followed, lastPlace) = (target, target.ShownPosition);
    }

    /// <summary>Moves back first, and only then round the vehicle: the straight way would lead through it.</summary>
    public void StartInterpolation(float interpolationDuration)
    {
        float yaw = stats.RotationY;
        ResetCameraToDefaultPosition();
        Face(DefaultPitch, yaw);
        sinceArrival = 0;
        interpolator.ResetInterpolation(interpolationDuration);
    }

    public void ResetCameraToDefaultPosition()
    {
        interpolator.Reset();
        sinceArrival = null;
        if (followed == null) return;
        SettleBehind(followed);
        Face(DefaultPitch, MathF.Atan2(direction.X, direction.Z));
    }

    public CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        if (target == null) return currentPosture;
        var place = target.ShownPosition;
        var moved = place - lastPlace;
        lastPlace = place;
        // The step that the camera is given is a smoothed one; the vehicle has moved in the true one.
        float delta = deltaTime > 0 ? Clock.Delta : 0;
        var velocity = delta > 0 ? moved.Flat() / delta : Vector3.Zero;
        bool isInUse = input != Vector2.Zero || playerWeaponManager.IsShooting();
        sinceInput = isInUse ? 0 : sinceInput + delta;
        if (input != Vector2.Zero) CameraUtils.CalculateCameraRotationByInput(turning, useRawInput, ref stats, input, deltaTime);
        sinceArrival = isInUse || sinceArrival > GoRoundUntil ? null : sinceArrival + delta;
        FeelSpeed(target, velocity, delta);
        if (delta > 0) FeelRoad(moved.Y / delta, delta);
        SwingBack(target, velocity, delta);
        lag += ((velocity * -Lag).ClampLength(MostLag) - lag) * Numbers.Approach(LagSeconds, delta);
        lateRise = Math.Clamp(lateRise - moved.Y, -MostLateRise, MostLateRise) * (1 - Numbers.Approach(RiseSeconds, delta));
        bool sinks = config?.Prototype == VehiclePrototype.Heli && pedals?.Axis(InputType.VerticalHelicopter) < 0;
        glance += ((sinks ? 1 : 0) - glance) * Numbers.Approach(GlanceSeconds, delta);
        var view = stats.ReqRotation * Rotations.Euler(MathF.Min(glance * DownwardGlance, RoomBelow(stats.ReqRotation)), 0, 0);
        var anchor = Anchor(target, place, view) - Vector3.UnitY * (glance * GlanceDrop);
        var back = Vector3.Transform(-Vector3.UnitZ, view);
        back *= Offset.Z * (1 - Nearing * rush) + MathF.Max(0, Vector3.Dot(lag, back)) + surge;
        bool isSubmarine = config?.Prototype == VehiclePrototype.Submarine;
        bool fightsUnderWater = isSubmarine && IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), place, SeaFight);
        float aside = fightsUnderWater ? (config?.CameraOffset.X ?? 0) + MathF.Min(MostPastHull, PastHull * heldDown) : isSubmarine ? 0 : config?.CameraOffset.X ?? 0;
        wanted.Set(anchor + Aside(target, anchor, back, aside, delta) + back,
            view * Shiver() * Rotations.Euler(0, 0, -lean));
        wanted.Set(interpolator.Interpolate(currentPosture, wanted, deltaTime));
        var camera = KeepClear(target, anchor, delta);
        wanted.Position = KeepDry(fightsUnderWater ? place : anchor + Vector3.UnitY * WaterOffset, camera);
        heldDown = MathF.Max(0, camera.Y - wanted.Position.Y);
        if (HasTower) wanted.Rotation *= Rotations.Euler(LookDownOnTower(anchor, delta), 0, 0);
        if (config?.Prototype == VehiclePrototype.Heli)
            wanted.Rotation *= Rotations.Euler(Math.Clamp(DepthInPicture(target) - LowestCorner, 0, RoomBelow(wanted.Rotation)), 0, 0);
        return wanted;
    }

    /// <summary>Degrees by which a view may still turn down. Past the vertical the picture and the map would stand on their heads.</summary>
    private static float RoomBelow(Quaternion view) => MathF.Max(0, SteepestFromAbove + Vector3.Transform(Vector3.UnitZ, view).Pitch());

    /// <summary>Degrees by which it looks further down from close behind a tower. Whoever looks up still sees as high as elsewhere.</summary>
    private float LookDownOnTower(Vector3 anchor, float delta)
    {
        float distance = (wanted.Position - anchor).Flat().Length();
        nearness += (MathF.Max(0, 1 - distance / NearTower) - nearness) * Numbers.Approach(GlanceSeconds, delta);
        return nearness * TowerGlance * Numbers.InverseLerp(float.DegreesToRadians(turning.YLimitMin), DefaultPitch, stats.RotationX);
    }

    /// <summary>Degrees below the middle of the picture of the vehicle's lowest corner.</summary>
    private float DepthInPicture(Transform target)
    {
        var (toView, half, deepest) = (Quaternion.Conjugate(wanted.Rotation), Size / 2, float.NegativeInfinity);
        for (int corner = 0; corner < 4; corner++)
        {
            var place = Vector3.Transform(new(corner % 2 == 0 ? -half.X : half.X, 0, corner < 2 ? -half.Z : half.Z), target.ShownMatrix);
            var seen = Vector3.Transform(place - wanted.Position, toView);
            deepest = MathF.Max(deepest, MathF.Atan2(-seen.Y, seen.Z));
        }
        return float.RadiansToDegrees(deepest);
    }

    /// <summary>Forgets how the vehicle moved and what was in the way.</summary>
    private void SettleBehind(Transform target)
    {
        (direction, lastPlace, lag, lateRise, pulledIn, rush, lean, glance, nearness, stuckTime, backingTime, hasBacked)
            = (target.Forward, target.ShownPosition, default, 0, 0, 0, 0, 0, 0, 0, 0, false);
        (pace, surge, lastRise, roughness, Rush, IsInHouse) = (0, 0, 0, 0, null, false);
        OpenSide.Forget();
        Street.Forget();
    }

    private void Face(float pitch, float yaw)
    {
        (stats.RotationX, stats.RotationY) = (pitch, yaw);
        stats.ReqRotation = Rotations.Euler(float.RadiansToDegrees(pitch), float.RadiansToDegrees(yaw), 0);
    }

    private void FeelSpeed(Transform target, Vector3 velocity, float delta)
    {
        if (!SwingsBack) return;
        float speed = velocity.Length();
        rush += (Numbers.InverseLerp(CalmSpeed, RushingSpeed, speed) - rush) * Numbers.Approach(RushSeconds, delta);
        pace += (speed - pace) * Numbers.Approach(PaceSeconds, delta);
        surge += (Math.Clamp((speed - pace) * Surge, -MostUp, MostBehind) - surge) * Numbers.Approach(SurgeSeconds, delta);
        Rush = speed > SharpSpeed ? Blur(target, velocity * (Exposure * Numbers.InverseLerp(SharpSpeed, BlurredSpeed, speed))) : null;
        // The smoothed direction is late by as much as the way turns meanwhile.
        float pull = speed > MoveThreshold ? Vector3.Cross(direction, velocity).Y / DirectionSeconds : 0;
        float most = config?.Prototype == VehiclePrototype.Aircraft ? MostBank : MostLean;
        lean += (Math.Clamp(pull * Lean, -most, most) - lean) * Numbers.Approach(LeanSeconds, delta);
    }

    private Rush Blur(Transform target, Vector3 way)
    {
        float height = MathF.Max(Size.Y, config is { Kind.IsRidden: true } ? RidersHeight : 0) + HullMargin;
        Vector3 half = new(Size.X / 2 + HullMargin, (height - HullClearance) / 2, Size.Z / 2 + HullMargin);
        return new(way, Vector3.Transform(Vector3.UnitY * (HullClearance + half.Y), target.ShownMatrix), target.Rotation, half);
    }

    private void FeelRoad(float rise, float delta)
    {
        if (!SwingsBack) return;
        float jolt = MathF.Min(1, MathF.Abs(rise - lastRise) / RoughJolt);
        // The rise changes only from one physics step to the next, however many frames there are in between.
        roughness += jolt * Numbers.Approach(RoughSeconds, MathF.Max(delta, Clock.Step)) - roughness * Numbers.Approach(RoughSeconds, delta);
        lastRise = rise;
    }

    /// <summary>The fine tremble of a fast drive, and of one over kerbs and fields.</summary>
    private Quaternion Shiver()
    {
        const float slow = 47, fast = 71;    // radians a second, which never beat together
        float strength = Tremble * rush * rush + RoughTremble * roughness * MathF.Min(1, rush * 3), time = (float)(Clock.Now % 1000);
        return strength == 0 ? Quaternion.Identity : Rotations.Euler(strength * MathF.Sin(fast * time), strength * 0.6f * MathF.Sin(slow * time), 0);
    }

    private void SwingBack(Transform target, Vector3 velocity, float delta)
    {
        var ahead = target.Forward.Flat().Unit();
        float speed = velocity.Length(), speedAhead = Vector3.Dot(velocity, ahead);
        // A plane is pitched by what is the throttle of others.
        float throttle = (config?.Prototype == VehiclePrototype.Aircraft ? pedals?.Axis(InputType.VerticalHelicopter) : pedals?.Move.Y) ?? 0;
        // Whoever climbs out already presses the keys to run off.
        if (!playerManager.IsPlayerCarDrive()) throttle = 0;
        if (throttle < 0 && speedAhead < -1) hasBacked = true;
        else if (speedAhead > FullSwingSpeed) hasBacked = false;
        backingTime = speedAhead < -1 ? backingTime + delta : 0;
        bool rollsBack = SwingsBack && backingTime > 0, hasRolledBack = backingTime > BackingSeconds;

        // Whoever has backed sees where he drives as soon as he steps on the throttle, and not only once he is fast.
        bool turnsRound = hasBacked && (throttle > 0 || speedAhead > 1);
        // Until the view turns round, it stays with a vehicle that is backed into another direction.
        if (turnsRound || (rollsBack && !hasRolledBack)) direction = ahead;
        else if (speed > 1 && (SwingsBack || speedAhead > 0) && (speed > MoveThreshold || MathF.Abs(speedAhead) > speed * AlongShare))
            direction += (velocity / speed - direction) * Numbers.Approach(DirectionSeconds, delta);
        stuckTime = speed < (throttle > 0 ? MoveThreshold : StuckSpeed) && MathF.Abs(throttle) > 0.5f ? stuckTime + delta : 0;
        bool isStuck = stuckTime > StuckSeconds, setsOff = SwingsBack && throttle > 0.5f && speed < SettingOffSpeed;
        if (isStuck) direction = ahead * MathF.Sign(throttle);
        else if (setsOff) direction = ahead;
        float haste = !SwingsBack || sinceInput < TimeBeforeAutoRotation ? 0
            : rollsBack || turnsRound || isStuck || setsOff ? 1 : Numbers.InverseLerp(MoveThreshold, FullSwingSpeed, speed);
        if (sinceArrival is { } waited) haste = MathF.Max(haste, Numbers.InverseLerp(GoRoundFrom, GoRoundFrom + 1, waited));
        if (haste <= 0) return;
        float seconds = turnsRound || hasRolledBack ? TurnRoundSeconds : setsOff ? SettingOffSeconds : SwingSeconds;
        float share = Numbers.Approach(seconds, delta * haste);
        float turn = float.Ieee754Remainder(MathF.Atan2(direction.X, direction.Z) - stats.RotationY, MathF.Tau);
        // Between the vehicle and a house it would have to climb over the roof.
        if (MathF.Abs(turn) > LongWayRound && RoomAt(turn / 2) + RoomGained < RoomAt(turn / 2 + MathF.PI)) turn -= MathF.CopySign(MathF.Tau, turn);
        Face(Numbers.Lerp(stats.RotationX, DefaultPitch, share), stats.RotationY + turn * share);

        float RoomAt(float by)
        {
            var (side, along) = MathF.SinCos(stats.RotationY + by);
            return dummy.FreeWay(target, target.ShownPosition + Vector3.UnitY * Size.Y, new Vector3(-side, 0, -along) * Offset.Z);
        }
    }

    /// <summary>The orbited point. Below a low roof it comes down toward the vehicle.</summary>
    private Vector3 Anchor(Transform target, Vector3 place, Quaternion view)
    {
        const float room = 0.3f, step = 0.2f;
        var middle = place + Vector3.TransformNormal(Vector3.UnitY * (Size.Y / 2), target.ShownMatrix);
        float height = Size.Y * (FollowHeight - 0.5f) + AddedHeight + (config?.CameraOffset.Y ?? 0);
        if (config?.Prototype is VehiclePrototype.Heli or VehiclePrototype.Aircraft)
            height = MathF.Max(height, HeightOverNose(Vector3.Transform(Vector3.UnitZ, view), target.Forward));
        var anchor = middle + Vector3.UnitY * (height + lateRise);
        if (config?.Prototype == VehiclePrototype.Heli) anchor += PastNose(Vector3.Transform(Vector3.UnitZ, view));
        while (anchor.Y > middle.Y + step && !dummy.IsLineClear(target, middle, anchor + Vector3.UnitY * room)) anchor.Y -= step;
        return anchor;
    }

    /// <summary>The way ahead by which the line of sight clears a helicopter's nose where it is too steep to do so by its height alone.</summary>
    private Vector3 PastNose(Vector3 sight)
    {
        float flat = sight.Flat().Length(), slope = -sight.Y / MathF.Max(flat, 0.01f);
        return sight.Flat().Unit() * (Size.Z / 2 * MathF.Max(0, 1 - SteepestLook / MathF.Max(slope, 0.01f)));
    }

    /// <summary>Height above an aircraft's middle from which one sees past it what it aims at, however far below, and also while it climbs.</summary>
    private float HeightOverNose(Vector3 sight, Vector3 nose)
    {
        return Size.Y / 2 + RoomOverNose + Size.Z / 2 * Math.Clamp(MathF.Max(0, Slope(nose)) - Slope(sight), 0, SteepestLook);

        static float Slope(Vector3 way) => way.Y / MathF.Max(way.Flat().Length(), 0.01f);
    }

    /// <summary>
    /// A tall vehicle stands at the side of the picture, so that one sees who is before it. Beside a house the eye slides towards the middle of the
    /// street, or the wall would fill half of the picture.
    /// </summary>
    private Vector3 Aside(Transform target, Vector3 anchor, Vector3 back, float wanted, float delta)
    {
        var right = Vector3.Transform(Vector3.UnitX, stats.ReqRotation);
        if (Size.Y >= OpenSide.Large)
        {
            float most = Numbers.Lerp(MostRightOfLarge, MostRightWhenNear, MathF.Min(1, 2 * pulledIn / back.Length()));
            return right * MathF.Max(OpenSide.Find(target, anchor, back, right, wanted, delta), -MetresOf(most));
        }
        if (!SwingsBack) return default;
        return right * Math.Clamp(Street.Find(target, anchor, back, right, 0, delta), -MetresOf(MostRight), MetresOf(MostLeft));

        float MetresOf(float degrees) => back.Length() * MathF.Tan(float.DegreesToRadians(degrees));
    }

    /// <summary>
    /// Moves in at once where something would hide the vehicle, and back slowly. It comes straight toward the vehicle, which so keeps its place in the
    /// picture even where the camera looks past it.
    /// </summary>
    private Vector3 KeepClear(Transform target, Vector3 anchor, float delta)
    {
        const float nearest = 0.3f, margin = 0.15f;
        var line = wanted.Position - anchor;
        float room = AddedHeight > 0 ? BalconyRoom : 0;
        dummy.SetPosture(wanted.Position + line.Unit() * room, wanted.Rotation);
        float hidden = dummy.PostureIsClear(target, anchor, out float depth) ? 0 : depth + margin;
        IsInHouse = (config?.Prototype == VehiclePrototype.Heli ? hidden > 0 || IsBehindRoof(target)
            : SwingsBack && hidden > 0 && (IsInHouse || line.Length() - hidden < Squeezed * line.Length())) && !IsBelowGround(anchor, line);
        if (IsInHouse) hidden = 0;
        if (HasTower) hidden = MathF.Max(hidden - room, MathF.Min(hidden, line.Length() - BehindTower));
        pulledIn = MathF.Max(hidden, pulledIn * (1 - Numbers.Approach(1 / ReturnRate, delta)));
        var camera = anchor + line.Unit() * MathF.Max(nearest, line.Length() - pulledIn);
        float share = MathF.Min(1, pulledIn / line.Length());
        // Over a tower it rises instead of coming nearer, or that would hide whoever is before it.
        if (HasTower)
        {
            var up = Vector3.UnitY * (TowerRoom * share + Headroom);
            return camera + Vector3.UnitY * MathF.Max(0, dummy.FreeWay(target, camera, up) - Headroom);
        }

        // From right above it the view over the roof would miss the vehicle.
        float lowered = AddedHeight * share;
        float roof = target.ShownPosition.Y + Size.Y * FollowHeight;
        return camera.WithY(MathF.Max(camera.Y - lowered, MathF.Min(camera.Y, roof)));
    }

    private bool IsBehindRoof(Transform target)
        => !dummy.IsLineClear(target, target.ShownPosition + Vector3.UnitY * (Size.Y / 2), wanted.Position);

    private bool IsBelowGround(Vector3 anchor, Vector3 line)
        => World.Physics.Ray(anchor, line, line.Length(), new(MissionLayers.Land(World.Layers))).Found;

    /// <summary>Keeps the camera on the vehicle's side of the water's surface.</summary>
    /// <param name="mark">The point of the vehicle that tells on which side it is.</param>
    private Vector3 KeepDry(Vector3 mark, Vector3 camera)
    {
        if (waterManager.IsInWater(mark, out float surface))
        {
            var (line, highest) = (camera - mark, surface - WaterOffset);
            if (camera.Y <= highest) return camera;
            // It comes nearer as well, or a steep view down would miss the vehicle.
            return (mark + line * MathF.Max(NearestBelowSurface, 1 - (camera.Y - highest) / line.Length())).WithY(highest);
        }
        return waterManager.IsInWater(camera - Vector3.UnitY * WaterOffset, out surface) ? camera.WithY(surface + WaterOffset) : camera;
    }
}
