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

    /// <summary>Whether the picture shows a spot.</summary>
    public static bool Shows(this ICameraManager camera, Vector3 spot)
        => camera.WorldToViewportPoint(spot) is { X: > 0 and < 1, Y: > 0 and < 1 } && camera.Sees(spot);

    /// <summary>The middle of what somebody sees who looks in a direction: so many metres ahead, or nearer where a wall stands.</summary>
    /// <param name="feet">Where he stands.</param>
    public static Vector3 FocusFrom(Vector3 feet, Vector3 way, float metres)
    {
        const float nearest = 8, beforeWall = 3;
        var world = World.Running!;
        var eyes = feet + 1.6f * Vector3.UnitY;
        var wall = world.Physics.Ray(eyes, way, metres + beforeWall, MissionLayers.FixedGround(world.Layers));
        return feet + way * MathF.Max(nearest, wall.Found ? wall.Distance - beforeWall : metres);
    }
}
