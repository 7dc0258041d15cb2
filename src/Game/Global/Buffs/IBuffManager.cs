using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Buffs;

/// <summary>The hero's timed buffs. Their time is paused in the menu.</summary>
public interface IBuffManager : IBean
{
    /// <summary>Applies a buff for some seconds, or renews it. A name without a record does nothing.</summary>
    void AddBuff(string buffType, float duration, BuffDurationType durationType);

    /// <summary>Remaining time in seconds; 0 for a buff that the hero does not have.</summary>
    float GetBuffTimeLeft(string buffName);

    /// <summary>Ends all buffs at once.</summary>
    void RemoveAllActiveBuffs();
}
