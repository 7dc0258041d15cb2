using Halyard.Engine;

namespace Halyard.Game.Common.Timing;

/// <summary>
/// Calls a method at a fixed interval, beginning with the first update. Late calls are caught up with, so their number fits the time in the long run.
/// </summary>
/// <param name="slowUpdate">The work.</param>
/// <param name="updateTime">The period in seconds.</param>
public sealed class SlowUpdateProc(Action slowUpdate, float updateTime)
{
    private float updateCurrentTime;

    /// <summary>The interval in seconds. A new one counts from the next call on.</summary>
    public float UpdateTime { get; set; } = updateTime;

    /// <summary>Seconds since the last call, valid during a call.</summary>
    public float DeltaTime => UpdateTime - updateCurrentTime;

    /// <summary>Advances the time; by default by the length of the running frame or physics step.</summary>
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

    /// <summary>Calls the method now, in addition to the schedule or, with a reset, instead of the next call.</summary>
    public void CallTick(bool resetTimer)
    {
        slowUpdate();
        if (resetTimer) Reset();
    }

    /// <summary>Delays the next call by a whole interval.</summary>
    public void Reset() => updateCurrentTime = UpdateTime;
}
