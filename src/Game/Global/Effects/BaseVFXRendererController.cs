/*
 * Gives each step of an effect an empty default, so that a controller overrides only those it
 * needs. BaseVFX starts it with Emit or Play and calls the update methods while it is alive.
 */
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>Controls the particles and lines of an effect's instance.</summary>
public abstract class BaseVFXRendererController : Component
{
    public virtual void Emit(VFXParameters parameters) { }

    public virtual void Play(VFXParameters parameters) { }

    public virtual void Play(VFXParameters parameters, float timeShift) { }

    public virtual void LateUpdateProcess() { }

    public virtual void FixedUpdateProcess() { }

    public virtual void Stop() { }
}
