using Halyard.Game.Content;

namespace Halyard.Game.Global.Rewards.DailyTasks;

public enum DailyTaskDifficulty { Easy = 0, Medium = 1, Hard = 2 }

/// <summary>A kind of task: so many of one statistic.</summary>
public sealed record DailyTaskData(GameStatisticsType StatisticsType, int RequiredCount, string Icon)
{
    /// <summary>Key of the order, which names no number.</summary>
    public string Title => $"DailyTask/{StatisticsType}";
}

/// <summary>The kinds of task of one difficulty, and what each of them pays.</summary>
[Database("daily-tasks", "DailyTaskDifficultyContainers")]
public sealed class DailyTaskDifficultyInfo : ContentInfo
{
    public required DailyTaskDifficulty Difficulty { get; init; }
    public required Reward[] RewardInfo { get; init; }
    public required DailyTaskData[] Tasks { get; init; }

    /// <summary>Key of the description that its tasks share.</summary>
    public string Description => "About " + GetName();

    /// <summary>A new, open task; none for a kind that the difficulty lacks.</summary>
    public DailyTask? GetTask(GameStatisticsType type) => Array.Find(Tasks, task => task.StatisticsType == type) is { } data ? new(data, this) : null;

    public List<GameStatisticsType> GetTypeList() => [.. Tasks.Select(task => task.StatisticsType)];
}
