using System.Diagnostics;
using Halyard.Desktop.Windows;
using Halyard.Game.Global.GameMode;

namespace Halyard.Benchmarks;

/// <summary>Goes from the menu into the city as a player does who chooses it at once, back, and in once more, and watches whether the loading screen moves.</summary>
internal static class CityArrival
{
    public const string Name = "The arrival in the city";

    /// <summary>Frames drawn after the arrival, so that all that is seen first is there.</summary>
    private const int FirstPictures = 10;

    public static bool Run(GameWindow window)
    {
        using var game = new LiveGame(window);
        game.Draw();
        game.TimeLive();
        return Pass(game, GameModeType.GlobalGame) & Pass(game, GameModeType.None) & Pass(game, GameModeType.GlobalGame);
    }

    private static bool Pass(LiveGame game, string mode)
    {
        double work = 0, processor = Budget.ProcessorTime;
        var pictures = new LoadingPictures();
        game.World.Interlude.Show = () =>
        {
            game.PrepareMeanwhile();
            pictures.Add(drawing: 0);
        };
        game.Start(mode);
        var clock = Stopwatch.StartNew();
        do
        {
            pictures.Skip();
            work += game.TimeLive().Work;
            pictures.Add(drawing: 0);
        }
        while (game.World.Picture.IsCovered);
        Console.WriteLine($"  {(mode == GameModeType.None ? "back" : "in")}: {clock.Elapsed.TotalSeconds:0.0} s on the wall; "
            + $"the main thread took {work / 1000:0.0} s of processor time, "
            + $"all together {(Budget.ProcessorTime - processor) / 1000:0.0} s");
        Console.WriteLine($"  {pictures.Halts} standstills of more than {LoadingPictures.Noticed} ms; {pictures.Collecting:0} ms of the longest are garbage collections");
        for (int i = 0; i < FirstPictures; i++) game.Draw();
        return Budget.Holds("milliseconds for which the loading screen stands still", pictures.LongestStanding, 150)
            & Budget.Holds("megabytes at the peak", Budget.PeakMegabytes, 1300);
    }
}
