namespace Halyard.Game.Mission.Crowd;

/// <summary>The size of the crowd.</summary>
public readonly record struct PedestrianDebugInfo(int PedestrianNpcGuardCount, int PedestrianNpcNonGuardCount)
{
    public int PedestrianNpcCount => PedestrianNpcGuardCount + PedestrianNpcNonGuardCount;

    public override string ToString() => $"Pedestrian(TN|Guard|NonGuard) {PedestrianNpcCount} {PedestrianNpcGuardCount} {PedestrianNpcNonGuardCount}";
}
