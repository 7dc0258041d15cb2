/*
 * Builds the main menu and shows what its controller tells it: which buttons are there, how much
 * news each one carries and which announcements are listed. AddTo creates the screen and calls
 * Build once; PostResolved then connects the parts that need injected services. Open decides how
 * the hero appears, and OnFocus adapts the first button and the key hints to whether a mission is
 * loaded. Most buttons open another view directly, while quitting and the quest commands go
 * through the controller, which asks first. The end of a pause is remembered in the preferences,
 * so that the first button later offers to continue.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Casino;
using Halyard.Game.Global.Craft;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Customization;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Interface.Skills;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Rewards.DailyTasks;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Store;
using Halyard.Game.Global.Tutorial.Agents;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>The main menu: a column of ink, and beside it the city.</summary>
public sealed class MainUIView : BaseView, IMainUIView, IBackButtonListener
{
    /// <summary>
    /// Preference that NotePlay sets to true and OnFocus reads, with false for a player who has
    /// none saved.
    /// </summary>
    private const string HasPlayedKey = "HasPlayed";

    /// <summary>Probability that the hero appears with an animation. At the start of the program he always does.</summary>
    private const float ChanceToActivateTimeline = 0.3f;

    [Inject] private IMapView mapView = null!;
    [Inject] private IInfoView infoView = null!;
    [Inject] private IShopView shopView = null!;
    [Inject] private ISkillView skillView = null!;
    [Inject] private IOptionsUIView optionsUIView = null!;
    [Inject] private IDailyTaskView dailyTaskView = null!;
    [Inject] private IAchievementsView achievementsView = null!;
    [Inject] private IGameStatisticsView gameStatisticsView = null!;
    [Inject] private IQuestContentView questContentView = null!;
    [Inject] private ICraftView craftView = null!;
    [Inject] private IGamblesView gamblesView = null!;
    [Inject] private ICustomizationUIView customizationUIView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IMainUIController controller = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private IModelPreviewManager modelPreviewManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;

    private PushButton mapButton = null!, shopButton = null!, questsButton = null!, skillsButton = null!, dailyTasksButton = null!, casinoButton = null!;
    private PushButton continueButton = null!, abortQuestButton = null!, restartQuestButton = null!;
    private PushButton achievementsButton = null!, storeButton = null!;
    private IconVisual propertyIncomeIcon = null!;
    private AnnouncementPanel announcementPanel = null!;
    private Label iconName = null!;
    /// <summary>
    /// False until the first Open, which makes the hero's first appearance certain instead of a
    /// matter of chance.
    /// </summary>
    private bool firstTimelineActivated;
    private LocalizedHints hints = null!;

    /// <summary>
    /// Build runs before the view is returned. The handlers it makes read the injected fields only
    /// when they are called, so these needn't be filled yet.
    /// </summary>
    public static MainUIView AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("MainMenu");
        var view = screen.Add(new MainUIView());
        view.Build(screen);
        return view;
    }

    /// <summary>
    /// Holds what can't be done in Build, because it reads injected services at once.
    /// </summary>
    public override void PostResolved()
    {
        base.PostResolved();
        canvasManager.AddListener<PauseDeactivateEvent>(_ => NotePlay(), EventContextType.Global);
        // Asked once, here. Without products the button stays hidden, and the toolbar's "+"
        // buttons lead elsewhere too.
        storeButton.Object.IsActive = iapView.HasProducts;
        // Follows changes of the lock while the program runs. ShopButtonClick still asks for
        // itself.
        shopManager.AddListener<ShopLockEvent>(change => shopButton.IsInteractable = !change.IsLocked, EventContextType.Global);
    }

    public override IUIController? GetCurrentController() => controller;

    public override void Open()
    {
        base.Open();
        // The first time the left side is true and no number is drawn. Later a draw of 0.25 lets
        // him appear with an animation, and 0.6 doesn't, as it isn't below 0.3.
        shopPreviewManager.PreviewHero(appears: !firstTimelineActivated || World.RandomFor(nameof(MainUIView)).Next() < ChanceToActivateTimeline);
        firstTimelineActivated = true;
    }

    /// <summary>
    /// Done on every focus and not just once, because the same screen serves as the start menu and
    /// as the pause menu.
    /// </summary>
    public override void OnFocus()
    {
        base.OnFocus();
        bool isPause = loadSceneManager.IsAnyMissionSceneLoaded();
        hints.Hints = HintsFor(isPause);
        // A loaded mission always gives "Continue". Without one, it depends on whether a pause has
        // ever ended before; only a player without that mark reads "Start game".
        continueButton.Object.Get<LocalizedText>().SetKey(isPause || preferenceManager.LoadValue(HasPlayedKey, false) ? "Continue" : "Start game");
    }

    public void EnableShopButton(bool isShown) => shopButton.Object.IsActive = isShown;

    public void EnableMapButton(bool isShown) => mapButton.Object.IsActive = isShown;

    public void EnablePastimes(bool isShown) => dailyTasksButton.Object.IsActive = casinoButton.Object.IsActive = isShown;

    public void SetRewardsCount(int count) => SetNews(achievementsButton, count);

    public void SetDiscountedItems(int count) => SetNews(shopButton, count);

    public void SetSkillPoints(int count) => SetNews(skillsButton, count);

    public void SetDailyTaskCount(int count) => SetNews(dailyTasksButton, count);

    /// <summary>
    /// With a quest that can be given up but not restarted, only the abort button shows. The
    /// default arguments stand in the interface alone, so a call on the class itself must pass all
    /// three.
    /// </summary>
    public void ViewQuestButtons(bool hasQuest, bool canGiveUp, bool canRestart)
    {
        (restartQuestButton.Object.IsActive, abortQuestButton.Object.IsActive) = (hasQuest && canRestart, hasQuest && canGiveUp);
        questsButton.Object.IsActive = !hasQuest;
    }

    /// <summary>
    /// Closes the menu in favour of the scene. The first button, the back key during a mission and
    /// the controller's Abort all come through here.
    /// </summary>
    public void ContinueGameButtonClick() => canvasManager.OpenSceneView();

    public void SetPropertyIconState(bool isShown) => propertyIncomeIcon.Object.IsActive = isShown;

    public void SetAnnouncementsActive(bool isShown) => announcementPanel.SetActive(isShown);

    /// <summary>
    /// Skipped while the panel is inactive, so whoever wants it shown must call
    /// SetAnnouncementsActive(true) first and then this.
    /// </summary>
    public void RefreshAnnouncements(IReadOnlyList<AnnouncementInfo> announcements)
    {
        if (announcementPanel.IsActive()) announcementPanel.Refresh(announcements);
    }

    /// <summary>
    /// Asks for the lock at the moment of the click, because the button hears only of changes to it
    /// and not of the state at the start.
    /// </summary>
    public void ShopButtonClick()
    {
        if (!shopManager.IsLocked()) shopView.Open();
    }

    /// <summary>
    /// Over a scene the back key resumes play. Otherwise there is nothing to return to, and the
    /// controller asks whether to quit.
    /// </summary>
    public void BackButtonClicked(bool isSceneContext)
    {
        if (isSceneContext) ContinueGameButtonClick();
        else controller.Exit();
    }

    protected override void OnFrame()
    {
        // The unscaled step keeps the panel moving while the game's time is halted.
        if (IsOpened && announcementPanel.IsActive()) announcementPanel.ProcessUpdate(Clock.UnscaledDelta);
    }

    /// <summary>The back key resumes a paused game. Without one it quits the program, and the hero stands beside the menu, where he can be turned.</summary>
    private Hint[] HintsFor(bool isPause) => isPause
        ? [Hint.Choose, new(InterfaceKey.Back, "Continue")]
        : [Hint.Choose, TurningPad.HintFor(() => modelPreviewManager), new(InterfaceKey.Back, "Quit")];

    /// <summary>
    /// Items of the column keep their number in an ItemLook, the small icon buttons in an
    /// IconButtonLook. Of the buttons passed here, only the one for achievements is of the second
    /// kind.
    /// </summary>
    private static void SetNews(PushButton button, int count)
    {
        if (button.Object.Find<ItemLook>() is { } item) item.News = count;
        else button.Object.Get<IconButtonLook>().News = count;
    }

    /// <summary>
    /// Called whenever a pause ends, which is the sign that the player has really been in the game.
    /// </summary>
    private void NotePlay()
    {
        preferenceManager.SaveValue(HasPlayedKey, true);
        // The next pause begins at the top again.
        Object.Get<FocusScope>().Last = null;
    }

    /// <summary>
    /// Creates all buttons, even those that are seldom seen; the setters above only switch them on
    /// and off. The order of the calls is the order in the column.
    /// </summary>
    private void Build(SceneObject screen)
    {
        TurningPad.AddTo(screen, () => modelPreviewManager);
        var column = screen.AddMenuColumn();
        column.Add(new Bunting("HALYARD") { From = new(-20, 40), To = new(630, 58) });
        var title = column.AddArea("Title").Place(Spot.UpperLeft, 80, 156, 520, 140);
        title.Object.Add(new Label { Text = "HALYARD", Style = Letters.Poster, Colour = Palette.Cloth });

        // Ten items are added, but the list of quests and the restart button exclude each other
        // once ViewQuestButtons has run. Nine items of 68 take 612 of the 640 pixels, which leaves
        // 28 for gaps.
        var list = column.AddColumn("Items").Place(Spot.UpperLeft, Metrics.Margin, 316, 500, 640).Hoisted();
        continueButton = list.Object.AddItem("Continue", "Continue", ContinueGameButtonClick, height: 68);
        mapButton = list.Object.AddItem("Map", "Map", () => mapView.Open(), height: 68);
        questsButton = list.Object.AddItem("Quests", "Quests", () => questContentView.Open(), height: 68);
        // In its place, and the other one at the end, so that during a quest all else stands where it always does.
        restartQuestButton = list.Object.AddItem("RestartQuest", "Restart quest", () => controller.RestartCurrentQuest(), height: 68);
        shopButton = list.Object.AddItem("Shop", "Shop", ShopButtonClick, height: 68);
        continueButton.Object.Add(new ClickTutorialAgent("Menu/Continue"));
        // The same button serves two steps of the tutorial. This one is needless when the scene is
        // in view already, since there is no menu to leave.
        continueButton.Object.Add(new ClickTutorialAgent("Menu/ReturnToPlay") { IsNeedless = () => canvasManager.IsSceneView });
        shopButton.Object.Add(new ClickTutorialAgent("Menu/Shop"));
        skillsButton = list.Object.AddItem("Skills", "Skills", () => skillView.Open(), height: 68);
        dailyTasksButton = list.Object.AddItem("DailyTasks", "Today’s tasks", () => dailyTaskView.Open(), height: 68);
        casinoButton = list.Object.AddItem("Casino", "Casino", () => gamblesView.Open(), height: 68);
        list.Object.AddItem("Options", "Options", () => optionsUIView.Open(), height: 68);
        abortQuestButton = list.Object.AddItem("AbortQuest", "Give up quest", () => controller.AbortCurrentQuest(), height: 68);

        var more = column.AddLine("More", spacing: 12).Place(Spot.LowerLeft, 84, Metrics.Margin, 440, 60);
        achievementsButton = AddIconButton("Achievements", "Achievements", "trophy", () => achievementsView.Open());
        AddIconButton("Craft", "Workshop", "repair", () => craftView.Open()).Object.Add(new ClickTutorialAgent("Menu/CraftPanel"));
        AddIconButton("Statistics", "Statistics", "statistics", () => gameStatisticsView.Open());
        AddIconButton("Customization", "Who are you?", "friend", () => customizationUIView.Open());
        // Kept in a field so that PostResolved can hide it when there is nothing to sell.
        storeButton = AddIconButton("Store", "Store", "gem", () => iapView.Open());
        AddIconButton("Info", "Info", "info", () => infoView.Open());
        AddIconButton("Exit", "Quit", "exit", () => controller.Exit());
        iconName = column.AddLabel("IconName", "", Letters.Note, Palette.InkQuiet);
        // The row of icons is 60 high and starts at the margin, so a label 66 above the margin
        // clears it by 6.
        Sewing.AreaOf(iconName).Place(Spot.LowerLeft, 84, Metrics.Margin + 66, 440, 36);

        propertyIncomeIcon = screen.AddIcon("PropertyIncome", "property", Palette.Teal, 44);
        propertyIncomeIcon.Hem = Metrics.Hem;
        Sewing.AreaOf(propertyIncomeIcon).Place(Spot.UpperRight, Metrics.Margin, 124, 44, 44);
        // Hidden until the controller passes on that income is waiting.
        propertyIncomeIcon.Object.IsActive = false;
        announcementPanel = AnnouncementPanel.AddTo(screen);
        // Only a first version, for the menu without a mission. OnFocus replaces it as soon as the
        // screen gets the focus.
        hints = screen.AddHints(HintsFor(isPause: false)).Object.Get<LocalizedHints>();
        // The focus starts on the first button, and NotePlay brings it back there by clearing the
        // remembered control.
        screen.Add(new FocusScope { First = continueButton });

        PushButton AddIconButton(string name, string key, string icon, Action click)
        {
            var button = more.Object.AddIconButton(name, key, icon, click);
            // The icons bear no text, so the label shows the caption of the focused one. It is
            // created after the buttons, which does no harm, as the field is read only when the
            // focus changes.
            button.FocusChanged += control => iconName.Text = control.IsFocused ? control.Caption : "";
            return button;
        }
    }
}
