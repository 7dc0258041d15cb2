using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.Achievements;

/// <summary>The reward for claiming a level, the same for all achievements. The table's first line is the first level.</summary>
[Database("achievement-rewards", "AchievementReward")]
public sealed class LevelReward : ContentInfo
{
    public required Reward[] Rewards { get; init; }
}
