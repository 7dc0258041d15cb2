using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest.Brawl;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Vehicle.Seats;

/// <summary>
/// The people in the seats of a visible vehicle. Their states belong to the vehicle's; whoever leaves it goes to the <see cref="INPCManager"/> with
/// the body that he has here.
/// </summary>
public sealed class VehicleCrew : ISubBean
{
    private const float Deadly = 100_000;

    /// <summary>Distance by which somebody who comes out second lands beyond the first, in metres.</summary>
    private const float ThrownBeyond = 0.9f;

    private readonly SeatCollection<Occupant> occupants = new();
    private readonly List<int> ids = [];
    private readonly BindoraContext context;
    private readonly VehicleContainer vehicle;

    /// <summary>Who reports the theft of the vehicle as soon as he is out of it: a constable is known as one only there.</summary>
    private int robbedID = RuntimeIDUtils.UndefinedID;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private IBrawlScoreManager brawlScoreManager = null!;

    public VehicleCrew(BindoraContext context, VehicleContainer vehicle)
    {
        (this.context, this.vehicle) = (context, vehicle);
        context.InjectDependenciesTo(this);
        foreach (var (seat, status) in vehicle.Status.NPCs)
            if ((int)seat < vehicle.Presenter.Seats.Length) Show(seat, status);
            else vehicle.Status.NPCs.Remove(seat);
    }

    public IReadOnlyList<int> Ids => ids;

    private SimpleDirectedVFXParameters Blood => field ??= new(VisualEffectType.HitBlood);

    private VehicleExitObstacleChecker Exits => field ??= new(vehicle.Presenter.World);

    /// <summary>Whether somebody is half out.</summary>
    public bool IsLeaving
    {
        get
        {
            foreach (var (_, occupant) in occupants)
                if (IsOnHisWay(occupant)) return true;
            return false;
        }
    }

    /// <summary>Whether a friend of the hero's sits beside the wheel, and rides along.</summary>
    public bool HasCompanion => occupants[SitPosition.FirstPassenger] is { } occupant && RidesAlong(occupant);

    public bool Contains(int id) => ids.Contains(id);

    public bool Has(SitPosition seat) => occupants.IsExist(seat);

    public bool IsDrivenByMan => occupants[SitPosition.Driver] is { Status.VisualConfig.IsWoman: false };

    public void Hoot() => occupants[SitPosition.Driver]?.Presenter.ApplyBeepTriggerOnAnimator();

    /// <summary>Lets somebody who sits in the way of a shot take it instead of the vehicle. False where nobody does.</summary>
    public bool TryHit(in HitParams hit)
    {
        if (hit.DamageType == DamageType.Collision || vehicle.Info.InvulnerableNPC || FindNearest(hit.HitPos) is not { } seat) return false;
        var (sit, status) = (SeatAt(seat), occupants.Get(seat).Status);
        if (!ShotUtils.CheckBodyAtPositionHit(hit.HitPos, hit.HitDir, sit.DamageCheckSitPosition, sit.DamageCheckCylinderRadius,
            sit.DamageCheckCylinderHeight, out var place)) return false;
        status.LastHit.SetHit(hit.Damage, hit.OtherId, vehicle.Presenter.Clock.Now, hit.HitPos, hit.HitDir, hit.DamageType);
        status.DamageNPC(hit.Damage, vehicle.Presenter.Clock.Now);
        if (hit.DamageType == DamageType.Bullet)
        {
            Blood.Set(place, -hit.HitDir);
            vfxManager.EmitEffect(Blood);
        }
        if (status.CurrentHP <= 0) Die(seat, hit.OtherId);
        else occupants.Get(seat).Presenter.GetAnimator().Pull(PlayerAnimationsContainer.MeleeHitHash);
        return true;
    }

    /// <summary>Tells all who sit in it of an attacker, whom they remember.</summary>
    public void NoticeAttacker(int id)
    {
        foreach (var (_, occupant) in occupants) occupant.Status.AttackedByID(id);
    }

