/*
 * Shows the login rewards and keeps them in step with the clock. AddTo builds the tab with its
 * controller, which passes the week in through ShowWeekRewards; that stores it and has
 * RefreshPanel redraw everything. Each frame OnFrame compares the panel with the server time and
 * the claim, and calls RefreshPanel if either has changed, or ShowTimer if just the seconds have.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Rewards.Window;

namespace Halyard.Game.Global.Rewards.DailyRewards;

/// <summary>The login rewards tab: a card for each day of the period, and a larger one for its last.</summary>
public sealed class DailyRewardView : ProgressTabView, IDailyRewardView
{
    private const string DayText = "DAY", NextKey = "NextGiftIn", LessonKey = "GiftAfterLesson";
    private const float Spacing = 16, CardHeight = 300;

    [Inject] private IDailyRewardUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ITimeManager timeManager = null!;

    private SceneObject mainPanel = null!, blockPanel = null!;
    private Rows<DayRewardsContainerUIItem> dayUIContainers = null!;
    private DayRewardsContainerUIItem lastDayContainerUiItem = null!;
    private PushButton getRewardButton = null!;
    private Label timer = null!;
    private IReadOnlyList<DayRewards> days = [];
    private int nextDay;
    /// <summary>
    /// Seconds left when the text was last set. OnFrame compares against it so that the text is
    /// rebuilt when the second changes and not on every frame.
    /// </summary>
    private long shownSeconds;

    protected override ProgressViewType Tab => ProgressViewType.DailyReward;
    protected override ITaskContainer Tasks => controller;
    protected override Control? FirstControl => getRewardButton.Object.IsActive ? getRewardButton : null;

    public static void AddTo(SceneObject sheet)
    {
        var tab = sheet.AddScreen("DailyRewards");
        var controller = tab.Add(new DailyRewardUIController());
        var view = tab.Add(new DailyRewardView());
        view.blockPanel = AddBlockPanel(tab, view.RefreshPanel);
        var panel = view.mainPanel = tab.AddArea("Days").Fill().Object;
        // Three columns of 236 with two gaps of 16 make 740 across, and two rows of 300 with one
        // gap make 616 down: room for six cards beside the large one.
        var grid = panel.AddArea("Cards").Place(Spot.UpperLeft, 48, 48, 3 * 236 + 2 * Spacing, 2 * CardHeight + Spacing).Object;
        grid.Add(new Grid { Cell = new(236, CardHeight), Spacing = new(Spacing), Columns = 3 });
        view.dayUIContainers = new(grid, DayRewardsContainerUIItem.Template);
        view.lastDayContainerUiItem = panel.AddArea("LastDay").Place(Spot.UpperRight, 48, 48, 308, 2 * CardHeight + Spacing).Object.Add(new DayRewardsContainerUIItem());
        view.getRewardButton = panel.AddButton("Claim", "Claim", controller.GetRewardButtonPressed, Weight.Main, "gift", isOnCloth: true).Shining();
        // The timer below gets this same spot. The two don't clash, because ShowTimer empties the
        // text while a claim is possible.
        view.getRewardButton.Area.Place(Spot.Lower, 0, 56, 440, Metrics.ButtonHeight);
        view.timer = panel.AddLabel("Timer", "", Letters.Label, Palette.Ink, align: TextAlign.Centre);
        Sewing.AreaOf(view.timer).Place(Spot.Lower, 0, 56, 1000, Metrics.ButtonHeight);
    }

    public override IUIController? GetCurrentController() => controller;

    public void ShowWeekRewards(IReadOnlyList<DayRewards> rewardByDayList, int currentDayIndex)
    {
        (days, nextDay) = (rewardByDayList, currentDayIndex);
        RefreshPanel();
    }

    protected override void OnFrame()
    {
        // RefreshPanel sets both flags from these same two conditions, so once it has run the test
        // stays false until one of them changes.
        if (mainPanel.IsActive != timeManager.ServerTimeAvailable() || getRewardButton.Object.IsActive != controller.AvailableDailyReward()) RefreshPanel();
        else if ((long)Math.Ceiling(controller.GetTimeLeft().TotalSeconds) != shownSeconds) ShowTimer();
    }

    private void RefreshPanel()
    {
        bool isConnected = timeManager.ServerTimeAvailable(), canClaim = controller.AvailableDailyReward();
        (mainPanel.IsActive, blockPanel.IsActive, getRewardButton.Object.IsActive) = (isConnected, !isConnected, canClaim);

        // Until the next claim is possible, the day that was claimed last stays the current one.
        int current = canClaim ? nextDay : nextDay - 1;
        dayUIContainers.Show([.. days.SkipLast(1)], (card, _, index) => Fill(card, index));
        Fill(lastDayContainerUiItem, days.Count - 1);
        ShowTimer();
        ToggleRewardReadyIcon();
        FocusFirst();

        // With nextDay 3 and no claim possible, current is 2: card 2 is highlighted and those from
        // 3 on are future. Once the claim opens, current becomes 3.
        void Fill(DayRewardsContainerUIItem card, int index)
            => card.SetItem(days[index], isFutureReward: current < index, $"{localizationManager.Translate(DayText)} {index + 1}",
                isCurrentReward: index == current);
    }

    private void ShowTimer()
    {
        var left = controller.GetTimeLeft();
        // Rounded up just as in OnFrame, or the two would differ on every frame. With 0.4 seconds
        // left this is 1, and it reaches 0 when the time is up.
        shownSeconds = (long)Math.Ceiling(left.TotalSeconds);
        // Three cases: a countdown while time is left, nothing when the button can be pressed, and
        // the lesson text when no time is left but the claim is still held back.
        timer.Text = left > TimeSpan.Zero ? localizationManager.Translate(new LocalizationManager.String(NextKey, [Countdown.Format(left)]))
            : controller.AvailableDailyReward() ? "" : localizationManager.Translate(LessonKey);
    }
}
