using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.DailyRewards;

/// <summary>The rewards of one day.</summary>
[Database("login-days", "RewardDay")]
public sealed class RewardDay : ContentInfo
{
    public required Reward[] Rewards { get; init; }
}
