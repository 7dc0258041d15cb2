using System.Numerics;

namespace Halyard.Game.Common.Shapes;

/// <summary>A region of space: water, a danger area, the limits of the camera.</summary>
public interface ITopology
{
    Matrix4x4 LocalToWorldMatrix { get; }

    bool ContainsWorldPoint(Vector3 value);
}
