/*
 * Sizes the emitters' box to the dimensions in the parameters before the particle system emits or
 * plays. Both ways run through Fit first, so an instance that is used again takes the size of its
 * current use.
 */
using System.Numerics;
using Halyard.Engine.Particles;
using Halyard.Game.Global.Effects.Kinds;

namespace Halyard.Game.Global.Effects.Controllers;

public sealed class SizedBoxEffectRendererController : BaseVFXRendererController
{
    public required ParticleSystem BoxParticleSystem { get; init; }

    /// <summary>Size of the effect's box for an object of one metre.</summary>
    public Vector3 NormalizedBoxScale { get; init; } = Vector3.One;

    public override void Emit(VFXParameters parameters)
    {
        Fit(parameters);
        BoxParticleSystem.Emit();
    }

    public override void Play(VFXParameters parameters)
    {
        Fit(parameters);
        BoxParticleSystem.Play();
    }

    private void Fit(VFXParameters parameters)
    {
        var box = WrongVFXParametersException.Expect<SizedBoxEffectParameters>(parameters, this);
        // Multiplied axis by axis: a scale of (1, 2, 1) and dimensions of (3, 1, 2) give a box of
        // (3, 2, 2).
        foreach (var emitter in BoxParticleSystem.Emitters) emitter.Shape = new(ShapeKind.Box, Size: NormalizedBoxScale * box.Dimensions);
    }
}
