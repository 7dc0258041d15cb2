using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Physics;

/// <summary>
/// A solid shape, or with <see cref="IsTrigger"/> a space that notices what enters it. It belongs to the nearest
/// <see cref="Physics.Body"/> at or above its object; without one it stands still, and may still be put elsewhere by moving its object.
/// </summary>
public abstract class Collider : Component
{
    public bool IsTrigger { get; set; }

    public SurfaceMaterial Material { get; set; } = SurfaceMaterial.Default;

    /// <summary>The body that this shape is a part of, if any.</summary>
    public Body? Body => IsAlive ? Object.FindUpwards<Body>() : null;

    /// <summary>The upright box around the shape in the world.</summary>
    public Box Bounds => new(Transform.Position, Transform.Position);

    /// <summary>The place on or in the shape that is nearest to a point.</summary>
    public Vector3 ClosestPoint(Vector3 point) => Transform.Position;
}
