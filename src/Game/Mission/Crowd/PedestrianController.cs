using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.City.Paths;
using Halyard.Engine;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Common.Values;
using Halyard.Game.Mission.NPC.Presenters;

namespace Halyard.Game.Mission.Crowd;

/// <summary>Moves a walker from point to point of the path graph. The clips determine his speed; this turns him, and stops him.</summary>
public sealed class PedestrianController
{
    private const float StepLength = 0.6f, AvoidRayLength = 1.3f, GroundRayLength = 1.3f, RaycastOnGroundDelay = 0.1f;
    private const float CoolTimeAfterTransitionChange = 0.26f, CoolTimeAfterStart = 0.36f;
    private const float SqrAvoidPointReach = 0.05f, ChooseLaneDelay = 0.3f;

    /// <summary>Degrees a second at which he turns on the spot.</summary>
    private const float SearchTurnRate = 282.74334f;

    /// <summary>Metres a second at which he rises on to a kerb, so that he does not jump there.</summary>
    private const float ClimbSpeed = 1.2f;

    /// <summary>Speed factor while he crosses a street, and his pace while a car waits for him.</summary>
    private const float CrossingHurry = 1.25f, Hurry = 1.5f;

    /// <summary>Radius in metres round a crossing in which he waits for moving cars, and the time limit in seconds.</summary>
    private const float CarWatch = 13, CarPatience = 8;

    /// <summary>Seconds after which he gives up a crossing on which a car stands.</summary>
    private const float StandingCarPatience = 3;

    /// <summary>Metres before the hero and to his sides within which somebody who stands is in his way, and metres a second at which he makes room.</summary>
    private const float PressReach = 0.85f, PressWidth = 0.62f, PressSpeed = 1.3f;

    /// <summary>Times that he looks for a way past a vehicle on the pavement before he turns back, and the metres within which he minds one.</summary>
    private const int MostDetours = 3;
    private const float BesideVehicle = 0.9f;

    private static readonly Vector3 Shoulders = new(0.5f, 1.5f, 0.4f);
    private static readonly int VelocityHash = AnimationName.Hash("Velocity");
    private static readonly RangedFloat SearchTime = new(0.5f, 2), Hesitation = new(0.1f, 1), ObstacleWait = new(2, 5), StopTime = new(8, 25);

    /// <summary>Number of people who stand together before a passer-by goes on; more would block the pavement.</summary>
    private const int LargestCompany = 2;

    /// <summary>How likely somebody stops for a while at a point where the player looks, alone and where another already stands.</summary>
    private const float StopShare = 0.25f, JoinShare = 0.5f;

    /// <summary>How many times sooner he walks on while the hero stands at his elbow.</summary>
    private const float Unease = 8;

    /// <summary>Distance in metres within which two who have stopped turn to each other.</summary>
    private const float TalkDistance = 3;

    private readonly DummyNPCPresenter presenterInstance;
    private readonly Animator animator;
    private readonly AnimatorHandler animatorHandler;
    private readonly Pavements pavements;
    private readonly RandomSource random;
    private readonly WalkingLane lane;
    private readonly QueryFilter ground, obstacles;
    private readonly Vector3 sensorSize;
    private readonly float pace;

    private RoadPoint? nextRoadPoint, lastRoadPoint;
    private State nextState;
    private Vector3 avoidPosition;
    private float transitionTime, searchTime = -1, stepTimer = StepLength, groundHeight, turn;
    private double nextRaycastOnGroundTime, nextLaneTime, atKerbSince;
    private bool isMoving, isHurried, isStill, isBesideVehicle;

    /// <summary>Whether a vehicle stands right before his shoulders, which are wider than what he looks at. He would shove it along, also as he turns.</summary>
    private bool isAtVehicle;

    private int detours;
    private Vector3? lens;
    private Vector3 shove;
    private int shovedSide;

    public PedestrianController(DummyNPCPresenter presenter, Vector3 sensorHalfExtends, AnimatorHandler animatorHandler, Pavements pavements,
        IPedestrianManager pedestrianManager, RandomSource random)
    {
        (presenterInstance, animator, sensorSize) = (presenter, presenter.GetAnimator(), 2 * sensorHalfExtends);
        (this.animatorHandler, this.pavements, this.random) = (animatorHandler, pavements, random);
        (ground, obstacles) = (pedestrianManager.GroundLayerMask, new(pedestrianManager.ObstacleLayerMask, Except: presenter.Object));
        (lane, pace, groundHeight) = (new(random.Range(0.35f, 0.7f)), random.Range(0.92f, 1.12f), Transform.Position.Y);
        // The body has no weight, so the animator only measures the clips' speed, and Carry moves it.
        (animator.Body, animator.Timing, animator.MovesBody) = (presenter.Rigidbody, AnimatorTiming.ByBody, true);
        SetTimedTransition(State.WalkToNextPoint, Hesitation.Random(random));
    }

