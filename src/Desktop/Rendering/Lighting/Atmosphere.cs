using System.Numerics;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>Atmospheric scattering: the colours of a clear sky for any position of the sun, from the way air, haze and ozone scatter light.</summary>
internal readonly struct Atmosphere(float haze)
{
    // Kilometres from the middle of the earth.
    private const float Ground = 6360;
    private const float Top = 6460;

    // Kilometres over which each of them thins out to a third; ozone is a layer at its height.
    private const float AirHeight = 8;
    private const float HazeHeight = 1.2f;
    private const float OzoneHeight = 25;

    private const int Steps = 20;

    private static readonly Vector3 Air = new(0.0058f, 0.01356f, 0.0331f);
    private static readonly Vector3 Ozone = new(0.00065f, 0.00188f, 0.000085f);

    private readonly float hazeScatter = 0.004f * haze;
    private readonly float hazeLoss = 0.0084f * haze;

    /// <summary>Transmitted sunlight at a height, for the cosine between the sun and the zenith.</summary>
    public Vector3 Sunlight(float height, float up)
    {
        float r = Ground + height, side = MathF.Sqrt(MathF.Max(0, 1 - up * up));
        if (up < 0 && r * side < Ground) return Vector3.Zero;
        float slant = side * r / (Ground + OzoneHeight);
        float ozoneWay = height > OzoneHeight + 10 ? 0 : 20 / MathF.Sqrt(MathF.Max(0.02f, 1 - slant * slant));
        return Exp(-Air * Way(AirHeight, r, up, side) - new Vector3(hazeLoss * Way(HazeHeight, r, up, side)) - Ozone * ozoneWay);
    }

    /// <summary>Radiance toward an observer on the ground; a white wall that faces the sun above the air has radiance 1.</summary>
    public Vector3 Radiance(Vector3 to, Vector3 sun)
    {
        float up = MathF.Max(to.Y, 0.002f), cosine = Vector3.Dot(to, sun);
        float length = -Ground * up + MathF.Sqrt(Ground * Ground * up * up + Top * Top - Ground * Ground);
        // Both without 1/pi, because of the unit above.
        const float g = 0.76f;
        float airPhase = 3 / 16f * (1 + cosine * cosine);
        float hazePhase = 3 / 8f * (1 - g * g) * (1 + cosine * cosine) / ((2 + g * g) * MathF.Pow(1 + g * g - 2 * g * cosine, 1.5f));
        Vector3 light = default, left = Vector3.One;
        for (int i = 0; i < Steps; i++)
        {
            float from = length * i * i / (Steps * Steps), until = length * (i + 1) * (i + 1) / (Steps * Steps);
            var p = new Vector3(0, Ground, 0) + to with { Y = up } * ((from + until) / 2);
            float r = p.Length(), height = r - Ground, sunUp = Vector3.Dot(p, sun) / r;
            float thin = MathF.Exp(-height / AirHeight), low = MathF.Exp(-height / HazeHeight);
            var loss = Air * thin + new Vector3(hazeLoss * low) + Ozone * MathF.Max(0, 1 - MathF.Abs(height - OzoneHeight) / 15);
            var kept = Exp(-loss * (until - from));
            // Light that was scattered more than once comes from everywhere and reaches a little round the earth.
            var again = Sunlight(height + 4, MathF.Min(1, sunUp + 0.12f)) * 0.38f;
            var once = (Air * thin * airPhase + new Vector3(hazeScatter * low * hazePhase)) * Sunlight(height, sunUp);
            var scattered = once + (Air * thin + new Vector3(hazeScatter * low)) * 0.25f * again;
            light += left * scattered * (Vector3.One - kept) / loss;
            left *= kept;
        }
        return light;
    }

    /// <summary>Optical depth of the way to space, relative to air as dense as at the ground. In closed form, so no tables are needed.</summary>
    private static float Way(float thickness, float r, float up, float side)
    {
        float x = r / thickness, density = thickness * MathF.Exp((Ground - r) / thickness);
        if (up >= 0) return density * Bend(x, up);
        float lowest = x * side;
        return density * (2 * MathF.Exp(x - lowest) * Bend(lowest, 0) - Bend(x, -up));
    }

    private static float Bend(float x, float cosine)
    {
        float c = MathF.Sqrt(MathF.PI / 2 * x);
        return c / ((c - 1) * cosine + 1);
    }

    private static Vector3 Exp(Vector3 v) => new(MathF.Exp(v.X), MathF.Exp(v.Y), MathF.Exp(v.Z));
}
