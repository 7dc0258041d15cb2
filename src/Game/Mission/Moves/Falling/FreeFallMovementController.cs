using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.Moves.Falling;

/// <summary>Moves the hero in free fall, once a physics step: the body glides along its heading, and accelerates downward.</summary>
internal sealed class FreeFallMovementController(Body body, Animator animator, QueryFilter ground)
{
    /// <summary>Metres a second.</summary>
    private const float GlideSpeed = 10, MaxVelocity = 20, StopMaxVelocity = 10;

    /// <summary>Increase of the additional downward speed in each step, as a fraction of gravity, and the limit of its square.</summary>
    private const float GravityShare = 0.01f, AdditionalGravity = 1.8f;

    /// <summary>Metres below his feet at which he lands, in addition to what he falls in a step. Any more would look like a jump downward.</summary>
    private const float CheckGroundDistance = 0.3f;

    /// <summary>Seconds in which he loses most of the speed beyond his glide with which he began to fall.</summary>
    private const float RunOut = 1.5f;

    private const float GroundSight = 15, OutOfSight = 30, RayLift = 0.1f, AnimationDampTime = 0.3f;

    private Vector3 extraFall, swing = body.Velocity.Flat() - body.Velocity.Flat().ClampLength(GlideSpeed);

    public bool IsOnGround { get; private set; }

    /// <summary>Ground below him, while <see cref="IsOnGround"/>.</summary>
    public Vector3 Floor { get; private set; }

    /// <param name="input">To the right and ahead.</param>
    public void MoveProcess(Vector2 input, Vector3 lookDirection)
    {
        float delta = body.Clock.Delta;
        var wish = Steering.LevelWish(lookDirection, input.Y, input.X);
        var heading = Steering.Drift(body.Transform.Forward, wish, delta);
        body.Transform.Rotation = Rotations.Look(heading);

        var gravity = body.World.Physics.Gravity;
        if (extraFall.LengthSquared() < gravity.LengthSquared() * AdditionalGravity) extraFall += gravity * GravityShare;
        var glide = heading * (GlideSpeed * (Vector3.Dot(heading, wish.Unit()) + 1));
        body.Velocity = glide.WithY(body.Velocity.Y).ClampLength(MaxVelocity) + extraFall + swing;
        swing *= 1 - delta / RunOut;

        var below = body.World.Physics.Ray(body.Transform.Position + Vector3.UnitY * RayLift, -Vector3.UnitY, GroundSight, ground);
        float reach = RayLift + CheckGroundDistance - MathF.Min(body.Velocity.Y, 0) * delta;
        (IsOnGround, Floor) = (below.Found && below.Distance < reach, below.Point);
        var local = body.Transform.DirectionToLocal(wish);
        animator.Set(PlayerAnimationsContainer.ForwardInputHash, local.Z, AnimationDampTime, delta);
        animator.Set(PlayerAnimationsContainer.SideInputHash, local.X, AnimationDampTime, delta);
        animator.Set(PlayerAnimationsContainer.CurrentHeightHash, below.Found ? below.Distance : OutOfSight);
    }

    public void DeInit() => body.Velocity = body.Velocity.ClampLength(StopMaxVelocity);
}
