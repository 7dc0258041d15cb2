/*
 * Runs the hero's free fall from Play until another control mode takes over. Each physics step
 * lets a FreeFallMovementController move the body, then looks for ground, deep water or a hero who
 * is stuck, and lands him, lets him swim or goes back to the default mode. Buttons and abilities
 * can also end the fall, into a parachute, flight, rope or climb. Stop caps his speed, so whatever
 * depends on the full speed must be read before it.
 */
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Moves.Falling;

/// <summary>The control mode for free fall. The ground never hurts him, but his impact does those who stand near.</summary>
[Singleton]
public sealed class FreeFallPlayerActor : MoveActor, IFreeFallPlayerActor, IAvailableToFlyActor, IAvailableToRopeShootActor, IAvailableToClimbActor
{
    /// <summary>
    /// The threshold is a vertical speed, negative downward: landing at -17 strikes those around
    /// him, landing at -16 does not.
    /// </summary>
    private const float JumperForceMultiplier = 1.2f, ImpactLandingVelocityThreshold = -16;

    /// <summary>Descent in a step and time in seconds by which being stuck on something is detected.</summary>
    private const float CaughtDrop = 0.02f, CaughtSeconds = 0.3f;

    [Inject] private IParachutePlayerActor parachuteActor = null!;
    [Inject] private ISwimmingPlayerActor swimmingActor = null!;
    [Inject] private IFlyPlayerActor flyActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbActor = null!;
    [Inject] private IImpactLandingPlayerActor impactLandingActor = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private INotification notification = null!;

    private FreeFallMovementController movementController = null!;
    /// <summary>
    /// Height of the feet at the last step, and seconds without real movement. Play sets the height
    /// CaughtDrop above the feet, which gives the first step a drop to start with.
    /// </summary>
    private float lastHeight, caughtTime;

    public override string Tip => TipType.Fall;

    protected override string AnimatorController => CarriedMachine;

    private WindInEars Wind => field ??= new(Sounds);

    private bool CanUseParachute => Traits.HasHandsFree && PlayerActorUtils.CanUseParachute(storageManager, slotsManager);

    public override void Play()
    {
        TakeBody();
        Animator.Restart();
        Animator.Pull(PlayerAnimationsContainer.StartFreeFallAnimationHash);
        Rigidbody.UsesGravity = true;
        Hero.GetModelHelper().HipsOrientedCollider?.IsEnabled = true;
        // Built anew for each fall, and after TakeBody, since it reads the body's velocity at once
        // and keeps what exceeds the glide speed. Entering at 25 level, he has 15 extra that fades
        // out.
        movementController = new(Rigidbody, Animator, Ground);
        Camera.SetMode(CameraBehaviourNames.ThirdPersonCameraName, Player.GetArchetype().NoAimCameraConfigName);
        ShowControls(RightControlPanelType.Ragdoll);
        Inputs.FollowMove();
        Inputs.OnPress(InputType.Parachute, OpenParachute);
        Inputs.OnPress(InputType.Interact, ChangeShape);
        (lastHeight, caughtTime) = (Feet.Y + CaughtDrop, 0);
        Wind.Begin(Hero.Transform);
    }

    public override void ProcessUpdate()
    {
        float speed = Rigidbody.Velocity.Length();
        commonGameUIController.RefreshAirEffect(speed);
        Wind.Follow(speed);
        Panel.ToggleParachuteButton(CanUseParachute);
    }

