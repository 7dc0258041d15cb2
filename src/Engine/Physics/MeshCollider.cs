namespace Halyard.Engine.Physics;

/// <summary>A shape of triangles: as they are on things that stand still, wrapped in the smallest convex hull on bodies.</summary>
public sealed class MeshCollider : Collider
{
    public required SolidMesh Mesh { get; set; }
}
