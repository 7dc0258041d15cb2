using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Paths;

/// <summary>Kinds of agents that request paths.</summary>
public enum RequestAgent { Car = 0, NPC = 1, Giant = 2 }

/// <summary>
/// Finds paths within a time budget: for people over the ground, for cars along the lanes. Add a request under an id of your own, poll it for its
/// points, then remove it.
/// </summary>
public interface IPathfindManager : IBean
{
    /// <summary>Adds a request. False if the id had one: that is removed and none is added, so call again.</summary>
    /// <param name="id">The caller's runtime id.</param>
    /// <param name="from">Where the way starts.</param>
    /// <param name="toPoint">Where it should end. It ends as near as one can get.</param>
    /// <param name="agent">Who will use it.</param>
    /// <param name="probeGround">Distrusts the navigation mesh, for a walker who got stuck on one of its ways.</param>
    /// <param name="heading">Which way a car looks, so that it need not turn round.</param>
    bool CreatePathRequest(int id, Vector3 from, Vector3 toPoint, RequestAgent agent, bool probeGround = false, Vector3 heading = default);

    /// <summary>Replaces the list by the corners of the path, start first. False while there is none; the call keeps the request alive.</summary>
    bool GetPointsFromPathRequest(int id, List<Vector3> points);

    bool RemovePathRequest(int id);

    /// <summary>False once a request has expired, as one does that starts far from any ground.</summary>
    bool IsContainsRequest(int id);
}
