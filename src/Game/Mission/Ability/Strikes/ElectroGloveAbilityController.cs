/*
 * Carries one strike from key press to bolt, step by step in ProcessFixedUpdate. Begin fixes the
 * aim point and the start time, the hero turns until TurnTo returns false, the animation is
 * started, and Strike sends lightning and explosion once the wait is over. FollowTarget runs first
 * in each step, so turning and striking use the aim point as moved in that step. Cooldown and wait
 * are both measured from the same start time, which is that of the press.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Effects.Kinds;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Ability.Strikes;

/// <summary>
/// Shoots a lightning bolt from the glove to what was under the crosshair at the press, with an explosion on the hero's side of it, which throws it away
/// from him.
/// </summary>
public sealed class ElectroGloveAbilityController : ParameterisedAbility<ElectroGloveAbilityParameters>, IAimedAbility
{
    private enum ElectroGloveState { DoNothing, RotateToTarget, PlayAnimation }

    /// <summary>Seconds from the press until the bolt leaves.</summary>
    private const float WaitAnimTime = 0.4f;

    /// <summary>Metres before a wall, which would else shelter everybody from the blast.</summary>
    private const float BlastDistance = 0.3f;

    private readonly SimpleLightningVFXParameters lightning = new(VisualEffectType.ElectroGloveStrike);

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    private AbilityKey key;
    private ElectroGloveState currentState;
    private Vector3 targetForStrike;

    /// <summary>What the bolt is meant for, if there is anything, and where it was last.</summary>
    private Collider? aimedAt;
    private Vector3 aimedAtPlace;
    /// <summary>
    /// Negative infinity lets the first strike pass the cooldown test, since the time elapsed since
    /// then is infinite.
    /// </summary>
    private double electroStrikeStartTime = double.NegativeInfinity;

    public AimSign AimSign => IsCanUseAbility() ? AimSign.Hold : AimSign.Idle;

    public override bool IsStriking => currentState != ElectroGloveState.DoNothing;

    public override void SetInput(float value) => key.Set(value);

    public override double GetStartTime() => electroStrikeStartTime;

    public override bool IsCanUseAbility() => currentState == ElectroGloveState.DoNothing && Clock.Now - electroStrikeStartTime > Cooldown
        && CanStrike && Player.IsEnoughStaminaForAction(StaminaActionType.ElectroStrike, 1);

    public override void OnActorChange(IPlayerActor actor)
    {
        base.OnActorChange(actor);
        // Breaks off a strike under way but leaves the start time alone, so the cooldown runs on
        // for the new actor.
        currentState = ElectroGloveState.DoNothing;
    }

    public override void ProcessFixedUpdate()
    {
        FollowTarget();
        if (key.TakePress(IsFree) && IsCanUseAbility()) Begin();
        else if (currentState == ElectroGloveState.RotateToTarget && !TurnTo(targetForStrike, electroStrikeStartTime))
        {
            // Stamina is confirmed only once the turn is over, so a strike broken off during the
            // turn confirms none.
            Player.ConfirmStaminaAction(StaminaActionType.ElectroStrike, 1);
            Animator.Pull(PlayerAnimationsContainer.ElectroGloveAnimationHash);
            currentState = ElectroGloveState.PlayAnimation;
        }
        else if (currentState == ElectroGloveState.PlayAnimation && Clock.Now - electroStrikeStartTime >= WaitAnimTime)
        {
            // The wait counts from the press, not from the animation: after a turn of 0.3 seconds,
            // 0.1 is left. If the turn took 0.4 or more, the bolt leaves in the very next step.
            Strike();
            currentState = ElectroGloveState.DoNothing;
        }
    }

    private void Begin()
    {
        // The view begins behind him.
        var ray = cameraManager.GetShootRay();
        // The distance from the ray's origin to the hero is added, so that the range counts
        // roughly from him: with a range of 10 metres and a view that begins 4 metres away, the
        // ray reaches 14.
        float reach = Parameters.MaxShootDistance + Vector3.Distance(ray.Origin, Player.GetPlayerPosition());
        var focus = cameraManager.GetCameraFocus(reach);
        targetForStrike = focus.GotObject ? focus.RayHit.Point : ray.Origin + ray.Direction * reach;
        aimedAt = focus.ObjectCollider;
        if (aimedAt != null) aimedAtPlace = aimedAt.Transform.Position;
        (electroStrikeStartTime, currentState) = (Clock.Now, ElectroGloveState.RotateToTarget);
    }

    /// <summary>Takes the aim along with whoever runs on before the bolt leaves.</summary>
    private void FollowTarget()
    {
        // With no target, or one that no longer runs, the aim stays where it was last.
        if (aimedAt is not { IsRunning: true }) return;
        var place = aimedAt.Transform.Position;
        // Only the shift since the last step is added, which keeps the aim on the spot that was
        // hit instead of the collider's own position. A target that merely turns does not move it.
        targetForStrike += place - aimedAtPlace;
        aimedAtPlace = place;
    }

    private void Strike()
    {
        Presenter.GetBodyPartPosRot(Parameters.IsRightHandGlove ? HumanBone.RightHand : HumanBone.LeftHand, out var hand, out _);
        // A shot into empty air has no collider and keeps its full length.
        if (aimedAt != null) targetForStrike = Vectors.Toward(targetForStrike, hand, BlastDistance);
        aimedAt = null;
        lightning.Set(hand, targetForStrike);
        vfxManager.EmitEffect(lightning);
        explosionManager.InitExplosion(Player.GetPlayerID(), ExplosionType.ElectroExplosion, targetForStrike, HitCondition.None, Presenter.GetAllColliders());
        soundManager.Play(SoundType.LightningStrike, Player.GetPlayerPosition(), 0);
    }
}
