using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Effects;

/// <summary>Sits on each copy of an effect and drives what is seen of it.</summary>
public abstract class BaseVFXRendererController : Component
{
    public virtual void Emit(VFXParameters parameters) { }

    public virtual void Play(VFXParameters parameters) { }

    public virtual void Play(VFXParameters parameters, float timeShift) { }

    public virtual void LateUpdateProcess() { }

    public virtual void FixedUpdateProcess() { }

    public virtual void Stop() { }
}
