using System.Numerics;

namespace Halyard.Engine.Physics;

public enum CapsuleDirection { X = 0, Y = 1, Z = 2 }

public sealed class CapsuleCollider : Collider
{
    public Vector3 Centre { get; set; }
    public float Radius { get; set; } = 0.5f;

    /// <summary>From end to end, the round ends included.</summary>
    public float Height { get; set; } = 2;

    public CapsuleDirection Direction { get; set; } = CapsuleDirection.Y;
}
