using System.Numerics;

namespace Halyard.Game.Common.Shapes;

/// <summary>A spherical region in world space, without its surface.</summary>
public sealed class Sphere(Vector3 position, float radius) : ISphere
{
    public Vector3 Center { get; } = position;
    public float Radius { get; } = radius;
    public Matrix4x4 LocalToWorldMatrix => Matrix4x4.Identity;

    public bool ContainsWorldPoint(Vector3 value) => Vector3.Distance(value, Center) < Radius;
}
