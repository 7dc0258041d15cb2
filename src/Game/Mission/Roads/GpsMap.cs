using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.City.Paths;
using Halyard.Game.Common.Helpers;

namespace Halyard.Game.Mission.Roads;

/// <summary>A position on a road, between two points of the graph.</summary>
public readonly record struct GpsPlace(Vector3 Position, int From, int To);

/// <param name="To">Its place among the points.</param>
/// <param name="Cost">Of each of its metres.</param>
public readonly record struct GpsLink(int To, float Cost);

/// <summary>The road graph for routes, in which every link leads both ways, but costs more against the traffic. The lanes' own links stay as they are.</summary>
public sealed class GpsMap
{
    /// <summary>The links of all points, one point after the other, and where those of each begin.</summary>
    private readonly GpsLink[] links;
    private readonly int[] starts;

    private readonly float longestLink;
    private readonly RoadLevels levels;

    private GpsMap(RoadMap lanes, List<GpsLink>[] linksOf, RoadLevels? levels)
    {
        this.levels = levels ?? new();
        Points = new Vector3[lanes.Count];
        starts = new int[lanes.Count + 1];
        for (int i = 0; i < lanes.Count; i++) (Points[i], starts[i + 1]) = (lanes[i].Point, starts[i] + linksOf[i].Count);
        links = [.. linksOf.SelectMany(list => list)];
        for (int i = 0; i < lanes.Count; i++)
            foreach (var (next, _) in LinksOf(i)) longestLink = MathF.Max(longestLink, Vector3.Distance(Points[i], Points[next]));
    }

    public Vector3[] Points { get; }

    public ReadOnlySpan<GpsLink> LinksOf(int point) => links.AsSpan(starts[point]..starts[point + 1]);

    /// <summary>The map for a line that the player sees: it leads with the traffic, and turns at a junction where that saves a long way round.</summary>
    public static GpsMap ForRoutes(RoadMap lanes, RoadLevels? levels = null) => new(lanes, FindLinks(lanes, costAgainst: 10), levels);

    /// <summary>The map for a car in a chase, which takes turns that traffic may not, and drives against the traffic if that saves much.</summary>
    public static GpsMap ForChases(RoadMap lanes, RoadLevels? levels = null)
    {
        const float costAgainst = 2;
        var (links, before) = (FindLinks(lanes, costAgainst), new List<int>[lanes.Count]);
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
                if (!lanes[exit].IsCrossing && !LeadsIn(exit) && !links[i].Exists(link => link.To == exit)) links[i].Add(new(exit, 1));
        }
        return new(lanes, links, levels);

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

    /// <summary>The link nearest to a place, of those that can lead to it. None where there is no such road.</summary>
    // PERF: compiled in full at once. The quick first version is replaced in the middle of its first long search, and the first car would wait for that.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public GpsPlace? FindNearest(Vector3 target)
    {
        GpsPlace? nearest = null;
        float least = float.MaxValue;
        for (int i = 0; i < Points.Length; i++)
        {
            if (!MayReach(i, target, least)) continue;
            foreach (var (next, _) in LinksOf(i))
            {
                if (next < i) continue;
                var foot = FootOn(i, next, target);
                float distance = Vector3.Distance(foot, target);
                if (distance < least && levels.Serves(foot, target)) (nearest, least) = (new(foot, i, next), distance);
            }
        }
        return nearest;
    }

    /// <summary>Whether a link of a point may come so near to a place. PERF: a look at all links of a city takes a millisecond.</summary>
    public bool MayReach(int point, Vector3 place, float distance)
    {
        float most = distance + longestLink;
        return Vector3.DistanceSquared(Points[point], place) <= most * most;
    }

    /// <summary>Finds the place on a link that is nearest to something, if it is so near and the road can lead there.</summary>
    public bool Reaches(int from, int to, Vector3 target, float distance, out Vector3 foot)
    {
        foot = FootOn(from, to, target);
        return Vector3.Distance(foot, target) <= distance && levels.Serves(foot, target);
    }

    private Vector3 FootOn(int from, int to, Vector3 target) => VelmorUtils.ProjectPointLine(target, Points[from], Points[to]);

    /// <summary>All links, both ways.</summary>
    private static List<GpsLink>[] FindLinks(RoadMap lanes, float costAgainst)
    {
        var links = new List<GpsLink>[lanes.Count];
        for (int i = 0; i < lanes.Count; i++) links[i] = [.. lanes[i].LinkedPointIndexes.Select(next => new GpsLink(next, 1))];
        for (int i = 0; i < lanes.Count; i++)
            foreach (int next in lanes[i].LinkedPointIndexes)
                if (!links[next].Exists(link => link.To == i)) links[next].Add(new(i, costAgainst));
        return links;
    }
}
