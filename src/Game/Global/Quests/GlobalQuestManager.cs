/*
 * Keeps which quests and tutorial steps are finished, works out what a quest list may offer, and
 * carries a chosen quest into the right scene. A start goes either straight to the local quest
 * manager of the current scene or through TravelAndStartQuest, which prepares the quest and runs
 * its game mode; OnFrame then starts it once a scene has registered its manager with
 * SetSceneContextManager and the loading screen is closed. FinishQuest ends the current quest,
 * while Pass records quests without play. The finished sets are loaded in PostResolved, changed in
 * place and saved again after each addition.
 */
using Halyard.Engine.Content;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Rewards.Achievements;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;

namespace Halyard.Game.Global.Quests;

[PostResolveDependency(typeof(IPreferenceManager))]
public sealed class GlobalQuestManager : Component, IGlobalQuestManager, IQuestConditions, IPostResolved
{
    public const string FinishedQuestsKey = "FinishedQuests", FinishedStepsKey = "FinishedTutorialSteps";

    private const string SavePreparedQuestKey = "SavePreparedQuest", BestStarsKey = "BestStars";
    private const string QuestCompletedKey = "QuestCompleted", QuestUnavailableKey = "QuestUnavailable", NeedCompleteQuestsKey = "NEED_COMPLETE_QUESTS",
        NeedsFirstKey = "NeedsFirst", QuestComesByItselfKey = "QuestComesByItself", ArchetypeUnavailableKey = "ArchetypeUnavailable",
        QuestBlockedArchetypeMessageKey = "ArchetypeBlockQuestKey";

    private static readonly SharedContent<QuestBook> Books = new();

    [Inject] private BindoraContext context = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGameConditionHolder gameConditionHolder = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private IYesNoView yesNoView = null!;
    [Inject] private IShopView shopView = null!;

    /// <summary>Finished steps of the tutorial, so that a player who has left in the middle goes on there.</summary>
    private HashSet<string> finishedSteps = [];

    private HashSet<string> finishedQuests = [];
    private string currentQuestId = "", preparedQuestId = "";
    private IQuestManager? localQuestManager;
    private QuestForms forms = null!;

    public QuestBook Book => field ??= ReadBook();

    public int FinishedCount => finishedQuests.Count;

    /// <summary>
    /// The equipped archetype if it is barred from quests; null if it is allowed or none is
    /// equipped.
    /// </summary>
    private ArchetypeInfo? BlockingArchetype => slotsManager.GetEquippedArchetype() is { AllowedInQuests: false } form ? form : null;

    public void PostResolved()
    {
        forms = context.InjectDependenciesTo<QuestForms>();
        // What was chosen in an earlier run of the program is not wanted any more.
        Prepare("");
        finishedQuests = preferenceManager.LoadValue(FinishedQuestsKey, new HashSet<string>());
        finishedSteps = preferenceManager.LoadValue(FinishedStepsKey, new HashSet<string>());
        gameConditionHolder.AddCondition(this);
        loadSceneManager.AddListener<UnloadSceneEvent>(left =>
        {
            // Only leaving a mission ends the current quest and forgets the local manager; other
            // scenes may come and go without touching them.
            if (left.SceneContainer.SceneType != SceneType.Mission) return;
            (localQuestManager, currentQuestId) = (null, "");
            // Whoever has passed the tutorial may play it again from its beginning.
            if (preferenceManager.LoadValue(Lessons.TutorialIsPassedKey, false)) finishedSteps.Clear();
        }, EventContextType.Global);
        loadSceneManager.AddListener<FailLoadSceneEvent>(_ => ResetPreparedQuest(isReady: false), EventContextType.Global);
    }

    /// <summary>
    /// Steps of the tutorial count as well, so a quest may depend on either kind.
    /// </summary>
    public bool IsQuestFinished(string questId) => finishedQuests.Contains(questId) || finishedSteps.Contains(questId);

    public bool CanFinishQuest(string questId) => !IsQuestFinished(questId);

