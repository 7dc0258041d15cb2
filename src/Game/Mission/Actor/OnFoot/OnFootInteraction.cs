using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Forms;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>
/// Handles the interact key of a hero on foot and its sign on the HUD. For a man it is a vehicle before him, else his other form, else his
/// skateboard; for robots and monsters it is always their other form.
/// </summary>
internal sealed class OnFootInteraction(DefaultPlayerActor actor) : ISubBean, IPostInject
{
    private const float VehicleCheckRadius = 3, CheckVehicleInterval = 0.5f;

    /// <summary>Metres to a vehicle within which getting in is also offered while somebody attacks him.</summary>
    private const float AtDoor = 1.2f;

    /// <summary>Metres to an attacker within which it never is: the sign would hang over his head.</summary>
    private const float AtBlows = 3;

    /// <summary>Seconds for which a press of the key that came a step too soon waits for the vehicle to which he runs or leaps.</summary>
    private const double PressMemory = 0.7;

    /// <summary>Metres that he must have gone since: nobody who stands still means the car that happens to come by.</summary>
    private const float LeastRun = 0.4f;

    /// <summary>Seconds for which a wish to change shape waits for the end of a leap, a blow or a shot.</summary>
    private const double WishMemory = 2;

    /// <summary>Seconds for which a runner who has no room to change keeps the wish, and the least speed for it: he soon passes what is in his way.</summary>
    private const double RoomMemory = 0.6;
    private const float RunsPast = 2;

    private const float MinSkateBoardingSkillValue = 0.5f;

    /// <summary>Seconds in which a robot notices that there is room for his vehicle.</summary>
    private const float CheckRoomInterval = 0.1f;

    /// <summary>Metres that he goes at most to where his vehicle has room.</summary>
    private const float MostStepAside = 2;

    /// <summary>Metres of water in which a submarine can swim, and the seconds for which he is told why he can't change.</summary>
    private const float SwimmingDepth = 1.5f, RefusalSeconds = 3;

    /// <summary>Seconds between two reports of bumping into the police.</summary>
    private const float CollisionCooldown = 2;

    /// <summary>Degrees of the steepest ground on which a board is offered.</summary>
    private const float RotationLimitAngle = 35;

    /// <summary>
    /// Degrees of the steepest ground on which its sign shows, and seconds for which he has to stand there before, at most at so many metres a second.
    /// </summary>
    private const float LevelAngle = 8, RestSeconds = 1, RestSpeed = 0.2f;

    [Inject] private BindoraContext context = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IDefaultUIController interactUIController = null!;
    [Inject] private IActivityOfferPanel activityOfferPanel = null!;
    [Inject] private INotification notification = null!;
    [Inject] private INoticeKey noticeKey = null!;
    [Inject] private IAttackers[] attackers = null!;
    [Inject] private ITransformerManager transformerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private IGetOutFromCarPlayerActor getOutActor = null!;
    [Inject] private ISkateboardPlayerActor skateBoardPlayerActor = null!;
    [Inject] private ITransformerTransitionActor transitionActor = null!;

    private VehicleSearch vehicleSearch = null!;

    /// <summary>Looks only whether he stands at a door. The other one remembers at which vehicle the sign points.</summary>
    private VehicleSearch doorSearch = null!;

    private SlowUpdateProc refreshButton = null!;
    private SlowUpdateProc refreshRoom = null!;
    private double lastCollisionTime = double.NegativeInfinity, pressedInVain = double.NegativeInfinity;

    /// <summary>Where he stood at that press; null in a leap.</summary>
    private Vector3? stoodAt;

    private double? wishedToChangeAt;
    private double movedAt;
    private bool wasAiming;

    /// <summary>Id of the vehicle at which the sign points, or -1.</summary>
    public int VehicleAtHand { get; private set; } = RuntimeIDUtils.UndefinedID;

    /// <summary>How to change one's shape, once that is possible.</summary>
    public string? Tip { get; private set; }

    private bool CanSkate
        => statsManager.GetStatValue(StatTypes.AbilitySkateBoarding) >= MinSkateBoardingSkillValue
            && !waterManager.IsInWater(actor.Body.GetTransform().Position);

    private ArchetypeInfo Form => playerManager.GetArchetype();

    /// <summary>Whether his other form is a submarine, and he is ashore.</summary>
    private bool LacksWater
        => Form is TransformerArchetypeInfo robot && databaseManager.GetInfo(robot.VehicleName).Kind.IsAtHomeUnderWater
            && !waterManager.IsInWater(actor.Body.GetTransform().Position + Vector3.UnitY * SwimmingDepth);

