namespace Halyard.Game.Mission.Crowd;

/// <summary>The size of the crowd, as text and as columns of a table.</summary>
public readonly record struct PedestrianDebugInfo(int PedestrianNpcGuardCount, int PedestrianNpcNonGuardCount)
{
    public const string CsvHeader = "PedestrianNpcCount;PedestrianNpcGuardCount;PedestrianNpcNonGuardCount;";

    public int PedestrianNpcCount => PedestrianNpcGuardCount + PedestrianNpcNonGuardCount;
    public string CsvValues => $"{PedestrianNpcCount};{PedestrianNpcGuardCount};{PedestrianNpcNonGuardCount};";

    public override string ToString() => $"Pedestrian(TN|Guard|NonGuard) {PedestrianNpcCount} {PedestrianNpcGuardCount} {PedestrianNpcNonGuardCount}";
}
