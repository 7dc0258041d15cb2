/*
 * Passes a blast to the owner of one object, its damage and its push in the same call. An id
 * without an owner leads to the empty body, so nothing is harmed or moved.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Dialing;

public interface IExplodableManager : IDialableManager
{
    void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions);
}

internal sealed partial class DialerNullWrapper : IExplodableManager
{
    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions) { }
}
