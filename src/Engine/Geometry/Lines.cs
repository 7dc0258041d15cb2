using System.Numerics;

namespace Halyard.Engine.Geometry;

/// <summary>A point of a polyline and its unit direction there.</summary>
public readonly record struct LineSpot(Vector2 Point, Vector2 Ahead)
{
    /// <summary>The point at an offset in metres to the right of the line.</summary>
    public Vector2 Beside(float right) => Point + Lines.Right(Ahead) * right;
}

/// <summary>Maths on polylines in the ground plane. The y of a point is the world's z.</summary>
public static class Lines
{
    /// <summary>Largest angle between two segments of a rounded corner in radians, if no other is asked for.</summary>
    private const float TurnOfPiece = 0.12f;

    public static float Length(IReadOnlyList<Vector2> line)
    {
        float sum = 0;
        for (int i = 1; i < line.Count; i++) sum += Vector2.Distance(line[i - 1], line[i]);
        return sum;
    }

    /// <summary>The segment of an evenly divided line at a fraction of its length, and the fraction of that segment.</summary>
    public static (int Piece, float Share) PieceAt(int points, float share)
    {
        float at = Math.Clamp(share * (points - 1), 0, points - 1.001f);
        return ((int)at, at - (int)at);
    }

    /// <summary>Rounds every corner by at most the given distance before and after it, so straights stay straight.</summary>
    public static List<Vector2> RoundCorners(IReadOnlyList<Vector2> corners, float bend, bool closed = false, float turnOfPiece = TurnOfPiece)
    {
        var line = new List<Vector2>();
        int count = corners.Count;
        for (int i = 0; i < count; i++)
        {
            if (!closed && (i == 0 || i == count - 1))
            {
                line.Add(corners[i]);
                continue;
            }
            Vector2 before = corners[(i + count - 1) % count], corner = corners[i], after = corners[(i + 1) % count];
            AddRoundCorner(line, before, corner, after, bend, turnOfPiece);
        }
        if (closed) line.Add(line[0]);
        return line;
    }

    /// <summary>Divides the polyline into equal segments no longer than the given step.</summary>
    public static List<Vector2> Divide(IReadOnlyList<Vector2> line, float step)
    {
        float length = Length(line);
        int pieces = Math.Max(1, (int)MathF.Ceiling(length / step));
        var points = new List<Vector2>(pieces + 1);
        for (int i = 0; i <= pieces; i++) points.Add(At(line, length * i / pieces).Point);
        return points;
    }

    /// <summary>The point at a distance in metres from the start; the nearer end for distances outside the line.</summary>
    public static LineSpot At(IReadOnlyList<Vector2> line, float distance)
    {
        for (int i = 1; ; i++)
        {
            float piece = Vector2.Distance(line[i - 1], line[i]);
            if (distance > piece && i < line.Count - 1)
            {
                distance -= piece;
                continue;
            }
            var ahead = piece > 1e-4f ? (line[i] - line[i - 1]) / piece : Vector2.UnitX;
            return new(line[i - 1] + ahead * Math.Clamp(distance, 0, piece), ahead);
        }
    }

    public static List<Vector2> Part(IReadOnlyList<Vector2> line, float from, float to)
    {
        var part = new List<Vector2> { At(line, from).Point };
        float along = 0;
        for (int i = 1; i < line.Count; i++)
        {
            along += Vector2.Distance(line[i - 1], line[i]);
            if (along > from + 0.01f && along < to - 0.01f) part.Add(line[i]);
        }
        part.Add(At(line, to).Point);
        return part;
    }

    /// <summary>Projects a point onto the line: the distance along it, and the distance to it.</summary>
    public static (float Along, float Away) Nearest(IReadOnlyList<Vector2> line, Vector2 point)
    {
        var best = (Along: 0f, Away: float.MaxValue);
        float along = 0;
        for (int i = 1; i < line.Count; i++)
        {
            var (share, away, length) = Nearest(line[i - 1], line[i], point);
            if (away < best.Away) best = (along + share * length, away);
            along += length;
        }
        return best;
    }

