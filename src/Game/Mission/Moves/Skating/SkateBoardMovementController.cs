using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Animation;

namespace Halyard.Game.Mission.Moves.Skating;

/// <summary>A skater's input in one physics step.</summary>
/// <param name="JumperMovement">A jump pad has thrown him.</param>
internal readonly record struct SkateBoardMovementInput(float ForwardInput, float SideInput, Vector3 LookDirection, bool JumpInput, bool JumperMovement);

/// <summary>
/// Moves the skateboard, once a physics step. A ray carries it, and the rider's collider begins above the height of a kerb, so that kerbs are ridden
/// over and only walls are run into.
/// </summary>
internal sealed class SkateBoardMovementController
{
    /// <summary>Metres a second, with a skill of 1.</summary>
    private const float MaxSkatingSpeed = 10, SpeedPerPush = 4;

    /// <summary>Largest turn in a step and largest tilt that can be ridden, in degrees, with a skill of 1.</summary>
    private const float RotationLimitAngleY = 15, RotationLimitAngleX = 45, RotationLimitAngleZ = 45;

    private const float MoveThreshold = 0.1f, PeriodForPushing = 1.5f, JumperTurnSpeedMultiplier = 0.3f, JumpPower = 7, JumpDelay = 0.2f;

    /// <summary>Distances in metres: within which the ground carries a board, and up and down which a rolling one keeps to it.</summary>
    private const float DistanceToGround = 0.1f, KerbHeight = 0.24f, MaxDistanceToGround = 5;

    /// <summary>
    /// Deceleration in metres a second squared by rolling resistance, and by the foot that he lets drag when he does not want to go on; and the seconds
    /// until that bears his full weight.
    /// </summary>
    private const float RollingResistance = 0.12f, FootBrake = 5, BrakeTime = 4;

    /// <summary>Share of his weight on that foot from which on it is seen on the ground.</summary>
    private const float LeastBraking = 0.35f;

    /// <summary>Seconds before a landing in which a press already counts for the next jump.</summary>
    private const float JumpMemory = 0.2f;

    /// <summary>Metres within which something has to stand before a blocked rider, or he sets off again.</summary>
    private const float BlockedReach = 5;

    /// <summary>Least velocity in metres a second that an obstacle takes from a board for it to glance off, and the least share of its speed that it keeps.</summary>
    private const float LeastKnock = 0.3f, GlanceShare = 0.7f;

    /// <summary>That share where the rider has run into a person, who gives way, and the seconds for which he then lies before the board.</summary>
    private const float BrushShare = 0.92f, BowlingSeconds = 0.4f;

    /// <summary>
    /// Seconds between two contacts of one slide along a wall, cosine of the bend in the wish that ends it, cosine from which it runs back, and metres of
    /// running back after which there is no way past.
    /// </summary>
    private const float SlideSeconds = 2, SameWish = 0.9f, Back = -0.5f, MostMetresBack = 1.5f;

    /// <summary>Number of the trick with which he turns about.</summary>
    private const int Grab = 1;

    /// <summary>Least input to the side for a full turn in the air.</summary>
    private const float TurnInput = 0.5f;

    /// <summary>Pace at which he steps onto the board.</summary>
    private const float MountPace = 1.8f;

    /// <summary>Rate at which the board follows the height and the tilt of the ground.</summary>
    private const float SettleRate = 25, AlignRate = 10;

    /// <summary>Angular speed in degrees a second with full lean, and its time constant in seconds.</summary>
    private const float SharpestBend = 120, LeanTime = 0.15f;

    /// <summary>Names of the tricks that take turns in his jumps, and of a full turn.</summary>
    private static readonly string[] Tricks = ["Skate/Flip", "Skate/Grab"];
    private const string TurnTrick = "Skate/Turn";

    private readonly Body body;
    private readonly Animator animator;
    private readonly CapsuleCollider collider;
    private readonly (Vector3 Centre, float Height) standing;
    private readonly QueryFilter ground;
    private readonly float skill;
    private Vector3? additionalJumpForce;
    private Vector3 currentSurfaceNormal = Vector3.UnitY;

    /// <summary>Velocity that the last step gave the body.</summary>
    private Vector3 driven;
    private float gap, runUp;
    private float pushingDelay, jumpingDelay;

    /// <summary>Seconds for which he still wants to jump, and the share of his weight on the foot that brakes.</summary>
    private float jumpWish, braking;
    private int jumps;
    private bool brushesPast;

    /// <summary>Way in which a slide along a wall began, and the wish that it serves.</summary>
    private (Vector3 Way, Vector3 Wish) slide;
    private float sliding, metresBack;

