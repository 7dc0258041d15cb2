using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Camera.Obstacles;

namespace Halyard.Game.Mission.Camera.Behaviours;

/// <summary>Metres between the line of sight and the walls on both sides of it.</summary>
internal readonly record struct SideRoom(float Left, float Right)
{
    /// <summary>The share of the free way back to the camera at which walls are looked for once more.</summary>
    private const float CloseToCamera = 0.9f;

    /// <summary>Looks for walls beside the subject, and beside the camera or what is behind the subject before it.</summary>
    /// <param name="target">Whom the camera follows, who is never a wall.</param>
    /// <param name="anchor">The orbited point.</param>
    /// <param name="back">From there to the camera.</param>
    /// <param name="right">Of the view, level.</param>
    /// <param name="reach">Metres within which a wall counts.</param>
    public static SideRoom Find(ICameraDummy dummy, Transform target, Vector3 anchor, Vector3 back, Vector3 right, float reach)
    {
        var behind = anchor + back.Unit() * (dummy.FreeWay(target, anchor, back) * CloseToCamera);
        return new(RoomTo(-right), RoomTo(right));

        float RoomTo(Vector3 side) => MathF.Min(dummy.FreeWay(target, anchor, side * reach), dummy.FreeWay(target, behind, side * reach));
    }

    /// <summary>The place nearest to the wanted one that is so many metres from both walls; between two that are too close to each other, the middle.</summary>
    /// <param name="place">Metres to the right of the orbited point.</param>
    public float Fit(float place, float room)
        => Left + Right < 2 * room ? (Right - Left) / 2 : Math.Clamp(place, room - Left, Right - room);
}
