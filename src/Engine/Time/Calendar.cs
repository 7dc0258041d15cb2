namespace Halyard.Engine.Time;

/// <summary>
/// The real date and time, for daily rewards and the like. For a player it is the device's; in tests and scripts it starts at a fixed date, in UTC,
/// and advances with the frames.
/// </summary>
public sealed class Calendar(Clock clock) : TimeProvider
{
    /// <summary>The start date of tests and scripts that name none.</summary>
    public static readonly DateTimeOffset UsualStart = new(2027, 3, 1, 9, 0, 0, TimeSpan.Zero);

    private TimeSpan skipped;

    /// <summary>Raised when a developer skips time, as if the game had not run meanwhile.</summary>
    public event Action? Skipped;

    /// <summary>The date at the first frame. Null follows the device's clock.</summary>
    public DateTimeOffset? Start { get; set; } = UsualStart;

    public override TimeZoneInfo LocalTimeZone => Start == null ? TimeZoneInfo.Local : TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => (Start?.ToUniversalTime().AddSeconds(clock.RealNow) ?? DateTimeOffset.UtcNow) + skipped;

    public void Skip(TimeSpan time)
    {
        skipped += time;
        Skipped?.Invoke();
    }
}
