using Halyard.Engine.Particles;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Scales speeds and sizes to the radius of the explosion.</summary>
public sealed class SizedExplosionRendererController : BaseVFXRendererController
{
    public required ParticleSystem ParticleSystem { get; init; }

    /// <summary>Radius in metres for which the effect was authored.</summary>
    public float RadiusForDefaultParams { get; init; } = 1;

    public override void Emit(VFXParameters parameters)
    {
        Fit(parameters);
        ParticleSystem.Emit();
    }

    public override void Play(VFXParameters parameters)
    {
        Fit(parameters);
        ParticleSystem.Play();
    }

    private void Fit(VFXParameters parameters)
    {
        float radius = WrongVFXParametersException.Expect<SizedExplosionParameters>(parameters, this).Radius;
        ParticleSystem.Scale = radius > 0 ? radius / RadiusForDefaultParams : 1;
    }
}