    /// <summary>Whether a leap, a blow or a shot holds up a change that is possible otherwise.</summary>
    private bool IsBusy => actor.Weapon.IsAiming || (Form is MutantArchetypeInfo && (!actor.IsOnGround() || actor.IsFighting));

    public void PostInject()
    {
        var sources = actor.World.Layers.Mask(MissionLayers.Sources);
        vehicleSearch = context.InjectDependenciesTo(new VehicleSearch(sources));
        doorSearch = context.InjectDependenciesTo(new VehicleSearch(sources));
        refreshButton = new(() => ShowButton(ChooseButton()), CheckVehicleInterval);
        refreshRoom = new(() => ShowButton(CanChange() ? ChangeSign : InteractButtonType.None), CheckRoomInterval);
    }

    private InteractButtonType ChangeSign => Form switch
    {
        TransformerArchetypeInfo => InteractButtonType.TransformerToCar,
        _ => actor.Traits.HasHandsFree ? InteractButtonType.TransformToMonster : InteractButtonType.TransformToHuman,
    };

    /// <summary>Called once a physics step.</summary>
    public void Process()
    {
        if (!actor.Traits.HasHandsFree) refreshRoom.ProceedOnFixedUpdate();
        // The sign goes and comes back with the gun, not up to half a second later, and points at the vehicle that the key would open.
        else if (wasAiming != actor.Weapon.IsAiming || vehicleSearch.IsOutdated(actor.Body.GetTransform())) refreshButton.CallTick(resetTimer: true);
        else refreshButton.ProceedOnFixedUpdate();
        wasAiming = actor.Weapon.IsAiming;
        if (playerManager.GetPlayerVelocity().Length() > RestSpeed) movedAt = actor.Clock.Now;
        if (actor.Clock.Now - pressedInVain < PressMemory && actor.IsOnGround()
            && (stoodAt is not { } place || Vector3.Distance(actor.Body.GetTransform().Position, place) > LeastRun)
            && FindVehicle() is var vehicle && vehicle != RuntimeIDUtils.UndefinedID) SelectVehicle(vehicle, isForceTeleport: false);
        if (wishedToChangeAt is { } time && Form is ChangingArchetypeInfo && !actor.IsStopped() && (!IsBusy || actor.Clock.Now - time > WishMemory)) EndWish();
    }

    public void Stop()
    {
        (pressedInVain, wishedToChangeAt) = (double.NegativeInfinity, null);
        ShowButton(InteractButtonType.None);
        vehicleSearch.Forget();
    }

    /// <summary>Also takes a press that comes while he kneels after a landing.</summary>
    public void Interact()
    {
        if (actor.IsStopped() || !actor.Traits.HasHandsFree)
        {
            AskToChange();
            return;
        }
        if (!actor.IsOnGround())
        {
            (pressedInVain, stoodAt) = (actor.Clock.Now, null);
            if (Form is MutantArchetypeInfo) AskToChange();
            return;
        }
        // The one at which the sign points, though another may have come between since.
        int vehicle = FindVehicle(keepsLast: true);
        if (getOutActor.HasJustLeft(vehicle)) return;
        if (vehicle != RuntimeIDUtils.UndefinedID) SelectVehicle(vehicle, isForceTeleport: false);
        else if (Form is MutantArchetypeInfo) AskToChange();
        else if (vehicleSearch.HasDrivenOff) return;
        else if (CanSkate) actor.HandOver(skateBoardPlayerActor);
        else
        {
            (pressedInVain, stoodAt) = (actor.Clock.Now, actor.Body.GetTransform().Position);
            if (actor.World.Scenes.FindComponent<ParkedPlanes>()?.IsAt(actor.Body.GetTransform().Position) == true)
                notification.CreateNotification(SituationType.LockedPlane, "PlayerLockedPlaneKey", [], RefusalSeconds);
        }
    }

    /// <summary>Becomes the vehicle, the monster or the man that goes with his form, if there is room.</summary>
    public void ChangeShape()
    {
        if (actor.IsStopped() || !CanChange()) return;
        var step = Form is TransformerArchetypeInfo robot ? FindRoom(databaseManager.GetInfo(robot.VehicleName)) ?? Vector3.Zero : Vector3.Zero;
        var (velocity, angularVelocity) = (actor.Rigidbody.Velocity, actor.Rigidbody.AngularVelocity);
        if (actor.TryStop()) transitionActor.Play(closes: actor.Traits.HasHandsFree, velocity, angularVelocity, step);
    }