    /// <summary>
    /// A quest that belongs to no line yields null here, and the comparison with true makes that
    /// false.
    /// </summary>
    public bool IsOpen(string questId) => Book.LineOf(questId)?.GetOpenQuests(this, _ => false).Any(quest => quest.QuestId == questId) == true;

    public bool IsQuestActive() => currentQuestId != "";

    public bool PreparingForQuest() => preparedQuestId != "";

    public bool IsLossShown() => false;

    public void SetSceneContextManager(IQuestManager questManager) => localQuestManager = questManager;

    /// <summary>
    /// A tutorial quest never becomes the current one, so IsQuestActive stays false while it runs.
    /// FinishQuest therefore deals with tutorial quests before it compares ids.
    /// </summary>
    public void SetQuest(string questId) => currentQuestId = Book.IsTutorial(questId) ? "" : questId;

    public void AbortQuestOnStart() => currentQuestId = "";

    /// <summary>
    /// Ends the current quest, whether won or lost; only a completed one is recorded. It pays no
    /// rewards itself, unlike Pass. A tutorial quest is merely noted as a step, without sound or
    /// statistics.
    /// </summary>
    public void FinishQuest(QuestRecord quest, bool isCompleted)
    {
        if (Book.IsTutorial(quest.QuestId))
        {
            if (isCompleted) FinishStep(quest.QuestId);
            return;
        }
        if (currentQuestId != quest.QuestId) throw new InvalidOperationException($"Quest '{currentQuestId}' is actual, trying to finish '{quest.QuestId}'");
        if (isCompleted) Record(quest);
        soundManager.Play(isCompleted ? SoundType.QuestComplete : SoundType.QuestFail, 0);
        currentQuestId = "";
    }

    public void FinishStep(string step)
    {
        if (finishedSteps.Add(step)) preferenceManager.SaveValue(FinishedStepsKey, finishedSteps);
    }

    /// <summary>
    /// Records and pays a quest as if it had been played, after everything that it depends on and,
    /// in a line that is not repeatable, after all quests before it. Returns those that were newly
    /// recorded, in that order. For an unfinished line A, B, C without other dependencies,
    /// Pass("C") gives [A, B, C]: the call for B passes A again, but finds it finished and adds
    /// nothing. Dependencies must not form a circle, since the recursion comes before the check for
    /// a finished quest.
    /// </summary>
    public IReadOnlyList<QuestRecord> Pass(string questId)
    {
        PassTutorial();
        var quest = Book.Find(questId) ?? throw new ArgumentException($"There is no quest \"{questId}\".", nameof(questId));
        if (Book.IsTutorial(questId)) return [];
        var line = Book.LineOf(questId);
        var earlier = line is { IsQuestsRepeatable: false } ? line.QuestList.TakeWhile(other => other != quest).Select(other => other.QuestId) : [];
        var passed = quest.QuestDependency.Concat(earlier).SelectMany(Pass).ToList();
        if (IsQuestFinished(questId)) return passed;
        Record(quest);
        Pay(GetRewards(quest, quest.StarThresholds.MaxStars));
        return [.. passed, quest];
    }

    /// <summary>
    /// Does its work only once per save: the flag is set first, so the repeated calls from the
    /// recursion in Pass return at once. The flag, the payments and the belongings reach the disk
    /// together through the save requested at the end.
    /// </summary>
    public void PassTutorial()
    {
        if (preferenceManager.LoadValue(Lessons.TutorialIsPassedKey, false)) return;
        preferenceManager.SaveValue(Lessons.TutorialIsPassedKey, true);
        foreach (var line in Book.QuestLines.Where(line => line is { IsTutorial: true, Belongings: not [] }))
        {
            // Steps that are already finished are left out: of 5 steps with 2 finished, 3 are
            // paid. Belongings are handed out only if they are missing, but equipped in any case.
            foreach (var quest in line.QuestList.Where(quest => !finishedSteps.Contains(quest.QuestId))) Pay(quest.RewardContainers[0]);
            foreach (var thing in line.Belongings)
            {
                if (!storageManager.IsItemBought(thing.RewardName.Name)) storageManager.GiveReward(thing);
                slotsManager.EquipItem(thing.RewardName.Name);
            }
        }
        preferenceManager.EmergencySave();
    }

