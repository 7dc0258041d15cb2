/*
 * Puts a point that lies in water at the surface height the water manager reports, keeping its X
 * and Z, and returns whether it did; other points come back unchanged.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Location.Water;

[Singleton]
public sealed class WaterCameraBoundsManager : Component, IWaterCameraBoundsManager
{
    [Inject] private IWaterManager waterManager = null!;

    public bool BorderPosition(Vector3 sourcePosition, out Vector3 nearestPosition)
    {
        bool isInWater = waterManager.IsInWater(sourcePosition, out float surface);
        nearestPosition = isInWater ? sourcePosition.WithY(surface) : sourcePosition;
        return isInWater;
    }
}
