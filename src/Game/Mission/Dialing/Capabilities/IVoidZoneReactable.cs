/*
 * Passes the damage of a void zone to the owner of the target, along with the id of whoever owns
 * the zone; the null object takes none.
 */
using System.Numerics;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Dialing;

public interface IVoidZoneReactable : IDialableManager
{
    void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint);
}

internal sealed partial class DialerNullWrapper : IVoidZoneReactable
{
    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) { }
}
