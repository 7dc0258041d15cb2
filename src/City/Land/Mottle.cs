using System.Numerics;

namespace Halyard.City.Land;

/// <summary>Smooth noise over the whole map, for all that must not be even: groves, flowers, the colour of grass.</summary>
internal static class Mottle
{
    /// <summary>Noise from -1 to 1 with a wavelength in metres.</summary>
    public static float At(Vector2 point, float size)
    {
        var turn = point * (MathF.Tau / size);
        // Waves that bend each other at odd ratios show no grid.
        return (MathF.Sin(turn.X * 0.91f + 2 * MathF.Sin(turn.Y * 0.6f)) + MathF.Sin(turn.Y * 1.05f + 1.7f * MathF.Sin(turn.X * 0.43f + 1))) / 2;
    }
}
