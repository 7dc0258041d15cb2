/*
 * Only stores a box's centre and size; setting them notifies nothing.
 */
using System.Numerics;

namespace Halyard.Engine.Physics;

public sealed class BoxCollider : Collider
{
    public Vector3 Centre { get; set; }
    public Vector3 Size { get; set; } = Vector3.One;
}
