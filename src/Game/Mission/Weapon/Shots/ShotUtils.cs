using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Weapon.Shots;

/// <summary>Computes shots: scatter, the ray cast and the damage. A bullet behaves the same whoever fires it.</summary>
public static class ShotUtils
{
    public const float MaxRayLength = 400;

    /// <summary>The time since the last shot of a gun whose scatter has fully recovered.</summary>
    public const float Rested = float.PositiveInfinity;

    private const float BoundsExitOffset = 0.1f;

    /// <summary>Distance behind the muzzle at which a ray starts, so that a barrel that pokes through a wall does not shoot through it.</summary>
    private const float RayCastOffsetZ = -1;

    private const float HeadshotDamageMultiplier = 2, ReduceDamageMultiplier = 0, ReduceEquilibriumMultiplier = 0;

    public static float GetAttackDelay(IBallistics weapon) => 1 / weapon.FireRate;

    public static float GetRechargeTime(IBallistics weapon) => 1 / weapon.ReloadSpeed;

    public static bool NeedToDisplayAmmoForWeapon(IWeapon weapon)
        => weapon.HasRange() && weapon.WeaponType is not (WeaponType.LaserVision or WeaponType.StaminaRanged or WeaponType.StaminaProjectile);

    // Scatter.

    public static float GetScatterValue(IBallistics weapon, float timeSinceLastShot)
    {
        float recovery = weapon.Shot.ScatterRecoveryTime;
        if (Numbers.Approximately(weapon.Stability, 0) || Numbers.Approximately(recovery, 0) || timeSinceLastShot > recovery)
            return weapon.Shot.StartScatter;
        return weapon.Shot.StartScatter + (1 / weapon.Stability + weapon.Shot.StartScatter) * MathF.Pow(0.1f, timeSinceLastShot / recovery);
    }

    /// <summary>Draws a random offset across the shot, at most the scatter value up or down and to either side.</summary>
    public static Vector3 GetScatterVector(RandomSource random, float scatterValue, Vector3 shotDirection)
    {
        // The axes are the shot's own: those of the world would flatten the pattern to a line for a shot toward east or west.
        var frame = Rotations.Look(shotDirection);
        float up = random.Range(-scatterValue, scatterValue), aside = random.Range(-scatterValue, scatterValue);
        return Vector3.Transform(new Vector3(-aside, up, 0), frame);
    }

    /// <summary>The shot vector: the direction with scatter, as long as the distance.</summary>
    public static Vector3 MakePreshotDirection(RandomSource random, IBallistics weapon, float timeSinceLastShot, Vector3 direction, float distance)
    {
        direction = direction.Unit();
        return (direction + GetScatterVector(random, GetScatterValue(weapon, timeSinceLastShot), direction)) * distance;
    }

    // Rays.

    /// <summary>Casts a shot vector. The filter's <see cref="QueryFilter.Except"/> keeps a shooter from hitting himself.</summary>
    public static ShotResult MakePreshot(PhysicsSpace physics, IWeaponModifier? modifier, Vector3 fromPosition, Vector3 toDirection,
        QueryFilter shootLayerMask, bool useRaycastOffset)
    {
        var (from, direction, length) = (fromPosition, toDirection.Unit(), toDirection.Length());
        if (modifier != null) from = modifier.BoundsExitPoint(from, toDirection, length);
        if (modifier is DefaultWeaponModifier && useRaycastOffset) from += direction * RayCastOffsetZ;
        var hit = BulletWay.Ray(physics, from, direction, length, shootLayerMask);
        if (hit.Collider is not { } collider)
            return new(null, RuntimeIDUtils.UndefinedID, fromPosition + toDirection, toDirection, toDirection, length, Missed: true);
        var part = collider.Object.Find<Hittable>() ?? collider.Object.FindUpwards<HitZones>()?.Find(from, direction, hit.Distance);
        return new(part, RuntimeIDUtils.OwnerOf(collider), hit.Point, toDirection, hit.Normal, hit.Distance, Missed: false) { RayHit = hit };
    }

    /// <summary>The point just outside a box at which a ray leaves it; the ray's start if it does not pass through the box.</summary>
    /// <param name="bounds">In the local space of <paramref name="localTransform"/>.</param>
    /// <param name="localTransform">What carries the box.</param>
    /// <param name="rayStartPoint">In the world.</param>
    /// <param name="rayDirection">In the world.</param>
    /// <param name="rayDistance">Length of the ray.</param>
    public static Vector3 BoundsExitPoint(Box bounds, Transform localTransform, Vector3 rayStartPoint, Vector3 rayDirection, float rayDistance)
    {
        var (start, way) = (localTransform.ToLocal(rayStartPoint), localTransform.DirectionToLocal(rayDirection).Unit());
        float enter = 0, leave = rayDistance;
        for (int axis = 0; axis < 3; axis++)
        {
            if (MathF.Abs(way[axis]) < 1e-6f)
            {
                if (start[axis] < bounds.Min[axis] || start[axis] > bounds.Max[axis]) return rayStartPoint;
                continue;
            }
            float first = (bounds.Min[axis] - start[axis]) / way[axis], second = (bounds.Max[axis] - start[axis]) / way[axis];
            (enter, leave) = (MathF.Max(enter, MathF.Min(first, second)), MathF.Min(leave, MathF.Max(first, second)));
        }
        return enter > leave ? rayStartPoint : localTransform.ToWorld(start + way * (leave + BoundsExitOffset));
    }

