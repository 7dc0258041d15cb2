using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A hitscan weapon, and the base of all other ranged ones.</summary>
public class RangeWeaponInfo : WeaponInfo, IRangeWeapon
{
    // Rounds.

    /// <summary>The item under which its reserve is counted.</summary>
    public Key<AmmoInfo> AmmoType { get; init; }

    public int MaxAmmo { get; init; }
    public int CartridgeClipSize { get; init; }
    public float ReloadSpeed { get; init; }

    /// <summary>Whether the HUD shows a progress bar during reloads and between shots.</summary>
    public bool IsAnimateReload { get; init; }

    public virtual bool IsConsumableWeapon { get; init; }

    // The shot.

    [Columns]
    public ShotPlan Shot { get; init; } = new();

    /// <summary>Wind-up time in seconds for which the trigger must be held.</summary>
    public float StartDelay { get; init; }

    public float Stability { get; init; }

    /// <summary>Distance in metres at which others notice the shot as fighting.</summary>
    public float AlarmRange { get; init; } = 5;

    /// <summary>Whether a shot is a crime.</summary>
    public bool CreateCriminalIfShoot { get; init; } = true;

    // What a hit does beside its damage.

    public int RicochetCount { get; init; }
    public int ChainShotCount { get; init; }

    /// <summary>Distance in metres within which a chain shot finds its next target.</summary>
    public float ChainShotRange { get; init; } = 1;

    public ExplosionType ExplosiveBulletType { get; init; } = ExplosionType.HeavyImpactBullet;

    /// <summary>Chance of an explosive bullet in percent.</summary>
    [MinMaxRange(0, 100)]
    public int ExplosiveBulletChance { get; init; }

    public Key<StatusEffectInfo> StatusType { get; init; }

    /// <summary>Radius in metres around the hero in which each attack applies the status effect to everybody.</summary>
    public float OverlayEffectByDistance { get; init; } = -1;

    public string StatusEffectType => StatusType.IsNone ? "None" : StatusType.Name;

    // Heat, from 0 to 1.

    public float HeatUpPerAttack { get; init; }

    /// <summary>Seconds from full heat to none. It cools down while firing, too.</summary>
    public float FullCoolOffTime { get; init; }

    /// <summary>Heat from which shots do more damage; an overheated weapon fires again once it has cooled down to it.</summary>
    [MinMaxRange(0, 1)]
    public float OverclockBorder { get; init; }

    /// <summary>Factor by which cooling slows down after overheating.</summary>
    public float OverHeatPenalty { get; init; }

    public float OverclockDamage { get; init; }

    // Look and sound.

    /// <summary>Whether it fires a continuous stream: one held tracer and one looping sound.</summary>
    public bool Continuously { get; init; }

    [SelectiveString("SoundTypes")]
    public string FailedAttackSound { get; init; } = "Attack/FailedAttack/Gun";

    /// <summary>Looping sound of the wind-up, whose pitch follows it.</summary>
    [SelectiveString("SoundTypes")]
    public string WindUpSound { get; init; } = "None";

    /// <summary>Particle effect at the point where empty cases leave.</summary>
    [SelectiveString("VisualEffect")]
    public string SubShootVFXType { get; init; } = "None";

    /// <summary>Factor on the tracer's own width.</summary>
    public float TracerWidth { get; init; } = 1;

    public float OverclockTracerWidth { get; init; } = 1;

    // In the hands.

    /// <summary>How hard it kicks; a pistol has 2.</summary>
    public int RecoilForce { get; init; }

    public bool SkipAim { get; init; }
    public string? ReloadAnimation { get; init; }
    public float ThrowUpDelay { get; init; } = 0.1f;
    public WeaponIKSettings WeaponIKSettings => WeaponHold.Of(Model).IKSettings.WithRecoil(RecoilForce);
}

/// <summary>A weapon that sprays a stream no farther than its range.</summary>
public sealed class ThrowerWeaponInfo : RangeWeaponInfo;

/// <summary>A weapon that grabs things and throws them.</summary>
public sealed class KineticWeaponInfo : RangeWeaponInfo
{
    [SelectiveString("SoundTypes")]
    public string HoldSound { get; init; } = "None";
}

/// <summary>A laser that fires from both eyes.</summary>
public class LaserVisionWeaponInfo : RangeWeaponInfo;
