using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>A shaped line of text: glyphs chosen, joined and positioned. Letters is null where there is nothing to draw.</summary>
internal readonly record struct ShapedLine(SKTextBlob? Letters, float Width);
