/*
 * Switches the freezing of health, stamina or police stars on or off, passing the flag to the
 * player manager or the police manager.
 */
using Halyard.Engine;
using Halyard.Engine.Development;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Common.Cheat;

internal sealed class FreezeCheat(World world) : Cheat(world, "freeze", "health | stamina | stars on | off: it doesn't change any more")
{
    protected override string Do(CommandWords words)
    {
        // Read before the subject, so "freeze foo maybe" complains about "maybe" and not about
        // "foo".
        bool isFrozen = IsOn(words, 1);
        switch (words[0])
        {
            case "health": Find<IPlayerManager>().FreezeHp(isFrozen); break;
            case "stamina": Find<IPlayerManager>().FreezeStamina(isFrozen); break;
            case "stars": Find<IPoliceManager>().ToggleFreezeCriminalPoints(isFrozen, resetCriminal: false); break;
            // An unknown subject ends here before any service is looked up.
            default: throw new CommandException($"\"{words[0]}\" can't be frozen.");
        }
        return "";
    }
}
