/*
 * Reduces an outline to triangles by cutting off one corner at a time from a shrinking list of
 * indices, with IsEar testing which corner may go.
 */
using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look;

/// <summary>Triangulates a small polygon without holes by ear clipping.</summary>
internal static class EarCutter
{
    /// <summary>Triangulates counter-clockwise corners into counter-clockwise triangles.</summary>
    public static List<(int A, int B, int C)> Cut(ReadOnlySpan<Vector2> corners)
    {
        // Needs at least three corners; n of them give n - 2 triangles.
        var triangles = new List<(int, int, int)>(corners.Length - 2);
        var left = new List<int>(corners.Length);
        for (int i = 0; i < corners.Length; i++) left.Add(i);
        while (left.Count > 3)
        {
            int ear = 0;
            while (ear < left.Count && !IsEar(corners, left, ear)) ear++;
            // An outline that touches itself has no ear left; any corner will do.
            if (ear == left.Count) ear = 0;
            // Neighbours wrap round: in a square 0, 1, 2, 3, ear 0 gives (3, 0, 1) and leaves (1,
            // 2, 3).
            triangles.Add((left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]));
            left.RemoveAt(ear);
        }
        triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }

    private static bool IsEar(ReadOnlySpan<Vector2> corners, List<int> left, int at)
    {
        int before = left[(at + left.Count - 1) % left.Count], tip = left[at], after = left[(at + 1) % left.Count];
        Vector2 a = corners[before], b = corners[tip], c = corners[after];
        // Reflex corners and those on a straight line are no ears.
        if (Lines.Cross(b - a, c - b) <= 0) return false;
        foreach (int other in left)
        {
            if (other == before || other == tip || other == after) continue;
            var point = corners[other];
            // Zero counts as inside, so a corner touching the triangle's edge also blocks the cut.
            if (Lines.Cross(b - a, point - a) >= 0 && Lines.Cross(c - b, point - b) >= 0 && Lines.Cross(a - c, point - c) >= 0) return false;
        }
        return true;
    }
}
