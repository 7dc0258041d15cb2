using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.DailyRewards;

public static class RewardPeriodName
{
    public const string Period0 = "RewardWeek/MainWeek", Period1 = "RewardWeek/Week1", Period2 = "RewardWeek/Week2";
}

/// <summary>A period of login rewards.</summary>
[Database("login-rewards", "RewardWeekNames")]
public sealed class RewardPeriod : ContentInfo
{
    /// <summary>The days in the order in which they are claimed.</summary>
    public required Key<RewardDay>[] DaysWithRewards { get; init; }
}
