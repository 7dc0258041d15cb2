using System.Numerics;

namespace Halyard.Game.Mission.Weapon.Projectiles;

/// <summary>The launcher of a projectile, which converts its report to a hit and an explosion, and returns it to the pool.</summary>
public interface IProjectileCollisionReceiver
{
    void OnProjectileCollisionEnter(ProjectileCollisionEnterResult result);
}

/// <param name="Projectile">The one that reports.</param>
/// <param name="ShotHittableID">The runtime id of what it touched; -1 for scenery and for a timeout.</param>
/// <param name="HitPosition">Where it touched.</param>
/// <param name="ShootDirection">Points into what it touched.</param>
public readonly record struct ProjectileCollisionEnterResult(Projectile Projectile, int ShotHittableID, Vector3 HitPosition,
    Vector3 ShootDirection);
