namespace Halyard.Game.Global.Rewards;

public static class Countdown
{
    /// <summary>Formats hours, minutes and seconds, rounded down, so a whole day reads 23:59:59.</summary>
    public static string Format(TimeSpan left)
    {
        long seconds = Math.Max(0, (long)Math.Ceiling(left.TotalSeconds) - 1);
        return $"{seconds / 3600}:{seconds / 60 % 60:d2}:{seconds % 60:d2}";
    }
}
