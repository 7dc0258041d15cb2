using Halyard.Engine;

namespace Halyard.Game.Common.Timing;

/// <summary>
/// Work that need not be done in every frame. Its owner feeds it time, and it calls back once a period, beginning with the first
/// feed. What comes late is caught up with, so the number of calls fits the time in the long run.
/// </summary>
/// <param name="slowUpdate">The work.</param>
/// <param name="updateTime">The period in seconds.</param>
public sealed class SlowUpdateProc(Action slowUpdate, float updateTime)
{
    private float updateCurrentTime;

    /// <summary>The period in seconds. A new one counts from the next call on.</summary>
    public float UpdateTime { get; set; } = updateTime;

    /// <summary>Read in the work: the time since it was done last.</summary>
    public float DeltaTime => UpdateTime - updateCurrentTime;

    /// <summary>Feeds time; a negative one stands for the length of the running frame or physics step.</summary>
    public void ProceedOnFixedUpdate(float deltaTime = -1)
    {
        if (deltaTime < 0) deltaTime = World.Running!.Clock.Delta;
        if (updateCurrentTime <= 0)
        {
            slowUpdate();
            updateCurrentTime += UpdateTime;
        }
        updateCurrentTime -= deltaTime;
    }

    /// <summary>Does the work now, besides the schedule or, with a reset, in place of the next call.</summary>
    public void CallTick(bool resetTimer)
    {
        slowUpdate();
        if (resetTimer) Reset();
    }

    /// <summary>Puts the next call off by a whole period.</summary>
    public void Reset() => updateCurrentTime = UpdateTime;
}
