using System.Numerics;
using Halyard.Engine.Time;

namespace Halyard.Game.Mission.Paths;

/// <summary>A queue of path requests for one kind of agent, of which one is started in each update.</summary>
/// <param name="clock">Of the world.</param>
/// <param name="requestLifetime">Seconds that a request lives after it was filed or last asked for in vain.</param>
internal abstract class Pathfinder(Clock clock, float requestLifetime)
{
    private readonly Dictionary<int, PathRequest> pathRequests = new(10);
    private readonly Queue<PathRequest> pathRequestsQueue = new();
    private readonly Stack<PathRequest> spareRequests = new();

    public bool IsContainsRequest(int id) => pathRequests.ContainsKey(id);

    public bool CreatePathRequest(int id, Vector3 from, Vector3 toPoint, Vector3 heading, bool probeGround)
    {
        if (RemovePathRequest(id)) return false;
        var request = spareRequests.TryPop(out var spare) ? spare : new();
        request.Begin(from, toPoint, heading, probeGround);
        request.RemoveTime = clock.Now + requestLifetime;
        pathRequests.Add(id, request);
        pathRequestsQueue.Enqueue(request);
        return true;
    }

    public bool RemovePathRequest(int id)
    {
        if (!pathRequests.Remove(id, out var request)) return false;
        request.SetStatusFlag(PathRequestStatus.WasDelete, true);
        // A request that waits or runs goes back to the pool when its turn comes.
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

    /// <summary>Processes waiting requests, once a physics step.</summary>
    public virtual void UpdateProcess()
    {
        while (pathRequestsQueue.TryPeek(out var first) && first.GetStatusFlag(PathRequestStatus.WasDelete)) Spare(pathRequestsQueue.Dequeue());
        if (pathRequestsQueue.TryDequeue(out var request)) Start(request);
        foreach (var (id, old) in pathRequests)
        {
            if (old.RemoveTime >= clock.Now || old.GetStatusFlag(PathRequestStatus.IsRunning)) continue;
            RemovePathRequest(id);
            break;
        }
    }

    /// <summary>Answers a request, breaks it, gives it to an agent or puts it off.</summary>
    protected abstract void Start(PathRequest request);

    protected void PutOff(PathRequest request) => pathRequestsQueue.Enqueue(request);

    protected void Spare(PathRequest request) => spareRequests.Push(request);
}