    public enum State
    {
        Inactive = -1,
        TimedTransition = 0,
        WalkToNextPoint = 1,
        WalkToAvoidPoint = 2,
        SearchAvoidPointRight = 3,
        SearchAvoidPointLeft = 4,
        SetNewNextPoint = 5,
        SetAvoidPoint = 6,
        WaitAtKerb = 7,

        /// <summary>Stands about for a while, because there is something to look at or to talk of.</summary>
        Linger = 8,
    }

    public State CurrentState { get; private set; }
    public AnimatorHandler Animation => animatorHandler;

    /// <summary>Substance that he last stepped on.</summary>
    public Substance Footing { get; private set; } = Substance.Stone;

    /// <summary>Path point that he walks to; without one he stands.</summary>
    public RoadPoint? NextRoadPoint
    {
        get => nextRoadPoint;
        set
        {
            (lastRoadPoint, nextRoadPoint) = (null, value);
            if (value != null) lane.Begin(Transform.Position, value.Point);
        }
    }

    private Transform Transform => presenterInstance.Transform;
    private Clock Clock => presenterInstance.Clock;
    private World World => presenterInstance.World;
    private Probe SensorBox => Probe.Box(presenterInstance.SensorForward.Position, sensorSize, Transform.Rotation);

    private bool IsOnCrossing => lastRoadPoint is { IsCrossing: true } && nextRoadPoint is { IsCrossing: true };

    public void SetTimedTransition(State next, float time) => (CurrentState, nextState, transitionTime) = (State.TimedTransition, next, time);

    /// <summary>Starts in the middle of a walk, as somebody who has been there all along.</summary>
    public void SetOut(RoadPoint from, RoadPoint to)
    {
        TakeLink(from, to);
        CurrentState = State.WalkToNextPoint;
        animator.Set(VelocityHash, pace);
        animator.Advance(random.Next());
    }

    /// <summary>Lets him stand about for a while before he walks on, and turn to whoever does the same beside him.</summary>
    public void Stop()
    {
        (CurrentState, transitionTime) = (State.Linger, StopTime.Random(random));
        pavements.Lingering.Add(this);
    }

    /// <summary>Ends his step at once. He goes on with the next physics step.</summary>
    public void StandStill()
    {
        const float untilAtRest = 1;
        if (isStill || nextRoadPoint == null) return;
        isStill = true;
        animator.Set(VelocityHash, 0);
        animator.Advance(untilAtRest);
        // What is shown lies between the last two poses.
        animator.Advance(Clock.Step);
    }

    /// <summary>Moves him to the side with more room while he stands before a hero who wants to go on. Between a wall and his company he goes along.</summary>
    public void MakeWay(Vector3 hero, Vector3 way)
    {
        var (off, right) = (Transform.Position - hero, Vector3.Cross(Vector3.UnitY, way));
        float ahead = Vector3.Dot(off, way), aside = Vector3.Dot(off, right);
        // Nobody is pushed into the roadway where he waits for the cars.
        if (isMoving || CurrentState == State.WaitAtKerb || ahead is < 0 or > PressReach || MathF.Abs(aside) > PressWidth || MathF.Abs(off.Y) > 1)
        {
            shovedSide = 0;
            return;
        }
        if (shovedSide == 0) shovedSide = aside < 0 ? -1 : 1;
        shove = right * shovedSide;
        if (HasRoom(shove)) return;
        shovedSide = -shovedSide;
        shove = HasRoom(-shove) ? -shove : HasRoom(way) ? way : Vector3.Zero;
    }

    /// <summary>Moves him off a hero who has come down on his toes and can't get away himself, for the wall beside them.</summary>
    public void StepBack(Vector3 hero)
    {
        var away = (Transform.Position - hero).Flat() is var off && off != Vector3.Zero ? off.Unit() : Transform.Right;
        var aside = Vector3.Cross(Vector3.UnitY, away);
        shove = HasRoom(away) ? away : HasRoom(aside) ? aside : HasRoom(-aside) ? -aside : Vector3.Zero;
    }

