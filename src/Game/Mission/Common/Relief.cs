namespace Halyard.Game.Mission.Common;

/// <summary>
/// Keeps a set of posts empty: whoever holds one stays away until he is recalled, and for a minute after that. Whoever has just won a fight there is given
/// that much peace.
/// </summary>
/// <typeparam name="T">What stands for a post.</typeparam>
internal sealed class Relief<T> where T : notnull
{
    /// <summary>Seconds for which those who are recalled still stay away.</summary>
    private const double Truce = 60;

    /// <summary>Until when each post stays empty.</summary>
    private readonly Dictionary<T, double> ends = [];

    public Dictionary<T, double>.KeyCollection All => ends.Keys;

    /// <returns>Whether somebody was at that post until now.</returns>
    public bool Relieve(T post, double now)
    {
        bool wasHeld = !IsEmpty(post, now);
        ends[post] = double.PositiveInfinity;
        return wasHeld;
    }

    public void Recall(double now)
    {
        foreach (var (post, end) in ends.ToArray())
            if (end < now) ends.Remove(post);
            else ends[post] = Math.Min(end, now + Truce);
    }

    /// <param name="post">Which post.</param>
    /// <param name="now">The time.</param>
    /// <param name="evenAfterwards">Whether the minute of peace counts, too.</param>
    public bool IsEmpty(T post, double now, bool evenAfterwards = true)
        => ends.TryGetValue(post, out double end) && now < end && (evenAfterwards || double.IsInfinity(end));

    public void Clear() => ends.Clear();
}
