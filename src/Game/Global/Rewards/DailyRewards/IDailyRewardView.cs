using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.Window;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyRewards;

/// <summary>A day of the period as the screen shows it.</summary>
public readonly record struct DayRewards(bool IsAccepted, IReadOnlyList<RewardItem> Rewards);

public interface IDailyRewardView : IProgressTabView
{
    /// <param name="currentDayIndex">The next day to claim.</param>
    void ShowWeekRewards(IReadOnlyList<DayRewards> rewardByDayList, int currentDayIndex);
}

public interface IDailyRewardUIController : IUIController, ITaskContainer
{
    bool AvailableDailyReward();

    /// <summary>Zero while a claim is possible.</summary>
    TimeSpan GetTimeLeft();

    void GetRewardButtonPressed();
}
