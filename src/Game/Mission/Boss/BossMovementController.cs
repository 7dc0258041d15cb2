using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC.Movement;

namespace Halyard.Game.Mission.Boss;

/// <summary>Moves a boss on foot like other people, but with slow, heavy turns, and with clips for his speed only.</summary>
internal sealed class BossMovementController(LayerMask ground, ISoundManager soundManager, IUniversalDialer dialer, string stepSound)
    : HumanoidMovementController(HighFriction, ZeroFriction, ground, soundManager, dialer)
{
    /// <summary>Smoothing factor of his turns and speed in a physics step.</summary>
    private const float LerpMultiplier = 0.1f;

    private static readonly SurfaceMaterial HighFriction = new(1), ZeroFriction = new(0);

    private float currentSpeed;

    /// <summary>Metres a second when nothing is in his way.</summary>
    public float Speed { get; set; }

    /// <summary>The horizontal unit vector that he turns to; zero keeps his direction.</summary>
    public Vector3 Facing { get; set; }

    /// <summary>Moves him for one physics step.</summary>
    /// <param name="way">Where he walks: level, of length 1 or 0.</param>
    public void Move(Vector3 way)
        => MoveProcess(new() { LookDirection = way == Vector3.Zero ? ControlledTransform.Forward : way, ForwardInput = way.Length(), MoveSpeedInfluence = 1 });

    protected override void ExtraTurnRotation(HumanoidMovementInput input, Vector3 moveVector)
    {
        if (Facing == Vector3.Zero) return;
        var forward = Vector3.Lerp(ControlledTransform.Forward.Flat().Unit(), Facing, LerpMultiplier);
        // Opposite directions have no way between them.
        if (forward.Length() < 0.1f) forward += ControlledTransform.Right * LerpMultiplier;
        ControlledTransform.Rotation = Rotations.Look(forward);
    }

    protected override void UpdateAnimator(HumanoidMovementInput input, Vector3 moveVector, Vector3 velocity)
    {
        var animator = ControlledAnimator;
        currentSpeed += (moveVector.Length() * Speed - currentSpeed) * LerpMultiplier;
        animator.MovesBody = OnGround;
        animator.GroundNormal = IsDown ? Normal : Vector3.UnitY;
        animator.Set(BossAnimations.Velocity, currentSpeed / (animator.Skeleton?.Size ?? 1));
    }

    protected override void UpdateFootsteps(HumanoidMovementInput input) => Step(stepSound);
}
