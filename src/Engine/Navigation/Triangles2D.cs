using System.Numerics;

namespace Halyard.Engine.Navigation;

/// <summary>Triangle maths in the ground plane; heights are interpolated.</summary>
internal static class Triangles2D
{
    /// <summary>Twice the signed area of a triangle: positive where c lies to the left of the line from a to b, with north at the top.</summary>
    public static float Side(Vector3 a, Vector3 b, Vector3 c) => (b.X - a.X) * (c.Z - a.Z) - (b.Z - a.Z) * (c.X - a.X);

    /// <summary>The point itself at the triangle's height if it lies inside, else the nearest point on an edge.</summary>
    public static Vector3 Nearest(Vector3 a, Vector3 b, Vector3 c, Vector3 place)
    {
        float whole = Side(a, b, c), ofA = Side(b, c, place), ofB = Side(c, a, place), ofC = Side(a, b, place);
        if (ofA >= 0 && ofB >= 0 && ofC >= 0 && whole > 0) return place with { Y = (a.Y * ofA + b.Y * ofB + c.Y * ofC) / whole };
        var (onA, onB, onC) = (NearestOnLine(a, b, place), NearestOnLine(b, c, place), NearestOnLine(c, a, place));
        var best = onA;
        if (FlatDistance(onB, place) < FlatDistance(best, place)) best = onB;
        return FlatDistance(onC, place) < FlatDistance(best, place) ? onC : best;
    }

    public static Vector3 NearestOnLine(Vector3 from, Vector3 to, Vector3 place)
    {
        float x = to.X - from.X, z = to.Z - from.Z;
        float length = x * x + z * z;
        if (length == 0) return from;
        return Vector3.Lerp(from, to, Math.Clamp(((place.X - from.X) * x + (place.Z - from.Z) * z) / length, 0, 1));
    }

    /// <summary>The squared horizontal distance.</summary>
    public static float FlatDistance(Vector3 a, Vector3 b) => (a.X - b.X) * (a.X - b.X) + (a.Z - b.Z) * (a.Z - b.Z);
}
