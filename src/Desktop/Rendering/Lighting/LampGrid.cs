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
    private readonly List<Patch> patches = [];

    /// <summary>Depth in metres at which each slice begins, and the last ends.</summary>
    private readonly float[] depths = [0, .. Enumerable.Range(1, Deep - 1).Select(slice => 2 * MathF.Pow(2, slice / SlicesPerDoubling)), float.MaxValue];

    /// <summary>The cells of one slice that a lamp reaches.</summary>
    private readonly record struct Patch(int Lamp, int Slice, int Left, int Right, int Low, int High);

    /// <summary>Builds the grid, writes it behind the lamps into the frame's data, and returns its index there.</summary>
    public int Fill(in Camera camera, LampList lamps, DataStream data)
    {
        Array.Clear(counts);
        patches.Clear();
        int listed = 0;
        for (int i = 0; i < lamps.Count; i++) Cover(camera, i, lamps.Balls[i], ref listed);
        foreach (var patch in patches)
            for (int y = patch.Low; y <= patch.High; y++)
                for (int x = patch.Left; x <= patch.Right; x++) counts[(patch.Slice * Up + y) * Across + x]++;

        int first = data.Count;
        var table = MemoryMarshal.Cast<Vector4, float>(data.Add((Cells + listed + 3) / 4));
        int place = Cells;
        for (int i = 0; i < Cells; i++)
        {
            table[i] = place << 8 | Math.Min(255, counts[i]);
            next[i] = place;
            place += counts[i];
        }
        foreach (var patch in patches)
            for (int y = patch.Low; y <= patch.High; y++)
                for (int x = patch.Left; x <= patch.Right; x++) table[next[(patch.Slice * Up + y) * Across + x]++] = patch.Lamp;
        return first;
    }

    /// <summary>Marks the cells that a lamp reaches; in each slice only as many as its sphere is wide there.</summary>
    private void Cover(in Camera camera, int lamp, Vector4 ball, ref int listed)
    {
        var to = ball.AsVector3() - camera.Place;
        float x = Vector3.Dot(to, camera.Right), y = Vector3.Dot(to, camera.Up), z = Vector3.Dot(to, camera.Forward), r = ball.W;
        if (z + r < camera.Near) return;
        for (int slice = Slice(z - r), last = Slice(z + r); slice <= last; slice++)
        {
            float near = MathF.Max(MathF.Max(depths[slice], z - r), camera.Near), far = MathF.Max(MathF.Min(depths[slice + 1], z + r), near);
            float off = z - Math.Clamp(z, near, far), wide = MathF.Sqrt(MathF.Max(r * r - off * off, 0));
            var (left, right) = Span(x, wide, near, far, camera.Width, Across);
            var (low, high) = Span(y, wide, near, far, camera.Height, Up);
            int size = (right - left + 1) * (high - low + 1);
            if (size == 0 || listed + size > MostListed) continue;
            listed += size;
            patches.Add(new(lamp, slice, left, right, low, high));
        }
    }

    /// <summary>Slice of a depth. The same formula as in <c>light.glsl</c>.</summary>
    private static int Slice(float z) => Math.Clamp((int)(MathF.Log2(MathF.Max(z, 0.01f) / 2) * SlicesPerDoubling), 0, Deep - 1);

    private static (int, int) Span(float at, float r, float near, float far, float width, int tiles)
    {
        float low = (at - r) / (at - r < 0 ? near : far) / width, high = (at + r) / (at + r > 0 ? near : far) / width;
        if (low > 1 || high < -1) return (0, -1);
        return (Math.Clamp((int)((low + 1) / 2 * tiles), 0, tiles - 1), Math.Clamp((int)((high + 1) / 2 * tiles), 0, tiles - 1));
    }
}
