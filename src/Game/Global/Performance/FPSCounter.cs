namespace Halyard.Game.Global.Performance;

/// <summary>Measures the frame rate over some seconds without allocating.</summary>
public sealed class FPSCounter
{
    private double time;
    private double length;
    private int frames;

    public bool IsTestFinished => length > 0 && time >= length;

    public void StartCounter(double seconds) => (time, length, frames) = (0, seconds, 0);

    /// <summary>Adds a frame. One that took no time is ignored.</summary>
    public void AddFrame(float seconds)
    {
        if (seconds <= 0) return;
        time += seconds;
        frames++;
    }

    public float GetAverageFPS() => time > 0 ? (float)(frames / time) : 0;
}
