using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Spawns the patrols that the police request, into the traffic.</summary>
public sealed class PoliceCarSpawner : VehicleSpawner
{
    /// <summary>Seconds in a chase from one that may come to the next.</summary>
    private const float ChaseSeconds = 1;

    [Inject] private IPoliceManager policeManager = null!;
    private double nextInChase;

    /// <summary>The car that was asked for in a chase. It waits for a place out of sight; on a quiet day the next draw will do.</summary>
    private CarForSpawn? ordered;

    public override bool TrySpawn()
    {
        // Full streets must not keep them out of a chase. But once they have lost him they can't know where to send anybody.
        bool isChase = policeManager.CurrentCriminalStars() > 0;
        if (!isChase || !policeManager.PlayerInSearchRadius()) ordered = null;
        if ((isChase ? !policeManager.PlayerInSearchRadius() : TrafficManager.IsFull) || DrawMovingPoint() is not { } point) return false;
        if (ordered == null && (!isChase || Depot.Clock.Now >= nextInChase))
        {
            nextInChase = Depot.Clock.Now + ChaseSeconds;
            policeManager.NeedSpawnPoliceCar(TrafficManager.GetPoliceCarsCount(), out ordered);
        }
        if (ordered == null || GenerateVehicleStatus(ordered, point) is not { } status) return false;
        ordered = null;
        TrafficManager.AddVehicleControl(status);
        return true;
    }
}
