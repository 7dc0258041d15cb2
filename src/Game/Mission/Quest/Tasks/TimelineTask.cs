using Halyard.Engine;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.People;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Plays a cutscene, or one of several. Characters and objects of the location whose names are roles of it play themselves.</summary>
internal sealed class TimelineTask(QuestData data) : StagedTask(data)
{
    /// <summary>Length in seconds of a film after which lessons can be skipped without delay, and the longest delay after a shorter one.</summary>
    private const float OffsetTime = 10, MaxAdditionalTimeToSkipTutorialButton = 4;

    [Inject] private IFilmManager filmManager = null!;
    [Inject] private IQuestActors actors = null!;
    [Inject] private ITutorialManager tutorialManager = null!;
    [Inject] private IObjectsOnSceneControlManager objectsOnSceneControlManager = null!;

    private readonly string[] timelines = data.Has("randomizeTimelines") ? data.NameList("randomizeTimelines", NameKind.Timeline)
        : [data.Name("timeline", NameKind.Timeline)];
    private readonly QuestPoint at = data.Point("at");
    private readonly bool needPause = data.Flag("needPause", true), playerInCutscene = data.Flag("playerInCutscene"),
        isPlayerInForm = data.Flag("isPlayerInForm");

    /// <summary>Characters who go away in the film, and are not seen again in this quest.</summary>
    private readonly string[] leaving = data.NameList("leaving", NameKind.Person);
    private Film film = null!;

    protected override bool BeginsInFlight => !needPause;

    public override IEnumerable<string> GetModels(World world) => timelines.SelectMany(timeline => world.Timelines.Get(timeline).Models);

    protected override void Begin()
    {
        var (stage, timeline) = (Locate(at), World.RandomFor(nameof(Quest)).Pick(timelines));
        double activateTime = World.Clock.UnscaledNow;
        film = new(timeline, stage.Position, stage.Rotation) { NeedPause = needPause, PlayerInCutscene = playerInCutscene, IsPlayerInForm = isPlayerInForm };
        foreach (var role in World.Timelines.Get(timeline).Roles)
            if (FindPlayer(role.Name) is { } player) film.Cast[role.Name] = player;
        Helpers.BossHelper.HideBosses();
        if (needPause) Helpers.NpcHelper.HideBystanders(stage.Position);
        filmManager.Play(film, () =>
        {
            float offset = (float)(activateTime - World.Clock.UnscaledNow) + OffsetTime;
            tutorialManager.SetOffsetToSkipButton(Math.Clamp(offset, 0, MaxAdditionalTimeToSkipTutorialButton));
            FinishTask();
        });
    }

    /// <summary>Finds the player of a role: an actor of the story, or an object of the location that quests may switch.</summary>
    private SceneObject? FindPlayer(string role)
        => objectsOnSceneControlManager.FindPlayer(role) ?? actors.FindFigure(role, float.PositiveInfinity)?.Object;

    protected override void Finish()
    {
        filmManager.Stop();
        Helpers.BossHelper.ShowBosses(film);
        Helpers.NpcHelper.ShowBystanders();
        foreach (string name in leaving) actors.Leave(name);
        actors.ReturnToPlaces();
    }
}
