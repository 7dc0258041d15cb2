using Halyard.Game.Mission.NPC.Generators;

namespace Halyard.Game.Mission.Activity.Arena;

/// <param name="FinishedWavesScore">For beating them at all.</param>
/// <param name="TotalTime">Seconds of play.</param>
/// <param name="TotalTimeScore">For beating them fast.</param>
public readonly record struct RunResult(int FinishedWavesCount, int FinishedWavesScore, float TotalTime, int TotalTimeScore)
{
    public int TotalScore => FinishedWavesScore + TotalTimeScore;
}

/// <summary>Times the waves of a run, and scores it.</summary>
public sealed class ArenaRatingHandler
{
    private readonly List<(float Time, SpawnData Wave)> waveResults = [];
    private double nextWaveStartTime;

    public RunResult LastRunResult { get; private set; }

    /// <param name="now">In seconds of play, so that a pause does not count.</param>
    public void Begin(double now)
    {
        waveResults.Clear();
        nextWaveStartTime = now;
    }

    public void OnWaveEnd(SpawnData wave, double now)
    {
        waveResults.Add(((float)(now - nextWaveStartTime), wave));
        nextWaveStartTime = now;
    }

    public void RunFinished()
    {
        LastRunResult = new(waveResults.Count, waveResults.Sum(result => result.Wave.BaseRating), waveResults.Sum(result => result.Time),
            waveResults.Sum(result => (int)MathF.Round(result.Wave.BaseRating * result.Wave.TimeBonusCurve[result.Time])));
        waveResults.Clear();
    }
}
