using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Paths;

/// <summary>
/// Finds paths for people. The navmesh answers at once. Where it has no path (stairs, roofs, landmarks) the request goes to an agent that probes the
/// ground itself, over several updates.
/// </summary>
internal sealed class NavMeshPathfinder : Pathfinder
{
    /// <summary>Distance in metres within which a start is moved onto the mesh, where no agent could probe instead.</summary>
    private const float SampleDistance = 10;

    /// <summary>Metres within which a place counts as lying on the mesh.</summary>
    private const float OnMesh = 1;

    /// <summary>Metres above the mesh from which on a goal no longer jumps there, but stands on something: a footbridge, or the head of stairs.</summary>
    private const float HighestJump = 2;

    /// <summary>Distance in metres beyond which a goal is approached on the mesh, even if it lies off it.</summary>
    private const float FarGoal = 40;

    /// <summary>Work that all agents together may do in a pass; see <see cref="SurveySearch.Advance"/>.</summary>
    private const int Budget = 5_000;

    private readonly List<(PathRequest Request, SurveySearch Agent)> pathRequestsInWork = new(10);

    /// <summary>PERF: a stack, so that the agent whose lists have already grown is the next to search.</summary>
    private readonly Stack<SurveySearch> freeAgents = new();

    private readonly NavigationMesh mesh;
    private readonly GroundSurvey survey;

    /// <param name="clock">Of the world.</param>
    /// <param name="mesh">Made for the size of these agents.</param>
    /// <param name="survey">Probes what the mesh does not know.</param>
    /// <param name="agents">How many searches may probe the ground at once.</param>
    /// <param name="requestLifetime">Seconds that a request lives after it was filed or last asked for in vain.</param>
    public NavMeshPathfinder(Clock clock, NavigationMesh mesh, GroundSurvey survey, int agents, float requestLifetime) : base(clock, requestLifetime)
    {
        (this.mesh, this.survey) = (mesh, survey);
        for (int i = 0; i < agents; i++) freeAgents.Push(new(survey));
    }

    /// <summary>Stairs of the location.</summary>
    public KnownStairs? Stairs { get; init; }

    public override void UpdateProcess()
    {
        base.UpdateProcess();
        AdvanceAgents();
    }

    protected override void Start(PathRequest request)
    {
        if (AskMesh(request)) request.SetStatusFlag(PathRequestStatus.IsComplete, true);
        // Those behind it may need no agent, so it does not hold up the queue.
        else if (freeAgents.Count == 0) PutOff(request);
        else if (!freeAgents.Peek().Begin(request.From, request.TargetPoint)) request.SetStatusFlag(PathRequestStatus.IsBroken, true);
        else
        {
            request.SetStatusFlag(PathRequestStatus.IsRunning, true);
            pathRequestsInWork.Add((request, freeAgents.Pop()));
        }
    }

    private bool AskMesh(PathRequest request)
    {
        var (from, to) = (request.From, request.TargetPoint);
        bool isFar = (to - from).Flat().Length() > FarGoal;
        if (request.ProbesGround || mesh.Nearest(from, OnMesh) == null || (!isFar && !IsOnMesh(to))) return false;
        var result = mesh.FindPath(from, to, request.Points, SampleDistance);
        // The mesh knows nothing of what stands in an open landmark.
        return (result == PathResult.Complete || (isFar && result == PathResult.Partial)) && !survey.MeetsWall(request.Points, FarGoal);
    }

    private bool IsOnMesh(Vector3 goal) => mesh.Nearest(goal, OnMesh) is { } ground && goal.Y - ground.Y < HighestJump;

    private void AdvanceAgents()
    {
        int share = Budget / Math.Max(pathRequestsInWork.Count, 1);
        for (int i = pathRequestsInWork.Count - 1; i >= 0; i--)
        {
            var (request, agent) = pathRequestsInWork[i];
            if (request.GetStatusFlag(PathRequestStatus.WasDelete)) Spare(request);
            else if (agent.Advance(share, request.Points) is not { } result || GoesOnByStairs(request, agent, result)) continue;
            request.SetStatusFlag(PathRequestStatus.IsRunning, false);
            request.SetStatusFlag(PathRequestStatus.IsComplete, true);
            freeAgents.Push(agent);
            pathRequestsInWork.RemoveAt(i);
        }
    }

    /// <summary>Restarts a search that fails below its goal toward the foot of the stairs that lead there, and then appends them.</summary>
    private bool GoesOnByStairs(PathRequest request, SurveySearch agent, PathResult result)
    {
        int next = 1;
        if (request.Stairs == null)
        {
            if (result == PathResult.Complete || (request.Stairs = Stairs?.Find(request.From, request.TargetPoint)) == null) return false;
            next = KnownStairs.NextPoint(request.Stairs, request.From);
            if (next == 0) return agent.Begin(request.From, request.Stairs[0], alongWalls: true);
            request.Points.RemoveRange(1, request.Points.Count - 1);
        }
        else if (result != PathResult.Complete) return false;

        for (; next < request.Stairs.Count; next++) request.Points.Add(request.Stairs[next]);
        return false;
    }
}
