using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Shapes;

/// <summary>A box region that moves, rotates and scales with its object.</summary>
public class SpatialBounds : Component, IBox
{
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Centre in the object's local space.</summary>
    public Vector3 Center { get; set; }

    public Quaternion Rotation => Transform.Rotation;

    /// <summary>The box in the object's local space.</summary>
    public Box Value => new(Center - Size / 2, Center + Size / 2);

    public virtual Matrix4x4 LocalToWorldMatrix => Transform.Matrix;

    public bool ContainsWorldPoint(Vector3 value) => Value.Contains(Transform.ToLocal(value));

    public bool PointOnTopOfBound(Vector3 value) => ContainsWorldPoint(value) && Transform.ToLocal(value).Y > Center.Y;

    public bool PointOnBottomOfBound(Vector3 value) => ContainsWorldPoint(value) && Transform.ToLocal(value).Y < Center.Y;
}
