using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Sounds;
using Halyard.Game.Mission.Vehicle.Turrets;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for tanks. The turret follows the view; the player chooses whether the hull does, too.</summary>
[Singleton]
public sealed class TankPlayerActor : WheeledActor
{
    /// <summary>Angle off its nose beyond which it backs toward a place instead of turning round, in degrees.</summary>
    private const float BackwardsFrom = 120;

    /// <summary>Speed at which it creeps round while it is only steered, in kilometres an hour.</summary>
    private const float TurningSpeed = 12;

    /// <summary>Speed below which its tracks turn it where it stands, in metres a second, and how fast they do, in radians a second.</summary>
    private const float PivotSpeed = 1.5f, PivotTurn = 0.7f;

    /// <summary>The least sine of the angle at which one stands aslant.</summary>
    private const float LeastSlant = 0.25f;

    /// <summary>Seconds for which it turns to one side before it tries the other.</summary>
    private const double WayRoundSeconds = 4;

    /// <summary>Speed at which it backs off from a wall while it turns there, in metres a second.</summary>
    private const float BackOffSpeed = 0.7f;

    /// <summary>Seconds after which a hull that hangs on a wall by its nose lets itself down, and the speed at which it does.</summary>
    private const float HangSeconds = 0.7f, LetDownSpeed = 2.5f;

    /// <summary>
    /// Seconds for which it is held before it grinds down the vehicles that wedge it in, and those between two bites; the speed that each counts for in
    /// metres a second, and the metres around its hull within which it takes them.
    /// </summary>
    private const float HeldSeconds = 0.5f, GrindSeconds = 0.5f, GrindSpeed = 2, GrindReach = 0.3f;

    /// <summary>
    /// Heights of its nose, as sines, above which it has climbed onto something and below which it comes down again, how fast it must do so in radians a
    /// second, and how much that shakes the picture.
    /// </summary>
    private const float Reared = 0.1f, Level = 0.03f, DropSpin = 0.3f, DropShake = 0.4f;

    /// <summary>Least recoil of a cannon, for each unit of which a shot shakes the picture and throws the hull back, in metres a second.</summary>
    private const float CannonRecoil = 4, ShotShake = 0.1f, ShotKick = 0.16f;

    /// <summary>Metres by which a shot drives the barrel back, and those beside its hull at which it raises dust.</summary>
    private const float BarrelRun = 0.6f, DustAside = 0.6f;

    /// <summary>
    /// Radians a second with which it sits down on its tracks as it sets off, and nods as the throttle is let go, the speed in metres a second between the two,
    /// and what either shakes the picture.
    /// </summary>
    private const float Nod = 0.3f, NodSpeed = 3, NodShake = 0.3f;

    /// <summary>Metres between two jolts of its tracks, what each shakes the picture at full speed, and that speed in metres a second.</summary>
    private const float TrackStep = 1.7f, TrackShake = 0.13f, FullSpeed = 12;

    /// <summary>Speed in metres a second from which passers-by run from it, how far from it, and the seconds between two such scares.</summary>
    private const float ScarySpeed = 2, ScareReach = 17;

    private const double ScareSeconds = 0.7;

    /// <summary>
    /// Degrees up to which it turns back to its course after a corner has knocked its hull aside, and those for which it steers full; the seconds of its
    /// present spin that it allows for; the spin in radians a second below which a course is one; and the room that it needs there, as metres ahead and a radius.
    /// </summary>
    private const float MostKnock = 40, FullReturn = 20, SpinAhead = 0.8f, SteadySpin = 0.15f, CourseRoom = 14, CourseRadius = 1;

    private static readonly int RecoilHash = AnimationName.Hash("Beep");

    private readonly SimplePointVFXParameters dust = new(VisualEffectType.MechStomp);
    private readonly Collider[] touched = new Collider[32];
    private readonly HashSet<int> wedges = [];

    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IBattlefieldManager battlefieldManager = null!;
    private bool isInputsAboutCamera;
    private DriverInput input;

