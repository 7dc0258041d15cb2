/*
 * Lets NPC code fire a vehicle's gun by wrapping its weapon record as an INPCRangeWeapon. ArmMain
 * looks the gun up and puts it into a new NPCWeaponConfig, and from then on each stat is read
 * straight from the record. Only the model, the hiding while running, the sight and HasRange are
 * fixed here.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Weapon.Projectiles;

namespace Halyard.Game.Mission.NPC.Arms;

/// <summary>A vehicle's gun that somebody else than the hero fires.</summary>
public sealed class MountedGun(RangeWeaponInfo gun) : INPCRangeWeapon
{
    /// <summary>The main gun of a vehicle, loaded. None where it has none.</summary>
    public static NPCWeaponConfig? ArmMain(VehicleInfo vehicle, IDatabaseManager database)
        => vehicle.MainGunAvailable && database.GetInfo(vehicle.MainGunWeaponName) is RangeWeaponInfo gun ? new(new MountedGun(gun)) : null;

    public WeaponType WeaponType => gun.WeaponType;
    public Template? GameplayModel => null;
    public float Damage => gun.Damage;
    public float EquilibriumDamage => gun.EquilibriumDamage;
    public DamageType DmgType => gun.DmgType;
    public bool IsHideDuringRunning => false;
    public float FireRate => gun.FireRate;
    public float ReloadSpeed => gun.ReloadSpeed;
    public float Stability => gun.Stability;
    public int CartridgeClipSize => gun.CartridgeClipSize;
    public ShotPlan Shot => gun.Shot;
    public string StatusEffectType => gun.StatusEffectType;
    public float AlarmRange => gun.AlarmRange;
    public string SightType => VisualEffectType.LaserLightTracer;
    /// <summary>
    /// A gun that launches nothing gives the default value here and null as its prefab.
    /// NPCShootManager then creates no projectile for it and spends no ammunition.
    /// </summary>
    public ProjectileShot Projectile => (gun as ProjectileWeaponInfo)?.Projectile ?? default;

    public Template? ProjectilePrefab => gun is ProjectileWeaponInfo launcher
        ? ProjectileTemplates.Get(launcher.Projectile, launcher.Explosion, launcher.VoidZoneType.ToString(), launcher.VoidZoneRadius) : null;

    public bool HasRange() => true;
}
