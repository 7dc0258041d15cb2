/*
 * Bounds points and other boxes by their smallest and largest corners. Boxes grow by joining:
 * Around starts from the empty box and adds one point after another through With, which returns a
 * new box. The tests count the faces as inside, so boxes that only touch overlap.
 */
using System.Numerics;

namespace Halyard.Engine;

/// <summary>An axis-aligned bounding box (AABB) in world space.</summary>
public readonly record struct Box(Vector3 Min, Vector3 Max)
{
    /// <summary>The empty box; joining anything to it gives that thing's box.</summary>
    public static Box Empty => new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    /// <summary>
    /// Needs a box that is not empty: the infinities of the empty one add up to NaN.
    /// </summary>
    public Vector3 Centre => (Min + Max) / 2;
    public Vector3 Size => Max - Min;
    public bool IsEmpty => Min.X > Max.X;

    public static Box Around(ReadOnlySpan<Vector3> points)
    {
        var box = Empty;
        foreach (var point in points) box = box.With(point);
        return box;
    }

    public Box With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Box With(Box other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Contains(Vector3 point)
        => point.X >= Min.X && point.Y >= Min.Y && point.Z >= Min.Z && point.X <= Max.X && point.Y <= Max.Y && point.Z <= Max.Z;

    public bool Contains(Box other) => Contains(other.Min) && Contains(other.Max);

    public bool Overlaps(Box other) => Min.X <= other.Max.X && Max.X >= other.Min.X && Min.Y <= other.Max.Y && Max.Y >= other.Min.Y
        && Min.Z <= other.Max.Z && Max.Z >= other.Min.Z;

    /// <summary>The bounding box of this one after a transform.</summary>
    public Box Through(in Matrix4x4 matrix)
    {
        var centre = Vector3.Transform(Centre, matrix);
        var half = Size / 2;
        // The absolute values add up the farthest reach of the corners along each axis without
        // transforming all eight. Half sizes of 1 turned by 45 degrees about Z reach 1.41 in X and
        // Y. Translation moves only the centre.
        var reach = new Vector3(
            MathF.Abs(matrix.M11) * half.X + MathF.Abs(matrix.M21) * half.Y + MathF.Abs(matrix.M31) * half.Z,
            MathF.Abs(matrix.M12) * half.X + MathF.Abs(matrix.M22) * half.Y + MathF.Abs(matrix.M32) * half.Z,
            MathF.Abs(matrix.M13) * half.X + MathF.Abs(matrix.M23) * half.Y + MathF.Abs(matrix.M33) * half.Z);
        return new(centre - reach, centre + reach);
    }
}
