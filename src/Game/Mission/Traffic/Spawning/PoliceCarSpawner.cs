using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Puts the patrols that the police ask for into the traffic.</summary>
public sealed class PoliceCarSpawner : VehicleSpawner
{
    /// <summary>Seconds in a chase from one that may come to the next.</summary>
    private const float ChaseSeconds = 3;

    [Inject] private IPoliceManager policeManager = null!;
    private double nextInChase;

    public override bool TrySpawn()
    {
        bool isChase = policeManager.CurrentCriminalStars() > 0;
        // Full streets must not keep them out of a chase. But once they have lost him they can't know where to send anybody.
        if (isChase ? Depot.Clock.Now < nextInChase || !policeManager.PlayerInSearchRadius() : IsTrafficFull) return false;
        if (DrawMovingPoint() is not { } point) return false;
        nextInChase = Depot.Clock.Now + ChaseSeconds;
        if (!policeManager.NeedSpawnPoliceCar(TrafficManager.GetPoliceCarsCount(), out var car)
            || GenerateVehicleStatus(car, point) is not { } status) return false;
        TrafficManager.AddVehicleControl(status);
        return true;
    }
}
