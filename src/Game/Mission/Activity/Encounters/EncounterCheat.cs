/*
 * Looks up the encounter named by the command's first word, starts it, and answers with where the
 * mark "beacon" then stands.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Content;
using Halyard.Game.Mission.Markers;

namespace Halyard.Game.Mission.Activity.Encounters;

internal sealed class EncounterCheat() : Cheat("encounter", "NAME: a row of encounters.csv, such as SuppliesEncounter, happens now")
{
    protected override string Do(CommandWords words)
    {
        string name = words[0];
        // An unknown name throws while the argument is evaluated, so Start isn't reached.
        Find<RandomEncountersManager>().Start(Find<IDatabaseManager>().FindInfo<BaseRandomEncounterInfo>(name)
            ?? throw new CommandException($"There is no encounter \"{name}\"."));
        // Without that mark the answer is empty; an X of 12.6 reads 13.
        return Find<MarkManager>().Find("beacon") is { } beacon ? FormattableString.Invariant($"Its beacon stands at {beacon.X:0} {beacon.Z:0}.") : "";
    }
}
