using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Dialing;

public interface IStatusEffectReceiverManager : IDialableManager
{
    void UpdateStatusEffect(StatusEffectStuff stuff);

    /// <summary>Whether the effect is gone and can be forgotten.</summary>
    bool RemoveStatusEffect(StatusEffectStuff stuff);

    bool IsIgnoreStatusEffect(int id, string effectType);
}

internal sealed partial class DialerNullWrapper : IStatusEffectReceiverManager
{
    public void UpdateStatusEffect(StatusEffectStuff stuff) { }

    /// <summary>An effect whose target lost its owner ends.</summary>
    public bool RemoveStatusEffect(StatusEffectStuff stuff) => true;

    /// <summary>Always true, since no effect starts on nobody.</summary>
    public bool IsIgnoreStatusEffect(int id, string effectType) => true;
}
