namespace Halyard.Engine.Physics;

/// <summary>All static meshes, and the regions around bodies in which their triangles are active.</summary>
internal sealed class Landscape
{
    private readonly List<StandingMesh> meshes = [];
    private readonly List<Body> bodies = [];

    public void Add(StandingMesh mesh)
    {
        meshes.Add(mesh);
        foreach (var body in bodies)
            if (mesh.Bounds.Overlaps(body.Region)) mesh.Need(body.Region);
    }

    public void Remove(StandingMesh mesh) => meshes.Remove(mesh);

    /// <summary>Registers a body, still without a region.</summary>
    public void Add(Body body) => bodies.Add(body);

    public void Remove(Body body)
    {
        bodies.Remove(body);
        Move(body.Region, Box.Empty);
    }

    public void Move(Box from, Box to)
    {
        foreach (var mesh in meshes)
        {
            // First the new ones, or what lies in both would leave the solver and come back.
            if (mesh.Bounds.Overlaps(to)) mesh.Need(to);
            if (mesh.Bounds.Overlaps(from)) mesh.Release(from);
        }
    }
}
