/*
 * Switches the freezing of one of four values on or off by handing the flag to the manager that
 * owns it. The command keeps no state itself.
 */
using Halyard.Engine.Development;
using Halyard.Game.Common.Cheats;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Player;

internal sealed class FreezeCheat() : Cheat("freeze", "health | stamina | ammo | stars on | off: it doesn't change any more")
{
    protected override string Do(CommandWords words)
    {
        // The second word is read before the first is checked, so one reading serves all the
        // cases.
        bool isFrozen = IsOn(words, 1);
        switch (words[0])
        {
            case "health": Find<IPlayerManager>().FreezeHp(isFrozen); break;
            case "stamina": Find<IPlayerManager>().FreezeStamina(isFrozen); break;
            case "ammo": Find<IPlayerWeaponManager>().SetAllInfinityAmmo(isFrozen); break;
            case "stars": Find<IPoliceManager>().ToggleFreezeCriminalPoints(isFrozen, resetCriminal: false); break;
            default: throw new CommandException($"\"{words[0]}\" can't be frozen.");
        }
        return "";
    }
}
