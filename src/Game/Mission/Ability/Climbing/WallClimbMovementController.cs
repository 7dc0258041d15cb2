using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Ability.Climbing;

public enum WallClimbPlayerActorState { Inactive = 0, WallClimb = 1, EnterToRoof = 2, EndWallClimbProcess = 3, Jump = 5, ShootRope = 6 }

/// <param name="Move">To the right and up.</param>
internal readonly record struct WallClimbMovementInput(Vector2 Move, bool JumpInput, bool SprintInput, bool JumpRight);

/// <summary>Moves the climbing hero along a wall, round its corners and over its upper edge, once a physics step.</summary>
internal sealed class WallClimbMovementController(IPlayerManager playerManager)
{
    private const float StaminaDumpTime = 0.5f, MoveDumpTime = 0.2f;

    /// <summary>Largest angle in degrees of the wall's normal that is not a corner.</summary>
    private const float AngleMagnitudeThreshold = 10;

    /// <summary>
    /// Durations in seconds: climbing over the edge, after a jump until he is on foot, and after a rope throw until he is on the rope.
    /// </summary>
    private const float JumpOnRoofTime = 0.5f, JumpTime = 1.2f, RopeDurationTime = 1;

    private const float PlayerHeight = 2, PlayerRadius = 0.2f, GroundCastRadius = 0.25f, MaxDistanceToGround = 0.2f;

    /// <summary>Height of a roof's edge above his feet, and how far ahead he comes to stand on a roof or else on a broad ledge, in metres.</summary>
    private const float MaxRoofHeight = 3, RoofForwardStep = 1.5f, LedgeForwardStep = 0.9f;

    /// <summary>How far to his side he gets past what stands on the roof, such as a dormer, in steps, in metres.</summary>
    private const float FarthestAside = 2, StepAside = 0.4f;

    /// <summary>Speed factor at corners, and the time limit in seconds for going round one.</summary>
    private const float TurnCoefficient = 0.7f, LongestCorner = 1, BeyondCorner = 0.3f;

    /// <summary>Speed in metres a second of a jump off the wall, away from it and up, and the gravity factor meanwhile.</summary>
    private const float LeapSpeed = 4.5f, LeapRise = 4.5f, LeapWeight = 0.5f;

    /// <summary>
    /// Room that he takes on the wall, in metres: from his feet to his raised hands, and to either side. He feels a little beyond it where he is going.
    /// </summary>
    private const float LowestTouch = 0.05f, HighestTouch = 2.1f, HalfWidth = 0.35f, Foresight = 0.4f, Thin = 0.02f;

    /// <summary>How far from a wall he gets round what stands out from it.</summary>
    private const float DeepestLedge = 1.6f;

    /// <summary>Speed a second and metre at which he swings out round a ledge, its limit, and by how many metres he is too near when he stands still for it.</summary>
    private const float SwingGain = 14, SwingSpeed = 4, SlowestGap = 0.3f;

    private Body body = null!;
    private Animator animator = null!;
    private Clock clock = null!;
    private QueryFilter exits;
    private WallClimbAbilityParameters parameters = new();
    private Vector3 normal, edgeStart, edgeTurn, exitPoint;
    private float distanceToWall, actionTimer, yMoveTime, xMoveTime, wish;
    private double endJumpTime, cornerEnd;
    private Vector3? corner;
    private bool throwsFromRoof;

    public WallClimbPlayerActorState CurrentState { get; private set; }

    public bool CanClimb { get; private set; }

    private Vector3 Feet => body.Transform.Position;

