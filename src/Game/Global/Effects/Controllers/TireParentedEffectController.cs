using Halyard.Engine.Maths;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Emits tyre smoke, which lasts longer the faster the tyre slides.</summary>
public sealed class TireParentedEffectController : SimplePSController
{
    /// <summary>Lifetime in seconds by speed in metres a second.</summary>
    public Curve LifetimeByVelocity { get; init; } = Curve.Lines((0, 0.4f), (20, 2));

    public override void Emit(VFXParameters parameters)
    {
        if (parameters is not TireParentedVFXParameters tire)
        {
            base.Emit(parameters);
            return;
        }
        float life = LifetimeByVelocity[tire.ParentVelocity.Length()];
        foreach (var emitter in ParticleSystem.Emitters) emitter.Add(tire.EmitPosition, tire.ParentVelocity, life);
    }
}
