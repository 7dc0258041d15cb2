using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Districts;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Spawns the typical vehicles of each quarter, and not the same model again and again.</summary>
public sealed class DistrictCarSpawner : VehicleSpawner
{
    private const int UniqueVehicleCount = 5;

    private readonly Queue<Key<VehicleInfo>> lastSpawnedVehicle = [];
    [Inject] private IDistrictManager districtManager = null!;

    public override bool FillsStreets => true;

    public override bool TrySpawn()
    {
        if (TrafficManager.IsFull || DrawMovingPoint(onlyWhereSeen: TrafficManager.HasOnlyLastPlaces) is not { } start
            || !districtManager.TryGetCarForPosition(start.Point.Point, out var key)) return false;
        var car = Depot.Database.GetInfo(key);
        if (lastSpawnedVehicle.Contains(car.VehicleName))
        {
            // A quarter may drive fewer models than are remembered.
            lastSpawnedVehicle.Dequeue();
            return false;
        }
        if (GenerateVehicleStatus(car, start) is not { } status) return false;
        TrafficManager.AddVehicleControl(status);
        lastSpawnedVehicle.Enqueue(car.VehicleName);
        if (lastSpawnedVehicle.Count > UniqueVehicleCount) lastSpawnedVehicle.Dequeue();
        return true;
    }
}
