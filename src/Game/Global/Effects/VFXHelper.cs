/*
 * Starts and stops a fixed set of particle systems on a model directly, without the effect
 * manager, its names or its pooled copies.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Particles;

namespace Halyard.Game.Global.Effects;

/// <summary>Plays effects that belong to a model permanently.</summary>
public sealed class VFXHelper : Component
{
    public required ParticleSystem[] ParticleSystems { get; init; }

    public void PlayEffects()
    {
        foreach (var system in ParticleSystems) system.Play();
    }

    public void StopEffects()
    {
        foreach (var system in ParticleSystems) system.Stop();
    }
}