    /// <summary>
    /// Lets him stop, turn to a lens and wave, until there is none. Who crosses a street goes on, and who sits somewhere only looks up.
    /// </summary>
    public void PoseFor(Vector3? newLens)
    {
        if (IsOnCrossing) newLens = null;
        if (newLens == lens) return;
        if (nextRoadPoint != null && lens == null) animatorHandler.Greet();
        else if (newLens == null) animatorHandler.EndGreeting();
        lens = presenterInstance.ModelHelperInstance.Pose.Gaze = newLens;
    }

    /// <summary>Moves him for one physics step.</summary>
    public void UpdateProcess()
    {
        isStill = false;
        turn = 0;
        if (lens is { } eye && nextRoadPoint != null)
        {
            StopMovement();
            TurnTo(eye);
        }
        else Proceed();
        Carry();
        animatorHandler.DoUpdate();
    }

    private void Proceed()
    {
        switch (CurrentState)
        {
            case State.TimedTransition:
                StopMovement();
                if ((transitionTime -= Clock.Delta) <= 0) CurrentState = nextState;
                else if (nextState == State.SearchAvoidPointRight && IsWayFreeAgain()) CurrentState = State.WalkToNextPoint;
                break;
            case State.WalkToNextPoint: WalkToNextPoint(); break;
            case State.WalkToAvoidPoint: WalkToAvoidPoint(); break;
            case State.SearchAvoidPointRight: Search(SearchTurnRate); break;
            case State.SearchAvoidPointLeft: Search(-SearchTurnRate); break;
            case State.SetAvoidPoint: SetAvoidPoint(); break;
            case State.SetNewNextPoint: SetNewNextPoint(); break;
            case State.WaitAtKerb: WaitAtKerb(); break;
            case State.Linger: Linger(); break;
            default: StopMovement(); break;
        }
    }

    /// <summary>True when a footstep is due.</summary>
    public bool UpdateStepTimer(float deltaTime, out Vector3 position)
    {
        position = Transform.Position;
        stepTimer = isMoving ? stepTimer - deltaTime : StepLength;
        if (stepTimer > 0) return false;
        stepTimer = StepLength;
        return true;
    }

    public void Deinit()
    {
        PoseFor(null);
        pavements.Lingering.Remove(this);
        (animator.Body, animator.MovesBody) = (null, false);
        animatorHandler.Deinit();
    }

    private void WalkToNextPoint()
    {
        if (nextRoadPoint == null) StopMovement();
        else if (lane.Remaining(Transform.Position) < nextRoadPoint.ReachRadius) CurrentState = State.SetNewNextPoint;
        else
        {
            if (Clock.Now >= nextLaneTime)
            {
                nextLaneTime = Clock.Now + ChooseLaneDelay;
                lane.Choose(Transform, obstacles, pavements.Rush);
                isHurried = IsOnCrossing && pavements.IsCarsTurn(Transform.Position, CarWatch);
            }
            var target = lane.Target(Transform.Position);
            // What stands before him does not matter while he turns away from it anyway.
            bool isTurningAway = Vectors.Angle(Transform.Forward, target - Transform.Position) > 20;
            // In the roadway he slips past people, or those who meet there would keep the cars waiting.
            if (!CheckCollision() || (IsOnCrossing && !IsAhead(~World.Layers.Mask(MissionLayers.People)))) WalkTo(target);
            else if (isTurningAway)
            {
                StopMovement();
                TurnTo(target);
            }
            // Two who meet would wait for each other.
            else BeginSearch(State.SearchAvoidPointRight, (IsAhead(World.Layers.Mask(MissionLayers.People)) ? Hesitation : ObstacleWait).Random(random));
        }
    }

    private void WalkToAvoidPoint()
    {
        if (CheckCollision()) BeginSearch(State.SearchAvoidPointLeft, 0.5f);
        else if ((avoidPosition - Transform.Position).Flat().LengthSquared() < SqrAvoidPointReach) SetTimedTransition(State.WalkToNextPoint, 0.5f);
        else WalkTo(avoidPosition);
    }

    private void BeginSearch(State side, float after)
    {
        bool isHeldUp = isAtVehicle || IsAhead(World.Layers.Mask(MissionLayers.Vehicle));
        if (isHeldUp && lastRoadPoint != null && (IsOnCrossing || ++detours > MostDetours))
        {
            // He and the car would wait for each other.
            TakeLink(nextRoadPoint!, lastRoadPoint);
            CurrentState = State.WalkToNextPoint;
            return;
        }
        searchTime = SearchTime.Random(random);
        SetTimedTransition(side, after);
    }

