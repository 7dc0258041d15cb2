using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>A shaped line of text: glyphs chosen, joined and positioned.</summary>
internal sealed class ShapedLine(SKTextBlob? letters, float width) : IDisposable
{
    public SKTextBlob? Letters { get; } = letters;
    public float Width { get; } = width;

    public void Dispose() => Letters?.Dispose();
}
