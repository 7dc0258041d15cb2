using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Common.Shapes;

/// <summary>A round region that moves with its object. Mind that points in the cube around the sphere count as inside.</summary>
public sealed class SphereComponent : Component, ISphere
{
    /// <summary>Centre in the object's local space.</summary>
    public Vector3 Center { get; set; }

    public float Radius { get; set; }
    public Vector3 WorldPosition => Transform.ToWorld(Center);
    public Matrix4x4 LocalToWorldMatrix => Transform.Matrix;

    public bool ContainsWorldPoint(Vector3 value) => this.ContainsWorldPoint(Transform, value);
}
