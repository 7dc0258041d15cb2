using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Mission.Location.Placed;

namespace Halyard.Game.Mission.Paths;

/// <summary>The stairs of the city, for walkers who stand below their goal too far from the first step to find it by probing.</summary>
internal sealed class KnownStairs(IWaysUp waysUp)
{
    /// <summary>Metres in height within which two places count as one floor, and over the ground within which stairs serve a place.</summary>
    private const float Floor = 2, Reach = 35;

    /// <summary>The line over the nearest stairs that end on the goal's floor; none if the walker is on that floor.</summary>
    public IReadOnlyList<Vector3>? Find(Vector3 walker, Vector3 goal)
    {
        if (goal.Y - walker.Y < Floor) return null;
        var (nearest, nearestDistance) = ((IReadOnlyList<Vector3>?)null, Reach);
        foreach (var stairs in waysUp.Stairs)
        {
            var top = stairs.Points[^1];
            float distance = (top - goal).Flat().Length();
            if (MathF.Abs(top.Y - goal.Y) < Floor && distance < nearestDistance) (nearest, nearestDistance) = (stairs.Points, distance);
        }

        return nearest;
    }

    /// <summary>The point ahead of a walker who is on these stairs; 0 for one who is not.</summary>
    public static int NextPoint(IReadOnlyList<Vector3> stairs, Vector3 walker)
    {
        var (next, nearestDistance) = (0, Floor);
        for (int i = 1; i < stairs.Count; i++)
        {
            float distance = VelmorUtils.DistancePointLine(walker, stairs[i - 1], stairs[i]);
            if (distance < nearestDistance && walker.Y > stairs[0].Y + 0.3f) (next, nearestDistance) = (i, distance);
        }

        return next;
    }
}
