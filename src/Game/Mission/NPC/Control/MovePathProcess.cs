using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Time;
using Halyard.Game.Mission.Paths;

namespace Halyard.Game.Mission.NPC.Control;

/// <summary>Follows a path to a goal that may move: it requests paths, steers to the next corner, and detects when its walker is stuck.</summary>
public sealed class MovePathProcess(int pathId, IPathfindManager pathfindManager, Clock clock, RequestAgent agent = RequestAgent.NPC)
{
    private const float DefaultStopDistance = 1.5f;

    /// <summary>Movement of the goal in metres that needs a new path, and the seconds after which one is requested in any case.</summary>
    private const float GoalTolerance = 2, RefreshSeconds = 5;

    /// <summary>Metres between the end of a path and its goal from which nobody there could be struck, in all and upward.</summary>
    private const float OutOfReach = 2.5f, TooHigh = 1.8f;

    /// <summary>Seconds without a path after which there is none.</summary>
    private const float VainSeconds = 1.8f;

    /// <summary>Distance at which a corner counts as passed, and the larger one for a walker who is level with it.</summary>
    private const float AtCorner = 0.3f, NearCorner = 1;

    /// <summary>Distance in metres and time in seconds by which a stuck walker is detected.</summary>
    private const float StuckMetres = 0.4f, StuckSeconds = 1.5f;

    private readonly List<Vector3> waypointsToTarget = new(32);
    private Vector3? endPoint;
    private int currentWaypointIndex;
    private double getPathTime;
    private float currentStopDistance = DefaultStopDistance;
    private bool isNewRequestCreated, endsShort;
    private Vector3 progressPlace;
    private double progressTime, startTime;

    /// <summary>The goal; none while he is to stand.</summary>
    public Vector3? MovementPoint { get; private set; }

    /// <summary>Whether a path has been found. It leads round all walls, so nobody has to look for them.</summary>
    public bool HasPath => waypointsToTarget.Count > 0;

    /// <summary>
    /// Whether no way leads to the goal, which may be on a roof without stairs: the path ends short of it, or is searched for in vain.
    /// </summary>
    public bool FallsShort => HasPath ? endsShort : MovementPoint != null && clock.Now - startTime > VainSeconds;

    public IReadOnlyList<Vector3> GetPoints() => waypointsToTarget;

    /// <param name="from">Where he is.</param>
    /// <param name="point">None stops him.</param>
    /// <param name="stopDistance">0 or less for the usual one.</param>
    public void SetMovementPoint(Vector3 from, Vector3? point, float stopDistance)
    {
        if (MovementPoint == null) (progressPlace, progressTime, startTime) = (from, clock.Now, clock.Now);
        // A path serves a goal that moves on, also while it is searched for, but not another goal.
        else if (point is { } next && Vector3.Distance(MovementPoint.Value, next) > GoalTolerance)
        {
            ForgetPath();
            startTime = clock.Now;
        }

        (MovementPoint, currentStopDistance) = (point, stopDistance > 0 ? stopDistance : DefaultStopDistance);
        if (point is not { } goal) ForgetPath();
        else if (endPoint == null || Vector3.Distance(goal, endPoint.Value) > GoalTolerance) Request(from, probeGround: false);
    }

    public void ProcessUpdate()
    {
        if (!isNewRequestCreated) return;
        if (pathfindManager.GetPointsFromPathRequest(pathId, waypointsToTarget))
        {
            pathfindManager.RemovePathRequest(pathId);
            currentWaypointIndex = Math.Min(1, waypointsToTarget.Count - 1);
            endsShort = HasPath && endPoint is { } goal && goal - waypointsToTarget[^1] is var rest && (rest.Length() > OutOfReach || rest.Y > TooHigh);
        }
        else if (pathfindManager.IsContainsRequest(pathId)) return;

        (isNewRequestCreated, getPathTime) = (false, clock.Now);
    }

    /// <summary>The point to steer to. The last leg leads to where the goal is now.</summary>
    public Vector3? CalculateMovementPoint(Vector3 position)
    {
        if (MovementPoint == null) return null;
        if (IsEndPointReached(position) || Vector3.Distance(position, progressPlace) > StuckMetres)
            (progressPlace, progressTime) = (position, clock.Now);
        bool isStuck = clock.Now - progressTime > StuckSeconds;
        if (isStuck) progressTime = clock.Now;
        if (isStuck || clock.Now - getPathTime >= RefreshSeconds) Request(position, probeGround: isStuck);

        while (HasPath && currentWaypointIndex < waypointsToTarget.Count && IsPassed(currentWaypointIndex, position)) currentWaypointIndex++;
        // A way that ends short of the goal is walked to its end.
        int last = waypointsToTarget.Count - 1;
        bool isOnLastLeg = !HasPath || currentWaypointIndex > last
            || (currentWaypointIndex == last && Vector3.Distance(waypointsToTarget[last], MovementPoint.Value) <= GoalTolerance);
        return isOnLastLeg ? MovementPoint : waypointsToTarget[currentWaypointIndex];
    }

    public bool IsEndPointReached(Vector3 position) => MovementPoint is { } goal && Vector3.Distance(position, goal) <= currentStopDistance;

    public bool IsFarToNavmeshMovepoint(Vector3 position, Vector3 movePoint) => !HasPath || Vector3.Distance(position, movePoint) > GoalTolerance;

    private void ForgetPath()
    {
        if (isNewRequestCreated) pathfindManager.RemovePathRequest(pathId);
        (endPoint, isNewRequestCreated) = (null, false);
        waypointsToTarget.Clear();
    }

    /// <summary>Requests a path. A running request is left to finish: replacing it whenever the goal moves, he might never get one.</summary>
    private void Request(Vector3 from, bool probeGround)
    {
        if (isNewRequestCreated) return;
        endPoint = MovementPoint;
        isNewRequestCreated = pathfindManager.CreatePathRequest(pathId, from, endPoint!.Value, agent, probeGround);
    }

    private bool IsPassed(int index, Vector3 position)
    {
        var corner = waypointsToTarget[index];
        var offset = (position - corner).Flat();
        var leg = (corner - waypointsToTarget[Math.Max(index - 1, 0)]).Flat().Unit();
        return offset.Length() < AtCorner || (offset.Length() < NearCorner && Vector3.Dot(offset, leg) > -AtCorner / 2);
    }
}
