/*
 * Lets a tester set the condition that LocalServices reports and answers by.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;

namespace Halyard.Game.Global.Services;

internal sealed class ServicesCheat() : Cheat("services", "fine | slow | failing | offline: how adverts, store and rating answer from now on")
{
    protected override string Do(CommandWords words)
    {
        // TryParse also accepts bare numbers such as "7", so IsDefined is needed to turn those
        // away.
        if (!Enum.TryParse(words[0], ignoreCase: true, out ServiceCondition condition) || !Enum.IsDefined(condition))
            throw new CommandException($"A service can't be \"{words[0]}\".");
        World.Companion<LocalServices>().Condition = condition;
        return "";
    }
}
