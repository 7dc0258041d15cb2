using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Brings the tanks of a great chase. They never join the traffic.</summary>
public sealed class PoliceTankSpawner : VehicleSpawner
{
    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ISmartCarManager smartCarManager = null!;

    /// <summary>The police ask once, however long it takes to find it a place.</summary>
    private CarForSpawn? ordered;

    public override bool TrySpawn()
    {
        if (policeManager.CurrentCriminalStars() == 0) ordered = null;
        else if (ordered == null && policeManager.NeedSpawnPoliceTank(out var tank)) ordered = tank;
        if (ordered == null || DrawMovingPoint() is not { } point || GenerateVehicleStatus(ordered, point) is not { } status
            || !smartCarManager.CanTake(status)) return false;
        ordered = null;
        smartCarManager.AddVehicleControl(status);
        return true;
    }
}