    public void Init(ComplexPlayerPresenter presenter, QueryFilter exits, WallClimbAbilityParameters parameters)
    {
        (body, animator, clock, this.exits, this.parameters) = (presenter.Rigidbody, presenter.GetAnimator(), presenter.Clock, exits, parameters);
        (CurrentState, CanClimb) = (WallClimbPlayerActorState.WallClimb, true);
        (body.AngularVelocity, body.UsesGravity) = (Vector3.Zero, false);
        // Until the wall is felt again he stays as he is.
        (normal, distanceToWall) = (-body.Transform.Forward, parameters.ClimbDistance);
        (corner, actionTimer, yMoveTime, xMoveTime, throwsFromRoof) = (null, 0, 0, 0, false);
        animator.Pull(PlayerAnimationsContainer.StartWallClimbHash);
        animator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, true);
    }

    public void DeInit() => CurrentState = WallClimbPlayerActorState.Inactive;

    public void SetWallInfo(in Hit wall)
    {
        // Half round a corner he feels neither wall.
        if (corner != null) return;
        CanClimb = wall.Found;
        if (!wall.Found) return;
        (normal, distanceToWall) = (wall.Normal, wall.Distance);
        if (normal.Flat().Unit() == Vector3.Zero || Vectors.Angle(body.Transform.Forward.Flat(), -normal.Flat()) <= AngleMagnitudeThreshold) return;
        // A little beyond it, where the next wall bears him.
        var onward = Vector3.Cross(Vector3.UnitY, -normal.Flat().Unit()) * (wish < 0 ? -BeyondCorner : BeyondCorner);
        corner = wall.Point + normal.Flat().Unit() * parameters.ClimbDistance + onward;
        cornerEnd = clock.Now + LongestCorner;
    }

    public bool IsOnGround() => body.World.Physics.Ray(Feet + Vector3.UnitY * 0.1f, -Vector3.UnitY, MaxDistanceToGround, exits).Found;

    public void MoveProcess(in WallClimbMovementInput input)
    {
        switch (CurrentState)
        {
            case WallClimbPlayerActorState.WallClimb when !CanClimb: StopClimbing(); break;
            case WallClimbPlayerActorState.WallClimb when input.JumpInput: Jump(input.JumpRight); break;
            case WallClimbPlayerActorState.WallClimb: Climb(input); break;
            case WallClimbPlayerActorState.EnterToRoof: OnEnterToRoof(); break;
            case WallClimbPlayerActorState.Jump or WallClimbPlayerActorState.ShootRope: Fly(); break;
        }
    }

    public void StopClimbing()
    {
        if (CurrentState != WallClimbPlayerActorState.WallClimb) return;
        if (IsOnGround()) CurrentState = WallClimbPlayerActorState.EndWallClimbProcess;
        else if (FindExit(RoofForwardStep) || FindExit(LedgeForwardStep)) EnterRoof();
        else Jump(toRight: false);
    }

    private void EnterRoof()
    {
        (body.Velocity, body.IsKinematic, edgeStart, actionTimer) = (Vector3.Zero, true, Feet, 0);
        animator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, false);
        animator.Set(PlayerAnimationsContainer.EndWallClimbAnimationHash, false);
        CurrentState = WallClimbPlayerActorState.EnterToRoof;
    }

    /// <summary>
    /// Starts leaving the wall, which the rope needs; from its upper edge he climbs on, and throws on the roof. False while it is on its way already.
    /// </summary>
    public bool OnRopeShootStart()
    {
        if (CurrentState == WallClimbPlayerActorState.ShootRope || throwsFromRoof) return false;
        if (CurrentState == WallClimbPlayerActorState.EnterToRoof) return throwsFromRoof = true;
        if (CurrentState != WallClimbPlayerActorState.Jump || clock.Now > endJumpTime)
        {
            BeginJump(toRight: true);
            endJumpTime = clock.Now + RopeDurationTime;
        }
        CurrentState = WallClimbPlayerActorState.ShootRope;
        return true;
    }

    /// <summary>Whether the moment has come to throw the rope.</summary>
    public bool IsRopeReady => CurrentState == WallClimbPlayerActorState.ShootRope && clock.Now >= endJumpTime;

    private void Jump(bool toRight)
    {
        BeginJump(toRight);
        endJumpTime = clock.Now + JumpTime;
        CurrentState = WallClimbPlayerActorState.Jump;
    }

    private void BeginJump(bool toRight)
    {
        body.UsesGravity = true;
        body.Velocity = normal.Flat().Unit() * LeapSpeed + Vector3.UnitY * LeapRise;
        animator.Set(HumanoidAnimationsContainer.OnGroundAnimationParamHash, false);
        animator.Set(PlayerAnimationsContainer.EndWallClimbAnimationHash, true);
        animator.Set(PlayerAnimationsContainer.JumpLegWallClimbAnimationStateHash, toRight ? 1 : 0);
    }

    /// <summary>Moves him after a jump, while gravity returns gradually.</summary>
    private void Fly()
    {
        body.Velocity -= body.World.Physics.Gravity * ((1 - LeapWeight) * Clock.Step);
        if (CurrentState == WallClimbPlayerActorState.Jump && (clock.Now > endJumpTime || (body.Velocity.Y < 0 && IsOnGround())))
            CurrentState = WallClimbPlayerActorState.EndWallClimbProcess;
    }

    private void Climb(in WallClimbMovementInput input)
    {
        bool canSprint = playerManager.IsEnoughStaminaForAction(StaminaActionType.Sprint, 1);
        UpdateMovementTime(input, canSprint);
        wish = input.Move.X;
        Rotate();

        var place = body.Transform;
        float side = input.SprintInput ? 0 : input.Move.X, up = input.SprintInput ? 1 : input.Move.Y;
        if (input.SprintInput) playerManager.ConfirmStaminaAction(StaminaActionType.Sprint, 1);
        if (corner is { } goal)
        {
            var way = (goal - Feet).Flat();
            (side, up) = (Vector3.Dot(way.Unit(), place.Right) < 0 ? -1 : 1, 0);
            body.Velocity = way.Unit() * MathF.Min(parameters.HorizontalSpeed * TurnCoefficient, way.Length() / Clock.Step);
            if (clock.Now > cornerEnd || (way.Length() < 0.05f && Vectors.Angle(place.Forward, -normal.Flat()) < AngleMagnitudeThreshold)) corner = null;
        }
        else
        {
            float gap = MathF.Min(distanceToWall, FindLedge(side, up)) - (input.SprintInput ? parameters.ClimbDistanceForRunning : parameters.ClimbDistance);
            float rise = input.SprintInput && canSprint ? parameters.VerticalSprintSpeed : parameters.VerticalSpeed;
            // What he is about to touch holds him off, and he waits for that.
            float share = Math.Clamp(1 + gap / SlowestGap, 0, 1), approach = gap < 0 ? MathF.Max(gap * SwingGain, -SwingSpeed) : gap * parameters.HorizontalSpeed;
            body.Velocity = Vector3.UnitY * (rise * up * share * parameters.VerticalSpeedCurve[yMoveTime])
                + place.Right * (parameters.HorizontalSpeed * side * share * parameters.HorizontalSpeedCurve[xMoveTime])
                + place.Forward * approach;
        }
        animator.Set(PlayerAnimationsContainer.StaminaAnimationStateHash, input.SprintInput && canSprint ? 1 : 0, StaminaDumpTime / 3, Clock.Step);
        animator.Set(HumanoidAnimationsContainer.ForwardHash, up, MoveDumpTime / 3, Clock.Step);
        animator.Set(HumanoidAnimationsContainer.SideHash, side, MoveDumpTime / 3, Clock.Step);
    }

    /// <summary>Advances the acceleration; a sprint is at full speed at once.</summary>
    private void UpdateMovementTime(in WallClimbMovementInput input, bool canSprint)
    {
        if (input.SprintInput && canSprint)
            (xMoveTime, yMoveTime) = (GetTimeMaxValue(parameters.HorizontalSpeedCurve), GetTimeMaxValue(parameters.VerticalSpeedCurve));
        else
        {
            yMoveTime = input.Move.Y == 0 && !input.SprintInput ? 0 : yMoveTime + Clock.Step;
            xMoveTime = input.Move.X == 0 ? 0 : xMoveTime + Clock.Step;
        }
    }

    private static float GetTimeMaxValue(Curve curve)
    {
        var best = curve.Keys[0];
        foreach (var key in curve.Keys)
            if (key.Value > best.Value) best = key;
        return best == curve.Keys[0] ? 0 : best.Time;
    }

    private void Rotate()
    {
        if (normal.Flat().Unit() != Vector3.Zero)
            body.Transform.Rotation = Rotations.Toward(body.Transform.Rotation, Rotations.Look(-normal.Flat()), parameters.RotateSpeed * Clock.Step);
    }

    /// <summary>The distance to the nearest thing that stands out from the wall where he is and where he is going.</summary>
    private float FindLedge(float side, float up)
    {
        var (physics, place) = (body.World.Physics, body.Transform);
        var structures = MissionLayers.Structures(body.World.Layers);
        float left = HalfWidth + (side < 0 ? Foresight : 0), right = HalfWidth + (side > 0 ? Foresight : 0);
        float high = HighestTouch + (up > 0 ? Foresight : 0);
        float low = up < 0 && !physics.Ray(Feet + Vector3.UnitY, -Vector3.UnitY, 2, structures).Found ? -Foresight : LowestTouch;
        float relief = WallRelief.DistanceAhead(body.World, Feet, place.Forward.Flat().Unit(), left, right, Feet.Y + low, Feet.Y + high);

        var behind = physics.Ray(Feet + Vector3.UnitY, -place.Forward, DeepestLedge, structures);
        float room = (behind.Found ? behind.Distance : DeepestLedge) - Thin;
        var middle = Feet + Vector3.UnitY * ((low + high) / 2) + place.Right * ((right - left) / 2) - place.Forward * room;
        var solid = physics.Sweep(Probe.Box(middle, new(left + right, high - low, Thin), place.Rotation), place.Forward, 2 * DeepestLedge, structures);
        return MathF.Min(relief, solid is { Found: true, Distance: > 0 } ? solid.Distance - room : float.PositiveInfinity);
    }

    /// <summary>Finds the way onto the roof: straight ahead, or else past what stands there, on the side to which he moves if he can.</summary>
    /// <param name="ahead">How far behind the edge he comes to stand.</param>
    private bool FindExit(float ahead)
    {
        var aside = body.Transform.Right * (wish < 0 ? -1 : 1);
        for (float metres = 0; metres <= FarthestAside; metres += StepAside)
            if (FindExitFrom(aside * metres, ahead) || (metres > 0 && FindExitFrom(aside * -metres, ahead))) return true;
        return false;
    }

    /// <summary>Whether there is a place to stand behind the edge above him, with a clear way to it.</summary>
    /// <param name="aside">How far he moves along the wall while he rises.</param>
    private bool FindExitFrom(Vector3 aside, float ahead)
    {
        var physics = body.World.Physics;
        Vector3 feet = Feet + aside, head = feet + Vector3.UnitY * PlayerHeight;
        if (physics.Touches(Probe.Sphere(head, GroundCastRadius), exits) || physics.IsBlocked(Feet + Vector3.UnitY, feet + Vector3.UnitY, exits)) return false;
        var start = feet + Vector3.UnitY * MaxRoofHeight + body.Transform.Forward * ahead;
        var roof = physics.Sweep(Probe.Sphere(start, PlayerRadius), -Vector3.UnitY, MaxRoofHeight, exits);
        if (!roof.Found) return false;
        var top = start.WithY(roof.Point.Y + PlayerRadius);
        if (top.Y < feet.Y || physics.IsBlocked(head, top, exits) || physics.IsBlocked(head, top + Vector3.UnitY * PlayerHeight, exits)) return false;
        (edgeTurn, exitPoint) = (feet, top);
        return !physics.Touches(Probe.Capsule(top + Vector3.UnitY * GroundCastRadius, top + Vector3.UnitY * PlayerHeight, PlayerRadius), exits);
    }

    /// <summary>Moves him onto a roof: first up, past what is in his way, then across.</summary>
    private void OnEnterToRoof()
    {
        actionTimer += Clock.Step;
        float share = MathF.Min(actionTimer / JumpOnRoofTime, 1), up = Math.Clamp(share * 2, 0, 1), across = Math.Clamp(share * 2 - 1, 0, 1);
        var beside = Vector3.Lerp(edgeStart, edgeTurn, MathF.Sqrt(up));
        body.Transform.Position = Vector3.Lerp(beside, exitPoint, across).WithY(Numbers.SmoothStep(edgeStart.Y, exitPoint.Y, up));
        if (share < 1) return;
        endJumpTime = clock.Now;
        CurrentState = throwsFromRoof ? WallClimbPlayerActorState.ShootRope : WallClimbPlayerActorState.EndWallClimbProcess;
    }
}
