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

    /// <summary>Blocks until the workers have cut every obstacle out; otherwise that takes some frames.</summary>
    public void Finish()
    {
        foreach (var mesh in meshes)
            while (mesh.IsBusy) mesh.Refresh(wait: true);
    }

    /// <param name="waits">A world that is stepped must know the same ways at the same step.</param>
    internal void Frame(bool waits)
    {
        foreach (var mesh in meshes) mesh.Refresh(waits);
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
