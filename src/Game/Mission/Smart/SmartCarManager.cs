using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Smart.Behaviour;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Smart;

/// <summary>
/// Owns the cars with behaviour graphs: those that were disturbed in traffic, the police in a chase and the cars of quests. One that has lost its
/// people, or is too far from the hero, returns to the traffic.
/// </summary>
[Singleton]
public sealed class SmartCarManager : VehicleHolder<SmartCar>, ISmartCarManager, IPolicemanHolder, INPCHolder, IPostResolved
{
    /// <summary>Most cars that are taken from the traffic: each costs as much as the hero's own.</summary>
    private const int MostFromTraffic = 8;

    private const float ExplosionForceMultiplier = 4;

    private const float RemoveOldCarIntervalSeconds = 0.1f, PoliceCarLifeTimeInDeactivatedSector = 5;

    /// <summary>Distance round the hero in which cars are kept, in metres, however late the sectors follow him.</summary>
    private const float KeptWithin = 130;

    /// <summary>
    /// Seconds of standing after which one that was taken from the traffic is given up where nobody sees it, and the least distance from the hero in metres.
    /// </summary>
    private const float HopelessSeconds = 6, HopelessBeyond = 30;

    private readonly Dictionary<int, double> policeCarLifeTime = [];
    private readonly SlowUpdateProc removeOldCarProc;

    [Inject] private BehaviourLibrary<CarBehaviourController> behaviours = null!;
    [Inject] private ITrafficManager trafficManager = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private Marksmanship marksmanship = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private IVehicleEffectManager vehicleEffectManager = null!;
    [Inject] private IGameConditionHolder gameConditionHolder = null!;

    public SmartCarManager() => removeOldCarProc = new(RemoveOldCar, RemoveOldCarIntervalSeconds);

    PoliceBranch IPolicemanHolder.Branch => PoliceBranch.SmartCars;

    protected override bool IsBlastACrime => true;

    public void PostResolved() => gameConditionHolder.AddCondition(this);

    /// <summary>The people in the cars, who took somebody's place in the streets. The crews of tanks did not.</summary>
    public int GetNpcCount()
    {
        int count = 0;
        foreach (var car in Held)
            if (car.Info.Prototype != VehiclePrototype.Tank)
                foreach (var _ in car.Status.NPCs) count++;
        return count;
    }

    public int GetGuardNpcCount() => 0;

    public bool CanTake(VehicleStatus status) => status is CarStatus { IsAlive: true, Info: CarInfo info } && Depot.CanMake(info)
        && status.HasDriver && (Held.Length < MostFromTraffic || info.Kindred == Kindred.Police || IsOfQuest(status.VehicleID));

    public int SpawnSmartCar(Key<VehicleInfo> carName, Key<NPCInfo>[] npcNames, Vector3 position, Quaternion rotation, float speedLimit = -1)
    {
        var info = Depot.Database.GetInfo(carName);
        if (info is not CarInfo || !Depot.CanMake(info)) return RuntimeIDUtils.UndefinedID;
        var status = Depot.CreateManned(info, position, rotation, npcNames);
        status.OverrideSpeedLimit = speedLimit;
        AddVehicleControl(status);
        return status.VehicleID;
    }

    public override void AddVehicleControl(VehicleStatus vehStatus)
    {
        var (status, info) = ((CarStatus)vehStatus, ((CarStatus)vehStatus).CarInfo);
        var car = new SmartCar(Depot, status);
        if (MountedGun.ArmMain(info, Depot.Database) is { } gun) car.WeaponController = new(car, Depot, gun, Player, npcShootManager, marksmanship);
        Add(car);
        vehicleEffectManager.AddEffectCreator((CarPresenter)car.Presenter, EffectPriority.NPC);
        bool isCarried = status.AerostatController != null || (status.IsTelekinesisActive && !info.InvulnerableNPC);
        bool isManned = status.HasDriver || status.NPCs.IsExist(SitPosition.Driver);
        SetCarBehaviour(car.ID, isCarried ? CarBehaviourType.Aerostat : isManned ? info.PreferredBehaviourType : CarBehaviourType.None);
    }

    public void LimitSpeed(int id, float metresASecond) => Find(id)?.Autopilot.OwnLimit = metresASecond;

    public void SetNerve(int id, float nerve) => Find(id)?.Autopilot.Nerve = nerve;

    public void SetCarBehaviour(int id, CarBehaviourType behaviourType)
        => Find(id)?.BehaviourController.SetBehaviourGraph(behaviourType, behaviours.Of(behaviourType));

    public bool MakePolicemanActive(int id) => false;

