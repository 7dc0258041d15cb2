using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Traffic.Gps;

/// <summary>A place on a road, between two points of the map.</summary>
public readonly record struct GpsPlace(Vector3 Position, int From, int To);

/// <summary>The lanes as routes see them: every link leads both ways. The lanes' own links stay as they are.</summary>
public sealed class GpsMap
{
    public GpsMap(RoadMap lanes)
    {
        var links = new List<int>[lanes.Count];
        Points = new Vector3[lanes.Count];
        for (int i = 0; i < lanes.Count; i++) (Points[i], links[i]) = (lanes[i].Point, [.. lanes[i].LinkedPointIndexes]);
        for (int i = 0; i < lanes.Count; i++)
            foreach (int next in lanes[i].LinkedPointIndexes)
                if (!links[next].Contains(i)) links[next].Add(i);
        Links = Array.ConvertAll(links, list => list.ToArray());
    }

    public Vector3[] Points { get; }

    public int[][] Links { get; }

    /// <summary>None where there is no road at all.</summary>
    public GpsPlace? FindNearest(Vector3 target)
    {
        GpsPlace? nearest = null;
        float least = float.MaxValue;
        for (int i = 0; i < Points.Length; i++)
            foreach (int next in Links[i])
            {
                if (next < i) continue;
                var along = Points[next] - Points[i];
                var foot = Points[i] + along * (Vector3.Dot(target - Points[i], along) / MathF.Max(along.LengthSquared(), 1e-6f)).Clamp01();
                float distance = Vector3.DistanceSquared(foot, target);
                if (distance < least) (nearest, least) = (new(foot, i, next), distance);
            }
        return nearest;
    }
}
