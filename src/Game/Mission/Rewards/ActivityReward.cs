using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Rewards;

/// <summary>The reward of a mini-game: stars for its score, or a fixed one that changes with the number of wins.</summary>
public sealed record ActivityReward(RewardContainers CommonRewards, StarThresholdContainer StarThreshold)
{
    public bool WorkWithScore => StarThreshold.MaxStars > 0;

    /// <param name="data">With a list "stars" or "rewards".</param>
    public static ActivityReward Read(QuestData data)
        => new(new(data.List("rewards", reward => RewardContainer.Read(reward))), new(data.List("stars", Threshold.Read)));
}
