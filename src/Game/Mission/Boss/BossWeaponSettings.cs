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

    /// <summary>One of them is drawn for each attack.</summary>
    public required string[] AttackClips { get; init; }

    /// <summary>Share of the clip at which a blow lands, or a gun begins to fire.</summary>
    public float ActionMoment { get; init; }

    public float AnimationSpeed { get; init; } = 1;

    /// <summary>Strikes or shoots, where the weapon has no muzzle.</summary>
    public HumanBone PerformBone { get; init; } = HumanBone.RightHand;

    /// <summary>From there to where shots leave, in metres along the axes of muzzle or bone.</summary>
    public Vector3 BoneOffset { get; init; }

    /// <summary>He stands still meanwhile.</summary>
    public bool IsToUseLegs { get; init; }

    public bool Aim { get; init; }

    /// <summary>A blow also knocks off his feet whom it hits.</summary>
    public bool IsKnockOff { get; init; }

    /// <summary>The reach of a blow is measured from his middle, and touching him is enough.</summary>
    public bool UseRoughDetection { get; init; }

    /// <summary>Reach of a blow in square metres: 4 are two metres.</summary>
    public float RangeDetection { get; init; }
}

/// <summary>A boss's weapon with its ammunition.</summary>
public sealed record BossWeaponConfig(NPCWeaponConfig Arms, BossWeaponSettings Settings);