    /// <summary>Changes his shape, at once or as soon as his hands and feet are free.</summary>
    private void AskToChange()
    {
        wishedToChangeAt = actor.Clock.Now;
        if (!actor.IsStopped() && !IsBusy) EndWish();
    }

    /// <summary>Changes his shape, or says why he can't.</summary>
    private void EndWish()
    {
        bool mayComePast = Form is TransformerArchetypeInfo && !actor.Weapon.IsAiming && actor.Clock.Now - wishedToChangeAt < RoomMemory
            && actor.Rigidbody.Velocity.Flat().Length() > RunsPast;
        if (mayComePast && !CanChange()) return;
        wishedToChangeAt = null;
        if (LacksWater) notification.CreateNotification(SituationType.Stranded, "PlayerStrandedKey", [], RefusalSeconds);
        else if (CanChange()) ChangeShape();
        else
        {
            string reason = actor.Weapon.IsAiming || (actor.IsOnGround() && actor.IsFighting) ? "PlayerHandsFullKey"
                : Form is MutantArchetypeInfo ? "PlayerGroundlessKey" : "PlayerCrampedKey";
            notification.CreateNotification(SituationType.Wedged, reason, [], RefusalSeconds);
        }
    }

    /// <summary>Handles a collision of a robot with others: it wakes sleeping robots, and the police report it.</summary>
    public void Bump(int otherID)
    {
        if (otherID == RuntimeIDUtils.UndefinedID) return;
        if (transformerManager.IsTransformer(otherID)) transformerManager.MakeSmart(otherID);
        if (actor.Clock.Now - lastCollisionTime <= CollisionCooldown) return;
        if (!Array.Exists(vehicleManagers, manager => manager.IsContainsParentId(otherID)) || !policeManager.IsIDCop(otherID)) return;
        lastCollisionTime = actor.Clock.Now;
        policeManager.PlayerCreateCriminal(Criminal.KnockCarOnCar, otherID, playerManager.GetPlayerPosition());
    }

    /// <param name="isForceTeleport">He sits in a car at once, without the walk to its door.</param>
    public void SelectVehicle(int id, bool isForceTeleport)
    {
        if (transformerManager.IsTransformer(id)) transformerManager.MakeSmart(id);
        else if (actor.Traits.HasHandsFree && actor.TryStop()) goToCarPlayerActor.Play(id, isForceTeleport);
    }

    /// <summary>Finds the vehicle that he can get into. One that only passes does not come between a man and his other form.</summary>
    private int FindVehicle(bool keepsLast = false)
    {
        int vehicle = vehicleSearch.Find(actor.Body.GetTransform(), VehicleCheckRadius, keepsLast);
        return Form is MutantArchetypeInfo && vehicleSearch.Found is { } found && VehicleSearch.IsPassing(found)
            ? RuntimeIDUtils.UndefinedID : vehicle;
    }

    private bool CanChange() => Form switch
    {
        _ when actor.Weapon.IsAiming || LacksWater => false,
        TransformerArchetypeInfo robot => gameConditionManager.IsTutorialActive() || FindRoom(databaseManager.GetInfo(robot.VehicleName)) != null,
        MutantArchetypeInfo => actor.IsOnGround() && !actor.IsFighting,
        _ => false,
    };

    /// <summary>
    /// Finds room for a vehicle: no wall or other vehicle nearer than 0.6 of its size on any side. He steps away from a wall beside him, and as a ball
    /// from any. A submarine needs room above the slopes of the sea bed.
    /// </summary>
    /// <returns>The way to there; null where there is none.</returns>
    private Vector3? FindRoom(VehicleInfo vehicle)
    {
        const float share = 0.6f, knee = 1, chest = 2.5f, kerb = 0.4f, margin = 0.05f;
        var (body, size) = (actor.Body.GetTransform(), vehicle.VehicleDimensions * share);
        float height = vehicle.Kind.IsAtHomeUnderWater ? chest : knee;
        var layers = MissionLayers.Fixed(actor.World.Layers) | actor.World.Layers.Mask(MissionLayers.Vehicle);
        var from = body.Position + Vector3.UnitY * height;
        if (HasRoom(from)) return Vector3.Zero;
        var step = body.Right * FromWalls(body.Right, size.X);
        if (vehicle.Prototype == VehiclePrototype.Ball) step += body.Forward * FromWalls(body.Forward, size.Z);
        float metres = step.Length();
        return metres is > 0 and <= MostStepAside && IsFree(from, step / metres, metres) && !IsFree(from + step, -Vector3.UnitY, height + kerb)
            && HasRoom(from + step) ? step : null;

        bool HasRoom(Vector3 place) => IsFree(place, body.Forward, size.Z) && IsFree(place, -body.Forward, size.Z)
            && IsFree(place, body.Right, size.X) && IsFree(place, -body.Right, size.X);

        bool IsFree(Vector3 place, Vector3 way, float length) => !Feel(place, way, length).Found;

        Hit Feel(Vector3 place, Vector3 way, float length) => actor.World.Physics.Ray(place, way, length, new(layers, Except: body.Object));

        // Between two walls it cancels out.
        float FromWalls(Vector3 way, float length) => Lack(-way, length) - Lack(way, length);

        float Lack(Vector3 way, float length) => Feel(from, way, length) is { Found: true } wall ? length - wall.Distance + margin : 0;
    }

