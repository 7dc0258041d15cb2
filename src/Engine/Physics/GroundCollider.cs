namespace Halyard.Engine.Physics;

/// <summary>
/// Land: triangles seen from above with solid earth under them, so that nothing falls through. For ground with nothing to walk on
/// within <see cref="Depth"/> below it; floors, roads on stilts and bridges are boxes.
/// </summary>
public sealed class GroundCollider : Collider
{
    public const float Depth = 4;

    public required SolidMesh Mesh { get; set; }
}
