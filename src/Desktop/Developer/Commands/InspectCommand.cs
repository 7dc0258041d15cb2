/*
 * Without words it picks as F2 does and answers nothing; with a name it answers with the object
 * found, or throws a CommandException, which the console shows as text.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class InspectCommand(Inspector inspector)
    : Command("inspect", "NAME: shows the values of an object; F2 takes the one in the middle of the view")
{
    public override string Run(CommandWords words)
    {
        if (words.Count == 0)
        {
            inspector.Pick();
            return "";
        }
        return inspector.Choose(words.Text) is { } found ? found.Name : throw new CommandException($"There is no object \"{words.Text}\".");
    }
}
