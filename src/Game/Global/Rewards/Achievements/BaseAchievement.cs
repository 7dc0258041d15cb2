using Halyard.Game.Global.Notices;

namespace Halyard.Game.Global.Rewards.Achievements;

/// <summary>The player's progress in one achievement.</summary>
internal sealed class BaseAchievement(AchievementInfo info)
{
    public AchievementInfo Info => info;
    public string LevelKey { get; } = "AchievementLevel" + info.Type;
    public string RewardKey { get; } = "AchievementRewardLevel" + info.Type;

    /// <summary>Number of levels reached.</summary>
    public int CurrentLevel { get; set; }

    /// <summary>Number of levels saved and announced; fewer than are reached only during the tutorial.</summary>
    public int SavedLevel { get; set; }

    /// <summary>Number of levels claimed.</summary>
    public int RewardLevel { get; set; }

    public int NotificationId { get; set; } = GameNotification.NoId;

    public bool IsRewardAvailable() => RewardLevel < SavedLevel;

    /// <returns>True if the value passes at least one more level.</returns>
    public bool SetRate(float rate)
    {
        int before = CurrentLevel;
        while (CurrentLevel < info.Levels.Length && rate >= info.Levels[CurrentLevel].Rate) CurrentLevel++;
        return CurrentLevel > before;
    }
}
