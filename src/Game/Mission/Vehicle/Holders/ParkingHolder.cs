using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Location.Sectors;
using Halyard.Game.Mission.Location.Water;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>The base of owners of parked vehicles. Those that nobody would miss are removed, one at a time.</summary>
public abstract class ParkingHolder : VehicleHolder<ParkedVehicle>
{
    private const float RemoveOldCarsIntervalSeconds = 0.2f;

    /// <summary>Distance round the hero in which vehicles are kept, in metres, however late the sectors follow him.</summary>
    private const float KeptWithin = 100;

    private readonly SlowUpdateProc removeOldCarProc;

    [Inject] private IWaterManager waterManager = null!;
    [Inject] private ISectorManager sectorManager = null!;
    [Inject] private ICameraManager cameraManager = null!;

    protected ParkingHolder() => removeOldCarProc = new(RemoveOldCar, RemoveOldCarsIntervalSeconds);

    protected ISectorManager Sectors => sectorManager;
    protected ICameraManager Camera => cameraManager;
    protected IWaterManager Water => waterManager;

    public override void AddVehicleControl(VehicleStatus vehStatus) => Add(new(Depot, vehStatus));

    protected override void Step(ParkedVehicle vehicle)
    {
        if (vehicle.Burn() is > 0 and var lost && !IsOfQuest(vehicle.ID)) vehicle.Damage(lost);
        if (!vehicle.Status.IsAlive) Destroy(vehicle, isPlayerKill: false);
        else if (!vehicle.Body.IsAsleep || vehicle.Model.VehicleParent is { IsRestless: true })
            vehicle.Step(waterManager, hasGround: !IsGroundComing(vehicle.Transform.Position));
    }

    protected override void OnFrame() => removeOldCarProc.ProceedOnFixedUpdate();

    private void RemoveOldCar()
    {
        var ride = FindRide();
        foreach (var vehicle in Held)
            if (vehicle != ride && MayVanish(vehicle, IsLeftBehind(vehicle)) && ForcedRemoveObjectByID(vehicle.ID)) return;
    }

    /// <summary>What the hero has left last, of any kind, apart from vehicles that a quest lends him. It waits for him, however far he goes.</summary>
    private VehicleContainer? FindRide()
    {
        VehicleContainer? ride = null;
        foreach (var vehicle in Depot.Shown)
        {
            bool isLater = vehicle.Status.DrivenAt > (ride?.Status.DrivenAt ?? double.NegativeInfinity);
            if (isLater && !Player.IsCarIDPlayer(vehicle.ID) && !IsOfQuest(vehicle.ID)) ride = vehicle;
        }
        return ride;
    }

    private bool IsLeftBehind(ParkedVehicle vehicle) => vehicle.Transform.Position is var place && !sectorManager.IsInActiveSector(place)
        && Vector3.Distance(place, Player.GetPlayerPosition()) > KeptWithin && !cameraManager.WouldMiss(vehicle.Info, place, vehicle.Transform.Rotation);
}
