/*
 * Runs a ground punch in two steps: a press starts the animation, and the strike lands 0.6 seconds
 * later. ProcessFixedUpdate does both, with isStriking marking the punch under way and
 * explosionPunchStartTime serving the wait as well as the cooldown. Stamina is checked at the
 * press but confirmed only once the explosion has been set off.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Ability.Strikes;

/// <summary>Punches the ground in front of the hero, with an explosion.</summary>
public sealed class PunchWithExplosionAbilityController : BaseAbility
{
    /// <summary>Seconds from the press until the fist arrives.</summary>
    private const float WaitAnimTime = 0.6f;

    /// <summary>Metres ahead.</summary>
    private const float Reach = 1;

    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    private AbilityKey key;
    private bool isStriking;
    /// <summary>
    /// Negative infinity lets the first punch pass the cooldown test, however early it comes.
    /// </summary>
    private double explosionPunchStartTime = double.NegativeInfinity;

    public override bool IsStriking => isStriking;

    public override void SetInput(float value) => key.Set(value);

    public override double GetStartTime() => explosionPunchStartTime;

    public override bool IsCanUseAbility() => !isStriking && Clock.Now - explosionPunchStartTime > Cooldown && CanStrike && !Player.IsJumping()
        && !playerWeaponManager.IsShooting() && !playerWeaponManager.IsAiming() && Player.IsEnoughStaminaForAction(StaminaActionType.ExplosivePunch, 1);

    public override void OnActorChange(IPlayerActor actor)
    {
        base.OnActorChange(actor);
        // Drops a punch under way, so the new actor doesn't finish it. The start time stays, so
        // the cooldown runs on.
        isStriking = false;
    }

    public override void ProcessFixedUpdate()
    {
        if (key.TakePress(IsFree) && IsCanUseAbility())
        {
            (isStriking, explosionPunchStartTime) = (true, Clock.Now);
            Animator.Pull(PlayerAnimationsContainer.ExplosivePunchAnimationHash);
            (Actor as DefaultPlayerActor)?.SetIkToZeroForTime(WaitAnimTime);
        }
        if (!isStriking || Clock.Now - explosionPunchStartTime < WaitAnimTime) return;
        // Cleared before the ground test, so a punch that ends in the air is over too: it takes no
        // stamina, but its cooldown still counts from the press.
        isStriking = false;
        // In the air there is nothing to strike.
        if (!Actor!.IsOnGround() || Player.IsJumping()) return;
        var body = Presenter.GetTransform();
        PlayerActorUtils.StrikeGround(explosionManager, Player, ExplosionType.GroundSmashExplosion, body.Position + body.Forward * Reach, HitCondition.None);
        Player.ConfirmStaminaAction(StaminaActionType.ExplosivePunch, 1);
    }
}
