using Halyard.Engine.Interface;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>
/// Measures the contrast between every text of the interface and what lies behind it, from 1, which nobody can read, to 21. The ink round letters is
/// left out: it is too thin to carry them.
/// </summary>
internal sealed class ContrastMeter(SKImage behind)
{
    /// <summary>Share of the ground that may be harder to read on than the measured one: cracks, leaves and the like.</summary>
    private const double MostHarder = 0.1;

    private static readonly double[] LightOfLevel = [.. Enumerable.Range(0, 256).Select(LightOf)];

    private readonly List<(string Text, double Contrast)> readings = [];
    private SKPixmap ground = null!;

    /// <summary>Paints the canvases over the picture.</summary>
    /// <returns>All texts, the hardest to read first. Those that fade in or out are left out.</returns>
    public IReadOnlyList<(string Text, double Contrast)> Measure(IEnumerable<Canvas> canvases, SkiaPaper paper)
    {
        using var surface = SKSurface.Create(new SKImageInfo(behind.Width, behind.Height, SKColorType.Rgba8888));
        using var pixels = ground = surface.PeekPixels();
        surface.Canvas.DrawImage(behind, 0, 0, SKSamplingOptions.Default);
        paper.TextComes = Read;
        foreach (var canvas in canvases) paper.Paint(canvas, surface.Canvas);
        paper.TextComes = null;
        return [.. readings.OrderBy(reading => reading.Contrast)];
    }

    private void Read(string text, SKRect place, Colour colour)
    {
        var area = SKRectI.Intersect(SKRectI.Round(place), ground.Rect);
        if (area.Width <= 0 || area.Height <= 0) return;
        var pixels = ground.GetPixelSpan<byte>();
        double[] contrasts = new double[area.Width * area.Height];
        double letters = Light(colour.Red, colour.Green, colour.Blue);
        for (int i = 0; i < contrasts.Length; i++)
        {
            var pixel = pixels.Slice((area.Top + i / area.Width) * ground.RowBytes + (area.Left + i % area.Width) * 4, 3);
            contrasts[i] = Contrast(Light(pixel[0], pixel[1], pixel[2]), letters);
        }

        Array.Sort(contrasts);
        readings.Add((text, contrasts[(int)(contrasts.Length * MostHarder)]));
    }

    private static double Contrast(double one, double other) => (Math.Max(one, other) + 0.05) / (Math.Min(one, other) + 0.05);

    private static double Light(byte red, byte green, byte blue) => 0.2126 * LightOfLevel[red] + 0.7152 * LightOfLevel[green] + 0.0722 * LightOfLevel[blue];

    /// <summary>The linear light of a level of the sRGB scale.</summary>
    private static double LightOf(int level)
    {
        double share = level / 255.0;
        return share <= 0.04045 ? share / 12.92 : Math.Pow((share + 0.055) / 1.055, 2.4);
    }
}
