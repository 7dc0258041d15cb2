/*
 * Draws the quest list and turns focus and clicks into calls to the controller, which answers
 * through the Update and Set methods. Build has to run first, since it creates the objects that
 * the rest uses. The fields questLine and questId hold the selection; OnFrame compares them with
 * the focused tab or row and calls the controller on a difference, so moving the focus is enough
 * to change the page. A click also leads the focus onward, from a tab to the chosen row and from a
 * row to the start button.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Global.Quests;

public interface IQuestContentView : IView
{
    void UpdateQuestLines(IReadOnlyList<QuestLine> lines);

    void SetSelectedQuestLine(string questLine);

    void UpdateQuests(IReadOnlyList<QuestInfoView> quests);

    /// <summary>Selects a quest and shows its details; null clears the panel.</summary>
    void SetContentPanel(QuestInfoView? quest);
}

/// <summary>The quest list: lines in the column, their quests on the sheet, and beside them the details of the selected one.</summary>
public sealed class QuestContentView : BaseView, IQuestContentView
{
    /// <summary>
    /// The tabs in the order they were added, which is the order MoveLine steps through. Entries
    /// are never removed.
    /// </summary>
    private readonly List<(PushButton Button, string Line)> linesUiItems = [];

    [Inject] private IQuestContentUIController controller = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    private Rows<QuestItemButton> questsUiItems = null!;
    private SceneObject linesRoot = null!, panel = null!, statusPanel = null!;
    private Label title = null!, description = null!, rewards = null!, statusText = null!, dependencyText = null!;
    private FlagIcon questIcon = null!;
    private PushButton startQuestButton = null!;
    private ScrollView questsScroll = null!;
    private string questId = "", questLine = "";

    /// <summary>Whether the list has just been filled and is not laid out yet.</summary>
    private bool isListNew;

    /// <summary>
    /// Searched afresh on each use, because UpdateQuests gives the rows new quests; null while no
    /// row holds the selected id.
    /// </summary>
    private QuestItemButton? ChosenRow => questsUiItems.FirstOrDefault(row => row.Quest.QuestId == questId);

    /// <summary>
    /// Puts controller and view on one screen object; each gets the other by injection, through its
    /// interface.
    /// </summary>
    public static void AddTo(SceneObject screens)
    {
        var screen = screens.AddScreen("Quests");
        screen.Add(new QuestContentUIController());
        screen.Add(new QuestContentView()).Build(screen);
    }

    public override IUIController? GetCurrentController() => controller;

    public override void Open()
    {
        base.Open();
        // Find returns a default tuple when no tab matches, so Button can be null here despite its
        // declared type.
        linesUiItems.Find(item => item.Line == questLine).Button?.TakeFocus();
    }

    public void UpdateQuestLines(IReadOnlyList<QuestLine> lines)
    {
        // The controller sends the whole list at each opening, so lines that have a tab are
        // skipped. The filter runs lazily, while tabs are being added, so a name that occurs twice
        // in the list still gets one tab.
        foreach (var line in lines.Where(line => !linesUiItems.Exists(item => item.Line == line.QuestLineName)))
        {
            string name = line.QuestLineName;
            var tab = linesRoot.AddTab(name, name, () => ChooseLine(name), line.QuestLineImage, Letters.Label, 64);
            // Given as a function, because the chosen row changes with each selection.
            tab.LeadRight(() => ChosenRow?.Button);
            linesUiItems.Add((tab, name));
        }
    }

    public void SetSelectedQuestLine(string questLine)
    {
        this.questLine = questLine;
        foreach (var (button, line) in linesUiItems) button.Object.Get<ItemLook>().IsOpen = line == questLine;
    }

    public void UpdateQuests(IReadOnlyList<QuestInfoView> quests)
    {
        // Scrolling is left to OnFrame, since the controller names the chosen quest only after
        // this call.
        isListNew = true;
        questsUiItems.Show(quests, (row, quest, _) =>
        {
            row.Init(quest, Choose);
            row.Button.LeadRight(() => startQuestButton);
        });
    }

    public void SetContentPanel(QuestInfoView? quest)
    {
        (questId, panel.IsActive) = (quest?.QuestId ?? "", quest != null);
        // Comes before the null check, so that clearing the panel also updates the marks on the
        // rows.
        foreach (var row in questsUiItems) row.Refresh(row.Quest.QuestId == questId);
        if (quest == null) return;
        (title.Text, description.Text, questIcon.Icon) = (quest.Title, quest.Description, quest.Icon);
        (statusText.Text, dependencyText.Text) = (quest.Status, quest.Available ? "" : quest.Dependencies);
        var items = new List<RewardItem>();
        storageManager.GetUIRewardItems(quest.Rewards, items);
        // A plural item gets its formatted amount put into its title; another one shows the title
        // alone. Each reward takes a line of its own.
        rewards.Text = string.Join('\n',
            items.Select(item => item.IsPlural ? localizationManager.SayNamed(item.LocalizedTitle, VelmorUtils.FormatNumber(item.Amount)) : item.LocalizedTitle));
        // The button shows for a quest that is available and not completed; otherwise the status
        // takes its place. A quest both available and completed shows its status with an empty
        // reason.
        startQuestButton.Object.IsActive = quest.Available && !quest.Completed;
        statusPanel.IsActive = !startQuestButton.Object.IsActive;
    }

    protected override void OnFrame()
    {
        // Before its first layout the list has no height.
        if (isListNew && questsScroll.Content.Height > 0) ShowChosen();
        var focus = World.Interface.Focus;
        // The controller answers with SetContentPanel, which sets questId, so the next frame finds
        // no difference and does not ask again.
        if (focus.FindChosen<QuestItemButton>() is { } row && row.Quest.QuestId != questId) controller.GetQuestInfo(row.Quest.QuestId);
        // The focus may also rest on a row's button or the start button; those match no tab and
        // leave the line alone.
        var chosen = focus.FindChosen<PushButton>();
        foreach (var (button, line) in linesUiItems)
            if (button == chosen && line != questLine) controller.GetQuestLineInfo(line);
    }

    /// <summary>Scrolls the selected quest to the middle of its list.</summary>
    private void ShowChosen()
    {
        // Cleared even if no row is chosen, so that later frames don't undo the player's own
        // scrolling.
        isListNew = false;
        // Takes the middle of the row as a share of the content height, less half the visible
        // height; this counts on rows of equal height. For row index 6 of 10, with content 800
        // high and 400 visible, that is 800 * 6.5 / 10 - 200 = 320. An unsuccessful search gives a
        // null item, which fails the pattern.
        if (questsUiItems.Index().FirstOrDefault(entry => entry.Item == ChosenRow) is (var position, not null))
            questsScroll.Offset = questsScroll.Content.Height * (position + 0.5f) / questsUiItems.Count - questsScroll.Area.Height / 2;
    }

    private void MoveLine(int by)
    {
        // Only the focus moves here; OnFrame then notices the new tab and has its line loaded.
        if (linesUiItems.Count > 0) linesUiItems.Neighbour(item => item.Line == questLine, by).Button.TakeFocus();
    }

    private void ChooseLine(string line)
    {
        // Loading comes first, so that ChosenRow already belongs to the new line when the focus
        // moves on. A click on the open tab skips it and keeps the selected quest.
        if (line != questLine) controller.GetQuestLineInfo(line);
        World.Interface.Focus.LeadTo(ChosenRow?.Button);
    }

    private void Choose(string chosen)
    {
        // Selecting first lets SetContentPanel switch the start button on or off for this quest
        // before the focus is led there.
        controller.GetQuestInfo(chosen);
        World.Interface.Focus.LeadTo(startQuestButton);
    }

    private void Build(SceneObject screen)
    {
        var (column, sheet) = screen.AddReadingScreen("Quests", 1120);
        linesRoot = column.AddScrollingList("Lines", new(Metrics.Margin, 170, 90, 78)).Content.Object;
        questsScroll = sheet.AddScrollingList("QuestsOfLine", new(40, 48, 600, 72), marks: Palette.ClothQuiet);
        questsUiItems = new(questsScroll.Content.Object, QuestItemButton.Template);

        panel = sheet.AddArea("Panel").Fill(580, 56, 56, 56).Object;
        var about = panel.AddColumn("About", spacing: 20).FillAcross(0, 0).Fit(width: false).Object;
        var flag = about.AddArea("Flag");
        flag.Size = new(0, 72);
        questIcon = flag.Object.Add(new FlagIcon { Colour = Palette.Teal, IsCentred = false });
        title = about.AddLabel("Title", "", Letters.Heading, Palette.Ink, wraps: true);
        description = about.AddLabel("Description", "", Letters.Body, Palette.Ink, wraps: true);
        rewards = about.AddLabel("Rewards", "", Letters.Lead, Palette.TealDeep, wraps: true);

        // The id is read at the click, so this one button starts whichever quest is selected then.
        startQuestButton = panel.AddButton("StartQuest", "Start quest", () => controller.StartQuestById(questId), Weight.Main, isOnCloth: true);
        startQuestButton.Area.Place(Spot.Lower, 0, 0, 440, Metrics.ButtonHeight);
        var note = startQuestButton.Object.AddLabel("TakesHim", "About Start quest", Letters.Body, Palette.ClothQuiet, align: TextAlign.Centre);
        Sewing.AreaOf(note).Place(Spot.Upper, 0, -40, 580, 34);
        statusPanel = panel.AddColumn("Status", spacing: 4).Place(Spot.LowerLeft, 0, 0, 480, 0).Fit(width: false).Object;
        statusText = statusPanel.AddLabel("State", "", Letters.Label, Palette.Ink, wraps: true);
        dependencyText = statusPanel.AddLabel("Reason", "", Letters.Body, Palette.ClothQuiet, wraps: true);

        screen.AddHints(Hint.Pages(MoveLine), Hint.Choose, Hint.Back);
        screen.Add(new FocusScope());
    }
}
