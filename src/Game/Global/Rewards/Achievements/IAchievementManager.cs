using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.Achievements;

public abstract class AchievementEvent : BaseEvent;

/// <summary>Raised when an achievement has reached a higher level.</summary>
public abstract class AchievementUpgradeEvent : AchievementEvent;

public readonly record struct AchievementEventParameters(GameStatisticsType Type, string Icon);

/// <summary>Tracks achievements from the statistics, and pays their rewards.</summary>
public interface IAchievementManager : IBean, IEventController<AchievementEvent, AchievementEventParameters>
{
    /// <param name="count">The statistic's new running value.</param>
    void SetAchievementRate(GameStatisticsType type, float count);

    /// <summary>Updates a statistic that is kept by item; the achievement counts the sum over all items.</summary>
    void SetAchievementRate(GameStatisticsType type, string id, float count);

    IReadOnlyList<AchievementInfo> GetAchievements();

    /// <summary>The value of a statistic that the achievement counts.</summary>
    float GetRate(GameStatisticsType type);

    /// <summary>Claims the rewards of all levels that are reached and not claimed yet.</summary>
    /// <param name="collectedRewards">What was granted; none for a statistic without an achievement.</param>
    void GetReward(GameStatisticsType type, out IReadOnlyList<Reward>? collectedRewards);

    /// <summary>Number of claimed levels.</summary>
    int GetRewardLevelByType(GameStatisticsType type);

    /// <summary>Number of reached levels.</summary>
    int GetCurrentLevelByType(GameStatisticsType type);

    IReadOnlyList<Reward> GetRewardByLevel(int level);
}

/// <summary>Adds to the hero's experience, from outside a mission too.</summary>
public interface IExperienceReceiver : IBean
{
    void AddExperience(float value);
}
