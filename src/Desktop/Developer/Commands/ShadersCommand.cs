/*
 * Calls Reload on each layer of the session in turn, without restarting the session.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class ShadersCommand(Session session) : Command("shaders", "reads all shaders again while the game goes on")
{
    public override string Run(CommandWords words)
    {
        foreach (var layer in session.Layers) layer.Reload();
        return "";
    }
}
