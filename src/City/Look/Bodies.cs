using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.City.Look;

/// <summary>Adds simple solids to a mesh, from which much is put together.</summary>
internal static class Bodies
{
    /// <summary>Thickness in metres below which the end faces of a bar are left out.</summary>
    private const float ThinnestWithEnds = 0.1f;

    /// <summary>Angle in degrees from which a profile gets a hard edge.</summary>
    private const float Crease = 38;

    /// <summary>A square bar between two points, which may taper. For an upright one a direction for its sides is given.</summary>
    public static void Beam(MeshSketch sketch, string surface, Vector4 colour,
        Vector3 from, Vector3 to, float thick, float end, Vector3? across = null)
    {
        var ahead = (to - from).Unit();
        var side = MathF.Abs(ahead.Y) < 0.9999f ? Vector3.Cross(Vector3.UnitY, ahead).Unit() : across ?? Vector3.UnitX;
        var up = Vector3.Cross(ahead, side);
        Span<Vector3> near = stackalloc Vector3[4], far = stackalloc Vector3[4];
        Ring(near, from, thick / 2);
        Ring(far, to, end / 2);
        for (int i = 0; i < 4; i++)
        {
            int next = (i + 1) % 4;
            ReadOnlySpan<Vector3> face = [near[i], far[i], far[next], near[next]];
            var middle = (near[i] + near[next]) / 2 - from;
            sketch.Plate(surface, colour, face, middle);
        }
        if (thick > ThinnestWithEnds) sketch.Plate(surface, colour, near, -ahead);
        if (end > ThinnestWithEnds) sketch.Plate(surface, colour, far, ahead);

        void Ring(Span<Vector3> corners, Vector3 centre, float half)
        {
            corners[0] = centre + (-side - up) * half;
            corners[1] = centre + (side - up) * half;
            corners[2] = centre + (side + up) * half;
            corners[3] = centre + (-side + up) * half;
        }
    }

    /// <summary>
    /// A surface of revolution: a profile (radius, height) about an upright axis. Its outside lies to the right of the profile's direction.
    /// </summary>
    public static void Lathe(MeshSketch sketch, string surface, Vector4 colour, Vector3 foot, ReadOnlySpan<Vector2> profile, int sides = 24)
        => Lathe(sketch, surface, colour, Matrix4x4.CreateTranslation(foot), profile, sides, 360);

    /// <summary>The same in any frame, and optionally only a part of the circle, centred straight ahead.</summary>
    public static void Lathe(MeshSketch sketch, string surface, Vector4 colour,
        in Matrix4x4 frame, ReadOnlySpan<Vector2> profile, int sides, float degrees)
    {
        for (int first = 0, last = 1; last < profile.Length; first = last++)
        {
            while (last < profile.Length - 1 && !IsCrease(profile, last)) last++;
            var net = new Vector3[last - first + 1, sides + 1];
            for (int side = 0; side <= sides; side++)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees) * (side / (float)sides - 0.5f));
                for (int i = first; i <= last; i++) net[i - first, side] = new(sin * profile[i].X, profile[i].Y, cos * profile[i].X);
            }
            Skin(sketch, surface, colour, frame, net);
        }
    }

    /// <summary>A smooth surface through a grid of points. With rows going up and columns along x it faces ahead.</summary>
    public static void Skin(MeshSketch sketch, string surface, Vector4 colour, in Matrix4x4 frame, Vector3[,] net)
    {
        int rows = net.GetLength(0), columns = net.GetLength(1);
        // In a mirror the columns must run the other way, or the surface would face inwards.
        bool isMirrored = frame.GetDeterminant() < 0;
        var placed = new Vector3[rows, columns];
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
                placed[row, isMirrored ? columns - 1 - column : column] = Vector3.Transform(net[row, column], frame);
        var (across, up) = Measure(placed, Surfaces.SizeOf(surface));
        sketch.Net(surface, colour, placed, NormalsOf(placed), (row, column) => new(-across[column], -up[row]));
    }

    private static bool IsCrease(ReadOnlySpan<Vector2> profile, int at)
        => Vectors.Angle(new(profile[at] - profile[at - 1], 0), new(profile[at + 1] - profile[at], 0)) > Crease;

    private static Vector3[,] NormalsOf(Vector3[,] net)
    {
        int lastRow = net.GetLength(0) - 1, lastColumn = net.GetLength(1) - 1;
        var normals = new Vector3[lastRow + 1, lastColumn + 1];
        for (int row = 0; row <= lastRow; row++)
            for (int column = 0; column <= lastColumn; column++)
            {
                int below = Math.Max(row - 1, 0), above = Math.Min(row + 1, lastRow);
                var across = Across(row, column);
                // At a tip all columns meet; the row beside it knows the way.
                if (across == Vector3.Zero) across = Across(row == 0 ? above : below, column);
                var up = (net[above, column] - net[row, column]).Unit() + (net[row, column] - net[below, column]).Unit();
                normals[row, column] = Vector3.Cross(across, up).Unit();
            }
        return normals;

        Vector3 Across(int row, int column)
        {
            bool isRing = Vector3.Distance(net[row, 0], net[row, lastColumn]) < 0.002f;
            int before = column > 0 ? column - 1 : isRing ? lastColumn - 1 : 0, after = column < lastColumn ? column + 1 : isRing ? 1 : lastColumn;
            return (net[row, after] - net[row, before]).Unit();
        }
    }

    /// <summary>Texture coordinates of the grid's columns and rows, for a texture of a given size.</summary>
    private static (float[] Across, float[] Up) Measure(Vector3[,] net, float size)
    {
        float[] across = new float[net.GetLength(1)], up = new float[net.GetLength(0)];
        for (int column = 1; column < across.Length; column++)
        {
            float sum = 0;
            for (int row = 0; row < up.Length; row++) sum += Vector3.Distance(net[row, column], net[row, column - 1]);
            across[column] = across[column - 1] + sum / up.Length / size;
        }
        int middle = across.Length / 2;
        for (int row = 1; row < up.Length; row++) up[row] = up[row - 1] + Vector3.Distance(net[row, middle], net[row - 1, middle]) / size;
        return (across, up);
    }
}
