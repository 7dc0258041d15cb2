using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.Window;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyRewards;

/// <summary>A day of the period for the screen.</summary>
public readonly record struct DayRewards(bool IsAccepted, IReadOnlyList<RewardItem> Rewards);

public interface IDailyRewardView : IProgressTabView
{
    /// <param name="currentDayIndex">The next day to claim.</param>
    void ShowWeekRewards(IReadOnlyList<DayRewards> rewardByDayList, int currentDayIndex);
}

public interface IDailyRewardUIController : IUIController, ITaskContainer
{
    bool AvailableDailyReward();

    /// <summary>Time until the next claim; zero while one is possible.</summary>
    TimeSpan GetTimeLeft();

    void GetRewardButtonPressed();
}
