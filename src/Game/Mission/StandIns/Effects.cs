/*
 * Declares how a target's status effects are ended, with an implementation that does nothing
 * because it keeps no effects.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.StandIns;

public interface IStatusEffectManager : IBean
{
    /// <summary>Ends what a target suffers from.</summary>
    void RemoveTargetStatusEffects(int targetId);
}

public sealed class NoStatusEffects : Component, IStatusEffectManager
{
    public void RemoveTargetStatusEffects(int targetId) { }
}
