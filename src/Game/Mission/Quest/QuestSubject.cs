using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Quests;

namespace Halyard.Game.Mission.Quest;

/// <summary>Quests with their talks and cut-scenes.</summary>
internal sealed class QuestSubject : Subject
{
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new NoQuestList());
        game.Cheats.Add(new QuestCheat());
    }

    public override void AddTo(MissionSetup mission)
    {
        var quest = mission.AddHolder("Quest");
        quest.Add(new NoQuests());
        quest.Add(new QuietDay());
    }
}
