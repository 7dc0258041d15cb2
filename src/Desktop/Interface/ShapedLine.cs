using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>A line of text, ready to paint: letters chosen, joined and placed.</summary>
internal sealed class ShapedLine(SKTextBlob? letters, float width) : IDisposable
{
    public SKTextBlob? Letters { get; } = letters;
    public float Width { get; } = width;

    public void Dispose() => Letters?.Dispose();
}
