using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.City.Plan;
using Halyard.Engine.Models;
using Paint = (byte Red, byte Green, byte Blue);

namespace Halyard.City.Look;

/// <summary>
/// Rasterises flat polygons into a square image of a part of the map, north up. Each pixel is the mean of four finer ones, so edges are smooth.
/// </summary>
internal sealed class MapRaster : IDisposable
{
    private const int Fineness = 2;

    private readonly int side;
    private readonly Vector2 upperLeft;
    private readonly float scale;
    private readonly NativeBuffer fine;

    public MapRaster(Vector2 middle, float halfSide, int picture, PaintColour ground)
    {
        side = picture * Fineness;
        (upperLeft, scale) = (middle + new Vector2(-halfSide, halfSide), side / (2 * halfSide));
        fine = new(side * side * Unsafe.SizeOf<Paint>());
        Pixels.Fill(ground.Bytes);
    }

    private Span<Paint> Pixels => MemoryMarshal.Cast<byte, Paint>(fine.Span);

    public void Dispose() => fine.Dispose();

    /// <summary>Fills a convex polygon with its corners in either direction.</summary>
    public void Fill(ReadOnlySpan<Vector2> shape, PaintColour colour)
    {
        var paint = colour.Bytes;
        var pixels = Pixels;
        Span<Vector2> corners = stackalloc Vector2[shape.Length];
        float top = side, bottom = 0;
        for (int i = 0; i < shape.Length; i++)
        {
            corners[i] = new Vector2(shape[i].X - upperLeft.X, upperLeft.Y - shape[i].Y) * scale;
            (top, bottom) = (Math.Min(top, corners[i].Y), Math.Max(bottom, corners[i].Y));
        }
        int last = Math.Min((int)MathF.Floor(bottom - 0.5f), side - 1);
        for (int row = Math.Max((int)MathF.Ceiling(top - 0.5f), 0); row <= last; row++)
        {
            var (left, right) = Across(corners, row + 0.5f);
            int from = Math.Max((int)MathF.Ceiling(left - 0.5f), 0), to = Math.Min((int)MathF.Floor(right - 0.5f), side - 1);
            if (to >= from) pixels.Slice(row * side + from, to - from + 1).Fill(paint);
        }
    }

    /// <summary>The finished image with four bytes a pixel, top row first.</summary>
    public byte[] Develop()
    {
        int picture = side / Fineness;
        // PERF: whoever paints the map pins each part of it for as long as he has it. Among young objects a megabyte that can't move makes collections longer.
        byte[] pixels = LastingArray.New<byte>(picture * picture * 4);
        var paints = Pixels;
        for (int row = 0; row < picture; row++)
        {
            for (int column = 0; column < picture; column++)
            {
                int red = 0, green = 0, blue = 0;
                for (int i = 0; i < Fineness * Fineness; i++)
                {
                    var (r, g, b) = paints[(row * Fineness + i / Fineness) * side + column * Fineness + i % Fineness];
                    (red, green, blue) = (red + r, green + g, blue + b);
                }
                int at = (row * picture + column) * 4;
                pixels[at] = (byte)(red / (Fineness * Fineness));
                pixels[at + 1] = (byte)(green / (Fineness * Fineness));
                pixels[at + 2] = (byte)(blue / (Fineness * Fineness));
                pixels[at + 3] = byte.MaxValue;
            }
        }
        return pixels;
    }

    private static (float Left, float Right) Across(ReadOnlySpan<Vector2> corners, float row)
    {
        float left = float.MaxValue, right = float.MinValue;
        for (int i = 0; i < corners.Length; i++)
        {
            Vector2 from = corners[i], to = corners[(i + 1) % corners.Length];
            if (from.Y <= row == to.Y <= row) continue;
            float x = from.X + (row - from.Y) / (to.Y - from.Y) * (to.X - from.X);
            (left, right) = (Math.Min(left, x), Math.Max(right, x));
        }
        return (left, right);
    }
}
