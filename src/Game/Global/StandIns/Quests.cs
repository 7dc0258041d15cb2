using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Global.StandIns;

/// <summary>The quests of a mission.</summary>
public interface IQuestManager : IBean
{
    void StartQuest(string questId);

    void AbortCurrentQuest(bool needRestart);

    void CompleteCurrentQuest();

    void FailCurrentQuest();
}

/// <summary>Wants to know the quests of the loaded mission.</summary>
public interface IQuestManagerSettable : IBean
{
    void SetQuestManager(IQuestManager questManager);
}

public interface IQuestContentView : IView;

public sealed class NoQuestList : AbsentView, IQuestContentView;
