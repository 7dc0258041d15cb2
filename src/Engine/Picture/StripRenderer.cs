using Halyard.Engine.Models;

namespace Halyard.Engine.Picture;

/// <summary>A band through points in the world that shows its broad side or lies flat: lines, beams, trails and marks.</summary>
public abstract class StripRenderer : Renderer
{
    private StripPoint[] points = [];

    /// <summary>The band's points in order.</summary>
    public ReadOnlySpan<StripPoint> Points => points.AsSpan(0, Count);

    public int Count { get; private set; }

    /// <summary>Runs along the band, from its first point to its last; none for a plain colour with soft sides.</summary>
    public Image? Image { get; set; }

    /// <summary>Metres after which the picture repeats; 0 stretches it over the whole length.</summary>
    public float RepeatEvery { get; set; }

    public Blend Blend { get; set; }

    /// <summary>Multiplies the colour, for what shines brighter than white.</summary>
    public float Glow { get; set; } = 1;

    /// <summary>Makes room for so many points and returns them for writing.</summary>
    protected Span<StripPoint> Resize(int count)
    {
        if (count > points.Length) Array.Resize(ref points, Math.Max(count, points.Length * 2));
        Count = count;
        return points.AsSpan(0, count);
    }
}
