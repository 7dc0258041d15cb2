using Halyard.Engine.Time;

namespace Halyard.Game.Common.Timing;

/// <summary>A timer in unscaled time, which runs on in a pause. Unlike <see cref="TimeScaledTimer"/> a new one is due at once.</summary>
public sealed class TimeUnScaledTimer(Clock clock, float periodInSeconds)
{
    private double nextActivationTime = double.MinValue;

    public bool IsTimeToAction() => clock.UnscaledNow > nextActivationTime;

    public void ResetTime() => nextActivationTime = clock.UnscaledNow + periodInSeconds;
}
