using System.Runtime.CompilerServices;
using Jitter2.Collision.Shapes;

namespace Halyard.Engine.Physics;

/// <summary>Lets a shape that has left the solver come back as another one.</summary>
internal static class ShapeIdentity
{
    /// <summary>
    /// Gives a shape a new id. The solver knows contacts by the ids of their shapes and keeps some for a step more: under its old id a shape would
    /// be hit by what happened to it before.
    /// </summary>
    public static void Renew(this Shape shape) => IdOf(shape) = Jitter2.World.RequestId();

    [UnsafeAccessor(UnsafeAccessorKind.Field, Name = nameof(Shape.ShapeId))]
    private static extern ref ulong IdOf(Shape shape);
}
