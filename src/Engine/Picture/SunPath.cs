using System.Numerics;

namespace Halyard.Engine.Picture;

/// <summary>The sun's path on an early summer's day at 38 degrees north.</summary>
public static class SunPath
{
    private const float Latitude = 38 * MathF.PI / 180;
    private const float Season = 14 * MathF.PI / 180;

    /// <summary>Rotation of the city, in radians, so that the evening sun looks straight into its main street.</summary>
    private const float StreetTurn = 0.235f;

    /// <summary>Direction to the sun, below the horizon at night. It sets toward -x.</summary>
    public static Vector3 At(float hour)
    {
        float turn = (hour - 12) * MathF.PI / 12;
        float up = MathF.Sin(Latitude) * MathF.Sin(Season) + MathF.Cos(Latitude) * MathF.Cos(Season) * MathF.Cos(turn);
        float south = MathF.Sin(Latitude) * MathF.Cos(Season) * MathF.Cos(turn) - MathF.Cos(Latitude) * MathF.Sin(Season);
        return Vector3.Transform(new(-MathF.Cos(Season) * MathF.Sin(turn), up, south), Matrix4x4.CreateRotationY(StreetTurn));
    }
}
