namespace Halyard.Game.Mission.Paths;

/// <summary>Indices of the world's navmeshes.</summary>
public static class NavigationKinds
{
    public const int People = 0, Giants = 1;
}
