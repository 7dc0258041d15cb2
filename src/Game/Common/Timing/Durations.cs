namespace Halyard.Game.Common.Timing;

/// <summary>Writes lengths of time in whole seconds as digits.</summary>
public static class Durations
{
    /// <summary>Minutes and seconds, such as 4:05. For results.</summary>
    public static string Short(int seconds) => $"{seconds / 60}:{seconds % 60:00}";

    /// <summary>Minutes and seconds of a fixed width, such as 04:05. For countdowns. An hour reads 60:00.</summary>
    public static string Minutes(int seconds) => $"{seconds / 60:00}:{seconds % 60:00}";

    /// <summary>Hours, minutes and seconds, such as 1:04:05.</summary>
    public static string Hours(int seconds) => $"{seconds / 3600}:{seconds / 60 % 60:00}:{seconds % 60:00}";
}
