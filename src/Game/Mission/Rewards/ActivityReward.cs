using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Rewards;

/// <summary>What a small game pays: stars for its score, or a fixed reward that changes with the number of times it was won.</summary>
public sealed record ActivityReward(RewardContainers CommonRewards, StarThresholdContainer StarThreshold)
{
    public bool WorkWithScore => StarThreshold.MaxStars > 0;
}
