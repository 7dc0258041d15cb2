using Halyard.Game.Bindora;
using Halyard.Game.Mission.Activity.Arena;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>Handles a run in the arena, in which the hero's defeat ends the run, and not the quest.</summary>
internal sealed class QuestArenaHelper(QuestHelpersContainer helpers) : Helper(helpers)
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IArenaManager arenaManager = null!;

    private ArenaRatingHandler? ratingHandler;
    private int wavesCompleteCount;

    /// <summary>Begins a run, unless one is under way: a boss after the waves belongs to the same run.</summary>
    public void BeginRun()
    {
        if (ratingHandler != null) return;
        ratingHandler = arenaManager.BeginArenaWaves();
        playerManager.SetDieMode(DieMode.Fast);
    }

    public void IncreaseWaveCompleteCount(SpawnData wave)
    {
        wavesCompleteCount++;
        ratingHandler?.OnWaveEnd(wave, World.Clock.Now);
    }

    public int GetCompletedWavesCount() => wavesCompleteCount;

    public override void PlayerWasDie() => FinishRun();

    /// <summary>Revives the hero after a lost run: the result may have paused the game before the step that puts him on his feet.</summary>
    public override void UpdateProcess() => Revive();

    public override void ResetHelper()
    {
        if (Helpers.IsWon) FinishRun();
        Revive();
        if (ratingHandler != null) playerManager.SetDieMode(DieMode.Slow);
        (ratingHandler, wavesCompleteCount) = (null, 0);
    }

    private void FinishRun()
    {
        if (ratingHandler != null && arenaManager.IsArenaWavesActive()) arenaManager.FinishArenaWaves();
    }

    private void Revive()
    {
        if (ratingHandler != null && playerManager.PlayerCurrentCondition() == PlayerGameCondition.Dead) playerManager.Resurrect();
    }
}
