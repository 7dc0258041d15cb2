using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A weapon of the hero, or a gun of a vehicle or robot.</summary>
[Database("weapons", "Weapon", Order = 8)]
public sealed class WeaponInfo : ShopItemInfo
{
    public WeaponType WeaponType { get; init; }
    public WeaponSlot WeaponSlot { get; init; }
    public WeaponTier WeaponTier { get; init; }
    public int WeaponRating { get; init; }
    public Key<WeaponFamilyInfo> StatFamily { get; init; }
    public DamageType DamageType { get; init; }

    /// <summary>Of all pellets of a shot together.</summary>
    public float Damage { get; init; }

    /// <summary>Of each pellet; 100 points knock a man down.</summary>
    public float EquilibriumDamage { get; init; }

    public int BulletsCount { get; init; } = 1;

    /// <summary>Shots a second. Blows are as fast as their clips.</summary>
    public float FireRate { get; init; }

    public float StartDelay { get; init; }
    public int CartridgeClipSize { get; init; }

    /// <summary>Reloads a second.</summary>
    public float ReloadSpeed { get; init; }

    public int MaxAmmo { get; init; }
    public Key<AmmoInfo> AmmoType { get; init; }

    /// <summary>Beyond it only a share of the damage arrives.</summary>
    public float MaxRange { get; init; }

    [MinMaxRange(0, 1)]
    public float RangeModifier { get; init; } = 1;

    public float StartScatter { get; init; }
    public float Stability { get; init; }
    public float ScatterRecoveryTime { get; init; }
    public float CritChance { get; init; }
    public float CritRate { get; init; } = 1;

    /// <summary>How far the shot is heard, in metres.</summary>
    public float AlarmRange { get; init; }

    public float RecoilForce { get; init; }
    public bool CanShootFromCar { get; init; }
    public bool CanShootOnAir { get; init; }
    public bool CanShootUnderwater { get; init; }

    [SelectiveString("WeaponAbility")]
    public string WeaponAbility { get; init; } = "None";

    public bool IsConsumableWeapon { get; init; }

    /// <summary>Hits from afar.</summary>
    public bool IsRanged => WeaponType != WeaponType.Melee;

    public bool Continuously { get; init; }

    /// <summary>Whether a shot is a crime.</summary>
    public bool CreateCriminalIfShoot { get; init; } = true;

    public float HeatUpPerAttack { get; init; }
    public float FullCoolOffTime { get; init; }

    [MinMaxRange(0, 1)]
    public float OverclockBorder { get; init; }

    public float OverHeatPenalty { get; init; }
    public float OverclockDamage { get; init; }
    public int ChainShotCount { get; init; }
    public float ChainShotRange { get; init; }

    /// <summary>Kind of explosion where the projectile ends.</summary>
    public string Explosion { get; init; } = "";

    public ProjectileShot Projectile { get; init; }
    public string GrenadeType { get; init; } = "";
    public string ExplosiveBulletType { get; init; } = "";

    /// <summary>Percent.</summary>
    [MinMaxRange(0, 100)]
    public float ExplosiveBulletChance { get; init; }

    public Key<StatusEffectInfo> StatusType { get; init; }
    public Key<VoidZoneInfo> VoidZoneType { get; init; }
    public float VoidZoneRadius { get; init; }

    /// <summary>Worn while the weapon is in use.</summary>
    public Key<ClothesInfo> ClothesName { get; init; }

    /// <summary>Better makes of a robot's gun, the best last.</summary>
    public Key<WeaponInfo>[] CraftedGrades { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Weapon;
}
