/*
 * Carries a tyre's velocity and the place of its smoke; TireParentedEffectController derives the
 * particles' lifetime from the speed.
 */
using System.Numerics;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>Parameters of the smoke of a sliding tyre.</summary>
public sealed class TireParentedVFXParameters : ParentedVFXParameters
{
    public Vector3 ParentVelocity { get; private set; }
    public Vector3 EmitPosition { get; private set; }

    /// <summary>
    /// Leaves name and parent alone, so it can be called every step.
    /// </summary>
    public void Set(Vector3 parentVelocity, Vector3 emitPosition) => (ParentVelocity, EmitPosition) = (parentVelocity, emitPosition);
}
