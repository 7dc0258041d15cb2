/*
 * Fills the main menu with its current state whenever it opens, and carries out its weightier
 * commands: quitting, and restarting or aborting a quest. OnOpen asks the managers and pushes
 * counts and button states into the view. The commands only open a yes/no dialog; the work is done
 * by Quit or Abort, which are handed over as the answer's callback. Two things outlive a visit to
 * the menu: the quest manager, set from outside and dropped when a mission scene unloads, and the
 * list of announcements, which may change while the menu is closed.
 */
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.Views;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Rewards;
using Halyard.Game.Global.Rewards.DailyTasks;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Preview;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Global.Interface.Menu;

public sealed class MainUIController : BaseUIController, IMainUIController, IMainUIAnnouncements, IQuestManagerSettable, IPostResolved
{
    /// <summary>Seconds between two animations of the hero.</summary>
    private const float TimeBetweenAnimations = 10;

    private const string RestartQuestConfirmKey = "RestartQuest", AbortQuestConfirmKey = "AbortQuest", AbortOnlyTryKey = "AbortOnlyTry";

    private static readonly Key<ShopPreviewAnimationInfo>[] AvailableAnimations
        = [new("General"), new("Hats"), new("Jacket"), new("Pants"), new("WeaponBoost"), new("Defence")];

    /// <summary>
    /// In order of arrival. The view is handed this very list, so changes to it must be followed by
    /// a refresh or by hiding the panel.
    /// </summary>
    private readonly List<AnnouncementInfo> announcementInfos = [];

    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IMainUIView mainUIView = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IMapView mapView = null!;
    [Inject] private IMenuToolbarView menuToolbarView = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IShopManager shopManager = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ITaskContainer[] taskContainers = [];
    [Inject] private IDailyTaskUIController dailyTasks = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    /// <summary>
    /// Null before SetQuestManager is called and after a mission scene has been unloaded, so each
    /// use has to allow for null.
    /// </summary>
    private IQuestManager? questManager;
    /// <summary>
    /// Unscaled time. It isn't reset on opening, so the mannequin may move in the first frame if
    /// the last animation is at least ten seconds old.
    /// </summary>
    private double lastAnimateTime;

    /// <summary>Whether the next game begins where the hero lives, and not where he is. The lesson goes on where it was left.</summary>
    private bool WillWakeAtHome => loadSceneManager.IsAnyMissionSceneLoaded() && !Lessons.IsTutorialDue(World, preferenceManager);

    public void PostResolved() => loadSceneManager.AddListener<UnloadSceneEvent>(left =>
    {
        // The manager belongs to the mission that is going away. Kept, it would let Abort act on a
        // quest whose scene is gone.
        if (left.SceneContainer.SceneType == SceneType.Mission) questManager = null;
    }, EventContextType.Global);

    public override void OnOpen()
    {
        base.OnOpen();
        menuToolbarView.SetGoToMenuButtonStatus(false);
        // Who has not played yet would take them for a game that wants his money.
        bool isNewPlayer = Lessons.IsTutorialDue(World, preferenceManager)
            && (gameConditionManager.IsTutorialActive() || !loadSceneManager.IsAnyMissionSceneLoaded());
        menuToolbarView.ShowPurse(!isNewPlayer);
        mainUIView.EnablePastimes(!isNewPlayer);
        // In the tutorial it opens for the lesson that leads there.
        mainUIView.EnableShopButton(!isNewPlayer || tutorialManager.CurrentElement?.UIElementKey is "Game/Pause" or "Menu/Shop");
        mainUIView.EnableMapButton(mapView.HasMap);
        mainUIView.SetSkillPoints(storageManager.SkillPoints);
        mainUIView.SetDiscountedItems(shopManager.GetDiscountItemsCount());
        mainUIView.SetDailyTaskCount(dailyTasks.GetCompleteTaskCount());
        // The daily tasks have their own number on their own button, so they count as 0 here.
        // Containers with 2, 3 and, for the daily tasks, 4 complete tasks give 5 here.
        mainUIView.SetRewardsCount(taskContainers.Sum(container => container == dailyTasks ? 0 : container.GetCompleteTaskCount()));
        bool hasQuest = gameConditionManager.IsQuestActive();
        // Without a quest manager both comparisons give false, so neither restarting nor aborting
        // is offered.
        mainUIView.ViewQuestButtons(hasQuest, questManager?.CanGiveUp == true, questManager?.CanRestart == true);
        // Announcements are held back during a quest, its preparation and the tutorial. OnClose
        // has hidden the panel, so returning here leaves it hidden.
        if (hasQuest || announcementInfos.Count == 0 || gameConditionManager.IsTutorialActive() || gameConditionManager.PreparingForQuest()) return;
        // This has to come before the refresh, which the view ignores while the panel is inactive.
        mainUIView.SetAnnouncementsActive(true);
        mainUIView.RefreshAnnouncements(announcementInfos);
    }

