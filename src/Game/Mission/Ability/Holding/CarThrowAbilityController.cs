using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Camera.Obstacles;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Ability.Holding;

/// <summary>Lifts a car, carries it over the hero's head, and throws it.</summary>
public sealed class CarThrowAbilityController : ParameterisedAbility<CarThrowAbilityParameters>, IAimedAbility
{
    private enum Status { None, SitDown, Lift, Catch, Grab, Swallow }

    /// <summary>Speeds in metres a second for throwing and dropping it, and the upward fraction.</summary>
    private const float ThrowVelocity = 25, ReleaseVelocity = 6, ReleaseShiftAxisY = 0.8f;

    /// <summary>Distance in metres up to which a throw is aimed.</summary>
    private const float ThrowReach = 60;

    /// <summary>Seconds after which a thrown car can touch him again: a long one would take him along.</summary>
    private const float ClearTime = 1;

    /// <summary>Largest difference in height in metres: a kerb, or a sloping street.</summary>
    private const float VehicleMaxY = 0.5f;

    private const float SitDownTime = 0.2f, LiftTime = 0.8f, CatchTime = 0.5f, SwallowTime = 0.6f;

    /// <summary>Seconds for which he is told what he can lift.</summary>
    private const float RefusalSeconds = 3;

    /// <summary>Angular speed in degrees a second with which the car follows the view.</summary>
    private const float TurnSpeed = 240;

    /// <summary>Degrees by which he tries to turn the car, one after another, where it would be in a wall, and the angular speed of that.</summary>
    private const int TurnStep = 15;
    private const float DodgeSpeed = 180;

    /// <summary>
    /// Metres by which he holds it off where no turn keeps it out of a wall, and the directions that he tries, in degrees to his right: behind him it would hide
    /// the view.
    /// </summary>
    private static readonly float[] Shifts = [0, 0.5f, 1, 1.5f], ShiftWays = [90, -90, 45, -45, 0];

    /// <summary>How fast he does so, in metres a second.</summary>
    private const float ShiftSpeed = 3;

    /// <summary>Seconds from one search for room to the next: hemmed in, it tries over two hundred places.</summary>
    private const float RoomPause = 0.08f;

    /// <summary>Fraction of its size that has to be free: the corners of a car are round.</summary>
    private const float RoomShare = 0.95f;

    private static readonly string[] RemoveStatusEffects = [StatusEffectType.Dance];

    private readonly Hit[] hits = new Hit[100];

    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private VehicleDepot depot = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICameraDummy cameraDummy = null!;
    [Inject] private INotification notification = null!;
    [Inject] private IInputManager inputManager = null!;

    private ActorInputs inputs = null!;
    private AbilityKey key;
    private Status status;
    private double statusStartTime;
    private int targetVehicleId = RuntimeIDUtils.UndefinedID, lastVehicleId = RuntimeIDUtils.UndefinedID;
    private Vector3 startPosition;
    private Quaternion startRotation;
    private WeaponInfo? playerWeapon;
    private (Transform Vehicle, double Until)? thrown;

    /// <summary>Degrees by which the car is turned from lying straight across his hands.</summary>
    private float dodge;

    /// <summary>How far it is held off from over his hands.</summary>
    private Vector3 shift;

    private (float Turn, Vector3 Aside) room;
    private double nextRoomSearch;

    public AimSign AimSign => status switch
    {
        Status.None when lastVehicleId != RuntimeIDUtils.UndefinedID => AimSign.Hold,
        Status.Grab or Status.Swallow => AimSign.Idle,
        _ => AimSign.None,
    };

    private ITelekinesisReactable Owner => Dialer.Dial<ITelekinesisReactable>(targetVehicleId);

    private bool IsReady => Player.IsEnoughStaminaForAction(StaminaActionType.CarThrow, 1) && Actor?.IsOnGround() == true;

    private float StatusTime => (float)(Clock.Now - statusStartTime);

    public override void Deactivate()
    {
        End(drops: true);
        lastVehicleId = RuntimeIDUtils.UndefinedID;
        base.Deactivate();
    }

    public override void Reset() => End(drops: true);

    public override bool IsCanShot() => targetVehicleId == RuntimeIDUtils.UndefinedID;

