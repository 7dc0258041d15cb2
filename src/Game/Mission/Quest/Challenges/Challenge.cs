using Halyard.Engine.Maths;
using Halyard.Game.Content;
using Halyard.Game.Content.Tables;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Quest.Challenges;

/// <summary>The statistic that a challenge counts.</summary>
public enum ChallengeKind
{
    DestroyVehicle, KickObject, KillCertainNpc, KillNpcFaction, KillWithImpactLanding, KnockDown, RopeShoot, TheftVehicle,
}

/// <summary>The definition of a challenge. Its curves go from the easiest target, at 0, to the hardest.</summary>
[Database("challenges", "Challenge")]
public sealed class Challenge : ContentInfo, ITitled
{
    public required ChallengeKind Kind { get; init; }
    [SelectiveString(KeyLists.Icons)]
    public required string Icon { get; init; }

    public Key<NPCInfo> TargetNpcType { get; init; }
    public FractionType TargetNpcFactionType { get; init; } = FractionType.None;

    public int MinTargetCount { get; init; }

    /// <summary>Upper limit of the drawn target count, exclusive.</summary>
    public int MaxTargetCount { get; init; }

    /// <summary>Seconds by target.</summary>
    public required Curve DurationForTargetCurve { get; init; }

    /// <summary>Reward factor by the height of the target, which counts up to double for a quick run.</summary>
    public required Curve RewardFactorCurve { get; init; }

    public required Curve MoneyCurve { get; init; }
    public required Curve ExperienceCurve { get; init; }

    [MinMaxRange(0, 1)]
    public float StartProbability { get; init; } = 0.5f;

    /// <summary>Seconds for which it can't come again.</summary>
    public float OccurrencePeriod { get; init; } = 30;

    /// <summary>Whether nobody has a mind for it while he is attacked. Thefts and brawls bring their own fights.</summary>
    public bool NeedsPeace => Kind is ChallengeKind.KickObject or ChallengeKind.RopeShoot;

    public string TitleKey => GetName();

    /// <summary>Key of the description, in which {0} stands for whom it is about.</summary>
    public string DescriptionKey => Kind switch
    {
        ChallengeKind.DestroyVehicle => "DestroyVehicleMessage",
        ChallengeKind.KickObject => "KickedObjectMessage",
        ChallengeKind.KillCertainNpc => "KillCertainNpcMessage",
        ChallengeKind.KillNpcFaction => "KillNpcFactionMessage",
        ChallengeKind.KillWithImpactLanding => "KillWithImpactLandingMessage",
        ChallengeKind.KnockDown => "KnockDownChallengeMessage",
        ChallengeKind.RopeShoot => "RopeShootMessage",
        _ => "TheftVehicleMessage",
    };

    public string? TargetKey => !TargetNpcType.IsNone ? TargetNpcType.Name : TargetNpcFactionType != FractionType.None ? TargetNpcFactionType.ToString() : null;
}
