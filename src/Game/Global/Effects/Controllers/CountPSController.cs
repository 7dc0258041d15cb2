/*
 * Hands the effect's calls to one particle system and reads nothing from the parameters; Emit
 * passes EmitCount, 1 unless set, while Play and Stop switch the system itself.
 */
using Halyard.Engine.Particles;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Emits the effect several times at once.</summary>
public sealed class CountPSController : BaseVFXRendererController
{
    public required ParticleSystem ParticleSystem { get; init; }
    public int EmitCount { get; init; } = 1;

    public override void Emit(VFXParameters parameters) => ParticleSystem.Emit(EmitCount);

    public override void Play(VFXParameters parameters) => ParticleSystem.Play();

    public override void Stop() => ParticleSystem.Stop();
}
