namespace Halyard.Game.Global.Performance;

/// <summary>The frame rate over some seconds. Nothing is allocated, so measuring disturbs nothing.</summary>
public sealed class FPSCounter
{
    private double time;
    private int frames;
    private int framesWanted;

    public bool IsTestFinished => framesWanted > 0 && frames >= framesWanted;

    public void StartCounter(int frameCount) => (time, frames, framesWanted) = (0, 0, frameCount);

    /// <summary>A frame that took no time says nothing.</summary>
    public void AddFrame(float seconds)
    {
        if (seconds <= 0) return;
        time += seconds;
        frames++;
    }

    public float GetAverageFPS() => frames == 0 ? 0 : (float)(frames / time);
}
