using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.Achievements;

/// <summary>What claiming a level pays, for every achievement alike. The table's first line is the first level.</summary>
[Database("achievement-rewards", "AchievementReward")]
public sealed class LevelReward : ContentInfo
{
    public required Reward[] Rewards { get; init; }
}
