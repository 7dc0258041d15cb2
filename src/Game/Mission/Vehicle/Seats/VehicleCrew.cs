using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.NPC.Presenters;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Vehicle.Seats;

/// <summary>
/// The people in the seats of a vehicle that is shown. Their states belong to the vehicle's; whoever leaves it goes to the
/// <see cref="INPCManager"/> with the body that he has here.
/// </summary>
public sealed class VehicleCrew : ISubBean
{
    private const float Deadly = 100_000;

    private readonly SeatCollection<Occupant> occupants = new();
    private readonly List<int> ids = [];
    private readonly BindoraContext context;
    private readonly VehicleContainer vehicle;

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    private bool isLeaving;

    public VehicleCrew(BindoraContext context, VehicleContainer vehicle)
    {
        (this.context, this.vehicle) = (context, vehicle);
        context.InjectDependenciesTo(this);
        foreach (var (seat, status) in vehicle.Status.NPCs)
            if ((int)seat < vehicle.Presenter.Seats.Length) Show(seat, status);
            else vehicle.Status.NPCs.Remove(seat);
    }

    public IReadOnlyList<int> Ids => ids;

    public bool Contains(int id) => ids.Contains(id);

    public bool Has(SitPosition seat) => occupants.IsExist(seat);

    public void Hoot() => occupants[SitPosition.Driver]?.Presenter.ApplyBeepTriggerOnAnimator();

    /// <summary>Once a frame, after the animation.</summary>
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
            else if (carrier.Move == SeatMove.Exit && SeatAt(seat).DoorJoint != null) carrier.ShutDoor(SeatAt(seat));
            else if (carrier.Move == SeatMove.Exit || carrier.Move == SeatMove.Shut) Release(seat, falls: false);
        }
    }

    /// <summary>The hero pulls out whoever sits at his door, and the other one gets out by himself.</summary>
    public void Eject(SitPosition door)
    {
        ReportTheft();
        isLeaving = true;
        foreach (var (seat, occupant) in occupants)
        {
            // Two on a saddle go down to either side, the rider to the hero's.
            var side = vehicle.Info.Kind.IsRidden && door != SitPosition.Driver ? SeatAt(1 - seat) : SeatAt(seat);
            bool isPulled = occupant.Status.IsDead || seat == (vehicle.Info.Kind.IsRidden ? SitPosition.Driver : door);
            float ground = side.OpenPosition.LocalPosition.Y;
            side.Open(withAnimation: true);
            occupant.Presenter.ModelHelperInstance.Pose.Holds = null;
            var outside = isPulled ? SeatCarrier.PulledTo(side, ground) : (side.OpenPosition.LocalPosition, 0);
            occupant.Carrier.Play(isPulled ? SeatMove.Pulled : SeatMove.Exit, side, SeatCarrier.In(SeatAt(seat)), outside);
        }
    }

    /// <summary>The same where there is no time or no movement for that: all lie at their doors at once.</summary>
    public void EjectAtOnce()
    {
        ReportTheft();
        DropAtDoors();
    }

    /// <summary>They fall off a two-wheeler, and fly on as it went.</summary>
    public void ThrowOff()
    {
        foreach (var (seat, _) in occupants) Release(seat, falls: true);
    }

    /// <summary>They die with the vehicle, by the hand of whoever has wrecked it.</summary>
    public void Perish(int killerID)
    {
        int[] victims = [.. ids];
        DropAtDoors();
        foreach (int id in victims)
            universalDialer.Dial<IHitReceiverManager>(id)
                .Hit(VehicleUtils.PlainHit(id, killerID, Deadly, DamageType.Explosion, vehicle.Transform.Position, Vector3.UnitY));
    }

    /// <summary>Those who are half out stay in the scene; the others go with the vehicle's state.</summary>
    public void PutAway()
    {
        foreach (var (seat, occupant) in occupants)
            if (!isLeaving) poolManager.ReturnToPool(Unseat(seat));
            else if (occupant.Carrier.Move == SeatMove.Shut) Release(seat, falls: false);
            else DropAtDoor(seat);
    }

    private VehicleSit SeatAt(SitPosition seat) => vehicle.Presenter.Seats[(int)seat];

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
        sit.ToggleDamageCollider(true);
        occupants.Add(seat, new(status, presenter, carrier));
        ids.Add(status.NPCID);
    }

    /// <summary>Taking a vehicle from the dead is no assault.</summary>
    private void ReportTheft()
    {
        bool isReported = false;
        foreach (var (_, occupant) in occupants)
        {
            occupant.Status.AttackedByID(playerManager.GetPlayerID());
            if (isReported || occupant.Status.IsDead) continue;
            policeManager.PlayerCreateCriminal(Criminal.EjectNPCFromVehicle, occupant.Status.NPCID, vehicle.Transform.Position);
            isReported = true;
        }
    }

    private void DropAtDoors()
    {
        foreach (var (seat, _) in occupants) DropAtDoor(seat);
    }

    private void DropAtDoor(SitPosition seat)
    {
        occupants.Get(seat).Presenter.Transform.Position = SeatAt(seat).OpenPosition.Position;
        Release(seat, falls: true);
    }

    private void Release(SitPosition seat, bool falls)
    {
        var status = occupants.Get(seat).Status;
        vehicle.Status.NPCs.Remove(seat);
        // The frost was the vehicle's, and nothing would ever take it off him.
        (status.NPCDieTime, status.FreezeAmount) = (vehicle.Presenter.Clock.Now, 0);
        npcManager.TakeControllAboveNPC(Unseat(seat), status, falls ? vehicle.Body.Velocity : null);
    }

    /// <summary>Gives his body, which stays where it is.</summary>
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

    private sealed record Occupant(NPCStatus Status, TransportNPCPresenter Presenter, SeatCarrier Carrier);
}
