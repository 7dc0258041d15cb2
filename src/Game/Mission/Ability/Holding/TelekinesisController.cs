/*
 * Runs a hold as a small state machine that ProcessFixedUpdate advances. While waiting, it takes
 * the target from the camera's focus in each step, and a press that passes the checks begins the
 * hold. Each step of the hold then tests whether it is over, and otherwise steers the object by
 * giving its owner a velocity. Ending takes two steps: the state is marked first, and the next
 * step releases the object and starts the cooldown. An attack event only sets that mark, while
 * deactivation releases at once.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.Ability.Holding;

/// <summary>Grabs what lies under the crosshair from a distance, and carries it before the camera until the next press.</summary>
public sealed class TelekinesisController : BaseAbility, IAimedAbility
{
    private enum TelekinesisState { Waiting, Process, EndTelekinesis }

    /// <summary>Animator layer of the hands.</summary>
    private const int Hands = 1;

    /// <summary>Least duration of a hold in seconds.</summary>
    private const float WaitAnimTime = 0.5f;

    /// <summary>Distance in metres at which the object is held.</summary>
    private const float TelekinesisLength = 10;

    /// <summary>Speed limit of the object, which slows down near the crosshair.</summary>
    private const float MaxVelocity = 15, DistanceVelocityCoef = 5, MinDistanceToCrosshair = 0.5f;

    private const float StandingSpeed = 0.2f, TurnSpeed = 200;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;

    private TelekinesisState currentState;
    private AbilityKey key;
    private double tkStartTime, tkCoolDownStartTime = double.NegativeInfinity;
    private float distanceToTarget;
    private int currentTargetID = RuntimeIDUtils.UndefinedID;
    /// <summary>
    /// Set by the first step that carries the object: from then on, losing the pose ends the hold.
    /// </summary>
    private bool grabbed;

    public AimSign AimSign => currentState == TelekinesisState.Waiting && IsCanUseAbility() ? AimSign.Hold : AimSign.Idle;

    private ITelekinesisReactable Owner => Dialer.Dial<ITelekinesisReactable>(currentTargetID);

    public override void Activate()
    {
        base.Activate();
        playerWeaponManager.AddListener<PlayerAttackEvent>(OnAttack, EventContextType.Scene);
    }

    public override void Deactivate()
    {
        // Once the ability stops being processed, no later step would release the object.
        if (currentState != TelekinesisState.Waiting) End();
        playerWeaponManager.RemoveListener<PlayerAttackEvent>(OnAttack, EventContextType.Scene);
        base.Deactivate();
    }

    public override void SetInput(float value) => key.Set(value);

    public override double GetStartTime() => tkCoolDownStartTime;

    /// <summary>
    /// Also tested during a hold, so distance and stamina can end one. The cooldown cannot, as its
    /// start only changes in End; negative infinity lets the first use through.
    /// </summary>
    public override bool IsCanUseAbility() => Clock.Now - tkCoolDownStartTime >= Cooldown && IsHaveTargetInRange()
        && Player.IsEnoughStaminaForAction(StaminaActionType.Telekinesis, 1);

    public override void ProcessFixedUpdate()
    {
        bool isPressed = key.TakePress();
        switch (currentState)
        {
            case TelekinesisState.Waiting:
                // Read only while waiting, so the target stays the same during a hold even if the
                // crosshair leaves it.
                currentTargetID = cameraManager.GetCameraFocus(-1).HitId;
                if (isPressed && CanStrike && IsCanUseAbility()) Begin();
                break;
            case TelekinesisState.Process:
                Hold(isPressed);
                break;
            case TelekinesisState.EndTelekinesis:
                End();
                break;
        }
    }

    private void OnAttack(PlayerWeaponEventParameters news)
    {
        if (currentState == TelekinesisState.Process) currentState = TelekinesisState.EndTelekinesis;
    }

    private bool IsHaveTargetInRange()
        => currentTargetID != RuntimeIDUtils.UndefinedID && Owner.GetTransformForGrab(currentTargetID) is { Object.IsActiveInTree: true } target
        && Vector3.Distance(target.Position, Player.GetPlayerPosition()) <= TelekinesisLength;

    private void Begin()
    {
        // Measured from the camera, not from the hero, and then kept, so the object stays at the
        // depth where it was taken.
        distanceToTarget = Owner.GetTransformForGrab(currentTargetID) is { } target
            ? Vector3.Distance(cameraManager.GetGameCameraPosition(), target.Position) : float.PositiveInfinity;
        Animator.Pull(PlayerAnimationsContainer.TelekinesisAnimationHash);
        Animator.Release(PlayerAnimationsContainer.TelekinesisExitAnimationHash);
        (tkStartTime, grabbed, currentState) = (Clock.Now, false, TelekinesisState.Process);
    }

    private void Hold(bool isPressed)
    {
        bool isPosed = Animator.State(Hands).TagHash == PlayerAnimationsContainer.TelekinesisAnimationHash;
        // An attack or leaving the ground ends it at any time. A missing pose counts only after
        // the first carry, since the animation needs time to start. A press counts only after the
        // wait: at 0.3 seconds it does nothing, at 0.6 it ends the hold.
        bool isOver = Player.IsAttacking() || !Actor!.IsOnGround() || (grabbed && !isPosed)
            || (Clock.Now - tkStartTime >= WaitAnimTime && (isPressed || !IsCanUseAbility()));
        var target = isOver ? null : Owner.GetTransformForGrab(currentTargetID);
        if (target == null) currentState = TelekinesisState.EndTelekinesis;
        else if (isPosed) Carry(target);
    }

    private void Carry(Transform target)
    {
        Animator.SetLayerWeight(Hands, 1);
        // Whoever stands follows it with his whole body.
        var body = Presenter.GetTransform();
        var way = (target.Position - body.Position).Flat();
        // An object straight above or below him gives no flat direction to turn to.
        if (Player.GetPlayerVelocity().Flat().Length() < StandingSpeed && way.Unit() != Vector3.Zero)
            body.Rotation = Rotations.Toward(body.Rotation, Rotations.Look(way), TurnSpeed * Clock.Delta);
        var forward = cameraManager.GetGameCameraForward();
        var crosshair = cameraManager.GetGameCameraPosition() + forward * distanceToTarget;
        float gap = Vector3.Distance(target.Position, crosshair);
        // Aims one metre beyond the crosshair point, and the factor grows with the gap. With the
        // object 1 metre to the side that is about 1.41 * 5 = 7 metres a second; at 2 metres, 2.24
        // * 10 = 22 is cut to 15. Within half a metre it stops.
        var velocity = gap > MinDistanceToCrosshair ? (crosshair + forward - target.Position) * (DistanceVelocityCoef * gap) : Vector3.Zero;
        Owner.Grab(currentTargetID, velocity.ClampLength(MaxVelocity));
        grabbed = true;
        // Confirmed in each carried step, not once per hold.
        Player.ConfirmStaminaAction(StaminaActionType.Telekinesis, 1);
        statusEffectManager.AddStatus(StatusEffectType.Telekinetic, currentTargetID, Player.GetPlayerID(), crosshair);
    }

    private void End()
    {
        // Needs the target's ID, so it comes before the reset below. The cooldown counts from
        // here, not from the grab.
        Owner.GrabEnd(currentTargetID);
        Animator.SetLayerWeight(Hands, 0);
        Animator.Pull(PlayerAnimationsContainer.TelekinesisExitAnimationHash);
        (grabbed, tkCoolDownStartTime) = (false, Clock.Now);
        (currentState, currentTargetID) = (TelekinesisState.Waiting, RuntimeIDUtils.UndefinedID);
    }
}
