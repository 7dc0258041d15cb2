using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability.Rope;

public enum ShootRopeState { None, ReadyShoot, ProcessShoot, Moving, Fail, PrepareAdditionalAnimation, AdditionalAnimation }

/// <summary>Moves the hero during one flight on the rope, in physics steps.</summary>
internal sealed class RopeFlyMovementController(IUniversalDialer universalDialer)
{
    /// <summary>Seconds without progress after which he lets go. The first moments don't count.</summary>
    private const float MaxTimeWithoutProgress = 0.3f, StartDelayTimeProgress = -0.2f;

    /// <summary>Speed in metres a second that counts as progress, and the factor on the time limit.</summary>
    private const float MovingSpeed = 2.5f, DetourPatience = 0.25f;

    /// <summary>Delay in seconds from the throw until the first pull of a flight, and until an object is pulled.</summary>
    private const float MovingDelay = 0.7f, ShootingDelay = 0.25f;

    private const float AdditionalAnimationsThresholdTime = 0.8f;
    private const int AdditionalRopeFlyAnimationsCount = 3;

    /// <summary>Smoothing factor of the velocity in a step of the pull.</summary>
    private const float LerpConst = 0.1f;

    /// <summary>Clearance in metres of his feet above an edge, and the height from which he hops on.</summary>
    private const float EdgeClearance = 0.35f, HopHeight = 1.1f;

    /// <summary>Level distance in metres to the edge within which he touches the wall below it.</summary>
    private const float WallReach = 0.8f;

    /// <summary>Largest speed in metres a second of the hop.</summary>
    private const float HopSpeed = 9;

    /// <summary>Metres that take about a second.</summary>
    private const float LongWay = 30;

    /// <summary>Duration in seconds for which the pull also leads upward, when he starts from the ground.</summary>
    private const float LeapTime = 0.3f;

    /// <summary>Look-ahead for obstacles in metres and in seconds, and the distance to the end at which it stops.</summary>
    private const float LeastSight = 5, SightSeconds = 0.5f, ClearOfTarget = 3, BodyRadius = 0.5f, DetourLag = 0.06f;

    /// <summary>Y of the normal below which an obstacle hangs over him.</summary>
    private const float OverhangNormalY = -0.5f;

    /// <summary>Speed at the end of the rope in metres a second, and the deceleration towards it.</summary>
    private const float ArrivalSpeed = 13, Braking = 70;

    private Body body = null!;
    private Animator animator = null!;
    private Clock clock = null!;
    private RopeAbilityParameters parameters = new();
    private RopeShootInfo ropeShootInfo;
    private QueryFilter obstacles;
    private Vector3 lastVelocity, detour, playerHalfHeight;
    private float smallestDist, noProgressTimer;
    private double additionalAnimationsTime, startMovingTime, endShootingTime;
    private bool isContinueInertia, isOnGround, isInWater;

    public ShootRopeState CurrentState { get; private set; }

    public Vector3 LastVelocity => lastVelocity;

    /// <summary>Whether the rope pulls him now.</summary>
    public bool IsPulling => CurrentState is ShootRopeState.Moving or ShootRopeState.PrepareAdditionalAnimation or ShootRopeState.AdditionalAnimation;

    /// <summary>Whether a contact now is with the object that holds the rope.</summary>
    public bool IsNearTarget => GetDistanceForTarget() < ClearOfTarget;

    /// <summary>Whether enough of the flight is left to choose to let go early.</summary>
    public bool IsEarly => CurrentState != ShootRopeState.None && (!IsPulling || GetDistanceForTarget() > LongWay);

    /// <summary>Whether he is still below the edge of the roof to which he is pulled: along that wall he slides up.</summary>
    public bool IsBelowRoof => ropeShootInfo.Landing is { } landing && body.Transform.Position.Y < MathF.Max(ropeShootInfo.RopeRayHitPosition.Y, landing.Y);

    /// <summary>The level direction away from the house to whose roof he is pulled.</summary>
    private Vector3 FromWall => ropeShootInfo.Landing is { } landing ? (ropeShootInfo.RopeRayHitPosition - landing).Flat().Unit() : Vector3.Zero;

    private Vector3 Middle => body.Transform.Position + playerHalfHeight;

    /// <summary>The target of the pull, which is higher over an edge.</summary>
    private Vector3 PullPoint => ropeShootInfo.Landing is { } landing
        ? ropeShootInfo.RopeRayHitPosition.WithY(MathF.Max(ropeShootInfo.RopeRayHitPosition.Y, landing.Y) + EdgeClearance) + playerHalfHeight
        : ropeShootInfo.RopeRayHitPosition;

