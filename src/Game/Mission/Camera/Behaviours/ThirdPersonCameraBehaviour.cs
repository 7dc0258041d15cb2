using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Content;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Camera.Obstacles;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>
/// The third-person camera on foot. It follows the look input, and comes closer where a wall would hide the hero. It follows the body as it is
/// interpolated between two physics steps; else the hero would jitter in the picture.
/// </summary>
public sealed class ThirdPersonCameraBehaviour : Component, ICameraBehaviour, IPostInject, IFOVControlled
{
    /// <summary>
    /// Seconds in which the camera comes from one setting to the next. In a fight hand to hand they change with each step and blow, and it must not follow
    /// every one.
    /// </summary>
    private const float SmoothChangeDistancePeriod = 0.5f, CalmChangePeriod = 1.6f;

    private const float WaterOffset = 0.5f;

    /// <summary>Speed in metres a second below which he counts as standing.</summary>
    private const float MoveThreshold = 0.05f;

    /// <summary>Speeds in metres a second at which the camera moves in for a wall, as long as there is room, and back.</summary>
    private const float PushSpeed = 20, ReturnSpeed = 4;

    /// <summary>Look-ahead in seconds for doors and passages, and the time in which the camera lines up with them.</summary>
    private const float Foresight = 0.3f, LineUpSeconds = 0.25f;

    /// <summary>Seconds between samples along his path and a turn of the view.</summary>
    private const float LookAheadStep = 0.05f;

    private const int LooksAhead = 3;

    /// <summary>Speed limit in metres a second for the prediction; whoever is faster was teleported.</summary>
    private const float FastestForeseen = 12;

    /// <summary>Largest downward shift of the view in degrees with the hero still well in the picture.</summary>
    private const float MostDuck = 12;

    /// <summary>Distance in metres from the orbited point down to the hips of somebody who lies.</summary>
    private const float DeepestHeadDrop = 0.9f;

    /// <summary>Free radius in metres around that point, so that there is always room for the camera.</summary>
    private const float HeadRoom = 0.26f;

    /// <summary>
    /// How far beside the head a camera may stand that a wall has pushed in: a share of its distance, with which he stays in the picture, but as many
    /// metres that he does not hide the crosshair.
    /// </summary>
    private const float MostAside = 0.5f, LeastAside = 0.35f;

    /// <summary>
    /// Distance in metres from his head below which he would fill the picture, and the speeds at which the camera steps into a wall and out: until he no
    /// longer does, and beyond.
    /// </summary>
    private const float Crowded = 1.9f, StepSpeed = 9, CalmStepSpeed = 1;

    /// <summary>Metres of earth above a camera that would have stepped into the wall of a quay or a dock.</summary>
    private const float DeepestQuay = 15;

    /// <summary>Metres by which it leaps on until it no longer stands in the face of a wall, or behind one.</summary>
    private const float Leap = 0.1f;

    /// <summary>Height of a man's head in metres. Whoever is taller fills the picture from so much further off.</summary>
    private const float HeadOfMan = 1.55f;

    /// <summary>
    /// Metres from his head within which a camera in a wall tries other places: the share of the way to his side at which it looks closer past him, and the
    /// metres beside him from which it sees him past the corner of a house.
    /// </summary>
    private const float TooClose = 1.05f, CloseBehind = 0.5f, FarAside = 0.9f;

    /// <summary>
    /// Distance in metres from his head below which he hides most of the picture or fades from it; the metres beside the camera from which on each one adds
    /// as much to that, since the edge of the picture then cuts him off; and the seconds for which he may do so before the camera does the same in peace.
    /// While the view turns fast it would only go to and fro.
    /// </summary>
    private const float Unseen = 1.25f, FarFromMiddle = 0.4f, MostUnseen = 0.15f;

    /// <summary>
    /// Metres of a wall between head and camera from which on that shoulder has no room, the seconds for which the right one needs it again before the
    /// camera comes back, and those that the way from one to the other takes.
    /// </summary>
    private const float NoRoomBeside = 0.15f, SideMemory = 1, SideSeconds = 0.45f;

    /// <summary>
    /// Degrees a second from which on a turn of the view is fast, and those within which it then takes the camera from one shoulder to the other. And the
    /// seconds and degrees by which the camera foresees that a turn leaves no room beside one. A hand that only follows somebody turns it less than by the
    /// last number.
    /// </summary>
    private const float FastTurn = 120, SideDegrees = 60, SideForesight = 0.25f, MostForeseen = 60, LooksElsewhere = 45;

    /// <summary>Metres by which the view of somebody who aims rises on its way from one shoulder to the other, so that it passes over his head.</summary>
    private const float PassesOver = 0.45f;

    /// <summary>
    /// Metres by which it rises for somebody who aims, so that his head does not hide who comes from the left, over his back where it hides who stands at arm's
    /// length, and over a car or a low wall behind which he aims; those by which it has to clear that, or the roof of a van would fill half of the picture; those
    /// a second, and the least distance of what he aims at there.
    /// </summary>
    private const float LooksOverHead = 0.27f, LooksOverBack = 0.8f, LooksOver = 0.6f, OverRoof = 0.2f, LooksOverSpeed = 2.5f, BehindCover = 15;

    /// <summary>One by the sine of the angle down from which on it does not rise for his head.</summary>
    private const float SteepView = 2.5f;

    /// <summary>
    /// Metres a second by which it draws back from somebody who aims, and the sines of the angles down between which it comes closer again: his gun would
    /// point past a near target.
    /// </summary>
    private const float StandOffSpeed = 2, DownFrom = 0.25f, DownTo = 0.45f;

    /// <summary>
    /// Metres by which a camera rises at most that a wall has pushed onto somebody who fights, and those a second; and the metres from his head between
    /// which it does so.
    /// </summary>
    private const float MostRise = 0.75f, RiseSpeed = 7, BeginsToRise = 2.5f, EndsToRise = 1.2f;

    /// <summary>
    /// The same where a wall holds it at his very back while somebody strikes him: from right above it sees both. And the degrees below the middle of
    /// the picture that his waist may have then. It takes its time, as does the view that comes down for that: metres and degrees a second.
    /// </summary>
    private const float HighestRise = 3.2f, Squeezed = 1, LowestWaist = 21, HighRiseSpeed = 5, LookDownSpeed = 130;

    /// <summary>Degrees below the middle of the picture that his head may have, so that his shoulders are still above its edge.</summary>
    private const float LowestHead = 19;

    /// <summary>Metres within which an enemy is a few steps away, and within which the hero must not hide one from somebody who aims.</summary>
    private const float Nearby = 15, InRange = 50;

    /// <summary>Seconds from one call to show his enemies to the next, within which the view goes on turning to them.</summary>
    private const double ShowMemory = 0.1;

    /// <summary>
    /// Metres a second by which the camera moves at most in a fight besides the hero's own way, and the time constant with which it comes to a place that has
    /// leapt: what stands about him pushes it to and fro with each step and blow.
    /// </summary>
    private const float FightSpeed = 8, FightLag = 0.12f;

