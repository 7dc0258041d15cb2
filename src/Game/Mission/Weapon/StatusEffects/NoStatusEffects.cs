/*
 * Accepts a request to remove a target's effects and changes nothing.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

public sealed class NoStatusEffects : Component, IStandIn, IStatusEffectManager
{
    public void RemoveTargetStatusEffects(int targetId) { }
}
