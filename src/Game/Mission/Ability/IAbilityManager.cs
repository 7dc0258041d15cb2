using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

public interface IAbilityManager : IBean
{
    /// <summary>The input channel of the slot with a kick; none while he has no kick, or in a form that keeps it for itself.</summary>
    InputType KickInput { get; }

    /// <summary>Whether no active ability needs the hands.</summary>
    bool IsCanShot();

    /// <summary>Whether he draws back for a strike of an ability, so that his blows have to wait.</summary>
    bool IsStriking { get; }

    /// <summary>Prepares the ability that a gadget fires. False if it was ready already.</summary>
    bool SetCurrentAbilityWeapon(AbilityInfo abilityInfo);

    /// <summary>Sets the trigger of the gadget: 1 pulled, 0 let go.</summary>
    void SetAbilityWeaponInput(float value);
}