    /// <summary>Where it heads while the driver only gives it power; null while he steers.</summary>
    private Vector3? course;
    private bool isReared;
    private float hangTime, heldTime, rolled;
    private int pull;
    private double nextScare;

    /// <summary>The side to which it turns from an obstacle, until it drives again or tries the other: beside a porch it would else swing to and fro.</summary>
    private int wayRound;
    private double wayRoundEnd;

    private TurnInLane turnInLane = null!;

    public override string KeySituation => KeySituations.Tank;

    public override string Tip => TipType.Tank;

    protected override bool HasRecoil => true;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Tank;

    public override void PostResolved()
    {
        base.PostResolved();
        ReadOption();
        // The option may have been changed in the pause.
        canvasManager.AddListener<PauseDeactivateEvent>(_ => ReadOption(), EventContextType.Scene);
    }

    protected override void BeginDrive()
    {
        base.BeginDrive();
        (pull, course) = (0, null);
        turnInLane = new(Vehicle.Body, Vehicle.Info);
        // It drives along its hull, so whoever came from the front must not see it come at him.
        if (!IsHimself) Camera.ResetCameraToDefaultPosition();
    }

    protected override void EndDrive()
    {
        base.EndDrive();
        turnInLane.End();
    }

    protected override void StepDrive()
    {
        base.StepDrive();
        if (Held == null) return;
        FeelDrop();
        FeelWeight();
        Scare();
        int way = MayAccelerate ? MathF.Sign(input.Move.Y) : 0;
        if (way != 0 && Driver.IsWedged && !turnInLane.IsTurning) turnInLane.TryBegin(way, input.Move.X);
        if (turnInLane.IsTurning) turnInLane.Process(way);
        if (turnInLane.IsTurning || !MayAccelerate) return;
        bool isHeld = Vehicle.Body.Velocity.Length() < PivotSpeed;
        heldTime = isHeld && input.Move.Y != 0 ? heldTime + Clock.Step : 0;
        if (heldTime > HeldSeconds) Grind();
        if (!Car.Vehicle.IsOnGround) return;
        if (isHeld) Pivot(input.Move);
        else wayRound = 0;
    }

    protected override void Recoil(Vector3 turn)
    {
        base.Recoil(turn);
        Hero.Animator.Pull(RecoilHash);
        float force = turn.Length();
        if (force < CannonRecoil) return;
        Camera.StartCameraEffect(CameraEffectType.Shake, force * ShotShake);
        Vehicle.Model.Turrets.RunBack(TurretSlot.MainGun, BarrelRun);
        // The street jumps on both sides of it.
        var side = Vector3.UnitX * (Vehicle.Info.VehicleDimensions.X / 2 + DustAside);
        if (Car.Vehicle.IsOnGround)
            foreach (var place in (ReadOnlySpan<Vector3>)[side, -side]) RaiseDust(Vehicle.Transform.ToWorld(place));
        Vehicle.Body.Push(Vector3.Cross(turn, Vector3.UnitY) * ShotKick, ForceMode.VelocityChange);
    }

    protected override DriverInput ReadInput()
    {
        input = Steer();
        return turnInLane.IsTurning ? default : HoldCourse(input);
    }

    /// <summary>Steers back for a driver who holds nothing but the throttle: the corner of a house must not decide where he goes.</summary>
    private DriverInput HoldCourse(DriverInput given)
    {
        var ahead = Vehicle.Transform.Forward.Flat().Unit();
        if (given.Move.X != 0 || given.Move.Y <= 0) course = null;
        else if (course == null && MathF.Abs(Vehicle.Body.AngularVelocity.Y) < SteadySpin) course = ahead;
        if (course is not { } way || Driver.CarSpeed < PivotSpeed) return given;
        float turn = Vectors.SignedAngle(ahead, way, Vector3.UnitY);
        if (MathF.Abs(turn) > MostKnock) course = null;
        var front = Probe.Sphere(Vehicle.Transform.Position + Vector3.UnitY * (CourseRadius * 2), CourseRadius);
        bool isBlocked = World.Physics.Sweep(front, way, CourseRoom, World.Layers.Mask(MissionLayers.Default)).Found;
        if (course == null || isBlocked) return given;
        float left = turn - float.RadiansToDegrees(Vehicle.Body.AngularVelocity.Y) * SpinAhead;
        return given with { Move = given.Move with { X = Math.Clamp(left / FullReturn, -1, 1) } };
    }

