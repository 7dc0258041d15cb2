using Halyard.Engine.Particles;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Draws a shot's tracer as a bright particle that flies along its path. It is that of the first emitter; others may follow it.</summary>
public sealed class ShotTracerRendererController : BaseVFXRendererController
{
    public required ParticleSystem ParticleSystem { get; init; }

    public override void Emit(VFXParameters parameters)
    {
        var shot = WrongVFXParametersException.Expect<ShotTracerVFXParameters>(parameters, this);
        if (ParticleSystem.Emitters is [var bullet, ..]) bullet.Life = shot.Length / bullet.Speed.Most;
        ParticleSystem.Emit();
    }
}
