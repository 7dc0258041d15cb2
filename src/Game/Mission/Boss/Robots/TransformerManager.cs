/*
 * Moves robots between the managers of people and of vehicles, and holds them itself in between.
 * Requests wait in two sets until OnStep, which takes the robot from his holder, lets a
 * TransformationPresenter play the change, and hands him to the other side once it has arrived.
 * The id and the health travel along by hand, since the status on either side is a new object. An
 * id counts as a transformer only while it is in allTransformers.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Boss;

/// <summary>
/// Tracks the city's robots in all their shapes. It owns one only while he transforms; before and after that the holder of people or of vehicles
/// does. He keeps his id and his health.
/// </summary>
[Singleton]
internal sealed class TransformerManager : Component, ITransformerManager, IPolicemanHolder, IFactReceiver<DeadNPCContainer>, IFactReceiver<TrafficManagerContainer>
{
    private const string ChangeSound = "Transformation/Transformer";

    /// <summary>The room that a robot needs to stand up, above what his car takes already.</summary>
    private const float RobotHeight = 3.3f, RobotRadius = 0.8f, CarHeight = 1.8f;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IRuntimeGeneratorID runtimeGeneratorID = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private VehicleDepot depot = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private ISoundManager soundManager = null!;

    private readonly Dictionary<int, TransformerInfo> allTransformers = [];
    /// <summary>
    /// Requests for the next step. As sets they swallow repeated calls for the same id.
    /// </summary>
    private readonly HashSet<int> toRobot = [], toVehicle = [];
    /// <summary>
    /// Those between two shapes. Their health is kept here, because the old status is given up when
    /// the change starts and the new one is made when it ends.
    /// </summary>
    private readonly Dictionary<int, (TransformationPresenter Presenter, float Health)> changing = [];
    private readonly List<int> finished = [];

    private IReadOnlyList<TransformerInfo> Kinds => field ??= databaseManager.GetAllInfoByType<TransformerInfo>();

    PoliceBranch IPolicemanHolder.Branch => PoliceBranch.Transformers;

    public bool IsTransformer(int id) => allTransformers.ContainsKey(id);

    public void BeginTransformationToRobot(int id) => toRobot.Add(id);

    public void BeginTransformationToVehicle(int id) => toVehicle.Add(id);

    public bool CanTransformationToRobot(int id)
    {
        // False for one who is no transformer or whom no vehicle manager holds, such as one
        // already on foot.
        if (!IsTransformer(id) || HolderOf(id) is not { } holder || !holder.GetVehiclePositionAndRotation(id, out var place, out _)) return false;
        var above = Probe.Capsule(place + Vector3.UnitY * (CarHeight + RobotRadius), place + Vector3.UnitY * (RobotHeight - RobotRadius), RobotRadius);
        return !World.Physics.Touches(above, new(MissionLayers.Ground(World.Layers), Except: depot.Find(id)?.Transform.Object));
    }

    public bool CanTransformationToVehicle(int id)
    {
        if (!allTransformers.TryGetValue(id, out var info) || questDataAdapter.IsIDQuestNPC(id) || npcManager.GetTargetTransform(id) is not { } robot)
            return false;
        // The box starts half a metre above his feet and ends 0.3 above the height of the car. For
        // a car 1.6 high, half.Y is 0.8: the centre lies at 1.2 and the box reaches 0.7 both ways,
        // from 0.5 to 1.9.
        var half = databaseManager.GetInfo(info.VehicleName).VehicleDimensions / 2;
        // Kerbs are no hindrance, and he himself is no wall.
        var body = Probe.Box(robot.Position + Vector3.UnitY * (half.Y + 0.4f), half with { Y = half.Y - 0.1f } * 2, Rotations.Look(robot.Forward.Flat()));
        return !World.Physics.Touches(body, new(MissionLayers.Ground(World.Layers), Except: robot.Object.Root));
    }

    public int SpawnTransformRobot(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot, NPCBehaviourType? behaviour = null)
    {
        var info = databaseManager.GetInfo(transformerName);
        // The id has to exist first, since AddRobot gives it to the new status instead of letting
        // the NPC manager choose one.
        int id = Register(info);
        AddRobot(id, info, info.MaxHealth, pos, rot, behaviour);
        return id;
    }

    public int SpawnTransformVehicle(Key<TransformerInfo> transformerName, Vector3 pos, Quaternion rot)
    {
        var info = databaseManager.GetInfo(transformerName);
        int id = Register(info);
        smartCarManager.AddVehicleControl(NewVehicle(id, info, info.MaxHealth, pos, rot));
        return id;
    }

    public TransformerVehicleStatus? MakeVehicle(VehicleInfo vehicle, Vector3 pos, Quaternion rot)
    {
        // Finds the robot by the name of his vehicle; if several share one, the first record wins.
        // He is registered at once, though the caller still has to give the status to a manager.
        if (Kinds.FirstOrDefault(kind => kind.VehicleName.Name == vehicle.GetName()) is not { } info) return null;
        return NewVehicle(Register(info), info, info.MaxHealth, pos, rot);
    }

    /// <summary>
    /// A smart car on its way back to traffic gets its preferred behaviour again. One held by
    /// another manager moves to the smart cars with the same status, and so keeps his id and
    /// health. Other smart cars, and robots whom no vehicle manager holds, stay as they are.
    /// </summary>
    public void MakeSmart(int id)
    {
        if (!IsTransformer(id)) return;
        // He was about to drive on.
        if (depot.Find(id) is SmartCar { BehaviourController.CurrentBehaviourType: CarBehaviourType.ReturnToTraffic } car)
            smartCarManager.SetCarBehaviour(id, car.Info.PreferredBehaviourType);
        else if (HolderOf(id) is { } holder and not ISmartCarManager && holder.RemoveVehicleControl(id) is { } status)
            smartCarManager.AddVehicleControl(status);
    }

    public Transform? GetTargetTransform(int id) => changing.TryGetValue(id, out var change) ? change.Presenter.Transform : npcManager.GetTargetTransform(id);

    public bool TryGetPosition(int id, out Vector3 position)
    {
        // A position of zero counts as not found, and only then are the vehicle managers asked.
        position = GetTargetTransform(id)?.Position ?? default;
        return position != default || HolderOf(id)?.GetVehiclePositionAndRotation(id, out position, out _) == true;
    }

    /// <summary>
    /// Looks first among those who change, then among the vehicles, and leaves the rest to the NPC
    /// manager.
    /// </summary>
    public float GetHealthShare(int id) => changing.TryGetValue(id, out var change) ? change.Health / allTransformers[id].MaxHealth
        : depot.Find(id) is { Status: var vehicle } ? vehicle.CurrentHealth / vehicle.MaxHealth : npcManager.GetHealthShare(id);

    public void ForcedRemoveObjectById(int id)
    {
        // Leaving the register first makes a second call harmless. It also voids a request still
        // waiting for this id, since both starts check IsTransformer.
        if (!allTransformers.Remove(id)) return;
        if (changing.Remove(id, out var change)) Release(change.Presenter);
        else if (npcManager.IsContainsParentId(id)) npcManager.ForcedRemoveObjectByID(id);
        else HolderOf(id)?.ForcedRemoveObjectByID(id);
    }

    /// <summary>
    /// This hears of other dead people too; removing an id that is not registered does nothing.
    /// </summary>
    public void ReceiveEvent(DeadNPCContainer data) => allTransformers.Remove(data.OwnerID);

    public void ReceiveEvent(TrafficManagerContainer data)
    {
        if (data.IsPlayerKill) allTransformers.Remove(data.VehicleID);
    }

    /// <summary>Lists the police robots that are changing; their other holders list the rest.</summary>
    public void GetAlivePolicemenPositions(List<Policeman> positions)
    {
        // The caller's list is reused, so what it held before is lost.
        positions.Clear();
        foreach (var (id, (presenter, _)) in changing)
            if (databaseManager.GetInfo(allTransformers[id].NpcName).Fraction == FractionType.Police)
                positions.Add(new(id, presenter.Transform.Position, PolicemanType.Transformer));
    }

    public bool MakePolicemanActive(int id) => false;

    public bool IsIDPoliceman(int id) => false;

    public bool IsPlayerDetector() => false;

    protected override void OnStep()
    {
        // With both requests for one on foot, the change to a vehicle starts and the other is
        // dropped, because he is in changing by then. Requests that cannot start are not kept for
        // a later step.
        foreach (int id in toVehicle) StartToVehicle(id);
        foreach (int id in toRobot) StartToRobot(id);
        toVehicle.Clear();
        toRobot.Clear();
        // Arrivals are gathered first, so that Finish alters changing only after the loop over it
        // has ended.
        finished.Clear();
        foreach (var (id, (presenter, _)) in changing)
            if (presenter.HasArrived) finished.Add(id);
        foreach (int id in finished) Finish(id);
    }

    private int Register(TransformerInfo info)
    {
        int id = runtimeGeneratorID.GetUniqueID();
        allTransformers.Add(id, info);
        return id;
    }

    private void AddRobot(int id, TransformerInfo info, float health, Vector3 place, Quaternion rotation, NPCBehaviourType? behaviour)
    {
        // The status comes with the values of the person's record. Those of the transformer
        // replace them before the NPC manager takes over, so a wounded robot stands up wounded.
        var status = npcManager.CreateStatus(info.NpcName.Name, behaviour, id);
        (status.MaxHP, status.CurrentHP) = (info.MaxHealth, health);
        npcManager.TakeControlAboveNPC(poolManager.GetFromPool(NPCModels.Get(status), place, rotation), status);
    }

    private TransformerVehicleStatus NewVehicle(int id, TransformerInfo info, float health, Vector3 place, Quaternion rotation) => new(info)
    {
        VehicleID = id, Info = databaseManager.GetInfo(info.VehicleName), CurrentHealth = health, LastWorldPosition = place, LastWorldRotation = rotation,
    };

    /// <summary>Lets one who has folded up drive on. Only the police go on looking for the hero.</summary>
    private void DriveOff(TransformerVehicleStatus status)
    {
        // The car must be under control before its behaviour can be set by id.
        smartCarManager.AddVehicleControl(status);
        if (status.Info.PreferredBehaviourType == CarBehaviourType.Transformer)
            smartCarManager.SetCarBehaviour(status.VehicleID, CarBehaviourType.ReturnToTraffic);
    }

    private void StartToVehicle(int id)
    {
        // Removal comes last in the condition, so he is taken from his holder only if the change
        // can really begin.
        if (!IsTransformer(id) || changing.ContainsKey(id) || !npcManager.TryRemoveNPCControl(id, out var status, out var model)) return;
        // The model must lend its pose before it goes back to the pool.
        Begin(id, toVehicle: true, status.CurrentHP, model.Transform.Position, model.Transform.Rotation, model.Get<CustomNPCModelHelper>().Animator);
        poolManager.ReturnToPool(model);
    }

    private void StartToRobot(int id)
    {
        // Only the heading of the car is kept: its forward direction is flattened, so one parked
        // on a slope still stands up straight.
        if (!IsTransformer(id) || changing.ContainsKey(id) || HolderOf(id)?.RemoveVehicleControl(id) is not { } status) return;
        Begin(id, toVehicle: false, status.CurrentHealth, status.LastWorldPosition,
            Rotations.Look(Vector3.Transform(Vector3.UnitZ, status.LastWorldRotation).Flat()), pose: null);
    }

    private void Begin(int id, bool toVehicle, float health, Vector3 place, Quaternion rotation, Engine.Animation.Animator? pose)
    {
        var presenter = poolManager.GetFromPool<TransformationPresenter>(TransformationPresenter.Template(allTransformers[id].TransitionModel), place, rotation);
        presenter.Begin(id, toVehicle, pose);
        soundManager.Play(ChangeSound, presenter.Transform, 0);
        // Add throws for an id that is already changing, which is why both starts check for that.
        changing.Add(id, (presenter, health));
    }

    private void Finish(int id)
    {
        changing.Remove(id, out var change);
        // Place and rotation are read before the release, while the body is still his. A thrown
        // body may have travelled far from where the change began.
        var (info, place, rotation) = (allTransformers[id], change.Presenter.Transform.Position, change.Presenter.Transform.Rotation);
        Release(change.Presenter);
        // DeInit leaves IsToVehicle alone, so it can still be read after the release.
        if (change.Presenter.IsToVehicle) DriveOff(NewVehicle(id, info, change.Health, place, rotation));
        else AddRobot(id, info, change.Health, place, rotation, behaviour: null);
    }

    private void Release(TransformationPresenter presenter)
    {
        // The reset comes before the return, so that the next user gets a body that stands still
        // with its standing collider.
        presenter.DeInit();
        poolManager.ReturnToPool(presenter);
    }

    /// <summary>
    /// Null when he is on foot, changing or gone.
    /// </summary>
    private IVehicleManager? HolderOf(int id) => Array.Find(vehicleManagers, holder => holder.IsContainsParentId(id));
}
