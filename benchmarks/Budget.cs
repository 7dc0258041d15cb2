namespace Halyard.Benchmarks;

/// <summary>Holds a measurement against its limit and says so in one line.</summary>
internal static class Budget
{
    public const double Megabyte = 1 << 20;

    /// <summary>Milliseconds that all threads have worked, the software rasteriser's among them. Other programs hardly change it.</summary>
    public static double ProcessorTime => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    /// <summary>Milliseconds that a thread was ready but other programs had all cores; only Linux tells, elsewhere 0.</summary>
    /// <param name="thread">The id of a process, for its main thread.</param>
    public static double QueuedTime(string thread = "thread-self")
        => File.Exists($"/proc/{thread}/schedstat") ? long.Parse(File.ReadAllText($"/proc/{thread}/schedstat").Split(' ')[1]) / 1e6 : 0;

    public static bool Holds(string what, double measured, double most)
    {
        bool holds = measured <= most;
        Console.WriteLine($"  {what}: {measured:#,0.##} (at most {most:#,0.##}) {(holds ? "OK" : "TOO MUCH")}");
        return holds;
    }
}
