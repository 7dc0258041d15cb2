using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>Keeps the camera out of forbidden boxes.</summary>
public interface ICameraBoundsManager : IBean
{
    /// <summary>Whether a place lies in such a space, and the place above it where a camera may be.</summary>
    bool BorderPosition(Vector3 sourcePosition, out Vector3 nearestPosition);
}
