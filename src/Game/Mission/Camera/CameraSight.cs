using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Common;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Camera;

public static class CameraSight
{
    /// <summary>
    /// Whether the player could notice something appear or vanish there: it is in the picture or just beside it, and no house or hill hides it.
    /// </summary>
    public static bool Sees(this ICameraManager camera, Vector3 spot)
        => camera.WorldToViewportPoint(spot) is { Z: > 0, X: > -0.1f and < 1.1f, Y: > -0.15f and < 1.15f }
            && camera.HasClearWayTo(spot);

    /// <summary>Whether no house or hill stands between the camera and a spot, be it in the picture or not.</summary>
    public static bool HasClearWayTo(this ICameraManager camera, Vector3 spot) => camera.IsClearTo(spot, MissionLayers.FixedGround(World.Running!.Layers));

    /// <summary>Whether the picture shows a spot.</summary>
    public static bool Shows(this ICameraManager camera, Vector3 spot)
        => camera.WorldToViewportPoint(spot) is { X: > 0 and < 1, Y: > 0 and < 1 } && camera.Sees(spot);

    /// <summary>
    /// Whether the picture shows somebody who stands there: from the chest up no house, hill or vehicle hides him, and he is no mere dot.
    /// </summary>
    public static bool ShowsPerson(this ICameraManager camera, Vector3 feet)
    {
        const float chest = 1.2f, leastPart = 0.04f;    // of the picture's height
        Vector3 low = camera.WorldToViewportPoint(feet), high = camera.WorldToViewportPoint(feet + Person.Height * Vector3.UnitY);
        return high is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 } && high.Y - low.Y >= leastPart
            && camera.IsClearTo(feet + chest * Vector3.UnitY, MissionLayers.Cover(World.Running!.Layers));
    }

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

    private static bool IsClearTo(this ICameraManager camera, Vector3 spot, LayerMask obstacles)
        => !World.Running!.Physics.IsBlocked(camera.GetGameCameraPosition(), spot, obstacles);
}
