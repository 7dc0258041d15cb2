using Halyard.Desktop.Windows;
using Halyard.Game.Global.GameMode;

namespace Halyard.Benchmarks.Rendering;

/// <summary>The hero looks all round where a search through the whole city has found the most draw calls, and from bridges and high roofs.</summary>
internal static class CityViews
{
    public const string Name = "The widest views of the city on High";

    private const int Directions = 8;

    private static readonly (string Name, float X, float Z)[] Places =
    [
        ("the western heights", -660, -330), ("roofs before the towers", 110, 440), ("the Promenade", -880, -660), ("Long Sands", -440, -770),
        ("a roof at the harbour mouth", 0, -770), ("Long Bridge", 165, -772), ("Chain Bridge", 160, -412), ("Fish Dock", -30, -556),
        ("below Crown Hill", 0, 660), ("the northern cliffs", 0, 990), ("the north east", 660, 770), ("the Spill", -770, 330),
        ("a tower's roof", 110, 0), ("the Ramparts", 130, -194),
    ];

    /// <summary>Every frame is prepared for the picture, which tells its draw calls, but none is handed to the driver.</summary>
    public static bool Count(GameWindow window)
    {
        using var game = new LiveGame(window);
        game.Enter(GameModeType.GlobalGame);
        game.Choose(LiveGame.High);
        bool holds = true;
        foreach (var (name, x, z) in Places)
        {
            game.Command($"teleport {x} {z}");
            game.World.Picture.Hour = 10;
            game.Settle();
            int most = 0;
            for (int i = 0; i < Directions; i++)
            {
                game.Command($"teleport {x} {z} {i * 360 / Directions}");
                for (int frame = 0; frame < LiveGame.FramesOfReflections; frame++)
                {
                    game.Play();
                    most = Math.Max(most, game.World.Times.Current.DrawCalls);
                }
            }
            holds &= Budget.Holds($"draw calls at {name}", most, 1500);
        }
        return holds;
    }
}