    public override void SetInput(float value) => key.Set(value);

    public override bool IsCanUseAbility()
    {
        if (status == Status.None) lastVehicleId = IsReady ? Search() : RuntimeIDUtils.UndefinedID;
        return status != Status.None || lastVehicleId != RuntimeIDUtils.UndefinedID;
    }

    public override void InactiveFixedUpdate() => ForgetThrown(Clock.Now);

    public override void ProcessFixedUpdate()
    {
        ForgetThrown(Clock.Now);
        if (key.TakePress()) Press();
        if (status == Status.None) return;
        var vehicle = Owner.GetTransformForGrab(targetVehicleId);
        if (vehicle == null || !Actor!.IsOnGround())
        {
            End(drops: true);
            return;
        }
        // Held like this it neither falls nor drives, and one that only followed its lane becomes a body.
        Owner.Grab(targetVehicleId, Vector3.Zero);
        vehicle = Owner.GetTransformForGrab(targetVehicleId)!;
        vehicle.Object.Find<Body>()?.AngularVelocity = Vector3.Zero;
        Carry(vehicle);
    }

    protected override void SetUp() => inputs = new(inputManager);

    private void Press()
    {
        if (status == Status.None) Begin();
        else if (status == Status.Grab) Swing();
        else End(drops: true);
    }

    private void Swing()
    {
        Animator.Set(PlayerAnimationsContainer.PlayerCarThrowHash, true);
        Enter(Status.Swallow);
    }