    /// <summary>Metres within which he may be struck.</summary>
    private const float AtBlows = 2.5f;

    private readonly SimpleCameraInterpolation interpolator = new();
    private readonly CameraPosture wanted = new(Vector3.Zero, Quaternion.Identity);
    private readonly FightFraming fight = new();
    private readonly GiantFraming giant = new();
    private readonly FoeSight foeSight = new();
    private readonly List<Vector3> enemies = [];

    [Inject] private ICameraDummy dummy = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IWaterCameraBoundsManager waterCameraBoundsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IAttackers[] attackers = null!;
    private ThirdPersonCameraConfigs configs = null!;
    private ThirdPersonCameraConfig config = new();
    private RoomFinder roomFinder = null!;
    private FlightFraming flight = null!;
    private OpenSide openSide = null!;
    private Sidestep sidestep = null!;
    private LineOfFire lineOfFire = null!;
    private DummyStats stats;
    private Animator? targetBody;

    /// <summary>Time until which the view turns to all who attack him, and the seconds for which it has done so.</summary>
    private double showsUntil;
    private float showingFor;

    /// <summary>Where a boss stands who fights him, for one camera step.</summary>
    private Vector3? boss;
    private Vector3 lastTargetPosition;
    private float lookTimeOut;
    private float reach;

    /// <summary>Blend from the view over the shoulder (0) to right behind the head (1), where there is always room.</summary>
    private float lineUp;

    /// <summary>
    /// Where the camera stands between the right shoulder (0) and the left (1), null after a teleport; whether it goes left, and for how long the right
    /// one has had room.
    /// </summary>
    private float? otherSide;
    private bool goesLeft;
    private float roomOnRight;

    /// <summary>Degrees a second by which the player turns the view to the right.</summary>
    private float turning;

    /// <summary>Offset from the head to the camera in the last frame, in camera space; null after a teleport.</summary>
    private Vector3? lastOffset;

    /// <summary>Offset from his feet to where the camera was shown in the last frame, in camera space; null after a teleport.</summary>
    private Vector3? shownOffset;

    /// <summary>Whether it is on its way to a place that has leapt, and still on its way out of a wall.</summary>
    private bool catchesUp, leavesWall;
    private float headDrop;

    /// <summary>Seconds for which a wall has held the camera so close that he fills the picture or is gone from it, while the view did not turn fast.</summary>
    private float unseenTime;

    /// <summary>How far it stands in a wall, and from his head to where it would stand before that, in camera space.</summary>
    private Vector3 stepIntoWall, offsetBeforeWall;

    /// <summary>Metres by which it has risen over his head because a wall holds it close to him, and the degrees by which it looks down on him for that.</summary>
    private float raisedByWall, lookDown;

    /// <summary>Whether the view of somebody who aims is free only over his cover, and the metres by which it has risen for that.</summary>
    private bool looksOver;
    private float overCover;

    /// <summary>Metres by which it has drawn back from somebody who aims.</summary>
    private float standOff;

    /// <summary>Metres by which the camera of somebody who aims has risen, and the slope at which it looks down for that.</summary>
    private float raisedToAim, slopeDown;

    /// <summary>What the settings add on their way into each other: metres to the left, up and back.</summary>
    private Vector3 added, previousAdded;
    private float changeShare;

    /// <summary>Whether the camera is on its way to or from a raised gun.</summary>
    private bool keepsCrosshair;

    /// <summary>
    /// Metres from his head to what the crosshair was on when the camera last did not move aside, one step late: what comes into the way is on it before it
    /// is noticed.
    /// </summary>
    private float focusDistance = float.PositiveInfinity, nextFocus = float.PositiveInfinity;
    private SceneObject? leftVehicle;

    /// <summary>Whether the view is on its way down to the place that he has come up to.</summary>
    private bool looksLevel;

    /// <summary>Whether its target is the hips of somebody who lies or flies, not his feet.</summary>
    public bool FollowsHips => config.FindsRoom;

    /// <summary>The vehicle that he has left, for as long as the camera is on its way from there.</summary>
    public SceneObject? LeftVehicle => interpolator.IsInterpolationFinish() ? null : leftVehicle;

    /// <summary>By how much the player will soon have turned the view.</summary>
    private Quaternion TurnSoon => Rotations.Yaw(Math.Clamp(turning * SideForesight, -MostForeseen, MostForeseen));

    /// <summary>Metres by which it looks past him, to the left.</summary>
    private float ToLeft => added.X * (1 - 2 * Numbers.SmoothStep(0, 1, otherSide ?? 0));

    /// <summary>Whether it has stepped back into a wall, or follows his flight past one.</summary>
    public bool IsInWall => stepIntoWall != Vector3.Zero || leavesWall || flight.IsHidden;

    public string GetName() => CameraBehaviourNames.ThirdPersonCameraName;

    public string GetCurrentConfig() => config.ConfigType;

    public CameraFovControllerSettings GetCameraFovControllerSettings() => config.FieldOfView;

    public float GetSpeedMultiplier() => config.Turning.SpeedMult;

    public bool IsNeedAimAssist() => true;

    public bool IsModeForPlayer() => true;

    public UpdateLoop GetLoop() => UpdateLoop.Frame;

    public Vector3 GetTargetCenter() => Vector3.Zero;

    public Vector3 GetTargetBounds() => Vector3.Zero;

    public bool NeedResetTargetBounds() => false;

    public void SetTargetBounds(Vector3 center, Vector3 bounds) { }

    public void PostInject()
    {
        var faults = new Faults($"content/{ThirdPersonCameraConfigs.File}");
        configs = ThirdPersonCameraConfigs.Load(World.Content, faults);
        foreach (string fault in faults.All) World.Log.Error(fault);
        config = configs[""];
        (roomFinder, flight, openSide, sidestep, lineOfFire) = (new(dummy, World), new(dummy), new(dummy), new(dummy), new(World, playerManager, attackers));
    }

    public void OnActivate(Transform? target)
    {
        stats = CameraUtils.GetDummyStatusFromPosture(new(cameraManager.GetGameCameraPosition(), cameraManager.GetGameCameraRotation()));
        roomFinder.Forget();
        looksLevel = false;
        SetNewTarget(target);
    }

    public void OnDeactivate() { }

    public void SetNewTarget(Transform? target)
    {
        (reach, lastOffset, shownOffset, stepIntoWall, raisedByWall, lookDown, leftVehicle) = (float.PositiveInfinity, null, null, Vector3.Zero, 0, 0, null);
        flight.Forget();
        fight.Forget();
        giant.Forget();
        foeSight.Forget();
        openSide.Forget();
        sidestep.Forget();
        targetBody = target?.Object.Find<Animator>();
        if (target != null) lastTargetPosition = PlaceOf(target);
    }

