namespace Halyard.Game.Global.Requests;

/// <summary>Keeps a game that has gone wrong from flooding the server.</summary>
public sealed class RequestSpamChecker(TimeProvider time)
{
    public const int MaxRequestCountPerPeriod = 10;
    public const double RequestStatsPeriodMinutes = 1;

    private readonly Queue<long> requestStats = new();

    /// <summary>Whether one more may be sent now; it counts from then on.</summary>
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
