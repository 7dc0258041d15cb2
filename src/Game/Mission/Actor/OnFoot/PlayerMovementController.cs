using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>Moves the hero on foot: with stamina costs, with the body turned to the view while he aims, and with idle animations.</summary>
public sealed class PlayerMovementController : HumanoidMovementController
{
    private const float StaminaDumpTime = 0.5f, AimRotationAimTime = 0.15f, StealthDumpTime = 0.3f;
    private const float MaxInputForSoftSteps = 0.6f, DefaultStepsSoundVolume = 0.7f, MinRobotStepsSoundPitch = 0.8f, MinRobotMoveSoundVolume = 0.5f,
        RobotStepLength = 0.6f;
    private const float TimeAlternativeIdleStands = 3.5f, MinTimeBeforeAlternativeIdleStart = 12, MaxTimeBeforeAlternativeIdleStart = 30;
    private const int AlternativeIdleAnimationsCount = 17, AlternativeIdleAnimationsTransformerCount = 5;
    private const float StealthInputLevel = 0.25f;

    /// <summary>How much his steps count as a thing out there and not as his own. He runs ahead of the camera, and strangers who pass it would drown them.</summary>
    private const float OwnStepsBlend = 0.15f;

    private const float JumpMultiplierByInputForce = 1.25f;

    /// <summary>Metres a second below which a sprint leads nowhere.</summary>
    private const float SlowestRun = 1;

    private static readonly int SkidHash = AnimationName.Hash("Skid"), ChargeHash = AnimationName.Hash("Charge");

    private readonly IPlayerManager playerManager;
    private readonly IStatsManager statsManager;
    private readonly Curve stepLengthCurve;
    private readonly Curve robotSlowMoveVolumeCurve;

    private double currentAimTime = double.NegativeInfinity;
    private double currentStopAimTime = double.NegativeInfinity;
    private bool previousAimInput;
    private float weaponDelayTime;

    private float timeBeforeAlternativeIdleStart = 21;
    private float timeAfterLastInput;
    private int alternativeIdleIndexInput;
    private bool isAlternativeIdlePlaying;
    private float stealthInput;
    private float additionalSpeed;
    private float inputHoldJumpForce;

    private float timeToRobotMoveClipEnd = 0.3f;
    private int robotWalkSoundId = -1;
    private int robotStealthSoundId = -1;

    /// <param name="playerManager">Pays for sprints and jumps.</param>
    /// <param name="highFrictionMaterial">Of somebody who stands.</param>
    /// <param name="zeroFrictionMaterial">Of somebody who moves.</param>
    /// <param name="groundLayerMask">What one can stand on.</param>
    /// <param name="soundManager">Plays the footsteps.</param>
    /// <param name="dialer">Knows how fast a vehicle is that he stands on.</param>
    /// <param name="stepLengthCurve">Steps of a robot in 0.6 s, by how far the stick is pushed.</param>
    /// <param name="statsManager">Some clothes and skills make him faster.</param>
    /// <param name="robotSlowMoveVolumeCurve">How loud a robot's joints are, by how far the stick is pushed.</param>
    public PlayerMovementController(IPlayerManager playerManager, SurfaceMaterial highFrictionMaterial, SurfaceMaterial zeroFrictionMaterial,
        LayerMask groundLayerMask, ISoundManager soundManager, IUniversalDialer dialer, Curve stepLengthCurve, IStatsManager statsManager,
        Curve robotSlowMoveVolumeCurve) : base(highFrictionMaterial, zeroFrictionMaterial, groundLayerMask, soundManager, dialer)
    {
        this.playerManager = playerManager;
        this.statsManager = statsManager;
        this.stepLengthCurve = stepLengthCurve;
        this.robotSlowMoveVolumeCurve = robotSlowMoveVolumeCurve;
        Traits = OnFootTraits.Of(playerManager.GetArchetype());
    }

    /// <summary>Creates a controller for modes in which he only walks, without a robot's footstep curves.</summary>
    public static PlayerMovementController ForWalks(IPlayerManager playerManager, ISoundManager soundManager, IUniversalDialer dialer,
        IStatsManager statsManager)
    {
        var steps = Curve.Lines((0, 0), (0.25f, 1.2f), (1, 2));
        return new(playerManager, new(1), SurfaceMaterial.Smooth, playerManager.GetGroundedLayerMask(), soundManager, dialer, steps, statsManager, steps)
        {
            IsLed = true,
        };
    }

