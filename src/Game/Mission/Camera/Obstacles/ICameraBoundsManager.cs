using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>Spaces that no camera may enter.</summary>
public interface ICameraBoundsManager : IBean
{
    /// <summary>Whether a place lies in such a space, and the place above it where a camera may be.</summary>
    bool BorderPosition(Vector3 sourcePosition, out Vector3 nearestPosition);
}
