using System.Runtime.CompilerServices;

namespace Halyard.Game.Tests.Global;

/// <summary>A process that does nothing but save, for a test that kills it: this program itself, started with a variable.</summary>
internal static class Saver
{
    public const string FolderVariable = "HALYARD_SAVE_UNTIL_KILLED";

    /// <summary>So many values change together each time.</summary>
    public const int Purses = 20;

    [ModuleInitializer]
    internal static void SaveUntilKilled()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { Length: > 0 } folder) return;
        using var game = new SavedGame(folder);
        var ballast = Enumerable.Range(0, 300).ToDictionary(i => $"Item/{i}", i => i);
        for (int step = game.Preferences.LoadValue("Purse0", 0) + 1; ; step++)
        {
            for (int i = 0; i < Purses; i++) game.Preferences.SaveValue($"Purse{i}", step);
            ballast["Item/0"] = step;
            game.Preferences.SaveValue("Ballast", ballast);
            game.Preferences.FinishSaving();
            Console.WriteLine(step);
        }
    }
}
