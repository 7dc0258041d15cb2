using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>Draws primitive solids. Upright ones stand on the middle of their floor.</summary>
internal static class Solids
{
    /// <summary>The golden angle in degrees, which scatters things evenly without a pattern.</summary>
    public const float GoldenAngle = 137.5f;

    public static void Box(this Draft at, Finish finish, float width, float height, float depth, float taper = 1, Finish? top = null)
    {
        if (!at.IsSeen && !at.IsSolid) return;
        float x = width / 2, z = depth / 2;
        at.Frustum(finish, [new(-x, 0, -z), new(x, 0, -z), new(x, 0, z), new(-x, 0, z)], height, taper, top);
    }

    /// <summary>A regular prism, one of whose sides faces ahead; the radius is measured to the middles of the sides.</summary>
    public static void Prism(this Draft at, Finish finish, int sides, float radius, float height, float taper = 1, Finish? top = null)
    {
        float half = 180f / sides, toCorner = radius / MathF.Cos(float.DegreesToRadians(half));
        var corners = Outlines.Arc(Vector2.Zero, new(toCorner), 90 + half, 450 + half, sides)[..^1];
        at.Frustum(finish, Array.ConvertAll(corners, corner => new Vector3(corner.X, 0, corner.Y)), height, taper, top);
    }

    public static void Cylinder(this Draft at, Finish finish, float radius, float height, float taper = 1)
        => at.Lathe(finish, [new(0, 0), new(radius, 0), new(radius * taper, height), new(0, height)]);

    /// <summary>A sphere about the frame's origin.</summary>
    public static void Ball(this Draft at, Finish finish, float radius)
        => at.Lathe(finish, Outlines.Arc(Vector2.Zero, new(radius), -90, 90, Math.Max(at.IsNear ? 5 : 2, at.SidesFor(radius) / 2)));

    /// <summary>A horizontal ring of round section.</summary>
    public static void Hoop(this Draft at, Finish finish, float radius, float thick)
        => at.Tube(finish, Path(at.SidesFor(radius), share => Polar(share * 360, radius)), thick);

    /// <summary>An extruded outline, as thick behind z = 0 as before it.</summary>
    public static void Slab(this Draft at, Finish finish, Vector2[] outline, float thick, Finish? edge = null)
    {
        if (!at.IsSeen && !at.IsSolid) return;
        Vector3[] front = outline.At(thick / 2), back = outline.At(-thick / 2);
        foreach (var (a, b, c) in EarCutter.Cut(outline))
        {
            at.Face(finish, [front[a], front[b], front[c]], Vector3.UnitZ);
            at.Face(finish, [back[a], back[b], back[c]], -Vector3.UnitZ);
        }
        for (int i = 0, before = outline.Length - 1; i < outline.Length; before = i++)
            at.Face(edge ?? finish, [front[before], front[i], back[i], back[before]], new(Lines.Right(outline[i] - outline[before]), 0));
    }

    /// <summary>A two-sided face: cloth, thin sheet.</summary>
    public static void Sheet(this Draft at, Finish finish, ReadOnlySpan<Vector3> corners)
    {
        var normal = MeshSketch.NormalOf(corners);
        at.Face(finish, corners, normal);
        at.Face(finish, corners, -normal);
    }

    /// <summary>A rectangle painted on the floor.</summary>
    public static void Patch(this Draft at, Finish finish, float width, float depth)
    {
        float x = width / 2, y = at.Relief, z = depth / 2;
        at.Loose.Face(finish, [new(-x, y, -z), new(x, y, -z), new(x, y, z), new(-x, y, z)], Vector3.UnitY);
    }

    /// <summary>A shape painted on the wall.</summary>
    public static void Decal(this Draft wall, Finish finish, Vector2[] outline) => wall.Loose.Face(finish, outline.At(wall.Relief), Vector3.UnitZ);

    public static void Post(this Draft at, Finish finish, float thick, float height) => at.Beam(finish, Vector3.Zero, new(0, height, 0), thick);

    /// <summary>A round pipe or rope along a path.</summary>
    public static void Tube(this Draft at, Finish finish, Vector3[] path, float thick, float? end = null)
        => at.Tube(finish, path, share => float.Lerp(thick, end ?? thick, share));

    public static void Tube(this Draft at, Finish finish, Vector3[] path, Func<float, float> thickAt)
    {
        if (!at.IsSeen && !at.IsSolid) return;
        int last = path.Length - 1, sides = at.SidesFor(Math.Max(thickAt(0), thickAt(0.5f)) / 2);
        var axes = new (Vector3 Side, Vector3 Up)[path.Length];
        var side = Vector3.Transform(Vector3.UnitX, Rotations.Look(path[1] - path[0]));
        for (int i = 0; i <= last; i++)
        {
            var ahead = (path[Math.Min(i + 1, last)] - path[Math.Max(i - 1, 0)]).Unit();
            side = side.Along(ahead).Unit();
            axes[i] = (side, Vector3.Cross(ahead, side));
        }
        at.Skin(finish, path.Length, sides + 1, (row, column) =>
        {
            var (sin, cos) = MathF.SinCos(column * MathF.Tau / sides);
            return path[row] + (axes[row].Side * cos + axes[row].Up * sin) * (thickAt(row / (float)last) / 2);
        });
    }

    /// <summary>Samples a curve, which is given by a fraction of its length.</summary>
    public static Vector3[] Path(int pieces, Func<float, Vector3> pointAt)
    {
        var points = new Vector3[pieces + 1];
        for (int i = 0; i <= pieces; i++) points[i] = pointAt(i / (float)pieces);
        return points;
    }

    /// <summary>Points of a line that sags between two others.</summary>
    public static Vector3[] Sag(Vector3 from, Vector3 to, float sag, int pieces)
        => Path(pieces, share => Vector3.Lerp(from, to, share) - Vector3.UnitY * (sag * 4 * share * (1 - share)));

    /// <summary>A point in polar coordinates, in degrees to the right of ahead.</summary>
    public static Vector3 Polar(float degrees, float radius, float height = 0)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(sin * radius, height, cos * radius);
    }

    private static void Frustum(this Draft at, Finish finish, ReadOnlySpan<Vector3> floor, float height, float taper, Finish? top)
    {
        Span<Vector3> lid = stackalloc Vector3[floor.Length];
        for (int i = 0; i < floor.Length; i++) lid[i] = floor[i] * taper + Vector3.UnitY * height;
        for (int i = 0, before = floor.Length - 1; i < floor.Length; before = i++)
            at.Face(finish, [floor[before], lid[before], lid[i], floor[i]], floor[before] + floor[i]);
        if (taper > 0) at.Face(top ?? finish, lid, Vector3.UnitY);
        at.Face(finish, floor, -Vector3.UnitY);
    }
}
