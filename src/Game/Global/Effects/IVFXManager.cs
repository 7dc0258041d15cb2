using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Effects;

/// <summary>Plays effects by name. An unknown name, or an effect without a free instance, shows nothing and is logged once.</summary>
public interface IVFXManager : IBean
{
    /// <summary>Plays an effect once.</summary>
    void EmitEffect(VFXParameters parameters);

    /// <summary>Plays an effect until it is stopped or its time is over.</summary>
    void PlayEffect(VFXParameters parameters);

    /// <summary>Plays an effect as if it had started some seconds ago.</summary>
    void PlayEffect(VFXParameters parameters, float timeShift);

    void StopEffect(VFXParameters parameters);

    /// <summary>Takes away what lasts only a moment, as shots, hits and explosions do. In a pause it would hang in the air.</summary>
    void EndBursts();

    /// <summary>Hides or shows blood from now on.</summary>
    void HideBlood(bool value);
}
