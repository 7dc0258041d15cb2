/*
 * Gives TopologyExtension the centre and radius for its cube test.
 */
using System.Numerics;

namespace Halyard.Game.Common.Shapes;

public interface ISphere : ITopology
{
    Vector3 Center { get; }
    float Radius { get; }
}