    /// <summary>Whether he stands at a wall and waits for another wish.</summary>
    private bool isBlocked;

    /// <summary>Seconds for which it still rolls over somebody who has fallen before it.</summary>
    private float bowling;

    /// <param name="runUp">Speed in metres a second at which he jumped onto it, and with which it sets off.</param>
    public SkateBoardMovementController(Body body, CapsuleCollider collider, Animator animator, QueryFilter ground, float skill, float runUp)
    {
        (this.body, this.collider, this.animator, this.ground, this.skill, this.runUp) = (body, collider, animator, ground, skill, runUp);
        (Turn, standing) = (new(body.Clock), (collider.Centre, collider.Height));
        (collider.Centre, collider.Height) = (standing.Centre + Vector3.UnitY * (KerbHeight / 2), standing.Height - KerbHeight);
        body.UsesGravity = false;
        animator.Pace = MountPace;
    }

    public bool IsOnGround { get; private set; } = true;

    /// <summary>Whether a foot drags along the ground.</summary>
    public bool IsBraking => IsOnGround && braking > LeastBraking && driven.Length() > MoveThreshold;

    /// <summary>Name of what he has shown since he last jumped; null where he has only rolled off something.</summary>
    public string? Trick { get; set; }

    /// <summary>His full turns in the air.</summary>
    public AirTurn Turn { get; }

    private Transform Place => body.Transform;

    public void DeInit() => (collider.Centre, collider.Height) = standing;

    /// <summary>A jump pad throws the board as soon as it is on the ground.</summary>
    public void ApplyAdditionalJump(Vector3 force) => additionalJumpForce = force;

    /// <summary>Tells that the rider has just run into a person, or something else that gives way.</summary>
    /// <param name="isFelled">Then the board rolls on the way it went, else round him.</param>
    public void MeetPerson(bool isFelled) => (brushesPast, bowling) = (brushesPast || bowling <= 0, isFelled ? BowlingSeconds : bowling);

    /// <summary>False once the board stands too steeply, nose up or on its side.</summary>
    public bool CanMove()
        => !IsOnGround || (DegreesUp(Place.Forward) <= RotationLimitAngleX * skill && MathF.Abs(DegreesUp(Place.Right)) <= RotationLimitAngleZ * skill);

