using Halyard.Engine.Particles;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>One bright particle that flies as far as the shot went.</summary>
public sealed class ShotTracerRendererController : BaseVFXRendererController
{
    public required ParticleSystem ParticleSystem { get; init; }

    public override void Emit(VFXParameters parameters)
    {
        var shot = WrongVFXParametersException.Expect<ShotTracerVFXParameters>(parameters, this);
        foreach (var emitter in ParticleSystem.Emitters) emitter.Life = shot.Length / emitter.Speed.Most;
        ParticleSystem.Emit();
    }
}
