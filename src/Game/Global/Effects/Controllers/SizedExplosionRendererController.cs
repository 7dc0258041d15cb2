using Halyard.Engine.Particles;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Everything flies as far and grows as large as the explosion asks for.</summary>
public sealed class SizedExplosionRendererController : BaseVFXRendererController
{
    public required ParticleSystem ParticleSystem { get; init; }

    /// <summary>Metres of the explosion for which the effect was made.</summary>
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
