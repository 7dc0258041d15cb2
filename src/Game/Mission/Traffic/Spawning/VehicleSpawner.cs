using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Holders;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>The base of all spawners of vehicles in the streets.</summary>
public abstract class VehicleSpawner : ISubBean
{
    private const float MinSpawnDistance = 29, MaxSpawnDistance = 150;

    /// <summary>Distance to the nearest moving car, in metres, so that neither has to stop dead.</summary>
    private const float Headway = 16;

    [Inject] private IQualityManager qualityManager = null!;
    [Inject] protected ITrafficManager TrafficManager = null!;
    [Inject] protected VehicleDepot Depot = null!;
    [Inject] protected ITransformerManager Robots = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private RandomSource Random => field ??= Depot.World.RandomFor(GetType().Name);

    /// <summary>Whether there is enough traffic. Streets that jam get less until it flows again.</summary>
    protected bool IsTrafficFull => TrafficManager.GetCountMoveCar() + TrafficManager.GetCountQueuedCar() >= qualityManager.GetMaxMovingCarCount();

    /// <summary>Tries once to bring a vehicle, which mostly fails without a word.</summary>
    public abstract bool TrySpawn();

    /// <summary>Draws a point of a lane that is out of sight, at a fair distance from the hero and from other cars, and in no junction.</summary>
    protected RoadPoint? DrawMovingPoint()
    {
        var map = roadManager.GetGroundedVehicleMap();
        if (!map.TryGetRandomActiveMovePointWithSpawn(out var point) || !IsPointInSpawnDistance(point!)) return null;
        for (int i = 0; i < Depot.Shown.Count; i++)
            if (Depot.Shown[i] is var other and not ParkedVehicle && Vector3.Distance(other.Transform.Position, point!.Point) < Headway) return null;
        if (cameraManager.Sees(point!.Point + 1.5f * Vector3.UnitY)) return null;
        return map.Conflicts.RivalsOf(new(point, map.GetNextRandomPoint(point, 0))).Length == 0 ? point : null;
    }

    /// <summary>Brings a robot, or a car with its people, at full speed. None comes where it has no room, or would be seen to appear.</summary>
    protected CarStatus? GenerateVehicleStatus(CarForSpawn carForSpawn, RoadPoint point)
    {
        var info = Depot.Database.GetInfo(carForSpawn.VehicleName);
        var rotation = Rotations.Look(NextOf(point).Point - point.Point);
        if (info is not CarInfo car || !Depot.CanMake(info) || !IsHiddenRoom(info, point.Point, rotation)) return null;
        if ((Robots.MakeVehicle(info, point.Point, rotation) ?? MakeManned(carForSpawn, info, point.Point, rotation)) is not { } status) return null;
        status.RoadPointForReturnToTraffic = point;
        status.LastVelocity = Vector3.Transform(Vector3.UnitZ, rotation) * MathF.Min(car.VelocityTrafficMax, point.SpeedLimit);
        return status;
    }

    protected RoadPoint NextOf(RoadPoint point) => roadManager.GetGroundedVehicleMap().GetNextRandomPoint(point, 0);

    /// <summary>Whether the vehicle fits there, and nobody would see it appear.</summary>
    protected bool IsHiddenRoom(VehicleInfo info, Vector3 place, Quaternion rotation)
        => VehicleUtils.HasRoom(info, place, rotation) && !cameraManager.Sees(info, place, rotation);

    private CarStatus? MakeManned(CarForSpawn carForSpawn, VehicleInfo info, Vector3 place, Quaternion rotation)
    {
        var crew = carForSpawn.GetRandomNpcNames(qualityManager.GetMaxNpcInCar(), Random);
        return crew.Length > 0 ? (CarStatus)Depot.CreateManned(info, place, rotation, crew) : null;
    }

    private bool IsPointInSpawnDistance(RoadPoint roadPoint)
        => Vector3.Distance(playerManager.GetPlayerPosition(), roadPoint.Point) is >= MinSpawnDistance and <= MaxSpawnDistance;
}
