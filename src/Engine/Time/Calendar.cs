namespace Halyard.Engine.Time;

/// <summary>
/// The date and time of day outside the game, for daily rewards and the like. For a player it is the device's; in tests and scripts it
/// begins at a fixed date, in UTC, and passes with the frames.
/// </summary>
public sealed class Calendar(Clock clock) : TimeProvider
{
    /// <summary>The date of tests and scripts that name none.</summary>
    public static readonly DateTimeOffset UsualStart = new(2027, 3, 1, 9, 0, 0, TimeSpan.Zero);

    private TimeSpan skipped;

    /// <summary>Told when a developer has skipped time, as if the game had not run meanwhile.</summary>
    public event Action? Skipped;

    /// <summary>The date at the first frame; none follows the device's clock.</summary>
    public DateTimeOffset? Start { get; set; } = UsualStart;

    public override TimeZoneInfo LocalTimeZone => Start == null ? TimeZoneInfo.Local : TimeZoneInfo.Utc;

    public override DateTimeOffset GetUtcNow() => (Start?.ToUniversalTime().AddSeconds(clock.RealNow) ?? DateTimeOffset.UtcNow) + skipped;

    public void Skip(TimeSpan time)
    {
        skipped += time;
        Skipped?.Invoke();
    }
}
