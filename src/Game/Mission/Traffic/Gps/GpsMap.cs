using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Traffic.Gps;

/// <summary>A place on a road, between two points of the map.</summary>
public readonly record struct GpsPlace(Vector3 Position, int From, int To);

/// <summary>The lanes as somebody sees them who is not bound by their rules. The lanes' own links stay as they are.</summary>
public sealed class GpsMap
{
    private GpsMap(RoadMap lanes, List<int>[] links)
    {
        Points = new Vector3[lanes.Count];
        for (int i = 0; i < lanes.Count; i++) Points[i] = lanes[i].Point;
        Links = Array.ConvertAll(links, list => list.ToArray());
    }

    public Vector3[] Points { get; }

    public int[][] Links { get; }

    /// <summary>For a line on the map: every link leads both ways.</summary>
    public static GpsMap ForRoutes(RoadMap lanes)
    {
        var links = LinksOf(lanes);
        for (int i = 0; i < lanes.Count; i++)
            foreach (int next in lanes[i].LinkedPointIndexes)
                if (!links[next].Contains(i)) links[next].Add(i);
        return new(lanes, links);
    }

    /// <summary>For a car in a chase: it keeps to the lanes' directions, but takes every turn at a junction, also those that traffic may not.</summary>
    public static GpsMap ForChases(RoadMap lanes)
    {
        var (links, before) = (LinksOf(lanes), new List<int>[lanes.Count]);
        for (int i = 0; i < lanes.Count; i++) before[i] = [];
        for (int i = 0; i < lanes.Count; i++)
            foreach (int next in lanes[i].LinkedPointIndexes) before[next].Add(i);
        var junction = new HashSet<int>();
        for (int i = 0; i < lanes.Count; i++)
        {
            if (!LeadsIn(i)) continue;
            junction.Clear();
            Flood(i);
            foreach (int exit in junction)
                if (!lanes[exit].IsCrossing && !LeadsIn(exit) && !links[i].Contains(exit)) links[i].Add(exit);
        }
        return new(lanes, links);

        bool LeadsIn(int point) => !lanes[point].IsCrossing && Array.Exists(lanes[point].LinkedPointIndexes, next => lanes[next].IsCrossing);

        // From a lane that leads in over all that cross the junction to the lanes that lead out, and back from those.
        void Flood(int point)
        {
            if (!junction.Add(point)) return;
            foreach (int next in lanes[point].LinkedPointIndexes)
                if (lanes[next].IsCrossing || lanes[point].IsCrossing) Flood(next);
            foreach (int previous in before[point])
                if (lanes[previous].IsCrossing || lanes[point].IsCrossing) Flood(previous);
        }
    }

    /// <summary>None where there is no road at all.</summary>
    public GpsPlace? FindNearest(Vector3 target)
    {
        GpsPlace? nearest = null;
        float least = float.MaxValue;
        for (int i = 0; i < Points.Length; i++)
            foreach (int next in Links[i])
            {
                var foot = FootOn(i, next, target);
                float distance = Vector3.DistanceSquared(foot, target);
                if (distance < least) (nearest, least) = (new(foot, i, next), distance);
            }
        return nearest;
    }

    /// <summary>The place on a link that is nearest to something.</summary>
    public Vector3 FootOn(int from, int to, Vector3 target)
    {
        var along = Points[to] - Points[from];
        return Points[from] + along * (Vector3.Dot(target - Points[from], along) / MathF.Max(along.LengthSquared(), 1e-6f)).Clamp01();
    }

    private static List<int>[] LinksOf(RoadMap lanes)
    {
        var links = new List<int>[lanes.Count];
        for (int i = 0; i < lanes.Count; i++) links[i] = [.. lanes[i].LinkedPointIndexes];
        return links;
    }
}
