using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.Roads;

/// <summary>Finds the shortest route by road between two positions, with A*.</summary>
public sealed class GpsCalculator(GpsMap map)
{
    private const int Unseen = -2, Start = -1;

    /// <summary>Distance aside of a car within which it can set out on a lane, and the way that turning round is worth to it, in metres.</summary>
    private const float LaneReach = 12, TurnCost = 45;

    private readonly int[] cameFrom = new int[map.Points.Length];
    private readonly PriorityQueue<(int Point, int Before, float Cost), float> open = new();

    /// <param name="playerPos">Somewhere beside a road.</param>
    /// <param name="targetPos">The same.</param>
    /// <param name="path">From the road beside the player to the road beside the target; empty where no road joins them.</param>
    public void CalculatePath(Vector3 playerPos, Vector3 targetPos, List<Vector3> path)
    {
        path.Clear();
        if (map.FindNearest(playerPos) is not { } start || map.FindNearest(targetPos) is not { } goal) return;
        Begin();
        Open(start.From, Start, start.Position, 0, 1, goal);
        Open(start.To, Start, start.Position, 0, 1, goal);
        int last = (start.From, start.To) == (goal.From, goal.To) ? Start : Search(goal);
        if (last == Unseen) return;
        Follow(last, goal, path);
        path.Add(start.Position);
        path.Reverse();
    }

    /// <summary>Finds the way for a car, which drives on as it stands rather than turn round.</summary>
    /// <param name="place">Its nose.</param>
    /// <param name="heading">Where that points.</param>
    /// <param name="targetPos">Somewhere beside a road.</param>
    /// <param name="path">Begins ahead of the car. It stays empty where no road leads there.</param>
    public void CalculateDrive(Vector3 place, Vector3 heading, Vector3 targetPos, List<Vector3> path)
    {
        path.Clear();
        if (map.FindNearest(targetPos) is not { } goal) return;
        Begin();
        float reach = LaneReach;
        // One that has been carried away from all roads drives to the nearest.
        if (map.FindNearest(place) is { } nearest) reach = MathF.Max(reach, Vector3.Distance(nearest.Position, place) + 1);
        for (int i = 0; i < map.Points.Length; i++)
            foreach (var (next, price) in map.LinksOf(i))
            {
                var foot = map.FootOn(i, next, place);
                float aside = Vector3.Distance(foot, place);
                if (aside > reach) continue;
                float turn = 1 - Vector3.Dot((map.Points[next] - map.Points[i]).Unit(), heading);
                Open(next, Start, foot, aside * 2 + turn * TurnCost, price, goal);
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
    }

    private void Open(int point, int before, Vector3 from, float cost, float price, GpsPlace goal)
    {
        cost += Vector3.Distance(from, map.Points[point]) * price;
        open.Enqueue((point, before, cost), cost + Vector3.Distance(map.Points[point], goal.Position));
    }

    /// <summary>Searches for the way, and answers the end of the goal's link that it comes by.</summary>
    private int Search(GpsPlace goal)
    {
        while (open.TryDequeue(out var step, out _))
        {
            if (cameFrom[step.Point] != Unseen) continue;
            cameFrom[step.Point] = step.Before;
            if (step.Point == goal.From || step.Point == goal.To) return step.Point;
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