    /// <summary>
    /// Lets somebody get out by himself, by his own door or the free one beside it. He jumps from what is fast, has fallen over or hangs in the air.
    /// False where he has to wait.
    /// </summary>
    public bool TryLeave(SitPosition seat)
    {
        const float jumpSpeed = 10, leastUpright = 0.7f;
        if (occupants[seat] is not { Status.IsDead: false } occupant || IsOnHisWay(occupant)) return true;
        var door = seat;
        if (IsBlocked(door) && IsBlocked(door = 1 - seat)) return false;
        var (side, status) = (SeatAt(door), vehicle.Status);
        bool jumps = vehicle.Body.Velocity.Length() > jumpSpeed || vehicle.Transform.Up.Y < leastUpright || status.IsTelekinesisActive
            || status.AerostatController != null;
        float ground = side.OpenPosition.LocalPosition.Y;
        side.Open(withAnimation: true);
        occupant.Presenter.ModelHelperInstance.Pose.Holds = null;
        (occupant.Status.EjectType, occupant.LeavesDoorOpen) = (jumps ? NpcEjectFromCarType.JumpOut : NpcEjectFromCarType.GoOut, true);
        if (jumps) occupant.Carrier.Play(SeatMove.JumpOut, side, SeatCarrier.In(SeatAt(seat)), SeatCarrier.Outside(side, 1.4f, 0, ground, 60));
        else occupant.Carrier.Play(SeatMove.Exit, side, SeatCarrier.In(SeatAt(seat)), (side.OpenPosition.LocalPosition, 0));
        return true;
    }

    /// <summary>Advances by one frame, after the animation.</summary>
    public void Process(float delta)
    {
        foreach (var (seat, occupant) in occupants)
        {
            var carrier = occupant.Carrier;
            carrier.Process(delta);
            if (occupant.Status.FreezeAmount != vehicle.Status.FreezeAmount)
                occupant.Presenter.SetFrozen(occupant.Status.FreezeAmount = vehicle.Status.FreezeAmount);
            if (carrier.Move == SeatMove.Pulled && carrier.Progress >= SeatMove.PulledDown) Release(seat, falls: true);
            else if (carrier.Move == SeatMove.Shut && carrier.Progress > SeatMove.DoorShuts && SeatAt(seat).IsOpen())
                SeatAt(seat).Close(withAnimation: true);
            else if (carrier.Progress < 1) continue;
            else if (carrier.Move == SeatMove.JumpOut) Release(seat, falls: true);
            else if (carrier.Move == SeatMove.Exit && SeatAt(seat).DoorJoint != null && !occupant.LeavesDoorOpen) carrier.ShutDoor(SeatAt(seat));
            else if (carrier.Move == SeatMove.Exit || carrier.Move == SeatMove.Shut) Release(seat, falls: false);
        }
    }

    /// <summary>
    /// Empties it for the hero, who pulls out whoever sits at his door. The other one gets out by himself; where his own door is blocked, he is thrown
    /// out after the first. Answers whether anybody comes out by the hero's door.
    /// </summary>
    public bool Eject(SitPosition door)
    {
        TakeOffence();
        bool isRidden = vehicle.Info.Kind.IsRidden, usesDoor = false;
        foreach (var (seat, occupant) in occupants)
        {
            if (RidesAlong(occupant)) continue;
            bool isNear = seat == (isRidden ? SitPosition.Driver : door), follows = !isNear && !isRidden && IsBlocked(seat);
            // Two on a saddle go down to either side, the rider to the hero's.
            var side = follows ? SeatAt(door) : isRidden && door != SitPosition.Driver ? SeatAt(1 - seat) : SeatAt(seat);
            float ground = side.OpenPosition.LocalPosition.Y;
            usesDoor |= isNear || follows;
            side.Open(withAnimation: true);
            occupant.Presenter.ModelHelperInstance.Pose.Holds = null;
            if (isNear || follows || occupant.Status.IsDead)
                occupant.Carrier.Play(SeatMove.Pulled, side, SeatCarrier.In(SeatAt(seat)),
                    SeatCarrier.PulledTo(side, ground, beyond: follows ? ThrownBeyond : 0));
            else occupant.Carrier.Play(SeatMove.Exit, side, SeatCarrier.In(SeatAt(seat)), (side.OpenPosition.LocalPosition, 0));
        }
        return usesDoor;
    }

    /// <summary>Empties it where there is no time or no movement for that: all lie at their doors at once.</summary>
    public void EjectAtOnce()
    {
        TakeOffence();
        foreach (var (seat, occupant) in occupants)
            if (!RidesAlong(occupant)) DropAtDoor(seat);
    }