    /// <summary>
    /// Whether the hint of a vehicle would only be in the way of a fight, or over what he aims at. Its key works all the same; fingers need the button.
    /// </summary>
    private bool IsOutOfPlace()
        => actor.World.Input.LastDevice != Device.Touch
            && (actor.Weapon.IsInGunfight || IAttackers.HasAttacker(attackers, playerManager.GetPlayerID(), actor.Body.GetTransform().Position, AtBlows)
                || (noticeKey.IsInFight && doorSearch.Find(actor.Body.GetTransform(), AtDoor) == RuntimeIDUtils.UndefinedID));

    /// <summary>
    /// Whether the sign of the board helps: on level ground, once he stands there and looks round. Nearly everywhere else it would only lie beside the
    /// crosshair. Its key works all the same; fingers need the button.
    /// </summary>
    private bool IsPlaceForBoard()
        => actor.World.Input.LastDevice == Device.Touch
            || (actor.Clock.Now > movedAt + RestSeconds && !noticeKey.IsInFight && Vectors.Angle(actor.Movement.Normal, Vector3.UnitY) <= LevelAngle);

    private InteractButtonType ChooseButton()
    {
        // In the order in which the key tries them, so that the sign never promises something else.
        if (!actor.IsOnGround()) return InteractButtonType.None;
        if (FindVehicle() != RuntimeIDUtils.UndefinedID) return InteractButtonType.Car;
        if (actor.Weapon.IsAiming) return InteractButtonType.None;
        if (Form is MutantArchetypeInfo) return actor.IsFighting ? InteractButtonType.None : ChangeSign;
        return CanSkate && Vectors.Angle(actor.Movement.Normal, Vector3.UnitY) <= RotationLimitAngle ? InteractButtonType.SkateBoard : InteractButtonType.None;
    }

    private void ShowButton(InteractButtonType type)
    {
        VehicleAtHand = type == InteractButtonType.Car ? vehicleSearch.FoundId : RuntimeIDUtils.UndefinedID;
        if (type != InteractButtonType.None) interactUIController.ChangeInteractButtonType(type);
        Tip = type switch
        {
            InteractButtonType.TransformerToCar => TipType.Robot,
            InteractButtonType.TransformToMonster => TipType.Mutant,
            _ => LacksWater ? TipType.Swimmer : null,
        };
        bool isVehicle = type == InteractButtonType.Car;
        interactUIController.PointInteractButtonAt(activityOfferPanel.Rival = isVehicle ? vehicleSearch.Found : null,
            isVehicle ? HintOf(vehicleSearch.FoundInfo, vehicleSearch.IsFoundDriven) : null);
        interactUIController.ToggleInteractButton(type switch
        {
            InteractButtonType.None => false,
            InteractButtonType.Car => !IsOutOfPlace(),
            InteractButtonType.SkateBoard => IsPlaceForBoard(),
            _ => true,
        });
    }

    /// <summary>The hint of a vehicle that is none of the many empty cars of the streets.</summary>
    private static InteractSprite? HintOf(VehicleInfo? vehicle, bool isDriven) => vehicle?.Kind switch
    {
        { IsRidden: true } => new(InteractButtonType.Car, "motorbike", "Get on"),
        { IsCarLike: false } => new(InteractButtonType.Car, "car", vehicle.TitleKey),
        { } when isDriven => new(InteractButtonType.Car, "car", "Drag driver out"),
        _ => null,
    };
}
