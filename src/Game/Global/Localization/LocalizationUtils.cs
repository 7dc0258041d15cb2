namespace Halyard.Game.Global.Localization;

public static class LocalizationUtils
{
    public const char KeyMark = '~';

    /// <summary>Whether a text consists of spaces only; a tab is text.</summary>
    public static bool StringIsWhiteSpaces(ReadOnlySpan<char> text) => text.Trim(' ').IsEmpty;

    /// <summary>Splits a text at its marks and appends the parts that are not empty.</summary>
    public static void SplitTextOnKeys(string text, List<string> listToFill, bool exceptWhiteSpaces = false)
    {
        if (!text.Contains(KeyMark))
        {
            if (text.Length > 0 && !(exceptWhiteSpaces && StringIsWhiteSpaces(text))) listToFill.Add(text);
            return;
        }
        foreach (var range in text.AsSpan().Split(KeyMark))
        {
            var part = text.AsSpan(range);
            if (!part.IsEmpty && !(exceptWhiteSpaces && StringIsWhiteSpaces(part))) listToFill.Add(part.ToString());
        }
    }
}
