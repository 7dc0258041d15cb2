using Halyard.Game.Bindora;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>The base of spawners for police requests. The police request once, however long it takes to find a position out of sight.</summary>
public abstract class PoliceOrderSpawner<T> : VehicleSpawner where T : class
{
    [Inject] private IPoliceManager policeManager = null!;
    private T? ordered;

    /// <summary>Stars below which the order lapses, as it does when they have lost him.</summary>
    protected abstract int LeastStars { get; }

    public sealed override bool TrySpawn()
    {
        int stars = policeManager.CurrentCriminalStars();
        if (stars < LeastStars || (stars > 0 && !policeManager.IsTrailFresh())) ordered = null;
        else ordered ??= TakeOrder(policeManager);
        if (ordered == null || DrawMovingPoint() is not { } start || !TryDeliver(ordered, start)) return false;
        ordered = null;
        return true;
    }

    protected abstract T? TakeOrder(IPoliceManager police);

    protected abstract bool TryDeliver(T order, LaneStart start);
}
