/*
 * Turns clicks, the choose key and the buttons of the map's panels into a selected mark and into
 * what is then done with it: a card, a route, a purchase or a trip. selectedMarkID carries the
 * choice from Select to the later button calls, and is set together with the highlight on the map.
 * While currentMetroID holds a station, the same input chooses stations instead. The quest,
 * property and metro services are handed in by setters and dropped when the mission scene unloads,
 * so their users must cope with null. PostResolved has to run before the screen opens.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Menu;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Offers;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Rewards.PopUp;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Store;
using Halyard.Game.Mission.Activity.Dates;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Traffic.Metro;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>
/// PostResolved reads the sprite packs from the database manager, which therefore has to be ready
/// first.
/// </summary>
[PostResolveDependency(typeof(IDatabaseManager))]
public sealed class MapUIController : BaseUIController, IMapUIController, IQuestManagerSettable, IPostResolved
{
    private const string KeyStringCanNotTravel = "Can not travel right now", KeyChooseStation = "Choose a station";
    private const float AdsCheckSeconds = 10;
    /// <summary>
    /// NoMark stands for "nothing" in selectedMarkID, currentMetroID and the chart's StoryId alike.
    /// </summary>
    private const int NoMark = MapMark.StaticId, NearestShown = 3;

    [Inject] private MapView view = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IMessageView messageView = null!;
    [Inject] private IIAPView iapView = null!;
    [Inject] private IExchangeView exchangeView = null!;
    [Inject] private IExchangeUIController exchangeUIController = null!;
    [Inject] private IAdsManager adsManager = null!;
    [Inject] private IVideoCoinsManager videoCoinsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IMainUIController mainUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IRelationshipsManagerGlobalProxy relationships = null!;

    private Dictionary<IconSortButtonType, MapIconType[]> sortTypeToIconsType = [];
    private SlowUpdateProc slowUpdateProc = null!;
    private IQuestManager? localQuestManager;
    private IPropertyManager? localPropertyManager;
    private IMetroManager? localMetroManager;
    /// <summary>
    /// shownDateSeconds is the last value written to the view: -1 for a date that is ready, else
    /// the seconds left; int.MinValue forces a fresh write.
    /// </summary>
    private int selectedMarkID = NoMark, currentMetroID = NoMark, shownDateSeconds = int.MinValue;
    /// <summary>
    /// isAdsShowNeeded turns false when a property with revenue is selected, and true again with
    /// the next click. hasDates is worked out on opening alone.
    /// </summary>
    private bool isAdsShowNeeded = true, hasDates;

    /// <summary>Whether the map asks for a station. During the films of a trip it is the ordinary one.</summary>
    private bool IsChoosingStation => currentMetroID != NoMark;

    public void PostResolved()
    {
        sortTypeToIconsType = new MapSpritesTable(databaseManager.GetAllInfoByType<MapSpritePack>()).GetSortTypeToIconsType();
        slowUpdateProc = new(CheckAds, AdsCheckSeconds);
        loadSceneManager.AddListener<UnloadSceneEvent>(left =>
        {
            // Other scenes leave the services in place. The metro station goes with them, or the
            // next mission's map would still ask for a station.
            if (left.SceneContainer.SceneType != SceneType.Mission) return;
            (localQuestManager, localPropertyManager, localMetroManager, currentMetroID) = (null, null, null, NoMark);
        }, EventContextType.Global);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        // Sets the ads button on opening, instead of up to ten seconds later.
        slowUpdateProc.CallTick(resetTimer: true);
        (hasDates, shownDateSeconds) = (!HasQuest() && relationships.HaveAvailableDateQuests(), int.MinValue);
        view.SetDateButtonEnabled(hasDates);
    }

    public override void OnClose()
    {
        base.OnClose();
        ResetSelectedMark();
        // The highlighted story flag lasts for one opening; ShowNextStep works it out anew.
        mapManager.Chart.StoryId = NoMark;
    }

    public void SetQuestManager(IQuestManager questManager) => localQuestManager = questManager;

    public void SetPropertyManager(IPropertyManager propertyManager) => localPropertyManager = propertyManager;

    public void SetMetroManager(IMetroManager metroManager) => localMetroManager = metroManager;

    /// <summary>
    /// Selects the mark under the point, or drops the selection when it was missed or is selected
    /// already. Outside the metro, a click on free ground also sets the player's mark, and one on
    /// that mark removes it.
    /// </summary>
    public void OnMapClicked(Vector2 viewportPoint)
    {
        bool isPressed = mapManager.GetPressedMark(viewportPoint, out var mark), isInMetro = IsChoosingStation;
        // An encounter's beacon has no card, and takes the player's mark like any other place.
        if (isPressed && mark.InfoType == MapInfoType.Quest && localQuestManager?.GetQuestMapInfo(mark.Id, false) == null)
            (isPressed, mark) = (false, MapMarkContainer.Empty);
        // Undoes what an earlier property with revenue has set. It must come before Select, which
        // may set it to false again.
        isAdsShowNeeded = true;
        soundManager.PlayOneShotUI(SoundType.ButtonClick);
        // There is nothing else to choose, so he has only moved the map.
        if (isInMetro && !isPressed) return;
        // With mark 7 selected, a click on 9 selects 9, while a second click on 7 closes its card.
        // In the metro, the station where the player stands counts as no choice.
        if (isPressed && mark.Id != selectedMarkID && mark.Type != MapIconType.UserMark && !(isInMetro && mark.Id == currentMetroID)) Select(mark);
        else
        {
            view.CloseInfoPanel();
            ResetSelectedMark();
            if (isInMetro) view.ShowStation(null);
        }

        if (isInMetro) return;
        // Tests the id, not isPressed, so a second click on a selected mark closes its card
        // without setting the player's mark there. A beacon was swapped for Empty above to end up
        // here.
        if (mark.Id == NoMark) mapManager.SetUserMark(viewportPoint);
        else if (mark.Type == MapIconType.UserMark) mapManager.RemoveUserMark();
    }

    /// <summary>
    /// Outside the metro this equals a click. With the player at station 3 and 7 selected, a press
    /// beside 9 selects 9; beside 7, or beside none, it travels to 7; beside 3 it clears the choice
    /// and asks for a station.
    /// </summary>
    public void OnMapChosen(Vector2 viewportPoint)
    {
        if (!IsChoosingStation)
        {
            OnMapClicked(viewportPoint);
            return;
        }
        // Takes a station beside the point, so the crosshair need not be right on it.
        var station = mapManager.Chart.StationBeside(mapManager.Chart.Camera.FromViewport(viewportPoint));
        if (station != null && station.ID != selectedMarkID && station.ID != currentMetroID)
        {
            soundManager.PlayOneShotUI(SoundType.ButtonClick);
            Select(new(station.Type, station.ID, station.SpritePack.InfoType));
        }
        else if (selectedMarkID != NoMark && station?.ID != currentMetroID) GoToStation(true);
        else
        {
            ResetSelectedMark();
            view.ShowStation(null);
            messageView.OpenWithMessage(localizationManager.Translate(KeyChooseStation));
        }
    }

    /// <summary>
    /// A type that the table lacks throws here, as it does when hiding.
    /// </summary>
    public void ShowIconsBySortType(IconSortButtonType type) => mapManager.ShowIcons(sortTypeToIconsType[type]);

    public void HideIconsBySortType(IconSortButtonType type) => mapManager.HideIcons(sortTypeToIconsType[type]);

    public void ResetSort() => mapManager.ResetHiddenIcons();

    /// <summary>
    /// Looks at the filter types alone, so marks that are not active count too.
    /// </summary>
    public bool HasMarks(IconSortButtonType type) => mapManager.Chart.Marks.Exists(mark => mark.SpritePack.SortButtonTypes.Contains(type));

    /// <summary>
    /// Changes id and highlight in one step, so that they cannot differ. An open card stays;
    /// callers close it themselves.
    /// </summary>
    public void ResetSelectedMark() => mapManager.SetHighlightedMarkID(selectedMarkID = NoMark);

    public bool NoMapData() => mapManager.NoMapData();

    public bool HasQuest() => gameConditionManager.IsQuestActive();

    public bool CanGiveUpQuest() => localQuestManager?.CanGiveUp == true;

    public void StartMissionClicked() => localQuestManager?.StartQuest(selectedMarkID);

    public void ShowWayClicked()
    {
        var chart = mapManager.Chart;
        // The mark may have left the chart since it was selected; then nothing happens and the
        // card stays open.
        if (chart.Find(selectedMarkID) is not { } mark) return;
        var place = mark.Position.To2D();

        // The player's mark lies under the other one, where no click takes it away. One that a quest has set aside shows no way yet.
        if (mapManager.UserMark is { IsSetAside: false } own && Vector2.Distance(own.Position.To2D(), place) < 1) mapManager.RemoveUserMark();
        else mapManager.SetUserMark(mark.Position);
        view.CloseInfoPanel();
        ResetSelectedMark();
    }

    /// <summary>
    /// Shows up to three marks together with the followed point. If the filter has none, the view
    /// stays as it is.
    /// </summary>
    public void ShowNearest(IconSortButtonType type, bool goesThere)
    {
        var camera = mapManager.Chart.Camera;
        if (type == IconSortButtonType.AllQuests)
        {
            if (goesThere) camera.ShowHome();
            return;
        }
        // Without a quest manager this is null, which equals no id, so the first sort key below is
        // the same for every mark.
        int? story = localQuestManager?.FindNextOfStory();
        // False sorts before true: the story's mark comes first, then open ones, then closed ones,
        // each group by distance. With the story at 900, open marks at 100 and 200 and a closed
        // one at 50, the closed one is left out.
        var nearest = mapManager.Chart.Marks.Where(mark => mark.SpritePack.SortButtonTypes.Contains(type)).OrderBy(mark => mark.ID != story).ThenBy(IsClosed)
            .ThenBy(mark => Vector2.Distance(mark.Position.To2D(), camera.Followed)).Take(NearestShown).Select(mark => mark.Position.To2D()).ToList();
        if (nearest.Count > 0) camera.Show(goesThere ? nearest[0] : camera.Centre, [.. nearest, camera.Followed]);
    }

    public void ShowNextStep()
    {
        if (IsChoosingStation) return;
        var (chart, camera) = (mapManager.Chart, mapManager.Chart.Camera);
        var next = localQuestManager?.FindNextOfStory() is { } id ? chart.Find(id) : null;
        chart.StoryId = next?.ID ?? NoMark;
        // A gamepad chooses with the crosshair alone.
        var goal = World.Input.LastDevice != Device.Gamepad ? null : HasQuest() ? chart.Marks.Find(mark => mark.Type == MapIconType.QuestTarget) : next;
        // Without a gamepad, or when the running quest has no target mark, goal is null and the
        // story's flag is shown unchosen; without that, the home view.
        if (goal != null) camera.ShowWayTo(goal.Position.To2D(), isChosen: true);
        else if (next != null) camera.ShowWayTo(next.Position.To2D());
        else camera.ShowHome();
    }

    public void RestartCurrentQuest() => mainUIController.RestartCurrentQuest();

    public void AbortCurrentQuest() => mainUIController.AbortCurrentQuest();

    public IBaseMapInfo? GetCurrentQuestInfo() => localQuestManager?.GetCurrentQuestInfo();

    public void BuyPropertyClicked()
    {
        // A refused purchase leads to the offer. A price of 5000 with 3200 in hand asks for 1800.
        if (localPropertyManager != null && !TryBuy()) AskForMoney(localPropertyManager.GetPropertyPrice(selectedMarkID) - storageManager.Money);
    }

    public void CollectPropertyClicked()
    {
        if (localPropertyManager == null) return;
        // Asked before the card is redrawn, so that the card shows the state after this call.
        int total = localPropertyManager.GetAllIncomes();
        ShowProperty();
        view.RunPopUpMoneyTransferring(total);
    }

    public void WatchAdsClicked()
    {
        if (localPropertyManager == null || !adsManager.IsRewardReady()) return;
        adsManager.RunPaid(videoCoinsManager, RewardedAdsPlacements.ReduceTime, ignoreTimer: false, isWatched =>
        {
            if (!isWatched) return;
            // Runs when the advert has ended. The mission may be gone by then, and the field null.
            localPropertyManager?.RushPropertyIncomeTimer();
            ShowProperty();
            // Holds until the next CheckAds, which decides anew.
            view.SetAdsButtonStatus(false);
        });
    }

    public void TeleportButtonClick()
    {
        // A missing manager and a refusal give the same message.
        if (localPropertyManager?.TeleportPlayerToProperty(selectedMarkID) == true) canvasManager.OpenSceneView();
        else messageView.OpenWithMessage(localizationManager.Translate(KeyStringCanNotTravel));
    }

    public void ChangePropertyTabColor(bool canCollect) => view.ChangePropertyTabColor(canCollect);

    public void SetupUIMetroElements(Vector3 stationPosition)
    {
        ResetSelectedMark();
        mapManager.HighlightUniqueMark(stationPosition);
        // Read only after the highlight, which picks the mark. From here on IsChoosingStation is
        // true, and the search below can leave this station out.
        currentMetroID = mapManager.GetUniqueMarkID();
        view.ChangeActiveStateOfMetroPanel(true);
        view.ShowStation(null);
        mapManager.SetMetroZoom();
        // The nearest other one, so that the first press travels.
        var next = mapManager.Chart.Marks.Where(mark => mark.SpritePack.InfoType == MapInfoType.MetroStation && mark.ID != currentMetroID)
            .MinBy(mark => Vector3.Distance(mark.Position, stationPosition));
        // With a single station nothing is selected, and the choose key asks for one.
        if (next != null) Select(new(next.Type, next.ID, next.SpritePack.InfoType));
    }

    public void RemoveUIMetroElements()
    {
        currentMetroID = NoMark;
        mapManager.UnHighlightUniqueMark();
        view.ChangeActiveStateOfMetroPanel(false);
    }

    public void GoToStation(bool isChanged)
    {
        // Leaving at the player's own station needs no selection; travelling without one does
        // nothing.
        if (!isChanged || selectedMarkID != NoMark) localMetroManager?.OnChangeStation(isChanged ? selectedMarkID : currentMetroID);
    }

    public void DateQuestButtonClicked()
    {
        if (localQuestManager == null || !relationships.TryGetActiveQuest(out string questId, out _)) return;
        // The id is set here, without Select, so the camera does not move. The card below reads
        // it.
        mapManager.SetHighlightedMarkID(selectedMarkID = localQuestManager.GetQuestMapMarkId(questId));
        view.ShowInfoPanel(localQuestManager.GetQuestMapInfo(selectedMarkID, true));
    }

    protected override void OnFrame()
    {
        if (!IsOpened) return;
        // Unscaled time keeps the check running while game time is slowed or stopped.
        slowUpdateProc.ProceedOnFixedUpdate(Clock.UnscaledDelta);
        if (hasDates) ShowDate();
    }

    /// <summary>Whether the mark is that of a quest which the player cannot start yet.</summary>
    private bool IsClosed(MapMark mark)
        => mark.SpritePack.InfoType == MapInfoType.Quest && localQuestManager?.GetQuestMapInfo(mark.ID, false) is IQuestMapInfo { Missing: not "" };

    private void Select(MapMarkContainer mark)
    {
        // Comes first, because ShowProperty reads the field and not the argument.
        mapManager.SetHighlightedMarkID(selectedMarkID = mark.Id);
        switch (mark.InfoType)
        {
            case MapInfoType.Quest: view.ShowInfoPanel(localQuestManager?.GetQuestMapInfo(mark.Id, true)); break;
            case MapInfoType.MetroStation: view.ShowStation(mapManager.Chart.Find(mark.Id)?.Name); break;
            case MapInfoType.Property or MapInfoType.PropertyWithRevenue:
                // The flag must be set before CheckAds, which is called here so that the button
                // fits the new card at once.
                isAdsShowNeeded = mark.InfoType == MapInfoType.Property;
                CheckAds();
                ShowProperty();
                break;
        }
        if (mark.InfoType != MapInfoType.MetroStation && mapManager.Chart.Find(mark.Id) is { } place) mapManager.Chart.Camera.Uncover(place.Position.To2D());
    }

    private void ShowProperty() => view.ShowInfoPanel(localPropertyManager?.GetPropertyInfoForMap(selectedMarkID));

    /// <summary>
    /// Also runs as the store's callback, to finish the purchase once credits were bought; it then
    /// buys whatever is selected at that time.
    /// </summary>
    private bool TryBuy()
    {
        if (localPropertyManager?.BuyProperty(selectedMarkID) != true) return false;
        ShowProperty();
        return true;
    }

    /// <summary>Offers the store and the exchange, as far as they can help.</summary>
    private void AskForMoney(int shortfall)
    {
        var answers = new List<YesNoViewButtonConfig>();
        if (iapView.HasProducts) answers.Add(new("GET", true, "money", () => iapView.Open(IAPViewTab.Credits, () => TryBuy())));
        bool canExchange = exchangeUIController.EnoughGemToBuyItem(shortfall, out int gems);
        if (canExchange) answers.Add(new("EXCHANGE", answers.Count == 0, "gem", () => exchangeView.Open(new ExchangeConfig(gems))));
        bool canHelp = answers.Count > 0;
        // Fills up to two answers: store and exchange stand alone, one of them gets a NO, and
        // neither leaves a single OK. In that last case answers[0] and answers[^1] are the same,
        // hence OnlyFirstButton.
        if (answers.Count < 2) answers.Add(new(canHelp ? "NO" : "OK", !canHelp));

        yesNoView.OpenWithSpecificConfig(new()
        {
            MessageKey = "GO TO SHOP",
            Values = [VelmorUtils.FormatNumber(shortfall)],
            HeaderImage = "warning",
            FirstButtonConfig = answers[0],
            SecondButtonConfig = answers[^1],
            OnlyFirstButton = !canHelp,
            NeedCloseButton = canExchange,
        });
    }

    private void CheckAds()
        => view.SetAdsButtonStatus(isAdsShowNeeded && adsManager.IsRewardReady() && localPropertyManager?.AbleToWatchAds() == true);

    private void ShowDate()
    {
        // Called each frame, but the view is written only when the value changes: 125 seconds are
        // shown once, then 124, and -1 hides the timer when the date is ready.
        int seconds = relationships.TryGetActiveQuest(out _, out int cooldown) ? -1 : Math.Abs(cooldown);
        if (seconds == shownDateSeconds) return;

        shownDateSeconds = seconds;
        view.SetRelationshipPoints(relationships.GetCurrentRelationship(), relationships.GetCurrentStageRelationshipPointsToUnlock());
        view.SetDateTimerEnabled(seconds >= 0);
        if (seconds >= 0) view.SetDateQuestTimer(Durations.Minutes(seconds));
    }
}
