using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>Cuts a view into 16 x 9 x 24 cells and lists for each the lamps that reach it, so a pixel looks only at its own.</summary>
internal sealed class LampGrid
{
    private const int Across = 16, Up = 9, Deep = 24;
    private const int Cells = Across * Up * Deep;

    /// <summary>A cell holds where its lamps are listed and how many they are in one number, which a float keeps exactly up to here.</summary>
    private const int MostListed = 62000;

    private readonly int[] counts = new int[Cells];
    private readonly int[] next = new int[Cells];
    private readonly Reach[] reaches = new Reach[512];

    private readonly record struct Reach(int Left, int Right, int Low, int High, int Near, int Far);

    /// <summary>Writes the cells behind the lamps into the frame's data and returns where they begin.</summary>
    public int Fill(in Camera camera, LampList lamps, DataStream data)
    {
        Array.Clear(counts);
        int listed = 0;
        for (int i = 0; i < lamps.Count; i++)
        {
            var reach = ReachOf(camera, lamps.Balls[i]);
            int size = Math.Max(0, reach.Right - reach.Left + 1) * Math.Max(0, reach.High - reach.Low + 1) * Math.Max(0, reach.Far - reach.Near + 1);
            if (listed + size > MostListed) reach = new(0, -1, 0, -1, 0, -1);
            else listed += size;
            reaches[i] = reach;
            for (int slice = reach.Near; slice <= reach.Far; slice++)
                for (int y = reach.Low; y <= reach.High; y++)
                    for (int x = reach.Left; x <= reach.Right; x++) counts[(slice * Up + y) * Across + x]++;
        }

        int first = data.Count;
        var table = MemoryMarshal.Cast<Vector4, float>(data.Add((Cells + listed + 3) / 4));
        int place = Cells;
        for (int i = 0; i < Cells; i++)
        {
            table[i] = place << 8 | Math.Min(255, counts[i]);
            next[i] = place;
            place += counts[i];
        }
        for (int i = 0; i < lamps.Count; i++)
        {
            var reach = reaches[i];
            for (int slice = reach.Near; slice <= reach.Far; slice++)
                for (int y = reach.Low; y <= reach.High; y++)
                    for (int x = reach.Left; x <= reach.Right; x++) table[next[(slice * Up + y) * Across + x]++] = i;
        }
        return first;
    }

    private static Reach ReachOf(in Camera camera, Vector4 ball)
    {
        var to = new Vector3(ball.X, ball.Y, ball.Z) - camera.Place;
        float z = Vector3.Dot(to, camera.Forward), r = ball.W;
        if (z + r < 0) return new(0, -1, 0, -1, 0, -1);
        var (left, right) = Span(Vector3.Dot(to, camera.Right), z, r, camera.Width, Across, camera.Near);
        var (low, high) = Span(Vector3.Dot(to, camera.Up), z, r, camera.Height, Up, camera.Near);
        return new(left, right, low, high, Slice(z - r), Slice(z + r));
    }

    /// <summary>The same formula as in <c>light.glsl</c>.</summary>
    private static int Slice(float z) => Math.Clamp((int)(MathF.Log2(MathF.Max(z, 0.01f) / 2) * 3.4f), 0, Deep - 1);

    private static (int, int) Span(float at, float z, float r, float width, int tiles, float near)
    {
        if (z - r < near) return (0, tiles - 1);
        float low = (at - r) / (at - r < 0 ? z - r : z + r) / width, high = (at + r) / (at + r > 0 ? z - r : z + r) / width;
        if (low > 1 || high < -1) return (0, -1);
        return (Math.Clamp((int)((low + 1) / 2 * tiles), 0, tiles - 1), Math.Clamp((int)((high + 1) / 2 * tiles), 0, tiles - 1));
    }
}