    /// <summary>Throws all out. They fall off a two-wheeler, and fly on as it went; from anything else they fall out beside their doors.</summary>
    public void ThrowOut()
    {
        foreach (var (seat, _) in occupants)
            if (vehicle.Info.Kind.IsRidden) Release(seat, falls: true);
            else DropAtDoor(seat);
    }

    /// <summary>Kills all with a vehicle that blows up, by the hand of whoever has wrecked it.</summary>
    /// <returns>How many of them lived until then.</returns>
    public int Perish(int killerID)
    {
        if (!vehicle.Info.BlowsUp)
        {
            ThrowOut();
            return 0;
        }
        int living = 0;
        foreach (var (_, occupant) in occupants)
            if (!occupant.Status.IsDead) living++;
        int[] victims = [.. ids];
        DropAtDoors();
        foreach (int id in victims)
            universalDialer.Dial<IHitReceiverManager>(id)
                .Hit(VehicleUtils.PlainHit(id, killerID, Deadly, DamageType.Explosion, vehicle.Transform.Position, Vector3.UnitY));
        return living;
    }

    /// <summary>Puts the crew away. Those who are half out stay in the scene; the others go with the vehicle's state.</summary>
    public void PutAway()
    {
        foreach (var (seat, occupant) in occupants)
            if (!IsOnHisWay(occupant)) poolManager.ReturnToPool(Unseat(seat));
            else if (occupant.Carrier.Move == SeatMove.Shut) Release(seat, falls: false);
            else DropAtDoor(seat);
    }

    private static bool RidesAlong(Occupant occupant) => !occupant.Status.IsDead && occupant.Status.IsTeammate();

    private static bool IsOnHisWay(Occupant occupant)
        => occupant.Carrier.Move is { } move && (move == SeatMove.Exit || move == SeatMove.Shut || move == SeatMove.JumpOut || move == SeatMove.Pulled);

    private VehicleSit SeatAt(SitPosition seat) => vehicle.Presenter.Seats[(int)seat];

    private SitPosition? FindNearest(Vector3 place)
    {
        SitPosition? nearest = null;
        float least = float.MaxValue;
        foreach (var (seat, occupant) in occupants)
        {
            float distance = Vector3.DistanceSquared(SeatAt(seat).DamageCheckSitPosition.Position, place);
            if (occupant.Status.IsDead || IsOnHisWay(occupant) || distance >= least) continue;
            (nearest, least) = (seat, distance);
        }
        return nearest;
    }

    /// <summary>Kills one. He stays in his seat, or falls off and takes the others along.</summary>
    private void Die(SitPosition seat, int killerID)
    {
        var (status, presenter, _) = occupants.Get(seat);
        (status.IsDead, status.NPCDieTime) = (true, presenter.Clock.Now);
        bool isPlayerKill = killerID == playerManager.GetPlayerID();
        factManager.SendEvent(new KillPassengerContainer(status.NPCID, status.NPCInfo.GetName(), vehicle.Info.Kindred == Kindred.Police, killerID,
            status.NPCInfo.Fraction, isPlayerKill));
        if (isPlayerKill) brawlScoreManager.OnBrawlAction("Brawl/PeacefulNPC");
        presenter.ModelHelperInstance.Pose.Holds = null;
        if (vehicle.Info.DropRagdollNPCIfDie) ThrowOut();
        else if (status.NPCInfo.GetSpecialRagdoll(status.LastHit.DamageType) is { } special) Dissolve(presenter, special);
        else presenter.ApplyDieTriggerOnAnimator();
    }

    /// <summary>Replaces the body of a dead occupant by an effect, as on foot. His seat stays taken.</summary>
    private void Dissolve(TransportNPCPresenter presenter, NPCSpecialRagdoll special)
    {
        var remains = new SimpleDirectedVFXParameters(special.VisualEffect);
        remains.Set(presenter.GetBoneTransform(HumanBone.Chest).Position, Vector3.UnitY);
        vfxManager.EmitEffect(remains);
        presenter.GetModel().IsActive = false;
    }

