/*
 * Answers calls to IExplosionManager with an empty method, so a requested blast has no effect and
 * the caller simply carries on.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Mission.Weapon;

public sealed class NoExplosions : Component, IStandIn, IExplosionManager
{
    public void InitExplosion(int initiatorID, int explosionType, Vector3 point, HitCondition optionalConditions, Collider[] ignoredColliders) { }
}
