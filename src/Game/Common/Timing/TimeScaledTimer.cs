using Halyard.Engine.Time;

namespace Halyard.Game.Common.Timing;

/// <summary>Says when a period of game time is over. Whoever asks restarts it.</summary>
public sealed class TimeScaledTimer(Clock clock, float periodInSeconds)
{
    private double nextActivationTime = clock.Now + periodInSeconds;

    public bool IsTimeToAction() => clock.Now > nextActivationTime;

    public void ResetTime() => nextActivationTime = clock.Now + periodInSeconds;
}
