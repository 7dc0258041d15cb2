/*
 * Keeps the last good server time together with the device's time at that moment, and derives the
 * current server time from both. OnFrame drops an outdated answer and sends requests when due;
 * RequestCallback stores a good answer and moves both deadlines. GetCurrentDateTime and
 * GetCurrentUTCUnixMilliseconds use the device's clock alone, whether or not the server has
 * answered.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Timing;

namespace Halyard.Game.Global.Requests;

/// <summary>
/// Requests the server's time every half hour and extrapolates it by the device's clock in between: never backwards, and never further than one
/// response may be old.
/// </summary>
[Singleton]
public class TimeManager : Component, ITimeManager, IPostResolved
{
    public const float SyncDeltaTime = 1800;
    /// <summary>
    /// Leaves 2700 - 1800 = 900 seconds after a due request, enough for about fifteen retries a
    /// minute apart before the server's time is given up.
    /// </summary>
    public const float MaxPermittedSpanWithoutSync = 2700;
    public const float SyncRetryDeltaTime = 60;
    public const float FirstSyncDelay = 3;

    private readonly record struct SyncInfo(DateTime ServerDateTimeUTC, DateTime LocalDateTimeUTC);

    [Inject] private readonly IRequestManager requestManager = null!;

    private SyncInfo? lastSyncInfo;
    private double nextSyncTime = double.MaxValue;
    private double nextSyncFailTime;

    public void PostResolved()
    {
        nextSyncTime = Clock.RealNow + FirstSyncDelay;
        // Zero is already past, so the next frame asks the server again after the calendar has
        // skipped.
        World.Calendar.Skipped += () => nextSyncTime = 0;
    }

    public DateTime GetCurrentDateTime()
    {
        var now = TimeZoneInfo.ConvertTimeFromUtc(GetUtcNow(), World.Calendar.LocalTimeZone);
        // Cuts off fractions of a second: 12:00:05.9 becomes 12:00:05.
        return new(now.Ticks - now.Ticks % TimeSpan.TicksPerSecond, DateTimeKind.Unspecified);
    }

    public double GetCurrentUTCUnixMilliseconds() => (GetUtcNow() - DateTime.UnixEpoch).TotalMilliseconds;

    public bool ServerTimeAvailable() => lastSyncInfo != null;

    public bool GetServerTime(out DateTime dateTime)
    {
        dateTime = default;
        if (lastSyncInfo is not { } sync) return false;
        // If the server said 12:00 when the device said 12:05, then at 12:15 by the device 600
        // seconds have passed and the result is 12:10. A device clock set back gives 12:00, not
        // less.
        double passed = (GetUtcNow() - sync.LocalDateTimeUTC).TotalSeconds;
        dateTime = sync.ServerDateTimeUTC.AddSeconds(Math.Clamp(passed, 0, MaxPermittedSpanWithoutSync));
        return true;
    }

    public double GetTime() => Clock.Now;

    public float GetDeltaTime() => Clock.Delta;

    /// <summary>The device's clock; tests replace it.</summary>
    protected virtual DateTime GetUtcNow() => World.Calendar.GetUtcNow().UtcDateTime;

    protected override void OnFrame()
    {
        double now = Clock.RealNow;
        if (now > nextSyncFailTime) lastSyncInfo = null;
        if (now < nextSyncTime) return;
        // An answer that never comes counts as a failed one.
        nextSyncTime = now + SyncRetryDeltaTime;
        // Must follow the line that sets the retry, since the callback may run at once and its
        // half hour would otherwise be overwritten.
        requestManager.GetServerTimeRequest(RequestCallback, EventContextType.Global);
    }

    private void RequestCallback(GetTimeResponse response)
    {
        // A bad answer leaves the last good time and the retry a minute later untouched.
        if (!response.IsOk) return;
        lastSyncInfo = new(response.DateTimeUTC, GetUtcNow());
        nextSyncFailTime = Clock.RealNow + MaxPermittedSpanWithoutSync;
        nextSyncTime = Clock.RealNow + SyncDeltaTime;
    }
}
