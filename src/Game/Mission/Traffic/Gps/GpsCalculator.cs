using System.Numerics;

namespace Halyard.Game.Mission.Traffic.Gps;

/// <summary>Finds the shortest route by road between two places, with A*.</summary>
public sealed class GpsCalculator(GpsMap map)
{
    private const int Unseen = -2, Start = -1;

    private readonly int[] cameFrom = new int[map.Points.Length];
    private readonly PriorityQueue<(int Point, int Before, float Cost), float> open = new();

    /// <param name="path">From the road beside the player to the road beside the target; empty where no road joins them.</param>
    public void CalculatePath(Vector3 playerPos, Vector3 targetPos, List<Vector3> path)
    {
        path.Clear();
        if (map.FindNearest(playerPos) is not { } start || map.FindNearest(targetPos) is not { } goal) return;
        int last = (start.From, start.To) == (goal.From, goal.To) ? Start : Search(start, goal);
        if (last == Unseen) return;
        path.Add(goal.Position);
        for (int point = last; point != Start; point = cameFrom[point]) path.Add(map.Points[point]);
        path.Add(start.Position);
        path.Reverse();
    }

    /// <summary>Sets out from both ends of the player's link at once. Answers the end of the goal's link that it comes by.</summary>
    private int Search(GpsPlace start, GpsPlace goal)
    {
        Array.Fill(cameFrom, Unseen);
        open.Clear();
        Open(start.From, Start, start.Position, 0);
        Open(start.To, Start, start.Position, 0);
        while (open.TryDequeue(out var step, out _))
        {
            if (cameFrom[step.Point] != Unseen) continue;
            cameFrom[step.Point] = step.Before;
            if (step.Point == goal.From || step.Point == goal.To) return step.Point;
            foreach (int next in map.Links[step.Point])
                if (cameFrom[next] == Unseen) Open(next, step.Point, map.Points[step.Point], step.Cost);
        }
        return Unseen;

        void Open(int point, int before, Vector3 from, float cost)
        {
            cost += Vector3.Distance(from, map.Points[point]);
            open.Enqueue((point, before, cost), cost + Vector3.Distance(map.Points[point], goal.Position));
        }
    }
}
