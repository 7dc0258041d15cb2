using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Traffic.Roads;

[Singleton]
public sealed class RoadManager : Component, IRoadManager
{
    [Inject] private readonly BindoraContext context = null!;

    private readonly GroundedVehicleMap groundedVehicleMap = new();
    private readonly List<RoadPoint> onTheWay = [];

    public required RoadMap CarMap { get; init; }
    public required RoadMap PedestrianMap { get; init; }

    public void PostResolved()
    {
        groundedVehicleMap.SetMap(CarMap);
        context.InjectDependenciesTo(groundedVehicleMap);
    }

    public RoadPoint? GetRoadPoint(int index, RoadMapType type) => type switch
    {
        RoadMapType.CAR => CarMap[index],
        RoadMapType.Pedestrian => PedestrianMap[index],
        _ => null,
    };

    public RoadPoint GetNextRoadPointOnTheWay(RoadPoint currentRoadPoint, Vector3 currentLookDirection, RoadMapType type)
    {
        int[] links = currentRoadPoint.LinkedPointIndexes;
        if (links.Length == 0) return currentRoadPoint;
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
}
