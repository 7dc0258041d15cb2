namespace Halyard.Engine.Interface;

/// <summary>Measures text with the fonts in which it is drawn.</summary>
public interface ITextMeasure
{
    float Width(ReadOnlySpan<char> text, TextStyle style);

    /// <summary>Whether the fonts of this machine have every letter of a text.</summary>
    bool CanShow(string text) => true;
}
