using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Brings the tanks of a great chase. They never join the traffic.</summary>
public sealed class PoliceTankSpawner : VehicleSpawner
{
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;

    public override bool TrySpawn()
    {
        if (policeManager.CurrentCriminalStars() == 0 || DrawMovingPoint() is not { } point || !policeManager.NeedSpawnPoliceTank(out var tank)
            || GenerateVehicleStatus(tank, point) is not { } status || !smartCarManager.CanTake(status)) return false;
        smartCarManager.AddVehicleControl(status);
        return true;
    }
}
