using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Game.Content;
using Halyard.Game.Mission.NPC.Arms;

namespace Halyard.Game.Mission.Boss;

/// <summary>Settings of a boss's attacks with one weapon.</summary>
[Database("boss-weapons", "BossWeapon")]
public sealed class BossWeaponSettings : ContentInfo
{
    public required Key<NPCWeaponInfo> WeaponName { get; init; }

    /// <summary>Attack clips, one of which is drawn for each attack.</summary>
    public required string[] AttackClips { get; init; }

    /// <summary>Fraction of the clip at which a blow hits, or a gun starts to fire.</summary>
    public float ActionMoment { get; init; }

    public float AnimationSpeed { get; init; } = 1;

    /// <summary>The bone that strikes or shoots, where the weapon has no muzzle.</summary>
    public HumanBone PerformBone { get; init; } = HumanBone.RightHand;

    /// <summary>Offset of the point where shots leave, in metres along the axes of muzzle or bone.</summary>
    public Vector3 BoneOffset { get; init; }

    /// <summary>Whether he stands still meanwhile.</summary>
    public bool IsToUseLegs { get; init; }

    public bool Aim { get; init; }

    /// <summary>Metres a second at which a heavy gun is swung after its target: whoever runs faster is not hit. 0 follows at any speed.</summary>
    public float AimSpeed { get; init; }

    /// <summary>Whether a blow knocks its target down.</summary>
    public bool IsKnockOff { get; init; }

    /// <summary>Measures the reach of a blow from his middle, and lets contact with his body hit.</summary>
    public bool UseRoughDetection { get; init; }

    /// <summary>Metres between him and his target at which a blow meets it. He slides to there; 0 leaves him where he is.</summary>
    public float ContactDistance { get; init; }

    /// <summary>
    /// Metres around the place where a heavy blow comes down, within which it hits. That place is where its target stood as it began, and a ring on the
    /// ground shows it. 0 for a blow that follows its target to the end.
    /// </summary>
    public float MarkRadius { get; init; }

    /// <summary>Square of a blow's reach in metres.</summary>
    public float RangeDetection { get; init; }
}

/// <summary>A boss's weapon with its ammunition.</summary>
public sealed record BossWeaponConfig(NPCWeaponConfig Arms, BossWeaponSettings Settings);
