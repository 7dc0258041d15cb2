/*
 * Has the player manager arrest the hero on a cheat word, ignoring any words after it.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Mission.Player;

internal sealed class ArrestCheat() : Cheat("arrest", ": the police have the hero")
{
    protected override string Do(CommandWords words)
    {
        Find<IPlayerManager>().Arrest();
        return "";
    }
}
