/*
 * Has the hero arrested through the player manager; where there is none, Find ends the command
 * with a CommandException.
 */
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Common.Cheat;

internal sealed class ArrestCheat(World world) : Cheat(world, "arrest", ": the police have the hero")
{
    protected override string Do(CommandWords words)
    {
        Find<IPlayerManager>().Arrest();
        return "";
    }
}
