/*
 * Flips the same flag as F5, then reads it again, so the answer tells the new state.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class HaltCommand(DeveloperTools tools) : Command("halt", "holds the game where it is, or lets it go (F5)")
{
    public override string Run(CommandWords words)
    {
        tools.IsHalted = !tools.IsHalted;
        return tools.IsHalted ? "The game stands still." : "The game goes on.";
    }
}
