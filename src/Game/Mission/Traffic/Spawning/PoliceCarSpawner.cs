using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Puts the patrols that the police ask for into the traffic.</summary>
public sealed class PoliceCarSpawner : VehicleSpawner
{
    [Inject] private IPoliceManager policeManager = null!;

    public override bool TrySpawn()
    {
        // Full streets must not keep them out of a chase.
        if (IsTrafficFull && policeManager.CurrentCriminalStars() == 0) return false;
        if (DrawMovingPoint() is not { } point || !policeManager.NeedSpawnPoliceCar(TrafficManager.GetPoliceCarsCount(), out var car)
            || GenerateVehicleStatus(car, point) is not { } status) return false;
        TrafficManager.AddVehicleControl(status);
        return true;
    }
}