    /// <summary>Projects a point onto a segment: the fraction of it before the nearest point, the distance to that, and the segment's length.</summary>
    public static (float Share, float Away, float Length) Nearest(Vector2 from, Vector2 to, Vector2 point)
    {
        var piece = to - from;
        float length = piece.Length();
        float share = length < 1e-4f ? 0 : Math.Clamp(Vector2.Dot(point - from, piece) / (length * length), 0, 1);
        return (share, Vector2.Distance(point, from + piece * share), length);
    }

    /// <summary>Offsets the line to the right of its direction.</summary>
    public static List<Vector2> Beside(IReadOnlyList<Vector2> line, float right)
    {
        var moved = new List<Vector2>(line.Count);
        for (int i = 0; i < line.Count; i++)
        {
            var before = i > 0 ? line[i] - line[i - 1] : line[1] - line[0];
            var after = i < line.Count - 1 ? line[i + 1] - line[i] : before;
            var ahead = Vector2.Normalize(Vector2.Normalize(before) + Vector2.Normalize(after));
            float stretch = 1 / Math.Max(0.7f, Vector2.Dot(ahead, Vector2.Normalize(after)));
            moved.Add(line[i] + Right(ahead) * right * stretch);
        }
        return moved;
    }

    public static Vector2 Right(Vector2 ahead) => new(ahead.Y, -ahead.X);

    /// <summary>The unit vector at an angle in radians, from the x axis towards the y axis.</summary>
    public static Vector2 Polar(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    /// <summary>The 2D cross product: positive where the second vector points to the left of the first.</summary>
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>Whether two segments intersect, and at which fraction of each.</summary>
    public static bool Meet(Vector2 fromA, Vector2 toA, Vector2 fromB, Vector2 toB, out float shareA, out float shareB)
    {
        Vector2 a = toA - fromA, b = toB - fromB, gap = fromB - fromA;
        float area = Cross(a, b);
        (shareA, shareB) = (0, 0);
        if (MathF.Abs(area) < 1e-6f) return false;
        shareA = Cross(gap, b) / area;
        shareB = Cross(gap, a) / area;
        return shareA is >= 0 and <= 1 && shareB is >= 0 and <= 1;
    }

    /// <summary>The least distance between two segments.</summary>
    public static float Gap(Vector2 fromA, Vector2 toA, Vector2 fromB, Vector2 toB)
    {
        if (Meet(fromA, toA, fromB, toB, out _, out _)) return 0;
        return Math.Min(Math.Min(Nearest(fromA, toA, fromB).Away, Nearest(fromA, toA, toB).Away),
            Math.Min(Nearest(fromB, toB, fromA).Away, Nearest(fromB, toB, toA).Away));
    }

    /// <summary>Whether the bounding boxes of two polylines touch: a quick no for most pairs.</summary>
    public static bool CanMeet(IReadOnlyList<Vector2> one, IReadOnlyList<Vector2> two)
    {
        var (minOne, maxOne) = BoxAround(one);
        var (minTwo, maxTwo) = BoxAround(two);
        return minOne.X <= maxTwo.X && minTwo.X <= maxOne.X && minOne.Y <= maxTwo.Y && minTwo.Y <= maxOne.Y;
    }

    private static (Vector2 Min, Vector2 Max) BoxAround(IReadOnlyList<Vector2> line)
    {
        Vector2 min = line[0], max = line[0];
        for (int i = 1; i < line.Count; i++) (min, max) = (Vector2.Min(min, line[i]), Vector2.Max(max, line[i]));
        return (min, max);
    }

    private static void AddRoundCorner(List<Vector2> line, Vector2 before, Vector2 corner, Vector2 after, float bend, float turnOfPiece)
    {
        float reach = Math.Min(bend, 0.499f * Math.Min(Vector2.Distance(before, corner), Vector2.Distance(corner, after)));
        var from = corner + reach * Vector2.Normalize(before - corner);
        var to = corner + reach * Vector2.Normalize(after - corner);
        float cosine = Vector2.Dot(Vector2.Normalize(corner - before), Vector2.Normalize(after - corner));
        int steps = Math.Max(1, (int)MathF.Ceiling(MathF.Acos(Math.Clamp(cosine, -1, 1)) / turnOfPiece));
        for (int i = 0; i <= steps; i++)
        {
            float share = i / (float)steps;
            line.Add(Vector2.Lerp(Vector2.Lerp(from, corner, share), Vector2.Lerp(corner, to, share), share));
        }
    }
}
