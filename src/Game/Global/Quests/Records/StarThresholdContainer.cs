using Halyard.Game.Content;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>The score needed for a star, and its rewards for the first time and later.</summary>
public readonly record struct Threshold(int Score, RewardContainer MainRewards, RewardContainer RepeatedRewards)
{
    public static Threshold Read(QuestData data)
        => new(data.Amount("score"), RewardContainer.Read(data.Find("first")), RewardContainer.Read(data.Find("again")));
}

/// <summary>Rates a score with stars, and computes their rewards.</summary>
public sealed record StarThresholdContainer(IReadOnlyList<Threshold> Thresholds)
{
    public const int MostStars = 3;

    public int MaxStars => Thresholds.Count;

    public int[] GetAllScores() => [.. Thresholds.Select(threshold => threshold.Score)];

    /// <summary>The number of stars for a score: of thresholds up to the first that is missed. For a time, less is better.</summary>
    public int GetStars(int score, bool isTimeQuest)
        => Thresholds.TakeWhile(threshold => isTimeQuest ? score <= threshold.Score : score >= threshold.Score).Count();

    public RewardContainer GetStarReward(int stars, bool main)
    {
        if (stars < 1 || MaxStars == 0) return RewardContainer.Empty;
        var threshold = Thresholds[Math.Min(stars, MaxStars) - 1];
        return main ? threshold.MainRewards : threshold.RepeatedRewards;
    }

    /// <summary>The rewards of a run, with the amounts of one item added up.</summary>
    public RewardContainer CalculateStarsRewardContainer(int starsCount, int bestStars)
    {
        var earned = Enumerable.Range(1, starsCount).Select(star => GetStarReward(star, main: bestStars < star)).ToList();
        var lines = earned.SelectMany(reward => reward.Rewards).GroupBy(line => line.RewardName,
            (name, same) => new Reward(name, same.Sum(line => line.Count)));
        return new(earned.Sum(reward => reward.RewardExp), [.. lines]);
    }
}
