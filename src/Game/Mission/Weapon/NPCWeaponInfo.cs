using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A weapon in the hands of somebody else than the hero.</summary>
[Database("people-weapons", "NPCWeapon")]
public sealed class NPCWeaponInfo : ContentInfo
{
    public WeaponType WeaponType { get; init; }
    public DamageType DamageType { get; init; }
    public float Damage { get; init; }
    public float EquilibriumDamage { get; init; }

    /// <summary>Shots or blows a second.</summary>
    public float FireRate { get; init; }

    public int CartridgeClipSize { get; init; }

    /// <summary>Reloads a second.</summary>
    public float ReloadSpeed { get; init; }

    public float MaxRange { get; init; }

    [MinMaxRange(0, 1)]
    public float RangeModifier { get; init; } = 1;

    public float StartScatter { get; init; }
    public float Stability { get; init; }
    public float ScatterRecoveryTime { get; init; }
    public int BulletsCount { get; init; } = 1;

    /// <summary>He likes to stand between these two distances.</summary>
    public float MinUsageDistance { get; init; }

    public float MaxUsageDistance { get; init; }
    public Key<StatusEffectInfo> StatusEffectType { get; init; }
    public string Explosion { get; init; } = "";
    public ProjectileShot Projectile { get; init; }
}
