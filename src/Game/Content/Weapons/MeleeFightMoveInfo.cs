using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A melee attack move. A weapon has several, so that no two blows look alike.</summary>
[Database("melee-moves", "MeleeMove")]
public sealed class MeleeFightMoveInfo : ContentInfo
{
    public required string HitAnimation { get; init; }
    public string IdleAnimation { get; init; } = "Guard";

    /// <summary>The fraction of the clip that is played.</summary>
    public float AnimationTimePercent { get; init; } = 0.9f;

    /// <summary>The fraction of that after which the blow lands.</summary>
    public float HitTimePercent { get; init; } = 0.5f;

    /// <summary>The fraction of the time until then after which it is drawn back farthest.</summary>
    public float DrawnTimePercent { get; init; } = 0.58f;

    public float AnimationSpeed { get; init; } = 1;

    /// <summary>Reach in metres.</summary>
    public float MoveShift { get; init; } = 1.1f;

    /// <summary>Metres between the two fighters at which hand, foot or weapon meets its target. The striker slides to there; 0 leaves him where he is.</summary>
    public float ContactDistance { get; init; }

    public HumanBone AttackBone { get; init; } = HumanBone.RightHand;

    /// <summary>Offset of the hit point in the bone's local space.</summary>
    public Vector3 AttackBoneOffset { get; init; }

    [SelectiveString("SoundTypes")]
    public string HitSoundType { get; init; } = SoundType.MeleeOnBody;
    public MeleeMoveType MoveType { get; init; } = MeleeMoveType.usualMove;

    public ExplosionType ExplosionWithHit { get; init; } = ExplosionType.None;

    public override IEnumerable<string> GetClips() => [HitAnimation, IdleAnimation];
}