    public void Init(ComplexPlayerPresenter presenter, float height, RopeAbilityParameters parameters, bool isOnGround, bool isInWater)
    {
        (body, animator, clock, this.parameters) = (presenter.Rigidbody, presenter.GetAnimator(), presenter.Clock, parameters);
        (this.isOnGround, this.isInWater) = (isOnGround, isInWater);
        (CurrentState, isContinueInertia) = (ShootRopeState.None, false);
        obstacles = new(MissionLayers.FixedGround(body.World.Layers), Except: body.Object);
        (playerHalfHeight, detour) = (Vector3.UnitY * (height / 2), Vector3.Zero);
        if (isOnGround) body.Velocity = Vector3.Zero;
        lastVelocity = body.Velocity;
        animator.Pull(PlayerAnimationsContainer.StartRopeFlyAnimationHash);
    }

    public void DeInit()
    {
        body.Velocity = isContinueInertia ? body.Velocity.ClampLength(parameters.MaxVelocityMagnitude) : Vector3.Zero;
        (CurrentState, isContinueInertia) = (ShootRopeState.None, false);
    }

    public void RopeShoot(in RopeShootInfo shootInfo)
    {
        body.UsesGravity = !isInWater;
        ropeShootInfo = shootInfo;
        (smallestDist, noProgressTimer) = (GetDistanceForTarget(), StartDelayTimeProgress);
        var way = (shootInfo.RopeRayHitPosition - body.Transform.Position).Flat();
        if (way.Unit() != Vector3.Zero) body.Transform.Rotation = Rotations.Look(way);
        startMovingTime = clock.Now + (CurrentState == ShootRopeState.None ? MovingDelay : 0);
        endShootingTime = clock.Now + ShootingDelay;
        CurrentState = ShootRopeState.ReadyShoot;
        animator.Set(PlayerAnimationsContainer.AdditionalRopeFlyStatusAnimationHash, false);
        animator.Pull(PlayerAnimationsContainer.ShootRopeAnimationHash);
    }

    /// <summary>Called when the rope has arrived. False where nobody waits for it.</summary>
    public bool OnProcessShoot()
    {
        if (CurrentState != ShootRopeState.ReadyShoot) return false;
        CurrentState = ShootRopeState.ProcessShoot;
        return true;
    }

    /// <summary>Stops him at a wall that he can climb.</summary>
    public void OnStartClimb() => isContinueInertia = false;

    /// <summary>Called once a physics step.</summary>
    public void ProcessFixedUpdate(bool jumpInput)
    {
        if (CurrentState == ShootRopeState.ProcessShoot) EndThrow();
        if (!IsPulling) return;
        ShowOff();
        Pull();
        if (jumpInput) LetGo();
        else if (ropeShootInfo.Landing is { } landing && HasCleared(landing)) HopTo(landing);
        // At a bare wall he comes to rest, or it would hurt.
        else if (ropeShootInfo.Landing == null && GetDistanceForTarget() <= parameters.DefaultStopDistance) CurrentState = ShootRopeState.Fail;
        else WatchProgress();
    }

    /// <summary>Ends the flight and keeps his velocity.</summary>
    private void LetGo() => (CurrentState, isContinueInertia) = (ShootRopeState.Fail, true);

    private void EndThrow()
    {
        if (ropeShootInfo.IsOwned)
        {
            if (clock.Now < endShootingTime) return;
            universalDialer.Dial<IRopeDraggableManager>(ropeShootInfo.TargetID)
                .Drag(ropeShootInfo.TargetID, ropeShootInfo.RopeRayHitPosition, ropeShootInfo.HitObjectVelocity);
            LetGo();
            return;
        }
        if (clock.Now < startMovingTime) return;
        CurrentState = ShootRopeState.Moving;
        additionalAnimationsTime = clock.Now + AdditionalAnimationsThresholdTime;
        body.UsesGravity = false;
        animator.Release(PlayerAnimationsContainer.ShootRopeAnimationHash);
        animator.Pull(PlayerAnimationsContainer.StartFlyAnimationHash);
    }

    private void Pull()
    {
        var way = PullPoint - Middle;
        float speed = lastVelocity.Length(), leap = isOnGround ? MathF.Max(0, 1 - (float)(clock.Now - startMovingTime) / LeapTime) : 0;
        bool accelerates = body.Velocity.LengthSquared() < parameters.MaxSpeed;
        if (accelerates) speed += parameters.FlyAcceleration * Clock.Step;
        speed = MathF.Min(speed, MathF.Sqrt(ArrivalSpeed * ArrivalSpeed + 2 * Braking * way.Length()));
        lastVelocity = (Avoid(way, speed) + Vector3.UnitY * leap).Unit() * speed;
        body.Velocity = accelerates ? lastVelocity + (body.Velocity - lastVelocity) * LerpConst : lastVelocity;
    }

