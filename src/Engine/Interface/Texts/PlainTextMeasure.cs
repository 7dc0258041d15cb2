namespace Halyard.Engine.Interface;

/// <summary>An estimate without fonts: letters are half as wide as high, those of wide scripts as wide as high.</summary>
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
