using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;

namespace Halyard.Engine.Navigation;

/// <summary>
/// A path-finding agent. Finds a path for its object and steers along it. With a speed it also moves the object; without one the object walks by
/// itself, and the agent tracks its position.
/// </summary>
public sealed class NavigationAgent : Component
{
    /// <summary>Distance at which a corner counts as passed, and distance from the path at which a new one is searched.</summary>
    private const float CornerReach = 0.35f, StrayLimit = 2;

    /// <summary>Movement of the goal, in metres, that needs no new path.</summary>
    private const float GoalTolerance = 0.2f;
    private const double PlanInterval = 0.25;

    private readonly List<Vector3> corners = [];
    private Vector3? destination;
    private Vector3 plannedFor;
    private double plannedAt = double.NegativeInfinity;
    private int next;

    /// <summary>Index of the navmesh that the agent walks on.</summary>
    public int Kind { get; set; }

    /// <summary>Speed in metres a second; 0 for an agent that only steers.</summary>
    public float Speed { get; set; }

    public bool IsStopped { get; set; }

    /// <summary>Whether the agent stands on the navmesh.</summary>
    public bool IsOnMesh { get; private set; }

    public bool IsPathPending { get; private set; }

    /// <summary>The agent's velocity, or the desired one where it only steers.</summary>
    public Vector3 Velocity { get; private set; }

    /// <summary>The next corner of the path; the object's own position where there is none.</summary>
    public Vector3 SteeringTarget => next < corners.Count ? corners[next] : Transform.Position;

    public Vector3? Destination
    {
        get => destination;
        set
        {
            if (value is { } place && !place.IsFinite()) return;
            destination = value;
            if (value == null) Forget();
            else if (corners.Count == 0 || Vector3.Distance(value.Value, plannedFor) > GoalTolerance) IsPathPending = true;
        }
    }

    /// <summary>Remaining length of the path in metres.</summary>
    public float RemainingDistance
    {
        get
        {
            var place = Transform.Position;
            float sum = 0;
            for (int i = next; i < corners.Count; i++)
            {
                sum += MathF.Sqrt(Triangles2D.FlatDistance(place, corners[i]));
                place = corners[i];
            }
            return sum;
        }
    }

    /// <summary>Moves agent and object to the nearest walkable point within reach; false if there is none.</summary>
    public bool Place(Vector3 place, float reach = 2)
    {
        Forget();
        var found = World.Navigation[Kind].Nearest(place, reach);
        IsOnMesh = found != null;
        if (found is { } ground && Speed > 0) Transform.Position = ground;
        IsPathPending = IsOnMesh && destination != null;
        return IsOnMesh;
    }

    protected override void OnStep()
    {
        Velocity = Vector3.Zero;
        if (!IsOnMesh || destination == null) return;
        var place = Transform.Position;
        if (IsPathPending || HasStrayed(place)) Plan(place);
        while (next < corners.Count && Triangles2D.FlatDistance(place, corners[next]) < Reach * Reach) next++;
        if (IsStopped || next == corners.Count) return;
        var way = (corners[next] - place).Flat();
        Velocity = way.Unit() * Speed;
        if (Speed <= 0) return;
        float share = MathF.Min(1, Speed * Clock.Step / way.Length());
        Transform.Position = Vector3.Lerp(place, corners[next], share);
    }

    protected override void OnDisable()
    {
        destination = null;
        IsOnMesh = false;
        Forget();
    }

    /// <summary>Distance at which the next corner counts as reached, which is smaller for the goal.</summary>
    private float Reach => next == corners.Count - 1 ? 0.05f : CornerReach;

    private bool HasStrayed(Vector3 place)
    {
        if (next == 0 || next >= corners.Count) return false;
        var onWay = Triangles2D.NearestOnLine(corners[next - 1], corners[next], place);
        return Triangles2D.FlatDistance(onWay, place) > StrayLimit * StrayLimit;
    }

    private void Plan(Vector3 place)
    {
        if (corners.Count > 0 && Clock.Now - plannedAt < PlanInterval) return;
        IsPathPending = false;
        plannedAt = Clock.Now;
        plannedFor = destination!.Value;
        World.Navigation[Kind].FindPath(place, plannedFor, corners);
        next = Math.Min(1, corners.Count);
    }

    private void Forget()
    {
        corners.Clear();
        next = 0;
        Velocity = Vector3.Zero;
        IsPathPending = false;
    }
}
