using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Global.Quests;

/// <summary>The quests of a mission.</summary>
public interface IQuestManager : IBean
{
    void StartQuest(string questId);

    void AbortCurrentQuest(bool needRestart);

    void CompleteCurrentQuest();

    void FailCurrentQuest();

    /// <summary>Whether the hero may leave the shop for the prepared quest; if not, which kind of weapon he lacks.</summary>
    bool CanStartQuest(out ShopCategory shopCategory);

    void StartPreparedQuest();

    void ResetPreparedQuest();

    bool IsQuestWeapon(string weaponName);

    /// <summary>Takes the hero to the quest of a mark on the map, and starts it.</summary>
    void StartQuest(int mapMarkId);

    /// <summary>-1 for an unknown quest.</summary>
    int GetQuestMapMarkId(string questId);

    /// <param name="isSelected">Its texts are translated afresh; without this it is asked in every frame.</param>
    IBaseMapInfo? GetQuestMapInfo(int mapMarkId, bool isSelected);

    IBaseMapInfo? GetCurrentQuestInfo();
}
