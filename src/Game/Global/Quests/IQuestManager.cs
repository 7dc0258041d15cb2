using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Global.Quests;

public abstract class QuestEvent : BaseEvent;

public readonly record struct QuestEventParams(string QuestId, bool IsCompleted);

/// <summary>Runs the quests of a mission, one at a time. It raises <see cref="QuestEvent"/> when one has ended.</summary>
public interface IQuestManager : IBean, IQuestStatus, IEventController<QuestEvent, QuestEventParams>
{
    /// <summary>Moves the hero to a quest and starts it once its conditions are met. Does nothing for one that is unknown or over.</summary>
    void StartQuest(string questId);

    /// <summary>Starts the quest of a map marker.</summary>
    void StartQuest(int mapMarkId);

    /// <summary>Starts a quest; throws while another one runs.</summary>
    void StartQuest(QuestRecord quest);

    void CompleteCurrentQuest();

    void FailCurrentQuest();

    /// <summary>Fails the quest, and tells the player why.</summary>
    void FailCurrentQuest(QuestLoss cause);

    /// <summary>Whether a quest runs that ends when the player gives it up. One of the tutorial would only begin again.</summary>
    bool CanGiveUp { get; }

    /// <summary>Whether a quest runs that can be restarted. Nobody gets a second attempt to break out of jail.</summary>
    bool CanRestart { get; }

    /// <summary>Fails the quest behind a black screen, and optionally restarts it.</summary>
    void AbortCurrentQuest(bool needRestart);

    /// <summary>Whether the hero may leave the shop for the prepared quest; if not, which kind of weapon he lacks.</summary>
    bool CanStartQuest(out ShopCategory shopCategory);

    /// <summary>Whether the prepared quest keeps the hero's guns of a kind loaded, so that he needs no rounds of his own.</summary>
    bool BringsRounds(ShopCategory guns);

    /// <summary>Starts the quest that waits for the player to leave the shop.</summary>
    void StartPreparedQuest();

    /// <summary>Cancels that quest.</summary>
    void ResetPreparedQuest();

    /// <summary>Whether the running quest has lent this weapon to the hero.</summary>
    bool IsQuestWeapon(string weaponName);

    /// <summary>Shows the start point of a quest that waits for manual activation.</summary>
    void ActivateQuestManually(string questName);

    void DeactivateManuallyQuest(string questName);

    bool IsActivatedManualQuest(string questName);

    /// <summary>Text key that says why no menu can bring the hero to a quest now; null if one can.</summary>
    string? FindHindrance(QuestRecord quest);

    /// <summary>The id of the quest's map marker, or -1.</summary>
    int GetQuestMapMarkId(string questId);

    /// <param name="isSelected">Its texts are translated afresh; without this it is asked in every frame.</param>
    IBaseMapInfo? GetQuestMapInfo(int mapMarkId, bool isSelected);

    IBaseMapInfo? GetCurrentQuestInfo();

    /// <summary>The id of the map marker of the story's next quest; null while another quest runs, and after the last one.</summary>
    int? FindNextOfStory();
}