    private DriverInput Steer()
    {
        var move = Inputs.Move;
        if (move == Vector2.Zero) return default;
        if (isInputsAboutCamera) return new(Toward(Camera.GetGameCameraForward(), move));
        if (move.Y == 0) move.Y = Driver.CarSpeed < TurningSpeed ? 1 : 0;
        return new(move);
    }

    /// <summary>Lets one feel how the end of the hull that has climbed onto something comes down behind it.</summary>
    private void FeelDrop()
    {
        float height = MathF.Abs(Vehicle.Transform.Forward.Y);
        if (height > Reared) isReared = true;
        if (!isReared || height > Level) return;
        isReared = false;
        if (MathF.Abs(Vector3.Dot(Vehicle.Body.AngularVelocity, Vehicle.Transform.Right)) < DropSpin) return;
        Camera.StartCameraEffect(CameraEffectType.Shake, DropShake);
        var place = Vehicle.Transform.ToWorld(Vector3.UnitZ * (Vehicle.Info.VehicleDimensions.Z / 2));
        Depot.Sounds.Play(VehicleSounds.MechStep, place, 0);
        RaiseDust(place);
    }

    private void RaiseDust(Vector3 place)
    {
        dust.Set(place);
        Depot.Effects.EmitEffect(dust);
    }

    /// <summary>It sits down on its tracks as it sets off, nods as it stops, and the ground trembles below it.</summary>
    private void FeelWeight()
    {
        float speed = Vector3.Dot(Vehicle.Body.Velocity, Vehicle.Transform.Forward);
        int before = pull;
        pull = MathF.Sign(input.Move.Y);
        if (!Car.Vehicle.IsOnGround) return;
        if (pull != before && pull * speed < NodSpeed && (pull != 0 || MathF.Abs(speed) > NodSpeed)) Rock(pull != 0 ? pull : -MathF.Sign(speed));
        rolled += MathF.Abs(speed) * Clock.Step;
        if (rolled < TrackStep) return;
        rolled = 0;
        Camera.StartCameraEffect(CameraEffectType.Shake, TrackShake * MathF.Min(1, MathF.Abs(speed) / FullSpeed));
    }

    /// <param name="way">1 for its nose up, -1 for its nose down.</param>
    private void Rock(int way)
    {
        Vehicle.Body.AngularVelocity -= Vehicle.Transform.Right * (way * Nod);
        Camera.StartCameraEffect(CameraEffectType.Shake, NodShake);
    }

    /// <summary>Nobody stays on a pavement along which this comes.</summary>
    private void Scare()
    {
        if (Clock.Now < nextScare || Vehicle.Body.Velocity.Length() < ScarySpeed) return;
        nextScare = Clock.Now + ScareSeconds;
        battlefieldManager.RegisterSource(Vehicle.ID, BfSourceType.PlayerPoliceAttention, Vehicle.Transform.Position, ScareReach);
    }