    public override void ProcessFixedUpdate()
    {
        movementController.MoveProcess(Inputs.Move, Camera.GetLookDirection());
        // Ground under water deep enough to swim in is no landing; he falls on until the water
        // check below takes him.
        if (movementController.IsOnGround && Water.GetWaterInteractionType(movementController.Floor) < WaterInteractionType.Swimming)
        {
            Land();
            return;
        }
        // Taken as an amount, so rising counts as movement too. A step of 0.01 adds its time to
        // caughtTime, one of 0.05 sets it back to zero; past 0.3 seconds he returns to the default
        // mode.
        float drop = MathF.Abs(lastHeight - Feet.Y);
        Statistics.SendSimpleEvent(GameStatisticsType.FreeFall, drop);
        (lastHeight, caughtTime) = (Feet.Y, drop < CaughtDrop ? caughtTime + Clock.Delta : 0);
        // Straight into the water: a step on foot would cost the speed with which he breaks the surface.
        if (IsInDeepWater && Traits.Deep == OnFootTraits.DeepWater.Swim) HandOverAtSpeed(swimmingActor);
        else if (IsInDeepWater || caughtTime > CaughtSeconds) SetupDefaultActor();
    }

    public override void PlayerStepOnJumper(Vector3 force)
    {
        // The switch comes first, so that the mode on foot is in charge when it gets the force. A
        // force of 10 arrives as 12.
        SetupDefaultActor();
        OnFoot.PlayerStepOnJumper(force * JumperForceMultiplier);
    }

    public void StartImpactLanding() => HandOverAtSpeed(impactLandingActor);

    public bool IsCanStartFly() => true;

    public void StartFly() => HandOver(flyActor);

    public bool IsCanStartRopeShoot() => !movementController.IsOnGround;

    public void OnRopeShootStart()
    {
        // The controller outlives Stop, so its last ground check can still be read here.
        if (TryStop()) ropeFlyActor.Play(movementController.IsOnGround, isInWater: false);
    }

    public bool IsCanStartClimb() => true;

    public void StartClimb(WallClimbAbilityParameters parameters)
    {
        if (TryStop()) wallClimbActor.Play(parameters);
    }

    protected override void Stop()
    {
        // Limits his velocity to 10, which is why ChangeShape and Land read it before they stop
        // this mode.
        movementController.DeInit();
        Wind.End();
        Panel.ToggleParachuteButton(false);
        base.Stop();
    }

    private void OpenParachute()
    {
        if (!Traits.HasHandsFree) return;
        // Comes before the check, which is worked out afresh, so that a replaced parachute counts
        // at once.
        inventoryManager.ReplaceEmptyParachute();
        if (CanUseParachute) HandOverAtSpeed(parachuteActor);
        else if (PlayerActorUtils.WearsJetpack(slotsManager)) StartFly();
        else PlayerActorUtils.TellOfNoParachute(notification);
    }

    /// <summary>A robot changes in the middle of a fall as he does in a jump.</summary>
    private void ChangeShape()
    {
        var velocity = Rigidbody.Velocity;
        // TryStop is asked last, so that a hero with free hands is turned away without his fall
        // being ended.
        if (Traits.HasHandsFree || !TryStop()) return;
        OnFoot.Play(velocity);
        OnFoot.ChangeShape();
    }

    private void Land()
    {
        var floor = movementController.Floor;
        // Decides the clip at the end: LandRolling needs both movement input and FallDefence above
        // zero, otherwise he gets LandFromFall.
        bool isMoving = Inputs.Move != Vector2.Zero;
        if (Rigidbody.Velocity.Y < ImpactLandingVelocityThreshold)
            PlayerActorUtils.StrikeGround(explosionManager, Player, ExplosionType.GroundSmashHeavy, floor, HitCondition.ImpactLandingFromPlayer);
        // The controller reports ground from 0.3 plus one step's fall above it, so he still has to
        // be set down.
        Hero.Transform.Position = floor;
        if (!TryStop()) return;
        Rigidbody.Velocity = Vector3.Zero;
        // A camera that glided after him would show the sky for as long as he crouches.
        OnFoot.Play(interpolate: false);
        Animator.Release(PlayerAnimationsContainer.ResetHash);
        // Whoever has learnt to fall rolls on.
        Animator.Play(isMoving && Stats.GetStatValue(StatTypes.FallDefence) > 0 ? "LandRolling" : "LandFromFall");
    }
}
