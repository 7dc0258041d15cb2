using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Mission.Weapon.Projectiles;

namespace Halyard.Game.Mission.NPC.Arms;

/// <summary>A weapon of people other than the hero.</summary>
[Database("people-weapons", "NPCWeapon")]
public class NPCWeaponInfo : ContentInfo, IWeapon
{
    public WeaponType WeaponType { get; init; }
    public DamageType DamageType { get; init; }
    public float Damage { get; init; }
    public float EquilibriumDamage { get; init; }

    /// <summary>Shots or blows a second.</summary>
    public float FireRate { get; init; } = 1;

    /// <summary>A file of content/models/weapons; empty for bare hands, and for what is part of the body.</summary>
    public string Model { get; init; } = "";

    public DamageType DmgType => DamageType;
    public bool IsHideDuringRunning => false;
    public Template? GameplayModel => Model != "" ? WeaponModels.Get(Model) : null;

    public bool HasRange() => true;

    public override IEnumerable<string> GetModels() => Model != "" ? ["weapons/" + Model] : [];
}

public sealed class NPCMeleeWeaponInfo : NPCWeaponInfo
{
    public Key<MeleeFightMoveInfo>[] MeleeFightMoveInfos { get; init; } = [];

    /// <summary>Stops shots and blows from the front.</summary>
    public bool IsShield { get; init; }
}

/// <summary>Properties of a gun for the firing service, beyond its stats.</summary>
public interface INPCRangeWeapon : IRangeWeapon
{
    string StatusEffectType { get; }
    float AlarmRange { get; }

    /// <summary>The beam that lies on its target for a moment before a shot, and between two of them.</summary>
    string SightType { get; }

    ProjectileShot Projectile => default;
    Template? ProjectilePrefab => null;
}

/// <summary>A hitscan gun.</summary>
public class RangeNPCWeaponInfo : NPCWeaponInfo, INPCRangeWeapon
{
    [Columns]
    public ShotPlan Shot { get; init; } = new();

    public int CartridgeClipSize { get; init; } = 1;
    public float ReloadSpeed { get; init; } = 1;
    public float Stability { get; init; }

    /// <summary>Least distance from which he likes to use it, in metres.</summary>
    public float MinUsageDistance { get; init; } = 6;

    public float MaxUsageDistance { get; init; } = 15;

    /// <summary>Metres within which a shot draws others into the fight.</summary>
    public float AlarmRange { get; init; } = 5;

    [SelectiveString("VisualEffect")]
    public string SightType { get; init; } = "None";

    /// <summary>Status effect that a hit leaves on its target.</summary>
    [SelectiveString("StatusEffect")]
    public string StatusEffectType { get; init; } = "None";
}

/// <summary>A launcher, or a grenade.</summary>
public sealed class NPCProjectileWeaponInfo : RangeNPCWeaponInfo, INPCRangeWeapon
{
    public ExplosionType Explosion { get; init; } = ExplosionType.None;
    public ProjectileShot Projectile { get; init; }

    /// <summary>The puddle that it leaves, and its radius in metres.</summary>
    public Key<VoidZoneInfo> VoidZone { get; init; }

    public float VoidZoneRadius { get; init; }

    public Template? ProjectilePrefab
        => Projectile.Kind == null ? null : ProjectileTemplates.Get(Projectile, Explosion, VoidZone.ToString(), VoidZoneRadius);
}
