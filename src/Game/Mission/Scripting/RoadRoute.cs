using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Scripting;

/// <summary>Shortest paths along pavements or lanes, for whoever obeys their directions.</summary>
public static class RoadRoute
{
    /// <summary>Finds the route from the point nearest to the start to the reachable one nearest to the goal. Empty on an empty map.</summary>
    public static List<RoadPoint> Find(RoadMap map, Vector3 from, Vector3 to)
    {
        var starts = Enumerable.Range(0, map.Count).Where(i => map[i].LinkedPointIndexes.Length > 0 && !map[i].Parking).ToList();
        if (starts.Count == 0) return [];
        int start = starts.MinBy(i => Vector3.Distance(map[i].Point, from));

        // Dijkstra's search over the whole map: a script asks once, and can wait a millisecond.
        var cameFrom = new Dictionary<int, int>();
        var open = new PriorityQueue<(int Point, int Before), float>([((start, -1), 0)]);
        while (open.TryDequeue(out var step, out float length))
        {
            if (!cameFrom.TryAdd(step.Point, step.Before)) continue;
            foreach (int next in map[step.Point].LinkedPointIndexes)
                open.Enqueue((next, step.Point), length + Vector3.Distance(map[step.Point].Point, map[next].Point));
        }

        var route = new List<RoadPoint>();
        for (int at = cameFrom.Keys.MinBy(i => (map[i].Point - to).Flat().LengthSquared()); at >= 0; at = cameFrom[at]) route.Add(map[at]);
        route.Reverse();
        return route;
    }
}
