using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Global.Localization;
using Halyard.Game.Mission.Ability;

namespace Halyard.Game.Mission.Quest.Challenges;

internal enum ChallengeStatus { None = 0, CanStart = 1, Work = 2, Finish = 3 }

/// <summary>State of a challenge in this mission: when it may start, and its progress.</summary>
internal sealed class ChallengeRun(Challenge challenge, ChallengeContext context, World world)
{
    /// <summary>Metres between two places of one wall that count as two.</summary>
    private const float DistanceThreshold = 10;

    private readonly HashSet<int> kicked = [];
    private readonly List<RopeShootTargetContainer> ropeTargets = [];
    private readonly object?[]? opponents = challenge.TargetKey is { } target ? [new LocalizationManager.String(target)] : null;
    private object?[] progress = [];
    private double nextValidateTime = world.Clock.Now, startTime;
    private float targetFactor;
    private bool isActivate;

    public Challenge Challenge => challenge;

    public int CurrentCount { get; private set; }
    public int TargetCount { get; private set; }
    public float Duration { get; private set; }

    private double Now => world.Clock.Now;
    private double EndTime => startTime + Duration;

    /// <summary>Takes notice of what has just been done, whether it runs or not.</summary>
    public ChallengeStatus ProcessData()
    {
        int news = CheckNewTargetCount();
        if (!isActivate)
        {
            CurrentCount = news;
            return news > 0 && Now > nextValidateTime ? ChallengeStatus.CanStart : ChallengeStatus.None;
        }
        CurrentCount += news;
        return Now > EndTime || CurrentCount >= TargetCount ? ChallengeStatus.Finish : ChallengeStatus.Work;
    }

    /// <summary>Starts the run, in which the deed that has triggered it counts already.</summary>
    public void Start()
    {
        (isActivate, startTime) = (true, Now);
        int interval = Math.Max(challenge.MaxTargetCount - challenge.MinTargetCount, 0);
        TargetCount = challenge.MinTargetCount + (interval > 0 ? world.RandomFor(nameof(Challenges)).Range(0, interval) : 0);
        targetFactor = interval > 0 ? Math.Clamp((float)TargetCount / interval, 0, 1) : 0;
        Duration = challenge.DurationForTargetCurve[targetFactor];
        kicked.Clear();
        ropeTargets.Clear();
        foreach (var kick in context.Kicks) kicked.Add(kick.ObjectID);
        ropeTargets.AddRange(context.RopeShots);
    }

    /// <summary>Stops its clock for some seconds.</summary>
    public void Wait(float seconds) => startTime += seconds;

    /// <summary>Ends the run and returns its reward; null where the target was not reached.</summary>
    public ChallengeReward? Finish()
    {
        (isActivate, nextValidateTime) = (false, Now + challenge.OccurrencePeriod);
        if (CurrentCount < TargetCount) return null;
        float spent = Duration > 0 ? Math.Clamp((float)(Now - startTime) / Duration, 0, 1) : 1;
        float factor = challenge.RewardFactorCurve[(2 - spent) * targetFactor];
        return new(Count(challenge.MoneyCurve[factor]), Count(challenge.ExperienceCurve[factor]));

        static int Count(float worth) => Math.Max((int)MathF.Floor(worth), 0);
    }

    public ChallengeInfo GetInfo()
    {
        if (progress is not [int count, int target, ..] || (count, target) != (CurrentCount, TargetCount))
            progress = [CurrentCount, TargetCount, .. opponents ?? []];
        // In a fight the description makes way, and he still has to know who counts.
        return new(new(challenge.TitleKey), challenge.Icon, new(challenge.DescriptionKey, opponents),
            CurrentCount < TargetCount ? new(opponents == null ? "TaskProgressKey" : "ChallengeProgressKey", progress) : default,
            Math.Max((int)Math.Ceiling(EndTime - Now), 0));
    }

    private int CheckNewTargetCount() => challenge.Kind switch
    {
        ChallengeKind.DestroyVehicle => context.DestroyedVehicles,
        ChallengeKind.KickObject => CountKicks(),
        ChallengeKind.KillCertainNpc => CountBeaten(),
        ChallengeKind.KillNpcFaction => CountBeaten(),
        ChallengeKind.KillWithImpactLanding => context.ImpactLandingKills,
        ChallengeKind.KnockDown => context.KnockDowns,
        ChallengeKind.RopeShoot => CountRopeShots(),
        _ => context.Thefts,
    };

    private int CountBeaten()
    {
        int count = 0;
        foreach (var (type, fraction) in context.Beaten)
            if (challenge.Kind == ChallengeKind.KillNpcFaction ? fraction == challenge.TargetNpcFactionType : type == challenge.TargetNpcType.Name) count++;
        return count;
    }

    /// <summary>Counts kicked things, each of them once.</summary>
    private int CountKicks()
    {
        int count = 0;
        foreach (var kick in context.Kicks) count += kicked.Add(kick.ObjectID) ? 1 : 0;
        return count;
    }

    /// <summary>Counts rope shots: each target once, and a long wall again ten metres on.</summary>
    private int CountRopeShots()
    {
        int count = 0;
        foreach (var shot in context.RopeShots)
        {
            int same = ropeTargets.FindIndex(target => target.TargetId == shot.TargetId);
            if (same >= 0 && ropeTargets.FindIndex(same, target => Vector3.Distance(target.TargetPosition, shot.TargetPosition) <= DistanceThreshold) >= 0) continue;
            ropeTargets.Add(shot);
            count++;
        }
        return count;
    }
}
