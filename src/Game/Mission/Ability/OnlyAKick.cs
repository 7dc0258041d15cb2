using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Actor;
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

    public void PostResolved()
    {
        var inputs = new ActorInputs(inputManager);
        inputs.OnPress(InputType.Ability1, Kick);
        inputs.OnPress(InputType.Ability2, Fly);
    }

    public bool IsCanShot() => true;

    public void SetCurrentAbilityWeapon(AbilityInfo abilityInfo) { }

    public void SetAbilityWeaponInput(float value) { }

    private void Fly()
    {
        var actor = currentActorProcessor.GetCurrentActor();
        bool hasGear = statsManager.GetStatValue(StatTypes.AbilityJetpack) > 0 || statsManager.GetStatValue(StatTypes.Fly) > 0;
        if (actor is IFlyPlayerActor) currentActorProcessor.ResetActorToDefault();
        else if (hasGear && actor is IAvailableToFlyActor start && start.IsCanStartFly()) start.StartFly();
    }

    private void Kick()
    {
        var body = playerManager.GetCurrentPlayerPresenter().GetAnimator();
        if (currentActorProcessor.GetCurrentActor() is not IDefaultPlayerActor { IsAttacking: false } actor || !actor.IsOnGround()) return;
        if (body.State().TagHash == PlayerAnimationsContainer.KickAnimationStateHash) return;
        if (!playerManager.IsEnoughStaminaForAction(StaminaActionType.Kick, 1)) return;
        playerManager.ConfirmStaminaAction(StaminaActionType.Kick, 1);
        body.Pull(PlayerAnimationsContainer.KickAnimationStateHash);
    }
}
