using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Effects;

/// <summary>Shows effects by name. A name that no effect has, or an effect without a free copy, shows nothing and is told in the log, once.</summary>
public interface IVFXManager : IBean
{
    /// <summary>Shows it once.</summary>
    void EmitEffect(VFXParameters parameters);

    /// <summary>Lets it go on until it is stopped or has had its time.</summary>
    void PlayEffect(VFXParameters parameters);

    /// <summary>The same, as if it had begun some seconds ago.</summary>
    void PlayEffect(VFXParameters parameters, float timeShift);

    void StopEffect(VFXParameters parameters);

    /// <summary>No blood is shown from now on, or again.</summary>
    void HideBlood(bool value);
}