    /// <summary>Whether what he waits for has gone, as most people have before his patience ends. He looks now and then.</summary>
    private bool IsWayFreeAgain()
    {
        if (Clock.Now < nextLaneTime) return false;
        nextLaneTime = Clock.Now + ChooseLaneDelay;
        return !CheckCollision();
    }

    private void Search(float turnRate)
    {
        StopMovement();
        if (!CheckCollision())
        {
            CurrentState = State.SetAvoidPoint;
            return;
        }
        turn = turnRate * Clock.Delta;
        if ((searchTime -= Clock.Delta) >= 0) return;
        if (turnRate > 0) BeginSearch(State.SearchAvoidPointLeft, Hesitation.Random(random));
        else BeginSearch(State.SearchAvoidPointRight, 5);
    }

    private void SetAvoidPoint()
    {
        StopMovement();
        var hit = World.Physics.Ray(presenterInstance.SensorForward.Position, -Vector3.UnitY, AvoidRayLength, ground);
        if (hit.Found)
        {
            avoidPosition = hit.Point;
            SetTimedTransition(State.WalkToAvoidPoint, random.Range(0, 0.2f));
            return;
        }
        // No ground lies that way: he looks on.
        turn = SearchTurnRate * Clock.Delta;
        CurrentState = State.SearchAvoidPointRight;
    }

    private void SetNewNextPoint()
    {
        var reached = nextRoadPoint!;
        if (reached.LinkedPointIndexes.Length == 0)
        {
            CurrentState = State.Inactive;
            return;
        }
        // Whoever has just turned back still looks the other way.
        GoOn(reached, lastRoadPoint is { } last ? (reached.Point - last.Point).Flat().Unit() : Transform.Forward);
        if (CurrentState == State.WalkToNextPoint && !reached.IsCrossing && pavements.IsInFocus(reached.Point) && !pavements.Rush.IsClose(Transform.Position)
            && random.Chance(CountCompany(out _) switch { 0 => StopShare, < LargestCompany => JoinShare, _ => 0 })) Stop();
    }

    /// <summary>Counts those who stand about beside him.</summary>
    private int CountCompany(out PedestrianController? first)
    {
        int count = 0;
        first = null;
        foreach (var other in pavements.Lingering)
        {
            if (other == this || Vector3.Distance(other.Transform.Position, Transform.Position) >= TalkDistance) continue;
            first ??= other;
            count++;
        }

        return count;
    }

    private void Linger()
    {
        StopMovement();
        if (CountCompany(out var other) > 0) TurnTo(other!.Transform.Position);
        // Whoever stands in a runner's way walks on, and finds a line beside him. Beside a stranger who stops there nobody stays for long.
        transitionTime -= pavements.Rush.IsClose(Transform.Position) ? Unease * Clock.Delta : Clock.Delta;
        if (transitionTime > 0 && !pavements.Rush.Hits(Transform.Position)) return;
        pavements.Lingering.Remove(this);
        CurrentState = State.WalkToNextPoint;
    }

    private void GoOn(RoadPoint from, Vector3 heading)
    {
        TakeLink(from, pavements.NextAfter(from, heading));
        atKerbSince = Clock.Now;
        CurrentState = IsOnCrossing && !IsSafeToCross() ? State.WaitAtKerb : State.WalkToNextPoint;
    }

    private void TakeLink(RoadPoint from, RoadPoint to)
    {
        (lastRoadPoint, nextRoadPoint, nextLaneTime, detours) = (from, to, 0, 0);
        lane.Begin(from.Point, to.Point);
    }

    private void WaitAtKerb()
    {
        StopMovement();
        TurnTo(nextRoadPoint!.Point);
        if (Clock.Now < nextLaneTime) return;
        nextLaneTime = Clock.Now + ChooseLaneDelay;
        if (IsSafeToCross()) SetTimedTransition(State.WalkToNextPoint, Hesitation.Random(random));
        // The driver may be waiting for him to go away.
        else if (Clock.Now - atKerbSince > StandingCarPatience && IsCrossingTaken()) GoOn(lastRoadPoint!, -Transform.Forward);
    }

    private bool IsCrossingTaken()
    {
        var way = nextRoadPoint!.Point - lastRoadPoint!.Point;
        var stripes = Probe.Box(lastRoadPoint.Point + way / 2 + Vector3.UnitY, new(1.5f, 1, way.Length()), Rotations.Look(way.Flat()));
        return World.Physics.Touches(stripes, World.Layers.Mask(MissionLayers.Vehicle));
    }

