using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Roads;

/// <summary>Finds conflicts between lanes that cross, part or merge: links on which two cars could touch though neither follows the other.</summary>
public sealed class LaneConflicts
{
    /// <summary>
    /// Distance between the middles of two cars that pass each other in a bend, and the height between a bridge and the road below it, in metres.
    /// </summary>
    private const float Clearance = 2.9f, Headroom = 3;

    /// <summary>Distance in metres within which a link that one drives after another is the same lane.</summary>
    private const float SameLane = 6;

    /// <summary>Metres aside, and the cosine of the turn, by which a link leads to the next lane of the same street.</summary>
    private const float LeastAside = 2, SameWay = 0.95f;

    private readonly RoadMap map;
    private readonly Task<Dictionary<LaneLink, LaneLink[]>> rivals;

    /// <summary>Starts to look on a worker, while the location still loads: a car at full speed meets new lanes in every frame.</summary>
    public LaneConflicts(RoadMap map, Failures failures)
    {
        this.map = map;
        rivals = failures.Work(FindAll, [], static () => "The crossings can't be found, so cars don't mind each other there.");
    }

    /// <summary>
    /// The links that cross this one. Empty where a car only has to mind the one before it, and for whoever stays in his lane while others may change to it.
    /// </summary>
    public LaneLink[] RivalsOf(LaneLink link) => rivals.Result.GetValueOrDefault(link, []);

    /// <summary>Whether a link leads to the next lane, away from junctions.</summary>
    public static bool ChangesLanes(LaneLink link)
    {
        if (link.From.IsCrossing || link.To.IsCrossing || link.From.LinkedPointIndexes.Length < 2) return false;
        var ahead = Vector3.Transform(Vector3.UnitZ, link.From.Rotation);
        return Vector3.Dot(ahead, Vector3.Transform(Vector3.UnitZ, link.To.Rotation)) > SameWay
            && Vector3.Cross(ahead, link.To.Point - link.From.Point).Length() > LeastAside;
    }

    private static bool AreNear(LaneLink one, LaneLink two)
        => MathF.Abs(one.From.Point.Y + one.To.Point.Y - two.From.Point.Y - two.To.Point.Y) / 2 < Headroom
            && Lines.Gap(one.Start, one.End, two.Start, two.End) < Clearance;

    private Dictionary<LaneLink, LaneLink[]> FindAll()
    {
        var (found, lanes) = (new Dictionary<LaneLink, LaneLink[]>(), new LaneIndex(map));
        for (int i = 0; i < map.Count; i++)
            foreach (int next in map[i].LinkedPointIndexes)
                if (new LaneLink(map[i], map[next]) is var link && Find(link, lanes) is { Length: > 0 } others) found[link] = others;
        return found;
    }

    private LaneLink[] Find(LaneLink link, LaneIndex lanes) =>
    [
        .. lanes.Near(link, Clearance)
            .Where(other => other != link && (!ChangesLanes(other) || ChangesLanes(link)) && AreNear(link, other)
                && !Leads(link.To, other.From, SameLane) && !Leads(other.To, link.From, SameLane)),
    ];

    private bool Leads(RoadPoint from, RoadPoint to, float within) => within > 0 && (from == to
        || from.LinkedPointIndexes.Any(next => Leads(map[next], to, within - MathF.Max(0.5f, Vector3.Distance(from.Point, map[next].Point)))));
}
