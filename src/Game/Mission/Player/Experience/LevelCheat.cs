/*
 * Lifts the hero to a level by adding the missing experience through ExpManager, so skill points
 * and events follow as in play.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Mission.Player.Experience;

internal sealed class LevelCheat() : Cheat("level", "N: gives the hero the experience that he lacks for that level")
{
    protected override string Do(CommandWords words)
    {
        var experience = Find<ExpManager>();
        int level = (int)words.Number(0);
        if (level < experience.GetCurrentLevel()) throw new CommandException("Nothing that was learnt is forgotten.");
        // For the current level the lack is 0, and nothing is gained.
        experience.AddExperience(experience.LackFor(level) ?? throw new CommandException($"There is no level {level}."));
        return "";
    }
}
