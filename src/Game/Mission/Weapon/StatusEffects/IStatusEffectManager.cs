using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

public interface IStatusEffectManager : IBean
{
    /// <summary>Ends what a target suffers from.</summary>
    void RemoveTargetStatusEffects(int targetId);
}
