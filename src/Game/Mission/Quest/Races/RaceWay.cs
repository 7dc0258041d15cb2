using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Quest.Races;

/// <summary>The way by road over the points of a race.</summary>
internal sealed class RaceWay(GpsCalculator roads, Standpoint start, Vector3[] points)
{
    /// <summary>Metres before and after a place between which the way turns there, and the degrees by which it does in a sharp bend or off the street.</summary>
    private const float Reach = 14, LeastBend = 40;

    /// <summary>Degrees to one side at which the flag of the next point hangs there: a sign to the other side would contradict it.</summary>
    private const float Aside = 22;

    /// <summary>Metres from a point within which the sign above it is enough, those between two signs, and those on which a place for one is looked for.</summary>
    private const float AtPoint = 25, Spacing = 35, Step = 4;

    /// <summary>Metres from which a sign has to be seen.</summary>
    private const float Sight = 80;

    private readonly List<Vector3>[] legs = roads.CalculateLegs(start.Position, Vector3.Transform(Vector3.UnitZ, start.Rotation), points);

    /// <summary>The place on the road at which it leaves for a point.</summary>
    public Standpoint BeginOf(int point)
        => point == 0 ? start : new(points[point - 1], Rotations.Look((At(point, Reach) - points[point - 1]).Flat()));

    /// <summary>
    /// Where signs stand on the way to a point, and where each points: in sharp bends, and above the point if the way turns there. None points away
    /// from the side on which the flag hangs.
    /// </summary>
    private List<Standpoint> SignsBefore(int point)
    {
        List<Standpoint> signs = [];
        float length = LengthTo(point), sharpest = 0, last = float.NegativeInfinity;
        for (float way = AtPoint; way < length - AtPoint; way += Step)
        {
            Vector3 place = At(point, way), into = place - At(point, way - Reach), away = At(point, way + Reach) - place;
            float bend = Turn(into, away), flag = Turn(into, points[point] - place);
            if (way - last >= Spacing) sharpest = 0;
            if (MathF.Abs(bend) < MathF.Max(LeastBend, MathF.Abs(sharpest)) || (MathF.Abs(flag) > Aside && flag * bend < 0)) continue;
            // One for each bend, where it is sharpest.
            if (sharpest != 0) signs.RemoveAt(signs.Count - 1);
            (sharpest, last) = (bend, way);
            signs.Add(BendSign.At(place, into, bend));
        }
        if (point + 1 == points.Length) return signs;
        Vector3 end = points[point], toEnd = end - At(point, length - Reach);
        float turn = Turn(toEnd, At(point + 1, Reach) - end);
        if (MathF.Abs(turn) >= LeastBend) signs.Add(BendSign.At(end, toEnd, turn));
        return signs;
    }

    /// <summary>The farthest place on the way to a point that he sees: the point itself, or the corner behind which it lies.</summary>
    public Vector3 FindSeen(int point, Func<Vector3, bool> sees)
    {
        float length = LengthTo(point);
        for (float way = length; way > 0; way -= Step)
            if (At(point, way) is var place && sees(place)) return place;
        return points[point];
    }

    /// <summary>The way on from a point over the next two.</summary>
    public List<Vector3> Onwards(int point) => [.. legs.Skip(point + 1).Take(2).SelectMany(leg => leg)];

    /// <summary>The signs before a point, and those so soon behind it that they have to be seen before he has passed it.</summary>
    public List<Standpoint> SignsInSightOf(int point)
    {
        var signs = SignsBefore(point);
        if (point + 1 < points.Length) signs.AddRange(SignsBefore(point + 1).Where(sign => Vector3.Distance(sign.Position, points[point]) < Sight));
        return signs;
    }

    /// <summary>Degrees from one direction to the right to another.</summary>
    private static float Turn(Vector3 from, Vector3 to) => Vectors.SignedAngle(from.Flat(), to.Flat(), Vector3.UnitY);

    private float LengthTo(int point)
    {
        float length = 0;
        var before = Begin(point);
        foreach (var next in legs[point]) length += Vector3.Distance(before, before = next);
        return length;
    }

    private Vector3 Begin(int point) => point == 0 ? start.Position : points[point - 1];

    /// <summary>The place so many metres on the way to a point.</summary>
    private Vector3 At(int point, float metres)
    {
        var from = Begin(point);
        foreach (var next in legs[point])
        {
            float length = Vector3.Distance(from, next);
            if (length >= metres) return Vector3.Lerp(from, next, metres / length);
            (from, metres) = (next, metres - length);
        }
        return from;
    }
}
