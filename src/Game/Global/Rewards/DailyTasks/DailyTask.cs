/*
 * Holds a task of the day while the game runs, and the record it is saved as. The task joins fixed
 * content with three values that change: progress, status and the id of its notice.
 */
using Halyard.Game.Common.Saving;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Global.Rewards.DailyTasks;

public enum DailyTaskStatus { None = 0, Open = 1, Complete = 2, RewardTook = 3, Replaced = 4 }

[SavedAs("daily-task")]
public readonly record struct DailyTaskSaveData(GameStatisticsType StatisticsType, DailyTaskDifficulty Difficulty, int Progress, DailyTaskStatus Status);

/// <summary>One task of the day.</summary>
public sealed class DailyTask(DailyTaskData info, DailyTaskDifficultyInfo set)
{
    public DailyTaskData Info => info;
    public DailyTaskDifficultyInfo Set => set;
    public DailyTaskDifficulty Difficulty => set.Difficulty;
    public GameStatisticsType StatisticsType => info.StatisticsType;
    public int RequiredCount => info.RequiredCount;
    /// <summary>
    /// Capped at the required count: setting 12 on a task that needs 10 stores 10.
    /// </summary>
    public int ProgressCount { get; set => field = Math.Min(value, RequiredCount); }

    /// <summary>The status. An open task that has reached its count reads as complete.</summary>
    public DailyTaskStatus Status
    {
        // Worked out on reading, so raising ProgressCount is enough to complete an open task.
        // Other stored values come back as they are.
        get => field == DailyTaskStatus.Open && ProgressCount >= RequiredCount ? DailyTaskStatus.Complete : field;
        set;
    } = DailyTaskStatus.Open;

    internal int NotificationId { get; set; } = GameNotification.NoId;
}
