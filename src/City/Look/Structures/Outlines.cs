using System.Numerics;

namespace Halyard.City.Look.Structures;

/// <summary>Creates 2D outlines for openings and slabs: counter-clockwise in x and y, standing on the middle of their lowest edge.</summary>
internal static class Outlines
{
    private const int ArchPieces = 8, CirclePieces = 16;

    public static Vector2[] Rectangle(float width, float height)
        => [new(-width / 2, 0), new(width / 2, 0), new(width / 2, height), new(-width / 2, height)];

    public static Vector2[] Triangle(float width, float height) => [new(-width / 2, 0), new(width / 2, 0), new(0, height)];

    /// <summary>A round-headed arch; flatter than half a circle where a rise is given.</summary>
    public static Vector2[] Arch(float width, float height, float? rise = null)
    {
        float up = rise ?? width / 2;
        var head = Arc(new(0, height - up), new(width / 2, up), 0, 180, width > 6 ? 2 * ArchPieces : ArchPieces);
        return height > up ? [new(-width / 2, 0), new(width / 2, 0), .. head] : head;
    }

    public static Vector2[] Pointed(float width, float height)
    {
        float half = width / 2, spring = height - width * 0.85f;
        Vector2 haunch = new(half * 0.72f, spring + width * 0.5f);
        return [new(-half, 0), new(half, 0), new(half, spring), haunch, new(0, height), haunch with { X = -haunch.X }, new(-half, spring)];
    }

    /// <summary>A circle about the origin, unlike the others.</summary>
    public static Vector2[] Circle(float radius) => Arc(Vector2.Zero, new(radius), 0, 360, radius < 0.3f ? CirclePieces / 2 : CirclePieces)[..^1];

    /// <summary>An elliptical arc. Degrees count from the right, over the top. As a profile it makes domes, balls and rings.</summary>
    public static Vector2[] Arc(Vector2 centre, Vector2 radii, float from, float to, int pieces)
    {
        var points = new Vector2[pieces + 1];
        for (int i = 0; i <= pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(float.Lerp(from, to, i / (float)pieces)));
            points[i] = centre + radii * new Vector2(cos, sin);
        }
        return points;
    }

    /// <summary>A Bézier curve from the first point to the last.</summary>
    public static Vector2[] Curve(params Vector2[] points)
    {
        for (int round = 0; round < 2; round++)
        {
            List<Vector2> cut = [points[0]];
            for (int i = 1; i < points.Length; i++)
            {
                if (i > 1) cut.Add(Vector2.Lerp(points[i - 1], points[i], 0.25f));
                if (i < points.Length - 1) cut.Add(Vector2.Lerp(points[i - 1], points[i], 0.75f));
            }
            points = [.. cut, points[^1]];
        }
        return points;
    }

    public static Vector3[] At(this Vector2[] outline, float z) => Array.ConvertAll(outline, point => new Vector3(point, z));
}