    private void Begin()
    {
        if (!IsCanUseAbility())
        {
            if (IsReady) notification.CreateNotification(SituationType.NothingToLift, "PlayerNothingToLiftKey", [], RefusalSeconds);
            return;
        }
        ForgetThrown(double.PositiveInfinity);
        (targetVehicleId, dodge, shift, nextRoomSearch) = (lastVehicleId, 0, default, 0);
        statusEffectManager.RemoveTargetStatusEffects(targetVehicleId, RemoveStatusEffects);
        playerWeapon = playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot);
        if (playerWeaponManager.GetWeapons(ShotSlot.Shoot, weapon => weapon.WeaponSlot == WeaponSlot.Fist) is [var fist, ..])
            playerWeaponManager.Equip(fist, ShotSlot.Shoot);
        Animator.Set(PlayerAnimationsContainer.PlayerCarGrabAbortHash, false);
        Animator.Set(PlayerAnimationsContainer.PlayerCarThrowHash, false);
        Animator.Set(PlayerAnimationsContainer.PlayerCarGrabbingHash, true);
        Player.ConfirmStaminaAction(StaminaActionType.CarThrow, 1);
        // With both hands full, the trigger can only mean the car.
        inputs.OnPress(InputType.Shoot, () =>
        {
            if (status == Status.Grab) Swing();
        });
        Enter(Status.SitDown);
    }

    private void Carry(Transform vehicle)
    {
        var body = Presenter.GetTransform();
        var hands = (HandOf(ClothesSlot.RightPalm) + HandOf(ClothesSlot.LeftPalm)) / 2;
        if (status is Status.Catch or Status.Grab or Status.Swallow)
        {
            if (Clock.Now >= nextRoomSearch) (room, nextRoomSearch) = (FindRoom(vehicle, hands, body.Euler.Y + 90), Clock.Now + RoomPause);
            float most = DodgeSpeed * Clock.Delta;
            dodge += Math.Clamp(room.Turn - dodge, -most, most);
            shift += (room.Aside - shift).ClampLength(ShiftSpeed * Clock.Delta);
            hands += shift;
        }
        var across = Rotations.Yaw(body.Euler.Y + 90 + dodge);
        switch (status)
        {
            case Status.SitDown when StatusTime >= SitDownTime:
                startPosition = vehicle.Position;
                policeManager.PlayerCreateCriminal(Criminal.MeleeHitCar, RuntimeIDUtils.UndefinedID, Player.GetPlayerPosition());
                IgnoreCollisions(vehicle, true);
                cameraManager.ShowLoad(vehicle.Object.Root);
                Enter(Status.Lift);
                break;
            case Status.Lift when StatusTime < LiftTime:
                TurnTo(vehicle.Position, statusStartTime);
                vehicle.Position = startPosition.WithY(Numbers.SmoothStep(startPosition.Y, hands.Y, StatusTime / LiftTime));
                break;
            case Status.Lift:
                cameraManager.SetMode(CameraBehaviourNames.CarHoldCameraName, CarHoldConfigType.Default);
                cameraDummy.AddIgnoredID(targetVehicleId);
                (startPosition, startRotation) = (vehicle.Position, vehicle.Rotation);
                Enter(Status.Catch);
                break;
            case Status.Catch:
                float share = Numbers.SmoothStep(0, 1, StatusTime / CatchTime);
                vehicle.Place(Numbers.Lerp(startPosition, hands, share), Numbers.Slerp(startRotation, across, share));
                if (StatusTime < CatchTime) break;
                Animator.Set(PlayerAnimationsContainer.PlayerCarGrabbingHash, false);
                Animator.Set(PlayerAnimationsContainer.PlayerCarGrabbedHash, true);
                Enter(Status.Grab);
                break;
            case Status.Grab or Status.Swallow:
                body.Rotation = Rotations.Toward(body.Rotation, Rotations.Look(cameraManager.GetLookDirection().Flat()), TurnSpeed * Clock.Delta);
                vehicle.Place(hands, across);
                if (status == Status.Swallow && StatusTime >= SwallowTime) Throw(vehicle);
                break;
        }
    }

    /// <summary>
    /// Finds how far he has to turn the car over his head so that it is in no wall: in a narrow lane it points along the lane. Close to a wall he also holds it
    /// off to the other side.
    /// </summary>
    private (float Turn, Vector3 Aside) FindRoom(Transform vehicle, Vector3 hands, float yaw)
    {
        var size = depot.Find(targetVehicleId)!.Info.VehicleDimensions * RoomShare;
        // The way that it is turned already comes first, or it would swing to and fro.
        int side = dodge < 0 ? -1 : 1;
        foreach (float metres in Shifts)
            foreach (float way in metres == 0 ? ShiftWays.AsSpan(0, 1) : ShiftWays)
            {
                var aside = Vector3.Transform(Vector3.UnitZ, Rotations.Yaw(yaw - 90 + way)) * metres;
                var centre = hands + aside + Vector3.UnitY * (size.Y / 2 + 0.1f);
                for (int turn = 0; turn <= 90; turn += TurnStep)
                {
                    if (IsFree(centre, turn * side)) return (turn * side, aside);
                    // A quarter turn to either side fills the same room.
                    if (turn is > 0 and < 90 && IsFree(centre, -turn * side)) return (-turn * side, aside);
                }
            }
        return (dodge, shift);

        bool IsFree(Vector3 centre, float turn) => !World.Physics.Touches(Probe.Box(centre, size, Rotations.Yaw(yaw + turn)),
            new(MissionLayers.Fixed(World.Layers), Except: vehicle.Object.Root));
    }

    private void Throw(Transform vehicle)
    {
        policeManager.PlayerCreateCriminal(Criminal.KillCar, RuntimeIDUtils.UndefinedID, Player.GetPlayerPosition());
        Dialer.Dial<ICarThrowable>(targetVehicleId).Throw(targetVehicleId, Aim(vehicle), changeVehicleHealth: true);
        End(drops: false);
        IgnoreCollisions(vehicle, true);
        thrown = (vehicle, Clock.Now + ClearTime);
    }

    /// <summary>The velocity that brings it to what lies under the crosshair.</summary>
    private Vector3 Aim(Transform vehicle)
    {
        var ray = cameraManager.GetShootRay();
        // From beyond the hero and his load.
        var start = ray.Origin + ray.Direction * (Vector3.Distance(ray.Origin, vehicle.Position) + 1);
        var hit = World.Physics.Ray(start, ray.Direction, ThrowReach, new(MissionLayers.EnemyShootable(World.Layers), Except: vehicle.Object.Root));
        return hit.Found ? Ballistics.Lob(vehicle.Position, hit.Point, ThrowVelocity, -World.Physics.Gravity.Y) : ray.Direction * ThrowVelocity;
    }

    private void ForgetThrown(double now)
    {
        if (thrown is not { } last || now < last.Until) return;
        IgnoreCollisions(last.Vehicle, false);
        thrown = null;
    }

    private void End(bool drops)
    {
        if (status == Status.None) return;
        inputs.StopListening();
        if (Owner.GetTransformForGrab(targetVehicleId) is { } vehicle) IgnoreCollisions(vehicle, false);
        if (drops)
        {
            var body = Presenter.GetTransform();
            Dialer.Dial<ICarThrowable>(targetVehicleId).Throw(targetVehicleId, (body.Forward + body.Up * ReleaseShiftAxisY) * ReleaseVelocity,
                changeVehicleHealth: false);
        }
        if (playerWeapon != null && playerWeaponManager.Carries(ShotSlot.Shoot, playerWeapon.Equals))
            playerWeaponManager.Equip(playerWeapon, ShotSlot.Shoot);
        playerWeapon = null;
        Animator.Set(PlayerAnimationsContainer.PlayerCarGrabbingHash, false);
        Animator.Set(PlayerAnimationsContainer.PlayerCarGrabbedHash, false);
        Animator.Set(PlayerAnimationsContainer.PlayerCarThrowHash, false);
        Animator.Set(PlayerAnimationsContainer.PlayerCarGrabAbortHash, drops);
        Owner.GrabEnd(targetVehicleId);
        cameraDummy.RemoveIgnoredID(targetVehicleId);
        cameraManager.ShowLoad(null);
        targetVehicleId = RuntimeIDUtils.UndefinedID;
        Enter(Status.None);
        if (cameraManager.GetCurrentMode().GetName() == CameraBehaviourNames.CarHoldCameraName)
            cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
    }

    private void Enter(Status next) => (status, statusStartTime) = (next, Clock.Now);

    private Vector3 HandOf(ClothesSlot slot) => Presenter.GetPlaceholder(slot)!.Transform.Position;

    private void IgnoreCollisions(Transform vehicle, bool ignore)
    {
        foreach (var part in vehicle.Object.AllBelow<Collider>(withInactive: true))
            foreach (var own in Presenter.GetAllColliders()) World.Physics.Ignore(part, own, ignore);
    }

    /// <summary>Finds the vehicle before him, else the one that the player looks at, else one beside him: he turns to it as he lifts it.</summary>
    private int Search()
    {
        var body = Presenter.GetTransform();
        foreach (var way in (ReadOnlySpan<Vector3>)[body.Forward, cameraManager.GetLookDirection().Flat().Unit(), body.Right, -body.Right])
        {
            int found = Search(way);
            if (found != RuntimeIDUtils.UndefinedID) return found;
        }
        return RuntimeIDUtils.UndefinedID;
    }

    private int Search(Vector3 way)
    {
        var body = Presenter.GetTransform();
        int count = World.Physics.SweepAll(Probe.Sphere(body.Position, Parameters.Radius), way, Parameters.Length,
            World.Layers.Mask(MissionLayers.Vehicle), hits);
        int nearest = RuntimeIDUtils.UndefinedID;
        float least = float.PositiveInfinity;
        foreach (var hit in hits.AsSpan(0, count))
        {
            float distance = Vector3.Distance(hit.Point, body.Position);
            if (distance < least && hit.Collider!.Object.FindUpwards<VehiclePresenter>() is { } vehicle && IsThrowable(vehicle))
                (nearest, least) = (vehicle.ID, distance);
        }
        return nearest;
    }

    private bool IsThrowable(VehiclePresenter vehicle)
    {
        int id = vehicle.ID;
        var place = Presenter.GetTransform().Position;
        return Dialer.Dial<ITelekinesisReactable>(id).GetTransformForGrab(id) is { } grip && MathF.Abs(grip.Position.Y - place.Y) < VehicleMaxY
            && Dialer.Dial<IHitReceiverManager>(id).IsHitTargetLivelyAndNotDead(id, grip.Position, Vector3.UnitY)
            && depot.Find(id)?.Info.Prototype is VehiclePrototype.Car or VehiclePrototype.Moto or VehiclePrototype.Bicycle && !transformerManager.IsTransformer(id);
    }
}
