using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Rewards.DailyTasks;

public enum DailyTaskDifficulty { Easy = 0, Medium = 1, Hard = 2 }

/// <summary>A type of task: a required count of one statistic.</summary>
public sealed record DailyTaskData(GameStatisticsType StatisticsType, int RequiredCount, [SelectiveString(KeyLists.Icons)] string Icon)
{
    /// <summary>Text key of the task, which names no number.</summary>
    public string Title => $"DailyTask/{StatisticsType}";
}

/// <summary>The task types of one difficulty, and their reward.</summary>
[Database("daily-tasks", "DailyTaskDifficultyContainers")]
public sealed class DailyTaskDifficultyInfo : ContentInfo
{
    public required DailyTaskDifficulty Difficulty { get; init; }
    public required Reward[] RewardInfo { get; init; }
    public required DailyTaskData[] Tasks { get; init; }

    /// <summary>Text key of the description that its tasks share.</summary>
    public string Description => "About " + GetName();

    /// <summary>Creates a task of that type; null if the difficulty lacks it.</summary>
    public DailyTask? GetTask(GameStatisticsType type) => Array.Find(Tasks, task => task.StatisticsType == type) is { } data ? new(data, this) : null;

    public List<GameStatisticsType> GetTypeList() => [.. Tasks.Select(task => task.StatisticsType)];
}
