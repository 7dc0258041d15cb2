/*
 * Reads the command list only when run, so commands added later are listed too.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class HelpCommand(CommandList commands) : Command("help", "lists all commands")
{
    public override string Run(CommandWords words) => string.Join('\n', commands.All.Select(command => $"{command.Name} {command.Usage}"));
}