    private bool IsSafeToCross()
    {
        if (!pavements.MayCross(lastRoadPoint!, nextRoadPoint!) || IsCrossingTaken()) return false;
        if (Clock.Now - atKerbSince > CarPatience) return true;
        var found = new Colliders();
        var middle = (lastRoadPoint!.Point + nextRoadPoint!.Point) / 2;
        if (pavements.IsCarsTurn(middle, CarWatch)) return false;
        var road = Probe.Sphere(middle, CarWatch);
        int count = World.Physics.Overlap(road, World.Layers.Mask(MissionLayers.Vehicle), found);
        for (int i = 0; i < count; i++)
            if (found[i].Body?.Velocity.LengthSquared() > 1) return false;
        return true;
    }

    private void WalkTo(Vector3 target)
    {
        TurnTo(target);
        animator.Set(VelocityHash, !IsOnCrossing ? pace : isHurried ? Hurry : pace * CrossingHurry, 0.1f, Clock.Delta);
        if (!isMoving)
        {
            animatorHandler.SetCoolTimer(CoolTimeAfterStart);
            // Something may have stopped beside him meanwhile.
            nextRaycastOnGroundTime = 0;
        }
        isMoving = true;
    }

    private void StopMovement()
    {
        animator.Set(VelocityHash, 0, 0.08f, Clock.Delta);
        if (isMoving) animatorHandler.SetCoolTimer(CoolTimeAfterTransitionChange);
        isMoving = false;
    }

    /// <summary>Degrees a second for each radian that is missing: more towards what lies well ahead.</summary>
    private void TurnTo(Vector3 target)
    {
        var local = Transform.DirectionToLocal(target - Transform.Position);
        turn = MathF.Atan2(local.X, local.Z) * Numbers.Lerp(180, 360, local.Z) * Clock.Delta;
    }

    /// <summary>Whether he could stand a small step that way: neither in something nor beyond the edge of a quay.</summary>
    private bool HasRoom(Vector3 way)
    {
        const float step = 0.35f, width = 0.3f;
        var middle = Transform.Position + way * step + Vector3.UnitY;
        return !World.Physics.Touches(Probe.Box(middle, new(width, 1, width), Transform.Rotation), obstacles)
            && World.Physics.Ray(middle, -Vector3.UnitY, GroundRayLength, ground).Found;
    }

    private bool CheckCollision() => World.Physics.Touches(SensorBox, obstacles) || isAtVehicle;

    /// <param name="kinds">Layers of which only the obstacles count.</param>
    private bool IsAhead(LayerMask kinds) => World.Physics.Touches(SensorBox, obstacles with { Layers = obstacles.Layers & kinds });

    private void Carry()
    {
        var (position, body) = (Transform.Position, presenterInstance.Rigidbody);
        if (Clock.Now >= nextRaycastOnGroundTime)
        {
            nextRaycastOnGroundTime = Clock.Now + (isMoving ? RaycastOnGroundDelay : 1);
            var hit = World.Physics.Ray(position + Vector3.UnitY, -Vector3.UnitY, GroundRayLength, ground);
            if (hit.Found) (groundHeight, Footing) = (hit.Point.Y, hit.Substance);
            else if (nextRoadPoint != null) groundHeight = lane.HeightAt(position);
            isBesideVehicle = World.Physics.Touches(Probe.Sphere(position + Vector3.UnitY, BesideVehicle), World.Layers.Mask(MissionLayers.Vehicle));
        }
        isAtVehicle = isBesideVehicle && !IsOnCrossing
            && World.Physics.Touches(Probe.Box(Transform.ToWorld(new(0, 1, 0.25f)), Shoulders, Transform.Rotation), World.Layers.Mask(MissionLayers.Vehicle));
        float speed = isAtVehicle ? MathF.Min(animator.Speed.Y, 0) : animator.Speed.Y;
        var next = position + (Transform.Forward * speed + shove * PressSpeed) * Clock.Delta;
        shove = Vector3.Zero;
        next.Y = Numbers.Toward(position.Y, groundHeight, ClimbSpeed * Clock.Delta);
        if (Vector3.DistanceSquared(next, position) > 1e-9f) body.MovePosition(next);
        if (turn != 0) body.MoveRotation(Rotations.Yaw(turn) * Transform.Rotation);
    }

    [InlineArray(16)]
    private struct Colliders
    {
        private Collider first;
    }
}
