using Halyard.Engine.Time;

namespace Halyard.Game.Common.Timing;

/// <summary>A timer in game time, restarted by its user.</summary>
public sealed class TimeScaledTimer(Clock clock, float periodInSeconds)
{
    private double nextActivationTime = clock.Now + periodInSeconds;

    public bool IsTimeToAction() => clock.Now > nextActivationTime;

    public void ResetTime() => nextActivationTime = clock.Now + periodInSeconds;
}
