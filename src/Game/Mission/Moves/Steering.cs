using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Moves;

/// <summary>Converts stick and view to a world direction, for bodies that code moves.</summary>
internal static class Steering
{
    /// <summary>Degrees a second for each radian that the wish lies aside: less behind the body, more ahead of it.</summary>
    private const float MinExtraTurnSpeed = 180, MaxExtraTurnSpeed = 360;

    /// <summary>The level direction that the stick asks for, as long as it is pushed.</summary>
    public static Vector3 LevelWish(Vector3 look, float forwardInput, float sideInput) => look.Flat().Unit() * forwardInput + RightOf(look) * sideInput;

    public static Vector3 RightOf(Vector3 look) => Vector3.Cross(Vector3.UnitY, look).Unit();

    /// <summary>Degrees a second by which a body turns to the right toward a wish.</summary>
    public static float TurnRate(Transform body, Vector3 wish)
    {
        if (wish.Flat().LengthSquared() < 1e-6f) return 0;
        var local = body.DirectionToLocal(wish);
        return MathF.Atan2(local.X, local.Z) * Numbers.Lerp(MinExtraTurnSpeed, MaxExtraTurnSpeed, local.Z);
    }

    /// <summary>The level heading after one step of being drawn toward a wish, as something in the air is.</summary>
    public static Vector3 Drift(Vector3 forward, Vector3 wish, float delta) => Numbers.Lerp(forward.Flat().Unit(), wish, delta).Unit();
}
