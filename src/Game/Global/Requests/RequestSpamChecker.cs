namespace Halyard.Game.Global.Requests;

/// <summary>A rate limiter that keeps a faulty game from flooding the server.</summary>
public sealed class RequestSpamChecker(TimeProvider time)
{
    public const int MaxRequestCountPerPeriod = 10;
    public const double RequestStatsPeriodMinutes = 1;

    private readonly Queue<long> requestStats = new();

    /// <summary>Whether a request may be sent now; if so, it is counted.</summary>
    public bool TrySend()
    {
        lock (requestStats)
        {
            while (requestStats.TryPeek(out long sent) && time.GetElapsedTime(sent).TotalMinutes > RequestStatsPeriodMinutes) requestStats.Dequeue();
            if (requestStats.Count >= MaxRequestCountPerPeriod) return false;
            requestStats.Enqueue(time.GetTimestamp());
            return true;
        }
    }
}
