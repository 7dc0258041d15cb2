using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Quests;

/// <summary>Wants to know the quests of the loaded mission.</summary>
public interface IQuestManagerSettable : IBean
{
    void SetQuestManager(IQuestManager questManager);
}
