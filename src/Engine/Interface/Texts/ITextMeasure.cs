namespace Halyard.Engine.Interface;

/// <summary>Knows how wide words are. Whoever paints them measures them.</summary>
public interface ITextMeasure
{
    float Width(ReadOnlySpan<char> text, TextStyle style);

    /// <summary>False where no font on this machine has one of its letters.</summary>
    bool CanShow(string text) => true;
}
