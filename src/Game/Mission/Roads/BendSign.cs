using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Roads;

/// <summary>A sign in a bend, which points to where the way leads out of it.</summary>
internal static class BendSign
{
    /// <summary>Degrees off the way that leads there by which a sign points at least: else whoever comes along it would see only its edge.</summary>
    private const float LeastSlant = 50;

    /// <param name="into">The way that leads there.</param>
    /// <param name="turn">Degrees by which it turns to the right.</param>
    public static Standpoint At(Vector3 place, Vector3 into, float turn)
        => new(place, Rotations.Look(Vector3.Transform(into.Flat(), Rotations.Yaw(MathF.CopySign(MathF.Max(MathF.Abs(turn), LeastSlant), turn)))));
}
