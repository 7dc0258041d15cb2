namespace Halyard.Game.Mission.Crowd;

/// <summary>The size of the crowd, as text for the screen and as a line of a table.</summary>
public readonly record struct PedestrianDebugInfo(int PedestrianNpcGuardCount, int PedestrianNpcNonGuardCount)
{
    public const string CsvHeader = $"{nameof(PedestrianNpcCount)};{nameof(PedestrianNpcGuardCount)};{nameof(PedestrianNpcNonGuardCount)};";

    public int PedestrianNpcCount => PedestrianNpcGuardCount + PedestrianNpcNonGuardCount;

    public string CsvValues => $"{PedestrianNpcCount};{PedestrianNpcGuardCount};{PedestrianNpcNonGuardCount};";

    public override string ToString()
        => $"<color=#fada5eff>Pedestrian(TN|Guard|NonGuard) \n{PedestrianNpcCount} {PedestrianNpcGuardCount} {PedestrianNpcNonGuardCount} \n</color>";
}
