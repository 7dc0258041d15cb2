using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>The ballistic arc from one point to another.</summary>
internal static class RopeThrow
{
    /// <param name="start">From here.</param>
    /// <param name="final">To there.</param>
    /// <param name="maxHeightOffset">Metres that the highest point lies above the end, unless the start lies higher.</param>
    /// <param name="rangeOffset">Metres that it flies too far.</param>
    /// <param name="gravity">Negative, as it points downward.</param>
    public static Vector3 FindInitialVelocity(Vector3 start, Vector3 final, float maxHeightOffset, float rangeOffset, float gravity)
    {
        var level = (final - start).Flat();
        float apex = MathF.Max(final.Y + maxHeightOffset, start.Y);
        float upward = MathF.Sqrt((apex - start.Y) * -2 * gravity);
        float seconds = MathF.Sqrt((apex - start.Y) * -2 / gravity) + MathF.Sqrt(MathF.Max(0, apex - final.Y) * -2 / gravity);
        // Nobody is thrown away from where he should go, and nothing that is there already needs to fly.
        float range = MathF.Max(0, level.Length() + rangeOffset);
        return (level.Unit() * (seconds > 0 ? range / seconds : 0)).WithY(upward);
    }
}
