namespace Halyard.Game.Mission.Paths;

/// <summary>The numbers of the world's navigation meshes.</summary>
public static class NavigationKinds
{
    public const int People = 0, Giants = 1;
}
