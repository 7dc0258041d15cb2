namespace Halyard.Engine.Interface;

/// <summary>Knows how wide words are. Whoever paints them measures them.</summary>
public interface ITextMeasure
{
    float Width(ReadOnlySpan<char> text, TextStyle style);
}
