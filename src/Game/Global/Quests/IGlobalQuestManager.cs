using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Global.Quests;

public interface IQuestStatus
{
    bool IsQuestFinished(string questId);
}

/// <summary>An entry of the quest list with translated texts.</summary>
/// <param name="Status">Shown where it can't be started.</param>
/// <param name="Dependencies">Why not; empty for one that is completed.</param>
public sealed record QuestInfoView(string QuestId, string Icon, string Title, string Description, bool Available, bool Completed, string Status,
    string Dependencies, IReadOnlyList<Reward> Rewards);

/// <summary>The player's progress through all quests. It can start one from anywhere, also across a change of scene.</summary>
public interface IGlobalQuestManager : IBean, IQuestStatus
{
    QuestBook Book { get; }

    int FinishedCount { get; }

    /// <summary>Connects the quest service of a mission, once its location is there. A quest that was selected before then starts.</summary>
    void SetSceneContextManager(IQuestManager questManager);

    void SetQuest(string questId);

    bool CanFinishQuest(string questId);

    /// <summary>Whether a quest's turn has come in its line and nothing else has to be finished first. Never true of one that waits for manual activation.</summary>
    bool IsOpen(string questId);

    /// <summary>Records the end of the current quest and plays its jingle.</summary>
    void FinishQuest(QuestRecord quest, bool isCompleted);

    /// <summary>Records that a quest of the tutorial is finished, or a named checkpoint in one reached.</summary>
    void FinishStep(string step);

    /// <summary>Cancels the quest that was about to start.</summary>
    void AbortQuestOnStart();

    /// <summary>Counts a quest as finished, and whatever had to come before it, for their first pay. Returns those that were not finished yet.</summary>
    IReadOnlyList<QuestRecord> Pass(string questId);

    /// <summary>Ends the tutorial for good, played or skipped. Whoever skipped it gets what the rest of it pays.</summary>
    void PassTutorial();

    /// <summary>Whether the tutorial, the current quest or the story's next one gives an item, so that nobody should offer it for money.</summary>
    bool IsAboutToGive(string item);

    /// <summary>Starts a quest in the game mode of its line, unless it is over. In a mission the hero may have to get free first.</summary>
    void PrepareAndStartQuest(string questId);

    /// <summary>Leaves for the game mode of a quest and starts it there, whatever holds the hero here.</summary>
    void TravelAndStartQuest(string questId);

    /// <summary>Starts the current quest from wherever the game is.</summary>
    void StartPreparedQuest();

    /// <param name="isReady">False where the quest is dropped, not started.</param>
    void ResetPreparedQuest(bool isReady);

    /// <summary>How often a repeatable quest has been completed.</summary>
    int GetRepeatCount(QuestRecord quest);

    void SetRepeatCount(QuestRecord quest, int count);

    int GetBestStars(QuestRecord quest);

    void SetBestStars(QuestRecord quest, int stars);

    /// <summary>The rewards of the next completion, with the given number of stars for a rated quest.</summary>
    RewardContainer GetRewards(QuestRecord quest, int stars);

    /// <summary>The lines of the quest list.</summary>
    IReadOnlyList<QuestLine> GetQuestLinesInfo();

    /// <summary>The quests of a line; empty for an unknown one.</summary>
    IReadOnlyList<QuestInfoView> GetQuestsFromQuestLine(string questLine);
}
