using System.Diagnostics;
using Halyard.Desktop.Windows;
using Halyard.Game.Global.GameMode;

namespace Halyard.Benchmarks;

/// <summary>Goes from the menu into the city as a player does who chooses it at once, and watches whether the loading screen moves.</summary>
internal static class CityArrival
{
    public const string Name = "The arrival in the city";

    /// <summary>Frames drawn after the arrival, so that all that is seen first is there.</summary>
    private const int FirstPictures = 10;

    /// <summary>Milliseconds from which on one sees that the loading screen stands.</summary>
    private const double Noticed = 50;

    public static bool Run(GameWindow window)
    {
        using var game = new LiveGame(window);
        game.Draw();
        game.TimeLive();
        int halts = 0;
        double longest = 0, collecting = 0, work = 0, pictureAt = LiveGame.OwnTime(), processor = Budget.ProcessorTime;
        var collected = GC.GetTotalPauseDuration();
        game.World.Interlude.Show = () =>
        {
            game.PrepareMeanwhile();
            NotePicture();
        };
        game.Start(GameModeType.GlobalGame);
        var clock = Stopwatch.StartNew();
        do
        {
            (pictureAt, collected) = (LiveGame.OwnTime(), GC.GetTotalPauseDuration());
            work += game.TimeLive().Work;
            NotePicture();
        }
        while (game.World.Picture.IsCovered);
        Console.WriteLine($"  {clock.Elapsed.TotalSeconds:0.0} s on the wall; the main thread took {work / 1000:0.0} s of processor time, "
            + $"all together {(Budget.ProcessorTime - processor) / 1000:0.0} s");
        Console.WriteLine($"  {halts} standstills of more than {Noticed} ms; {collecting:0} ms of the longest are garbage collections");
        for (int i = 0; i < FirstPictures; i++) game.Draw();
        return Budget.Holds("milliseconds for which the loading screen stands still", longest, 150)
            & Budget.Holds("megabytes at the peak", Budget.PeakMegabytes, 1300);

        void NotePicture()
        {
            var (now, paused) = (LiveGame.OwnTime(), GC.GetTotalPauseDuration());
            if (now - pictureAt > Noticed) halts++;
            if (now - pictureAt > longest) (longest, collecting) = (now - pictureAt, (paused - collected).TotalMilliseconds);
            (pictureAt, collected) = (now, paused);
        }
    }
}
