/*
 * Restarts the session just as Ctrl+R does, and leaves no answer in the console.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class ReloadCommand(Session session) : Command("reload", "reads all content again and begins anew (Ctrl+R)")
{
    public override string Run(CommandWords words)
    {
        session.Restart();
        return "";
    }
}
