using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Weapon.Projectiles;

namespace Halyard.Game.Mission.NPC.Arms;

public enum VisionResult { NotInVision = 0, InVision = 1, SeeYourself = 2 }

/// <summary>
/// Fires weapons for everybody but the hero: people, bosses, turrets, cars and the drone. The caller checks whether the weapon is ready.
/// </summary>
public interface INPCShootManager : IBean
{
    /// <summary>Whether the weapon may fire now. The call also starts and ends reloads.</summary>
    bool IsAvailableToShoot(NPCWeaponConfig config);

    VisionResult TargetInVision(Vector3 shootPosition, Transform target, Vector3 targetOffset, Transform shooterTransform);

    /// <summary>Fires a gun once. Its hits are applied in the next physics step, and only to what has a <see cref="Hittable"/>.</summary>
    void NPCShoot(int id, NPCWeaponConfig config, Transform muzzle, Vector3 shootPosition, Vector3 shootDirection);

    /// <summary>Shows for a moment at what a gun with a beam is aimed.</summary>
    void ShowSight(NPCWeaponConfig config, Transform muzzle, Vector3 target);

    /// <summary>Launches a rocket with lead, lobs what falls, or places a mine.</summary>
    /// <param name="id">The shooter.</param>
    /// <param name="config">A weapon that fires projectiles; others do nothing.</param>
    /// <param name="muzzle">Where it leaves.</param>
    /// <param name="shootPosition">Where the shooter is.</param>
    /// <param name="targetPosition">Where the target is now.</param>
    /// <param name="targetDeltaPosition">How far the target moved in the last physics step.</param>
    /// <returns>What was launched, if anything.</returns>
    Projectile? ShootProjectile(int id, NPCWeaponConfig config, Transform muzzle, Vector3 shootPosition, Vector3 targetPosition,
        Vector3 targetDeltaPosition);

    /// <summary>Throws a grenade. Does nothing with any other weapon.</summary>
    void ThrowGrenade(int id, NPCWeaponConfig config, Transform muzzle, Vector3 shootPosition, Vector3 targetPosition);
}
