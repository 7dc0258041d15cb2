using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Rewards.Window;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyTasks;

/// <summary>A task with translated texts.</summary>
public sealed record DailyTaskUIItemInfo(GameStatisticsType StatisticsType, string Title, string Description, string Icon, int RequiredCount, int ProgressCount,
    DailyTaskStatus Status);

public interface IDailyTaskView : IProgressTabView
{
    /// <summary>Shows the tasks and selects one, or shows that the server's time is not known.</summary>
    void RefreshPanel(bool connected);

    /// <summary>Updates the rows of the tasks.</summary>
    void UpdateTaskItems(IReadOnlyList<DailyTaskUIItemInfo> infos);

    void SetUpDayButtons(IReadOnlyList<DayStatus> statuses, IReadOnlyList<int> gemCounts);

    void UpdateTaskInfoPanel(DailyTaskUIItemInfo info);

    void UpdateTaskRewards(IReadOnlyList<RewardItem> items);

    void EnableAcceptButton(bool on);

    /// <summary>Shows or hides the button that replaces the selected task.</summary>
    void SetAdButtonState(bool isRewardAvailable);

    /// <summary>Selects a task as a click on its row does.</summary>
    void ChangeItemByStatisticsType(GameStatisticsType type);
}

public interface IDailyTaskUIController : IUIController, ITaskContainer
{
    void SelectTaskCallback(GameStatisticsType type);

    /// <summary>Replaces the selected task after a rewarded advert.</summary>
    void ReplaceTask();

    void SetUpButtonDayCompletedCallback(int day);

    void GetTaskReward();

    void OnRefreshClicked();
}