    /// <summary>
    /// Tells whether an item is among the coming gifts. In the game mode of a tutorial only its
    /// belongings count; otherwise the rewards of the current quest and of the first unfinished
    /// quest in the first listed line, both at full stars.
    /// </summary>
    public bool IsAboutToGive(string item)
    {
        string mode = gameModeManager.CurrentGameMode();
        if (Book.QuestLines.FirstOrDefault(line => line.IsTutorial && line.GameMode == mode) is { } tutorial) return Has(tutorial.Belongings);
        var nextOfStory = Book.QuestLines.FirstOrDefault(line => line.IsListed)?.QuestList.FirstOrDefault(quest => !quest.IsOver(this));
        // OfType drops whichever of the two is null, such as the next quest of a story that is
        // over.
        return new[] { Book.Find(currentQuestId), nextOfStory }.OfType<QuestRecord>().Any(quest => Has(GetRewards(quest, quest.StarThresholds.MaxStars).Rewards));

        bool Has(IEnumerable<Reward> gifts) => gifts.Any(gift => gift.RewardName.Name == item);
    }

    public void PrepareAndStartQuest(string questId)
    {
        // An unknown quest gives null, which also differs from false, so it is turned away here
        // like one that is over.
        if (Book.Find(questId)?.IsOver(this) != false || gameConditionManager.IsQuestActive()) return;
        SetQuest(questId);
        StartPreparedQuest();
    }

    /// <summary>
    /// With the shop open in a scene that has a local manager, that manager takes over and the
    /// current quest stays set. Otherwise the quest starts in this scene, or by travelling if there
    /// is no local manager.
    /// </summary>
    public void StartPreparedQuest()
    {
        if (localQuestManager != null && shopView.IsActive())
        {
            canvasManager.OpenSceneView();
            localQuestManager.StartPreparedQuest();
            return;
        }
        // It becomes current again when it really starts; any condition may still refuse it.
        string questId = currentQuestId;
        currentQuestId = "";
        if (localQuestManager != null) localQuestManager.StartQuest(questId);
        else if (BlockingArchetype is not { } form) TravelAndStartQuest(questId);
        else
            yesNoView.OpenWithSpecificConfig(ConfigCreator.CreateConfig("Continue", () =>
            {
                // The archetype is taken off only when the player agrees. If he declines, it stays
                // on and no quest is current, since the id was cleared before the question.
                slotsManager.UnequipItem(form.GetName());
                TravelAndStartQuest(questId);
            }, true, "ABORT", null, false, QuestBlockedArchetypeMessageKey, [localizationManager.Translate(form.TitleKey)]));
    }

    /// <summary>
    /// Does nothing for a quest without a line. The local manager is forgotten before the mode
    /// runs, so that OnFrame can't start the quest with the manager of the scene being left.
    /// </summary>
    public void TravelAndStartQuest(string questId)
    {
        if (Book.LineOf(questId)?.GameMode is not { } mode) return;
        Prepare(questId);
        localQuestManager = null;
        gameModeManager.RunGameMode(mode);
        canvasManager.OpenSceneView();
    }

    /// <summary>
    /// With isReady true only the preparation is dropped and the current quest goes on; with false,
    /// as after a failed load, both are given up.
    /// </summary>
    public void ResetPreparedQuest(bool isReady)
    {
        Prepare("");
        if (!isReady) currentQuestId = "";
    }

    /// <summary>
    /// The count is saved under the bare id of the quest, so an id must not equal any other saved
    /// key, such as "FinishedQuests".
    /// </summary>
    public int GetRepeatCount(QuestRecord quest) => preferenceManager.LoadValue(quest.QuestId, 0);