    /// <summary>
    /// Undoes what OnOpen did to the toolbar, which other screens share: the way back returns and
    /// the purse is hidden.
    /// </summary>
    public override void OnClose()
    {
        base.OnClose();
        menuToolbarView.SetGoToMenuButtonStatus(true);
        menuToolbarView.ShowPurse(false);
        mainUIView.SetAnnouncementsActive(false);
    }

    /// <summary>Asks whether to quit. It saves first, so that the question promises nothing that the disk refuses.</summary>
    public void Exit() => yesNoView.OpenWithSpecificConfig(
        ConfigCreator.CreateConfig("YES", Quit, false, "NO", null, true,
            !preferenceManager.FinishSaving() ? "QuitUnsaved" : !WillWakeAtHome ? "DO YOU WANT TO QUIT?"
            : gameConditionManager.IsPlayerWanted() ? "QuitWhileWanted" : "QuitForHome"));

    public void RestartCurrentQuest()
        => yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("RESTART", () => Abort(true), false, "NO", null, true, RestartQuestConfirmKey));

    /// <summary>
    /// Only a manager that forbids a restart brings the question about the only try. Without a
    /// manager the comparison with false fails and the usual question appears.
    /// </summary>
    public void AbortCurrentQuest()
        => yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("ABORT", () => Abort(false), false, "NO", null, true,
            questManager?.CanRestart == false ? AbortOnlyTryKey : AbortQuestConfirmKey));

    public void SetPropertyIconState(bool isShown) => mainUIView.SetPropertyIconState(isShown);

    public void SetQuestManager(IQuestManager questManager) => this.questManager = questManager;

    /// <summary>
    /// Doesn't activate the panel; OnOpen decides that. While it is hidden the refresh does
    /// nothing, and the entry waits in the list.
    /// </summary>
    public void AddAnnouncement(AnnouncementInfo info)
    {
        announcementInfos.Add(info);
        mainUIView.RefreshAnnouncements(announcementInfos);
    }

    /// <summary>
    /// An unknown id removes nothing. If several entries share an id, the first of them goes. The
    /// panel is hidden with the last entry.
    /// </summary>
    public void RemoveAnnouncement(int id)
    {
        int index = announcementInfos.FindIndex(info => info.Id == id);
        if (index >= 0) announcementInfos.RemoveAt(index);
        if (announcementInfos.Count == 0) mainUIView.SetAnnouncementsActive(false);
        else mainUIView.RefreshAnnouncements(announcementInfos);
    }

    protected override void OnFrame()
    {
        // Unscaled time keeps this going while the game's own time stands still. After an
        // animation at second 25, the next comes at 35 or later.
        if (!IsOpened || Clock.UnscaledNow - lastAnimateTime < TimeBetweenAnimations) return;
        lastAnimateTime = Clock.UnscaledNow;
        shopPreviewManager.AnimateMannequin(databaseManager.GetInfo(World.RandomFor(nameof(MainUIController)).Pick(AvailableAnimations)));
    }

    private void Quit()
    {
        preferenceManager.EmergencySave();
        World.Quit();
    }

    /// <summary>
    /// Runs when the player has agreed. The menu gives way to the scene first, and then the quest
    /// manager ends the quest, starting it again if needRestart is true.
    /// </summary>
    private void Abort(bool needRestart)
    {
        if (questManager == null) return;
        mainUIView.ContinueGameButtonClick();
        questManager.AbortCurrentQuest(needRestart);
    }
}
