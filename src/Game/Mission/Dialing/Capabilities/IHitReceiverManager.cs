using System.Numerics;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Dialing;

public interface IHitReceiverManager : IDialableManager
{
    void Hit(HitParams hitParams);

    /// <summary>Whether the shooter gets to see his hit mark; asked right after a hit.</summary>
    bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir);
}

internal sealed partial class DialerNullWrapper : IHitReceiverManager
{
    public void Hit(HitParams hitParams) { }

    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => false;
}