    public void SetConfig(string configName, bool onActivate)
    {
        if (configName == config.ConfigType && !onActivate) return;
        keepsCrosshair = !onActivate && !fight.IsOn && (configs[configName].IsOverGun || config.IsOverGun);
        // Whoever fires as soon as the crosshair is on somebody means him, not what it was on before.
        if (keepsCrosshair && !config.IsOverGun) focusDistance = nextFocus = FindFocus();
        config = configs[configName];
        previousAdded = onActivate ? AddedBy(config) : added;
        changeShare = 0;
    }

    /// <summary>His opacity while he stands between a camera close to him and who fights him.</summary>
    public float TargetOpacity => foeSight.Opacity;

    /// <summary>Metres that it would keep from the point that it circles, without walls and fighters.</summary>
    private float Distance => config.Distance + added.Z + standOff;

    /// <summary>Whether he has opponents hand to hand, even if he has a gun in his.</summary>
    public bool IsInBrawl => fight.IsOn || IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), lastTargetPosition, AtBlows);

    /// <summary>Whether he looks over a raised gun. Whoever boxes is seen from the same place, but has nothing to aim past.</summary>
    private bool IsOverGun => config.IsOverGun && !fight.IsOn;

    /// <inheritdoc cref="ICameraManager.ShowOpponents"/>
    public void ShowOpponents(List<Vector3> places, bool mayTurn, bool strikes, bool hasGun) => fight.Show(places, mayTurn, strikes, hasGun);

    /// <inheritdoc cref="ICameraManager.ShowLarge"/>
    public void ShowLarge(Vector3 feet, float height)
    {
        boss = feet;
        giant.Show(feet, height);
    }

    /// <summary>
    /// Lowers the view to the place that he has come up to, unless the player looks around. Whoever aimed up from the street would else see the sky there,
    /// and the floor would push the camera onto his neck.
    /// </summary>
    public void LookLevel() => looksLevel = true;

    /// <inheritdoc cref="ICameraManager.ShowEnemies"/>
    public void ShowEnemies() => showsUntil = Clock.Now + ShowMemory;

    /// <summary>Notes that he fires.</summary>
    public void NoteShot() => lineOfFire.Fire();

    public void StartInterpolation(float interpolationDuration) => interpolator.ResetInterpolation(interpolationDuration);

    public void ResetCameraToDefaultPosition()
    {
        interpolator.Reset();
        roomFinder.Forget();
        if (cameraManager.GetFollowTarget() is not { } target) return;
        Face(DefaultRotation(target));
        added = previousAdded = AddedBy(config);
        otherSide = null;
        SetNewTarget(target);
    }

    /// <summary>Turns the view until a vehicle beside him is neither before him nor round the camera, where it would fade from the picture.</summary>
    /// <param name="vehicle">That he has just left.</param>
    /// <param name="size">Of its hull.</param>
    public void ShowBeside(Transform vehicle, Vector3 size)
    {
        leftVehicle = vehicle.Object.Root;
        const int step = 10, most = 120;
        if (cameraManager.GetFollowTarget() is not { } target) return;
        var feet = PlaceOf(target);
        for (int turn = 0; turn <= most; turn += step)
            foreach (int degrees in (ReadOnlySpan<int>)[turn, -turn])
            {
                var view = Rotations.Yaw(degrees) * stats.ReqRotation;
                if (!IsBesideView(view)) continue;
                Face(view);
                return;
            }

        bool IsBesideView(Quaternion view)
        {
            // Metres between the hull and the line of sight: at him, and at the camera.
            const float atHim = 0.3f, atCamera = 1.7f;
            const int parts = 4;
            var back = Vector3.Transform(-Vector3.UnitZ, view).Flat().Unit() * config.Distance;
            for (int part = 1; part <= parts; part++)
            {
                float share = (float)part / parts;
                var place = vehicle.DirectionToLocal(feet + back * share - vehicle.Position).Flat();
                var half = size.Flat() / 2;
                if (Vector3.Distance(place, Vector3.Clamp(place, -half, half)) < Numbers.Lerp(atHim, atCamera, share)) return false;
            }
            return true;
        }
    }

    public CameraPosture ProceedCameraPosture(Transform? target, CameraPosture currentPosture, Vector2 input, float deltaTime, bool useRawInput)
    {
        if (target == null) return currentPosture;
        float shoulderBefore = added.X, leftBefore = ToLeft;
        EaseIntoConfig(deltaTime);
        bool isFast = MathF.Abs(turning) > FastTurn;
        if (otherSide is { } before)
            otherSide = Numbers.Toward(before, goesLeft ? 1 : 0, deltaTime * (1 / SideSeconds + (isFast ? MathF.Abs(turning) / SideDegrees : 0)));
        KeepCrosshair(keepsCrosshair && !isFast && (IsOverGun || added.X != shoulderBefore) ? ToLeft - leftBefore : 0);
        var place = PlaceOf(target);
        var moved = place - lastTargetPosition;
        bool isOnWay = moved.Length() > MoveThreshold * deltaTime;
        lastTargetPosition = place;
        lineOfFire.Follow(isOnWay || MathF.Abs(turning) > LooksElsewhere, deltaTime);
        var viewBefore = roomFinder.Turn(stats.ReqRotation, 0);
        turning = 0;
        if (input != Vector2.Zero)
        {
            var rotationBefore = stats.ReqRotation;
            CameraUtils.CalculateCameraRotationByInput(config.Turning, useRawInput, ref stats, input, deltaTime);
            float degrees = TurnBetween(rotationBefore, stats.ReqRotation).Y;
            if (deltaTime > 0) turning = degrees / deltaTime;
            lookTimeOut = 0;
            looksLevel = false;
        }
        else if (looksLevel) Level(deltaTime);
        else if (isOnWay && !fight.IsOn) ReturnBehind(target, deltaTime);
        float turn = fight.Follow(place, stats.ReqRotation, Distance, currentPosture.Position, otherSide ?? 0, cameraManager.IsLookingAround(), deltaTime);
        if (turn != 0) Face(Rotations.Yaw(turn) * stats.ReqRotation);
        giant.Follow(place, fight.IsOn, deltaTime);
        float down = giant.Lower(Vector3.Transform(Vector3.UnitZ, stats.ReqRotation).Pitch(), deltaTime);
        if (down > 0) Face(stats.ReqRotation * Rotations.Euler(down, 0, 0));

        var rotation = stats.ReqRotation;
        var head = HeadOf(target, place, rotation, deltaTime);
        var velocity = deltaTime > 0 ? (moved / deltaTime).ClampLength(FastestForeseen) : Vector3.Zero;
        bool isWatchful = config.StepsIntoWalls && !config.FindsRoom && !IsOverGun && config.HeadOffset.Y < OpenSide.Large;
        bool showsAll = Clock.Now < showsUntil && !cameraManager.IsLookingAround();
        showingFor = showsAll ? showingFor + deltaTime : 0;
        var enemy = isWatchful || showsAll ? FindEnemy(place) : null;
        boss = null;
        if (config.FindsRoom) roomFinder.Look(target, head, velocity, rotation);
        else roomFinder.Return();
        if (showsAll && enemy != null)
        {
            Face(Rotations.Yaw(TurnBackTo(target, head, WayToAll(place), rotation) * deltaTime) * rotation);
            rotation = stats.ReqRotation;
        }
        rotation = roomFinder.Turn(rotation, deltaTime);
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, rotation), aside = Vector3.Cross(Vector3.UnitY, forward.Flat().Unit());
        DrawBack(target, head, aside, rotation, deltaTime);
        var back = Vector3.UnitY * added.Y - forward * (config.Distance + added.Z);
        float side = ChooseSide(target, head, back, aside, rotation, deltaTime);
        var soon = TurnSoon;
        float past = config.HeadOffset.Y > OpenSide.Large ? openSide.Find(target, head, back, aside, -added.X, deltaTime) : -ToLeft;
        Vector2? toFoe = isWatchful && !fight.IsOn && enemy is { } comer
            ? new(Vector3.Dot(comer - place, aside), Vector3.Dot(comer - place, forward.Flat().Unit())) : null;
        foeSight.Follow(toFoe, past + sidestep.Aside, Distance, deltaTime);
        var offset = fight.Blend(new(past, Distance));
        bool mayStepAside = !IsOverGun && !config.FindsRoom && config.HeadOffset.Y <= OpenSide.Large;
        float asideBefore = sidestep.Aside;
        sidestep.Follow(target, head, Vector3.Transform(back, soon), Vector3.Transform(aside, soon), offset.X, mayStepAside, deltaTime);
        if (keepsCrosshair && IsOverGun && sidestep.Aside != asideBefore) KeepCrosshair(asideBefore - sidestep.Aside);
        offset += new Vector2(sidestep.Aside + foeSight.Aside, giant.Back);
        float overHead = IsOverGun ? (foeSight.IsBehindBack ? LooksOverBack : LooksOverHead) * RoomOverHead(forward) : 0;
        overCover = Numbers.Toward(overCover, looksOver ? LooksOver : overHead, LooksOverSpeed * deltaTime);
        Rise(MathF.Max(overCover, IsOverGun ? PassesOver * (1 - MathF.Abs(1 - 2 * Numbers.SmoothStep(0, 1, side))) : 0));
        var camera = head + Vector3.UnitY * (added.Y + raisedToAim + fight.Rise) + aside * offset.X - forward * offset.Y;
        wanted.Set(LineUp(target, head, camera, rotation, velocity, deltaTime), rotation);

        // Walls have the last word, also on the way from another target.
        wanted.Set(interpolator.Interpolate(currentPosture, wanted, deltaTime));
        float room = RoomAhead(target, head, wanted, velocity, deltaTime > 0 ? TurnBetween(viewBefore, rotation) / deltaTime : Vector2.Zero);
        var free = wanted.Position;
        camera = KeepClear(target, head, free, wanted.Rotation, room, deltaTime);
        camera = Glide(target, head, KeepDry(camera), wanted.Rotation, deltaTime);
        // A view that turns up swings the camera down, and would dip it into the water.
        var dry = KeepDry(camera);
        if (dry != camera && KeepDry(currentPosture.Position) == currentPosture.Position) camera = dry;
        // Into a wall it only steps over the shoulder to which it is on its way.
        if (IsOverGun) free += aside * (ToLeft - (goesLeft ? -added.X : added.X));
        wanted.Position = LookOver(target, head, StepIntoWall(target, head, camera, free, wanted.Rotation, deltaTime), wanted.Rotation, deltaTime);
        if (config.FindsRoom)
        {
            var last = interpolator.IsInterpolationFinish() ? wanted.Position : currentPosture.Position;
            wanted.Position = flight.Follow(target, head, wanted.Position, last, wanted.Rotation, config.Distance, deltaTime);
        }
        wanted.Position = Calm(target, place, head, wanted.Position, wanted.Rotation, deltaTime);
        var meant = config.FindsRoom || config.HeadOffset.Y >= OpenSide.Large ? null : FindMeant(place, wanted);
        bool isClose = meant is { } near && FoeSight.IsClose(place, near);
        foeSight.Thin(wanted.Position, targetBody?.FindHead() ?? head, isOnWay && !isClose ? null : meant, isClose, IsOverGun, deltaTime);
        float away = Vector3.Distance(wanted.Position, head);
        wanted.Rotation = config.FindsRoom ? fight.LookOver(LookDownTo(place, wanted), away)
            : LookDown(place, fight.LookOver(giant.Tilt(wanted, place), away), deltaTime);
        if (raisedToAim > 0) wanted.Rotation *= Rotations.Euler(float.RadiansToDegrees(MathF.Atan(slopeDown)), 0, 0);
        return wanted;
    }

    /// <summary>
    /// Raises the camera of somebody who aims, and turns it down so that the crosshair stays on what it was on. That angle then stays: the view must not nod
    /// with all that the crosshair passes over.
    /// </summary>
    private void Rise(float height)
    {
        float far = (looksOver ? MathF.Max(focusDistance, BehindCover) : focusDistance) + Distance;
        slopeDown = height > raisedToAim ? slopeDown + (height - raisedToAim) / far : raisedToAim > 0 ? slopeDown * height / raisedToAim : 0;
        raisedToAim = height;
    }

    /// <summary>Draws the camera back from somebody who aims, as far as there is room: no wall comes into the picture for that.</summary>
    private void DrawBack(Transform target, Vector3 head, Vector3 aside, Quaternion rotation, float deltaTime)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        float most = IsOverGun ? config.StandOff * Numbers.InverseLerp(-DownTo, -DownFrom, forward.Y) : 0;
        standOff = Numbers.Toward(standOff, most, StandOffSpeed * deltaTime);
        if (standOff > 0) standOff = MathF.Max(0, standOff - HiddenPart(target, head, -aside * ToLeft - forward * Distance, rotation));
    }

    /// <summary>
    /// From 0 to 1: whether the camera can rise over somebody who aims. Right behind him it would lose him below the picture, and toward the ground he hides
    /// nobody, but his gun would point elsewhere.
    /// </summary>
    private float RoomOverHead(Vector3 forward) => Math.Clamp(1 + forward.Y * SteepView, 0, 1) * Math.Clamp(reach - Crowded + 1, 0, 1);

    /// <summary>Lowers the view where the camera is so close to somebody who lies or flies that he would be below the picture.</summary>
    private static Quaternion LookDownTo(Vector3 body, CameraPosture camera)
    {
        // From right above him only the middle of the picture shows all of him.
        const float farLowest = 17, far = 2;
        float lowest = farLowest * MathF.Min(Vector3.Distance(body, camera.Position) / far, 1);
        var local = Vector3.Transform(body - camera.Position, Quaternion.Conjugate(camera.Rotation));
        float below = float.RadiansToDegrees(MathF.Atan2(-local.Y, MathF.Max(local.Z, 0.1f)));
        return below > lowest ? camera.Rotation * Rotations.Euler(below - lowest, 0, 0) : camera.Rotation;
    }

    /// <summary>
    /// Degrees a second by which the view turns right to bring his enemies into the picture. It stops before a wall would push the camera onto him.
    /// </summary>
    private float TurnBackTo(Transform target, Vector3 head, Vector3 way, Quaternion view)
    {
        const float inPicture = 30, perDegree = 3, fastest = 110, easeSeconds = 0.4f, foresight = 12, leastRoom = 1.2f;
        float miss = Vectors.SignedAngle(Vector3.Transform(Vector3.UnitZ, view).Flat(), way.Flat(), Vector3.UnitY);
        var soon = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(MathF.CopySign(foresight, miss)) * view).Flat().Unit();
        if (dummy.FreeWay(target, head, soon * -leastRoom) < leastRoom) return 0;
        float missing = MathF.Max(0, MathF.Abs(miss) - inPicture);
        // It begins gently.
        return MathF.CopySign(MathF.Min(missing * perDegree, fastest * MathF.Min(1, showingFor / easeSeconds)), miss);
    }

    /// <summary>The way to the middle of all whom <see cref="FindEnemy"/> has found, the nearest of whom count most.</summary>
    private Vector3 WayToAll(Vector3 place)
    {
        var sum = Vector3.Zero;
        foreach (var enemy in enemies) sum += (enemy - place).Flat() / MathF.Max((enemy - place).Flat().LengthSquared(), 0.1f);
        return sum;
    }

    /// <summary>Where the nearest one stands who fights the hero; none farther off than a few steps.</summary>
    private Vector3? FindEnemy(Vector3 place)
    {
        IAttackers.FindAttackers(attackers, playerManager.GetPlayerID(), place, Nearby, enemies);
        if (boss is { } large && Vector3.Distance(large, place) < Nearby) enemies.Add(large);
        var (nearest, least) = ((Vector3?)null, float.PositiveInfinity);
        foreach (var enemy in enemies)
            if (Vector3.DistanceSquared(enemy, place) is var away && away < least) (nearest, least) = (enemy, away);
        return nearest;
    }

    /// <summary>
    /// Where the one in the picture stands whom the hero means: whom he boxes with, or who is at arm's length; else who is nearest to the middle of it while he
    /// aims, or nearest to him.
    /// </summary>
    private Vector3? FindMeant(Vector3 place, CameraPosture camera)
    {
        if (fight.Struck is { } opponent) return opponent;
        IAttackers.FindAttackers(attackers, playerManager.GetPlayerID(), place, IsOverGun ? InRange : Nearby, enemies);
        var ahead = Vector3.Transform(Vector3.UnitZ, camera.Rotation).Flat();
        var (meant, least) = ((Vector3?)null, float.PositiveInfinity);
        foreach (var enemy in enemies)
        {
            if (!cameraManager.IsInCameraFrustum(enemy + Vector3.UnitY)) continue;
            float miss = FoeSight.IsClose(place, enemy) ? -1 / (1 + Vector3.Distance(enemy, place))
                : IsOverGun ? Vectors.Angle((enemy - camera.Position).Flat(), ahead) : Vector3.DistanceSquared(enemy, place);
            if (miss < least) (meant, least) = (enemy, miss);
        }
        return meant;
    }

    /// <summary>The point that the camera circles, away from walls.</summary>
    private Vector3 HeadOf(Transform target, Vector3 place, Quaternion view, float deltaTime)
    {
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, view).Flat().Unit(), aside = Vector3.Cross(Vector3.UnitY, ahead);
        var head = place + aside * config.HeadOffset.X + Vector3.UnitY * config.HeadOffset.Y + ahead * config.HeadOffset.Z;
        return dummy.KeepAway(target, LowerHead(target, head, deltaTime), HeadRoom);
    }

    /// <summary>Lowers the orbited point above a lying hero, and below a table or a stall.</summary>
    private Vector3 LowerHead(Transform target, Vector3 head, float deltaTime)
    {
        const float step = 0.1f;
        var lowest = head - Vector3.UnitY * DeepestHeadDrop;
        headDrop = MathF.Max(0, headDrop - ReturnSpeed * deltaTime);
        while (headDrop < DeepestHeadDrop && !dummy.IsLineClear(target, lowest, head + Vector3.UnitY * (step - headDrop))) headDrop += step;
        return head - Vector3.UnitY * headDrop;
    }

    private void EaseIntoConfig(float deltaTime)
    {
        changeShare += deltaTime / (fight.IsOn ? CalmChangePeriod : SmoothChangeDistancePeriod);
        added = Vector3.Lerp(previousAdded, AddedBy(config), Numbers.SmoothStep(0, 1, changeShare));
    }

    /// <summary>Turns the view while the camera moves aside, or a raised gun would point past what the crosshair was on.</summary>
    /// <param name="toLeft">Metres by which it moves.</param>
    private void KeepCrosshair(float toLeft)
    {
        if (toLeft == 0)
        {
            // On its way the crosshair may pass over something nearer, such as the cover that it is about to look past.
            if (lineOfFire.IsBlocked) return;
            focusDistance = nextFocus;
            nextFocus = FindFocus();
            return;
        }
        // The view turns about his head.
        float turn = float.RadiansToDegrees(MathF.Atan(toLeft / focusDistance));
        Face(Rotations.Yaw(turn) * stats.ReqRotation);
    }

    /// <summary>Metres from his head to what the crosshair is on.</summary>
    private float FindFocus()
    {
        const float nearest = 4;
        return cameraManager.GetCameraFocus(-1) is { GotObject: true } focus
            ? MathF.Max(focus.RayHit.Distance - Distance, nearest) : float.PositiveInfinity;
    }

    private static Vector3 AddedBy(ThirdPersonCameraConfig config) => new(config.RightOffset, config.Raised, config.AdditionalDistance);

    /// <summary>The shown position of the body, which smooths kerbs and stairs.</summary>
    private Vector3 PlaceOf(Transform target) => target.ShownPosition + Vector3.UnitY * (targetBody?.Feet?.Rise ?? 0);

    private Quaternion DefaultRotation(Transform target) => Rotations.Look(target.DirectionToWorld(config.DefaultLookDir));

    private void Face(Quaternion rotation) => stats = CameraUtils.GetDummyStatusFromPosture(new(stats.ReqPosition, rotation));

    private void Level(float deltaTime)
    {
        const float down = 10, degreesASecond = 60;
        float missing = Vector3.Transform(Vector3.UnitZ, stats.ReqRotation).Pitch() + down;
        looksLevel = missing > 0.1f && !IsOverGun;
        if (looksLevel) Face(stats.ReqRotation * Rotations.Euler(MathF.Min(missing, degreesASecond * deltaTime), 0, 0));
    }

    private void ReturnBehind(Transform target, float deltaTime)
    {
        // Whoever runs aside keeps his bearings: the view comes after him slowly, and begins gently.
        const float fastest = 45, easeSeconds = 1.5f;
        if (!config.EnableAutoRotation || World.Input.LastDevice == Device.Keyboard) return;
        lookTimeOut += deltaTime;
        float since = lookTimeOut - config.RotateToTargetTimeOut;
        if (since < 0) return;
        var goal = Quaternion.Slerp(stats.ReqRotation, DefaultRotation(target), Numbers.Approach(1 / config.RotationSpeed, deltaTime));
        var turned = Rotations.Toward(stats.ReqRotation, goal, fastest * MathF.Min(1, since / easeSeconds) * deltaTime);
        Face(Rotations.Look(Vector3.Transform(Vector3.UnitZ, turned)));
    }

    /// <summary>
    /// Chooses the shoulder over which the camera looks: past the cover from which he fires, else where there is room. Behind his back he would hide
    /// whoever comes at him along a wall.
    /// </summary>
    private float ChooseSide(Transform target, Vector3 head, Vector3 back, Vector3 aside, Quaternion rotation, float deltaTime)
    {
        var left = aside * (IsOverGun ? config.RightOffset : added.X);
        var turnAhead = TurnSoon;
        if (IsOverGun)
        {
            // Further out a wall is still in the way, but no trunk: metres before him, and a factor behind him, where all lines begin at his head.
            const float beyond = 0.7f, wider = 4;
            var side = goesLeft ? left : -left;
            looksOver = !IsOpen(side, isCover: false) && IsOpen(side + Vector3.UnitY * (LooksOver - OverRoof), isCover: false);
            bool isCovered = !looksOver && !IsOpen(side), isByVehicle = !IsClearOfVehicles(side);
            bool isInWay = (isCovered || isByVehicle || !HasRoom(side)) && IsOpen(-side)
                && (isCovered || (HasRoom(-side) && IsClearOfVehicles(-side) && !lineOfFire.IsHidden(head, head + back - side, rotation)));
            bool isBeside = isInWay && (isByVehicle || (!HasRoom(side) && !HasRoom(side * wider)));
            bool isWide = isBeside || (isCovered && isInWay && !IsOpen(side + side.Unit() * beyond));
            // Whoever raises his gun at a cover means something behind it.
            if (!lineOfFire.IsInUse && (isCovered || looksOver)) focusDistance = MathF.Max(focusDistance, BehindCover);
            if (lineOfFire.Changes(isInWay, isWide, isBeside, deltaTime)) goesLeft = !goesLeft;
            roomOnRight = 0;
        }
        else
        {
            looksOver = false;
            lineOfFire.Lower(deltaTime);
            bool hasRoom = !config.ChangesSides || HasRoom(-left);
            roomOnRight = hasRoom ? roomOnRight + deltaTime : 0;
            if (goesLeft && otherSide != null) goesLeft = lineOfFire.IsInUse || (config.ChangesSides && roomOnRight < SideMemory);
            else goesLeft = !hasRoom && HasRoom(left);
        }
        return otherSide ??= goesLeft ? 1 : 0;

        bool IsOpen(Vector3 side, bool isCover = true) => lineOfFire.IsOpen(target, head + Vector3.UnitY * added.Y, side, rotation, isCover);

        bool IsClearOfVehicles(Vector3 side) => lineOfFire.IsClearOfVehicles(target, head, side, back);

        bool HasRoom(Vector3 side) => HiddenPart(target, head, Vector3.Transform(back + side, turnAhead), turnAhead * rotation) < NoRoomBeside;
    }

    /// <summary>
    /// Moves the camera behind the head in time where the passage is too narrow or too low for the view over the shoulder, so that it follows through
    /// doors smoothly.
    /// </summary>
    private Vector3 LineUp(Transform target, Vector3 head, Vector3 camera, Quaternion rotation, Vector3 velocity, float deltaTime)
    {
        const int choices = 4;
        const float costOfLineUp = 0.3f;
        Vector3 overShoulder = camera - head, behind = Behind(rotation) * overShoulder.Length();
        var soon = velocity * Foresight;
        if (!dummy.IsLineClear(target, head, head + soon)) soon = Vector3.Zero;
        float best = 0, leastCost = float.PositiveInfinity;
        // Beside an aimed gun the crosshair must stay free.
        for (int choice = 0; choice <= choices && leastCost > 0 && !IsOverGun; choice++)
        {
            float share = (float)choice / choices;
            var offset = Vector3.Lerp(overShoulder, behind, share);
            float hidden = MathF.Max(HiddenPart(target, head, offset, rotation), HiddenPart(target, head + soon, offset, rotation));
            float cost = hidden + share * costOfLineUp;
            if (cost < leastCost) (best, leastCost) = (share, cost);
        }
        lineUp = float.IsFinite(reach) ? Numbers.Toward(lineUp, best, deltaTime / LineUpSeconds) : best;
        return head + Vector3.Lerp(overShoulder, behind, Numbers.SmoothStep(0, 1, lineUp));
    }

    /// <summary>The direction back from the head, along the view but nearer to horizontal.</summary>
    private static Vector3 Behind(Quaternion rotation)
    {
        var back = Vector3.Transform(-Vector3.UnitZ, rotation);
        float height = back.Pitch(), duck = height - Numbers.Toward(height, 0, MostDuck);
        return Vector3.Transform(-Vector3.UnitZ, rotation * Rotations.Euler(-duck, 0, 0));
    }

    /// <summary>The occluded fraction of the line between head and camera.</summary>
    private float HiddenPart(Transform target, Vector3 head, Vector3 offset, Quaternion rotation)
    {
        dummy.SetPosture(head + offset, rotation);
        dummy.PostureIsClear(target, head, out float depth);
        return depth;
    }

    /// <summary>Degrees of pitch and yaw.</summary>
    private static Vector2 TurnBetween(Quaternion before, Quaternion after)
    {
        Vector3 from = before.ToEuler(), to = after.ToEuler();
        return new(Numbers.TurnBetween(from.X, to.X), Numbers.TurnBetween(from.Y, to.Y));
    }

    /// <summary>
    /// The free distance ahead of a turn or a step. A view that swings toward a wall beside him loses metres of room within a few degrees, and so
    /// does one that follows him round a corner or under a roof. From so far behind the head the camera can still move in smoothly before that.
    /// </summary>
    private float RoomAhead(Transform target, Vector3 head, CameraPosture free, Vector3 velocity, Vector2 degreesASecond)
    {
        float room = float.PositiveInfinity;
        if (degreesASecond == Vector2.Zero && velocity.Length() < MoveThreshold) return room;
        var offset = Vector3.Transform(free.Position - head, Quaternion.Conjugate(free.Rotation));
        // Walls may have pushed the camera off that line, and on its own it meets others.
        var taken = (lastOffset ?? offset).Unit() * offset.Length();
        for (int look = 1; look <= LooksAhead; look++)
        {
            float seconds = look * LookAheadStep;
            var soon = head + velocity * seconds;
            if (!dummy.IsLineClear(target, head, soon + velocity.Unit() * HeadRoom)) soon = head;
            var rotation = Rotations.Yaw(degreesASecond.Y * seconds) * free.Rotation * Rotations.Euler(degreesASecond.X * seconds, 0, 0);
            float hidden = HiddenPart(target, soon, Vector3.Transform(taken, rotation), rotation);
            // The wall begins somewhere between two looks.
            if (hidden > 0) room = MathF.Min(room, offset.Length() - hidden + PushSpeed * (seconds - LookAheadStep / 2));
        }
        return room;
    }

    private Vector3 KeepClear(Transform target, Vector3 head, Vector3 camera, Quaternion rotation, float room, float deltaTime)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        dummy.SetPosture(camera, rotation);
        if (!dummy.PostureIsClear(target, head, out float depth))
        {
            cameraManager.GetNearClipPlaneSize(out float halfWidth, out _);
            // Past the head it would look away from him, along a line that has nothing to do with the last one.
            depth = MathF.Min(depth, MathF.Max(0, Vector3.Dot(head - camera, forward) - HeadRoom));
            camera += forward * depth + dummy.GetLastCollisionNormal() * (halfWidth * depth);
        }
        // Straight toward the head there is nothing in the way, so a camera on this line may take its time.
        var line = KeepInPicture(camera - head, forward);
        float length = MathF.Min(line.Length(), room), before = reach;
        reach = float.IsFinite(reach) ? Math.Clamp(length, reach - PushSpeed * deltaTime, reach + ReturnSpeed * deltaTime) : length;
        var place = head + line.Unit() * reach;
        if (Sees(target, head, place, rotation)) return place;
        if (before < reach)
        {
            // Only the way back is blocked.
            place = head + line.Unit() * before;
            reach = before;
            if (Sees(target, head, place, rotation)) return place;
        }
        return ComeCloser(target, head, Math.Min(reach, length), line.Unit(), -forward, rotation);
    }

    /// <summary>Turns the line from the head to a camera that was pushed in until it no longer stands beside him, but behind him.</summary>
    private static Vector3 KeepInPicture(Vector3 line, Vector3 forward)
    {
        var aside = line - forward * Vector3.Dot(line, forward);
        float length = line.Length(), most = MathF.Max(length * MostAside, LeastAside);
        return aside.Length() <= most ? line : aside.Unit() * most - forward * MathF.Sqrt(length * length - most * most);
    }

    /// <summary>Moves the camera to another position in a few frames, on a path from where it sees him.</summary>
    private Vector3 Glide(Transform target, Vector3 head, Vector3 camera, Quaternion rotation, float deltaTime)
    {
        if (lastOffset is { } offset)
        {
            var before = head + Vector3.Transform(offset, rotation);
            float step = PushSpeed * deltaTime;
            var between = Vectors.Toward(before, camera, step);
            if (between != camera) camera = Sees(target, head, between, rotation) ? between : GoRound(target, head, before, camera, rotation, step);
        }
        lastOffset = Vector3.Transform(camera - head, Quaternion.Conjugate(rotation));
        return camera;
    }

    /// <summary>
    /// Finds a way round an obstacle between the camera and its new position: on the hero's side, by the shortest jump that keeps him in sight.
    /// </summary>
    private Vector3 GoRound(Transform target, Vector3 head, Vector3 before, Vector3 goal, Quaternion rotation, float step)
    {
        const float finest = 0.1f;
        float farthest = MathF.Min(Vector3.Distance(before, goal), Vector3.Distance(before, head) - HeadRoom);
        for (float way = step; way < farthest; way += finest)
        {
            var nearer = Vectors.Toward(before, head, way);
            if (Sees(target, head, nearer, rotation)) return nearer;
        }
        return goal;
    }

    /// <summary>
    /// Moves the camera in at once where there is no time for a smooth movement: from over the shoulder to behind the head, and no further than
    /// necessary.
    /// </summary>
    private Vector3 ComeCloser(Transform target, Vector3 head, float from, Vector3 overShoulder, Vector3 behind, Quaternion rotation)
    {
        const float share = 0.87f;
        reach = from;
        var way = overShoulder;
        for (int tries = 0; tries < 16; tries++, reach *= share)
        {
            way = Vector3.Lerp(overShoulder, behind, MathF.Min(tries / 4f, 1)).Unit();
            if (Sees(target, head, head + way * reach, rotation)) break;
        }
        float blocked = MathF.Min(from, reach / share);
        for (int halves = 0; halves < 3; halves++)
        {
            float middle = (reach + blocked) / 2;
            if (Sees(target, head, head + way * middle, rotation)) reach = middle;
            else blocked = middle;
        }
        return head + way * reach;
    }

    /// <summary>
    /// In a fight a wall must not push the camera onto him, so it steps back into that wall, and also where he backs against one in peace. Like the
    /// picture, rays meet walls only from the front: from in there it sees him as if there were no house behind him.
    /// </summary>
    private Vector3 StepIntoWall(Transform target, Vector3 head, Vector3 camera, Vector3 free, Quaternion rotation, float deltaTime)
    {
        const float part = 0.2f;
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var step = Vector3.Zero;
        float farthest = Vector3.Distance(camera, head);
        // A hand on a mouse turns the view in jerks: between them the time goes on.
        float cutOff = MathF.Max(0, MathF.Abs(sidestep.Aside) - FarFromMiddle);
        unseenTime = farthest >= Unseen + cutOff ? 0 : MathF.Abs(turning) < FastTurn ? unseenTime + deltaTime : unseenTime;
        float near = config.StepsIntoWalls || stepIntoWall != Vector3.Zero || unseenTime > MostUnseen
            ? Crowded * MathF.Max(1, config.HeadOffset.Y / HeadOfMan) + cutOff : 0;
        // Never down: below the ground there is nothing to see.
        free.Y = MathF.Max(free.Y, camera.Y);
        if (farthest < MathF.Min(near, Vector3.Distance(free, head) - part))
        {
            var right = Vector3.Cross(Vector3.UnitY, forward.Flat().Unit());
            var beside = right * Vector3.Dot(free - head, right);
            // A pipe on the wall or the house next door may hide him from there. It hardly does from nearer behind him, from his other side, or from far aside.
            foreach (var (side, farAside) in (ReadOnlySpan<(float, float)>)[(1, 0), (CloseBehind, 0), (-1, 0), (0, FarAside), (0, -FarAside)])
            {
                if (side < 1 && farthest > (fight.IsOn ? Crowded : TooClose)) break;
                for (float share = 1; share > part / 2; share -= part)
                {
                    var way = (free + beside * (side - 1) - camera) * share + right * farAside;
                    float distance = Vector3.Distance(camera + way, head);
                    if (MathF.Abs(farAside) > distance * MostAside || !SeesOutOfWall(way)) continue;
                    if (distance > farthest) (farthest, step) = (distance, Vector3.Transform(way, Quaternion.Conjugate(rotation)));
                    break;
                }
            }
        }
        // Where a ledge or a lamp pushes the camera before the wall about, the one within stays.
        var offset = Vector3.Transform(camera - head, Quaternion.Conjugate(rotation));
        if (stepIntoWall != Vector3.Zero) stepIntoWall += offsetBeforeWall - offset;
        offsetBeforeWall = offset;
        // In a corner there is room at one blow and none at the next. It need not use all of it at once.
        bool isCrowded = !fight.IsOn || DistanceAt(stepIntoWall) < Crowded || step.Length() < stepIntoWall.Length();
        var next = Vectors.Toward(stepIntoWall, step, (isCrowded ? StepSpeed : CalmStepSpeed) * deltaTime);
        // On its way through the face of the wall it would cut a hole into it, or have another wall before him. It leaps over that once it no longer sees him well.
        if (next != step && !ShowsHim(target, head, PlaceAt(next), rotation))
        {
            if (fight.IsOn && DistanceAt(stepIntoWall) > Crowded && ShowsHim(target, head, PlaceAt(stepIntoWall), rotation)) next = stepIntoWall;
            while (next != step && !ShowsHim(target, head, PlaceAt(next), rotation)) next = Vectors.Toward(next, step, Leap);
        }
        stepIntoWall = next;
        return PlaceAt(stepIntoWall);

        Vector3 PlaceAt(Vector3 within) => camera + Vector3.Transform(within, rotation);

        float DistanceAt(Vector3 within) => Vector3.Distance(PlaceAt(within), head);

        bool SeesOutOfWall(Vector3 way)
        {
            var place = camera + way;
            return dummy.IsWhole(target, place, rotation)
                && dummy.IsLineClear(target, place, head) && dummy.IsLineClear(target, place, head - Vector3.UnitY * DeepestHeadDrop)
                && dummy.IsLineClear(target, place, place + forward * (Vector3.Dot(head - place, forward) + HeadRoom))
                && (fight.IsOn || !IsInEarth(place));
        }

        // Behind the wall of a quay there is no house, but the underside of the streets.
        bool IsInEarth(Vector3 place)
            => World.Physics.Ray(place + Vector3.UnitY * DeepestQuay, -Vector3.UnitY, DeepestQuay, World.Layers.Mask(MissionLayers.Terrain)).Found;
    }

    /// <summary>
    /// Lets the camera rise where a wall holds it close to somebody who fights, since his face would hide his enemy as he backs away, and in peace where
    /// he would fill the picture.
    /// </summary>
    private Vector3 LookOver(Transform target, Vector3 head, Vector3 camera, Quaternion rotation, float deltaTime)
    {
        // In peace there is no enemy to be seen past him, and his head should stay in the picture.
        const float part = 0.1f, mostInPeace = 0.3f;
        bool isWanted = (config.StepsIntoWalls || unseenTime > MostUnseen) && !config.FindsRoom && !IsOverGun;
        // In a fight it stands higher anyway, which leaves him no smaller in the picture.
        float distance = fight.IsOn ? (camera - head).Flat().Length() : Vector3.Distance(camera, head);
        float most = !isWanted ? 0 : !config.StepsIntoWalls ? mostInPeace
            : fight.IsOn ? Numbers.Lerp(HighestRise, MostRise, Numbers.InverseLerp(Squeezed, EndsToRise, distance)) : MostRise;
        float room = most * Numbers.SmoothStep(0, 1, Math.Clamp((BeginsToRise - distance) / (BeginsToRise - EndsToRise), 0, 1));
        raisedByWall = Numbers.Toward(raisedByWall, room, (MathF.Max(raisedByWall, room) > MostRise ? HighRiseSpeed : RiseSpeed) * deltaTime);
        while (raisedByWall > 0 && !Sees(target, head, camera + Vector3.UnitY * raisedByWall, rotation)) raisedByWall = MathF.Max(0, raisedByWall - part);
        return camera + Vector3.UnitY * raisedByWall;
    }

    /// <summary>
    /// Lowers the view until he is in the picture: in a fight that is seen from right above, and where a wall keeps the camera from sinking as it looks up.
    /// </summary>
    private Quaternion LookDown(Vector3 feet, Quaternion view, float deltaTime)
    {
        float goal = fight.IsOn && raisedByWall > MostRise ? Missing(config.HeadOffset.Y / 2, LowestWaist)
            : IsOverGun ? 0 : Missing(config.HeadOffset.Y, LowestHead);
        lookDown = Numbers.Toward(lookDown, goal, LookDownSpeed * deltaTime);
        return lookDown == 0 ? view : view * Rotations.Euler(lookDown, 0, 0);

        float Missing(float height, float lowest)
        {
            var way = Vector3.Transform(feet + Vector3.UnitY * height - wanted.Position, Quaternion.Conjugate(view));
            return MathF.Max(0, float.RadiansToDegrees(MathF.Atan2(-way.Y, MathF.Max(way.Z, 0.1f))) - lowest);
        }
    }

    /// <summary>Eases the way of the camera through a fight. It only hurries where something has come between it and the hero.</summary>
    private Vector3 Calm(Transform target, Vector3 feet, Vector3 head, Vector3 goal, Quaternion rotation, float deltaTime)
    {
        const float arrived = 0.05f;
        var camera = goal;
        if (shownOffset is { } offset && fight.IsShown && !config.FindsRoom && interpolator.IsInterpolationFinish())
        {
            var before = feet + Vector3.Transform(offset, rotation);
            float way = Vector3.Distance(before, goal);
            // Only a leap is eased: the camera follows all slower movement as it is.
            catchesUp = way > FightSpeed * deltaTime || (catchesUp && way > arrived);
            if (catchesUp) camera = Vectors.Toward(before, goal, MathF.Min(way * Numbers.Approach(FightLag, deltaTime), FightSpeed * deltaTime));
            while (camera != goal && !ShowsHim(target, head, camera, rotation)) camera = Vectors.Toward(camera, goal, Leap);
        }
        leavesWall = IsInWall && Vector3.Distance(camera, goal) > arrived;
        shownOffset = Vector3.Transform(camera - feet, Quaternion.Conjugate(rotation));
        return camera;
    }

    /// <summary>Whether a camera there has him before it, even from within a wall.</summary>
    private bool ShowsHim(Transform target, Vector3 head, Vector3 place, Quaternion rotation)
        => dummy.IsWhole(target, place, rotation) && dummy.IsLineClear(target, place, head);

    private bool Sees(Transform target, Vector3 head, Vector3 place, Quaternion rotation)
        => dummy.IsFree(target, place, rotation) && dummy.IsLineClear(target, head, place);

    /// <summary>Keeps the camera on the target's side of the water surface.</summary>
    private Vector3 KeepDry(Vector3 camera)
    {
        float height = cameraManager.GetCameraHeight();
        if (waterManager.GetWaterInteractionType(lastTargetPosition, out float surface) == WaterInteractionType.Underwater)
            return camera.Y + height > surface ? camera.WithY(surface - WaterOffset) : camera;
        return waterCameraBoundsManager.BorderPosition(camera - Vector3.UnitY * height, out var border)
            ? border + Vector3.UnitY * WaterOffset : camera;
    }
}
