/*
 * Describes a capsule along one local axis; its setters go through Change, which marks it for an
 * update.
 */
using System.Numerics;

namespace Halyard.Engine.Physics;

public sealed class CapsuleCollider : Collider
{
    public Vector3 Centre { get; set => Change(ref field, value); }

    public float Radius { get; set => Change(ref field, value); } = 0.5f;

    /// <summary>Total height, including the round ends.</summary>
    public float Height { get; set => Change(ref field, value); } = 2;

    public CapsuleDirection Direction { get; set => Change(ref field, value); } = CapsuleDirection.Y;

    private protected override Box LocalBounds
    {
        get
        {
            var half = new Vector3(Radius);
            // The enum value is the vector's index. Too small a height leaves a ball: radius 0.5
            // and height 0.6 give 0.5, not 0.3.
            half[(int)Direction] = MathF.Max(Height / 2, Radius);
            return new(Centre - half, Centre + half);
        }
    }

    private protected override Form Measure(Vector3 scale) => Form.Capsule(Centre, Radius, Height, Direction, scale);
}
