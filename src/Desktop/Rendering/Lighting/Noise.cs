/*
 * Sums four grids of random values, each finer and fainter than the last, into interleaved bytes,
 * four channels to a texel, row by row.
 */
namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>A tileable noise texture: three channels for bumps on leaves and water, the fourth for clouds.</summary>
internal static class Noise
{
    public const int Size = 256;

    public static byte[] Make()
    {
        // The fixed seed repeats the same draws, so reordering the grids changes the picture.
        var random = new Random(5);
        var sum = new float[Size * Size * 4];
        foreach (var (cells, share) in new[] { (8, 0.5f), (16, 0.27f), (32, 0.15f), (64, 0.08f) })
        {
            var grid = new float[cells * cells * 4];
            for (int i = 0; i < grid.Length; i++) grid[i] = random.NextSingle();
            for (int i = 0; i < sum.Length; i++) sum[i] += share * Between(grid, cells, i & 3, i / 4 % Size, i / 4 / Size);
        }
        // The shares add up to 1; a sum of 0.5 becomes 127, and those below about 0.22 or above
        // 0.78 clip.
        return Array.ConvertAll(sum, value => (byte)Math.Clamp((value - 0.5f) * 1.8f * 255 + 127, 0, 255));
    }

    private static float Between(float[] grid, int cells, int channel, int x, int y)
    {
        float u = x * cells / (float)Size, v = y * cells / (float)Size;
        int left = (int)u, low = (int)v;
        // Wraps past the last cell, so opposite edges join: with 8 cells, x = 255 blends columns 7
        // and 0.
        float At(int a, int b) => grid[((low + b) % cells * cells + (left + a) % cells) * 4 + channel];
        float s = Ease(u - left), t = Ease(v - low);
        return (At(0, 0) * (1 - s) + At(1, 0) * s) * (1 - t) + (At(0, 1) * (1 - s) + At(1, 1) * s) * t;
    }

    private static float Ease(float t) => t * t * (3 - 2 * t);
}
