/*
 * Answers for explosions and abilities with next to nothing: an explosion has no effect and a shot
 * is never refused. Once injection is done, the first ability's key is bound to a kick, which
 * costs stamina and only plays an animation.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.StandIns;

/// <summary>Nothing explodes, and his only ability is a kick that meets nobody.</summary>
public sealed class PeacefulTimes : Component, IExplosionManager, IAbilityManager, IPostResolved
{
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;

    public void PostResolved() => new ActorInputs(inputManager).OnPress(InputType.Ability1, Kick);

    public void InitExplosion(int initiatorID, int explosionType, Vector3 point, HitCondition optionalConditions, Collider[] ignoredColliders) { }

    public bool IsCanShot() => true;

    private void Kick()
    {
        var body = playerManager.GetCurrentPlayerPresenter().GetAnimator();
        // The pattern also refuses every actor that is not the default one, so there is no kick
        // from other control modes.
        if (currentActorProcessor.GetCurrentActor() is not IDefaultPlayerActor { IsAttacking: false } actor || !actor.IsOnGround()) return;
        // A press while the kick still plays would otherwise pay again.
        if (body.State().TagHash == PlayerAnimationsContainer.KickAnimationStateHash) return;
        // Stamina is spent only after all checks have passed, so a refused press costs nothing.
        if (!playerManager.IsEnoughStaminaForAction(StaminaActionType.Kick, 1)) return;
        playerManager.ConfirmStaminaAction(StaminaActionType.Kick, 1);
        body.Pull(PlayerAnimationsContainer.KickAnimationStateHash);
    }
}
