using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Common;

/// <summary>Computes the lead and the arc of projectiles.</summary>
public static class Ballistics
{
    private const float MinGrenadeSpeed = 4, MaxGrenadeSpeed = 20, GrenadePreDistance = 0.5f;
    private const float GrenadeThrowAngle = 40 * MathF.PI / 180;

    /// <summary>Movement of a target until a projectile of constant speed hits it; zero where that never happens.</summary>
    public static Vector3 GetShootPredictedOffset(Vector3 shootPosition, Vector3 targetPosition, Vector3 targetVelocity, float projectileSpeed)
    {
        // |way + velocity t| = speed t, squared: a t² + b t + c = 0. This form of its smallest positive root also holds for a = 0.
        var way = targetPosition - shootPosition;
        float a = targetVelocity.LengthSquared() - projectileSpeed * projectileSpeed, b = 2 * Vector3.Dot(targetVelocity, way),
            c = way.LengthSquared();
        float time = 2 * c / (MathF.Sqrt(b * b - 4 * a * c) - b);
        return time > 0 && float.IsFinite(time) ? targetVelocity * time : Vector3.Zero;
    }

    /// <summary>Velocity of a grenade that is thrown up at about 40 degrees and lands just before its target.</summary>
    public static Vector3 Throw(Vector3 from, Vector3 to, float gravity)
    {
        var direction = ((to - from).Unit() + Vector3.UnitY * GrenadeThrowAngle).Unit();
        float range = MathF.Max(Vector3.Distance(from, to) + (to.Y - from.Y) / MathF.Sin(GrenadeThrowAngle) - GrenadePreDistance, 0);
        return direction * Math.Clamp(MathF.Sqrt(range * gravity / MathF.Sin(2 * GrenadeThrowAngle)), MinGrenadeSpeed, MaxGrenadeSpeed);
    }

    /// <summary>Direction of the flatter of the two arcs to a point; 45 degrees where it is out of reach.</summary>
    public static Vector3 Lob(Vector3 from, Vector3 to, float speed, float gravity)
    {
        var way = to - from;
        float squared = speed * speed, across = way.Flat().Length();
        float root = squared * squared - gravity * (gravity * across * across + 2 * way.Y * squared);
        float angle = root < 0 ? MathF.PI / 4 : MathF.Atan2(squared - MathF.Sqrt(root), gravity * across);
        return (way.Flat().Unit() * MathF.Cos(angle) + Vector3.UnitY * MathF.Sin(angle)) * speed;
    }
}
