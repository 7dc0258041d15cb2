using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Global.Quests;

public abstract class QuestEvent : BaseEvent;

public readonly record struct QuestEventParams(string QuestId, bool IsCompleted);

/// <summary>The quests of a mission; at most one runs. It raises <see cref="QuestEvent"/> when one has ended.</summary>
public interface IQuestManager : IBean, IQuestStatus, IEventController<QuestEvent, QuestEventParams>
{
    /// <summary>Takes the hero to a quest and starts it once its conditions are met. Does nothing for one that is unknown or over.</summary>
    void StartQuest(string questId);

    /// <summary>The same for the quest of a mark on the map.</summary>
    void StartQuest(int mapMarkId);

    /// <summary>The same; an error while another quest runs.</summary>
    void StartQuest(QuestRecord quest);

    void CompleteCurrentQuest();

    void FailCurrentQuest();

    /// <summary>Fails the quest behind a black screen, and may begin it anew.</summary>
    void AbortCurrentQuest(bool needRestart);

    /// <summary>Whether the hero may leave the shop for the prepared quest; if not, which kind of weapon he lacks.</summary>
    bool CanStartQuest(out ShopCategory shopCategory);

    /// <summary>Starts the quest that waits in the shop.</summary>
    void StartPreparedQuest();

    /// <summary>Drops the quest that waits in the shop.</summary>
    void ResetPreparedQuest();

    /// <summary>Whether the running quest has lent this weapon to the hero.</summary>
    bool IsQuestWeapon(string weaponName);

    /// <summary>Lets a quest that waits for this show its start point.</summary>
    void ActivateQuestManually(string questName);

    void DeactivateManuallyQuest(string questName);

    bool IsActivatedManualQuest(string questName);

    /// <summary>-1 for a quest without a start point on the map.</summary>
    int GetQuestMapMarkId(string questId);

    /// <param name="isSelected">Its texts are translated afresh; without this it is asked in every frame.</param>
    IBaseMapInfo? GetQuestMapInfo(int mapMarkId, bool isSelected);

    IBaseMapInfo? GetCurrentQuestInfo();
}