    /// <summary>Limits a direction around the muzzle's forward axis. The angles are in radians; the result is not normalised.</summary>
    public static Vector3 GetClampDirection(Transform muzzleForShot, Vector3 dirVector, float xMaxAngle, float yMaxAngle)
    {
        // The cosine leaves a gun far freer sideways than up and down, and the vehicles' angles are tuned to that.
        var limit = new Vector3(MathF.Cos(xMaxAngle), MathF.Sin(yMaxAngle), 1);
        var least = (-limit) with { Z = MathF.Cos(MathF.Max(xMaxAngle, yMaxAngle)) };
        return muzzleForShot.DirectionToWorld(Vector3.Clamp(muzzleForShot.DirectionToLocal(dirVector), least, limit));
    }

    /// <summary>Whether a shot that hit a vehicle goes on into a seated person, who counts as an upright cylinder on the seat.</summary>
    public static bool CheckBodyAtPositionHit(Vector3 hitPoint, Vector3 hitDirection, Transform sitTransform, float cylinderRadius,
        float cylinderHeight, out Vector3 hitPos)
    {
        hitPos = Vector3.Zero;
        if (Vector3.Dot((hitPoint - sitTransform.Position).Unit(), hitDirection.Unit()) > 0) return false;
        var (start, way) = (sitTransform.ToLocal(hitPoint), sitTransform.DirectionToLocal(hitDirection.Unit()));
        float a = way.Flat().LengthSquared(), b = 2 * Vector3.Dot(start.Flat(), way.Flat());
        float c = start.Flat().LengthSquared() - cylinderRadius * cylinderRadius;
        if (a < 1e-8f)
        {
            // Along the axis the shot meets no side, only the top or the bottom.
            if (c <= 0) hitPos = sitTransform.ToWorld(start.WithY(Math.Clamp(start.Y, 0, cylinderHeight)));
            return c <= 0;
        }
        float discriminant = b * b - 4 * a * c;
        if (discriminant < 0) return false;
        var entry = start + way * ((-b - MathF.Sqrt(discriminant)) / (2 * a));
        var exit = start + way * ((-b + MathF.Sqrt(discriminant)) / (2 * a));
        hitPos = sitTransform.ToWorld(entry);
        return IsWithin(entry.Y) || IsWithin(exit.Y);

        bool IsWithin(float height) => height >= -1e-4f && height <= cylinderHeight;
    }

    // Damage.

    /// <summary>The damage of one pellet.</summary>
    public static float CalculateDamage(IBallistics weapon, Hittable? hitObj, float shotRange, float heat)
        => weapon.Damage / weapon.Shot.BulletsCount
            * GetBodyPartDamageMultiplier(hitObj?.GetBodyPartType() ?? BodyPartType.Body)
            * GetRangeDamageMultiplier(shotRange, weapon.Shot.MaxRange, weapon.Shot.RangeModifier)
            * (heat < weapon.OverclockBorder ? 1 : 1 + weapon.OverclockDamage);

    public static float CalculateEquilibriumDamage(IBallistics weapon, Hittable? hitObj)
        => weapon.EquilibriumDamage * GetBodyPartEquilibriumMultiplier(hitObj?.GetBodyPartType() ?? BodyPartType.Body);

    public static float GetRangeDamageMultiplier(float currentRange, float weaponMaxRange, float rangeModifier)
        => currentRange < weaponMaxRange ? 1 : MathF.Pow(rangeModifier, currentRange / weaponMaxRange);

    public static float GetBodyPartDamageMultiplier(BodyPartType bodyPartType) => bodyPartType switch
    {
        BodyPartType.Body => 1,
        BodyPartType.Head => HeadshotDamageMultiplier,
        BodyPartType.Shield => ReduceDamageMultiplier,
        _ => throw new ArgumentOutOfRangeException(nameof(bodyPartType)),
    };

    public static float GetBodyPartEquilibriumMultiplier(BodyPartType bodyPartType) => bodyPartType switch
    {
        BodyPartType.Body or BodyPartType.Head => 1,
        BodyPartType.Shield => ReduceEquilibriumMultiplier,
        _ => throw new ArgumentOutOfRangeException(nameof(bodyPartType)),
    };
}
