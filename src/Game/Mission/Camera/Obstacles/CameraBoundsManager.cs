/*
 * Looks through the active boxes for one that holds the given place and lifts the place to that
 * box's top. The first match in the list decides, and a place outside them all comes back
 * unchanged with false.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Location.Placed;

namespace Halyard.Game.Mission.Camera.Obstacles;

/// <summary>Moves the camera on top of the <see cref="CameraBounds"/> that it has entered.</summary>
[Singleton]
public sealed class CameraBoundsManager : HelperManager<CameraBounds>, ICameraBoundsManager
{
    public bool BorderPosition(Vector3 sourcePosition, out Vector3 nearestPosition)
    {
        nearestPosition = sourcePosition;
        for (int i = 0; i < ActiveObjects.Count; i++)
        {
            var bounds = ActiveObjects[i];
            if (!bounds.ContainsWorldPoint(sourcePosition)) continue;
            // The height is replaced in the box's own space, so the place moves along the box's up
            // axis even if the box is tilted.
            nearestPosition = bounds.Transform.ToWorld(bounds.Transform.ToLocal(sourcePosition).WithY(bounds.Value.Max.Y));
            return true;
        }

        return false;
    }
}
