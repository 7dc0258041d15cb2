namespace Halyard.Game.Global.Preference;

/// <summary>
/// Time spans since and until saved dates. A clock that was wrong once leaves dates in a far future, which would bar rewards until then; they are put
/// right as soon as anybody asks for them.
/// </summary>
public static class SavedMoments
{
    /// <summary>Time since something was done last. A date in the future counts as now, and is saved so; a missing one is long ago.</summary>
    public static TimeSpan TimeSince(this IPreferenceManager preferenceManager, string key, DateTime now)
    {
        var last = preferenceManager.LoadValue(key, DateTime.MinValue);
        if (last > now) preferenceManager.SaveValue(key, last = now);
        return now - last;
    }

    /// <summary>The same for one date of several that are saved together.</summary>
    public static TimeSpan TimeSince(this IPreferenceManager preferenceManager, string key, Dictionary<string, DateTime> dates, string name, DateTime now)
    {
        if (dates.GetValueOrDefault(name) is var last && last <= now) return now - last;
        dates[name] = now;
        preferenceManager.SaveValue(key, dates);
        return TimeSpan.Zero;
    }

    /// <summary>Time until something is due. A date further away than it can have been set counts as set now, and is saved so.</summary>
    public static TimeSpan TimeUntil(this IPreferenceManager preferenceManager, string key, DateTime now, TimeSpan longest)
    {
        var next = preferenceManager.LoadValue(key, DateTime.MinValue);
        if (next - now > longest) preferenceManager.SaveValue(key, next = now + longest);
        return next - now;
    }
}
