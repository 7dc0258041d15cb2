using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>A ribbon through world positions that faces the camera or lies flat: lines, beams, trails and marks.</summary>
public abstract class StripRenderer : Renderer
{
    private StripPoint[] points = [];

    /// <summary>The ribbon's points in order.</summary>
    public ReadOnlySpan<StripPoint> Points => points.AsSpan(0, Count);

    public int Count { get; private set; }

    /// <summary>The texture along the ribbon, from its first point to its last; null for a plain colour with soft sides.</summary>
    public Image? Image { get; set; }

    /// <summary>Length in metres after which the texture repeats; 0 stretches it over the whole ribbon.</summary>
    public float RepeatEvery { get; set; }

    public Blend Blend { get; set; }

    /// <summary>Multiplies the colour, for what shines brighter than white.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>Resizes the ribbon and returns its points for writing.</summary>
    protected Span<StripPoint> Resize(int count)
    {
        if (count > points.Length) Array.Resize(ref points, Math.Max(count, points.Length * 2));
        Count = count;
        return points.AsSpan(0, count);
    }
}