    private void Show(SitPosition seat, NPCStatus status)
    {
        var (sit, info) = (SeatAt(seat), vehicle.Info);
        var model = poolManager.GetFromPool(NPCModels.Get(status), sit.SitPosition.Position, sit.SitPosition.Rotation);
        var presenter = poolManager.GetFromPool<TransportNPCPresenter>(TransportNPCPresenter.Template);
        presenter.Setup(context, model, status, info.HidePlayerHat);
        presenter.Object.SetParent(vehicle.Presenter.Object);
        presenter.GetAnimator().Machine = presenter.World.Animation.GetMachine(info.GetInCarNPCAnimator(status.NPCInfo.GetName()));
        presenter.GetAnimator().Set(SeatMove.StandingHash, info.Kind.IsRidden && seat == SitPosition.Driver);
        var carrier = new SeatCarrier(presenter.Transform, presenter.GetAnimator());
        var move = status.IsDead ? SeatMove.Dead : seat == SitPosition.Driver ? SeatMove.Seated : SeatMove.Passenger;
        carrier.Play(move, sit, SeatCarrier.In(sit), SeatCarrier.In(sit), over: 0);
        if (status.IsDead) presenter.SetDeadStateInstant();
        else presenter.ModelHelperInstance.Pose.Holds = sit.HumanoidIKFollowTargets;
        if (status.IsDead && status.NPCInfo.GetSpecialRagdoll(status.LastHit.DamageType) != null) model.IsActive = false;
        sit.ToggleDamageCollider(true);
        occupants.Add(seat, new(status, presenter, carrier));
        ids.Add(status.NPCID);
    }

    /// <summary>Turns the crew against the thief. Taking a vehicle from the dead is no assault.</summary>
    private void TakeOffence()
    {
        robbedID = RuntimeIDUtils.UndefinedID;
        foreach (var (_, occupant) in occupants)
        {
            if (RidesAlong(occupant)) continue;
            occupant.Status.AttackedByID(playerManager.GetPlayerID());
            if (robbedID == RuntimeIDUtils.UndefinedID && !occupant.Status.IsDead) robbedID = occupant.Status.NPCID;
        }
    }

    private void DropAtDoors()
    {
        foreach (var (seat, _) in occupants) DropAtDoor(seat);
    }

    /// <summary>Drops somebody beside his door, or else where there is room.</summary>
    private void DropAtDoor(SitPosition seat)
    {
        occupants.Get(seat).Presenter.Transform.Position = !IsBlocked(seat) ? SeatAt(seat).OpenPosition.Position
            : !IsBlocked(1 - seat) ? SeatAt(1 - seat).OpenPosition.Position : Exits.GetFreeAroundExitPoint(vehicle);
        Release(seat, falls: true);
    }

    private bool IsBlocked(SitPosition door) => Exits.CheckExit(vehicle, door) != CheckObstaclesResult.Clear;

    private void Release(SitPosition seat, bool falls)
    {
        var status = occupants.Get(seat).Status;
        vehicle.Status.NPCs.Remove(seat);
        // The frost was the vehicle's, and nothing would ever take it off him.
        (status.NPCDieTime, status.FreezeAmount) = (vehicle.Presenter.Clock.Now, 0);
        Vector3? fallVelocity = falls ? vehicle.Body.Velocity : null;
        if (pedestrianManager.KeepsOut) npcManager.TakeControlAboveBystander(Unseat(seat), status, fallVelocity);
        else npcManager.TakeControlAboveNPC(Unseat(seat), status, fallVelocity);
        if (status.NPCID != robbedID) return;
        robbedID = RuntimeIDUtils.UndefinedID;
        policeManager.PlayerCreateCriminal(Criminal.EjectNPCFromVehicle, status.NPCID, vehicle.Transform.Position);
    }

    /// <summary>Takes somebody off his seat, and gives his body, which stays where it is.</summary>
    private SceneObject Unseat(SitPosition seat)
    {
        var (status, presenter, _) = occupants.Get(seat);
        var model = presenter.GetModel();
        poolManager.ReturnToPool(presenter);
        SeatAt(seat).ToggleDamageCollider(false);
        occupants.Remove(seat);
        ids.Remove(status.NPCID);
        return model;
    }

    private sealed record Occupant(NPCStatus Status, TransportNPCPresenter Presenter, SeatCarrier Carrier)
    {
        /// <summary>Whether the door stays open: whoever is in a hurry does not look back.</summary>
        public bool LeavesDoorOpen { get; set; }
    }
}
