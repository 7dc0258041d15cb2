/*
 * Turns the state of the task manager into what the tasks tab shows, and the tab's buttons into
 * calls on the manager. OnRefreshClicked fills the view once the manager is ready, and the view
 * then answers with SelectTaskCallback, which stores selectedTask and fills the details. Claiming,
 * replacing and the advert check work on that stored type. After a change, ShowTasks rebuilds the
 * rows first and a row is selected second, so that the selection meets the new rows.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyTasks;

public sealed class DailyTaskUIController : BaseUIController, IDailyTaskUIController
{
    private const string Kick = "Kick";

    [Inject] private IDailyTaskView view = null!;
    [Inject] private IDailyTaskManager dailyTaskManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    [Inject] private IStorageManager storageManager = null!;

    private GameStatisticsType selectedTask;
    /// <summary>
    /// Whether the manager was ready at the last refresh. While it is false, OnFrame keeps asking.
    /// </summary>
    private bool isConnected;

    public override void OnOpen()
    {
        base.OnOpen();
        OnRefreshClicked();
    }

    public int GetCompleteTaskCount() => dailyTaskManager.GetCurrentTasks().Count(task => task.Status == DailyTaskStatus.Complete);

    public void OnRefreshClicked()
    {
        isConnected = dailyTaskManager.Inited();
        if (isConnected) ShowTasks();
        // Comes after ShowTasks, because the view now selects a row from the list it was just
        // given.
        view.RefreshPanel(isConnected);
    }

    public void SelectTaskCallback(GameStatisticsType type)
    {
        if (dailyTaskManager.GetCurrentTasks().FirstOrDefault(known => known.StatisticsType == type) is not { } task) return;
        selectedTask = type;
        // A task that is already paid gets an empty list, so no reward is offered a second time.
        view.UpdateTaskRewards(task.Status is DailyTaskStatus.Open or DailyTaskStatus.Complete ? dailyTaskManager.GetRewardUIElements(type) : []);
        view.EnableAcceptButton(task.Status == DailyTaskStatus.Complete);
        view.UpdateTaskInfoPanel(InfoOf(task));
        CheckAds();
    }

    public void GetTaskReward()
    {
        dailyTaskManager.GetReward(selectedTask);
        ShowTasks();
        // Moves on to the next waiting reward, so that several can be claimed in a row. If there
        // is none, the claimed task stays selected.
        var next = dailyTaskManager.GetCurrentTasks().FirstOrDefault(task => task.Status == DailyTaskStatus.Complete);
        view.ChangeItemByStatisticsType(next?.StatisticsType ?? selectedTask);
    }

    public void ReplaceTask()
    {
        // Copied because the callback may run later, when another task could be selected.
        var type = selectedTask;
        adsManager.RunPaid(videoCoinsManager, RewardedAdsPlacements.DTaskRplc, ignoreTimer: false, isWatched =>
        {
            // Nothing changes if the advert was not watched, or if the manager refuses because the
            // task is no longer open or no other type is free.
            if (!isWatched || dailyTaskManager.ReplaceTask(type) is not { } task) return;
            ShowTasks();
            view.ChangeItemByStatisticsType(task.StatisticsType);
        });
    }

    public void SetUpButtonDayCompletedCallback(int day)
    {
        // The manager returns false for a day that cannot be claimed, and then there is nothing to
        // redraw.
        if (dailyTaskManager.GetDayReward(day)) ShowTasks();
    }

    protected override void OnFrame()
    {
        // An advert can become ready at any moment, so the button is checked on each frame and not
        // just on selection.
        if (isConnected) CheckAds();
        else if (dailyTaskManager.Inited()) OnRefreshClicked();
    }

    private void CheckAds() => view.SetAdButtonState(dailyTaskManager.GetTaskStatus(selectedTask) == DailyTaskStatus.Open && adsManager.IsRewardReady());

    private void ShowTasks()
    {
        view.UpdateTaskItems([.. dailyTaskManager.GetCurrentTasks().Select(InfoOf)]);
        dailyTaskManager.GetDaysStatInfo(out var statuses, out var gemCounts);
        view.SetUpDayButtons(statuses, gemCounts);
        // Claiming or replacing a task can change the number of waiting rewards, so the icon is
        // updated along with the rows.
        view.ToggleRewardReadyIcon();
    }

    private DailyTaskUIItemInfo InfoOf(DailyTask task) => new(task.StatisticsType, localizationManager.Translate(task.Info.Title), Describe(task),
        task.Info.Icon, task.RequiredCount, task.ProgressCount, task.Status);

    /// <summary>Says how hard a task is, or where to get the ability that it needs.</summary>
    private string Describe(DailyTask task)
    {
        // Applies to open tasks alone: a finished kick task keeps its normal description even if
        // the player owns no kick.
        bool lacksKick = task is { Status: DailyTaskStatus.Open, StatisticsType: GameStatisticsType.KickNPC or GameStatisticsType.UseKickAbility }
            && storageManager.GetItemCount(Kick) == 0;
        // The hint names the shop shelf by its translated title, which is put into the translated
        // sentence.
        return lacksKick ? localizationManager.Translate(new("DailyTask/NoKick"), [localizationManager.Translate(ShopShelves.TitleOf(ShopCategory.Abilities))])
            : localizationManager.Translate(task.Set.Description);
    }
}
