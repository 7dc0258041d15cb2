using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability;

/// <summary>The hero's only ability is a kick that meets nobody.</summary>
public sealed class OnlyAKick : Component, IStandIn, IAbilityManager, IPostResolved
{
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    public void PostResolved() => new ActorInputs(inputManager).OnPress(InputType.Ability1, Kick);

    public bool IsCanShot() => true;

    public void SetCurrentAbilityWeapon(AbilityInfo abilityInfo) { }

    public void SetAbilityWeaponInput(float value) { }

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
