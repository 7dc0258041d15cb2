/*
 * Switches to the mode named by the first word, turning an ArgumentException into a command error
 * with the same message.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Global.Interface.Canvases;

namespace Halyard.Game.Global.GameMode;

internal sealed class ModeCheat() : Cheat("mode", "NAME: plays another game mode; None leads to the menu")
{
    protected override string Do(CommandWords words)
    {
        try
        {
            Find<IGameModeManager>().RunGameMode(words[0]);
            // The mode is already set, so ContinueGame inside OpenSceneView leaves it alone.
            if (words[0] != GameModeType.None) Find<ICanvasManager>().OpenSceneView();
        }
        catch (ArgumentException error)
        {
            throw new CommandException(error.Message);
        }
        return "";
    }
}
