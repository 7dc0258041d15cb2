/*
 * Builds the achievements tab and keeps the shown category, the selected row and the details
 * beside it in step. ViewByCategory fills the list; Select then marks a row and, through
 * GetInfoByType, tells the controller which achievement a claim is for. A selection can start from
 * a click, from the focus in OnFrame, from a category button or from the controller. A category
 * must be shown before one of its achievements can be selected.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Rewards.Window;

namespace Halyard.Game.Global.Rewards.Achievements;

/// <summary>The achievements tab: two rows of categories, the list of one of them, and the selected achievement beside it.</summary>
public sealed class AchievementsView : ProgressTabView, IAchievementsView
{
    private const float ListTop = 190, Bottom = 38, Gap = 10;
    private const int CategoriesInRow = 4;

    private readonly Dictionary<AchievementCategory, AchievementCategoryButton> buttons = [];

    [Inject] private IAchievementUIController controller = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private SceneObject categories = null!, lastRow = null!;
    private ScrollView itemScroll = null!;
    private Rows<AchievementPanel> activePanels = null!;
    private GoalDetail detail = null!;
    private AchievementPanel? currentPanel;
    private AchievementCategory activeCategory = AchievementCategory.Other;

    protected override ProgressViewType Tab => ProgressViewType.Achievements;
    protected override ITaskContainer Tasks => controller;
    /// <summary>
    /// The reward button comes first while it is active, so the focus lands on what can be claimed;
    /// otherwise it is the selected row, or nothing before the first selection.
    /// </summary>
    protected override Control? FirstControl => detail.AcceptButton.Object.IsActive ? detail.AcceptButton : currentPanel?.Button;

    public static void AddTo(SceneObject sheet)
    {
        var tab = sheet.AddScreen("Achievements");
        tab.Add(new AchievementUIController());
        var view = tab.Add(new AchievementsView());
        // The height is that of two rows with a gap, which holds eight buttons at four to a row.
        view.categories = tab.AddColumn("Categories", spacing: Gap).FillAcross(40, 2 * AchievementCategoryButton.Height + Gap, 40, 40).Object;
        var list = GoalRow.AddList(tab, new(40, ListTop, GoalDetail.Width + 60, Bottom));
        view.itemScroll = list.FindUpwards<ScrollView>()!;
        view.activePanels = new(list, AchievementPanel.Template);
        view.detail = new(tab, ListTop, 602, view.AcceptReward);
    }

    public override IUIController? GetCurrentController() => controller;

    public void CreateCategoryButton(AchievementCategory category)
    {
        if (buttons.ContainsKey(category)) return;
        // True for the first, fifth and ninth button, so lastRow is set before the first button
        // needs it.
        if (buttons.Count % CategoriesInRow == 0)
        {
            var line = categories.AddLine("Row", spacing: Gap);
            line.Size = new(0, AchievementCategoryButton.Height);
            lastRow = line.Object;
        }
        buttons.Add(category, AchievementCategoryButton.AddTo(lastRow, category, () => ChooseCategory(category)));
    }

    public void SetCategoryButtons(IReadOnlyDictionary<AchievementCategory, int> completedAchievements)
    {
        // A category missing from the dictionary has nothing to claim and gets zero.
        foreach (var (category, button) in buttons) button.SetCompleted(completedAchievements.GetValueOrDefault(category));
    }

    public void ViewByCategory(AchievementCategory category)
    {
        // The list goes back to the top only for another category, so a claim within the same one
        // doesn't reset it.
        if (category != activeCategory) itemScroll.Offset = 0;
        activeCategory = category;
        foreach (var (own, button) in buttons) button.Refresh(localizationManager.Translate($"AchievementCategory/{own}"), own == category);
        activePanels.Show(controller.GetInfosByCategory(category), (panel, info, _) =>
        {
            panel.Init(info);
            panel.Button.SetClick(() => ViewAchievement(info.Type));
        });
    }

    /// <summary>Selects an achievement, and moves the focus there, or to the button for its reward.</summary>
    public void ViewAchievement(GameStatisticsType type)
    {
        if (!Select(type)) return;
        FocusFirst();
        itemScroll.Reveal(currentPanel!.Button.Area);
    }

    public void ViewCurrentAchievement()
    {
        var shown = controller.GetInfosByCategory(activeCategory);
        if (shown.Count == 0) return;
        Select((shown.FirstOrDefault(info => info.HasReward) ?? shown[0]).Type);
        // The rows may just have been filled, so they are laid out before Reveal uses their areas.
        Sewing.AreaOf(this).Canvas?.Arrange();
        itemScroll.Reveal(currentPanel!.Button.Area);
    }

    public override void Open()
    {
        base.Open();
        if (currentPanel != null) itemScroll.Reveal(currentPanel.Button.Area);
    }

    protected override void OnFrame()
    {
        // Follows the focus as it moves along the rows. It calls Select and not ViewAchievement,
        // which could move the focus away to the reward button.
        if (World.Interface.Focus.FindChosen<AchievementPanel>() is { } panel && panel != currentPanel) Select(panel.Type);
    }

    private void ChooseCategory(AchievementCategory category)
    {
        ViewByCategory(category);
        ViewCurrentAchievement();
        // With the pointer the focus is left alone; with other input it moves to the reward button
        // or the selected row.
        if (!World.Interface.Focus.IsByPointer) FocusFirst();
    }

    private bool Select(GameStatisticsType type)
    {
        // The category is checked first, since GetInfoByType changes what the controller will
        // claim; for an achievement outside the shown category nothing changes.
        if (controller.GetInfosByCategory(activeCategory).All(shown => shown.Type != type) || controller.GetInfoByType(type) is not { } info) return false;
        for (int i = 0; i < activePanels.Count; i++)
        {
            activePanels[i].SetSelected(activePanels[i].Type == type);
            if (activePanels[i].Type == type) currentPanel = activePanels[i];
        }

        if (info.Description == "") detail.ShowWords("", info.Title);
        else detail.ShowWords(info.Title, info.Description);
        // The row shows the next goal already.
        string claimed = info.HasReward ? VelmorUtils.FormatNumber(info.Record.GetLevel(info.CurrentLevel - 1).Rate) : "";
        // While a reward waits, the heading names the goal last reached: with CurrentLevel 3 that
        // is the Rate of Levels[2].
        string heading = localizationManager.Translate(info.HasReward ? new LocalizationManager.String("Reward for", [claimed]) : new("Next reward"));
        detail.ShowRewards(heading, controller.GetUIRewardItems(type, info.HasReward));
        detail.AcceptButton.Object.IsActive = info.HasReward;
        return true;
    }

    private void AcceptReward()
    {
        controller.GetReward();
        ToggleRewardReadyIcon();
    }
}
