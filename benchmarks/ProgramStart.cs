using System.Diagnostics;
using Halyard.Desktop.Playing;
using Halyard.Desktop.Screen;

namespace Halyard.Benchmarks;

/// <summary>Starts the real program a few times and listens to its log. This is time on the wall, so the quickest start counts.</summary>
internal static class ProgramStart
{
    public const string Name = "The start of the program";

    private const int Starts = 3;

    public static bool Run()
    {
        var starts = Enumerable.Range(0, Starts).Select(_ => Measure()).ToArray();
        return Budget.Holds("seconds until something is on the screen", starts.Min(start => start.Shown), 1)
            & Budget.Holds("seconds until the menu is ready to be drawn", starts.Min(start => start.Ready), 3);
    }

    private static (double Shown, double Ready) Measure()
    {
        var saves = Directory.CreateTempSubdirectory("halyard");
        string[] arguments = [typeof(SplashScreen).Assembly.Location, "--offscreen", "--dev", "--save", saves.FullName];
        var clock = Stopwatch.StartNew();
        using var program = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardError = true })!;
        double shown = Await(SplashScreen.ShownNews);
        // Until here the main thread alone sets the pace, so what it has lost to other programs can be taken off.
        if (double.IsFinite(shown)) shown -= Budget.QueuedTime(program.Id) / 1000;
        var times = (shown, Await(LivePlayer.ReadyNews));
        program.Kill();
        program.WaitForExit();
        saves.Delete(recursive: true);
        return times;

        double Await(string news)
        {
            while (program.StandardError.ReadLine() is { } line)
                if (line.Contains(news)) return clock.Elapsed.TotalSeconds;
            return double.PositiveInfinity;
        }
    }
}
