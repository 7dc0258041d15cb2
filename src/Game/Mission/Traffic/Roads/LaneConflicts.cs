using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;

namespace Halyard.Game.Mission.Traffic.Roads;

/// <summary>The straight way from one point of a lane to the next.</summary>
public readonly record struct LaneLink(RoadPoint From, RoadPoint To)
{
    public float Length => Vector3.Distance(From.Point, To.Point);
}

/// <summary>Knows where lanes cross, part or merge: links on which two cars could touch though neither follows the other.</summary>
public sealed class LaneConflicts
{
    /// <summary>Metres between the middles of two cars that pass each other in a bend, and between a bridge and the road below it.</summary>
    private const float Clearance = 2.9f, Headroom = 3;

    /// <summary>A link that comes within so many metres of driving after another is the same lane.</summary>
    private const float SameLane = 6;

    private const float CellSize = 16;

    private readonly RoadMap map;
    private readonly Dictionary<(int, int), List<LaneLink>> cells = [];
    private readonly Dictionary<LaneLink, LaneLink[]> rivals = [];

    public LaneConflicts(RoadMap map)
    {
        this.map = map;
        for (int i = 0; i < map.Count; i++)
            foreach (int next in map[i].LinkedPointIndexes)
            {
                var link = new LaneLink(map[i], map[next]);
                foreach (var cell in CellsOf(link, 0))
                {
                    if (!cells.TryGetValue(cell, out var links)) cells[cell] = links = [];
                    links.Add(link);
                }
            }
    }

    /// <summary>Empty where a car only has to mind the one before it. Found when first asked for.</summary>
    public LaneLink[] RivalsOf(LaneLink link) => rivals.TryGetValue(link, out var known) ? known : rivals[link] = Find(link);

    /// <summary>Whether cars drive past within so many metres, whatever the height.</summary>
    public bool IsBesideLane(Vector2 place, float metres)
    {
        var spot = new RoadPoint { Point = new(place.X, 0, place.Y) };
        foreach (var cell in CellsOf(new(spot, spot), metres))
            foreach (var (from, to) in cells.GetValueOrDefault(cell) ?? [])
                if (Lines.Nearest([OnGround(from), OnGround(to)], place).Away < metres) return true;
        return false;
    }

    private static Vector2 OnGround(RoadPoint point) => new(point.Point.X, point.Point.Z);

    private static IEnumerable<(int, int)> CellsOf(LaneLink link, float margin)
    {
        var least = (Vector2.Min(OnGround(link.From), OnGround(link.To)) - new Vector2(margin)) / CellSize;
        var most = (Vector2.Max(OnGround(link.From), OnGround(link.To)) + new Vector2(margin)) / CellSize;
        for (int x = (int)MathF.Floor(least.X); x <= most.X; x++)
            for (int z = (int)MathF.Floor(least.Y); z <= most.Y; z++) yield return (x, z);
    }

    private static bool AreNear(LaneLink one, LaneLink two)
        => MathF.Abs(one.From.Point.Y + one.To.Point.Y - two.From.Point.Y - two.To.Point.Y) / 2 < Headroom
            && Lines.Gap(OnGround(one.From), OnGround(one.To), OnGround(two.From), OnGround(two.To)) < Clearance;

    private LaneLink[] Find(LaneLink link) =>
    [
        .. CellsOf(link, Clearance).SelectMany(cell => cells.GetValueOrDefault(cell) ?? []).Distinct()
            .Where(other => other != link && AreNear(link, other) && !Leads(link.To, other.From, SameLane) && !Leads(other.To, link.From, SameLane)),
    ];

    private bool Leads(RoadPoint from, RoadPoint to, float within) => within > 0 && (from == to
        || from.LinkedPointIndexes.Any(next => Leads(map[next], to, within - MathF.Max(0.5f, Vector3.Distance(from.Point, map[next].Point)))));
}
