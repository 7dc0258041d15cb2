using Halyard.Game.Common.Timing;

namespace Halyard.Game.Global.Rewards;

public static class Countdown
{
    /// <summary>Formats hours, minutes and seconds, rounded down, so a whole day reads 23:59:59.</summary>
    public static string Format(TimeSpan left)
        => Durations.Hours(Math.Max(0, (int)Math.Ceiling(left.TotalSeconds) - 1));
}
