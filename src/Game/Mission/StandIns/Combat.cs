using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.StandIns;

/// <summary>Nothing explodes, and no ability keeps the hands busy.</summary>
public sealed class PeacefulTimes : Component, IExplosionManager, IAbilityManager
{
    public void InitExplosion(int initiatorID, int explosionType, Vector3 point, HitCondition optionalConditions, Collider[] ignoredColliders) { }

    public bool IsCanShot() => true;
}