    public float CurrentJumpStaminaCostMultiplier => 1 + JumpMultiplierByInputForce * inputHoldJumpForce;

    /// <summary>Says how the form that he has sounds.</summary>
    public OnFootTraits Traits { private get; set; }

    /// <summary>Whether a jump is being charged.</summary>
    public bool IsCharging { private get; set; }

    /// <summary>Whether somebody else finds the way round what stands before him.</summary>
    private bool IsLed { get; init; }

    /// <summary>Whether his stamina is exhausted.</summary>
    public bool IsExhausted { get; set; }

    /// <summary>Sets for how long the weapon stays raised after aiming; the body faces the view for twice as long.</summary>
    public void SetWeaponDelay(float delay) => weaponDelayTime = delay;

    /// <summary>Takes the weapon down before that time is over.</summary>
    public void LowerWeapon() => currentAimTime = double.NegativeInfinity;

    /// <summary>Share by which he runs faster.</summary>
    public void SetAdditionalSpeed(float value) => additionalSpeed = value;

    /// <summary>Sets the charge of the next jump; 1 doubles its upward speed.</summary>
    public void ApplyAdditionalForceJump(float force) => inputHoldJumpForce = force;

    /// <summary>Frees his arms for a blow.</summary>
    public void LowerGuard() => ControlledAnimator.Set(HumanoidAnimationsContainer.CirclingHash, false);

    public void RestartAlternativeIdleTimer()
    {
        timeAfterLastInput = 0;
        isAlternativeIdlePlaying = false;
    }

    public override void MoveProcess(HumanoidMovementInput input)
    {
        base.MoveProcess(input);
        GetBored(input);
        StealthProcess(input);
    }

    public void StealthProcess(HumanoidMovementInput input)
        => stealthInput = input.ForwardInput is > StealthInputLevel / 2 and < StealthInputLevel * 2 ? 1 : 0;

    public string GetMoveSoundByInput(HumanoidMovementInput input, float forwardInput)
        => input.SprintInput ? Traits.SprintSound : forwardInput > MaxInputForSoftSteps ? Traits.MoveSound : Traits.SoftMoveSound;

    protected override void UpdateFootsteps(HumanoidMovementInput input)
    {
        float strength = new Vector2(input.ForwardInput, input.SideInput).Length();
        int sound = Step(GetMoveSoundByInput(input, strength));
        SoundManager.SetSpatialBlend(sound, OwnStepsBlend);
        if (!playerManager.IsPlayerTransformer()) return;
        float rate = stepLengthCurve[strength] * (1 + statsManager.GetStatValue(StatTypes.RunSpeed));
        if (sound > 0) SoundManager.SetVolume(sound, MathF.Min(1, rate) * DefaultStepsSoundVolume);
        PlayRobotJoints(rate, strength);
    }

    protected override int WallInterval => 1;

    protected override bool GoesRound => !IsLed;

    protected override bool AdditionalSprintCondition() => playerManager.IsEnoughStaminaForAction(StaminaActionType.Sprint, 1);

    protected override void OnSprint()
    {
        // Nobody gets out of breath before a wall that does not let him run.
        if (ControlledRigidbody.Velocity.Flat().Length() > SlowestRun) playerManager.ConfirmStaminaAction(StaminaActionType.Sprint, 1);
    }

    protected override bool AdditionalJumpCondition()
        => playerManager.IsEnoughStaminaForAction(StaminaActionType.Jump, CurrentJumpStaminaCostMultiplier);

    protected override void ProceedJump(HumanoidMovementInput input, Vector3 moveVector, ref Vector3 velocity)
    {
        if (!input.JumpInput || !AdditionalJumpCondition()) return;
        TakeOff(moveVector, 1 + inputHoldJumpForce, ref velocity);
        inputHoldJumpForce = 0;
    }

    protected override void OnJump()
    {
        base.OnJump();
        ControlledAnimator.Pace = 1;
        playerManager.ConfirmStaminaAction(StaminaActionType.Jump, CurrentJumpStaminaCostMultiplier);
    }

    protected override bool UseAdditiveVelocityFromGround() => true;

    protected override void AimAngleAnimation(HumanoidMovementInput input) { }

    protected override void ExtraTurnRotation(HumanoidMovementInput input, Vector3 moveVector)
    {
        if (input.Opponent is { } opponent)
        {
            Turn(TurnTowardLook(opponent - ControlledTransform.Position));
            return;
        }
        if (!FacesView())
        {
            base.ExtraTurnRotation(input, moveVector);
            return;
        }
        float angle = TurnTowardLook(input.LookDirection);
        Turn(angle);
        if (angle == 0) ControlledAnimator.Set(PlayerAnimationsContainer.AimTurnRightHash, 0);
        else ControlledAnimator.Set(PlayerAnimationsContainer.AimTurnRightHash, angle, AimRotationAimTime, Clock.Delta);
    }

