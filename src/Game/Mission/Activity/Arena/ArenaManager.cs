/*
 * Turns arena runs into lasting gains: a lifetime rating, ranks with rewards, experience and a
 * record of waves. PostResolved loads the saved rating and must run first, as it also creates the
 * rank handler. BeginArenaWaves then hands out the one ratingHandler that is reused for each run,
 * and FinishArenaWaves closes the run, books its results, saves and raises the finished event. The
 * getters report on the last finished run until the next one ends.
 */
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Analytics;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player.Experience;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>Saves the hero's arena rating, which only grows, and his ranks.</summary>
[Singleton]
public sealed class ArenaManager : Component, IArenaManager, IPostResolved
{
    /// <summary>The game mode of the arena.</summary>
    public const string GameMode = "Mission/Arena/Boss1";

    private const string RatingKey = "ArenaRatingValue";

    /// <summary>Experience for a run, by the new rating. A first good run is worth a quest.</summary>
    private static readonly Curve ExpForRunCurve = new(Line(0, 40), Line(200, 70), Line(1000, 120), Line(7000, 260));

    private readonly EventController<ArenaRunFinishedEvent, ArenaRunFinishedEventParameters> eventController = new();
    private readonly ArenaRatingHandler ratingHandler = new();

    [Inject] private BindoraContext context = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private IExpManager expManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IGameModeManager gameModeManager = null!;
    [Inject] private IAnalyticsManager analyticsManager = null!;

    private ArenaRankHandler rankHandler = null!;
    /// <summary>
    /// Rating before and after the last finished run. Both hold the saved value until a run ends.
    /// </summary>
    private int oldRating, currentRating;
    private bool arenaWavesActive;

    /// <summary>Rewards of the last run's new ranks.</summary>
    public IReadOnlyList<RewardItem> LastRewards => rankHandler.LastRewards;

    /// <summary>
    /// The record of waves as it stood when the run began. FinishArenaWaves may raise the saved
    /// record but leaves this alone, so the two can be compared.
    /// </summary>
    public int RecordBefore { get; private set; }

    EventController<ArenaRunFinishedEvent, ArenaRunFinishedEventParameters> IEventController<ArenaRunFinishedEvent, ArenaRunFinishedEventParameters>.Events
        => eventController;

    public void PostResolved()
    {
        rankHandler = context.InjectDependenciesTo<ArenaRankHandler>();
        oldRating = currentRating = preferenceManager.LoadValue(RatingKey, 0);
        loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
        {
            if (loaded.SceneContainer.SceneType == SceneType.Mission && gameModeManager.CurrentGameMode() == GameMode)
                analyticsManager.SendEvent(AnalyticsEventType.ArenaEnter);
        }, EventContextType.Scene);
    }

    public ArenaRatingHandler BeginArenaWaves()
    {
        arenaWavesActive = true;
        RecordBefore = preferenceManager.LoadValue(Global.Shop.Arena.RecordKey, 0);
        ratingHandler.Begin(Clock.Now);
        return ratingHandler;
    }

    public void FinishArenaWaves()
    {
        arenaWavesActive = false;
        ratingHandler.RunFinished();
        var run = ratingHandler.LastRunResult;
        (oldRating, currentRating) = (currentRating, currentRating + run.TotalScore);
        // Needs the sum from the line before. With a rating of 150 and a run of 90, the old rating
        // is 150 and the current one 240, so a rank at 200 is granted here.
        rankHandler.UpdateRewardInfos(currentRating);
        // A run without a finished wave brings no experience, though its score still counts toward
        // the rating. The curve is read at the new rating: exactly 200 gives 70.
        if (run.FinishedWavesCount > 0) expManager.AddExperience((int)ExpForRunCurve[currentRating]);
        preferenceManager.SaveValue(RatingKey, currentRating);
        // The shop asks for the most waves that anybody has seen him survive.
        if (preferenceManager.LoadValue(Global.Shop.Arena.RecordKey, 0) < run.FinishedWavesCount)
            preferenceManager.SaveValue(Global.Shop.Arena.RecordKey, run.FinishedWavesCount);
        // Follows the writing of rank flags, rating and record, so that they are saved together.
        preferenceManager.EmergencySave();
        // Raised last, so that listeners already find the new rating, ranks and rewards in the
        // getters.
        eventController.RaiseEvent<ArenaRunFinishedEvent>(default);
    }

    public void GetRating(out int oldRating, out int currentRating) => (oldRating, currentRating) = (this.oldRating, this.currentRating);

    public RunResult GetLastRunRatingResult() => ratingHandler.LastRunResult;

    public IReadOnlyList<RuntimeRankInfo> GetLastRunRankResult() => rankHandler.GetRankRewardInfoList();

    public bool IsArenaWavesActive() => arenaWavesActive;

    private static CurveKey Line(float rating, float experience) => new(rating, experience);
}
