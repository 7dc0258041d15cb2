using System.Diagnostics;

namespace Halyard.Benchmarks;

/// <summary>Says how much longer one way takes than another, and whether that is within what we allow ourselves.</summary>
internal sealed record Comparison(string Name, double Most, Func<IBenchmark> Ours, Func<IBenchmark> Other, int Rounds = 40, int TurnsPerRound = 25)
{
    public int WarmUpRounds { get; init; } = 8;

    /// <summary>For pictures, which the software rasteriser spreads over as many cores as happen to be free.</summary>
    public bool CountsProcessorTime { get; init; }

    public bool Run()
    {
        using var ours = Ours();
        using var other = Other();
        var (ownTimes, otherTimes) = (new List<double>(), new List<double>());
        long allocated = 0;
        for (int round = -WarmUpRounds; round < Rounds; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            double own = Time(ours);
            if (round >= 0) allocated += GC.GetAllocatedBytesForCurrentThread() - before;
            double others = Time(other);
            if (round < 0) continue;
            ownTimes.Add(own);
            otherTimes.Add(others);
        }
        var (ownTime, otherTime) = (Quiet(ownTimes), Quiet(otherTimes));
        double ratio = ownTime / otherTime;
        bool holds = ratio <= Most;
        Console.WriteLine($"{Name}: {ratio:0.00} times as long (at most {Most:0.00}) {(holds ? "OK" : "TOO SLOW")}");
        Console.WriteLine($"  ours {ownTime:0.000} ms, other {otherTime:0.000} ms, ours allocates {allocated / Rounds / TurnsPerRound} bytes a turn");
        return holds;
    }

    private double Time(IBenchmark side)
    {
        double start = Now();
        for (int i = 0; i < TurnsPerRound; i++) side.Turn();
        return (Now() - start) / TurnsPerRound;
    }

    private double Now() => CountsProcessorTime ? Budget.ProcessorTime : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    /// <summary>The slowest of the fastest quarter: what a turn takes while the machine has little else to do.</summary>
    private static double Quiet(List<double> times)
    {
        times.Sort();
        return times[times.Count / 4];
    }
}
