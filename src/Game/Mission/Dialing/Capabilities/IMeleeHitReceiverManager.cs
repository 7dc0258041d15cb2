/*
 * Takes melee hits by a method apart from other hits, though with the same HitParams; the null
 * object drops them.
 */
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Dialing;

public interface IMeleeHitReceiverManager : IDialableManager
{
    void HitMelee(HitParams hitParams);
}

internal sealed partial class DialerNullWrapper : IMeleeHitReceiverManager
{
    public void HitMelee(HitParams hitParams) { }
}
