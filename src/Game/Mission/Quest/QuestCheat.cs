/*
 * Console commands that bring quests, lessons, calls, challenges and films about without playing
 * up to them. Each looks up the managers it needs when it is given, hands the work to them and
 * returns an empty text on success. Words that a command checks and does not know end in a
 * CommandException.
 */
using Halyard.Engine.Development;
using Halyard.Engine.Timelines;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Challenges;
using Halyard.Game.Mission.Quest.Films;

namespace Halyard.Game.Mission.Quest;

internal sealed class QuestCheat() : Cheat("quest", "start KEY | pass KEY | next | complete | fail | restart: starts a quest, counts one and all before it as finished, "
    + "skips a task of the running one, or ends it")
{
    protected override string Do(CommandWords words)
    {
        var quests = Find<IQuestManager>();
        // The switch only picks the action, so an unknown word throws before the view changes or a
        // quest is touched. The action runs after the scene view has been opened. Without a
        // running task, "next" does nothing.
        Action order = words[0] switch
        {
            "start" => () => Start(quests, words[1]),
            "pass" => () => Find<QuestManager>().Pass(words[1]),
            "next" => () => Find<QuestManager>().CurrentTask?.Skip(),
            "complete" => quests.CompleteCurrentQuest,
            "fail" => quests.FailCurrentQuest,
            "restart" => () => quests.AbortCurrentQuest(needRestart: true),
            var other => throw new CommandException($"A quest can't \"{other}\"."),
        };
        if (Find<ICanvasManager>() is { IsSceneView: false } canvas) canvas.OpenSceneView();
        order();
        return "";
    }

    private void Start(IQuestManager quests, string questId)
    {
        // Both checks come before the running quest is failed, so a mistyped or finished key
        // leaves that quest as it is.
        var quest = Find<IGlobalQuestManager>().Book.Find(questId) ?? throw new CommandException($"There is no quest \"{questId}\".");
        if (quest.IsOver(quests)) throw new CommandException($"\"{questId}\" is finished.");
        // Does nothing where no quest runs. If failing a tutorial step has begun its restart,
        // StartQuest cancels that before the new quest starts.
        quests.FailCurrentQuest(QuestLoss.GivenUp);
        quests.StartQuest(questId);
    }
}

internal sealed class LessonCheat() : Cheat("lesson", "NAME: runs a lesson")
{
    protected override string Do(CommandWords words)
        => Find<ITutorialManager>().RunCustomScenario(words[0]) ? "" : throw new CommandException($"There is no lesson \"{words[0]}\".");
}

internal sealed class CallCheat() : Cheat("call", "QUEST [SECONDS]: a call that starts the quest rings after its usual delay and so many seconds more")
{
    protected override string Do(CommandWords words)
    {
        var (quests, questId) = (Find<IQuestManager>(), words[0]);
        // With 5 as SECONDS, the first call rings after 30 + 5 = 35 seconds in which the phone is
        // free to count down. The call is dropped if another one waits, and an unknown quest shows
        // only on picking up, when StartQuest ignores it.
        Find<IPlayerPhoneManager>().AddIncomingCall(new(() => quests.StartQuest(questId), null, null, "", words.Number(1, 0)));
        return "";
    }
}

internal sealed class ChallengeCheat() : Cheat("challenge", "KEY: begins a challenge, as if the hero had done what it asks for")
{
    protected override string Do(CommandWords words)
        => Find<ChallengeManager>().Begin(words[0]) ? "" : throw new CommandException($"There is no challenge \"{words[0]}\".");
}

internal sealed class FilmCheat() : Cheat("film", "NAME: plays a film of timelines/films where the hero stands, turned as he is")
{
    protected override string Do(CommandWords words)
    {
        // "film NAME" becomes "films/NAME", which has to be among the names in the timeline folder
        // before anything plays.
        string timeline = "films/" + words[0];
        if (!World.Content.NamesIn(TimelineLibrary.Folder).Contains(timeline)) throw new CommandException($"There is no film \"{words[0]}\".");
        // The place and the turn are read once, as the command is given.
        var hero = Find<IPlayerManager>().GetCurrentPlayerPresenter().GetTransform();
        Find<IFilmManager>().Play(new(timeline, hero.Position, hero.Rotation) { NeedPause = true, PlayerInCutscene = true }, () => { });
        return "";
    }
}
