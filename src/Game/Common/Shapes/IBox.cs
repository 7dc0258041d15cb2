/*
 * Gives TopologyExtension the centre and size for its box test.
 */
using System.Numerics;

namespace Halyard.Game.Common.Shapes;

public interface IBox : ITopology
{
    Vector3 Size { get; }
    Quaternion Rotation { get; }
    Vector3 Center { get; }
}
