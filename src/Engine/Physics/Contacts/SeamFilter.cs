using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Halyard.Engine.Physics;

/// <summary>
/// Smooths the seams between the triangles of a mesh, as the solver does by itself, but drops contacts that this leaves without any overlap. The
/// solver keeps them, and whoever touches a corner is then stopped by the endless planes of its sides: between two legs of a table he can't move
/// at all. Earth always carries what has sunk into it.
/// </summary>
internal sealed class SeamFilter : INarrowPhaseFilter
{
    /// <summary>Overlap in metres below which things only touch.</summary>
    private const float Hair = 0.0005f;

    /// <summary>Cosine of the angle to the normal of the ground within which a contact pushes up and not aside.</summary>
    private const float Upward = 0.9f;

    /// <summary>The same for the height of a normal above which it lifts a body.</summary>
    private const float Aside = 0.5f;

    /// <summary>Metres of height between the middles of two bodies within which they stand beside each other, and not one on the other.</summary>
    private const float Beside = 0.5f;

    private readonly TriangleEdgeCollisionFilter seams = new();

    public bool Filter(RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        if (penetration > Hair && shapeA is ConvexPiece { Whole.Body.PushesAside: true } a && shapeB is ConvexPiece { Whole.Body.PushesAside: true } b)
            PushAside(a, b, ref pointA, ref pointB, ref normal, ref penetration);
        var found = (pointA, pointB, normal, penetration);
        bool touches = seams.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
        if (found.penetration <= Hair || (touches && penetration > Hair)) return touches;
        if ((shapeA as TrianglePiece ?? shapeB as TrianglePiece) is { IsEarth: true } earth)
        {
            var up = earth.Up;
            bool isFirst = earth == shapeA;
            if (JVector.Dot(isFirst ? found.normal : -found.normal, up) > Upward)
            {
                (pointA, pointB, normal, penetration) = found;
                return true;
            }
            // Near a seam the shortest way out leads aside, into the earth of the next triangle, from where it leads back.
            var lowest = Farthest(isFirst ? shapeB : shapeA, -up);
            if (earth.Holds(lowest, out float depth))
            {
                var surface = lowest + up * depth;
                (pointA, pointB, normal, penetration) = isFirst ? (surface, lowest, up, depth) : (lowest, surface, -up, depth);
                return true;
            }
        }
        return touches && !IsRound(shapeA) && !IsRound(shapeB);
    }

    /// <summary>
    /// Turns a contact that lifts one of two bodies beside each other into one that drives them apart: a flat car that is deep inside a high one is
    /// left the shortest way by climbing it.
    /// </summary>
    private static void PushAside(ConvexPiece a, ConvexPiece b, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        var (placeA, placeB) = (a.RigidBody!.Position, b.RigidBody!.Position);
        if (MathF.Abs(normal.Y) < Aside || MathF.Abs(placeA.Y - placeB.Y) > Beside) return;
        var way = placeB - placeA;
        way.Y = 0;
        if (way.LengthSquared() < Hair) return;
        way = JVector.Normalize(way);
        float depth = JVector.Dot(Farthest(a, way) - Farthest(b, -way), way);
        if (depth <= 0) return;
        var middle = (pointA + pointB) * 0.5f;
        (pointA, pointB, normal, penetration) = (middle + way * (depth / 2), middle - way * (depth / 2), way, depth);
    }

    /// <summary>The point of a shape that lies farthest in a direction, both in world space.</summary>
    private static JVector Farthest(RigidBodyShape shape, in JVector way)
    {
        var body = shape.RigidBody!;
        shape.SupportMap(JVector.ConjugatedTransform(way, body.Orientation), out var found);
        return JVector.Transform(found, body.Orientation) + body.Position;
    }

    /// <summary>Whether it is a person. Boxes lie on several triangles at once and need all of them.</summary>
    private static bool IsRound(RigidBodyShape shape) => shape is ConvexPiece { Form.Kind: FormKind.Capsule };
}
