namespace Halyard.Engine.Interface;

/// <summary>Takes each letter for half as wide as it is high, a wide script's for as wide as high: enough where nobody looks.</summary>
public sealed class PlainTextMeasure : ITextMeasure
{
    private const char FirstWideLetter = '\u1100';

    public float Width(ReadOnlySpan<char> text, TextStyle style)
    {
        float width = 0;
        foreach (char letter in text) width += letter >= FirstWideLetter ? 1 : 0.5f;
        return width * style.Size;
    }
}
