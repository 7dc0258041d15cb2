using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Routines;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Content;
using Halyard.Game.Global.Adverts;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.RemoteConfig;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Helpers;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Rewards;

namespace Halyard.Game.Mission.Quest;

/// <summary>Runs the current quest of a mission, from its first task to its reward. <see cref="QuestStarter"/> leads up to that.</summary>
[Singleton]
internal sealed class QuestManager : Component, IQuestManager, IQuestDataAdapter, IQuestVehicleAdapter, IQuestNpcAdapter, IQuestConditions,
    IWeaponChangeLocker, IVehicleConditions, IFactReceiver<HitNPCContainer>, IFactReceiver<KillPassengerContainer>,
    IFactReceiver<ChangeNpcPresenterContainer>, IFactReceiver<HitBossContainer>, IPostResolved
{
    private const string QuestFailKey = "QuestFailKey";

    /// <summary>Saved value: the quest that runs. If there is one as the game starts, it was left in the middle.</summary>
    private const string RunningQuestKey = "RunningQuestKey";

    /// <summary>Saved value: the quest of the story from whose way the player has taken the mark.</summary>
    private const string UnwantedWayKey = "UnwantedWayKey";

    /// <summary>The quest that opens with the end of the story.</summary>
    private const string AfterStory = "Park/Enter";

    /// <summary>Unscaled seconds of black screen after a quest was given up.</summary>
    private const float PauseForRestartTime = 2;

    /// <summary>Seconds of game time after a reward before something new is offered.</summary>
    internal const float BeforeOffer = 0.5f;

    private readonly EventController<QuestEvent, QuestEventParams> eventController = new();

    [Inject] private BindoraContext context = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IRewardManager rewardManager = null!;
    [Inject] private IGameRewardView gameRewardView = null!;
    [Inject] private ITimedAnalyticManager timedAnalyticsManager = null!;
    [Inject] private IRemoteServicesManager remoteServicesManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IQuestUIController questUIController = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private IBlackoutPanelView blackoutPanelView = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private IDialogView dialogView = null!;
    [Inject] private IQuestPlaces places = null!;
    [Inject] private IQuestActors actors = null!;
    [Inject] private IQuestManagerSettable[] questManagerSettables = [];

    private QuestArchetypeWatch archetypes = null!;
    private QuestStarter starter = null!;
    private QuestMapPointsContainer mapPoints = null!;
    private QuestNotificationsController notifications = null!;
    private QuestWeaponOfferController weaponOffer = null!;
    private LeftBehind leftBehind = null!;
    private LostQuest lost = null!;
    private Provisions provisions = null!;
    private TaskStateMachine? tasks;
    private AbstractTask? lastTask;
    private QuestZone? zone;

    /// <summary>Whether the mark of the way to the story was taken off for a quest, and comes back after it.</summary>
    private bool isWayKept;

    /// <summary>The quest to which the game itself has marked the way; empty for none.</summary>
    private string markedWay = "";

    /// <summary>Whether the people and things of a lost quest still stand round the beaten hero, for as long as the picture fades.</summary>
    private bool isSceneKept;

    /// <summary>Brings back the quest that was lost, behind a black screen.</summary>
    private Routine? restart;

    public QuestRecord? CurrentQuest { get; private set; }

    public AbstractTask? CurrentTask => tasks?.CurrentTask;

    public QuestHelpersContainer Helpers { get; private set; } = null!;

    EventController<QuestEvent, QuestEventParams> IEventController<QuestEvent, QuestEventParams>.Events => eventController;

    public void PostResolved()
    {
        Helpers = context.InjectDependenciesTo(new QuestHelpersContainer(World));
        archetypes = context.InjectDependenciesTo<QuestArchetypeWatch>();
        mapPoints = context.InjectDependenciesTo(new QuestMapPointsContainer(World, archetypes));
        starter = context.InjectDependenciesTo(new QuestStarter(this, mapPoints, archetypes));
        notifications = context.InjectDependenciesTo<QuestNotificationsController>();
        weaponOffer = context.InjectDependenciesTo(new QuestWeaponOfferController(World, this));
        lost = context.InjectDependenciesTo(new LostQuest(World, mapPoints, StartAgain));
        leftBehind = context.InjectDependenciesTo(new LeftBehind(World));
        provisions = context.InjectDependenciesTo(new Provisions());
        Helpers.TaskFailed = ReportAndFail;
        foreach (var settable in questManagerSettables) settable.SetQuestManager(this);
        mapManager.SetQuestManager(this);
        gameConditionManager.AddCondition(this);
        playerManager.AddListener<PlayerResurrectEvent>(_ => ClearKeptScene(), EventContextType.Scene);
        mapManager.AddListener<UserMarkAssignedEvent>(UserMarkChanged, EventContextType.Scene);
        tutorialManager.AddListener<TutorialScenarioEndEvent>(_ => Helpers.TutorialScenarioCompleted(), EventContextType.Scene);
        loadSceneManager.OnLocation(_ =>
        {
            mapPoints.SetUp(gameModeManager.CurrentGameMode());
            globalQuestManager.SetSceneContextManager(this);
            if (globalQuestManager.Book.QuestLines.FirstOrDefault(line => line.IsTutorial && line.GameMode == gameModeManager.CurrentGameMode()) is { } tutorial)
                ReturnToTutorial(tutorial);
            else if (preferenceManager.LoadValue(Lessons.TutorialIsSkippedKey, false)) StartRoutine(OnceFree(SpeakToWhoSkipped));
            if (gameModeManager.CurrentGameMode() == GameModeType.GlobalGame) leftBehind.Unpack();
            weaponOffer.SuggestLeft();
            StartRoutine(OnceFree(starter.RecallPostponed));
            StartRoutine(OnceFree(NameNextOfStory));
            // After whatever else waits to be told, so that this is what he reads.
            StartRoutine(OnceFree(OfferLeftQuest));
        });
        loadSceneManager.AddListener<BeforeLoadSceneEvent>(coming =>
        {
            if (coming.LoadMode == LoadMode.Alone) LeaveMission();
        }, EventContextType.Scene);
    }

    // Starting.

    public void StartQuest(string questId)
    {
        if (globalQuestManager.Book.Find(questId) is { } quest) StartQuest(quest);
    }

    public void StartQuest(int mapMarkId)
    {
        if (mapPoints.GetQuestByMapId(mapMarkId) is { } quest) StartQuest(quest);
    }

    public void StartQuest(QuestRecord quest)
    {
        // Whatever closes the black screen later would lay the hero's controls over the first talk.
        EndRestart();
        starter.Start(quest);
    }

    public bool CanStartQuest(out ShopCategory shopCategory) => starter.CanStartQuest(out shopCategory);

    public bool BringsRounds(ShopCategory guns)
        => starter.PreparedQuest is { } quest && quest.WeaponRequirement == guns && EquipConcreteTypeWeaponTask.BringsRounds(quest);

    public void StartPreparedQuest() => starter.StartPreparedQuest();

    public void ResetPreparedQuest() => starter.ResetPreparedQuest();

    public void ActivateQuestManually(string questName) => mapPoints.SetActivated(questName, true);

    public void DeactivateManuallyQuest(string questName) => mapPoints.SetActivated(questName, false);

    public bool IsActivatedManualQuest(string questName) => mapPoints.IsActivated(questName);

    /// <summary>Starts a quest. The first task starts within this call, and the quest may be over when it returns.</summary>
    internal void StartQuestImmediately(QuestRecord quest)
    {
        var (firstTask, gifts, heard) = lost.Begin(quest);
        // The last one was lost just now, if he tries again at once.
        commonGameUIController.ForgetUrgentLocalisationMessage(QuestFailKey);
        try
        {
            SetUp(quest);
        }
        catch (Exception error)
        {
            (CurrentQuest, tasks) = (quest, tasks ?? new([], FinishQuest, ReportAndFail));
            ReportAndFail(error);
            return;
        }
        tasks!.Run(firstTask, gifts, heard);
    }

    private void SetUp(QuestRecord quest)
    {
        globalQuestManager.SetQuest(quest.QuestId);
        KeepWay(quest);
        mapManager.ShowWayToUserMark(false);
        mapPoints.SetStartPointsState(false);
        isSceneKept = false;
        Helpers.ResetHelpers();
        Helpers.PoliceHelper.CallOff();
        if (quest.StartPoint is { } start) Helpers.NpcHelper.RelieveGuards(places.Locate(start).Position);
        if (quest.PassersByKeepOut) Helpers.NpcHelper.KeepPassersByOut();
        CurrentQuest = quest;
        provisions.Begin();
        preferenceManager.SaveValue(RunningQuestKey, quest.QuestId);
        preferenceManager.EmergencySave();
        actors.Follow(quest.QuestId);
        timedAnalyticsManager.SendEvent(AnalyticsEventType.QuestStart, quest.AnalyticId);
        notifications.CreateNotification(quest, mapPoints.IconOf(quest));

        var questTasks = TaskKinds.Read(quest.TasksTemplate);
        foreach (var task in questTasks) context.InjectDependenciesTo(task).Helpers = Helpers;
        World.Preload.Models(questTasks.SelectMany(task => task.GetModels(World)));
        Helpers.Tasks = tasks = new(questTasks, FinishQuest, ReportAndFail);
        zone = questTasks.OfType<SetQuestZoneTask>().FirstOrDefault()?.ZoneIn();
    }

    // Ending.

    public void CompleteCurrentQuest() => FinishQuest(isCompleted: true);

    public void FailCurrentQuest() => FailCurrentQuest(QuestLoss.None);

    public void FailCurrentQuest(QuestLoss cause) => FinishQuest(isCompleted: false, cause);

    public bool CanGiveUp => CurrentQuest != null && !globalQuestManager.Book.IsTutorial(CurrentQuest.QuestId);

    public bool CanRestart => CurrentQuest != null && !TaskKinds.Has<JailEscapeTask>(CurrentQuest.TasksTemplate);

    public void AbortCurrentQuest(bool needRestart)
    {
        if (CurrentQuest is not { } quest) return;
        needRestart &= CanRestart;
        // A talk would return the camera to the vehicle.
        dialogView.Dismiss();
        var way = !needRestart && quest.LetsGoBack ? starter.WayBack : null;
        // The black screen hides that the hero's vehicle goes, too. Whoever stays where he is keeps it, and stands beside it.
        if (needRestart || way != null) Helpers.VehicleHelper.RemoveAllVehicles();
        else Helpers.VehicleHelper.RemovePlayerFromCar();
        FailCurrentQuest(QuestLoss.GivenUp);
        if (way is { } back) TeleportAfterQuest(back);
        // The tutorial has begun again by itself.
        if (restart == null) BeginRestart(quest, needRestart);
    }

    private void FinishQuest(bool isCompleted) => FinishQuest(isCompleted, QuestLoss.None);

    /// <summary>
    /// Ends the quest, whatever its outcome. When it returns, nothing of the quest is left, except for its scene round a hero who has just been beaten.
    /// </summary>
    private void FinishQuest(bool isCompleted, QuestLoss cause)
    {
        if (CurrentQuest is not { } quest || tasks == null) return;
        if (isCompleted && !quest.IsRepeatable && !globalQuestManager.CanFinishQuest(quest.QuestId))
            throw new InvalidOperationException("This quest already completed");
        int score = Helpers.ScoreHelper.Score;
        // Whoever has won it and plays it once more gets its gifts anew, and hears its talks again, as after giving it up.
        lost.Keep(tasks.Checkpoint, isCompleted ? 0 : tasks.Gifts, isCompleted || cause == QuestLoss.GivenUp ? 0 : tasks.Heard);
        TearDown(quest, isCompleted, keepsScene: cause == QuestLoss.Beaten && IsFading);
        // Recorded before it is paid, and saved together with the pay.
        globalQuestManager.FinishQuest(quest, isCompleted);
        weaponOffer.CompleteQuest(quest, isCompleted);
        if (quest.EndPoint is { } end) World.Failures.Guard(() => TeleportAfterQuest(places.Locate(end)), $"{quest.QuestId} leads nowhere.");
        if (isCompleted)
        {
            timedAnalyticsManager.SendEvent(AnalyticsEventType.QuestDone, quest.AnalyticId);
            Helpers.PoliceHelper.ResetCriminal();
            if (quest.IsStarable) ShowScore(quest, score);
            else GiveReward(quest);
        }
        else
        {
            if (!quest.IsUnFailable) commonGameUIController.CreateInGameLocalisationMessage(QuestFailKey, MessageType.QuestFailed);
            lost.Show(quest, mapPoints.IconOf(quest), cause);
        }
        preferenceManager.EmergencySave();
        if (!quest.IsRepeatable) mapPoints.SetActivated(quest.QuestId, false);
        mapPoints.SetStartPointsState(true);
        if (isCompleted) NameNextOfStory();
        mapManager.ShowWayToUserMark(true);
        if (isWayKept) MarkWay();
        eventController.RaiseEvent<QuestEvent>(new(quest.QuestId, isCompleted));
        if (globalQuestManager.Book.LineOf(quest.QuestId) is { IsTutorial: true } tutorial) GoOnWithTutorial(tutorial, quest, isCompleted, cause);
    }

    /// <summary>Brings a player who has left the tutorial in the middle to its next step.</summary>
    private void ReturnToTutorial(QuestLine tutorial)
    {
        var next = tutorial.QuestList.FirstOrDefault(step => !step.IsOver(globalQuestManager));
        if (next?.StartPoint is { } start && next != tutorial.QuestList[0]) StartRoutine(Return());

        IEnumerator<Wait> Return()
        {
            yield return Wait.NextFrame;
            Helpers.PlayerHelper.TeleportOnFoot(places.Locate(start));
        }
    }

    /// <summary>Does something shortly after the HUD is first shown, unless a quest runs by then.</summary>
    private IEnumerator<Wait> OnceFree(Action action)
    {
        while (!commonGameView.IsActive()) yield return Wait.NextFrame;
        yield return Wait.Seconds(BeforeOffer);
        if (CurrentQuest == null) action();
    }

    private void NameNextOfStory()
    {
        if (mapPoints.FindNextOfStory() is { } next)
        {
            commonGameView.ActivateTip(TipType.Story, next.QuestInstance.TitleKey);
            MarkWay();
        }
        else if (mapPoints.Find(AfterStory) != null) commonGameView.ActivateTip(TipType.Story);
    }

    /// <summary>Marks the way to where the story goes on, unless the player has a mark of his own, or has taken this one off.</summary>
    private void MarkWay()
    {
        isWayKept = false;
        if (mapManager.UserMark != null || mapPoints.FindNextOfStory() is not { } next) return;
        string questId = next.QuestInstance.QuestId;
        if (preferenceManager.LoadValue(UnwantedWayKey, "") == questId) return;
        mapManager.SetUserMark(next.Position);
        markedWay = questId;
    }

    private void UserMarkChanged(UserMarkAssignedEventParameters news)
    {
        // While the game runs, the mark goes because he has arrived; on the map, because he does not want it.
        if (news.TurnOfUserMark && markedWay != "" && Clock.Scale == 0) preferenceManager.SaveValue(UnwantedWayKey, markedWay);
        markedWay = "";
    }

    /// <summary>Takes the mark off until the quest is over, since the route to it would cross that of the quest.</summary>
    private void KeepWay(QuestRecord quest)
    {
        if (mapPoints.FindNextOfStory() is not { } next) return;
        bool isMarked = mapManager.UserMark is { } mark && Vector2.Distance(mark.Position.To2D(), next.Position.To2D()) < 1;
        isWayKept = isMarked || quest == next.QuestInstance;
        markedWay = "";
        if (!isMarked) return;
        // Whoever has it now may have taken it off before, and then asked for the way after all.
        preferenceManager.SaveValue(UnwantedWayKey, "");
        mapManager.RemoveUserMark();
    }

    /// <summary>
    /// Offers a quest once more, as one that was lost, if the player closed the game in the middle of it and has begun none since, or where the story
    /// goes on in another location.
    /// </summary>
    private void OfferLeftQuest()
    {
        string questId = preferenceManager.LoadValue(RunningQuestKey, "");
        if (globalQuestManager.Book.IsTutorial(questId)) return;
        var quest = globalQuestManager.Book.Find(questId);
        if (quest?.IsOver(globalQuestManager) != false) quest = mapPoints.FindNextOfStory()?.QuestInstance is { } next && mapPoints.IsElsewhere(next) ? next : null;
        if (quest != null) lost.Show(quest, mapPoints.IconOf(quest), QuestLoss.LeftGame);
    }

    /// <summary>Tells a player who has skipped the tutorial, once, where to begin.</summary>
    private void SpeakToWhoSkipped()
    {
        if (globalQuestManager.Book.QuestLines.FirstOrDefault(line => line.AfterSkip is not []) is not { } tutorial) return;
        preferenceManager.SaveValue(Lessons.TutorialIsSkippedKey, false);
        dialogView.OpenWithDialog(tutorial.AfterSkip, static () => { });
    }

    /// <summary>Continues the tutorial: a failed step is repeated, and the last one leads to the city, as does one that can't be played.</summary>
    private void GoOnWithTutorial(QuestLine tutorial, QuestRecord quest, bool isCompleted, QuestLoss cause)
    {
        if (cause == QuestLoss.Error) EnterMode(GameModeType.GlobalGame);
        else if (!isCompleted)
        {
            if (restart == null) BeginRestart(quest, questRestart: true);
        }
        // It begins by itself where he stands at its start, but nothing would lead him back there.
        else if (tutorial.QuestList.FirstOrDefault(step => !step.IsOver(globalQuestManager)) is { } next) StartRoutine(OnceFree(() => starter.GoOnWith(next)));
        else
        {
            gameModeManager.PushOverrideSpawnPosition(playerManager.GetPlayerPosition(), playerManager.GetPlayerTransform().Rotation);
            leftBehind.PackUp();
            EnterMode(GameModeType.GlobalGame);
        }
    }

    public void EnterMode(string mode)
    {
        if (CurrentQuest != null) gameModeManager.RunGameMode(mode);
        else StartRoutine(AfterReward());

        // Time stands still until the reward is taken.
        IEnumerator<Wait> AfterReward()
        {
            yield return Wait.Seconds(BeforeOffer);
            gameModeManager.RunGameMode(mode);
        }
    }

    /// <summary>Brings the game to where it stands after a quest, without playing it.</summary>
    internal void Pass(string questId)
    {
        var passed = globalQuestManager.Pass(questId);
        mapPoints.SetStartPointsState(true);
        foreach (var quest in passed) eventController.RaiseEvent<QuestEvent>(new(quest.QuestId, true));
    }

    /// <summary>Whether the picture fades over the beaten hero, who is then brought elsewhere.</summary>
    private bool IsFading => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Dead && blackoutPanelView.IsActive();

    /// <param name="keepsScene">Leaves its people and things where they are until the hero gets up again.</param>
    private void TearDown(QuestRecord quest, bool isWon, bool keepsScene = false)
    {
        var run = tasks!;
        (tasks, Helpers.Tasks, zone) = (null, null, null);
        try
        {
            run.Stop();
        }
        catch (Exception error)
        {
            Report(error, quest, null);
        }
        notifications.RemoveNotification();
        isSceneKept = keepsScene;
        if (!keepsScene) Helpers.ResetHelpers(isWon);
        tutorialManager.SkipTutorial();
        CurrentQuest = null;
        preferenceManager.SaveValue(RunningQuestKey, "");
        actors.Follow("");
    }

    private void ClearKeptScene()
    {
        if (!isSceneKept) return;
        isSceneKept = false;
        Helpers.ResetHelpers();
    }

    private void LeaveMission()
    {
        StopRoutines();
        ClearKeptScene();
        if (CurrentQuest is not { } quest || tasks == null) return;
        TearDown(quest, isWon: false);
        globalQuestManager.AbortQuestOnStart();
    }

    private void TeleportAfterQuest(Standpoint end)
    {
        if (playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive) Helpers.PlayerHelper.TeleportOnFoot(end);
        else playerManager.OverrideSpawnPointForNextResurrection(end.Position, end.Rotation);
    }

    private void ShowScore(QuestRecord quest, int score)
    {
        int stars = quest.StarThresholds.GetStars(score, quest.IsTimeQuest);
        var reward = globalQuestManager.GetRewards(quest, stars);
        if (stars > globalQuestManager.GetBestStars(quest)) globalQuestManager.SetBestStars(quest, stars);
        rewardManager.ShowAndGiveScoreReward(stars, score, quest.StarThresholds.GetAllScores(), reward.RewardExp, reward.Rewards,
            RewardedAdsPlacements.DblQuest, quest.IsTimeQuest);
    }

    private void GiveReward(QuestRecord quest)
    {
        int repeatCount = globalQuestManager.GetRepeatCount(quest);
        var reward = globalQuestManager.GetRewards(quest, 0);
        if (repeatCount == 0 && quest.OfferContainer is { } offer) weaponOffer.Suggest(offer);
        if (quest.IsRepeatable) globalQuestManager.SetRepeatCount(quest, repeatCount + 1);
        rewardManager.ShowAndGiveReward(reward.RewardExp, reward.Rewards, quest.OffersAdvert ? RewardedAdsPlacements.DblQuest : "");
    }

    private void BeginRestart(QuestRecord quest, bool questRestart)
    {
        currentActorProcessor.GetCurrentActor().OnQuestRestart();
        // The black screen says it already.
        if (!questRestart) commonGameUIController.ForgetUrgentLocalisationMessage(QuestFailKey);
        questUIController.BeginQuestRestart(quest, questRestart ? quest.TitleKey : QuestFailKey);
        restart = StartRoutine(Restart());

        IEnumerator<Wait> Restart()
        {
            yield return quest.IsUnFailable ? Wait.NextFrame : Wait.RealSeconds(PauseForRestartTime);
            EndRestart();
            if (!questRestart || CurrentQuest != null) yield break;
            provisions.Restore();
            StartAgain(quest);
        }
    }

    internal bool IsOfferedAgain(QuestRecord quest) => lost.Offers(quest);

    internal void OfferNoMore(QuestRecord quest) => lost.GiveWay(quest);

    private void StartAgain(QuestRecord quest)
    {
        if (quest.IsWeaponTrial) weaponOffer.TryToChangeWeaponOffer();
        starter.Start(quest, isConfirmed: true);
    }

    private void EndRestart()
    {
        if (restart == null) return;
        restart.Stop();
        restart = null;
        questUIController.CompleteQuestRestart();
    }

    private void ReportAndFail(Exception error)
    {
        Report(error, CurrentQuest, CurrentTask);
        FailCurrentQuest(QuestLoss.Error);
    }

    private void Report(Exception error, QuestRecord? quest, AbstractTask? task) => remoteServicesManager.CrashLogException(
        new InvalidOperationException($"{error.Message}, QuestManager.Update: currentQuest = {quest?.QuestId ?? "null"}, currentTask = {task}", error), true);

    // Playing.

    protected override void OnFrame()
    {
        // Whoever still looks at a reward does not want to hear the next talk behind it.
        if (dialogView.IsActive() || gameRewardView.IsActive() || restart != null) return;
        if (CurrentQuest == null)
        {
            lost.UpdateProcess();
            if (Clock.Scale > 0) starter.TryToActivateQuest();
            weaponOffer.UpdateProcess();
        }
        else StepQuest();
        mapPoints.ProcessUpdate();
    }

    private void StepQuest()
    {
        try
        {
            Helpers.ProcessUpdate();
            CurrentTask?.UpdateProcess();
            if (CurrentQuest is { } quest) archetypes.Watch(quest);
            if (tasks != null) lost.Keep(tasks.Checkpoint, tasks.Gifts, tasks.Heard);
        }
        catch (Exception error)
        {
            ReportAndFail(error);
        }
        if (CurrentTask is not { } task) return;
        if (task != lastTask) tutorialManager.PutOffSkip();
        lastTask = task;
        float? timer = GetQuestTimer(out float time) ? time : null;
        string? instruction = tasks!.Instruction;
        if (instruction == null && timer == null) notifications.HideNotification();
        else notifications.UpdateNotification(task, instruction ?? "", timer);
    }

    public IQuestAction GetActionReceiver() => Helpers;

    public void ReceiveEvent(HitNPCContainer data)
    {
        if (data.NPCWasDie) Helpers.NpcKilledAction(data.OwnerID, data.OtherID, data.Position, data.Fraction, data.DamageType);
        else Helpers.NPCChangeHPAction(data.OwnerID, data.OtherID, data.Position, data.Fraction, data.CurrentHP, data.MaximumHP);
    }

    public void ReceiveEvent(KillPassengerContainer data) => Helpers.VehicleHelper.PassengerWasKilled(data.PassengerID);

    public void ReceiveEvent(ChangeNpcPresenterContainer data) => Helpers.NPCChangePresenterAction(data);

    public void ReceiveEvent(HitBossContainer data) => Helpers.BossHitAction(data);

    // What others ask.

    public bool IsQuestFinished(string questId) => globalQuestManager.IsQuestFinished(questId);

    public bool IsQuestActive() => CurrentQuest != null;

    public bool PreparingForQuest() => starter.PreparedQuest != null;

    public bool IsLossShown() => lost.IsShown;

    public bool WeaponChangeLocked() => CurrentQuest is { LockChangeWeapon: true };

    public string? FindHindrance(QuestRecord quest) => starter.FindHindrance(quest);

    public int GetQuestMapMarkId(string questId) => mapPoints.Find(questId)?.Id ?? -1;

    public IBaseMapInfo? GetQuestMapInfo(int mapMarkId, bool isSelected) => mapPoints.GetQuestMapInfoByMapId(mapMarkId, isSelected ? starter.FindHindrance : null);

    public IBaseMapInfo? GetCurrentQuestInfo() => CurrentQuest is { } quest ? mapPoints.GetQuestMapInfoByQuest(quest, notifications.Task) : null;

    public int? FindNextOfStory() => mapPoints.FindNextOfStory()?.Id;

    public Vector3? FindStart(string questId) => mapPoints.Find(questId)?.Position;

    public QuestInfo GetQuestInfo()
        => CurrentQuest is not { } quest ? new("", "", false, "", ShopCategory.None)
            : new(quest.QuestId, quest.TitleKey, quest.LockChangeWeapon, quest.IsWeaponTrial ? weaponOffer.WeaponName : "",
                quest.WeaponRequirement);

    public bool GetQuestTimer(out float timeLeft) => Helpers.TimerHelper.GetQuestTimer(out timeLeft);

    public IQuestPropertyReceiver GetQuestPropertyReceiver() => Helpers.QuestPropertyContainer;

    public IQuestPropertyContainer GetQuestPropertyContainer() => Helpers.QuestPropertyContainer;

    public bool TryGetCurrentZone(out QuestZone zone)
    {
        zone = this.zone ?? default;
        return this.zone != null;
    }

    public bool HasEnemyWithin(float metres) => Helpers.NpcHelper.HasEnemyWithin(metres);

    public bool IsQuestWeapon(string weaponName) => Helpers.PlayerHelper.IsQuestWeapon(weaponName);

    public bool IsCarAccelerationAllowed() => Helpers.PlayerHelper.IsCarAccelerationAllowed;

    public bool IsInteractButtonAllowed() => Helpers.PlayerHelper.IsInteractButtonAllowed;

    public bool IsVehicleIndispensable() => CurrentTask is { FailsOnFoot: true };

    public bool IsIDQuestNPC(int id) => Helpers.NpcHelper.Find(id) != null || Helpers.TransformerHelper.QuestTransformerIds.Contains(id);

    public bool IsIDQuestVehicle(int id) => Helpers.VehicleHelper.GetQuestVehicleStatusById(id) != null;

    public Standpoint? LentVehicle
        => Helpers.VehicleHelper.Left is { IsGone: false } vehicle ? new(vehicle.CurrentPosition, vehicle.CurrentRotation) : null;

    public bool IsLentVehicle(int id) => Helpers.VehicleHelper.GetQuestVehicleStatusById(id) is { Order.Group: VehicleGroup.Player };

    public IReadOnlyList<Vector3> GetQuestVehicleWayPoints(int id) => Helpers.VehicleHelper.GetQuestVehicleStatusById(id)?.Route ?? [];

    public void RemovePlayerCar()
    {
        if (!currentActorProcessor.IsCurrentActorHasVehicle(out var driver) || !driver.TryGetVehicleId(out int id)
            || driver is not IAvailableToDefaultActor walker) return;
        walker.SetupDefaultActor();
        universalDialer.Dial<IVehicleManager>(id).RemoveVehicleControl(id);
    }

    public void EnableSlider(bool value, SliderType sliderType, string name = "") => notifications.EnableSlider(value, sliderType, name);

    public void UpdateSliderValues(float value, float maxValue) => notifications.UpdateSliderValues(value, maxValue);

    public void SetHealButtonAction(Action? action) => notifications.SetHealButtonAction(action);

    public void SetNotificationButtonAction(Action? action, string textKey) => notifications.SetNotificationButtonAction(action, textKey);

    public void UpdateKillsInfo(string info) => commonGameUIController.UpdateQuestKillsInfo(info);

    public void ToggleKillsCounter(bool state) => commonGameUIController.ToggleKillsCounter(state);

    public void UpdateQuestVehicleDistanceView(VehicleDistanceSliderConfig? value)
        => commonGameUIController.UpdateQuestVehicleDistanceView(value);
}
