using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Mission.Activity.Arena;

/// <summary>Raised when a run has been scored and saved.</summary>
public abstract class ArenaRunFinishedEvent : BaseEvent;

public readonly record struct ArenaRunFinishedEventParameters;

/// <summary>Rates the hero's runs in the arena.</summary>
public interface IArenaManager : IBean, IEventController<ArenaRunFinishedEvent, ArenaRunFinishedEventParameters>
{
    /// <summary>The most waves that the hero had survived before the last run.</summary>
    int RecordBefore { get; }

    /// <summary>Begins a run. Tell the returned handler of each wave that was beaten.</summary>
    ArenaRatingHandler BeginArenaWaves();

    /// <summary>Ends the run: scores and saves it, and pays for what it was good for.</summary>
    void FinishArenaWaves();

    /// <summary>The lifetime rating before and after the last run.</summary>
    void GetRating(out int oldRating, out int currentRating);

    RunResult GetLastRunRatingResult();

    IReadOnlyList<RuntimeRankInfo> GetLastRunRankResult();

    bool IsArenaWavesActive();
}
