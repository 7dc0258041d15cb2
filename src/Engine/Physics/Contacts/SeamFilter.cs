using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// Smooths the seams between the triangles of a mesh, as the solver does by itself, but drops contacts that this leaves without any overlap. The
/// solver keeps them, and whoever touches a corner is then stopped by the endless planes of its sides: between two legs of a table he can't move
/// at all.
/// </summary>
internal sealed class SeamFilter : INarrowPhaseFilter
{
    /// <summary>Overlap in metres below which things only touch.</summary>
    private const float Hair = 0.0005f;

    private readonly TriangleEdgeCollisionFilter seams = new();

    public bool Filter(RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        bool overlaps = penetration > Hair;
        if (!seams.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration)) return false;
        return !overlaps || penetration > Hair || !(IsRound(shapeA) || IsRound(shapeB));
    }

    /// <summary>Whether it is a person. Boxes lie on several triangles at once and need all of them.</summary>
    private static bool IsRound(RigidBodyShape shape) => shape is ConvexPiece { Form.Kind: FormKind.Capsule };
}
