using System.Numerics;

namespace Halyard.Engine.Maths;

public static class Vectors
{
    /// <summary>The normalised vector; zero stays zero.</summary>
    public static Vector3 Unit(this Vector3 v)
    {
        float length = v.Length();
        return length > 1e-12f && float.IsFinite(length) ? v / length : Vector3.Zero;
    }

    public static Vector2 Unit(this Vector2 v)
    {
        float length = v.Length();
        return length > 1e-12f && float.IsFinite(length) ? v / length : Vector2.Zero;
    }

    /// <summary>The vector with another height.</summary>
    public static Vector3 WithY(this Vector3 v, float y) => new(v.X, y, v.Z);

    public static Vector3 Flat(this Vector3 v) => new(v.X, 0, v.Z);

    /// <summary>Compass heading in degrees: 0 to the north, 90 to the east.</summary>
    public static float Yaw(this Vector3 v) => float.RadiansToDegrees(MathF.Atan2(v.X, v.Z));

    /// <summary>Elevation angle above the horizon in degrees.</summary>
    public static float Pitch(this Vector3 v) => float.RadiansToDegrees(MathF.Atan2(v.Y, v.Flat().Length()));

    /// <summary>The vector projected onto a plane.</summary>
    public static Vector3 Along(this Vector3 v, Vector3 planeNormal) => v - planeNormal * Vector3.Dot(v, planeNormal);

    public static Vector3 ClampLength(this Vector3 v, float most)
    {
        float length = v.Length();
        return length > most ? v * (most / length) : v;
    }

    /// <summary>The angle between two vectors, 0 to 180 degrees; 0 where one of them is zero.</summary>
    public static float Angle(Vector3 a, Vector3 b)
        => a.Unit() is var from && b.Unit() is var to && from != Vector3.Zero && to != Vector3.Zero
            ? MathF.Acos(Math.Clamp(Vector3.Dot(from, to), -1, 1)) * (180 / MathF.PI) : 0;

    /// <summary>The angle between two vectors, positive where the rotation from one to the other about the axis is positive.</summary>
    public static float SignedAngle(Vector3 from, Vector3 to, Vector3 axis)
        => Angle(from, to) * (Vector3.Dot(axis, Vector3.Cross(from, to)) < 0 ? -1 : 1);

    public static Vector3 Toward(Vector3 from, Vector3 to, float most)
    {
        var way = to - from;
        float length = way.Length();
        return length <= most || length == 0 ? to : from + way * (most / length);
    }

    /// <summary>Whether a point is within an outline: a ray from there towards +x then crosses it an odd number of times.</summary>
    public static bool IsWithin(Vector2 point, Vector2[] outline)
    {
        bool isWithin = false;
        var from = outline[^1];
        foreach (var to in outline)
        {
            if (from.Y > point.Y != to.Y > point.Y && point.X < float.Lerp(from.X, to.X, (point.Y - from.Y) / (to.Y - from.Y))) isWithin = !isWithin;
            from = to;
        }
        return isWithin;
    }

    public static bool IsFinite(this Vector3 v) => float.IsFinite(v.X) && float.IsFinite(v.Y) && float.IsFinite(v.Z);

    /// <summary>Divides component by component; a zero divisor gives 0.</summary>
    internal static Vector3 DivideBy(this Vector3 v, Vector3 by)
        => new(by.X == 0 ? 0 : v.X / by.X, by.Y == 0 ? 0 : v.Y / by.Y, by.Z == 0 ? 0 : v.Z / by.Z);
}
