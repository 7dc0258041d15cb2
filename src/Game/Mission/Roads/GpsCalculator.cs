using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.City.Paths;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Roads;

/// <summary>Finds the shortest route by road between two positions, with A*.</summary>
public sealed class GpsCalculator(GpsMap map)
{
    private const int Unseen = -2, Start = -1;

    /// <summary>Distance aside of a car within which it can set out on a lane, in metres.</summary>
    public const float LaneReach = 12;

    /// <summary>The way that turning round is worth to a car, in metres.</summary>
    private const float TurnCost = 45;

    private readonly int[] cameFrom = new int[map.Points.Length];
    private readonly PriorityQueue<(int Point, int Before, float Cost), float> open = new();

    /// <summary>The points beside the target, at which a search ends.</summary>
    private readonly HashSet<int> ends = [];

    /// <summary>Starts to link the roads on a worker, while the location still loads.</summary>
    /// <param name="link">One of the maps that <see cref="GpsMap"/> makes.</param>
    public static Task<GpsCalculator> Prepare(RoadMap lanes, RoadLevels levels, Func<RoadMap, RoadLevels, GpsMap> link, Failures failures)
        => failures.Work(() => new GpsCalculator(link(lanes, levels)), new(link(new([]), levels)), static () => "The roads can't be linked, so no way leads along them.");

    /// <summary>Finds the way that a driver is shown. It may end on the other side of the target's street.</summary>
    /// <param name="place">Where he is.</param>
    /// <param name="heading">Where his car points.</param>
    /// <param name="targetPos">Somewhere beside a road.</param>
    /// <param name="path">From the road beside him to the road beside the target; empty where no road joins them.</param>
    public void CalculatePath(Vector3 place, Vector3 heading, Vector3 targetPos, List<Vector3> path)
    {
        CalculateDrive(place, heading, targetPos, path, LaneReach);
        if (path.Count > 0) path.Insert(0, map.FindNearest(place)!.Value.Position);
    }

    /// <summary>Finds the way for a car, which drives on as it stands rather than turn round.</summary>
    /// <param name="place">Its nose.</param>
    /// <param name="heading">Where that points.</param>
    /// <param name="targetPos">Somewhere beside a road.</param>
    /// <param name="path">Begins ahead of the car. It stays empty where no road leads there.</param>
    /// <param name="goalReach">Distance from the target within which it may end on another lane than the nearest.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public void CalculateDrive(Vector3 place, Vector3 heading, Vector3 targetPos, List<Vector3> path, float goalReach = 0)
    {
        path.Clear();
        if (map.FindNearest(targetPos) is not { } goal) return;
        Begin();
        AddEnd(goal.From, goal.To);
        float reach = LaneReach;
        // One that has been carried away from all roads drives to the nearest.
        if (map.FindNearest(place) is { } nearest) reach = MathF.Max(reach, Vector3.Distance(nearest.Position, place) + 1);
        for (int i = 0; i < map.Points.Length; i++)
        {
            if (goalReach > 0 && map.MayReach(i, targetPos, goalReach))
                foreach (var (next, _) in map.LinksOf(i))
                    if (map.Reaches(i, next, targetPos, goalReach, out _)) AddEnd(i, next);
            if (!map.MayReach(i, place, reach)) continue;
            foreach (var (next, price) in map.LinksOf(i))
            {
                if (!map.Reaches(i, next, place, reach, out var foot)) continue;
                float turn = 1 - Vector3.Dot((map.Points[next] - map.Points[i]).Unit(), heading);
                Open(next, Start, foot, Vector3.Distance(foot, place) * 2 + turn * TurnCost, price, goal);
            }
        }
        int last = Search(goal);
        if (last == Unseen) return;
        Follow(last, goal, path);
        path.Reverse();
    }

    /// <summary>Finds the way for a car from each place to the next. Where no road leads to one, it goes there straight.</summary>
    /// <param name="place">Its nose.</param>
    /// <param name="heading">Where that points.</param>
    /// <param name="places">Where it comes by.</param>
    public List<Vector3>[] CalculateLegs(Vector3 place, Vector3 heading, IReadOnlyList<Vector3> places)
    {
        var legs = new List<Vector3>[places.Count];
        for (int i = 0; i < legs.Length; i++)
        {
            var leg = legs[i] = [];
            CalculateDrive(place, heading, places[i], leg);
            if (leg.Count == 0) leg.Add(places[i]);
            heading = (leg[^1] - (leg.Count > 1 ? leg[^2] : place)).Unit();
            place = leg[^1];
        }
        return legs;
    }

    private void Begin()
    {
        Array.Fill(cameFrom, Unseen);
        open.Clear();
        ends.Clear();
    }

    private void AddEnd(int from, int to)
    {
        ends.Add(from);
        ends.Add(to);
    }

    private void Open(int point, int before, Vector3 from, float cost, float price, GpsPlace goal)
    {
        cost += Vector3.Distance(from, map.Points[point]) * price;
        open.Enqueue((point, before, cost), cost + Vector3.Distance(map.Points[point], goal.Position));
    }

    /// <summary>Searches for the way, and answers the point beside the target that it comes by.</summary>
    // PERF: compiled in full at once. The quick first version is replaced in the middle of its first long search, and the first car would wait for that.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private int Search(GpsPlace goal)
    {
        while (open.TryDequeue(out var step, out _))
        {
            if (cameFrom[step.Point] != Unseen) continue;
            cameFrom[step.Point] = step.Before;
            if (ends.Contains(step.Point)) return step.Point;
            foreach (var (next, price) in map.LinksOf(step.Point))
                if (cameFrom[next] == Unseen) Open(next, step.Point, map.Points[step.Point], step.Cost, price, goal);
        }
        return Unseen;
    }

    /// <summary>Follows the way that was found, backwards from the goal.</summary>
    private void Follow(int last, GpsPlace goal, List<Vector3> path)
    {
        path.Add(goal.Position);
        for (int point = last; point != Start; point = cameFrom[point]) path.Add(map.Points[point]);
    }
}
