using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>The sun's path on an early summer's day at 38 degrees north.</summary>
public static class SunPath
{
    private const float Latitude = 38 * MathF.PI / 180;
    private const float Season = 14 * MathF.PI / 180;

    /// <summary>Rotation of the city, in radians, so that the evening sun looks straight into its main street.</summary>
    private const float StreetTurn = 0.235f;

    /// <summary>
    /// Hours by which the sun lags most while it is low, when that is, counted from noon, and how long before and after it begins and ends. Lower down its
    /// light would reach only roofs and upper floors, and nothing in a street would throw a shadow. So it lingers before it sets, as it hurries when it rises.
    /// </summary>
    private const float Lag = 0.6f, LagsAt = 6, LagsAround = 1.5f;

    /// <summary>Direction to the sun, below the horizon at night. It sets toward -x.</summary>
    public static Vector3 At(float hour)
    {
        hour -= MathF.Floor(hour / 24) * 24;
        float fromNoon = hour - 12, off = (MathF.Abs(fromNoon) - LagsAt) / LagsAround, near = MathF.Max(1 - off * off, 0);
        float turn = (fromNoon - MathF.Sign(fromNoon) * Lag * near * near) * MathF.PI / 12;
        float up = MathF.Sin(Latitude) * MathF.Sin(Season) + MathF.Cos(Latitude) * MathF.Cos(Season) * MathF.Cos(turn);
        float south = MathF.Sin(Latitude) * MathF.Cos(Season) * MathF.Cos(turn) - MathF.Cos(Latitude) * MathF.Sin(Season);
        return Vector3.Transform(new(-MathF.Cos(Season) * MathF.Sin(turn), up, south), Matrix4x4.CreateRotationY(StreetTurn));
    }
}
