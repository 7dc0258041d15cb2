using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Vehicle;

internal static class VehicleSight
{
    /// <summary>Distance beyond which a car is a speck, in metres.</summary>
    public const float Farthest = 220;

    /// <summary>Distance round a vehicle that counts as part of it, in metres: its shadow and its lights.</summary>
    private const float Margin = 2;

    /// <summary>Places above its roof that are looked for, in shares of its width and length.</summary>
    private static readonly Vector2[] Spots = [new(0, 0), new(0, 0.25f), new(0, -0.25f), new(0.5f, 0.5f), new(-0.5f, 0.5f), new(0.5f, -0.5f), new(-0.5f, -0.5f)];

    /// <summary>Whether the player could notice the middle of a vehicle at a place of its lane.</summary>
    public static bool SeesLane(this ICameraManager camera, Vector3 place) => camera.Sees(place + 1.5f * Vector3.UnitY);

    /// <summary>Whether the player could notice a vehicle vanish there. Far away it is a speck.</summary>
    public static bool WouldMiss(this ICameraManager camera, VehicleInfo info, Vector3 position, Quaternion rotation)
        => Vector3.Distance(camera.GetGameCameraPosition(), position) < Farthest && camera.Sees(info, position, rotation);

    /// <summary>Whether the player could notice a vehicle appear there, which may come nearer.</summary>
    public static bool Sees(this ICameraManager camera, VehicleInfo info, Vector3 position, Quaternion rotation)
    {
        var size = info.VehicleDimensions;
        foreach (var spot in Spots)
        {
            var offset = new Vector3(spot.X * size.X, size.Y + 0.3f, spot.Y * (size.Z + Margin * 2));
            if (camera.Sees(position + Vector3.Transform(offset, rotation))) return true;
        }
        return false;
    }
}
