/*
 * Offers a small set of abilities on two keys: a kick that only plays its animation and costs
 * stamina, and a switch for flight. PostResolved binds both keys once the injected managers are
 * there. OnFrame keeps the flight button in step with the gear and the current control mode, while
 * Fly and Kick check their conditions at the moment of the press.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability;

/// <summary>The hero's only abilities are a kick that meets nobody, and flight for whoever wears the gear.</summary>
public sealed class OnlyAKick : Component, IStandIn, IAbilityManager, IPostResolved
{
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    /// <summary>
    /// The icon last sent to the button; null while it is hidden, so a start without gear sends
    /// nothing.
    /// </summary>
    private string? shownGear;

    /// <summary>The icon of what he can fly with.</summary>
    private string? Gear => statsManager.GetStatValue(StatTypes.AbilityJetpack) > 0 ? "flame" : statsManager.GetStatValue(StatTypes.Fly) > 0 ? "plane" : null;

    public void PostResolved()
    {
        var inputs = new ActorInputs(inputManager);
        inputs.OnPress(InputType.Ability1, Kick);
        inputs.OnPress(InputType.Ability2, Fly);
    }

    public bool IsCanShot() => true;

    public void SetCurrentAbilityWeapon(AbilityInfo abilityInfo) { }

    public void SetAbilityWeaponInput(float value) { }

    protected override void OnFrame()
    {
        // The button shows only in a mode that flies or can start to. With both stats above 0 the
        // jetpack's "flame" wins, as it is checked first.
        string? gear = currentActorProcessor.GetCurrentActor() is IFlyPlayerActor or IAvailableToFlyActor ? Gear : null;
        // Spares the interface a call in each frame in which nothing has changed.
        if (gear == shownGear) return;
        shownGear = gear;
        commonGameUIController.ToggleAbilityButtons(InputType.Ability2, gear != null);
        if (gear != null) commonGameUIController.ChangeAbilityButtonSprite(InputType.Ability2, gear);
    }

    private void Fly()
    {
        var actor = currentActorProcessor.GetCurrentActor();
        // Ending a flight doesn't ask for the gear, so he can come down even after losing it.
        if (actor is IFlyPlayerActor) currentActorProcessor.ResetActorToDefault();
        else if (Gear != null && actor is IAvailableToFlyActor start && start.IsCanStartFly()) start.StartFly();
    }

    private void Kick()
    {
        var body = playerManager.GetCurrentPlayerPresenter().GetAnimator();
        // He has to be on foot, on the ground and not in the middle of an attack.
        if (currentActorProcessor.GetCurrentActor() is not IDefaultPlayerActor { IsAttacking: false } actor || !actor.IsOnGround()) return;
        // A kick that is still playing is neither started again nor paid for twice.
        if (body.State().TagHash == PlayerAnimationsContainer.KickAnimationStateHash) return;
        // Stamina comes last, so that a kick refused for another reason costs nothing.
        if (!playerManager.IsEnoughStaminaForAction(StaminaActionType.Kick, 1)) return;
        playerManager.ConfirmStaminaAction(StaminaActionType.Kick, 1);
        body.Pull(PlayerAnimationsContainer.KickAnimationStateHash);
    }
}
