/*
 * Counts no people and no guards, as the null object owns nobody.
 */
using Halyard.Game.Global.GameConditions;

namespace Halyard.Game.Mission.Dialing;

internal sealed partial class DialerNullWrapper : INPCHolder
{
    public int GetNpcCount() => 0;

    public int GetGuardNpcCount() => 0;
}
