/*
 * Flips one of the two flags that DeveloperTools.Draw reads, the same as F1 and F3 do; an unknown
 * word throws a CommandException before anything has changed.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class ShowCommand(DeveloperTools tools)
    : Command("show", "graph | colliders: shows or hides what frames cost (F1), or the solid shapes around the eye (F3)")
{
    public override string Run(CommandWords words)
    {
        switch (words[0])
        {
            case "graph": tools.ShowsGraph = !tools.ShowsGraph; break;
            case "colliders": tools.ShowsColliders = !tools.ShowsColliders; break;
            default: throw new CommandException($"\"{words[0]}\" can't be shown.");
        }
        return "";
    }
}
