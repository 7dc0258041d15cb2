using Halyard.Game.Bindora;
using Halyard.Game.Mission.Activity.Arena;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Handles a run in the arena, in which the hero's defeat ends the run, and not the quest.</summary>
internal sealed class QuestArenaHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    /// <summary>Seconds for which his fall is seen before the result covers it.</summary>
    private const double FallSeconds = 1.8;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IArenaManager arenaManager = null!;
    [Inject] private ArenaCrowd arenaCrowd = null!;

    private ArenaRatingHandler? ratingHandler;
    private int wavesCompleteCount;
    private double endOfFall;

    private bool IsBeaten => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Dead;

    /// <summary>Begins a run, unless one is under way: a boss after the waves belongs to the same run.</summary>
    public void BeginRun()
    {
        if (ratingHandler != null) return;
        ratingHandler = arenaManager.BeginArenaWaves();
        playerManager.SetDieMode(DieMode.Lying);
    }

    public void IncreaseWaveCompleteCount(SpawnData wave)
    {
        wavesCompleteCount++;
        if (ratingHandler != null) arenaCrowd.Celebrate(ratingHandler.OnWaveEnd(wave, World.Clock.Now));
    }

    /// <summary>Tells of the wave that has begun.</summary>
    public void AnnounceWave() => arenaCrowd.Announce(wavesCompleteCount + 1);

    public int GetCompletedWavesCount() => wavesCompleteCount;

    public override void PlayerWasDie() => endOfFall = World.Clock.Now + FallSeconds;

    /// <summary>Ends a lost run once his fall was seen, and puts him on his feet behind the result.</summary>
    public override void UpdateProcess()
    {
        if (ratingHandler == null || !IsBeaten || World.Clock.Now < endOfFall) return;
        FinishRun();
        playerManager.Resurrect();
    }

    public override void ResetHelper()
    {
        // Whoever leaves while he lies there has still finished his run.
        if (Helpers.IsWon || IsBeaten) FinishRun();
        if (ratingHandler != null)
        {
            if (IsBeaten) playerManager.Resurrect();
            playerManager.SetDieMode(DieMode.Slow);
        }
        (ratingHandler, wavesCompleteCount) = (null, 0);
    }

    private void FinishRun()
    {
        if (ratingHandler != null && arenaManager.IsArenaWavesActive()) arenaManager.FinishArenaWaves();
    }
}
