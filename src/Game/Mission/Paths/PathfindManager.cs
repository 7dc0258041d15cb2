/*
 * Hands each path request to one of three finders, chosen by the kind of agent, and updates them
 * all in every step. The finders are made in PostResolved, since they need the injected managers;
 * until then the array is empty and a request would fail on its index. Later calls carry only an
 * id, so the finder that holds it is searched for.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Paths;

[Singleton]
public sealed class PathfindManager : Component, IPathfindManager, IPostResolved
{
    private const float RequestLifetime = 1;
    private const int ProbingAgents = 4;

    /// <summary>Radius in metres of the narrowest gap that a giant tries.</summary>
    private const float GiantRadius = 0.55f;

    /// <summary>Metres of water through which people will wade.</summary>
    private const float WadingDepth = 0.5f;

    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IWaysUp waysUp = null!;

    /// <summary>Path finders, indexed by <see cref="RequestAgent"/>.</summary>
    private Pathfinder[] finders = [];

    public void PostResolved()
    {
        var solids = MissionLayers.Ground(World.Layers);
        // Probes half a metre above the ground: for ground at height 3 it asks about 3.5, so
        // shallower water can still be waded.
        Func<Vector3, bool> isDeep = ground => waterManager.IsInWater(ground + Vector3.UnitY * WadingDepth);
        // The order must follow the values of RequestAgent (Car 0, NPC 1, Giant 2), as these are
        // the indices used.
        finders =
        [
            new LanePathfinder(Clock, roadManager, RequestLifetime),
            new NavMeshPathfinder(Clock, World.Navigation[NavigationKinds.People], new(World, solids, isDeep), ProbingAgents, RequestLifetime) { Stairs = new(waysUp) },
            // Where their own mesh ends, giants squeeze through, but not into gaps that only people fit.
            new NavMeshPathfinder(Clock, World.Navigation[NavigationKinds.Giants], new(World, solids, isDeep, GiantRadius), agents: 1, RequestLifetime),
        ];
    }

    /// <summary>
    /// Use an id for one kind of agent at a time: each finder checks only its own ids, and FinderOf
    /// stops at the first match.
    /// </summary>
    public bool CreatePathRequest(int id, Vector3 from, Vector3 toPoint, RequestAgent agent, bool probeGround = false, Vector3 heading = default)
        => finders[(int)agent].CreatePathRequest(id, from, toPoint, heading, probeGround);

    /// <summary>
    /// An unknown id gives false and leaves the list untouched.
    /// </summary>
    public bool GetPointsFromPathRequest(int id, List<Vector3> points) => FinderOf(id)?.GetPointsFromPathRequest(id, points) == true;

    public bool RemovePathRequest(int id) => FinderOf(id)?.RemovePathRequest(id) == true;

    public bool IsContainsRequest(int id) => FinderOf(id) != null;

    protected override void OnStep()
    {
        foreach (var finder in finders) finder.UpdateProcess();
    }

    private Pathfinder? FinderOf(int id)
    {
        foreach (var finder in finders)
            if (finder.IsContainsRequest(id)) return finder;
        return null;
    }
}