    public int CountPoliceCars(Vector3 place, float distance, int except = RuntimeIDUtils.UndefinedID, bool onlyOnCall = false)
    {
        int count = 0;
        foreach (var car in Held)
        {
            if (car.ID == except || car.Info.Kindred != Kindred.Police || (onlyOnCall && !car.IsOnCall)) continue;
            if (Vector3.Distance(car.Transform.Position, place) < distance) count++;
        }
        return count;
    }

    /// <summary>Hangs a car on a balloon. Its driver can do nothing about that but wait, or jump.</summary>
    public override void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        base.AttachAerostat(targetID, worldAttachPoint);
        if (Find(targetID) is { Status.AerostatController: not null }) SetCarBehaviour(targetID, CarBehaviourType.Aerostat);
    }

    public override bool Grab(int id, Vector3 velocity)
    {
        if (!base.Grab(id, velocity)) return false;
        if (Find(id) is { Info.InvulnerableNPC: false }) SetCarBehaviour(id, CarBehaviourType.Aerostat);
        return true;
    }

    protected override void Blow(SmartCar vehicle, Vector3 direction, float force, ForceMode mode)
        => Toss(vehicle, direction, force, mode, ExplosionForceMultiplier);

    /// <summary>
    /// Advances a car by one physics step. Where the ground has gone with the hero's distance, a car of a quest follows its way in its sleep.
    /// </summary>
    protected override void Step(SmartCar vehicle)
    {
        if (IsGroundComing(vehicle.Transform.Position))
        {
            if (Vector3.Distance(vehicle.Transform.Position, Player.GetPlayerPosition()) > KeptWithin) vehicle.Autopilot.DriveUnseen();
            vehicle.Body.Sleep();
            vehicle.WaitsForGround = true;
            return;
        }
        if (vehicle.WaitsForGround) vehicle.Body.Wake();
        vehicle.WaitsForGround = false;
        vehicle.BehaviourController.ProcessUpdate();
        if (Find(vehicle.ID) == vehicle) vehicle.Step(waterManager, qualityManager.UseLowWheelUpdateEnabled());
    }

    protected override void OnFrame() => removeOldCarProc.ProceedOnFixedUpdate();

    protected override void Destroy(SmartCar vehicle, bool isPlayerKill)
    {
        base.Destroy(vehicle, isPlayerKill);
        if (isPlayerKill) factManager.SendEvent(new VehicleDestroyedContainer(vehicle.Info.Kindred == Kindred.Police));
    }

    protected override VehicleStatus Remove(SmartCar vehicle)
    {
        vehicle.BehaviourController.DeInit();
        policeCarLifeTime.Remove(vehicle.ID);
        vehicleEffectManager.RemoveEffectCreator((CarPresenter)vehicle.Presenter);
        return base.Remove(vehicle);
    }

    /// <summary>Gives one car a cycle back to the traffic.</summary>
    private void RemoveOldCar()
    {
        foreach (var car in Held)
        {
            bool isNear = sectorManager.IsInActiveSector(car.Transform.Position)
                || Vector3.Distance(car.Transform.Position, Player.GetPlayerPosition()) < KeptWithin;
            bool isAtHome = isNear && HasCrew(car);
            if (isAtHome) policeCarLifeTime.Remove(car.ID);
            if (IsHopeless(car) && MayVanish(car, isLeftBehind: true))
            {
                ForcedRemoveObjectByID(car.ID);
                return;
            }
            if (!MayVanish(car, !isAtHome && !IsPoliceOnTheWay(car))) continue;
            trafficManager.TakeBack(Remove(car));
            Quest.VehicleRemoveFromInactiveSector(car.ID);
            return;
        }
    }

    /// <summary>Whether an ordinary car stands for good where the player has not seen it: others would queue behind it.</summary>
    private bool IsHopeless(SmartCar car) => car.Autopilot.TotalStuckTime > HopelessSeconds
        && car.BehaviourController.CurrentBehaviourType is CarBehaviourType.CowardCar or CarBehaviourType.ReturnToTraffic
        && Vector3.Distance(car.Transform.Position, Player.GetPlayerPosition()) > HopelessBeyond
        && !cameraManager.WouldMiss(car.Info, car.Transform.Position, car.Transform.Rotation);

    private static bool HasCrew(SmartCar car)
        => car.Status.NPCs.IsExist(SitPosition.FirstPassenger) || car.Status.HasDriver;

    /// <summary>Whether police are on their way. Some who have just left the hero's part of the city may come back.</summary>
    private bool IsPoliceOnTheWay(SmartCar car)
    {
        if (!HasPolice(car, onlyAlive: false)) return false;
        if (!policeCarLifeTime.TryGetValue(car.ID, out double until))
            policeCarLifeTime.Add(car.ID, until = Clock.Now + PoliceCarLifeTimeInDeactivatedSector);
        return Clock.Now < until;
    }
}
