using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>
/// Clustered lighting: divides the view into 16 x 9 x 24 cells and lists for each the lamps that reach it, so a pixel only evaluates its own.
/// </summary>
internal sealed class LampGrid
{
    private const int Across = 16, Up = 9, Deep = 24;
    private const int Cells = Across * Up * Deep;
    private const float SlicesPerDoubling = 3.4f;

    /// <summary>
    /// Largest number of list entries. A cell packs the start and the length of its list into one number, which a float keeps exactly up to here.
    /// </summary>
    private const int MostListed = 62000;

    private readonly int[] counts = new int[Cells];
    private readonly int[] next = new int[Cells];

    /// <summary>With room for a street at night, to which it would else grow in the middle of a drive.</summary>
    private readonly List<(int Cell, int Lamp)> reached = new(1 << 13);

    /// <summary>The spheres around the cells, as the camera sees them: x to its right, y up, z ahead.</summary>
    private readonly Vector4[] balls = new Vector4[Cells];

    /// <summary>Depth in metres at which each slice begins, and the last ends.</summary>
    private readonly float[] depths = [0, .. Enumerable.Range(1, Deep - 1).Select(slice => 2 * MathF.Pow(2, slice / SlicesPerDoubling)), float.MaxValue];

    /// <summary>The lens for which they were measured.</summary>
    private (float Width, float Height) lens;

    /// <summary>Builds the grid, writes it behind the lamps into the frame's data, and returns its index there.</summary>
    /// <param name="isExact">Whether lamps are left out of cells that they shine past: worth its time where no graphics card draws.</param>
    public int Fill(in Camera camera, LampList lamps, DataStream data, bool isExact = false)
    {
        Array.Clear(counts);
        reached.Clear();
        if (isExact && lens != (camera.Width, camera.Height)) Measure(camera);
        for (int i = 0; i < lamps.Count; i++) Cover(camera, i, lamps.Balls[i], lamps.Cones[i], isExact);

        int first = data.Count;
        var table = MemoryMarshal.Cast<Vector4, float>(data.Add((Cells + reached.Count + 3) / 4));
        int place = Cells;
        for (int i = 0; i < Cells; i++)
        {
            table[i] = place << 8 | Math.Min(255, counts[i]);
            next[i] = place;
            place += counts[i];
        }
        foreach (var (cell, lamp) in reached) table[next[cell]++] = lamp;
        return first;
    }

    private void Measure(in Camera camera)
    {
        lens = (camera.Width, camera.Height);
        for (int i = 0; i < Cells; i++)
        {
            int x = i % Across, y = i / Across % Up, slice = i / (Across * Up);
            float near = depths[slice], far = depths[slice + 1];
            var side = new Vector3(camera.Width * ((x + 0.5f) * 2 / Across - 1), camera.Height * ((y + 0.5f) * 2 / Up - 1), 1);
            var half = new Vector3(camera.Width / Across, camera.Height / Up, 0);
            var middle = side * (near + far) / 2;
            // The far corner that lies farthest from the middle of the view is also farthest from the cell's own.
            var corner = (side + half * Vector3.CopySign(Vector3.One, side)) * far;
            balls[i] = slice == Deep - 1 ? new(0, 0, 0, float.PositiveInfinity) : new(middle, Vector3.Distance(middle, corner));
        }
    }

    /// <summary>
    /// Lists a lamp in the cells that it reaches. PERF: a software rasteriser reckons all listed lamps in full, also where they shine past a place.
    /// </summary>
    private void Cover(in Camera camera, int lamp, Vector4 ball, Vector4 cone, bool isExact)
    {
        var (place, aim) = (Seen(ball.AsVector3() - camera.Place, camera), Seen(cone.AsVector3(), camera));
        float x = place.X, y = place.Y, z = place.Z, r = ball.W, sine = MathF.Sqrt(MathF.Max(1 - cone.W * cone.W, 0));
        if (r == 0 || z + r < camera.Near) return;
        for (int slice = Slice(z - r), last = Slice(z + r); slice <= last; slice++)
        {
            float near = MathF.Max(MathF.Max(depths[slice], z - r), camera.Near), far = MathF.Max(MathF.Min(depths[slice + 1], z + r), near);
            float off = z - Math.Clamp(z, near, far), wide = MathF.Sqrt(MathF.Max(r * r - off * off, 0));
            var (left, right) = Span(x, wide, near, far, camera.Width, Across);
            var (low, high) = Span(y, wide, near, far, camera.Height, Up);
            if (reached.Count + (right - left + 1) * (high - low + 1) > MostListed) continue;
            for (int row = low; row <= high; row++)
            {
                for (int column = left; column <= right; column++)
                {
                    int cell = (slice * Up + row) * Across + column;
                    if (isExact && !Reaches(balls[cell])) continue;
                    counts[cell]++;
                    reached.Add((cell, lamp));
                }
            }
        }

        bool Reaches(Vector4 cell)
        {
            var to = cell.AsVector3() - place;
            float squared = to.LengthSquared(), along = Vector3.Dot(to, aim);
            return squared < (r + cell.W) * (r + cell.W) && cone.W * MathF.Sqrt(MathF.Max(squared - along * along, 0)) - sine * along < cell.W;
        }
    }

    private static Vector3 Seen(Vector3 way, in Camera camera)
        => new(Vector3.Dot(way, camera.Right), Vector3.Dot(way, camera.Up), Vector3.Dot(way, camera.Forward));

    /// <summary>Slice of a depth. The same formula as in <c>light.glsl</c>.</summary>
    private static int Slice(float z) => Math.Clamp((int)(MathF.Log2(MathF.Max(z, 0.01f) / 2) * SlicesPerDoubling), 0, Deep - 1);

    private static (int, int) Span(float at, float r, float near, float far, float width, int tiles)
    {
        float low = (at - r) / (at - r < 0 ? near : far) / width, high = (at + r) / (at + r > 0 ? near : far) / width;
        if (low > 1 || high < -1) return (0, -1);
        return (Math.Clamp((int)((low + 1) / 2 * tiles), 0, tiles - 1), Math.Clamp((int)((high + 1) / 2 * tiles), 0, tiles - 1));
    }
}
