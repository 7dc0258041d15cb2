using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Actor;

/// <summary>Shows the effects of hits in a control mode. Health and armour have been updated by then.</summary>
public interface IPlayerHittable
{
    void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir);

    void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode);

    void PlayerDie();

    void PlayerResurrect();
}
