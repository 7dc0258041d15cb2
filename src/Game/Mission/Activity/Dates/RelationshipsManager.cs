using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Mission.Activity.Dates;

/// <summary>
/// Unlocks dates as their quests are finished, gives each kind a cooldown, and has her call when one is available. A declined date can still be
/// started from the map.
/// </summary>
[Singleton]
public sealed class RelationshipsManager : Component, IRelationshipsManager, IQuestManagerSettable, IPostResolved
{
    private const string GirlName = "Zinnia Pell", GirlIcon = "flower", RelationshipId = "Currency/Relationship/Girl1", DateTimerPrefix = "DateTimerPrefix";

    /// <summary>Seconds added to the phone's usual delay.</summary>
    private const float CallTime = 10;

    /// <summary>Kinds of dates in the order in which they are offered, with their cooldowns in seconds.</summary>
    private static readonly (DateType Type, int Cooldown)[] Kinds = [(DateType.Regular, 2700), (DateType.Superhero, 4500)];

    private readonly Dictionary<DateType, List<string>> availableQuestsByType = Kinds.ToDictionary(kind => kind.Type, _ => new List<string>());

    /// <summary>The available dates by kind; empty for none.</summary>
    private readonly Dictionary<DateType, string> activeQuestList = Kinds.ToDictionary(kind => kind.Type, _ => "");

    /// <summary>Her calls about them.</summary>
    private readonly Dictionary<DateType, IncomingCall> calls = [];

    private readonly SlowUpdateProc slowUpdateProc;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IGlobalQuestManager globalQuestManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ITimeManager timeManager = null!;
    [Inject] private IPlayerPhoneManager playerPhoneManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;

    /// <summary>Stages whose first quest exists, so that the map promises no other.</summary>
    private RelationshipStage[] stages = [];
    private IQuestManager? questManager;

    public RelationshipsManager() => slowUpdateProc = new(SlowUpdate, updateTime: 1);

    public void PostResolved()
    {
        stages = [.. databaseManager.GetAllInfoByType<RelationshipStage>().Where(stage => globalQuestManager.Book.Find(stage.QuestToUnlockId) != null)
            .OrderBy(stage => stage.RelationshipToUnlockThreshold)];
    }

    public void SetQuestManager(IQuestManager manager)
    {
        questManager = manager;
        questManager.AddListener<QuestEvent>(quest => OnQuestFinished(quest.QuestId), EventContextType.Scene);
    }

    public bool TryGetActiveQuest(out string questId, out int timerSeconds)
    {
        (questId, timerSeconds) = ("", int.MaxValue);
        foreach (var (type, cooldown) in Kinds)
        {
            if (activeQuestList[type] != "")
            {
                (questId, timerSeconds) = (activeQuestList[type], 0);
                return true;
            }
            // A kind that has nothing to offer yet would always be ready.
            if (availableQuestsByType[type].Count > 0) timerSeconds = Math.Min(timerSeconds, LeftOf(type, cooldown));
        }
        if (timerSeconds == int.MaxValue) timerSeconds = 0;
        return false;
    }

    public bool HaveAvailableDateQuests() => Array.Exists(Kinds, kind => availableQuestsByType[kind.Type].Count > 0);

    public float GetCurrentRelationship() => storageManager.GetItemCount(RelationshipId);

    /// <summary>Points that the current stage needs; those of the last stage beyond it.</summary>
    public float GetCurrentStageRelationshipPointsToUnlock()
        => (Array.Find(stages, stage => stage.RelationshipToUnlockThreshold >= GetCurrentRelationship()) ?? stages[^1]).RelationshipToUnlockThreshold;

    /// <summary>Updates her day, which goes on in a pause.</summary>
    protected override void OnFrame()
    {
        if (questManager != null) slowUpdateProc.ProceedOnFixedUpdate(Clock.UnscaledDelta);
    }

    private static string KeyOf(DateType type) => $"{DateTimerPrefix}{type}";

    private int LeftOf(DateType type, int cooldown)
        => cooldown - (int)Math.Min(preferenceManager.TimeSince(KeyOf(type), timeManager.GetCurrentDateTime()).TotalSeconds, cooldown);

    private void UpdateAvailableQuestList()
    {
        foreach (var quests in availableQuestsByType.Values) quests.Clear();
        foreach (var stage in stages)
        {
            if (stage.RelationshipToUnlockThreshold > GetCurrentRelationship()) continue;
            if (!globalQuestManager.IsQuestFinished(stage.QuestToUnlockId))
            {
                if (!questManager!.IsActivatedManualQuest(stage.QuestToUnlockId)) questManager.ActivateQuestManually(stage.QuestToUnlockId);
                continue;
            }
            foreach (var (quest, type) in stage.DateList)
                if (globalQuestManager.Book.Find(quest) != null) availableQuestsByType[type].Add(quest);
        }
    }

    /// <summary>The dates that he has been on least often, so that each comes once before one comes again.</summary>
    private List<string> SeenLeast(List<string> dates)
        => [.. dates.GroupBy(date => globalQuestManager.GetRepeatCount(globalQuestManager.Book.Find(date)!)).MinBy(same => same.Key)!];

    private void SlowUpdate()
    {
        UpdateAvailableQuestList();
        foreach (var (type, cooldown) in Kinds)
        {
            var offered = availableQuestsByType[type];
            if (activeQuestList[type] != "" || offered.Count == 0 || LeftOf(type, cooldown) > 0) continue;
            string date = activeQuestList[type] = World.RandomFor("Dates").Pick(SeenLeast(offered));
            questManager!.ActivateQuestManually(date);
            // The phone takes one call at a time. Whatever becomes of this one, she rings again after the next date.
            playerPhoneManager.AddIncomingCall(calls[type] = new(() => questManager.StartQuest(date), null, GirlIcon, localizationManager.Translate(GirlName), CallTime));
        }
    }

    internal void OnQuestFinished(string questId)
    {
        bool isUnlock = Array.Exists(stages, stage => stage.QuestToUnlockId == questId);
        var dates = stages.SelectMany(stage => stage.DateList).Where(date => date.QuestId == questId).ToArray();
        if (!isUnlock && dates.Length == 0) return;
        if (!isUnlock)
        {
            var type = dates[0].DateType;
            preferenceManager.SaveValue(KeyOf(type), timeManager.GetCurrentDateTime());
            activeQuestList[type] = "";
            // He has come before she could ask, and she rests now.
            if (calls.Remove(type, out var call)) playerPhoneManager.WithdrawCall(call);
        }
        UpdateAvailableQuestList();
        questManager!.DeactivateManuallyQuest(questId);
    }
}
