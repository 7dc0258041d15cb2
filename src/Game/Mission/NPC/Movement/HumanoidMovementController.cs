using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.NPC.Movement;

/// <summary>
/// Moves a person on foot, once a physics step. On the ground only root motion moves the body; in the air it keeps the speed of the take-off. The
/// methods are in the order in which they run.
/// </summary>
public class HumanoidMovementController(SurfaceMaterial highFrictionMaterial, SurfaceMaterial zeroFrictionMaterial, LayerMask groundLayerMask,
    ISoundManager soundManager, IUniversalDialer universalDialer)
{
    public const float DefaultJumpPower = 6;

    protected const float AimRotationSpeedLimit = 10;
    private const float MinExtraTurnSpeed = 180, MaxExtraTurnSpeed = 360, JumperTurnSpeedMultiplier = 0.3f;
    private const float YInputForSprint = 2;
    private const float JumpDelay = 0.25f;
    private const float Windage = 0.02f, UpwardWindage = 0.2f;
    private const float MaxCheckDistanceToGround = 0.5f, OnGroundStickThreshold = 0.1f, StickGroundOffsetY = 0.03f;
    private const float BigSlopeDetectionAngle = 25, StickToGroundPower = 15;
    private const float MoveThreshold = 0.1f;

    /// <summary>Damping time in seconds of the speed.</summary>
    private const float ForwardDampTime = 0.1f, SideDampTime = 0.3f, StopDampTime = 0.075f;

    /// <summary>Landing speeds in metres a second from which on it is heard, and from which knees bend deep.</summary>
    private const float SoftLanding = 2, HardLanding = 11;

    /// <summary>Steepest walkable slope in degrees.</summary>
    private const float SteepestGround = 48;

    /// <summary>Speed in metres a second and time in seconds by which being caught in the air is detected.</summary>
    private const float CaughtSpeed = 0.2f, CaughtSeconds = 0.15f;

    /// <summary>Height in metres that an ordinary person steps up.</summary>
    private const float OrdinaryStepHeight = 0.36f;

    /// <summary>The same for a hero who runs at so many metres a second up to a bench, a planter or the like, and how far ahead he sees it, in metres.</summary>
    private const float HighStepHeight = 0.56f, RunningSpeed = 2.5f, SeatReach = 0.35f;

    /// <summary>Reduction of gravity for each unit of weightlessness.</summary>
    private const float Buoyancy = 0.267f;

    /// <summary>Gravity factor during jumps: without it he would float.</summary>
    private const float Heaviness = 1.42f;

    /// <summary>Air control in metres a second squared. It never makes a jump longer.</summary>
    private const float AirSteering = 9, SlowestSteered = 2.5f;

    /// <summary>
    /// How far ahead in seconds a jumping hero sees an edge that he can clear, the gap in metres that he leaves below him, by how much he gets higher over it
    /// than he jumps, the acceleration in metres a second squared with which he is back at his pace beyond it, and the least cosine to his jump for that.
    /// </summary>
    private const float EdgeSeconds = 0.3f, EdgeGap = 0.04f, DrawnLegs = 0.12f, PushOff = 60, AlongJump = 0.7f;

    /// <summary>Deceleration in metres a second squared while he slides, until he can run at the speed.</summary>
    private const float SkidBrake = 16, SkidEnd = 7;

    /// <summary>How far he goes aside to get round something, in metres: half a bench and his own shoulders. Beyond is a wall.</summary>
    private const float FarthestDetour = 1.5f, DetourStep = 0.15f;

    /// <summary>Cosine of the angle to a wall up to which he means to run along it.</summary>
    private const float AlongWall = 0.5f;

    /// <summary>Share of the pace below which he counts as held up, and the seconds until he looks for another way.</summary>
    private const float HeldUpShare = 0.25f, HeldUpSeconds = 0.1f;

    /// <summary>
    /// Seconds for which a giant treads on the spot before what does not give way until he stands still, how far ahead he then feels it, in metres, and the
    /// cosine of the angle by which he has to turn away to try anew.
    /// </summary>
    private const float TreadSeconds = 0.35f, ShinReach = 0.6f, SameWay = 0.9f;

    private static readonly float LeastCarryingNormal = MathF.Cos(float.DegreesToRadians(SteepestGround));

    private float size = 1;
    private float jumpPower;
    private float additionalJumpForce;
    private float gravityReduce;
    private Vector3? additionalJump;
    private double lastAirTime = double.NegativeInfinity;
    private float jumpLeg;
    private float fallSpeed;
    private bool touchesGround;
    private bool isClimbing, stepsHigh;
    private bool isBlocked;
    private int stepsToLook;
    private float heldUpSeconds;
    private Vector3? givenUpWay;
    private int detourSide;
    private Vector3 wayAlongWall;
    private bool isFootDown;
    private bool isInAir;
    private bool hasLanded;
    private bool waitsForEdge;

    /// <summary>Height that his feet may reach in this jump; infinite where something else has thrown him.</summary>
    private float highestFeet = float.PositiveInfinity;

    private bool isSkidding;
    private Vector3 groundVelocity;
    private Vector3 feet;
    private float stalledSeconds;
    private Vector3? perch;

    public bool OnGround { get; private set; }
    public bool IsJumping { get; private set; }

    /// <summary>Horizontal velocity at the take-off; zero once he has landed.</summary>
    public Vector3 JumpVelocity { get; private set; }

    /// <summary>Whether a dodge to the side is going on.</summary>
    public bool IsJumpAside { get; private set; }

    public Vector3 Normal { get; private set; } = Vector3.UnitY;

    /// <summary>Whether his feet are in water. No ray can tell, since water is not solid.</summary>
    public bool IsInWater { get; set; }

    /// <summary>Called at the end of a dodge.</summary>
    public Action? OnJumpAsideAction { private get; set; }

    /// <summary>Whether he slides on after landing.</summary>
    public bool IsSkidding => isSkidding && IsDown;

    /// <summary>Whether he has landed: a falling one counts as grounded a few steps earlier, so that he can prepare for it.</summary>
    public bool IsDown => OnGround && (touchesGround || !IsJumping);

    protected Body ControlledRigidbody { get; private set; } = null!;
    protected Animator ControlledAnimator { get; private set; } = null!;
    protected ISoundManager SoundManager => soundManager;

    protected Transform ControlledTransform => ControlledRigidbody.Transform;

    protected Clock Clock => ControlledRigidbody.Clock;

    private Collider MainCollider { get; set; } = null!;

    private float StepHeight => (stepsHigh ? HighStepHeight : OrdinaryStepHeight) * size;

    private float BodyHeight => (MainCollider as CapsuleCollider)?.Height ?? Person.Height;

    private float BodyRadius => (MainCollider as CapsuleCollider)?.Radius ?? 0;

    private PhysicsSpace Physics => ControlledRigidbody.World.Physics;

    /// <summary>Downward acceleration in the air, in metres a second squared.</summary>
    private float Fall => -Physics.Gravity.Y * (Heaviness - Buoyancy * gravityReduce);

    private QueryFilter Ground => new(groundLayerMask, Except: ControlledTransform.Object);

    public void Init(Body rigidbody, Collider mainCollider, Animator animator, float jumpPower)
    {
        ControlledRigidbody = rigidbody;
        MainCollider = mainCollider;
        ControlledAnimator = animator;
        this.jumpPower = jumpPower;
        // Robots step over what a man has to walk round.
        size = MathF.Max(1, BodyHeight / Person.Height);
        animator.Marked += Hear;
        rigidbody.Freeze = Freeze.Rotation;
    }

    public void DeInit()
    {
        ControlledAnimator.Marked -= Hear;
        additionalJump = null;
        (IsJumping, JumpVelocity, waitsForEdge, isSkidding) = (false, Vector3.Zero, false, false);
    }

    public virtual void MoveProcess(HumanoidMovementInput input)
    {
        float delta = Clock.Delta;
        NoticeHoldUp(delta);
        feet = ControlledTransform.Position;
        // What he already goes round he does not step on.
        stepsHigh = GoesRound && detourSide == 0 && (stepsHigh && isClimbing || ControlledAnimator.Speed.Length() > RunningSpeed && IsSeatAhead());
        var velocity = ControlledRigidbody.Velocity;
        var moveVector = CalculateMoveVector(ref input);
        if (OnGround && velocity.Length() > MoveThreshold) UpdateFootsteps(input);
        var path = OnGround && moveVector != Vector3.Zero ? FindPath(moveVector) : moveVector;
        ExtraTurnRotation(input, path);
        CheckGround(velocity, delta);
        HearLanding();
        if (IsDown)
        {
            (JumpVelocity, waitsForEdge) = (Vector3.Zero, false);
            // A low edge that he goes along pushes his round end up a little at every step, until he would be over the rail on it.
            if (!isClimbing) velocity.Y = MathF.Min(velocity.Y, 0);
        }
        Hold(moveVector, ref velocity);
        if (isSkidding && OnGround) Brake(ref velocity, delta);
        else if (OnGround && !IsJumping) StepUp(delta);
        if (OnGround) ControlOnGround(input, moveVector, ref velocity);
        else ControlInAir(moveVector, ref velocity, delta);
        if (path != moveVector) (input.SideInput, input.ForwardInput) = InputFor(path, input.LookDirection);
        UpdateAnimator(input, path, velocity);
        if (input.SprintInput && OnGround) OnSprint();
        ControlledRigidbody.Velocity = velocity;
        if (OnGround && UseAdditiveVelocityFromGround()) feet += groundVelocity * delta;
        if (feet != ControlledTransform.Position) ControlledTransform.Position = feet;
    }

    /// <summary>Turns the body there at once. The world's middle stands for nowhere.</summary>
    public void SetCurrentLookPoint(Vector3 point)
    {
        if (point != Vector3.Zero) ControlledTransform.LookAt(point);
    }

    /// <summary>Draws the body a tenth of the way there.</summary>
    public void SetCurrentPosition(Vector3 point)
    {
        if (point != Vector3.Zero) ControlledTransform.Position = Vector3.Lerp(ControlledTransform.Position, point, 0.1f);
    }

    /// <summary>A jump pad throws the body in the next step.</summary>
    public void ApplyAdditionalJump(Vector3 force) => additionalJump = force;

    public void CancelAdditionalJump() => additionalJump = null;

    /// <summary>Lets the present velocity decay on the ground, where root motion alone would end it at once.</summary>
    public void Skid() => isSkidding = ControlledRigidbody.Velocity.Flat().Length() > SkidEnd;

    /// <summary>Share by which jumps start faster.</summary>
    public void SetAdditionalJumpForce(float value) => additionalJumpForce = value;

    /// <summary>How much the body floats in the air; less than 0 makes it heavier.</summary>
    public void SetGravityReduce(float value) => gravityReduce = value;

    /// <summary>Air drag; it hardly acts upward.</summary>
    public static void CalculateAirVelocityChange(float deltaTime, ref Vector3 velocity)
    {
        var drag = velocity.Unit() * (Windage * velocity.LengthSquared() * deltaTime);
        velocity -= drag.WithY(drag.Y * UpwardWindage);
    }

    protected virtual void UpdateFootsteps(HumanoidMovementInput input) => Step(SoundType.HumanRun);

    /// <summary>
    /// Steps between two checks for a wall, as long as there is none. PERF: of all that a walker asks the physics, this costs most.
    /// </summary>
    protected virtual int WallInterval => 3;

    /// <summary>Whether he finds his way round furniture by himself. Whoever follows the paths of the city needs not.</summary>
    protected virtual bool GoesRound => false;

    protected virtual bool AdditionalJumpCondition() => true;

    protected virtual void OnJump()
    {
        soundManager.Play(SoundType.Jump, ControlledTransform, 0);
        LeaveGround();
    }

    protected virtual bool AdditionalSprintCondition() => true;

    protected virtual void OnSprint() { }

    /// <summary>Whether the ground takes the body along.</summary>
    protected virtual bool UseAdditiveVelocityFromGround() => false;

    protected virtual void AimAngleAnimation(HumanoidMovementInput input)
        => ControlledAnimator.Set(HumanoidAnimationsContainer.AimAngleAnimationParameterHash, input.AimVerticalAngle);

    protected virtual void ExtraTurnRotation(HumanoidMovementInput input, Vector3 moveVector)
    {
        float turn = 0;
        if (input.AimInput || input.IsSkipAim) turn = TurnTowardLook(input.LookDirection);
        else if (moveVector != Vector3.Zero)
        {
            // Somebody who is asked to turn right about turns on the spot; in a bend he keeps the pace.
            var local = ControlledTransform.DirectionToLocal(moveVector);
            turn = MathF.Atan2(local.X, local.Z) * Numbers.Lerp(MinExtraTurnSpeed, MaxExtraTurnSpeed, local.Z) * Clock.Delta;
        }
        if (input.JumperMovement) turn *= JumperTurnSpeedMultiplier;
        Turn(turn);
    }

    protected virtual void ProceedJump(HumanoidMovementInput input, Vector3 moveVector, ref Vector3 velocity)
    {
        if (input.JumpInput && AdditionalJumpCondition()) TakeOff(moveVector, 1, ref velocity);
    }

    protected virtual void UpdateAnimator(HumanoidMovementInput input, Vector3 moveVector, Vector3 velocity)
    {
        var animator = ControlledAnimator;
        float delta = Clock.Delta;
        var state = animator.State();
        if (IsJumpAside && !state.IsSwitching && state.NameHash != HumanoidAnimationsContainer.JumpAsideHash)
        {
            IsJumpAside = false;
            OnJumpAsideAction?.Invoke();
        }
        animator.MovesBody = OnGround && !isSkidding;
        animator.GroundNormal = IsDown ? Normal : Vector3.UnitY;

        var local = input.AimInput ? new Vector3(input.SideInput, 0, input.ForwardInput) : ControlledTransform.DirectionToLocal(moveVector);
        // A run ends with a clip of its own; a walk only dies away.
        bool endsWalk = moveVector == Vector3.Zero && state.TagHash == HumanoidAnimationsContainer.IdleTagHash;
        animator.Set(HumanoidAnimationsContainer.ForwardHash, local.Z, endsWalk ? StopDampTime : ForwardDampTime, delta);
        animator.Set(HumanoidAnimationsContainer.SideHash, local.X, SideDampTime, delta);
        animator.Set(HumanoidAnimationsContainer.MovingHash, moveVector != Vector3.Zero);
        animator.Set(HumanoidAnimationsContainer.AheadHash, local.Unit().Z);
        animator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, OnGround);
        animator.Set(HumanoidAnimationsContainer.JumpParamHash, velocity.Y);
        animator.Set(HumanoidAnimationsContainer.AimAnimationParameterHash, input.AimInput);
        animator.Set(HumanoidAnimationsContainer.FacingHash, input.AimInput || input.IsSkipAim);
        AimAngleAnimation(input);

        if (!OnGround) fallSpeed = MathF.Max(0, -velocity.Y);
        animator.Set(HumanoidAnimationsContainer.FallSpeedHash, fallSpeed);

        // The leg that took off leads for the whole jump.
        if (OnGround) jumpLeg = local.Z * ((state.Progress + 0.2f) % 1 < 0.5f ? 1 : -1);
        animator.Set(HumanoidAnimationsContainer.JumpLegAnimationStateHash, OnGround ? 0 : jumpLeg, 0.1f, delta);

        if (!input.JumpAsideInput) return;
        animator.Pull(HumanoidAnimationsContainer.JumpAsideHash);
        IsJumpAside = true;
    }

    /// <summary>Sounds whenever a foot comes down.</summary>
    /// <returns>The sound that began, or 0.</returns>
    protected int Step(string sound)
    {
        if (!isFootDown) return 0;
        isFootDown = false;
        return soundManager.Play(Footsteps.On(FindFooting(), sound), ControlledTransform, 0);
    }

    protected float TurnTowardLook(Vector3 lookDirection)
    {
        var local = ControlledTransform.DirectionToLocal(lookDirection);
        return Math.Clamp(local.Yaw(), -AimRotationSpeedLimit, AimRotationSpeedLimit);
    }

    protected void Turn(float degrees)
    {
        if (degrees != 0)
            ControlledTransform.Rotation = Rotations.Look(Vector3.Transform(ControlledTransform.Forward.Flat(), Rotations.Yaw(degrees)));
    }

    protected void TakeOff(Vector3 moveVector, float upwardShare, ref Vector3 velocity)
    {
        // Whoever jumps off a lorry keeps its speed.
        var carried = UseAdditiveVelocityFromGround() ? groundVelocity : Vector3.Zero;
        JumpVelocity = (moveVector * jumpPower).WithY(jumpPower * (1 + additionalJumpForce) * upwardShare);
        velocity = JumpVelocity + carried;
        OnJump();
        highestFeet = feet.Y + velocity.Y * velocity.Y / (2 * Fall) + DrawnLegs;
    }

    /// <summary>The movement direction: two keys at once are not faster than one, and a sprint follows the keys.</summary>
    private Vector3 CalculateMoveVector(ref HumanoidMovementInput input)
    {
        var wish = new Vector2(input.SideInput, input.ForwardInput);
        float length = wish.Length();
        if (input.SprintInput && !input.AimInput && length > 0)
            wish *= (AdditionalSprintCondition() ? YInputForSprint : 1) / length;
        wish *= input.MoveSpeedInfluence;
        (input.SideInput, input.ForwardInput) = (wish.X, wish.Y);
        var forward = input.LookDirection.Flat().Unit();
        return forward * wish.Y + Vector3.Cross(Vector3.UnitY, forward) * wish.X;
    }

    private static (float Side, float Forward) InputFor(Vector3 moveVector, Vector3 lookDirection)
    {
        var forward = lookDirection.Flat().Unit();
        return (Vector3.Dot(moveVector, Vector3.Cross(Vector3.UnitY, forward)), Vector3.Dot(moveVector, forward));
    }

    private void CheckGround(Vector3 velocity, float delta)
    {
        (OnGround, touchesGround, Normal, groundVelocity) = (false, false, Vector3.UnitY, Vector3.Zero);
        var hit = FindGround(OnGroundStickThreshold, MaxCheckDistanceToGround - MathF.Min(velocity.Y, 0) * delta);
        // A low ceiling may have pressed his feet into the ground.
        if (!hit.Found) hit = FindGround(StepHeight, StepHeight);
        if (hit.Found && hit.Normal.Y >= LeastCarryingNormal) Touch(hit, velocity, delta);
        if (IsPerched(velocity, delta)) (OnGround, touchesGround, IsJumping) = (true, true, false);
        if (!OnGround) lastAirTime = Clock.Now;
        ControlledRigidbody.UsesGravity = !OnGround;
    }

    private Hit FindGround(float above, float length) => Physics.Ray(feet + Vector3.UnitY * above, -Vector3.UnitY, length, Ground);

    private void Touch(in Hit hit, Vector3 velocity, float delta)
    {
        Normal = hit.Normal;
        if (UseAdditiveVelocityFromGround()) groundVelocity = VelocityOf(hit.Collider!, feet);
        if (IsJumping && Clock.Now - lastAirTime > JumpDelay) IsJumping = false;

        // A body that has just left the ground crosses the ray, too, but must not count as grounded again. Whoever has landed may run on uphill.
        bool leaves = IsJumping && !hasLanded && velocity.Y > 0.5f;
        float gap = feet.Y - hit.Point.Y;
        OnGround = !leaves && (gap < StickGroundOffsetY || Vectors.Angle(hit.Normal, velocity) > BigSlopeDetectionAngle);

        // On a slope the round end of the body stands higher above the point below its middle.
        float roundEnd = BodyRadius * (1 / hit.Normal.Y - 1);
        touchesGround = !leaves && gap < (IsJumping ? StickGroundOffsetY : 3 * StickGroundOffsetY) + roundEnd;
        hasLanded |= touchesGround;
        if (IsJumping) return;
        OnGround = true;
        if (isClimbing && hit.Point.Y <= feet.Y) return;
        feet = Vectors.Toward(feet, hit.Point + Vector3.UnitY * (StickGroundOffsetY + roundEnd),
            delta * StickToGroundPower * Vector3.Distance(hit.Point, feet));
    }

    /// <summary>
    /// Whether a ledge or a gap between steep faces holds the body with nothing below its middle. He then stands, so that he can walk or jump away.
    /// </summary>
    private bool IsPerched(Vector3 velocity, float delta)
    {
        stalledSeconds = !OnGround && perch == null && velocity.Length() < CaughtSpeed ? stalledSeconds + delta : 0;
        if (stalledSeconds > CaughtSeconds) perch = feet;
        if (perch is not { } place) return false;
        var sole = Probe.Sphere(feet + Vector3.UnitY * (BodyRadius - OnGroundStickThreshold), BodyRadius);
        bool holds = !OnGround && Vector3.Distance(feet, place) < BodyRadius && Physics.Touches(sole, Ground);
        if (!holds) perch = null;
        return holds;
    }

    private Vector3 VelocityOf(Collider ground, Vector3 place)
    {
        int id = RuntimeIDUtils.OwnerOf(ground);
        if (id != RuntimeIDUtils.UndefinedID) return universalDialer.Dial<IMovingObjectHolder>(id).GetPointVelocity(id, place);
        return ground.Body?.VelocityAt(place) ?? Vector3.Zero;
    }

    /// <summary>
    /// Keeps a standing body in place; earlier, and letting go of the keys would stop a sprint dead. He is held by having no speed and not by being
    /// immovable, or a car would stop at him as at a bollard.
    /// </summary>
    private void Hold(Vector3 moveVector, ref Vector3 velocity)
    {
        bool stands = OnGround && touchesGround && moveVector == Vector3.Zero && ControlledAnimator.Speed.Length() < 0.05f;
        MainCollider.Material = stands ? highFrictionMaterial : zeroFrictionMaterial;
        if (stands) velocity = Vector3.Zero;
    }

    private void Brake(ref Vector3 velocity, float delta)
    {
        float speed = MathF.Max(0, velocity.Flat().Length() - SkidBrake * delta);
        isSkidding = speed > SkidEnd;
        velocity = velocity.Flat().ClampLength(speed).WithY(velocity.Y);
    }

    /// <summary>Lifts the body while it approaches a kerb, so that it is up when its middle reaches the edge.</summary>
    private void StepUp(float delta)
    {
        isClimbing = false;
        var way = ControlledTransform.DirectionToWorld(new(ControlledAnimator.Speed.X, 0, ControlledAnimator.Speed.Y));
        float speed = way.Length();
        if (speed < 0.1f) return;
        var reach = way * ((BodyRadius + 0.04f) / speed + delta);
        // The farthest look passes over what is narrow, like the cap on the edge of a roof.
        const int looks = 3;
        float rise = 0;
        for (int look = looks; look > 0 && rise == 0; look--) rise = RiseAt(feet + reach * look / looks);
        if (rise == 0) return;
        isClimbing = true;
        feet.Y += MathF.Min(rise, MathF.Max(rise * speed * delta / (BodyRadius * 0.6f), 0.02f));
    }

    /// <summary>Whether a giant could stand on the car or the like before him: on a bonnet beside a wall he would only slip down again.</summary>
    private bool HasRoomOn(Vector3 place, float rise)
    {
        float thickness = BodyRadius - 0.04f, bottom = rise + StepHeight + thickness;
        return !Physics.Touches(Probe.Capsule(place + Vector3.UnitY * bottom, place + Vector3.UnitY * (rise + BodyHeight - thickness), thickness), Ground);
    }

    /// <summary>How high the step at a place is; 0 where there is none to take.</summary>
    private float RiseAt(Vector3 place)
    {
        var top = Physics.Ray(place + Vector3.UnitY * (StepHeight + 0.05f), -Vector3.UnitY, StepHeight + 0.02f, Ground);
        float rise = top.Point.Y + StickGroundOffsetY - feet.Y;
        if (!top.Found || top.Distance < 0.01f || top.Normal.Y < 0.8f || rise < 2 * StickGroundOffsetY) return 0;
        return size > 1 && top.Collider!.Body != null && !HasRoomOn(place, rise) ? 0 : rise;
    }

    /// <summary>
    /// Whether a loose thing stands before him that ends where one can step on it. A rail or a parapet would lift whoever runs along it, and whoever sits on
    /// a bench would hold him up there.
    /// </summary>
    private bool IsSeatAhead()
    {
        var place = feet + ControlledTransform.Forward * (BodyRadius + SeatReach) + Vector3.UnitY * (HighStepHeight * size);
        var layers = ControlledRigidbody.World.Layers;
        var seat = Physics.Ray(place, -Vector3.UnitY, (HighStepHeight - OrdinaryStepHeight) * size, new(layers.Mask(MissionLayers.Prop)));
        if (!seat.Found) return false;
        var bounds = seat.Collider!.Bounds;
        return !Physics.Touches(Probe.Box(bounds.Centre + Vector3.UnitY * BodyRadius, bounds.Size, Quaternion.Identity), new(layers.Mask(MissionLayers.People)));
    }

    /// <summary>Measures for how long he has run on the spot, as before something that is too low for a wall and too high for a step.</summary>
    private void NoticeHoldUp(float delta)
    {
        float pace = ControlledAnimator.Speed.Length() * delta;
        bool isHeldUp = IsDown && pace > 0.5f * delta && (ControlledTransform.Position - feet).Flat().Length() < HeldUpShare * pace;
        heldUpSeconds = isHeldUp ? heldUpSeconds + delta : 0;
    }

    /// <summary>Deflects the movement along walls and round furniture: nobody runs with his nose against either.</summary>
    private Vector3 FindPath(Vector3 moveVector)
    {
        if (GoesRound && size > 1 && HasGivenUp(moveVector.Unit())) return Vector3.Zero;
        var path = FindPathAlong(moveVector);
        bool isHindered = detourSide != 0 || heldUpSeconds > HeldUpSeconds || path.Length() < 0.7f * moveVector.Length();
        // Giants mean the car before which they stand.
        return GoesRound && size == 1 && isHindered ? FindDetour(moveVector) ?? path : path;
    }

    /// <summary>Whether a giant stands before something that he could not push away, such as a car beside a wall.</summary>
    private bool HasGivenUp(Vector3 way)
    {
        if (heldUpSeconds > TreadSeconds) givenUpWay = way;
        if (givenUpWay is not { } tried) return false;
        float thickness = BodyRadius / 2;
        var shin = feet + Vector3.UnitY * (OrdinaryStepHeight + thickness);
        bool isThere = Physics.Sweep(Probe.Sphere(shin, thickness), way, BodyRadius - thickness + ShinReach, Ground).Found;
        if (!isThere || Vector3.Dot(tried, way) < SameWay) givenUpWay = null;
        return givenUpWay != null;
    }

    /// <summary>
    /// Finds the way round what is before him. Where that is a wall that he runs along, it may be the next thing beside it that holds him, with a gap between
    /// them that is too narrow. He then keeps to the way along the wall until he is past that, though he has stepped away from it.
    /// </summary>
    private Vector3? FindDetour(Vector3 moveVector)
    {
        int lastSide = detourSide;
        detourSide = 0;
        var ahead = moveVector.Unit();
        var aside = lastSide != 0 && Vector3.Dot(wayAlongWall, ahead) > AlongWall ? FindWayPast(wayAlongWall, lastSide, out _) : null;
        if (aside == null)
        {
            (aside, wayAlongWall) = (FindWayPast(ahead, lastSide, out var normal), Vector3.Zero);
            var along = ahead.Along(normal.Flat().Unit());
            if (aside == null && normal != Vector3.Zero && along.Length() > AlongWall)
                aside = FindWayPast(wayAlongWall = along.Unit(), lastSide, out _);
        }
        return aside * moveVector.Length();
    }

    /// <summary>Finds the shorter way along what is before him to where he fits past it.</summary>
    private Vector3? FindWayPast(Vector3 ahead, int lastSide, out Vector3 normal)
    {
        if (!IsInTheWay(feet, ahead, BodyRadius, out normal)) return null;
        var right = Vector3.Cross(normal.Flat().Unit(), Vector3.UnitY);
        float shortest = float.MaxValue;
        foreach (int side in (ReadOnlySpan<int>)[1, -1])
        {
            float way = DetourStep;
            while (way <= FarthestDetour && IsInTheWay(feet + right * (side * way), ahead, 2 * BodyRadius, out _)) way += DetourStep;
            if (way > FarthestDetour || IsInTheWay(feet, right * side, way, out _)) continue;
            // Near the middle he keeps to the side that he has chosen.
            if (side == lastSide) way -= 2 * DetourStep;
            if (way < shortest) (shortest, detourSide) = (way, side);
        }
        return detourSide == 0 ? null : right * detourSide;
    }

    /// <summary>Whether something that he can't step on would stop him within some metres. What he only grazes he slides along.</summary>
    private bool IsInTheWay(Vector3 place, Vector3 way, float length, out Vector3 normal)
    {
        float thickness = BodyRadius - 0.04f;
        var body = Probe.Capsule(place + Vector3.UnitY * (StepHeight + thickness), place + Vector3.UnitY * (BodyHeight - thickness), thickness);
        var hit = Physics.Sweep(body, way.Along(Normal).Unit(), length, Ground);
        normal = hit.Normal;
        return hit.Found && Vector3.Dot(normal, way) < -0.25f;
    }

    private Vector3 FindPathAlong(Vector3 moveVector)
    {
        var path = moveVector;
        bool wasBlocked = isBlocked;
        isBlocked = false;
        if (!wasBlocked && --stepsToLook > 0) return path;
        stepsToLook = WallInterval;
        for (int wall = 0; wall < 2 && path.Length() > MoveThreshold; wall++)
        {
            if (!FindWall(path.Unit(), wasBlocked ? 0.15f : 0.05f, out var normal)) return path;
            isBlocked = true;
            var along = path.Along(normal);
            path = along * Numbers.SmoothStep(0, 1, (along.Length() / path.Length() - 0.2f) * 5);
        }
        return path.Length() > MoveThreshold ? path : Vector3.Zero;
    }

    /// <summary>Finds an obstacle that is too high for a step, too steep for a slope and too heavy to be pushed away.</summary>
    private bool FindWall(Vector3 way, float reach, out Vector3 normal)
    {
        float thickness = 0.18f * size;
        var trunk = Probe.Capsule(feet + Vector3.UnitY * (StepHeight + thickness + 0.02f), feet + Vector3.UnitY * (BodyHeight - thickness - 0.02f), thickness);
        var hit = Physics.Sweep(trunk, way, BodyRadius - thickness + reach, Ground);
        normal = hit.Normal.Flat().Unit();
        return hit.Found && hit.Normal.Y < 0.3f && Vector3.Dot(normal, way) < 0 && hit.Collider!.Body is not { IsKinematic: false };
    }

    private void ControlOnGround(HumanoidMovementInput input, Vector3 moveVector, ref Vector3 velocity)
    {
        if (additionalJump is { } thrown)
        {
            velocity += thrown;
            additionalJump = null;
            LeaveGround();
        }
        else if (Clock.Now - lastAirTime > JumpDelay) ProceedJump(input, moveVector, ref velocity);
        ControlledRigidbody.UsesGravity = !OnGround;
    }

    private void Hear(string mark) => isFootDown |= mark == "step";

    private Substance FindFooting()
        => IsInWater ? Substance.Water : FindGround(StepHeight, StepHeight + MaxCheckDistanceToGround).Substance;

    private void HearLanding()
    {
        if (!OnGround) isInAir = true;
        else if (isInAir && touchesGround)
        {
            isInAir = false;
            if (fallSpeed <= SoftLanding) return;
            string sound = fallSpeed > HardLanding ? SoundType.LandHard : SoundType.Land;
            soundManager.Play(Footsteps.On(FindFooting(), sound), ControlledTransform, 0);
        }
    }

    private void LeaveGround()
    {
        OnGround = false;
        IsJumping = true;
        (hasLanded, waitsForEdge, highestFeet) = (false, false, float.PositiveInfinity);
        perch = null;
        lastAirTime = Clock.Now;
    }

    private void ControlInAir(Vector3 moveVector, ref Vector3 velocity, float delta)
    {
        CalculateAirVelocityChange(delta, ref velocity);
        velocity += Physics.Gravity * ((Heaviness - 1 - Buoyancy * gravityReduce) * delta);
        // An edge that he grazes turns his pace upward.
        if (IsJumping) velocity.Y = MathF.Min(velocity.Y, MathF.Sqrt(2 * Fall * MathF.Max(0, highestFeet - feet.Y)));
        if (moveVector != Vector3.Zero)
        {
            // In any other direction he would turn round in the air.
            bool pushesOff = waitsForEdge && Vector3.Dot(moveVector.Unit(), JumpVelocity.Flat().Unit()) > AlongJump;
            float most = MathF.Max(velocity.Flat().Length(), pushesOff ? JumpVelocity.Flat().Length() : SlowestSteered);
            velocity = (velocity.Flat() + moveVector.Unit() * ((pushesOff ? PushOff : AirSteering) * delta)).ClampLength(most).WithY(velocity.Y);
            if (IsJumping && GoesRound && float.IsFinite(highestFeet)) WaitForEdge(moveVector.Unit(), ref velocity);
        }
        if (additionalJump is not { } thrown) return;
        velocity += thrown;
        additionalJump = null;
        highestFeet = float.PositiveInfinity;
    }

    /// <summary>
    /// Lets him come to a fence or a wall that his jump clears no sooner than his feet are above it. He would run his shins into it, and stop there in the air
    /// or be thrown up by its edge.
    /// </summary>
    private void WaitForEdge(Vector3 way, ref Vector3 velocity)
    {
        float radius = BodyRadius, pace = Vector3.Dot(velocity, way);
        if (pace <= 0) return;
        var body = Probe.Capsule(feet + Vector3.UnitY * radius, feet + Vector3.UnitY * (BodyHeight - radius), radius - 0.02f);
        var edge = Physics.Sweep(body, way, pace * EdgeSeconds, Ground);
        var inward = -edge.Normal.Flat().Unit();
        if (!edge.Found || edge.Normal.Y > LeastCarryingNormal || Vector3.Dot(inward, way) < AlongWall) return;
        float rise = FindTop(edge.Point + inward * (radius / 2)) + EdgeGap - feet.Y;
        if (rise <= 0 || rise > highestFeet - feet.Y || velocity.Y <= 0) return;
        velocity.Y = MathF.Max(velocity.Y, MathF.Sqrt(2 * Fall * rise));
        float seconds = (velocity.Y - MathF.Sqrt(MathF.Max(0, velocity.Y * velocity.Y - 2 * Fall * rise))) / Fall;
        float excess = Vector3.Dot(velocity, inward) - edge.Distance / seconds;
        if (excess <= 0) return;
        velocity -= inward * excess;
        waitsForEdge = true;
    }

    /// <summary>Height at which what stands at a place ends: infinite out of his reach, and minus that below his feet.</summary>
    private float FindTop(Vector3 place)
    {
        float thickness = BodyRadius / 2;
        var top = Physics.Sweep(Probe.Sphere(place.WithY(highestFeet + thickness), thickness), -Vector3.UnitY, highestFeet - feet.Y, Ground);
        return !top.Found ? float.NegativeInfinity : top.Distance < 0.01f ? float.PositiveInfinity : top.Point.Y;
    }
}
