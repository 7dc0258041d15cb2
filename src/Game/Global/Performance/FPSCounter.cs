namespace Halyard.Game.Global.Performance;

/// <summary>The frame rate over some seconds. Nothing is allocated, so measuring disturbs nothing.</summary>
public sealed class FPSCounter
{
    private double time;
    private double length;
    private int frames;

    public bool IsTestFinished => length > 0 && time >= length;

    public void StartCounter(double seconds) => (time, length, frames) = (0, seconds, 0);

    /// <summary>A frame that took no time says nothing.</summary>
    public void AddFrame(float seconds)
    {
        if (seconds <= 0) return;
        time += seconds;
        frames++;
    }

    public float GetAverageFPS() => time > 0 ? (float)(frames / time) : 0;
}