    public void MoveProcess(in SkateBoardMovementInput input)
    {
        float delta = body.Clock.Delta;
        bool isMounting = animator.State().TagHash == PlayerAnimationsContainer.StartHash;
        if (!isMounting) animator.Pace = 1;
        bool wasOnGround = IsOnGround;
        var wish = Steering.LevelWish(input.LookDirection, input.ForwardInput, input.SideInput);
        if (input.JumpInput) jumpWish = JumpMemory;
        else if (!wasOnGround) jumpWish -= delta;
        FollowSlide(wish.Unit(), delta);
        var velocity = !wasOnGround ? body.Velocity : bowling > 0 ? driven * (brushesPast ? BrushShare : 1) : GlanceOff(body.Velocity);
        (brushesPast, bowling) = (false, bowling - delta);
        GroundCheck(velocity, delta);
        if (!isMounting) ExtraTurnRotation(wish, input.JumperMovement, delta);
        if (IsOnGround)
        {
            Place.Position -= Vector3.UnitY * (gap * (wasOnGround ? SettleRate * delta : 1));
            // A landing keeps only what runs along the ground.
            velocity = isMounting ? Vector3.Zero : GroundControl(input, (wasOnGround ? velocity : velocity.Along(currentSurfaceNormal)).Length(), delta);
        }
        else if (MathF.Abs(input.SideInput) > TurnInput && Turn.TryBegin(MathF.Sign(input.SideInput), SecondsToGround(velocity))) Trick = TurnTrick;
        pushingDelay -= delta;
        (body.Velocity, body.UsesGravity, driven) = (velocity, !IsOnGround, velocity);
        animator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, IsOnGround);
        animator.Set(PlayerAnimationsContainer.SkateBrakeHash, IsBraking);
    }

    private static float DegreesUp(Vector3 direction) => 90 - Vectors.Angle(direction, Vector3.UnitY);

    /// <summary>Notices where a slide along a wall only leads back, so that he stays there instead of rolling to and fro.</summary>
    private void FollowSlide(Vector3 wish, float delta)
    {
        sliding -= delta;
        // A car before him may have driven off.
        if (isBlocked && !body.World.Physics.Ray(Place.Position + Vector3.UnitY / 2, wish, BlockedReach, ground).Found) isBlocked = false;
        if (Vector3.Dot(wish, slide.Wish) < SameWish || sliding <= 0 && !isBlocked) (slide, isBlocked) = ((Vector3.Zero, wish), false);
        metresBack = Vector3.Dot(driven.Unit(), slide.Way) < Back ? metresBack + driven.Length() * delta : 0;
    }

    /// <summary>Turns a board that has run into something along it, so that it rolls round a lamp post and along a wall.</summary>
    private Vector3 GlanceOff(Vector3 velocity)
    {
        var knock = (velocity - driven).Flat();
        var away = knock.Unit();
        float into = -Vector3.Dot(driven, away);
        if (knock.Length() < LeastKnock || into <= MoveThreshold) return velocity;
        var along = driven.Flat() + away * into;
        if (along.Length() < MoveThreshold) along = Vector3.Cross(Vector3.UnitY, away);
        along = along.Unit();
        isBlocked |= metresBack > MostMetresBack;
        if (isBlocked) return Vector3.Zero;
        sliding = SlideSeconds;
        if (slide.Way == Vector3.Zero) slide.Way = along;
        Place.Rotation = Rotations.Look(along, Place.Up);
        return along * MathF.Max(velocity.Length(), driven.Length() * (brushesPast ? BrushShare : GlanceShare));
    }

    private void GroundCheck(Vector3 velocity, float delta)
    {
        float lift = 2 * KerbHeight;
        var hit = body.World.Physics.Ray(Place.Position + Vector3.UnitY * lift, -Vector3.UnitY, MaxDistanceToGround, ground);
        (gap, currentSurfaceNormal) = hit.Found ? (hit.Distance - lift, hit.Normal) : (MaxDistanceToGround - lift, Vector3.UnitY);
        float approach = -Vector3.Dot(velocity, currentSurfaceNormal) * delta;
        IsOnGround = hit.Found && (IsOnGround ? gap < KerbHeight + DistanceToGround : approach >= 0 && gap < MathF.Max(DistanceToGround, approach));
    }

    /// <summary>Seconds until a flight ends on the ground that now lies below.</summary>
    private float SecondsToGround(Vector3 velocity)
    {
        float gravity = -body.World.Physics.Gravity.Y;
        return (velocity.Y + MathF.Sqrt(MathF.Max(0, velocity.Y * velocity.Y + 2 * gravity * gap))) / gravity;
    }

    private Vector3 GroundControl(in SkateBoardMovementInput input, float speed, float delta)
    {
        var heading = Place.Forward.Along(currentSurfaceNormal).Unit();
        (speed, runUp) = (speed + runUp, 0);
        braking = input.ForwardInput > 0 ? 0 : MathF.Min(1, braking + delta / BrakeTime);
        speed += (Vector3.Dot(body.World.Physics.Gravity, heading) - RollingResistance - FootBrake * braking) * delta;
        if (speed <= MoveThreshold) speed = 0;
        if (input.ForwardInput > 0 && !isBlocked && pushingDelay <= delta / 2)
        {
            animator.Pull(PlayerAnimationsContainer.PushingHash);
            pushingDelay = PeriodForPushing;
            if (speed < MaxSkatingSpeed * skill) speed += SpeedPerPush * skill;
        }

        var velocity = heading * speed;
        if (jumpWish > 0 && jumpingDelay <= 0)
        {
            (IsOnGround, jumpingDelay, jumpWish) = (false, JumpDelay, 0);
            int trick = MathF.Abs(input.SideInput) > TurnInput ? Grab : jumps++ % Tricks.Length;
            animator.Set(PlayerAnimationsContainer.SkateTrickHash, (float)trick);
            Trick = Tricks[trick];
            animator.Pull(HumanoidAnimationsContainer.JumpParamHash);
            velocity += currentSurfaceNormal * JumpPower;
        }
        jumpingDelay -= delta;
        if (additionalJumpForce is not { } thrown) return velocity;
        (IsOnGround, additionalJumpForce) = (false, null);
        return velocity + thrown;
    }

    private void ExtraTurnRotation(Vector3 wish, bool isThrown, float delta)
    {
        float rate = Steering.TurnRate(Place, wish);
        float yaw = Math.Clamp(rate * delta, -RotationLimitAngleY * skill, RotationLimitAngleY * skill) * (isThrown ? JumperTurnSpeedMultiplier : 1);
        var up = Numbers.Lerp(Place.Up, currentSurfaceNormal, (IsOnGround ? AlignRate : 1) * delta).Unit();
        Place.Rotation = Rotations.Look(Vector3.Transform(Place.Forward, Rotations.About(up, yaw)).Along(up), up);
        animator.Set(HumanoidAnimationsContainer.SideHash, Math.Clamp(rate / SharpestBend, -1, 1), LeanTime, delta);
    }
}
