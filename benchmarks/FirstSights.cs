using Halyard.Desktop.Windows;
using Halyard.Engine.Input;
using Halyard.Game.Global.GameMode;

namespace Halyard.Benchmarks;

/// <summary>
/// What a player does for the first time in a fresh program must not be felt. Whatever has yet to be compiled counts, so this is meant for a
/// published build.
/// </summary>
internal static class FirstSights
{
    public const string Name = "The first shot, blast, map, car and talk";

    private const double LongestFrame = 16;

    public static bool Run(GameWindow window)
    {
        using var game = new LiveGame(window);
        game.Enter(GameModeType.GlobalGame);
        game.Command("freeze health on", "give Weapon/Rifle/AssaultRifle", "give Ammo/AssaultRifleAmmo 90", "give Weapon/Throw/Grenade 3", "spawn Vehicle/Car/SedanA 8");
        game.Settle();
        bool holds = true;
        Try("first shot", frame => game.Hold(Button.MouseLeft, 1, frame));
        Try("first blast", frame =>
        {
            game.Hold(Button.G, 0.2, frame);
            game.Wait(4, frame);
        });
        Try("first map", frame =>
        {
            game.Hold(Button.M, 0.1, frame);
            game.Wait(0.5, frame);
            game.Hold(Button.M, 0.1, frame);
        });
        Try("first car", frame =>
        {
            game.Act("go vehicle 20", frame);
            game.Hold(Button.E, 0.1, frame);
            game.Wait(4, frame);
            game.Hold(Button.W, 2, frame);
        });
        // A player walks up to the flag of the quest.
        game.Hold(Button.E, 0.1, () => game.Time());
        game.Wait(4, () => game.Time());
        game.Command("teleport 632 -612");
        game.Settle();
        Try("first talk", frame =>
        {
            game.Command("quest start Shoot/1");
            game.Wait(3, frame);
        });
        return holds & Budget.Holds("errors", game.World.Log.Errors, 0);

        void Try(string what, Action<Action> play)
        {
            PlayedFrame longest = default;
            play(() =>
            {
                if (game.Time() is var frame && frame.Work > longest.Work) longest = frame;
            });
            Console.WriteLine($"  {longest}");
            holds &= Budget.Holds($"milliseconds of the longest frame of the {what}", longest.Work, LongestFrame);
        }
    }
}
