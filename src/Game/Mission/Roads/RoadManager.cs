/*
 * Keeps the car and pedestrian graphs, and a vehicle map fed from the car graph. PostResolved
 * registers Take, which replaces both graphs and passes the new car graph on when a location
 * arrives; until then both are empty. The queries choose a graph by RoadMapType.
 */
using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Roads;

/// <summary>Provides the roads of the loaded location.</summary>
[Singleton]
public sealed class RoadManager : Component, IRoadManager
{
    [Inject] private readonly BindoraContext context = null!;
    [Inject] private readonly ILoadSceneManager loadSceneManager = null!;

    private readonly GroundedVehicleMap groundedVehicleMap = new();
    /// <summary>
    /// Scratch list that GetNextRoadPointOnTheWay clears and refills, so its calls must not
    /// overlap.
    /// </summary>
    private readonly List<RoadPoint> onTheWay = [];

    public RoadMap CarMap { get; private set; } = new([]);
    public RoadMap PedestrianMap { get; private set; } = new([]);

    public void PostResolved()
    {
        context.InjectDependenciesTo(groundedVehicleMap);
        loadSceneManager.OnLocation(location => Take(location.Find<RoadNetwork>()));
    }

    public RoadPoint? GetRoadPoint(int index, RoadMapType type) => type switch
    {
        RoadMapType.CAR => CarMap[index],
        RoadMapType.Pedestrian => PedestrianMap[index],
        _ => null,
    };

    /// <summary>
    /// A link leads onwards if it lies less than 90 degrees off the look direction. If none does,
    /// any link is picked, so a dead end leads back; a point without links returns itself.
    /// </summary>
    public RoadPoint GetNextRoadPointOnTheWay(RoadPoint currentRoadPoint, Vector3 currentLookDirection, RoadMapType type)
    {
        int[] links = currentRoadPoint.LinkedPointIndexes;
        if (links.Length == 0) return currentRoadPoint;
        // Unlike in GetRoadPoint, an unknown type falls back to cars.
        var map = type == RoadMapType.Pedestrian ? PedestrianMap : CarMap;
        onTheWay.Clear();
        foreach (int link in links)
            if (Vector3.Dot((map[link].Point - currentRoadPoint.Point).Unit(), currentLookDirection) > 0) onTheWay.Add(map[link]);
        return onTheWay.Count > 0 ? World.Random.Pick(onTheWay) : map[World.Random.Pick(links)];
    }

    public int GetCountRoadPoints(RoadMapType type) => type switch
    {
        RoadMapType.CAR => CarMap.Count,
        RoadMapType.Pedestrian => PedestrianMap.Count,
        _ => 0,
    };

    public GroundedVehicleMap GetGroundedVehicleMap() => groundedVehicleMap;

    internal void Take(RoadNetwork? network)
    {
        // Without a network both graphs become empty, so no points of an earlier location remain.
        CarMap = network?.CarMap ?? new([]);
        PedestrianMap = network?.PedestrianMap ?? new([]);
        groundedVehicleMap.SetMap(CarMap, World.Failures, network?.Levels);
    }
}
