using Halyard.Game.Bindora;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

public interface IAbilityManager : IBean
{
    /// <summary>No ability in use needs the hands.</summary>
    bool IsCanShot();

    /// <summary>Prepares the ability that a gadget fires.</summary>
    void SetCurrentAbilityWeapon(AbilityInfo abilityInfo);

    /// <summary>The gadget's trigger: 1 pulled, 0 let go.</summary>
    void SetAbilityWeaponInput(float value);
}
