/*
 * Holds a set of vehicles that can be looked up by id and walked in order, and answers for them
 * when ropes and balloons ask by id. Subclasses bring vehicles in through Add, let them go through
 * Remove and supply Step, which OnStep calls after the balloon of that vehicle has moved. An
 * unknown vehicle id gives null, false, a fallback value or no effect, not an exception.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>The base of all owners of vehicles or wrecks by id, with support for ropes and balloons.</summary>
public abstract class VehicleKeeper<T> : Component, IRopeDraggableManager, IAerostatAttacherManager, IAerostatMover, IMovingObjectHolder
    where T : VehicleContainer
{
    private readonly Dictionary<int, T> byId = [];
    /// <summary>
    /// Has the same vehicles as byId; only Add and Remove change either. Held gives out a span over
    /// this list, so nothing may be added or removed while a caller still walks it.
    /// </summary>
    private readonly List<T> held = [];

    [Inject] private VehicleDepot depot = null!;
    [Inject] private IAerostatManager aerostatManager = null!;
    [Inject] private IQuestReceiver questReceiver = null!;

    /// <summary>Its vehicles, in the order in which they came. PERF: a span, or whoever looks through them in each frame makes an enumerator.</summary>
    public ReadOnlySpan<T> Held => CollectionsMarshal.AsSpan(held);

    protected VehicleDepot Depot => depot;

    /// <summary>The running quest, which is told what happens to them.</summary>
    protected IQuestAction Quest => questReceiver.GetActionReceiver();

    public T? Find(int id) => byId.GetValueOrDefault(id);

    public bool IsContainsParentId(int id) => byId.ContainsKey(id);

    /// <summary>
    /// False for an unknown id, no crew or an empty crew; in the last case ids is an empty list,
    /// not null.
    /// </summary>
    public bool GetChildrenIds(int id, out IReadOnlyList<int>? ids) => (ids = Find(id)?.Crew?.Ids) is { Count: > 0 };

    public bool IsContainsChildId(int id)
    {
        foreach (var vehicle in held)
            if (vehicle.Crew?.Contains(id) == true) return true;
        return false;
    }

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
        => RuntimeIDUtils.GetIDsInSphereNonAlloc(held, center, radius, withIDs);

    /// <summary>
    /// An unknown id lies infinitely far away, so that it fails a comparison with any finite
    /// distance.
    /// </summary>
    public Vector3 GetInstancePosition(int id) => Find(id)?.Transform.Position ?? new(float.PositiveInfinity);

    public EntityType GetTargetType() => EntityType.Vehicle;

    public Vector3 GetPointVelocity(int idObject, Vector3 worldPos) => Find(idObject)?.Body.VelocityAt(worldPos) ?? Vector3.Zero;

    public virtual void Drag(int id, Vector3 atPosition, Vector3 velocity)
    {
        if (Find(id)?.Body is not { } body) return;
        // Wipes the old motion, so that pushes from repeated calls do not add up.
        body.Velocity = body.AngularVelocity = Vector3.Zero;
        body.PushAt(velocity, atPosition, ForceMode.VelocityChange);
    }

    public virtual void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        // Also turns away a vehicle that already has a balloon, which would otherwise lose its
        // controller to the new one.
        if (Find(targetID) is not { Status.AerostatController: null, Info.IgnoreAerostat: false } vehicle) return;
        vehicle.Status.AerostatController = AerostatController.Tie(aerostatManager, this, targetID, vehicle.Body, worldAttachPoint);
        Quest.VehicleWasAttachAerostat(targetID);
    }

    public AerostatController? FindAerostat(int id) => Find(id)?.Status.AerostatController;

    public float GetBalloonHeight() => AerostatHeights.CarHeight;

    public void BlowBalloon(int id)
    {
        if (Find(id)?.Status is not { AerostatController: { } lift } status) return;
        // Cleared before the balloon goes: a call that came back here for the same id would stop
        // at the check above.
        status.AerostatController = null;
        aerostatManager.RemoveBalloon(lift.Balloon);
        Quest.VehicleWasDetachAerostat(id);
    }

    protected void Add(T vehicle)
    {
        // Throws on a duplicate id before the list is touched, so the two collections stay in
        // step.
        byId.Add(vehicle.ID, vehicle);
        held.Add(vehicle);
    }

    protected virtual VehicleStatus Remove(T vehicle)
    {
        // Must come before the removal from byId, through which it finds the vehicle.
        BlowBalloon(vehicle.ID);
        byId.Remove(vehicle.ID);
        held.Remove(vehicle);
        return vehicle.PutAway();
    }

    /// <summary>Advances one of them by one physics step, which may be its last.</summary>
    protected abstract void Step(T vehicle);

    protected override void OnStep()
    {
        // Backwards, because Step may remove its vehicle: if index 1 of three goes, the one from
        // index 2 moves there, and it has already had its step.
        for (int i = held.Count - 1; i >= 0; i--)
        {
            held[i].Status.AerostatController?.ProceedFixedUpdate();
            Step(held[i]);
        }
    }
}
