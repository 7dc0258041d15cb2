/*
 * Classifies weapons; an unset value reads as Melee, since None is -1.
 */
namespace Halyard.Game.Content;

public enum WeaponType
{
    None = -1, Melee = 0, Range = 10, Projectile = 20, Thrower = 30, Kinetic = 40, Grenade = 50, LaserVision = 60, AbilityWeapon = 70,
    StaminaRanged = 80, StaminaProjectile = 90,
}
