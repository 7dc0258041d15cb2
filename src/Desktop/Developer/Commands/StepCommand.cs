/*
 * Passes the count, or 1 without one, to StepOnce, which also halts the game.
 */
using Halyard.Engine.Development;

namespace Halyard.Desktop.Developer.Commands;

internal sealed class StepCommand(DeveloperTools tools) : Command("step", "[COUNT]: holds the game and moves it on by so many physics steps (F6)")
{
    public override string Run(CommandWords words)
    {
        tools.StepOnce((int)words.Number(0, otherwise: 1));
        return "";
    }
}
