namespace Halyard.Game.Content;

/// <summary>A weapon that fires projectiles, which explode where they end.</summary>
public class ProjectileWeaponInfo : RangeWeaponInfo
{
    public ProjectileShot Projectile { get; init; }
    public ExplosionType Explosion { get; init; } = ExplosionType.NoExplosion;

    /// <summary>The hazard zone that the projectile leaves behind.</summary>
    public Key<VoidZoneInfo> VoidZoneType { get; init; }

    public float VoidZoneRadius { get; init; }
}

public enum GrenadeType { Usual = 0, Freeze = 1, Dance = 2, Molotov = 3, Electric = 4 }

/// <summary>A grenade, thrown along an arc.</summary>
public sealed class GrenadeWeaponInfo : ProjectileWeaponInfo
{
    public GrenadeType GrenadeType { get; init; }
    public override bool IsConsumableWeapon { get; init; } = true;
}
