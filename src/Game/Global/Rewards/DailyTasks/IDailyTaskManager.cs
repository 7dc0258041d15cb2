using Halyard.Game.Bindora;
using Halyard.Game.Common.Saving;
using Halyard.Game.Content;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyTasks;

[SavedAs("day-status")]
public enum DayStatus { InProgress = 0, AllTasksCompleted = 1, RewardTook = 2 }

public static class DailyTaskKeysContainer
{
    public const string DailyTasks = nameof(DailyTasks), PreviousDailyTasks = nameof(PreviousDailyTasks), DayStatuses = "DailyTaskDayStatuses",
        WeeklyProgress = "DailyTaskWeeklyProgress", LastSaveDate = "DailyTasksLastSaveDate", StartDate = "DailyTasksStartDate",
        StartDateWasSaved = nameof(StartDateWasSaved);
}

/// <summary>Five tasks for each UTC day on which the game is started, and the week track of days with all tasks done.</summary>
public interface IDailyTaskManager : IBean
{
    IReadOnlyList<DailyTask> GetCurrentTasks();

    DailyTaskStatus GetTaskStatus(GameStatisticsType type);

    /// <summary>Replaces an open task by another one of the same difficulty. Null if that is not possible.</summary>
    DailyTask? ReplaceTask(GameStatisticsType type);

    void OnStatisticsUpdate(GameStatisticsType type, int count);

    /// <summary>Pays a completed task and opens the reward pop-up.</summary>
    void GetReward(GameStatisticsType type);

    IReadOnlyList<RewardItem> GetRewardUIElements(GameStatisticsType type);

    void GetDaysStatInfo(out IReadOnlyList<DayStatus> statuses, out IReadOnlyList<int> gemCounts);

    /// <summary>Pays a completed day of the week track, once, and opens the reward pop-up.</summary>
    bool GetDayReward(int day);

    /// <summary>The statistic of a task of the day; none if it is done.</summary>
    GameStatisticsType GetTaskStatisticType(int index);

    /// <summary>Whether the server's time is known.</summary>
    bool Inited();
}
