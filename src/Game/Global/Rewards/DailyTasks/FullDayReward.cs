using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Rewards.DailyTasks;

/// <summary>The gems for a day of the week track with all tasks done.</summary>
[Database("full-days", "FullDay")]
public sealed class FullDayReward : ContentInfo
{
    [MinMaxRange(0, DailyTaskManager.DayCountInWeek - 1)]
    public required int DayNumber { get; init; }

    public required Reward Reward { get; init; }
}
