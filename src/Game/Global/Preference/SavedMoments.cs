namespace Halyard.Game.Global.Preference;

/// <summary>
/// Time spans since and until saved dates. A clock that was wrong once leaves dates in a far future, which would bar rewards until then; they are put
/// right as soon as anybody asks for them.
/// </summary>
public static class SavedMoments
{
    /// <summary>Number of replaced values that are kept; the earliest goes first.</summary>
    private const int MostOthers = 4;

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

    /// <summary>
    /// Whether a gain that began at a saved date still lasts. A date in the future stays, since the clock may be behind only today, and nobody loses by it.
    /// </summary>
    public static bool StillLasts(this IPreferenceManager preferenceManager, string key, DateTime now, TimeSpan period)
        => now - preferenceManager.LoadValue(key, DateTime.MinValue) < period;

    /// <summary>Time until something is due. A date further away than it can have been set counts as set now, and is saved so.</summary>
    public static TimeSpan TimeUntil(this IPreferenceManager preferenceManager, string key, DateTime now, TimeSpan longest)
    {
        var next = preferenceManager.LoadValue(key, DateTime.MinValue);
        if (next - now > longest) preferenceManager.SaveValue(key, next = now + longest);
        return next - now;
    }

    /// <summary>
    /// Brings a saved value that belongs to a day or a week up to a period, by number; false if it has to be made anew. What a later period replaces is
    /// kept for a while, and comes back with its own. In an earlier one that has no value the latest one goes on. So a clock that is wrong for a few starts
    /// takes nothing, whether it is ahead or behind.
    /// </summary>
    public static bool TurnTo<T>(this IPreferenceManager preferenceManager, string key, T none, int period, int lastPeriod)
    {
        string ownKey = key + "Period", othersKey = key + "OfOtherPeriods";
        int own = preferenceManager.LoadValue(ownKey, lastPeriod);
        var others = preferenceManager.LoadValue(othersKey, new Dictionary<int, T>());
        bool isKept = others.Remove(period, out var kept);
        if (!isKept && (period <= lastPeriod || period == own)) return true;
        others[own] = preferenceManager.LoadValue(key, none);
        if (others.Count > MostOthers) others.Remove(others.Keys.Min());
        preferenceManager.SaveValue(othersKey, others);
        preferenceManager.SaveValue(key, isKept ? kept : none);
        preferenceManager.SaveValue(ownKey, period);
        return isKept;
    }
}
