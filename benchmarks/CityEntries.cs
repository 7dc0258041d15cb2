using Halyard.Desktop.Windows;
using Halyard.Game.Global.GameMode;

namespace Halyard.Benchmarks;

/// <summary>Goes from the menu into the city and back five times, with a picture of each arrival. The driver's memory counts as ours.</summary>
internal static class CityEntries
{
    public const string Name = "Memory of five entries into the city";

    private const int Entries = 5;

    public static bool Run(GameWindow window)
    {
        using var game = new LiveGame(window);
        game.Draw();
        double[] memory = new double[Entries];
        for (int i = 0; i < Entries; i++)
        {
            if (i > 0) game.Enter(GameModeType.None);
            game.Enter(GameModeType.GlobalGame);
            game.Draw();
            memory[i] = Environment.WorkingSet / Budget.Megabyte;
            Console.WriteLine($"  entry {i + 1}: {memory[i]:0} MB, of which {GC.GetTotalMemory(false) / Budget.Megabyte:0} are managed");
        }
        return Budget.Holds("megabytes on arrival", memory[0], 1300) & Budget.Holds("the fifth entry against the first", memory[^1] / memory[0], 1.1)
            & Budget.Holds("errors", game.World.Log.Errors, 0);
    }
}
