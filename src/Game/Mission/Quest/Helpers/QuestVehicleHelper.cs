using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Mission.Traffic.Spawning;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Quest.Helpers;

public enum VehicleGroup { None = 0, Player = 1, Enemy = 2 }

/// <summary>A vehicle in a quest's file.</summary>
/// <param name="Group">Whose it is meant to be.</param>
internal sealed record QuestVehicle(Key<VehicleInfo> VehicleName, Standpoint Point, VehicleGroup Group)
{
    /// <summary>People in it, the driver first. Without any it stands there. In one for the hero his companion sits beside him.</summary>
    public Key<NPCInfo>[] NpcNames { get; init; } = [];

    public CarBehaviourType BehaviourType { get; init; } = CarBehaviourType.CowardCar;

    /// <summary>Points that it passes on its way; between them it follows the roads.</summary>
    public IReadOnlyList<Vector3> WayPoints { get; init; } = [];

    /// <summary>Metres a second; below 0 for that of the vehicle.</summary>
    public float SpeedLimit { get; init; } = -1;

    /// <summary>Share of its full health with which it comes; a wreck smokes.</summary>
    public float Health { get; init; } = 1;

    /// <summary>Metres around its point that are cleared before it comes.</summary>
    public float ClearAreaRadius { get; init; }

    /// <summary>Whether it has the paint of its model, as in films, instead of one of its record's.</summary>
    public bool OwnPaint { get; init; }

    /// <summary>Whether the hero has to follow it. Traffic keeps out from between them.</summary>
    public bool IsFollowed { get; init; }

    /// <summary>Whether it is removed when the quest ends, even if that was won; else it drives or stays as any other.</summary>
    public bool RemoveCarAfterQuest { get; init; }

    public bool FailQuestIfDestroyed { get; init; }
}

/// <summary>A vehicle spawned by a quest.</summary>
internal sealed class QuestVehicleStatus(int id, QuestVehicle order)
{
    public int Id => id;

    public QuestVehicle Order => order;

    /// <summary>Id of the quest that has brought it.</summary>
    public required string Quest { get; init; }

    /// <summary>Whole route, along the lanes.</summary>
    public IReadOnlyList<Vector3> Route { get; init; } = order.WayPoints;

    /// <summary>Ids of the people who came in it, also if they have got out since.</summary>
    public required IReadOnlyList<int> Crew { get; init; }

    /// <summary>Last known position.</summary>
    public Vector3 CurrentPosition { get; set; } = order.Point.Position;

    public Quaternion CurrentRotation { get; set; } = order.Point.Rotation;

    /// <summary>Whether it was wrecked or removed.</summary>
    public bool IsGone { get; set; }

    /// <summary>Whether the hero has driven it, so that he only has to get back into it.</summary>
    public bool WasDriven { get; set; }

    /// <summary>Whether it hangs on a balloon.</summary>
    public bool IsAttachToAerostat { get; set; }

    /// <summary>Whether the hero has it in tow, by its balloon.</summary>
    public bool IsBindOnAerostat { get; set; }

    public bool Looted { get; set; }
}

