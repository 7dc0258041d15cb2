/*
 * Plugs quests into the game through overloads of AddTo, one for each kind of setup. The game
 * setup receives the quest registry, cheats and state reports, while the mission setup receives
 * the components and views that run quests in a location. The other two serve checks: the tour
 * opens the quest screen, and the audit reads quests and lessons to bring out faults in the
 * content.
 */
using System.Text.Json.Nodes;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Composition;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Markers;
using Halyard.Game.Mission.Quest.Brawl;
using Halyard.Game.Mission.Quest.Challenges;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.Fires;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Quest.Races;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Quest.Teaching;

namespace Halyard.Game.Mission.Quest;

/// <summary>Quests with their talks, cutscenes, calls and markers.</summary>
internal sealed class QuestSubject : Subject
{
    /// <summary>
    /// GlobalQuestManager goes to the game's services here, whereas QuestManager belongs to a
    /// mission. The reports therefore accept a missing object and give null for it.
    /// </summary>
    public override void AddTo(GameSetup game)
    {
        game.Services.Add(new GlobalQuestManager());
        QuestContentView.AddTo(game.Screens);
        game.Cheats.AddRange([new QuestCheat(), new LessonCheat(), new CallCheat(), new MarkersCheat(), new ChallengeCheat(), new FilmCheat()]);
        // Null without a quest manager or a current quest. With a quest, the task is null while
        // none is current, and the timer is null when GetQuestTimer returns false, which keeps "no
        // timer" apart from a timer at 0 seconds.
        game.Report<QuestManager>("quest", quests => quests?.CurrentQuest is not { } quest ? null : new JsonObject
        {
            ["key"] = quest.QuestId,
            ["task"] = quests.CurrentTask?.ToString(),
            ["timer"] = quests.GetQuestTimer(out float seconds) ? seconds : null,
        });
        game.Report<IGlobalQuestManager>("counts.questsFinished", registry => registry?.FinishedCount);
        game.Report<ChallengeManager>("challenge", challenges => challenges?.Active is not { } run ? null : new JsonObject
        {
            ["key"] = run.Challenge.GetName(),
            ["count"] = run.CurrentCount,
            ["target"] = run.TargetCount,
        });
        game.Report<IDialogUIController>("talk", talk => talk?.CurrentReplica?.Replica);
        game.Report<IFilmManager>("film", films => films?.Current?.Timeline);
        // For a quest's offer this is the quest's title key, but "Back in" while the casino game
        // that it opens is closed.
        game.Report<IActivityOfferPanel>("hud.place", panel => panel?.Shown?.DescriptionKey);
    }

    public override void AddTo(MissionSetup mission)
    {
        QuestMarkers.Preload(mission.World);
        // The components below share this holder and find one another by injection. QuestScripting
        // asks for QuestManager by its class, so another IQuestManager in its place would not do.
        var quest = mission.AddHolder("Quest");
        quest.Add(new QuestPlaces());
        quest.Add(new QuestSpawnActorController());
        quest.Add(new QuestManager());
        quest.Add(new QuestScripting());
        quest.Add(new QuestUIController());
        quest.Add(new FilmManager());
        quest.Add(new CutScenesManager());
        quest.Add(new ObjectsOnSceneControlManager());
        quest.Add(new PlayerPhoneManager());
        quest.Add(new MarkManager());
        quest.Add(new FireManager());
        quest.Add(new ChallengeManager());
        quest.Add(new BrawlScoreManager());
        DialogStage.AddTo(quest);
        QuestPortraitSetter.AddTo(quest);
        // Views are not put on the holder: the dialogs go to the mission's screens, the cutscene
        // and race results to its canvas.
        DialogView.AddTo(mission.Screens);
        ConfirmDialogView.AddTo(mission.Screens);
        CutsceneView.AddTo(mission.Canvas);
        RaceResultsView.AddTo(mission.Canvas);
        PlayAgents.AddTo(mission);
    }

    /// <summary>
    /// The screen is looked up inside the lambda, when the tour takes this step, and not at
    /// registration.
    /// </summary>
    public override void AddTo(ScreenTour tour) => tour.Add("quests", () => tour.Get<IQuestContentView>().Open());

    public override void AddTo(ContentAudit audit)
    {
        // One set of names serves both passes, so quests and lessons are checked against the same
        // content and catalogue.
        var names = new QuestNames(audit.Content, audit.Catalogue);
        // The book takes FaultsOf itself, and can ask for the fault list of whichever file it
        // reads. Its quests then have their task templates checked one by one.
        foreach (var quest in new QuestBook(audit.Content, audit.FaultsOf, names).Quests) TaskKinds.Check(quest.TasksTemplate);
        // The lessons that are read are dropped, since only the faults found on the way matter.
        // They are filed under the lesson's own file.
        foreach (string lesson in audit.Content.NamesIn(Lessons.Folder)) Lessons.Read(audit.Content, lesson, audit.FaultsOf(Lessons.FileOf(lesson)), names);
    }
}
