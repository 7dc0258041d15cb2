using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Quests;

namespace Halyard.Game.Mission.Quest;

internal sealed class QuestCheat() : Cheat("quest", "complete | fail: ends the running quest")
{
    protected override string Do(CommandWords words)
    {
        var quests = Find<IQuestManager>();
        bool isCompleted = words[0] switch
        {
            "complete" => true,
            "fail" => false,
            var other => throw new CommandException($"A quest can't \"{other}\"."),
        };
        Find<ICanvasManager>().OpenSceneView();
        if (isCompleted) quests.CompleteCurrentQuest();
        else quests.FailCurrentQuest();
        return "";
    }
}
