using System.Buffers.Text;
using System.Diagnostics;
using Microsoft.Win32.SafeHandles;

namespace Halyard.Benchmarks;

/// <summary>Holds a measurement against its limit and says so in one line.</summary>
internal static class Budget
{
    public const double Megabyte = 1 << 20;

    private static readonly SafeFileHandle? Own = Open("self");

    /// <summary>Milliseconds that all threads have worked, the software rasteriser's among them. Other programs hardly change it.</summary>
    public static double ProcessorTime => Environment.CpuUsage.TotalTime.TotalMilliseconds;

    /// <summary>The most megabytes that the process has held since <see cref="ForgetPeak"/>, the graphics driver's included.</summary>
    public static double PeakMegabytes
    {
        get
        {
            using var self = Process.GetCurrentProcess();
            return self.PeakWorkingSet64 / Megabyte;
        }
    }

    /// <summary>Measures the peak anew from now on. Only Linux can; elsewhere it stays that of the whole run.</summary>
    public static void ForgetPeak()
    {
        if (OperatingSystem.IsLinux()) File.WriteAllText("/proc/self/clear_refs", "5");
    }

    /// <summary>Milliseconds that the main thread was ready but other programs had all cores; only Linux tells, elsewhere 0. Allocates nothing.</summary>
    public static double QueuedTime() => Own == null ? 0 : QueuedTime(Own);

    /// <summary>The same of another program.</summary>
    public static double QueuedTime(int process)
    {
        using var schedule = Open($"{process}");
        return schedule == null ? 0 : QueuedTime(schedule);
    }

    public static bool Holds(string what, double measured, double most)
    {
        bool holds = measured <= most;
        Console.WriteLine($"  {what}: {measured:#,0.##} (at most {most:#,0.##}) {(holds ? "OK" : "TOO MUCH")}");
        return holds;
    }

    private static SafeFileHandle? Open(string process)
        => $"/proc/{process}/schedstat" is var path && File.Exists(path) ? File.OpenHandle(path, share: FileShare.ReadWrite) : null;

    private static double QueuedTime(SafeFileHandle schedule)
    {
        Span<byte> text = stackalloc byte[128];
        text = text[..RandomAccess.Read(schedule, text, fileOffset: 0)];
        // Nanoseconds that it ran, then those that it waited.
        return Utf8Parser.TryParse(text[(text.IndexOf((byte)' ') + 1)..], out long waited, out _) ? waited / 1e6 : 0;
    }
}
