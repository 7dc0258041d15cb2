using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>One way to strike. A weapon brings several, so that no two blows look alike.</summary>
[Database("melee-moves", "MeleeMove")]
public sealed class MeleeFightMoveInfo : ContentInfo
{
    public required string HitAnimation { get; init; }
    public string IdleAnimation { get; init; } = "Guard";

    /// <summary>The share of the clip that is played.</summary>
    public float AnimationTimePercent { get; init; } = 0.9f;

    /// <summary>The share of that after which the blow lands.</summary>
    public float HitTimePercent { get; init; } = 0.5f;

    public float AnimationSpeed { get; init; } = 1;

    /// <summary>How far it reaches.</summary>
    public float MoveShift { get; init; } = 1.1f;

    public HumanBone AttackBone { get; init; } = HumanBone.RightHand;

    /// <summary>Where the blow lands, seen from the bone.</summary>
    public Vector3 AttackBoneOffset { get; init; }

    [SelectiveString("SoundTypes")]
    public string HitSoundType { get; init; } = SoundType.MeleeOnBody;
    public MeleeMoveType MoveType { get; init; } = MeleeMoveType.usualMove;

    public ExplosionType ExplosionWithHit { get; init; } = ExplosionType.None;
}
