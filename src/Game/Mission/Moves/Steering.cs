using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Moves;

/// <summary>Converts stick and view to a world direction, for bodies that code moves.</summary>
internal static class Steering
{
    /// <summary>Degrees a second for each radian that the wish lies aside: less behind the body, more ahead of it.</summary>
    private const float MinExtraTurnSpeed = 180, MaxExtraTurnSpeed = 360;

    /// <summary>The horizontal direction that stick and view give, as long as the stick is pushed.</summary>
    public static Vector3 LevelWish(Vector3 look, float forwardInput, float sideInput) => look.Flat().Unit() * forwardInput + RightOf(look) * sideInput;

    public static Vector3 RightOf(Vector3 look) => Vector3.Cross(Vector3.UnitY, look).Unit();

    /// <summary>Angular speed in degrees a second toward a direction.</summary>
    public static float TurnRate(Transform body, Vector3 wish)
    {
        if (wish.Flat().LengthSquared() < 1e-6f) return 0;
        var local = body.DirectionToLocal(wish);
        return MathF.Atan2(local.X, local.Z) * Numbers.Lerp(MinExtraTurnSpeed, MaxExtraTurnSpeed, local.Z);
    }

    /// <summary>The horizontal heading after one step of drifting toward a direction, as something in the air does.</summary>
    public static Vector3 Drift(Vector3 forward, Vector3 wish, float delta) => Numbers.Lerp(forward.Flat().Unit(), wish, delta).Unit();
}
