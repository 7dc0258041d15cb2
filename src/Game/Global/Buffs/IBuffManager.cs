using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Buffs;

/// <summary>Things that make the hero better for a while. Their time stands still in the menu.</summary>
public interface IBuffManager : IBean
{
    /// <summary>Gives a buff for some seconds, or renews it. A name without a record does nothing.</summary>
    void AddBuff(string buffType, float duration, BuffDurationType durationType);

    /// <summary>Seconds; 0 for a buff that the hero does not have.</summary>
    float GetBuffTimeLeft(string buffName);

    /// <summary>Lets all buffs run out at once.</summary>
    void RemoveAllActiveBuffs();
}
