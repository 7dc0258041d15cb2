namespace Halyard.Engine.Navigation;

/// <summary>The navmeshes of a world, one for each kind of walker, such as people and cars.</summary>
public sealed class NavigationSpace
{
    private readonly List<NavigationMesh> meshes = [];
    private readonly List<NavigationObstacle> obstacles = [];

    internal NavigationSpace() { }

    public NavigationMesh this[int kind]
    {
        get
        {
            while (meshes.Count <= kind) meshes.Add(new(obstacles));
            return meshes[kind];
        }
    }

    /// <param name="now">Seconds of the clock.</param>
    /// <param name="waits">A world that is stepped must know the same ways at the same step.</param>
    internal void Frame(double now, bool waits)
    {
        foreach (var mesh in meshes) mesh.Refresh(now, waits);
    }

    internal void Add(NavigationObstacle obstacle)
    {
        obstacles.Add(obstacle);
        foreach (var mesh in meshes) mesh.Changed(obstacle);
    }

    internal void Remove(NavigationObstacle obstacle)
    {
        obstacles.Remove(obstacle);
        foreach (var mesh in meshes) mesh.Changed(obstacle);
    }
}
