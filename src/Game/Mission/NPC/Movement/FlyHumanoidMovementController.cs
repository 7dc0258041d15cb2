/*
 * Flies a body by writing its velocity and rotation straight from the input, while the animator
 * only poses it. Init has to run before MoveProcess, which uses the body and animator it stores.
 * Each step then sets the velocity, the rotation and the animator's values, and keeps the engine
 * sound going until DeInit stops it.
 */
using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;

namespace Halyard.Game.Mission.NPC.Movement;

/// <summary>Moves a flying person without gravity, once a physics step, as a jetpack does.</summary>
public class FlyHumanoidMovementController(FlyParameters parameters, ISoundManager soundManager)
{
    protected const float RotationSpeed = 5;

    private const float VerticalMoveSpeed = 10, ForwardValueOnSprint = 2;

    /// <summary>How far the body leans into its flight: the downward part that its direction gets.</summary>
    private const float SprintPitch = 1.22f, ForwardPitch = 0.61f, BackPitch = -0.44f;

    private int moveSoundId = -1;
    /// <summary>
    /// Lasts between steps, so that a sprint builds up from the speed of the step before it.
    /// </summary>
    private float currentSpeed;

    public bool IsActive { get; private set; }

    protected FlyParameters Parameters => parameters;

    protected Body ControlledRigidbody { get; private set; } = null!;
    protected Animator ControlledAnimator { get; private set; } = null!;

    public void Init(Body rigidbody, Animator animator)
    {
        ControlledRigidbody = rigidbody;
        ControlledAnimator = animator;
        animator.MovesBody = false;
        rigidbody.UsesGravity = false;
        IsActive = true;
    }

    public void DeInit()
    {
        // Before Init there is no animator to hand the movement back to.
        if (IsActive) ControlledAnimator.MovesBody = true;
        soundManager.Stop(moveSoundId);
        IsActive = false;
    }

    public virtual void MoveProcess(FlyMovementInput input)
    {
        ApplyForce(input);
        Rotate(input);
        UpdateAnimator(input);
        if (!soundManager.IsPlaying(moveSoundId)) moveSoundId = soundManager.Play(SoundType.JetpackEngine, ControlledRigidbody.Transform, 0);
    }

    protected void UpdateAnimator(FlyMovementInput input)
    {
        float delta = ControlledRigidbody.Clock.Delta;
        ControlledAnimator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, input.AimInput);
        // A sprint overrides the forward key here as in ApplyForce, even when that key points
        // backward.
        ControlledAnimator.Set(HumanoidAnimationsContainer.ForwardHash, input.SprintInput ? ForwardValueOnSprint : input.ForwardInput, 0.1f, delta);
        ControlledAnimator.Set(HumanoidAnimationsContainer.SideHash, input.SideInput, 0.1f, delta);
    }

    /// <summary>Where the body points: along the view, leaning into its flight.</summary>
    protected static Vector3 DirectionFor(FlyMovementInput input)
    {
        bool isOnWay = input.SprintInput || input.ForwardInput != 0;
        float pitch = input.SprintInput ? SprintPitch : input.ForwardInput > 0 ? ForwardPitch : BackPitch;
        // With a level view, a sprint gives Y = 0 - 1.22, about 51 degrees downward; flying
        // backward gives +0.44, about 24 degrees upward. Without forward input or sprint the body
        // stays level, wherever he looks.
        return input.LookDirection.WithY(isOnWay ? input.LookDirection.Y - pitch : 0);
    }

    private void ApplyForce(FlyMovementInput input)
    {
        float delta = ControlledRigidbody.Clock.Delta;
        // Each step closes the share delta of the gap: from 5 towards 10 at 0.02 s, the first step
        // gives 5.1. Ending the sprint resets this at once.
        currentSpeed = input.SprintInput ? Numbers.Lerp(currentSpeed, parameters.SprintSpeed, delta) : parameters.NormalSpeed;
        float ahead = input.SprintInput ? 1 : input.ForwardInput;
        var look = input.LookDirection.Unit();
        // The view keeps its pitch, so flying forward while looking up also climbs.
        var target = look * (ahead * currentSpeed) + Vector3.UnitY * (input.UpInput * VerticalMoveSpeed)
            + Vector3.Cross(Vector3.UnitY, look) * (input.SideInput * currentSpeed);
        // Without any input the body stops dead instead of gliding out.
        ControlledRigidbody.Velocity = target == Vector3.Zero ? Vector3.Zero
            : Numbers.Lerp(ControlledRigidbody.Velocity, target, parameters.FlyAcceleration * delta);
    }

    private void Rotate(FlyMovementInput input)
    {
        var place = ControlledRigidbody.Transform;
        // Without a wish to turn, he keeps his heading but loses his lean.
        var direction = input.NeedRotate ? DirectionFor(input) : place.Forward.Flat();
        place.Rotation = Numbers.Slerp(place.Rotation, Rotations.Look(direction), ControlledRigidbody.Clock.Delta * RotationSpeed);
    }
}
