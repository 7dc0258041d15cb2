using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>
/// Triangles made ready for collisions, front faces clockwise. Building one takes about 1 µs a triangle, so large ones are built on a
/// worker; many colliders may share it.
/// </summary>
public sealed class SolidMesh
{
    public SolidMesh(ReadOnlySpan<Vector3> positions, ReadOnlySpan<int> indices)
    {
        Positions = positions.ToArray();
        Indices = indices.ToArray();
        Bounds = Box.Around(positions);
    }

    public Box Bounds { get; }
    internal Vector3[] Positions { get; }
    internal int[] Indices { get; }
}
