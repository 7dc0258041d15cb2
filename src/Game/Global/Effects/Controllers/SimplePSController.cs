/*
 * Hands each call straight to one particle system and reads nothing from the parameters, so
 * derived controllers can call these methods as a plain fallback.
 */
using Halyard.Engine.Particles;

namespace Halyard.Game.Global.Effects.Controllers;

/// <summary>Plays a particle effect as authored.</summary>
public class SimplePSController : BaseVFXRendererController
{
    public required ParticleSystem ParticleSystem { get; init; }

    public override void Emit(VFXParameters parameters) => ParticleSystem.Emit();

    public override void Play(VFXParameters parameters) => ParticleSystem.Play();

    public override void Play(VFXParameters parameters, float timeShift)
    {
        // A shift of 0 or less is an ordinary start; a positive one goes to Simulate instead of
        // Play.
        if (timeShift > 0) ParticleSystem.Simulate(timeShift);
        else ParticleSystem.Play();
    }

    public override void Stop() => ParticleSystem.Stop();
}
