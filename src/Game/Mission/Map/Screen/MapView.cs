/*
 * Builds the map screen once, then turns clicks and keys into calls on the controller. AddTo runs
 * Build, which fills the fields that the other methods rely on. Open picks the filters and shows a
 * running quest's card, and OnFrame completes the opening once the sheet has a size, then polls
 * keys and refreshes the hints. Cards change through ShowInfoPanel and CloseInfoPanel, which keep
 * ActiveMapInfoPanel, the banner and the date panel in step. A running quest changes much of this:
 * one filter button is left, which toggles the card, and Back leaves at once.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Map.Panels;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>The map screen: the map, a column with its filters, and a banner for the chosen mark.</summary>
public sealed class MapView : BaseView, IMapView, IBackButtonListener
{
    private const float ColumnWidth = 440, BannerWidth = 460;

    /// <summary>
    /// Filled by BuildFilters in display order, which is also the order in which StepFilter walks.
    /// The entry at index 0 must stay AllQuests, because Open gives that button a new caption and
    /// icon.
    /// </summary>
    private readonly List<(IconSortButtonType Type, PushButton Button)> sortButtons = [];

    [Inject] private IMapUIController controller = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;

    private MapPad pad = null!;
    private MapSheet sheet = null!;
    private SceneObject filters = null!, metroPanel = null!, banner = null!, noSignal = null!, selectStationHint = null!, datePanel = null!;
    private PushButton goToStationButton = null!, dateButton = null!;
    private Label stationName = null!, dateTimer = null!, relationshipPoints = null!;
    private QuestInfoPanel questPanel = null!;
    private PropertyMapInfoPanel propertyPanel = null!;
    private FarmQuestInfoPanel farmPanel = null!;
    private RaceQuestInfoPanel racePanel = null!;
    private LocalizedHints hints = null!;
    /// <summary>
    /// The state from which the present hints were made. It is null until the first call of
    /// ShowHints, so that call always builds them.
    /// </summary>
    private (bool, bool, string?, bool, bool, bool, bool, bool)? hintedState;
    private IconSortButtonType activeSort;
    private bool cameFromMenu, dateButtonEnabled, isJustOpened;

    /// <summary>
    /// Null exactly while the banner is hidden: ShowInfoPanel and CloseInfoPanel set both together.
    /// </summary>
    public BaseMapInfoPanel? ActiveMapInfoPanel { get; private set; }

    /// <summary>False while it is closed, or a dialog lies over it.</summary>
    public bool HasFocus => IsOpened && Object.Get<FocusScope>().IsOpen;

    public bool TakesDirections => IsOpened && pad.TakesDirections;

    public bool HasMap => mapManager.IsHaveMap();

    /// <summary>Whether the open card is that of a mark which the player has chosen, and not of his running quest.</summary>
    private bool LeadsToMark => ActiveMapInfoPanel != null && !controller.HasQuest();

    /// <summary>
    /// Makes a new list on each read, so it reflects the buttons that Open has switched on or off.
    /// </summary>
    private List<(IconSortButtonType Type, PushButton Button)> ShownFilters => sortButtons.FindAll(sort => sort.Button.Object.IsActive);

    public static void AddTo(SceneObject canvas)
    {
        var screen = canvas.AddScreen("Map");
        // Build runs before the controller is created on the next lines, so it may only capture
        // the controller field in lambdas and must not use it directly.
        screen.Add(new MapView()).Build(screen);
        screen.Add(new MapUIController());
    }

    public override IUIController? GetCurrentController() => controller;

    public override void Open()
    {
        // Kept for Leave, which uses it to choose between the main menu and the scene view.
        cameFromMenu = mainUIView.IsActive();
        Object.Get<FocusScope>().Last = null;
        base.Open();
        pad.TakeFocus();
        menuToolbarView.ShowPurse(false);
        noSignal.IsActive = controller.NoMapData();

        bool hasQuest = controller.HasQuest();
        // AllQuests is shown in any case, the others only without a quest and with marks of their
        // own. During a quest one button is left, so ShownFilters.Count is 1 and StepFilter does
        // nothing.
        foreach (var (type, button) in sortButtons)
            button.Object.IsActive = type == IconSortButtonType.AllQuests || !hasQuest && controller.HasMarks(type);
        // During a quest the one that is left shows and hides its card.
        var first = sortButtons[0].Button.Object;
        first.Get<LocalizedText>().SetKey(hasQuest ? "This quest" : "Everything");
        first.Get<ItemLook>().Icon = hasQuest ? "quest" : "map";
        Filter(IconSortButtonType.AllQuests);
        // The card leaves the focus on the map, which took it above. The first step on the map
        // waits for OnFrame, which looks at isJustOpened.
        if (hasQuest) ShowInfoPanel(controller.GetCurrentQuestInfo(), takesFocus: false);
        isJustOpened = true;
    }

    public override void Close()
    {
        base.Close();
        // Leaves no active card behind, so the next Open starts with the banner hidden.
        CloseInfoPanel();
        controller.ResetSort();
    }

    public void BackButtonClicked(bool isSceneContext)
    {
        // With the card of a chosen mark open, the first press only closes the card and drops the
        // mark, and the second leaves. A quest's card does not hold the player back, so there one
        // press is enough.
        if (ActiveMapInfoPanel == null || controller.HasQuest()) Leave();
        else
        {
            CloseInfoPanel();
            controller.ResetSelectedMark();
        }
    }

    /// <summary>Closes the map and returns to where the player came from.</summary>
    public void Leave()
    {
        // The metro panel comes first, wherever the player came from: going back there does the
        // same as its button "Get out".
        if (metroPanel.IsActive) controller.GoToStation(false);
        else if (cameFromMenu) mainUIView.Open();
        else canvasManager.OpenSceneView();
    }

    public void ShowInfoPanel(IBaseMapInfo? info, bool takesFocus = true)
    {
        // Lets callers pass GetCurrentQuestInfo straight on: without info the present card stays
        // as it is.
        if (info is null) return;

        // The kind of info alone chooses the card. An unknown kind throws here, before the open
        // card or the banner has been touched.
        BaseMapInfoPanel panel = info switch
        {
            QuestRewardMapInfo => questPanel,
            PropertyMapInfo => propertyPanel,
            FarmQuestInfo => farmPanel,
            RaceQuestInfo => racePanel,
            _ => throw new ArgumentException($"Not found map info panel for info type:'{info.GetType().Name}'", nameof(info)),
        };
        // Going from one property to another keeps the same panel, so it is only repainted, and
        // the banner does not play its opening again.
        if (panel != ActiveMapInfoPanel)
        {
            // The old card must close before the property is overwritten, as nothing else
            // remembers which one was open. The date panel gives way to the banner, and
            // CloseInfoPanel brings it back from dateButtonEnabled.
            ActiveMapInfoPanel?.ClosePanel();
            (ActiveMapInfoPanel, banner.IsActive, datePanel.IsActive) = (panel, true, false);
            banner.Get<Motions>().Play("Open");
        }
        panel.RepaintPanel(info);
        panel.ViewQuestButtons(controller.HasQuest(), controller.CanGiveUpQuest());
        // Also after a click: the choose key begins what the card shows.
        if (takesFocus) panel.TakeFocus();
    }

    public void CloseInfoPanel()
    {
        // Also works with no card open, and then just settles the date panel and the focus. The
        // date panel returns only if it is enabled and the metro panel is hidden.
        ActiveMapInfoPanel?.ClosePanel();
        (ActiveMapInfoPanel, banner.IsActive, datePanel.IsActive) = (null, false, dateButtonEnabled && !metroPanel.IsActive);
        pad.TakeFocus();
    }

    public void SetAdsButtonStatus(bool isReady) => propertyPanel.SetAdsReady(isReady);

    public void RunPopUpMoneyTransferring(int amount) => propertyPanel.StartTransfer(amount);

    /// <summary>
    /// Relies on BuildFilters having added a BoughtProperty button: Find would otherwise give a
    /// default tuple with a null Button.
    /// </summary>
    public void ChangePropertyTabColor(bool canCollect)
        => sortButtons.Find(sort => sort.Type == IconSortButtonType.BoughtProperty).Button.Object.Get<ItemLook>().Icon
            = canCollect ? "money" : "home";

    public void ChangeActiveStateOfMetroPanel(bool isShown)
    {
        (metroPanel.IsActive, filters.IsActive, sheet.Named) = (isShown, !isShown, isShown ? IconSortButtonType.MetroStations : null);
        // Must follow the switch above, because CloseInfoPanel reads metroPanel.IsActive to decide
        // whether the date panel may show.
        CloseInfoPanel();
    }

    /// <param name="name">None while no station is chosen.</param>
    public void ShowStation(string? name)
    {
        // Only null means that no station is chosen. The hint and the pair of name and button are
        // never shown together after this call.
        bool isChosen = name != null;
        stationName.Text = name ?? "";
        (goToStationButton.Object.IsActive, stationName.Object.IsActive, selectStationHint.IsActive) = (isChosen, isChosen, !isChosen);
        // Also after a click: the choose key would take the station back.
        if (isChosen) goToStationButton.TakeFocus();
    }

    /// <summary>
    /// The wish is stored apart from the panel's own state, since opening a card hides the panel
    /// and closing it must know whether to show it again.
    /// </summary>
    public void SetDateButtonEnabled(bool isEnabled) => datePanel.IsActive = dateButtonEnabled = isEnabled;

    /// <summary>
    /// The two are opposites: while the timer shows, the button cannot be pressed.
    /// </summary>
    public void SetDateTimerEnabled(bool isEnabled) => (dateTimer.Object.IsActive, dateButton.IsInteractable) = (isEnabled, !isEnabled);

    public void SetDateQuestTimer(string text) => dateTimer.Text = text;

    public void SetRelationshipPoints(float current, float needed) => relationshipPoints.Text = $"{current}/{needed}";

    protected override void OnFrame()
    {
        // Under a dialog nothing below runs: no keys are read, the property card gets no updates,
        // and a pending first step waits until the focus is back.
        if (!HasFocus) return;
        // In its very first frame the map has no size yet.
        if (isJustOpened && sheet.Object.Get<Rectangle>().Height > 0)
        {
            mapManager.Chart.Camera.Aspect = sheet.Aspect;
            // Runs once for each opening, because the flag is cleared right after it. The camera
            // has its aspect by then.
            controller.ShowNextStep();
            isJustOpened = false;
        }
        if (World.Interface.WasPressed(InterfaceKey.Extra)) DoExtra();
        if (pad.IsFocused && World.Interface.WasPressed(InterfaceKey.Erase)) ShowHero();
        propertyPanel.ProcessUpdate(Clock.UnscaledDelta);
        ShowHints();
    }

    private void ShowHints()
    {
        // The pointer must find the bar as it left it.
        bool isOnMap = pad.IsFocused || !pad.UsesCross && !LeadsToMark, isChoosing = metroPanel.IsActive;
        // While a station is being chosen and the focus is on a button, the hint for the choose
        // key bears that button's own caption. Otherwise it is null, and a general text is used
        // below.
        string? caption = isChoosing && !pad.IsFocused ? World.Interface.Focus.Current?.Caption : null;
        // Everything on which the hints depend must be in this tuple: it is compared by value, and
        // an equal one ends the method. A new hint with a condition missing here would appear late
        // or stay too long.
        var state = (isOnMap, pad.IsFocused && pad.UsesCross, caption, HasButtons: banner.IsActive || datePanel.IsActive || isChoosing, isChoosing, LeadsToMark,
            HasFilters: !isChoosing && ShownFilters.Count > 1, IsOnMark: pad.UsesCross && mapManager.GetPressedMark(pad.Cursor, out _));
        if (state == hintedState) return;

        hintedState = state;
        // A caption wins. Otherwise, on the map with no station to choose and no mark under the
        // crosshair it reads "Set a mark", and in all other cases "Choose".
        List<Hint> shown = [new(InterfaceKey.Choose, caption ?? (isOnMap && !isChoosing && !state.IsOnMark ? "Set a mark" : "Choose"))];
        // The text follows the same test as DoExtra: the way to a chosen mark comes first, and
        // only without one does the key switch between map and buttons.
        if (state.HasButtons) shown.Add(new(InterfaceKey.Extra, LeadsToMark ? "Show the way" : isOnMap ? "Buttons" : "Map", DoExtra));
        if (state.HasFilters) shown.Add(Hint.Pages(StepFilter, "Filter"));
        if (pad.IsFocused && pad.UsesCross) shown.Add(new(InterfaceKey.Erase, "Where you are", ShowHero));
        shown.Add(new(InterfaceKey.Extra, "Zoom") { Axes = [(nameof(InputType.MapZoom), KeySituations.Map)] });
        shown.Add(Hint.Back);
        hints.Hints = shown;
    }

    /// <summary>Brings the crosshair to where the player is.</summary>
    private void ShowHero() => mapManager.Chart.Camera.Show(mapManager.Chart.Camera.Followed, []);

    private void DoExtra()
    {
        if (LeadsToMark) controller.ShowWayClicked();
        else SwitchFocus();
    }

    /// <summary>Moves the focus between the map, which uses the directions, and the buttons.</summary>
    private void SwitchFocus()
    {
        // Called from DoExtra only when LeadsToMark is false, so an open card found here is that
        // of the running quest.
        if (!pad.IsFocused) pad.TakeFocus();
        else if (ActiveMapInfoPanel != null) ActiveMapInfoPanel.TakeFocus();
        else if (metroPanel.IsActive) metroPanel.FindBelow<PushButton>()?.TakeFocus();
        else dateButton.TakeFocus();
    }

    private void StepFilter(int step)
    {
        // Goes through SortClicked, so that a step does just what a click on the neighbouring
        // button would. The filters are hidden while the metro panel shows, and then the step is
        // ignored.
        if (filters.IsActive && ShownFilters.Count > 1) SortClicked(ShownFilters.Neighbour(sort => sort.Type == activeSort, step).Type);
    }

    private void SortClicked(IconSortButtonType type)
    {
        // Without a quest the button filters the map and looks for the nearest mark of its group.
        // During a quest only the AllQuests button is left, and it toggles the quest's card
        // instead.
        if (!controller.HasQuest())
        {
            Filter(type);
            controller.ShowNearest(type, goesThere: pad.UsesCross);
        }
        else if (ActiveMapInfoPanel != null) CloseInfoPanel();
        else ShowInfoPanel(controller.GetCurrentQuestInfo());
    }

    /// <summary>Shows the markers of one group, and those without a group.</summary>
    private void Filter(IconSortButtonType chosen)
    {
        (activeSort, sheet.Named) = (chosen, chosen is IconSortButtonType.MetroStations or IconSortButtonType.AllMap ? chosen : null);
        foreach (var (type, button) in sortButtons)
        {
            // Hides all groups, the chosen one too. That is why the chosen one is shown after the
            // loop: shown earlier, it would be hidden again here.
            controller.HideIconsBySortType(type);
            button.Object.Get<ItemLook>().IsOpen = type == chosen;
        }
        controller.ShowIconsBySortType(chosen);
    }

    private void Build(SceneObject screen)
    {
        var map = screen.AddArea("Chart").Fill().Object;
        // The order matters: the pad is needed by the sheet and the focus scope, and the last line
        // of this method reads the banner's rectangle, so BuildBanner must have run.
        pad = map.Add(new MapPad());
        sheet = map.Add(new MapSheet { Pad = pad, MapRange = 600, RangeToMarkSizeDivider = 11, CanScroll = true, CanZoom = true });
        screen.Add(new FocusScope { First = pad });
        screen.Add(new KeyScreen { Situation = KeySituations.Map });

        var column = screen.AddMenuColumn("Map");
        column.Get<Rectangle>().Size = new(ColumnWidth, 0);
        column.FindNamed("Title")!.Get<Rectangle>().Size = new(ColumnWidth - 104, 96);
        noSignal = Place(column.AddLabel("NoSignal", "No map here", Letters.Body, Palette.InkQuiet), Spot.UpperLeft, 136, 36);
        BuildFilters(column);
        BuildMetroPanel(column);
        BuildDatePanel(column);
        BuildBanner(screen);
        var bar = screen.AddHints().Object;
        (hints, sheet.Covers) = (bar.Get<LocalizedHints>(), [bar.Get<Rectangle>(), column.Get<Rectangle>(), banner.Get<Rectangle>()]);
    }

    private static SceneObject Place(Component part, Spot spot, float y, float height)
        => Sewing.AreaOf(part).Place(spot, 84, y, ColumnWidth - 140, height).Object;

    private void BuildFilters(SceneObject column)
    {
        filters = column.AddColumn("Filters").Place(Spot.UpperLeft, Metrics.Margin, 214, ColumnWidth - 112, 520).Hoisted().Object;
        // Stays first, since Open takes sortButtons[0] for this button.
        Add(IconSortButtonType.AllQuests, "Everything", "map");
        Add(IconSortButtonType.MainQuest, "Quests", "quest");
        Add(IconSortButtonType.FarmQuests, "Contests", "race");
        Add(IconSortButtonType.AllMap, "Places", "pin");
        Add(IconSortButtonType.BoughtProperty, "Yours", "home");
        Add(IconSortButtonType.NotBoughtProperty, "Houses", "property");
        Add(IconSortButtonType.MetroStations, "Metro", "metro");

        void Add(IconSortButtonType type, string key, string icon)
            => sortButtons.Add((type, filters.AddTab($"{type}", key, () => SortClicked(type), icon, Letters.Label)));
    }

    private void BuildMetroPanel(SceneObject column)
    {
        // Starts at the same height as the filters, 214, and takes their place.
        // ChangeActiveStateOfMetroPanel therefore always hides one when it shows the other.
        metroPanel = column.AddColumn("Metro", spacing: 20).Place(Spot.UpperLeft, 84, 214, ColumnWidth - 156, 400).Object;
        metroPanel.IsActive = false;
        selectStationHint = metroPanel.AddLabel("Hint", "Choose a station", Letters.Lead, Palette.Cloth, wraps: true).Object;
        stationName = metroPanel.AddLabel("Station", "", Letters.Lead, Palette.Cloth, wraps: true);
        goToStationButton = metroPanel.AddButton("GoToStation", "Go there", () => controller.GoToStation(true), Weight.Main);
        metroPanel.AddButton("LeaveStation", "Get out", () => controller.GoToStation(false));
    }

    private void BuildDatePanel(SceneObject column)
    {
        datePanel = column.AddColumn("Date", spacing: 12).Place(Spot.LowerLeft, 84, Metrics.Margin, ColumnWidth - 156, 116).Object;
        datePanel.IsActive = false;
        var figures = datePanel.AddGap(40).Object;
        relationshipPoints = figures.AddLabel("Points", "", Letters.Label, Palette.Cloth);
        dateTimer = figures.AddLabel("Timer", "", Letters.Label, Palette.InkQuiet, align: TextAlign.End);
        Sewing.AreaOf(figures.AddIcon("Heart", "health", Palette.Cloth, 28)).Place(Spot.Left, 0, 0, 28, 28);
        // Keeps the text clear of the heart: the icon is 28 wide, so a left edge of 40 leaves a
        // gap of 12.
        Sewing.AreaOf(relationshipPoints).Fill(left: 40);
        Sewing.AreaOf(dateTimer).Fill();
        dateButton = datePanel.AddButton("DateQuest", "Meet Zinnia", () => controller.DateQuestButtonClicked(), icon: "health");
    }

    private void BuildBanner(SceneObject screen)
    {
        banner = screen.AddBackdrop("Banner", BackdropKind.Banner).Place(Spot.UpperRight, Metrics.Margin, 0, BannerWidth, 0).Fit(width: false).Object;
        banner.IsActive = false;
        banner.Add(new Stack { Padding = new(BannerPicture.BannerSide, BannerPicture.BannerTop, BannerPicture.BannerSide, 84) });
        banner.Add(new Motions()).With("Open", Global.Interface.Look.Moves.Dropped);
        // Unlike Back, this closes the card during a quest too and never leaves the map.
        var close = banner.AddButton("ClosePanel", "", () =>
        {
            CloseInfoPanel();
            controller.ResetSelectedMark();
        }, icon: "close", isOnCloth: true);
        Sewing.AreaOf(close).Place(Spot.UpperRight, 28, 28, 48, 48).IsLeftOut = true;

        // The cards get a function and not the controller itself, because the field is read only
        // when they call it, and the controller is created after Build.
        questPanel = new(banner, () => controller);
        propertyPanel = new(banner, () => controller);
        farmPanel = new(banner, () => controller);
        racePanel = new(banner, () => controller);
        // The cards were added to the banner after the button, so it is moved in front of them.
        close.Area.ToFront();
    }
}
