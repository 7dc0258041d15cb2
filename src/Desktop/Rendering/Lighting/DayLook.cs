using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>Hand-tuned grading of an hour of the day. Everything else follows from the sun's position.</summary>
/// <param name="Exposure">What the picture's light is multiplied by.</param>
/// <param name="Lamps">0 by day, 1 when street lamps, windows and cars shine.</param>
/// <param name="Fog">Share of the view lost on the first metre at street level.</param>
/// <param name="Shade">Colour that dark tones lean to.</param>
/// <param name="Shine">Colour that bright tones lean to.</param>
internal readonly record struct DayLook(
    float Hour, float Exposure, float Lamps, float Fog, float Clouds, float Saturation, float Contrast, Vector3 Shade, Vector3 Shine, float Haze = 1)
{
    private static readonly DayLook[] Day =
    [
        new(0.0f, 1.15f, 1.0f, 0.0014f, 0.20f, 1.14f, 1.22f, new(0.84f, 0.97f, 1.22f), new(1.05f, 1.00f, 0.94f)),
        new(4.2f, 1.15f, 1.0f, 0.0018f, 0.25f, 1.14f, 1.22f, new(0.84f, 0.97f, 1.22f), new(1.05f, 1.00f, 0.94f)),
        new(5.1f, 1.00f, 0.8f, 0.0022f, 0.32f, 1.14f, 1.12f, new(0.90f, 0.95f, 1.16f), new(1.06f, 1.00f, 0.93f)),
        new(6.0f, 0.53f, 0.3f, 0.0015f, 0.30f, 1.24f, 1.09f, new(0.95f, 0.98f, 1.07f), new(1.12f, 0.99f, 0.84f)),
        new(6.7f, 0.45f, 0.0f, 0.0014f, 0.29f, 1.20f, 1.05f, new(0.95f, 0.97f, 1.08f), new(1.08f, 0.99f, 0.89f)),
        new(7.5f, 0.32f, 0.0f, 0.0010f, 0.30f, 1.14f, 1.06f, new(0.95f, 0.98f, 1.08f), new(1.04f, 1.00f, 0.95f)),
        new(12.0f, 0.235f, 0.0f, 0.0004f, 0.28f, 1.21f, 1.12f, new(0.95f, 0.98f, 1.08f), new(1.05f, 1.00f, 0.94f)),
        new(16.0f, 0.27f, 0.0f, 0.0006f, 0.28f, 1.21f, 1.10f, new(0.95f, 0.98f, 1.08f), new(1.04f, 1.00f, 0.95f)),
        new(17.3f, 0.45f, 0.0f, 0.0014f, 0.29f, 1.20f, 1.05f, new(0.95f, 0.97f, 1.08f), new(1.08f, 0.99f, 0.89f)),
        new(18.0f, 0.53f, 0.3f, 0.0015f, 0.30f, 1.24f, 1.09f, new(0.95f, 0.98f, 1.07f), new(1.12f, 0.99f, 0.84f)),
        new(18.9f, 1.00f, 0.8f, 0.0016f, 0.32f, 1.14f, 1.12f, new(0.90f, 0.95f, 1.16f), new(1.06f, 1.00f, 0.93f)),
        new(19.8f, 1.15f, 1.0f, 0.0014f, 0.25f, 1.14f, 1.22f, new(0.84f, 0.97f, 1.22f), new(1.05f, 1.00f, 0.94f)),
        new(24.0f, 1.15f, 1.0f, 0.0014f, 0.20f, 1.14f, 1.22f, new(0.84f, 0.97f, 1.22f), new(1.05f, 1.00f, 0.94f)),
    ];

    /// <param name="hour">Any number; a day has 24.</param>
    /// <param name="haze">0 for a clear day, 1 for thick air, warm light and few clouds to be told apart.</param>
    public static DayLook At(float hour, float haze)
    {
        hour -= MathF.Floor(hour / 24) * 24;
        int next = 1;
        while (Day[next].Hour < hour) next++;
        var look = Between(Day[next - 1], Day[next], hour);
        if (haze <= 0) return look;
        return look with
        {
            Fog = Ratio(look.Fog, 0.011f, haze),
            Haze = Mix(1, 4, haze),
            Clouds = Mix(look.Clouds, 0.15f, haze),
            Contrast = Mix(look.Contrast, 1.08f, haze),
            Shine = Vector3.Lerp(look.Shine, new(1.07f, 1, 0.90f), haze),
        };
    }

    /// <summary>The share of households that are still or already up, and have a light on once it is dark.</summary>
    public static float Awake(float hour)
    {
        const float bedtime = 22, midnightOil = 26.5f, alarm = 29, breakfast = 31, nightOwls = 0.1f, most = 0.85f;
        hour -= MathF.Floor((hour - 12) / 24) * 24;
        float asleep = Numbers.SmoothStep(0, 1, (hour - bedtime) / (midnightOil - bedtime)) - Numbers.SmoothStep(0, 1, (hour - alarm) / (breakfast - alarm));
        return Mix(most, nightOwls, asleep);
    }

    private static DayLook Between(in DayLook a, in DayLook b, float hour)
    {
        float t = (hour - a.Hour) / (b.Hour - a.Hour);
        // Eyes and films work in ratios, so exposure and fog are mixed as such.
        return new(
            hour, Ratio(a.Exposure, b.Exposure, t), Mix(a.Lamps, b.Lamps, t), Ratio(a.Fog, b.Fog, t), Mix(a.Clouds, b.Clouds, t),
            Mix(a.Saturation, b.Saturation, t), Mix(a.Contrast, b.Contrast, t), Vector3.Lerp(a.Shade, b.Shade, t), Vector3.Lerp(a.Shine, b.Shine, t));
    }

    private static float Mix(float a, float b, float t) => a + (b - a) * t;

    private static float Ratio(float a, float b, float t) => a * MathF.Pow(b / a, t);
}
