/*
 * Turns a press of the ability's input into StartFly or SetupDefaultActor on the current actor. No
 * flag of flight is kept: he flies exactly when the current actor is the injected flying one, so
 * landing stays allowed whatever the start condition says.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Moves;

namespace Halyard.Game.Mission.Ability.Flight;

/// <summary>Starts and ends the hero's flight. The flight itself is a control mode.</summary>
public class FlyAbilityController : BaseAbility
{
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;

    private bool isPressed;

    private bool IsFlying => Actor == flyPlayerActor;

    public override void Deactivate()
    {
        if (IsFlying) Land();
        base.Deactivate();
    }

    public override bool IsCanUseAbility() => IsFlying || Actor is IAvailableToFlyActor start && start.IsCanStartFly();

    public override void SetInput(float value)
    {
        bool wasPressed = isPressed;
        isPressed = value >= 1;
        // Only the rise to 1 counts: 0, 1, 1, 0 switches once.
        if (!isPressed || wasPressed || !IsCanUseAbility()) return;
        if (IsFlying) Land();
        else (Actor as IAvailableToFlyActor)?.StartFly();
    }

    private void Land() => (Actor as IAvailableToDefaultActor)?.SetupDefaultActor();
}