    /// <summary>
    /// The direction to the end of the rope, or over an obstacle: a ridge, a chimney, the edge that he comes from. Below an upper floor that juts out it
    /// first leads away from the wall.
    /// </summary>
    private Vector3 Avoid(Vector3 way, float speed)
    {
        float sight = MathF.Min(MathF.Max(LeastSight, speed * SightSeconds), way.Length() - ClearOfTarget);
        var met = sight > 0 ? body.World.Physics.Sweep(Probe.Sphere(Middle, BodyRadius), way, sight, obstacles) : default;
        bool hangsOver = met.Normal.Y < OverhangNormalY && way.Flat().Length() < ClearOfTarget;
        var around = hangsOver ? FromWall : (way.Unit().Along(met.Normal) + Vector3.UnitY).Unit();
        var wanted = met.Found ? around * (1.3f - met.Distance / sight) : Vector3.Zero;
        detour = Numbers.Lerp(detour, wanted, Numbers.Approach(DetourLag, Clock.Step));
        return way.Unit() + detour;
    }

    /// <summary>Whether he is near the edge, with his feet above it.</summary>
    private bool HasCleared(Vector3 landing)
    {
        var way = PullPoint - Middle;
        // Who comes straight up the wall would hop against it, and fall.
        float clearance = way.Flat().Length() < WallReach ? EdgeClearance / 2 : -EdgeClearance;
        return way.Length() <= parameters.GroundStopDistance
            && body.Transform.Position.Y > MathF.Max(ropeShootInfo.RopeRayHitPosition.Y, landing.Y) + clearance;
    }

    /// <summary>Throws him from the end of the rope to the landing position.</summary>
    private void HopTo(Vector3 landing)
    {
        float edge = MathF.Max(ropeShootInfo.RopeRayHitPosition.Y - landing.Y, 0);
        var hop = RopeThrow.FindInitialVelocity(body.Transform.Position, landing, edge + HopHeight, 0, body.World.Physics.Gravity.Y);
        body.Velocity = hop.Flat().ClampLength(HopSpeed).WithY(hop.Y);
        LetGo();
    }

    private void WatchProgress()
    {
        float dist = GetDistanceForTarget();
        if (dist < smallestDist) (noProgressTimer, smallestDist) = (0, dist);
        // Over a wall the way is longer, but he moves.
        else if ((noProgressTimer += Clock.Step * (body.Velocity.Length() > MovingSpeed ? DetourPatience : 1)) >= MaxTimeWithoutProgress) LetGo();
    }

    /// <summary>Plays a random trick.</summary>
    private void ShowOff()
    {
        bool isShowing = animator.State().TagHash == PlayerAnimationsContainer.AdditionalRopeFlyAnimationHash;
        if (CurrentState == ShootRopeState.Moving && clock.Now > additionalAnimationsTime)
        {
            animator.Set(PlayerAnimationsContainer.AdditionalRopeFlyStatusAnimationHash, true);
            animator.Set(PlayerAnimationsContainer.AdditionalRopeFlyAnimationHash, body.World.Random.Range(0, AdditionalRopeFlyAnimationsCount));
            CurrentState = ShootRopeState.PrepareAdditionalAnimation;
            additionalAnimationsTime = clock.Now + AdditionalAnimationsThresholdTime;
        }
        else if (CurrentState == ShootRopeState.PrepareAdditionalAnimation && isShowing && clock.Now > additionalAnimationsTime)
        {
            animator.Set(PlayerAnimationsContainer.AdditionalRopeFlyStatusAnimationHash, false);
            CurrentState = ShootRopeState.AdditionalAnimation;
        }
        else if (CurrentState == ShootRopeState.AdditionalAnimation && !isShowing)
        {
            CurrentState = ShootRopeState.Moving;
            additionalAnimationsTime = clock.Now + AdditionalAnimationsThresholdTime;
        }
    }

    /// <summary>Distance from his head to what is above him, or from his feet to what is below.</summary>
    private float GetDistanceForTarget()
    {
        var way = PullPoint - Middle;
        float half = playerHalfHeight.Y;
        return ropeShootInfo.Landing != null ? way.Length() : way.WithY(way.Y < 0 ? way.Y + half : way.Y - half).Length();
    }
}
