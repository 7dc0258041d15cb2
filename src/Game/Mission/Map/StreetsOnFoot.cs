using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine;
using Halyard.Engine.Navigation;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Map;

/// <summary>Finds places in the streets for people who shall meet the hero.</summary>
public static class StreetsOnFoot
{
    /// <summary>Metres within which pavements count.</summary>
    private const float FarthestPavement = 150;

    /// <summary>Points to which no way is found before the others are taken as they are: each costs a long search.</summary>
    private const int MostDeadEnds = 12;

    /// <summary>
    /// The points of streets and pavements round a place, nearest first: none in a tunnel below, and those to which no way on foot is known come
    /// last. Ways are searched as the points are taken.
    /// </summary>
    public static IEnumerable<RoadPoint> Find(World world, IRoadManager roads, Vector3 from, float minimumDistance)
    {
        var points = new List<RoadPoint>();
        roads.GetGroundedVehicleMap().GetActivePointsByDistance(points, from, minimumDistance * minimumDistance);
        for (int i = 0; i < roads.GetCountRoadPoints(RoadMapType.Pedestrian); i++)
            if (roads.GetRoadPoint(i, RoadMapType.Pedestrian) is { IsGuard: false } point && Vector3.Distance(point.Point, from) is var distance
                && distance >= minimumDistance && distance < FarthestPavement)
                points.Add(point);
        points.RemoveAll(point => roads.GetGroundedVehicleMap().Levels.IsBelowGround(point.Point));
        points.Sort((a, b) => Vector3.DistanceSquared(a.Point, from).CompareTo(Vector3.DistanceSquared(b.Point, from)));

        var ways = world.Navigation[NavigationKinds.People];
        var outOfReach = new List<RoadPoint>();
        var corners = new List<Vector3>();
        foreach (var point in points)
            if (outOfReach.Count == MostDeadEnds || ways.FindPath(from, point.Point, corners) != PathResult.Partial) yield return point;
            else outOfReach.Add(point);
        foreach (var point in outOfReach) yield return point;
    }
}
