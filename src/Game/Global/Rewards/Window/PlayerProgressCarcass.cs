/*
 * Builds the progress screen and switches between its three tab views. AddTo creates the screen
 * and registers a button for each tab; Open shows the screen, refreshes the reward marks and goes
 * on to SwitchViewTab, which closes the other views and opens the wanted one. Window and views
 * call each other: a view's Open calls Open here, and SwitchViewTab opens the view if it isn't
 * active yet. The isOpened flag ends that circle.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Rewards.DailyRewards;
using Halyard.Game.Global.Rewards.DailyTasks;

namespace Halyard.Game.Global.Rewards.Window;

public sealed class PlayerProgressCarcass : Component, IPlayerProgressCarcass
{
    /// <summary>
    /// Ties a tab to its button, the button's look and the star that marks unclaimed rewards.
    /// </summary>
    private readonly record struct SwitchButton(ProgressViewType TabType, PushButton Button, ItemLook Look, SceneObject NotificationIcon);

    private const float SheetWidth = 1160;

    private readonly List<SwitchButton> switchButtons = [];

    [Inject] private IAchievementsView achievementsView = null!;
    [Inject] private IDailyRewardView dailyRewardView = null!;
    [Inject] private IDailyTaskView dailyTaskView = null!;

    private ProgressViewType currentViewTab = ProgressViewType.Achievements;
    private bool isOpened;

    /// <returns>The sheet on which the tabs lie.</returns>
    public static SceneObject AddTo(SceneObject screens)
    {
        var screen = screens.AddScreen("Progress");
        var window = screen.Add(new PlayerProgressCarcass());
        var (column, sheet) = screen.AddReadingScreen("Progress", SheetWidth);
        var tabs = column.AddColumn("Tabs").Place(Spot.UpperLeft, Metrics.Margin, 204, 500, 300).Hoisted().Object;
        window.AddTab(tabs, ProgressViewType.Achievements, "Achievements", "trophy");
        window.AddTab(tabs, ProgressViewType.DailyTask, "Today’s tasks", "list");
        window.AddTab(tabs, ProgressViewType.DailyReward, DailyRewardManager.DailyRewardKey, "gift");
        var purses = column.AddLine("Purses", spacing: 28).Place(Spot.LowerLeft, 84, Metrics.Margin, 480, 48).Object;
        purses.AddPurse(CurrencyInfo.Money);
        purses.AddPurse(CurrencyInfo.Gems);
        screen.AddHints(Hint.Pages(window.MoveTab), Hint.Choose,
            Hint.Back);
        // SwitchViewTab gets this scope from the screen's object, and the tab views search upwards
        // for it, so it must be there before the window first opens.
        screen.Add(new FocusScope());
        return sheet;
    }

    public void Open(ProgressViewType type)
    {
        if (isOpened) return;
        // The flag is set before any view opens, since the view calls Open again and must find the
        // window open.
        Object.IsActive = isOpened = true;
        foreach (var tab in switchButtons) ViewOf(tab.TabType).ToggleRewardReadyIcon();
        SwitchViewTab(type);
    }

    /// <summary>
    /// Hides only the window. A tab view's own Close calls this and then closes the view itself.
    /// </summary>
    public void Close() => Object.IsActive = isOpened = false;

    public bool IsOpened() => isOpened;

    public void ChangeNotification(ProgressViewType progressViewType, bool activate)
    {
        foreach (var tab in switchButtons)
            if (tab.TabType == progressViewType) tab.NotificationIcon.IsActive = activate;
    }

    /// <summary>
    /// None has no view and ends in the exception, so it must not be passed to Open.
    /// </summary>
    private IProgressTabView ViewOf(ProgressViewType type) => type switch
    {
        ProgressViewType.Achievements => achievementsView,
        ProgressViewType.DailyTask => dailyTaskView,
        ProgressViewType.DailyReward => dailyRewardView,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "The progress window has no such tab."),
    };

    private void SwitchViewTab(ProgressViewType newViewTab)
    {
        currentViewTab = newViewTab;
        foreach (var tab in switchButtons)
        {
            tab.Look.IsOpen = tab.TabType == newViewTab;
            // CloseTab rather than Close, because Close would take the whole window with it.
            if (!tab.Look.IsOpen && ViewOf(tab.TabType).IsActive()) ViewOf(tab.TabType).CloseTab();
        }

        // Set before the view opens: a view without a first control of its own gives the focus to
        // this button.
        Object.Get<FocusScope>().First = switchButtons.Find(tab => tab.TabType == newViewTab).Button;
        if (!ViewOf(newViewTab).IsActive()) ViewOf(newViewTab).Open();
    }

    /// <summary>
    /// Steps from the tab shown last, which is why SwitchViewTab records it.
    /// </summary>
    private void MoveTab(int by) => SwitchViewTab(switchButtons.Neighbour(tab => tab.TabType == currentViewTab, by).TabType);

    private void AddTab(SceneObject tabs, ProgressViewType type, string key, string icon)
    {
        var button = tabs.AddTab(type + "Tab", key, () => SwitchViewTab(type), icon, Letters.Label, 76);
        var mark = button.Object.AddIcon("Waiting", "star", Palette.Teal, 34);
        mark.Hem = Metrics.Hem;
        Sewing.AreaOf(mark).Place(Spot.Left, -17, 0, 34, 34);
        switchButtons.Add(new(type, button, button.Object.Get<ItemLook>(), mark.Object));
    }
}