    public void SetRepeatCount(QuestRecord quest, int count) => preferenceManager.SaveValue(quest.QuestId, count);

    public int GetBestStars(QuestRecord quest) => preferenceManager.LoadValue(BestStarsKey + quest.QuestId, 0);

    public void SetBestStars(QuestRecord quest, int stars) => preferenceManager.SaveValue(BestStarsKey + quest.QuestId, stars);

    /// <summary>
    /// Quests with stars are paid by the stars reached and the best result so far. A repeatable one
    /// takes the container at its repeat count, so a count of 2 picks the third and must stay below
    /// their number; others take the first.
    /// </summary>
    public RewardContainer GetRewards(QuestRecord quest, int stars) => quest.IsStarable
        ? quest.StarThresholds.CalculateStarsRewardContainer(stars, GetBestStars(quest))
        : quest.RewardContainers[quest.IsRepeatable ? GetRepeatCount(quest) : 0];

    /// <summary>
    /// A secret line stays hidden until the dependencies of its first quest are met. Lines may
    /// share a name: the first stands for them here, and GetQuestsFromQuestLine joins the quests of
    /// them all.
    /// </summary>
    public IReadOnlyList<QuestLine> GetQuestLinesInfo() => [.. Book.QuestLines
        .Where(line => line.IsListed && !(line.IsSecret && !line.QuestList[0].IsAllDependenciesAreEliminated(this))).DistinctBy(line => line.QuestLineName)];

    public IReadOnlyList<QuestInfoView> GetQuestsFromQuestLine(string questLine)
    {
        bool isBlocked = BlockingArchetype != null;
        var quests = Book.QuestLines.Where(line => line.QuestLineName == questLine).SelectMany(line => line.QuestList, (line, quest) => (line, quest)).ToList();
        // The first unfinished quest across all joined lines. Unless a line is repeatable, only
        // this one can be open: with A over and B and C not, B may be offered and C has to wait.
        // If all are over, this is null and matches none.
        var next = quests.Find(entry => !entry.quest.IsOver(this)).quest;
        return [.. quests.Select(entry =>
        {
            var (line, quest) = entry;
            bool isOver = quest.IsOver(this);
            // A quest with manual activation ignores order and dependencies; it is open only while
            // a local manager reports it as activated.
            bool isOpen = quest.IsManualActivation ? localQuestManager?.IsActivatedManualQuest(quest.QuestId) == true
                : (line.IsQuestsRepeatable || quest == next) && quest.IsAllDependenciesAreEliminated(this);
            // One that comes again is done until it does.
            bool isDone = isOver || (quest.IsRepeatable && !isOpen && IsQuestFinished(quest.QuestId));
            // What is missing matters only for a quest that could be played now. The local manager
            // is asked for a hindrance only if the forms name none.
            string missing = isOpen && !isOver ? forms.DescribeMissing(quest) : "";
            if (missing == "" && isOpen && !isOver && localQuestManager?.FindHindrance(quest) is { } hindrance) missing = Say(hindrance);
            return new QuestInfoView(quest.QuestId, line.IconOf(quest), Say(quest.TitleKey), Say(quest.DescriptionKey),
                Available: isOpen && missing == "" && !isBlocked && !gameConditionManager.IsQuestActive(),
                Completed: isDone,
                Status: Say(isDone ? QuestCompletedKey : QuestUnavailableKey),
                Dependencies: isOver ? "" : isBlocked ? Say(ArchetypeUnavailableKey) : missing != "" ? missing
                    : quest.IsManualActivation ? SayAwaited(quest) : Needs(Missing(quest)),
                Rewards: isOver ? [] : GetRewards(quest, quest.StarThresholds.MaxStars).Rewards);
        })];

        string Say(string key) => localizationManager.Translate(key);

        // No titles are left when a quest merely waits for its turn in the line; then the general
        // request to complete quests stands in.
        string Needs(IReadOnlyList<string> titles) => titles.Count == 0 ? Say(NeedCompleteQuestsKey) : string.Join('\n', [Say(NeedsFirstKey), .. titles]);

        // Dates follow the story that opens them, and that story a number of others.
        string SayAwaited(QuestRecord quest)
        {
            var stages = databaseManager.GetAllInfoByType<RelationshipStage>();
            // A date whose story is still unfinished names that story as the thing to do first.
            if (stages.FirstOrDefault(stage => stage.DateList.Any(date => date.QuestId == quest.QuestId)) is { } opened
                && Book.Find(opened.QuestToUnlockId) is { } story && !IsQuestFinished(story.QuestId)) return Needs([Say(story.TitleKey)]);
            int told = storageManager.GetItemCount(CurrencyInfo.RelationshipGirl1);
            // For a quest that a stage unlocks, the progress is shown while it falls short: 30 of
            // a threshold of 50 appears as "30/50". Once it is reached, or if no stage unlocks the
            // quest, only the general text remains.
            return stages.FirstOrDefault(stage => stage.QuestToUnlockId == quest.QuestId) is { } next && told < next.RelationshipToUnlockThreshold
                ? $"{Say(QuestComesByItselfKey)}\n{localizationManager.SayNamed(Say(CurrencyInfo.RelationshipGirl1), $"{told}/{next.RelationshipToUnlockThreshold}")}"
                : Say(QuestComesByItselfKey);
        }

        // By name, for they may belong to another line.
        IReadOnlyList<string> Missing(QuestRecord quest)
            => [.. quest.QuestDependency.Where(before => !IsQuestFinished(before)).Select(before => Say(Book.Find(before)!.TitleKey))];
    }

