using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Physics;

internal enum FormKind { Box, Sphere, Capsule, Hull }

/// <summary>
/// A convex shape in the space of its parent. <see cref="Half"/> holds the half extents of a box; for round shapes the radius, half the length
/// between the round ends, and the radius again.
/// </summary>
internal readonly record struct Form(FormKind Kind, Vector3 Half, Vector3 Centre, Quaternion Turn, Vector3[]? Corners = null)
{
    // A thing may be scaled down to nothing, but a solver can't divide by its size then.
    private const float Thinnest = 0.0005f;

    public static Form Box(Vector3 centre, Vector3 size, Vector3 scale)
        => new(FormKind.Box, Thick(size * scale / 2), centre * scale, Quaternion.Identity);

    public static Form Sphere(Vector3 centre, float radius, Vector3 scale)
    {
        var sizes = Vector3.Abs(scale);
        return new(FormKind.Sphere, Thick(new(radius * MathF.Max(sizes.X, MathF.Max(sizes.Y, sizes.Z)))), centre * scale, Quaternion.Identity);
    }

    public static Form Capsule(Vector3 centre, float radius, float height, CapsuleDirection direction, Vector3 scale)
    {
        var sizes = Vector3.Abs(scale);
        var (along, across, turn) = direction switch
        {
            CapsuleDirection.X => (sizes.X, MathF.Max(sizes.Y, sizes.Z), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, -MathF.PI / 2)),
            CapsuleDirection.Z => (sizes.Z, MathF.Max(sizes.X, sizes.Y), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 2)),
            _ => (sizes.Y, MathF.Max(sizes.X, sizes.Z), Quaternion.Identity),
        };
        radius = MathF.Max(radius * across, Thinnest);
        return new(FormKind.Capsule, new(radius, MathF.Max(height * along / 2 - radius, 0), radius), centre * scale, turn);
    }

    public static Form Hull(Vector3[] corners, Vector3 scale)
    {
        var (middle, half) = (Engine.Box.Around(corners).Centre, Engine.Box.Around(corners).Size / 2);
        var around = new Vector3[corners.Length];
        for (int i = 0; i < corners.Length; i++) around[i] = (corners[i] - middle) * scale;
        return new(FormKind.Hull, Thick(half * scale), middle * scale, Quaternion.Identity, around);
    }

    public bool IsSound => Half.IsFinite() && Centre.IsFinite();

    public float Volume => Kind switch
    {
        FormKind.Sphere => 4 / 3f * MathF.PI * Half.X * Half.X * Half.X,
        FormKind.Capsule => MathF.PI * Half.X * Half.X * (4 / 3f * Half.X + 2 * Half.Y),
        _ => 8 * Half.X * Half.Y * Half.Z,
    };

    public float SmallestHalf => MathF.Min(Half.X, Kind == FormKind.Capsule ? Half.X : MathF.Min(Half.Y, Half.Z));

    /// <summary>Bounding radius around the shape's centre.</summary>
    public float Reach => Kind switch
    {
        FormKind.Sphere => Half.X,
        FormKind.Capsule => Half.X + Half.Y,
        _ => Half.Length(),
    };

    /// <summary>Moment of inertia per kilogram about the shape's own axes. A hull counts as its bounding box.</summary>
    public Vector3 Inertia
    {
        get
        {
            if (Kind == FormKind.Sphere) return new(0.4f * Half.X * Half.X);
            if (Kind == FormKind.Capsule) return CapsuleInertia(Half.X, Half.Y);
            var squares = Half * Half;
            return new Vector3(squares.Y + squares.Z, squares.X + squares.Z, squares.X + squares.Y) / 3;
        }
    }

    /// <summary>The shape transformed to the parent's space.</summary>
    public Form Moved(Vector3 by, Quaternion turn) => this with { Centre = by + Vector3.Transform(Centre, turn), Turn = turn * Turn };

    private static Vector3 CapsuleInertia(float radius, float half)
    {
        float cylinder = 2 * half, ball = 4 / 3f * radius;
        float whole = cylinder + ball, square = radius * radius;
        float about = (cylinder * 0.5f + ball * 0.4f) * square / whole;
        // The half balls sit at the ends: their own middles are 3/8 of the radius further out than the cylinder's end.
        float across = (cylinder * (square / 4 + half * half / 3) + ball * (0.4f * square + half * half + 0.75f * half * radius)) / whole;
        return new(across, about, across);
    }

    private static Vector3 Thick(Vector3 half) => Vector3.Max(Vector3.Abs(half), new(Thinnest));
}