    /// <summary>
    /// Gets it on from where it is stopped. Another vehicle is shoved, so that it can be run down; else the hull turns as it is steered, or along the
    /// wall that it scrapes.
    /// </summary>
    private void Pivot(Vector2 move)
    {
        int way = MathF.Sign(move.Y);
        if (way == 0) return;
        LetDown(way);
        var obstacle = FeelAhead(way);
        Shove(obstacle, Vehicle.Transform.Forward * way);
        // What gives way is driven through: turned round it, the hull would stand across the lane.
        bool isStopped = obstacle.Found && Depot.Find(RuntimeIDUtils.OwnerOf(obstacle.Collider!)) == null;
        if (isStopped && wayRound == 0) (wayRound, wayRoundEnd) = (WayRound(obstacle), Clock.Now + WayRoundSeconds);
        else if (isStopped && Clock.Now > wayRoundEnd) (wayRound, wayRoundEnd) = (-wayRound, Clock.Now + WayRoundSeconds);
        float turn = move.X != 0 ? move.X : isStopped ? wayRound : 0;
        if (turn == 0) return;
        Vehicle.Body.AngularVelocity = Vehicle.Body.AngularVelocity.WithY(turn * way * PivotTurn);
        if (isStopped) BackOff(obstacle.Normal.Flat().Unit());
    }

    /// <summary>Presses flat whatever vehicle or wreck touches its hull: between houses there is no room to shove them to.</summary>
    private void Grind()
    {
        heldTime = HeldSeconds - GrindSeconds;
        var metals = new QueryFilter(World.Layers.Mask(MissionLayers.Vehicle), Except: Vehicle.Body.Object);
        int count = World.Physics.Overlap(Driver.SpaceAround(GrindReach), metals, touched);
        wedges.Clear();
        foreach (var metal in touched.AsSpan(0, count)) wedges.Add(RuntimeIDUtils.OwnerOf(metal));
        foreach (int id in wedges) Depot.Dialer.Dial<ICrushableManager>(id).Crush(id, Vehicle.ID, GrindSpeed);
    }

    /// <summary>Brings it down from a house front onto which a wreck has thrown its nose, and where friction would hold it.</summary>
    private void LetDown(int way)
    {
        bool hangs = Vehicle.Transform.Forward.Y * way > Reared && (hangTime > HangSeconds || Vehicle.Body.Velocity.Length() < BackOffSpeed);
        hangTime = hangs ? hangTime + Clock.Step : 0;
        if (hangTime > HangSeconds) BackOff(Vehicle.Transform.Forward.Flat().Unit() * -way, LetDownSpeed);
    }

    /// <summary>Leaves the hull room to turn: its nose swings wider than it is long.</summary>
    private void BackOff(Vector3 away, float speed = BackOffSpeed)
        => Vehicle.Body.Velocity += away * MathF.Max(0, speed - Vector3.Dot(Vehicle.Body.Velocity, away));

    /// <summary>The side to which it gets round what stops it: along a wall that stands aslant, and away from the corner of a house.</summary>
    private int WayRound(Hit obstacle)
    {
        var right = Vehicle.Transform.Right;
        float slant = Vector3.Dot(obstacle.Normal, right);
        return MathF.Sign(MathF.Abs(slant) > LeastSlant ? slant : Vector3.Dot(Vehicle.Transform.Position - obstacle.Point, right));
    }

    /// <summary>Steers to where the stick points, as the camera sees it.</summary>
    private Vector2 Toward(Vector3 ahead, Vector2 stick)
    {
        ahead = ahead.Flat().Unit();
        var way = ahead * stick.Y + Vector3.Cross(Vector3.UnitY, ahead) * stick.X;
        float turn = Vectors.SignedAngle(Vehicle.Transform.Forward.Flat(), way, Vector3.UnitY), push = MathF.Min(1, stick.Length());
        const float fullLock = 30;
        return MathF.Abs(turn) < BackwardsFrom
            ? new(Math.Clamp(turn / fullLock, -1, 1), push)
            : new(Math.Clamp((turn - MathF.CopySign(180, turn)) / -fullLock, -1, 1), -push);
    }

    private void ReadOption() => isInputsAboutCamera = preferenceManager.LoadValue(OptionsKeysContainer.IsTankInputsAboutCameraKey, false);
}
