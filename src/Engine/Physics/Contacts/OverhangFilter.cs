using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// Drops contacts by which an awning, a canopy or a balcony would push a much taller walker sideways once he reaches deep into it. With the house
/// behind it on his other side he would be squeezed through the wall. The solver's own filter handles the seams between triangles.
/// </summary>
internal sealed class OverhangFilter : INarrowPhaseFilter
{
    /// <summary>Height in metres of walkers who reach above a shop's awning.</summary>
    private const float Tall = 2.4f;

    /// <summary>Largest height of an overhang as a share of his, and least depth as a share of his radius.</summary>
    private const float Share = 1 / 3f, Depth = 0.5f;

    private readonly TriangleEdgeCollisionFilter seams = new();

    public bool Filter(RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        bool yields = MathF.Abs(normal.Y) < 0.5f && (Yields(shapeA, shapeB, penetration) || Yields(shapeB, shapeA, penetration));
        return !yields && seams.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
    }

    private static bool Yields(RigidBodyShape overhang, RigidBodyShape walker, float depth)
    {
        if (overhang is not TrianglePiece { IsSheet: true } || walker is not Piece { Form: { Kind: FormKind.Capsule } form } || depth < Depth * form.Half.X) return false;
        float height = HeightOf(walker);
        return height > Tall && HeightOf(overhang) < Share * height;
    }

    private static float HeightOf(RigidBodyShape shape) => shape.WorldBoundingBox.Max.Y - shape.WorldBoundingBox.Min.Y;
}
