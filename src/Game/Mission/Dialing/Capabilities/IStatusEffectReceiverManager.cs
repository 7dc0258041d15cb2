using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Dialing;

public interface IStatusEffectReceiverManager : IDialableManager
{
    void UpdateStatusEffect(StatusEffectStuff stuff);

    /// <summary>Removes an effect. False while that is not possible yet.</summary>
    bool RemoveStatusEffect(StatusEffectStuff stuff);

    bool IsIgnoreStatusEffect(int id, string effectType);
}

internal sealed partial class DialerNullWrapper : IStatusEffectReceiverManager
{
    public void UpdateStatusEffect(StatusEffectStuff stuff) { }

    /// <summary>Always true: an effect ends when nobody owns its target any more.</summary>
    public bool RemoveStatusEffect(StatusEffectStuff stuff) => true;

    /// <summary>Always true, since no effect starts on nobody.</summary>
    public bool IsIgnoreStatusEffect(int id, string effectType) => true;
}
