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

    /// <returns>Points that the wave was worth.</returns>
    public int OnWaveEnd(SpawnData wave, double now)
    {
        float time = (float)(now - nextWaveStartTime);
        waveResults.Add((time, wave));
        nextWaveStartTime = now;
        return wave.BaseRating + GetTimeScore(wave, time);
    }

    public void RunFinished()
    {
        LastRunResult = new(waveResults.Count, waveResults.Sum(result => result.Wave.BaseRating), waveResults.Sum(result => result.Time),
            waveResults.Sum(result => GetTimeScore(result.Wave, result.Time)));
        waveResults.Clear();
    }

    private static int GetTimeScore(SpawnData wave, float time) => (int)MathF.Round(wave.BaseRating * wave.TimeBonusCurve[time]);
}
