using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Quests;

/// <summary>Receives the quest service of the loaded mission.</summary>
public interface IQuestManagerSettable : IBean
{
    void SetQuestManager(IQuestManager questManager);
}
