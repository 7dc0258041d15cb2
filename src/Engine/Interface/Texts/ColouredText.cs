using System.Globalization;
using System.Text;

namespace Halyard.Engine.Interface;

/// <summary>
/// A text in which some words have a colour of their own, marked as in "beware of the &lt;color=#F0433A&gt;dog&lt;/color&gt;", or are the name of
/// a key: "press &lt;key&gt;F&lt;/key&gt;".
/// </summary>
internal sealed class ColouredText
{
    private const string Begin = "<color=#", End = "</color>", KeyBegin = "<key>", KeyEnd = "</key>";

    /// <summary>A narrow space on both sides of a key's name, where no line breaks.</summary>
    public const string CapRoom = "\u2005";

    /// <summary>Stands for the spaces in a key's name such as "the left stick", so that its cap stays in one piece.</summary>
    public const char NameSpace = '\u00A0';

    private readonly List<(int Start, int End, Colour? Colour)> parts = [];

    private ColouredText() { }

    /// <summary>The text without its marks.</summary>
    public string Plain { get; private set; } = "";

    /// <summary>Parses a text. Null if it has no such marks.</summary>
    public static ColouredText? Read(string text)
    {
        if (NextMark(text, 0) < 0) return null;
        var read = new ColouredText();
        var plain = new StringBuilder();
        int at = 0;
        while (at < text.Length)
        {
            int begin = NextMark(text, at);
            int close = begin < 0 ? -1 : text.IndexOf('>', begin);
            if (close < 0) break;
            plain.Append(text, at, begin - at);
            bool isKey = string.CompareOrdinal(text, begin, KeyBegin, 0, KeyBegin.Length) == 0;
            string endMark = isKey ? KeyEnd : End;
            int end = text.IndexOf(endMark, close, StringComparison.Ordinal);
            if (end < 0) end = text.Length;
            int start = plain.Length;
            plain.Append(isKey ? CapRoom : "").Append(text, close + 1, end - close - 1).Append(isKey ? CapRoom : "");
            if (isKey)
            {
                plain.Replace(' ', NameSpace, start, plain.Length - start);
                read.parts.Add((start, plain.Length, null));
            }
            else if (ColourOf(text.AsSpan(begin + Begin.Length, close - begin - Begin.Length)) is { } colour) read.parts.Add((start, plain.Length, colour));
            at = Math.Min(text.Length, end + endMark.Length);
        }
        if (at < text.Length) plain.Append(text, at, text.Length - at);
        read.Plain = plain.ToString();
        return read;
    }

    /// <summary>The colour at an index of the plain text, and the index where it ends.</summary>
    public (Colour Colour, int End) At(int place, Colour usual)
    {
        foreach (var part in parts)
        {
            if (place < part.Start) return (usual, part.Start);
            if (place < part.End) return (part.Colour ?? usual, part.End);
        }
        return (usual, Plain.Length);
    }

    /// <summary>Whether the name of a key stands at an index of the plain text.</summary>
    public bool IsKeyAt(int place)
    {
        // PERF: a loop, since a lambda would allocate.
        foreach (var (start, end, colour) in parts)
            if (colour == null && place >= start && place < end) return true;
        return false;
    }

    private static int NextMark(string text, int from)
    {
        int colour = text.IndexOf(Begin, from, StringComparison.Ordinal), key = text.IndexOf(KeyBegin, from, StringComparison.Ordinal);
        return colour < 0 || key < 0 ? Math.Max(colour, key) : Math.Min(colour, key);
    }

    private static Colour? ColourOf(ReadOnlySpan<char> digits)
    {
        if (digits.Length is not (6 or 8) || !uint.TryParse(digits, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out uint value)) return null;
        if (digits.Length == 6) value = value << 8 | 255;
        return new((byte)(value >> 24), (byte)(value >> 16), (byte)(value >> 8), (byte)value);
    }
}