    protected override void UpdateAnimator(HumanoidMovementInput input, Vector3 moveVector, Vector3 velocity)
    {
        double now = Clock.Now;
        if (input.AimInput) currentAimTime = now;
        else if (previousAimInput) currentStopAimTime = now;
        previousAimInput = input.AimInput;
        // Whoever runs off turns to where he runs.
        if (input.SprintInput) currentAimTime = currentStopAimTime = double.NegativeInfinity;
        bool keepsAim = !input.AimInput && now - currentAimTime < weaponDelayTime
            && ControlledAnimator.State().TagHash != PlayerAnimationsContainer.KickAnimationStateHash;

        base.UpdateAnimator(input, moveVector, velocity);
        var animator = ControlledAnimator;
        float delta = Clock.Delta;
        animator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, input.AimInput || keepsAim);
        animator.Set(HumanoidAnimationsContainer.FacingHash, FacesView());
        animator.Set(HumanoidAnimationsContainer.RunAnimationSpeedHash, 1 + additionalSpeed);
        animator.Set(HumanoidAnimationsContainer.StealthParamHash, stealthInput, StealthDumpTime, delta);
        animator.Set(PlayerAnimationsContainer.StaminaAnimationStateHash, IsExhausted ? 1 : 0, StaminaDumpTime, delta);
        animator.Set(PlayerAnimationsContainer.OnAirLegHash, !OnGround && !IsJumping);
        animator.Set(HumanoidAnimationsContainer.CirclingHash, input.Opponent != null && OnGround);
        animator.Set(SkidHash, IsSkidding);
        animator.Set(ChargeHash, IsCharging);
        animator.Set(PlayerAnimationsContainer.IdleIndexParamHash, alternativeIdleIndexInput);
        animator.Set(PlayerAnimationsContainer.AlternativeIdleEnabledParamHash, isAlternativeIdlePlaying);
    }

    private bool FacesView() => Clock.Now - currentAimTime < weaponDelayTime || Clock.Now - currentStopAimTime < 2 * weaponDelayTime;

    private void GetBored(HumanoidMovementInput input)
    {
        if (MathF.Abs(input.ForwardInput) > 0.01f || MathF.Abs(input.SideInput) > 0.01f || input.SprintInput || input.AimInput || input.JumpInput
            || input.Opponent != null || input.IsAttacked || !OnGround)
        {
            RestartAlternativeIdleTimer();
            return;
        }
        timeAfterLastInput += Clock.Delta;
        if (timeAfterLastInput <= timeBeforeAlternativeIdleStart) return;
        var random = ControlledRigidbody.World.Random;
        if (!isAlternativeIdlePlaying)
        {
            int count = playerManager.IsPlayerTransformer() ? AlternativeIdleAnimationsTransformerCount : AlternativeIdleAnimationsCount;
            alternativeIdleIndexInput = random.Range(0, count);
            isAlternativeIdlePlaying = true;
        }
        if (timeAfterLastInput <= timeBeforeAlternativeIdleStart + TimeAlternativeIdleStands) return;
        timeBeforeAlternativeIdleStart = random.Range(MinTimeBeforeAlternativeIdleStart, MaxTimeBeforeAlternativeIdleStart);
        RestartAlternativeIdleTimer();
    }

    private void PlayRobotJoints(float rate, float strength)
    {
        if (timeToRobotMoveClipEnd > 0)
        {
            timeToRobotMoveClipEnd -= rate * Clock.Delta;
            SoundManager.SetPitch(robotWalkSoundId, MathF.Max(MinRobotStepsSoundPitch, rate));
            SoundManager.SetVolume(robotWalkSoundId, MathF.Min(MinRobotMoveSoundVolume, rate * MinRobotMoveSoundVolume));
            SoundManager.SetVolume(robotStealthSoundId, robotSlowMoveVolumeCurve[strength]);
            return;
        }
        robotWalkSoundId = SoundManager.Play(SoundType.RobotWorkingSound, ControlledTransform, 0);
        robotStealthSoundId = SoundManager.Play(SoundType.RobotWorkingSlowSound, ControlledTransform, 0);
        timeToRobotMoveClipEnd = RobotStepLength;
    }
}
