using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>A mesh collider: exact triangles where it is static, a convex hull on bodies.</summary>
public sealed class MeshCollider : Collider
{
    private Form hull;
    private Vector3 hullScale;

    public required SolidMesh Mesh
    {
        get;
        set
        {
            field = value;
            hullScale = default;
            Changed();
        }
    }

    internal override SolidMesh StandingMesh => Mesh;

    private protected override Box LocalBounds => Mesh.Bounds;

    private protected override Form Measure(Vector3 scale)
    {
        if (scale == hullScale) return hull;
        hullScale = scale;
        return hull = Form.Hull(Mesh.Hull, scale);
    }
}
