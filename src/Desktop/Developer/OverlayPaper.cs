using SkiaSharp;

namespace Halyard.Desktop.Developer;

/// <summary>Draws text and lines for developers, in one small size.</summary>
internal sealed class OverlayPaper
{
    public const float LineHeight = 18;

    private readonly SKFont font;
    private readonly SKPaint fill = new() { IsAntialias = true };
    private readonly SKPaint stroke = new() { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = 1 };
    private SKCanvas canvas = null!;

    public OverlayPaper()
    {
        using var file = typeof(OverlayPaper).Assembly.GetManifestResourceStream("Text.ttf")!;
        font = new(SKTypeface.FromStream(file), 15) { Subpixel = true };
    }

    /// <summary>Size of the window in units of this surface; on high-density screens one unit is several pixels.</summary>
    public float Width { get; private set; }

    public float Height { get; private set; }

    public void Begin(SKCanvas canvas, int width, int height)
    {
        this.canvas = canvas;
        float scale = Math.Max(1, MathF.Round(height / 1080f));
        canvas.Scale(scale);
        (Width, Height) = (width / scale, height / scale);
    }

    public void Fill(float x, float y, float width, float height, SKColor colour)
    {
        fill.Color = colour;
        canvas.DrawRect(x, y, width, height, fill);
    }

    public void Line(float x0, float y0, float x1, float y1, SKColor colour)
    {
        stroke.Color = colour;
        canvas.DrawLine(x0, y0, x1, y1, stroke);
    }

    public float WidthOf(string text) => font.MeasureText(text);

    /// <param name="text">One line.</param>
    /// <param name="x">Its left end.</param>
    /// <param name="y">The line that the letters stand on.</param>
    /// <param name="colour">Over anything: a dark rim keeps it readable.</param>
    public void Write(string text, float x, float y, SKColor colour)
    {
        fill.Color = SKColors.Black.WithAlpha(160);
        canvas.DrawText(text, x + 1, y + 1, SKTextAlign.Left, font, fill);
        fill.Color = colour;
        canvas.DrawText(text, x, y, SKTextAlign.Left, font, fill);
    }
}
