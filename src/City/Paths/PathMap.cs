/*
 * Builds a graph of points whose links are indices into one shared list. Derived maps place points
 * with Add, then connect them with Link, one direction per call. Connected and Nearest search
 * whatever has been added by then.
 */
using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Streets;

namespace Halyard.City.Paths;

/// <summary>A directed graph of points that cars or people follow through the city.</summary>
public abstract class PathMap(Ground ground)
{
    /// <summary>
    /// Append only: each Id is the point's position here, so removing or reordering entries would
    /// misdirect the links.
    /// </summary>
    public List<PathPoint> Points { get; } = [];

    protected Ground Ground => ground;

    /// <summary>The strongly connected component of the first moving point.</summary>
    public HashSet<int> Connected()
    {
        var back = Points.Select(_ => new List<int>()).ToArray();
        foreach (var point in Points)
            foreach (int link in point.Links) back[link].Add(point.Id);
        // Throws when the map holds no point other than parking places.
        int first = Points.First(point => !point.IsParking).Id;
        var found = Reach(first, i => Points[i].Links);
        // Keeps points that also lead back to the first: with links 0 to 1, 1 to 0 and 1 to 2,
        // point 2 drops out.
        found.IntersectWith(Reach(first, i => back[i]));
        return found;
    }

    public PathPoint Nearest(Vector2 at)
    {
        PathPoint? best = null;
        float least = float.MaxValue;
        foreach (var point in Points)
        {
            float away = Vector2.DistanceSquared(at, point.Ground);
            if (point.IsParking || away >= least) continue;
            (best, least) = (point, away);
        }
        // Null, despite the signature, if there are only parking places or no points.
        return best!;
    }

    /// <summary>Adds a point beside the middle of a street, on the road or on the ground.</summary>
    protected PathPoint Add(StreetEdge edge, float along, float right, Vector2 ahead, float speed, float lift = 0)
    {
        var at = edge.At(along).Beside(right);
        // A deck's height is read along the street, the ground's at the offset spot itself.
        float height = edge.HasDeckAt(along) ? edge.HeightAt(along) : ground.Heights.At(at);
        return Add(at, height + lift, ahead, speed, edge);
    }

    protected PathPoint Add(Vector2 at, float height, Vector2 ahead, float speed, StreetEdge? edge = null)
    {
        var point = new PathPoint(Points.Count, new(at.X, height, at.Y), ahead, speed, edge);
        Points.Add(point);
        return point;
    }

    protected static void Link(PathPoint from, PathPoint to)
    {
        // Repeated calls for a pair add nothing, and no point links to itself.
        if (from != to && !from.Links.Contains(to.Id)) from.Links.Add(to.Id);
    }

    private static HashSet<int> Reach(int first, Func<int, List<int>> linksOf)
    {
        var found = new HashSet<int> { first };
        var open = new Stack<int>(found);
        while (open.TryPop(out int at))
            foreach (int next in linksOf(at))
                if (found.Add(next)) open.Push(next);
        return found;
    }
}
