using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Navigation;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Paths;

/// <summary>
/// The path requests of one kind of agent, first come first served, one start in each pass. The navigation mesh answers at once. Where it
/// has no way (stairs, roofs, landmarks) the request goes to an agent that probes the ground itself, over several passes.
/// </summary>
internal sealed class NavMeshPathfinder
{
    /// <summary>Metres from the mesh within which a start is moved onto it, where no agent could probe instead.</summary>
    private const float SampleDistance = 10;

    /// <summary>Metres within which a place counts as lying on the mesh.</summary>
    private const float OnMesh = 1;

    /// <summary>A goal farther away than this is walked toward on the mesh, even if it lies off it.</summary>
    private const float FarGoal = 40;

    /// <summary>Work that all agents together may do in a pass; see <see cref="SurveySearch.Advance"/>.</summary>
    private const int Budget = 12_000;

    private readonly Dictionary<int, PathRequest> pathRequests = new(10);
    private readonly Queue<PathRequest> pathRequestsQueue = new();
    private readonly List<(PathRequest Request, SurveySearch Agent)> pathRequestsInWork = new(10);
    private readonly Queue<SurveySearch> freeAgentsQueue = new();
    private readonly Stack<PathRequest> spareRequests = new();
    private readonly Clock clock;
    private readonly NavigationMesh mesh;
    private readonly GroundSurvey? survey;
    private readonly float requestLifetime;

    /// <param name="clock">Of the world.</param>
    /// <param name="mesh">Made for the size of these agents.</param>
    /// <param name="survey">None for those who never leave the mesh.</param>
    /// <param name="agents">How many searches may probe the ground at once.</param>
    /// <param name="requestLifetime">Seconds that a request lives after it was filed or last asked for in vain.</param>
    public NavMeshPathfinder(Clock clock, NavigationMesh mesh, GroundSurvey? survey, int agents, float requestLifetime)
    {
        (this.clock, this.mesh, this.survey, this.requestLifetime) = (clock, mesh, survey, requestLifetime);
        for (int i = 0; survey != null && i < agents; i++) freeAgentsQueue.Enqueue(new(survey));
    }

    /// <summary>Those of the location; none for agents who take no stairs.</summary>
    public KnownStairs? Stairs { get; init; }

    public bool IsContainsRequest(int id) => pathRequests.ContainsKey(id);

    public bool CreatePathRequest(int id, Vector3 from, Vector3 toPoint, bool probeGround)
    {
        if (RemovePathRequest(id)) return false;
        var request = spareRequests.TryPop(out var spare) ? spare : new();
        request.Begin(from, toPoint, probeGround);
        request.RemoveTime = clock.Now + requestLifetime;
        pathRequests.Add(id, request);
        pathRequestsQueue.Enqueue(request);
        mesh.IsWanted = true;
        return true;
    }

    public bool RemovePathRequest(int id)
    {
        if (!pathRequests.Remove(id, out var request)) return false;
        request.SetStatusFlag(PathRequestStatus.WasDelete, true);
        // One that waits or runs is put by when its turn comes.
        if (request.GetStatusOrFlags(PathRequestStatus.IsComplete | PathRequestStatus.IsBroken)) spareRequests.Push(request);
        return true;
    }

    public bool GetPointsFromPathRequest(int id, List<Vector3> points)
    {
        if (!pathRequests.TryGetValue(id, out var request) || request.GetStatusFlag(PathRequestStatus.IsBroken)) return false;
        if (!request.GetStatusFlag(PathRequestStatus.IsComplete))
        {
            request.RemoveTime = clock.Now + requestLifetime;
            return false;
        }

        points.Clear();
        points.AddRange(request.Points);
        return true;
    }

    /// <summary>One pass, in every physics step.</summary>
    public void UpdateProcess()
    {
        StartNext();
        AdvanceAgents();
        foreach (var (id, request) in pathRequests)
        {
            if (request.RemoveTime >= clock.Now || request.GetStatusFlag(PathRequestStatus.IsRunning)) continue;
            RemovePathRequest(id);
            break;
        }
    }

    private void StartNext()
    {
        while (pathRequestsQueue.TryPeek(out var first) && first.GetStatusFlag(PathRequestStatus.WasDelete))
            spareRequests.Push(pathRequestsQueue.Dequeue());
        if (!pathRequestsQueue.TryDequeue(out var request)) return;
        if (AskMesh(request)) request.SetStatusFlag(PathRequestStatus.IsComplete, true);
        // Those behind it may need no agent, so it does not hold up the queue.
        else if (survey != null && freeAgentsQueue.Count == 0) pathRequestsQueue.Enqueue(request);
        else if (survey == null || !freeAgentsQueue.Peek().Begin(request.From, request.TargetPoint))
            request.SetStatusFlag(PathRequestStatus.IsBroken, true);
        else
        {
            request.SetStatusFlag(PathRequestStatus.IsRunning, true);
            pathRequestsInWork.Add((request, freeAgentsQueue.Dequeue()));
        }
    }

    private bool AskMesh(PathRequest request)
    {
        var (from, to) = (request.From, request.TargetPoint);
        if (survey == null) return mesh.FindPath(from, to, request.Points, SampleDistance) != PathResult.None;
        bool isFar = (to - from).Flat().Length() > FarGoal;
        if (request.ProbesGround || mesh.Nearest(from, OnMesh) == null || (!isFar && mesh.Nearest(to, OnMesh) == null)) return false;
        var result = mesh.FindPath(from, to, request.Points, SampleDistance);
        // The mesh knows nothing of what stands in an open landmark.
        return (result == PathResult.Complete || (isFar && result == PathResult.Partial)) && !survey.MeetsWall(request.Points, FarGoal);
    }

    private void AdvanceAgents()
    {
        int share = Budget / Math.Max(pathRequestsInWork.Count, 1);
        for (int i = pathRequestsInWork.Count - 1; i >= 0; i--)
        {
            var (request, agent) = pathRequestsInWork[i];
            if (request.GetStatusFlag(PathRequestStatus.WasDelete)) spareRequests.Push(request);
            else if (agent.Advance(share, request.Points) is not { } result || GoesOnByStairs(request, agent, result)) continue;
            request.SetStatusFlag(PathRequestStatus.IsRunning, false);
            request.SetStatusFlag(PathRequestStatus.IsComplete, true);
            freeAgentsQueue.Enqueue(agent);
            pathRequestsInWork.RemoveAt(i);
        }
    }

    /// <summary>A search that fails below its goal begins anew toward the foot of the stairs that lead there, and then has them added.</summary>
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
