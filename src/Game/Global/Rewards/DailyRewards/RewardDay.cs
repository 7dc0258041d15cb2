using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.DailyRewards;

/// <summary>What one claim of the login reward grants.</summary>
[Database("login-days", "RewardDay")]
public sealed class RewardDay : ContentInfo
{
    public required Reward[] Rewards { get; init; }
}
