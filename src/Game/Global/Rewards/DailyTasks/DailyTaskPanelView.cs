/*
 * Draws the tasks tab and reports what the player does to the controller. AddTo builds both; the
 * controller then fills the rows through UpdateTaskItems and the week through SetUpDayButtons, and
 * RefreshPanel shows the result or the block panel. A row is chosen by click, by focus or by a
 * call from outside, and each way ends in Select, which calls the controller back to fill the
 * details. UpdateTaskItems must come before RefreshPanel, which selects the firstChoice that it
 * sets.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Rewards.Window;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Rewards.DailyTasks;

/// <summary>The daily tasks tab: the list of tasks, the selected one beside it, and the week track below.</summary>
public sealed class DailyTaskPanelView : ProgressTabView, IDailyTaskView
{
    /// <summary>
    /// The list is exactly as high as the rows of one full day.
    /// </summary>
    private const float Top = 48, ListHeight = DailyTaskManager.DayTaskCount * GoalRow.Height;

    private readonly List<DayRewardUIItem> dayRewardUIItems = [];

    [Inject] private IDailyTaskUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private SceneObject mainPanel = null!, blockPanel = null!;
    private Rows<DailyTaskItemView> items = null!;
    private GoalDetail detail = null!;
    private PushButton adButton = null!;
    private SimpleProgressBar progressImageSlider = null!;
    private DailyTaskItemView? selected;
    private GameStatisticsType firstChoice;

    protected override ProgressViewType Tab => ProgressViewType.DailyTask;
    protected override ITaskContainer Tasks => controller;

    /// <summary>
    /// Nothing while the panel is blocked; otherwise a waiting reward comes before the selected
    /// row.
    /// </summary>
    protected override Control? FirstControl => !mainPanel.IsActive ? null : detail.AcceptButton.Object.IsActive ? detail.AcceptButton : selected?.Button;

    public static void AddTo(SceneObject sheet)
    {
        var tab = sheet.AddScreen("DailyTasks");
        var controller = tab.Add(new DailyTaskUIController());
        var view = tab.Add(new DailyTaskPanelView());
        view.blockPanel = AddBlockPanel(tab, controller.OnRefreshClicked);
        var panel = view.mainPanel = tab.AddArea("Tasks").Fill().Object;
        view.items = new(panel.AddColumn("List").FillAcross(Top, ListHeight, 40, GoalDetail.Width + 60).Object, DailyTaskItemView.Template);
        view.detail = new(panel, Top, ListHeight - 10, controller.GetTaskReward);
        view.adButton = view.detail.Buttons.AddButton("Replace", "Replace for an advert", controller.ReplaceTask, icon: "play", isOnCloth: true);

        Sewing.AreaOf(panel.AddLabel("Week", "Days with all five done", Letters.Small, Palette.ClothQuiet)).Place(Spot.LowerLeft, 44, 206, 1060, 36);
        var days = panel.AddLine("Days", spacing: 16).Place(Spot.Lower, -4, 76, 1072, 120).Object;
        for (int i = 0; i < DailyTaskManager.DayCountInWeek; i++)
        {
            // A copy for the lambda. The loop has one variable for all its rounds, so capturing i
            // would make each button report 7.
            int day = i;
            view.dayRewardUIItems.Add(DayRewardUIItem.AddTo(days, day, () => controller.SetUpButtonDayCompletedCallback(day)));
        }

        view.progressImageSlider = panel.AddArea("Progress").Place(Spot.Lower, -4, 40, 1072, 24)
            .Object.Add(new SimpleProgressBar { ShowsPercent = false, IsOnCloth = true });
    }

    public override IUIController? GetCurrentController() => controller;

    public void RefreshPanel(bool connected)
    {
        (mainPanel.IsActive, blockPanel.IsActive) = (connected, !connected);
        // The panel is switched on before this, since FirstControl returns null while it is off.
        if (connected) ChangeItemByStatisticsType(firstChoice);
    }

    public void UpdateTaskItems(IReadOnlyList<DailyTaskUIItemInfo> infos)
    {
        items.Show(infos, (bar, info, _) =>
        {
            bar.Init(info);
            bar.Button.SetClick(() => ChangeItemByStatisticsType(info.StatisticsType));
        });
        // A task with a waiting reward is preferred to the first in the list. With no tasks at all
        // the choice is None.
        var first = infos.FirstOrDefault(info => info.Status == DailyTaskStatus.Complete) ?? infos.ElementAtOrDefault(0);
        firstChoice = first?.StatisticsType ?? GameStatisticsType.None;
    }

    public void SetUpDayButtons(IReadOnlyList<DayStatus> statuses, IReadOnlyList<int> gemCounts)
    {
        // Both lists need an entry for each of the seven day buttons.
        for (int i = 0; i < dayRewardUIItems.Count; i++) dayRewardUIItems[i].SetUpView(statuses[i], gemCounts[i]);
        // Claimed days count as done too. The cast avoids whole-number division: 3 of 7 gives
        // about 0.43 and not 0.
        progressImageSlider.SetProgressPercent(statuses.Count(status => status != DayStatus.InProgress) / (float)dayRewardUIItems.Count);
    }

    public void UpdateTaskInfoPanel(DailyTaskUIItemInfo info) => detail.ShowWords(info.Title, info.Description);

    /// <summary>
    /// The parameter hides the field of the same name: these are rewards, not task rows.
    /// </summary>
    public void UpdateTaskRewards(IReadOnlyList<RewardItem> items) => detail.ShowRewards(localizationManager.Translate("Reward"), items);

    public void EnableAcceptButton(bool on) => detail.AcceptButton.Object.IsActive = on;

    public void SetAdButtonState(bool isRewardAvailable) => adButton.Object.IsActive = isRewardAvailable;

    public void ChangeItemByStatisticsType(GameStatisticsType type)
    {
        // If no row has the type, the selection and the focus stay as they are.
        for (int i = 0; i < items.Count; i++)
        {
            if (items[i].Type != type) continue;
            Select(items[i]);
            FocusFirst();
        }
    }

    protected override void OnFrame()
    {
        // Lets the selection follow the focus. Without the second test the controller would fill
        // the details again on each frame.
        if (World.Interface.Focus.FindChosen<DailyTaskItemView>() is { } bar && bar != selected) Select(bar);
    }

    private void Select(DailyTaskItemView bar)
    {
        // The old row is cleared before the new one is marked, so choosing the same row again
        // leaves it selected.
        selected?.SetSelected(false);
        selected = bar;
        bar.SetSelected(true);
        controller.SelectTaskCallback(bar.Type);
    }
}
