using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Quests;

/// <summary>The quests of a mission.</summary>
public interface IQuestManager : IBean
{
    void StartQuest(string questId);

    void AbortCurrentQuest(bool needRestart);

    void CompleteCurrentQuest();

    void FailCurrentQuest();
}