/// <summary>The vehicles of a quest, and the distance of the one that the hero follows.</summary>
internal sealed class QuestVehicleHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    /// <summary>Metres from the middle of a vehicle to somebody who has just left it.</summary>
    private const float BesidePlayer = 4;

    /// <summary>Metres around the hero in which no other car is in the way as a pursuit begins, or in a race.</summary>
    private const float FreeLanes = 90;

    /// <summary>Distances in metres: how far a vehicle comes from its point when that is taken, the steps to there, and the most that the ground rises.</summary>
    private const float FarthestAside = 12, StepAside = 1.5f, MostRise = 1.5f;

    /// <summary>Half of the width of a prop in metres, with some air.</summary>
    private const float PropRoom = 0.8f;

    /// <summary>Metres to the pavement at which he is set down.</summary>
    private const float ToPavement = 20;

    /// <summary>Half of the hero's width in metres.</summary>
    private const float Elbowroom = 0.3f;

    /// <summary>Seconds after which an engine in water is lost. One that has only splashed through a ford runs on.</summary>
    private const float DrownSeconds = 1.5f;

    /// <summary>Metres between two points within which they are one place.</summary>
    private const float SamePlace = 1;

    /// <summary>Speed in metres a second below which a vehicle stands.</summary>
    private const float Standing = 1;

    /// <summary>Metres from the middle of his vehicle to a stop line at which he waits, and the least cosine between his way and that which it closes.</summary>
    private const float ToLight = 12, SameWay = 0.5f;

    [Inject] private IQuestManager questManager = null!;
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = [];
    [Inject] private VehicleDepot depot = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;
    [Inject] private MovingTraffic traffic = null!;
    [Inject] private AutoSpawnController trafficSpawner = null!;
    [Inject] private PDOManager props = null!;
    [Inject] private Pavements pavements = null!;

    private readonly List<QuestVehicleStatus> vehicles = [];
    private readonly List<Vector3> markedVehiclePositions = [];

    /// <summary>Vehicles that the hero was lent in lost tries, and kept.</summary>
    private readonly List<QuestVehicleStatus> kept = [];

    /// <summary>The vehicle that the hero has driven last in this quest, and the seconds for which its engine has been in water.</summary>
    private (int Id, float Drowned) ride = (RuntimeIDUtils.UndefinedID, 0);

    private bool holdsTraffic;
    private bool isPassengerDead;

    /// <summary>Vehicles of the quest in the order of their arrival. A wreck stays among them until it is removed.</summary>
    public IReadOnlyList<QuestVehicleStatus> Vehicles => vehicles;

    /// <summary>Whether the hero drives, and if the quest has lent him a vehicle, one that it has.</summary>
    public bool IsAtWheel
    {
        get
        {
            bool hasLent = false;
            foreach (var vehicle in vehicles)
            {
                if (vehicle.Order.Group != VehicleGroup.Player || vehicle.IsGone) continue;
                if (playerManager.IsCarIDPlayer(vehicle.Id)) return playerManager.IsPlayerCarDrive();
                hasLent = true;
            }
            return !hasLent && playerManager.IsPlayerCarDrive();
        }
    }

    /// <summary>The vehicle that the quest has lent the hero while he is not at its wheel; null while he is, and if it has lent him none.</summary>
    public QuestVehicleStatus? Left
    {
        get
        {
            QuestVehicleStatus? left = null;
            foreach (var vehicle in vehicles)
            {
                if (vehicle.Order.Group != VehicleGroup.Player) continue;
                left = vehicle;
                if (playerManager.IsCarIDPlayer(vehicle.Id)) return playerManager.IsPlayerCarDrive() ? null : vehicle;
            }
            return left;
        }
    }

    /// <summary>Whether another vehicle stands right before the hero's, or a red light. One that only crosses his way does not hold him up.</summary>
    public bool IsHeldUp
    {
        get
        {
            var hero = playerManager.GetPlayerTransform();
            foreach (var other in depot.Shown)
            {
                if (other.IsInWayOf(hero) && other.Body.Velocity.Length() < Standing && !playerManager.IsCarIDPlayer(other.ID)) return true;
            }
            var light = World.Physics.Ray(hero.Position + Vector3.UnitY, hero.Forward, ToLight, World.Layers.Mask(MissionLayers.TrafficStop));
            return light.Found && Vector3.Dot(light.Collider!.Object.Transform.Forward, hero.Forward) > SameWay;
        }
    }

    /// <summary>Whether the quest wants the hero in a vehicle: one that it has lent him, or any if it has lent him none.</summary>
    public bool IsMeantForHero(int id)
    {
        bool hasLent = false;
        foreach (var vehicle in vehicles)
        {
            if (vehicle.Order.Group != VehicleGroup.Player || vehicle.IsGone) continue;
            if (vehicle.Id == id) return true;
            hasLent = true;
        }
        return !hasLent;
    }

    public QuestVehicleStatus SpawnQuestCarAtPosition(QuestVehicle order)
    {
        if (order.Group == VehicleGroup.Player) RemoveKept(order);
        if (order.WayPoints.Count > 0 && TrySendOff(order) is { } sent) return sent;
        var info = databaseManager.GetInfo(order.VehicleName);
        var point = order.Point with { Position = FindRoom(info, order.Point) };
        if (order.ClearAreaRadius > 0) Helpers.SpawnCleaner.Clear(point.Position, order.ClearAreaRadius);
        var status = depot.CreateManned(info, point.Position, point.Rotation, order.NpcNames,
            order.OwnPaint ? default(VehiclePalette) : null, order.Group == VehicleGroup.Player ? SitPosition.FirstPassenger : SitPosition.Driver);
        (status.OverrideSpeedLimit, status.CurrentHealth) = (order.SpeedLimit, order.Health * status.MaxHealth);
        var crew = new List<int>();
        foreach (var (_, member) in status.NPCs) crew.Add(member.NPCID);
        // Recorded first: its holder asks whether a quest needs it.
        var vehicle = new QuestVehicleStatus(status.VehicleID, order)
        {
            Quest = questDataAdapter.GetQuestInfo().QuestId, Crew = crew, Route = FindRoute(point, order),
        };
        vehicles.Add(vehicle);
        if (!smartCarManager.CanTake(status)) depot.Park(status);
        else
        {
            smartCarManager.AddVehicleControl(status);
            smartCarManager.SetCarBehaviour(vehicle.Id, order.BehaviourType);
        }
        if (depot.Find(vehicle.Id) is { } body) PutHeroBeside(body);
        return vehicle;
    }

    /// <summary>
    /// Sends off a vehicle that already waits at the point with its driver, so that none appears before the hero's eyes. Answers null where there is none; one
    /// that he has moved or robbed of its driver goes.
    /// </summary>
    private QuestVehicleStatus? TrySendOff(QuestVehicle order)
    {
        int waiting = vehicles.FindIndex(known => known.Order.WayPoints.Count == 0 && IsSame(known.Order, order));
        if (waiting < 0) return null;
        int id = vehicles[waiting].Id;
        if (depot.Find(id) is not { Status.HasDriver: true } vehicle || Vector3.Distance(vehicle.Transform.Position, order.Point.Position) > FarthestAside)
        {
            RemoveVehicleFromQuest(id, forcedRemoveObject: true);
            return null;
        }
        var route = FindRoute(new(vehicle.Transform.Position, vehicle.Transform.Rotation), order);
        vehicles[waiting] = new(id, order) { Quest = vehicles[waiting].Quest, Crew = vehicles[waiting].Crew, Route = route };
        smartCarManager.SetCarBehaviour(id, order.BehaviourType);
        return vehicles[waiting];
    }

    /// <summary>Whether two orders mean one vehicle at one place. Its height can differ a little until the ground there is solid.</summary>
    private static bool IsSame(QuestVehicle one, QuestVehicle other)
        => one.VehicleName == other.VehicleName && Vector3.Distance(one.Point.Position, other.Point.Position) < SamePlace;

    private Vector3[] FindRoute(Standpoint from, QuestVehicle order)
    {
        var drives = roadManager.GetGroundedVehicleMap().Drives;
        return [.. drives.CalculateLegs(from.Position, Vector3.Transform(Vector3.UnitZ, from.Rotation), order.WayPoints).SelectMany(leg => leg)];
    }

    /// <summary>
    /// The nearest place to a point without crates, fences or other things that stand there for good. A vehicle that comes inside one is thrown over,
    /// or bursts. Props count before they are solid, which they become only as the hero comes near.
    /// </summary>
    private Vector3 FindRoom(VehicleInfo info, Standpoint point)
    {
        var solid = World.Layers.Mask(MissionLayers.Default, MissionLayers.Furniture, MissionLayers.Thin);
        var half = info.VehicleSpawnDimensions / 2 + new Vector3(PropRoom, 0, PropRoom);
        Vector3[] standing = [.. props.All.Where(prop => !prop.IsDynamic).Select(prop => prop.GetInstancePosition())
            .Where(place => Vector3.Distance(place, point.Position) < FarthestAside + half.Length())];
        if (IsFree(point.Position)) return point.Position;
        for (float away = StepAside; away <= FarthestAside; away += StepAside)
            for (float turn = 0; turn < 360; turn += 30)
            {
                var above = point.Position + Vector3.Transform(Vector3.UnitZ, point.Rotation * Rotations.Yaw(turn)) * away + Vector3.UnitY * MostRise;
                var ground = World.Physics.Ray(above, -Vector3.UnitY, 2 * MostRise, MissionLayers.Land(World.Layers));
                if (ground.Found && IsFree(ground.Point)) return ground.Point;
            }
        return point.Position;

        bool IsFree(Vector3 place) => VehicleUtils.HasRoom(info, place, point.Rotation, solid) && !Array.Exists(standing,
            prop => Vector3.Abs(Vector3.Transform(prop - place, Quaternion.Conjugate(point.Rotation))) is var off && off.X < half.X && off.Y < half.Y && off.Z < half.Z);
    }

    /// <summary>Moves the hero aside: a vehicle that comes where he stands would lock him in, or be thrown into the air.</summary>
    private void PutHeroBeside(VehicleContainer vehicle)
    {
        var (place, size) = (vehicle.Transform.ToLocal(playerManager.GetPlayerPosition()), vehicle.Info.VehicleDimensions);
        bool isInTheWay = MathF.Abs(place.X) < size.X / 2 + Elbowroom && MathF.Abs(place.Z) < size.Z / 2 + Elbowroom && MathF.Abs(place.Y) < size.Y;
        if (!isInTheWay || playerManager.IsPlayerCarDrive()) return;
        var beside = new VehicleExitObstacleChecker(World).GetFreeAroundExitPoint(vehicle);
        playerManager.TeleportPlayer(beside, playerManager.GetPlayerTransform().Rotation, isForceTeleport: false, 0);
    }

    public QuestVehicleStatus? GetQuestVehicleStatusById(int id)
    {
        foreach (var vehicle in vehicles)
            if (vehicle.Id == id) return vehicle;
        return null;
    }

    /// <summary>Whether it has sunk so deep that it won't drive any more.</summary>
    public bool HasDrowned(int id) => depot.Find(id) is { HasDrowned: true };

    /// <summary>Whether the hero sits in a vehicle that has.</summary>
    public bool HasRideDrowned => playerManager.IsPlayerCarDrive() && HasDrowned(ride.Id);

    /// <summary>A new list, in the order in which they came.</summary>
    public List<QuestVehicleStatus> GetByGroup(VehicleGroup vehicleGroup) => vehicles.FindAll(vehicle => vehicle.Order.Group == vehicleGroup);

    /// <summary>Positions of all vehicles of that name with more than a share of their health, in percent. The list is reused.</summary>
    public List<Vector3> GetVehiclePositionsByName(string vehicleName, int percentHPCarFail)
    {
        markedVehiclePositions.Clear();
        foreach (var manager in vehicleManagers) manager.GetVehiclesPositionByName(vehicleName, markedVehiclePositions, percentHPCarFail);
        return markedVehiclePositions;
    }

    /// <param name="forcedRemoveObject">Takes it out of the world.</param>
    public bool RemoveVehicleFromQuest(int id, bool forcedRemoveObject)
    {
        if (GetQuestVehicleStatusById(id) is not { } vehicle) return false;
        if (forcedRemoveObject && playerManager.IsCarIDPlayer(id)) Helpers.PlayerHelper.GetOutPlayerFromCar();
        vehicles.Remove(vehicle);
        if (forcedRemoveObject)
        {
            universalDialer.Dial<IVehicleManager>(id).ForcedRemoveObjectByID(id);
            foreach (int member in vehicle.Crew)
                if (npcManager.IsContainsParentId(member)) npcManager.ForcedRemoveObjectByID(member);
        }
        else
        {
            // One that had to stop for the quest would stand in its lane for good.
            smartCarManager.LimitSpeed(id, -1);
            smartCarManager.SetCarBehaviour(id, CarBehaviourType.CowardCar);
        }
        return true;
    }

    /// <summary>Takes them out of the world.</summary>
    public void RemoveAllVehicles()
    {
        foreach (var vehicle in vehicles.ToArray()) RemoveVehicleFromQuest(vehicle.Id, forcedRemoveObject: true);
    }

    /// <summary>Puts the hero out if he sits in one of the quest's vehicles, which stops beside him instead of rolling on.</summary>
    /// <param name="parkedAt">Where it stands then, if he is brought elsewhere.</param>
    public void RemovePlayerFromCar(Standpoint? parkedAt = null)
    {
        if (vehicles.Find(vehicle => playerManager.IsCarIDPlayer(vehicle.Id)) is not { } own) return;
        if (depot.Find(own.Id)?.Body is { } body) (body.Velocity, body.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
        Helpers.PlayerHelper.GetOutPlayerFromCar();
        if (parkedAt is { } point && depot.Find(own.Id) is { } car) car.Transform.Place(FindRoom(car.Info, point), point.Rotation);
    }

    /// <summary>Ends his ride in one of the quest's cars at the pavement. Beside it he would stand in the traffic.</summary>
    private void SetDown()
    {
        bool isInStreet = vehicles.Exists(vehicle => playerManager.IsCarIDPlayer(vehicle.Id) && depot.Find(vehicle.Id) is { Info.Kind.IsCarLike: true });
        RemovePlayerFromCar();
        var place = playerManager.GetPlayerPosition();
        if (isInStreet && pavements.FindFooting(place) is { } footing && Vector3.Distance(footing, place) < ToPavement)
            Helpers.PlayerHelper.TeleportPlayer(new(footing, playerManager.GetPlayerTransform().Rotation), isForceTeleport: true);
    }

    public override void UpdateProcess()
    {
        if (isPassengerDead)
        {
            questManager.FailCurrentQuest(QuestLoss.FriendBeaten);
            return;
        }
        foreach (var vehicle in vehicles)
        {
            if (playerManager.IsCarIDPlayer(vehicle.Id)) vehicle.CurrentPosition = playerManager.GetPlayerPosition();
            else if (universalDialer.Dial<IVehicleManager>(vehicle.Id).GetVehiclePositionAndRotation(vehicle.Id, out var position, out var rotation))
                (vehicle.CurrentPosition, vehicle.CurrentRotation) = (position, rotation);
            else vehicle.IsGone = true;
        }
        if (IsRideLost())
        {
            questManager.FailCurrentQuest(QuestLoss.CarDrowned);
            return;
        }
        HoldTraffic(Helpers.Tasks?.NeedsFreeLanes == true);
        var followed = vehicles.FindLast(static vehicle => vehicle.Order.IsFollowed);
        traffic.Convoy = followed is { IsGone: false } quarry && depot.Find(quarry.Id) is { } leader ? new(leader, quarry.Route) : null;
        traffic.IsChasedInQuest = vehicles.Exists(static vehicle => vehicle is { IsGone: false, Order.BehaviourType: CarBehaviourType.QuestChaseCar });
    }

    /// <summary>Whether the task can't go on because the hero has driven into water, in which he may swim by now.</summary>
    private bool IsRideLost()
    {
        if (currentActorProcessor.IsCurrentActorHasVehicle(out var driver) && driver.TryGetVehicleId(out int id)) ride.Id = id;
        ride.Drowned = Helpers.Tasks?.FailsOnFoot == true && HasDrowned(ride.Id) ? ride.Drowned + World.Clock.Delta : 0;
        return ride.Drowned > DrownSeconds;
    }

    /// <summary>
    /// Keeps the streets around the hero free while he gets ready for a pursuit and sets off, and in a race. Cars that the player sees drive on.
    /// </summary>
    private void HoldTraffic(bool isHeld)
    {
        if (isHeld && (holdsTraffic || trafficSpawner.IsSpawning))
        {
            (holdsTraffic, trafficSpawner.IsSpawning) = (true, false);
            traffic.ClearUnseen(playerManager.GetPlayerPosition(), FreeLanes);
        }
        else if (holdsTraffic && !isHeld) (holdsTraffic, trafficSpawner.IsSpawning) = (false, true);
    }

    public override void VehicleWasDestroy(int vehicleID)
    {
        if (GetQuestVehicleStatusById(vehicleID) is not { } vehicle) return;
        vehicle.IsGone = true;
        if (vehicle.Order.FailQuestIfDestroyed) questManager.FailCurrentQuest(QuestLoss.CarBroken);
    }

    /// <summary>
    /// Fails the quest if somebody was killed who waits for the hero in one of its vehicles, in his seat or beside it. That happens in the next
    /// frame, since it removes the vehicle that is being hit.
    /// </summary>
    public void PassengerWasKilled(int id)
        => isPassengerDead |= vehicles.Exists(vehicle => vehicle.Order.Group == VehicleGroup.Player && vehicle.Crew.Contains(id));

    public override void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType) => PassengerWasKilled(ownerID);

    public override void VehicleLooted(int vehicleID) => GetQuestVehicleStatusById(vehicleID)?.Looted = true;

    public override void VehicleWasAttachAerostat(int vehicleID) => GetQuestVehicleStatusById(vehicleID)?.IsAttachToAerostat = true;

    public override void VehicleWasDetachAerostat(int vehicleID) => GetQuestVehicleStatusById(vehicleID)?.IsAttachToAerostat = false;

    public override void AerostatBind(int objectId) => GetQuestVehicleStatusById(objectId)?.IsBindOnAerostat = true;

    public override void AerostatBrakeBind(int objectId) => GetQuestVehicleStatusById(objectId)?.IsBindOnAerostat = false;

    public override void ResetHelper()
    {
        bool isWon = Helpers.IsWon;
        HoldTraffic(false);
        (traffic.Convoy, traffic.IsChasedInQuest) = (null, false);
        if (isWon) SetDown();
        foreach (var vehicle in vehicles.AsEnumerable().Reverse().ToArray())
        {
            bool isGone = isWon ? vehicle.Order.RemoveCarAfterQuest : !IsWithPlayer(vehicle);
            RemoveVehicleFromQuest(vehicle.Id, isGone);
            if (!isWon && !isGone) kept.Add(vehicle);
        }
        isPassengerDead = false;
        ride = (RuntimeIDUtils.UndefinedID, 0);
    }

    /// <summary>
    /// Removes what lost tries have left in the street, before he is lent the same again: it would stand in the way of those whom he follows. What he has
    /// kept from another quest stays his, unless it has never left the place where the next one comes, which then looks as if it were the same.
    /// </summary>
    private void RemoveKept(QuestVehicle order)
    {
        string current = questDataAdapter.GetQuestInfo().QuestId;
        for (int i = kept.Count - 1; i >= 0; i--)
        {
            var before = kept[i];
            if (!IsSame(before.Order, order)) continue;
            int id = before.Id;
            var body = depot.Find(id);
            if (before.Quest != current && body != null && Vector3.Distance(body.Transform.Position, order.Point.Position) > BesidePlayer) continue;
            kept.RemoveAt(i);
            if (body != null && !playerManager.IsCarIDPlayer(id)) universalDialer.Dial<IVehicleManager>(id).ForcedRemoveObjectByID(id);
        }
    }

    /// <summary>
    /// Whether the hero is in a lent vehicle or has just left it, so that it must not vanish with a lost quest and becomes an ordinary one. Never
    /// true of one with somebody of the quest in it: he would ride along for ever, and there would be two of him when the quest begins again.
    /// </summary>
    private bool IsWithPlayer(QuestVehicleStatus vehicle)
    {
        if (depot.Find(vehicle.Id)?.Crew is { Ids.Count: > 0 }) return false;
        return playerManager.IsCarIDPlayer(vehicle.Id)
            || (vehicle.Order.Group == VehicleGroup.Player && Vector3.Distance(vehicle.CurrentPosition, playerManager.GetPlayerPosition()) < BesidePlayer);
    }
}