    protected override void OnFrame()
    {
        if (preparedQuestId == "" || localQuestManager == null || loadingUIController.IsOpened) return;
        string questId = preparedQuestId;
        // Cleared before the start, so that the next frame does not start the same quest again.
        Prepare("");
        localQuestManager.StartQuest(questId);
    }

    /// <summary>
    /// A repeatable quest may be recorded again and is reported to the statistics each time, unless
    /// it blocks that. A second record of any other throws before anything is saved.
    /// </summary>
    private void Record(QuestRecord quest)
    {
        if (!finishedQuests.Add(quest.QuestId) && !quest.IsRepeatable) throw new InvalidOperationException("This quest already completed");
        preferenceManager.SaveValue(FinishedQuestsKey, finishedQuests);
        if (!quest.BlockStatsSending) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.CompleteQuest, 1);
    }

    private void Pay(RewardContainer pay)
    {
        storageManager.GiveRewards(pay.Rewards);
        // Experience goes to a receiver only if one is found at this moment; without one, only the
        // rewards are given.
        World.Companion<LiveContexts>().Find<IExperienceReceiver>()?.AddExperience(pay.RewardExp);
    }

    /// <summary>
    /// Keeps the field that OnFrame watches and its saved value the same, so the prepared quest
    /// should be changed only through here.
    /// </summary>
    private void Prepare(string questId) => preferenceManager.SaveValue(SavePreparedQuestKey, preparedQuestId = questId);

    private QuestBook ReadBook()
    {
        var content = World.Content;
        var quests = content.NamesIn(QuestBook.Folder).Select(name => content.PathOf($"{QuestBook.Folder}/{name}.json"));
        // The folder comes first, since it may be empty.
        return Books.Get([content.PathOf(QuestBook.Folder), .. quests], () =>
        {
            // Each file that the book reads gets its own list of faults, so that a message can
            // name the file. All faults are logged, and the second result is true only if there
            // were none.
            var files = new List<Faults>();
            var book = new QuestBook(content, file =>
            {
                files.Add(new("content/" + file));
                return files[^1];
            });
            foreach (string fault in files.SelectMany(file => file.All)) World.Log.Error(fault);
            return (book, !files.Exists(file => file.Any));
        });
    }
}
