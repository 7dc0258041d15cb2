using System.Numerics;
using Halyard.Engine.Time;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Traffic.Roads;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Weapon.StatusEffects;
using Halyard.Game.Mission.World.Sectors;

namespace Halyard.Game.Mission.Traffic.Driving;

/// <summary>
/// Holds the cars that follow the lanes. They have no physics, so whatever befalls one of them is passed on, with the car, to the
/// <see cref="TrafficManager"/>.
/// </summary>
[Singleton]
public sealed class MovingTraffic : VehicleHolder<TrafficCar>
{
    /// <summary>Seconds after which one that stands is given up, as soon as nobody sees it.</summary>
    public const float MaxStuckTime = 30;

    private const float RemoveOldCarsIntervalSeconds = 0.2f;

    /// <summary>Metres round the hero within which a car may come back before it is missed.</summary>
    private const float KeptWithin = 130;

    /// <summary>Metres from the hero within which wheels are seen to turn.</summary>
    private const float DistanceUpdateCarFakePhysics = 40;

    /// <summary>Metres a second that a knock would give a car before it leaves its lane.</summary>
    private const float LeastBump = 0.5f;

    /// <summary>Where a car looks for a lane to join: metres and degrees ahead.</summary>
    private const float NearestNode = 2, FarthestNode = 10, FrontAngle = 30;

    private readonly RightOfWay rightOfWay = new();
    private readonly List<int> sectors = [];
    private readonly SlowUpdateProc removeOldCarProc;
    [Inject] private TrafficManager trafficManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    public MovingTraffic() => removeOldCarProc = new(RemoveOldCar, RemoveOldCarsIntervalSeconds);

    private GroundedVehicleMap Map => roadManager.GetGroundedVehicleMap();

    private RandomSource Random => field ??= World.RandomFor("Traffic");

    /// <summary>Whether it has a driver, stands on its wheels and has a lane before it.</summary>
    public bool CanJoin(VehicleStatus status) => FindWay(status) != null;

    public override void Hit(HitParams hitParams) => Loosen(hitParams.OwnerId).Hit(hitParams);

    public override void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType,
        float force, ForceMode applyForceMode, HitCondition optionalConditions)
        => Loosen(id).Explode(id, initiatorID, closestPoint, explosionDirection, damage, damageType, force, applyForceMode, optionalConditions);

    public override void CollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (Find(ownerID) is not { } car || collision.Impulse.Length() / car.Info.Mass < LeastBump) return;
        var (own, isThrownOff) = (car.Transform.Forward * car.Velocity, car.Presenter.NeedDropToRagdoll(collision, car.Info));
        var loose = Loosen(ownerID).Find(ownerID)!;
        loose.Body.Velocity = own;
        if (isThrownOff) loose.Crew?.ThrowOff();
        // The other has met something that nothing moves. With its old speed the two now crash as bodies do.
        collision.OtherBody?.Velocity = own + collision.RelativeVelocity;
        trafficManager.CollisionEnter(ownerID, otherID, collision);
    }

    public override void Kick(int id, KickParametrs parameters, Vector3 kickPos, Vector3 kickDir) => Loosen(id).Kick(id, parameters, kickPos, kickDir);

    public override bool Grab(int id, Vector3 velocity) => Loosen(id).Grab(id, velocity);

    public override void Push(int id, Vector3 velocity) => Loosen(id).Push(id, velocity);

    public override void Drag(int id, Vector3 atPosition, Vector3 velocity) => Loosen(id).Drag(id, atPosition, velocity);

    public override void ApplyJumperForce(int id, Vector3 force) => Loosen(id).ApplyJumperForce(id, force);

    public override void AttachAerostat(int targetID, Vector3 worldAttachPoint) => Loosen(targetID).AttachAerostat(targetID, worldAttachPoint);

    public override void UpdateStatusEffect(StatusEffectStuff stuff) => Loosen(stuff.TargetID).UpdateStatusEffect(stuff);

    /// <summary>Traffic has its own limit. If its drivers counted as people, it and the crowd would starve each other.</summary>
    public override int GetNpcCount() => 0;

    protected override TrafficCar Show(VehicleStatus status)
    {
        var way = FindWay(status) ?? throw new ArgumentException($"{status.Info} can't join the traffic at {status.LastWorldPosition}.", nameof(status));
        ((CarStatus)status).RoadPointForReturnToTraffic = null;
        return new(Depot, (CarStatus)status, way, rightOfWay, Random);
    }

    protected override void Step(TrafficCar vehicle)
    {
        bool isNear = (vehicle.Transform.Position - Player.GetPlayerPosition()).Flat().Length() < DistanceUpdateCarFakePhysics;
        vehicle.Step(Clock.Step, isNear);
        if (isNear && vehicle.IsFalling) Loosen(vehicle.ID);
    }

    protected override void OnFrame() => removeOldCarProc.ProceedOnFixedUpdate();

    private LaneWay? FindWay(VehicleStatus status)
    {
        if (status is not CarStatus { IsAlive: true, FreezeAmount: 0, IsTelekinesisActive: false, AerostatController: null } car
            || status.NPCs[SitPosition.Driver] is not { IsDead: false }) return null;
        if (car.RoadPointForReturnToTraffic is { } start) return new(Map, car.VehicleID, start, Map.GetNextRandomPoint(start, car.VehicleID));
        var (position, rotation) = (car.LastWorldPosition, car.LastWorldRotation);
        if (Vector3.Transform(Vector3.UnitY, rotation).Y < 0.9f) return null;
        sectors.Clear();
        sectorManager.NonAllocCalculateSectorsAround(position, FarthestNode, sectors);
        if (!Map.TryGetNearestRoadPointInFront(sectors, out var next, position, rotation, NearestNode, FarthestNode)) return null;
        bool isHisWay = Vectors.Angle(Vector3.Transform(Vector3.UnitZ, next!.Rotation), Vector3.Transform(Vector3.UnitZ, rotation)) < FrontAngle * 2;
        return isHisWay ? new(Map, car.VehicleID, new() { Point = position }, next) : null;
    }

    private TrafficManager Loosen(int id)
    {
        if (Find(id) is { } car) trafficManager.AddLoose(Remove(car));
        return trafficManager;
    }

    private void RemoveOldCar()
    {
        foreach (var car in Held)
        {
            bool isNeedless = car.StuckTime > MaxStuckTime || (!sectorManager.IsInActiveSector(car.Transform.Position)
                && Vector3.Distance(car.Transform.Position, Player.GetPlayerPosition()) > KeptWithin);
            if (!isNeedless || !MayVanish(car, !cameraManager.Sees(car.Info, car.Transform.Position, car.Transform.Rotation))) continue;
            ForcedRemoveObjectByID(car.ID);
            return;
        }
    }
}
