using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Camera;

/// <summary>Chooses from which side the hero strikes, so that his own back hides neither hand, foot nor target from the player.</summary>
public static class StrikingSide
{
    /// <summary>
    /// Degrees to the right of the view at which he likes to have his target, or else to the left, so that the player sees both; and the angle at which he
    /// chooses the left. All are mirrored while the camera looks over his left shoulder.
    /// </summary>
    private const float RightSide = 35, LeftSide = -65, BetweenSides = -25;

    /// <param name="way">The direction in which he sees his target now.</param>
    /// <param name="view">The level direction in which the player looks.</param>
    /// <param name="isSeenFromLeft">Whether the camera looks over his left shoulder.</param>
    /// <returns>The one in which he shall see it when his blow lands.</returns>
    public static Vector3 Choose(Vector3 way, Vector3 view, bool isSeenFromLeft)
    {
        float hand = isSeenFromLeft ? -1 : 1, angle = Vectors.SignedAngle(view, way, Vector3.UnitY) * hand;
        float side = angle < BetweenSides ? MathF.Min(angle, LeftSide) : MathF.Max(angle, RightSide);
        return Vector3.Transform(way, Rotations.Yaw((side - angle) * hand));
    }
}
