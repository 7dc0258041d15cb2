using System.Numerics;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>Helper functions for the formulas of driving.</summary>
internal static class DrivingMaths
{
    /// <summary>The sign of a number: -1 for negative ones, else 1. Zero counts as positive: the formulas rely on it.</summary>
    public static float Sign(this float value) => value < 0 ? -1 : 1;

    public static float Clamp01(this float value) => Math.Clamp(value, 0, 1);

    public static bool IsZero(this float value) => MathF.Abs(value) < 1e-5f;

    /// <summary>A vector of the world in the axes of a rotation.</summary>
    public static Vector3 Unturn(this Quaternion rotation, Vector3 vector) => Vector3.Transform(vector, Quaternion.Conjugate(rotation));
}
