using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>
/// Terrain: triangles seen from above with solid earth under them, so that nothing falls through. For ground with nothing to walk on within
/// <see cref="Depth"/> below it; floors, roads on stilts and bridges are boxes.
/// </summary>
public sealed class GroundCollider : Collider
{
    public const float Depth = 4;

    public required SolidMesh Mesh { get; set => Change(ref field, value); }

    internal override SolidMesh StandingMesh => Mesh;

    internal override float StandingDepth => Depth;

    private protected override Box LocalBounds => Mesh.Bounds with { Min = Mesh.Bounds.Min - new Vector3(0, Depth, 0) };

    private protected override Form Measure(Vector3 scale)
        => throw new InvalidOperationException($"{this} can't be part of a body: land stands still.");
}
