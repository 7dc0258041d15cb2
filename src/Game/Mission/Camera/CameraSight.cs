using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Common;

namespace Halyard.Game.Mission.Camera;

public static class CameraSight
{
    /// <summary>
    /// Whether the player could notice something appear or vanish there: it is in the picture or just beside it, and no house or hill hides it.
    /// </summary>
    public static bool Sees(this ICameraManager camera, Vector3 spot)
    {
        var world = World.Running!;
        return camera.WorldToViewportPoint(spot) is { Z: > 0, X: > -0.1f and < 1.1f, Y: > -0.15f and < 1.15f }
            && !world.Physics.IsBlocked(camera.GetGameCameraPosition(), spot, MissionLayers.FixedGround(world.Layers));
    }
}
