using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.Achievements;

public abstract class AchievementEvent : BaseEvent;

/// <summary>An achievement has reached a higher level.</summary>
public abstract class AchievementUpgradeEvent : AchievementEvent;

public readonly record struct AchievementEventParameters(string Icon);

/// <summary>Turns the statistics into goals with levels, which the player claims.</summary>
public interface IAchievementManager : IBean, IEventController<AchievementEvent, AchievementEventParameters>
{
    /// <param name="count">The statistic's new running value.</param>
    void SetAchievementRate(GameStatisticsType type, float count);

    /// <summary>For a statistic that is kept by item; the ladder follows the sum over all items.</summary>
    void SetAchievementRate(GameStatisticsType type, string id, float count);

    IReadOnlyList<AchievementInfo> GetAchievements();

    /// <summary>The value that the ladder of a statistic follows.</summary>
    float GetRate(GameStatisticsType type);

    /// <summary>Claims every level that is reached and not claimed yet.</summary>
    /// <param name="collectedRewards">What was granted; none for a statistic without an achievement.</param>
    void GetReward(GameStatisticsType type, out IReadOnlyList<Reward>? collectedRewards);

    /// <summary>How many levels are claimed.</summary>
    int GetRewardLevelByType(GameStatisticsType type);

    /// <summary>How many levels are reached.</summary>
    int GetCurrentLevelByType(GameStatisticsType type);

    IReadOnlyList<Reward> GetRewardByLevel(int level);
}

/// <summary>The hero's experience, as far as it is seen from outside a mission.</summary>
public interface IExperienceReceiver : IBean
{
    void AddExperience(float value);
}
