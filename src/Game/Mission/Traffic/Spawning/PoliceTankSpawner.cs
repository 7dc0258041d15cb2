using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Spawns the tanks of a large chase. They never join the traffic.</summary>
public sealed class PoliceTankSpawner : PoliceOrderSpawner<CarForSpawn>
{
    [Inject] private ISmartCarManager smartCarManager = null!;

    protected override int LeastStars => 1;

    protected override CarForSpawn? TakeOrder(IPoliceManager police) => police.NeedSpawnPoliceTank(out var tank) ? tank : null;

    protected override bool TryDeliver(CarForSpawn order, LaneStart start)
    {
        if (GenerateVehicleStatus(order, start) is not { } status || !smartCarManager.CanTake(status)) return false;
        smartCarManager.AddVehicleControl(status);
        return true;
    }
}
