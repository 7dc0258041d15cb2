using System.Globalization;

namespace Halyard.Engine.Interface;

/// <summary>Wraps text to a width: between words, or between letters in scripts without spaces.</summary>
public static class LineBreaker
{
    // What must not begin a line in scripts that may break anywhere.
    private const string NeverFirst = "、。，．・：；？！」』）】〉》’”ー々…,.!?:;)]}»%";
    private const string NeverLast = "「『（【〈《‘“([{«";

    /// <param name="lines">Gets the lines. Those that it has already stay, since a text is mostly wrapped anew without any change.</param>
    public static void Break(string text, float width, TextStyle style, ITextMeasure letters, List<string> lines)
    {
        int count = Count(text, width, style, letters, lines);
        lines.RemoveRange(count, lines.Count - count);
    }

    /// <summary>Wraps into as few lines as the width allows, but of similar length: a last word alone looks lost.</summary>
    public static void BreakEvenly(string text, float width, TextStyle style, ITextMeasure letters, List<string> lines)
    {
        int fewest = Count(text, width, style, letters, null);
        float tooNarrow = width / 2, wideEnough = width;
        while (fewest > 1 && wideEnough - tooNarrow > style.Size / 2)
        {
            float middle = (tooNarrow + wideEnough) / 2;
            if (Count(text, middle, style, letters, null) > fewest) tooNarrow = middle;
            else wideEnough = middle;
        }
        Break(text, wideEnough, style, letters, lines);
    }

    /// <summary>Counts the lines of a text, and writes them to the beginning of a list if there is one.</summary>
    private static int Count(string text, float width, TextStyle style, ITextMeasure letters, List<string>? lines)
    {
        int count = 0;
        foreach (var paragraph in text.AsSpan().Split('\n')) count += CountOfParagraph(text.AsSpan(paragraph), width, style, letters, lines, count);
        return count;
    }

    private static int CountOfParagraph(ReadOnlySpan<char> text, float width, TextStyle style, ITextMeasure letters, List<string>? lines, int before)
    {
        int start = 0;
        for (int count = 1; ; count++)
        {
            var rest = text[start..];
            int fits = Fitting(rest, width, style, letters);
            if (lines != null) Write(lines, before + count - 1, rest[..fits].TrimEnd(' '));
            start += fits;
            while (start < text.Length && text[start] == ' ') start++;
            if (start >= text.Length) return count;
        }
    }

    private static void Write(List<string> lines, int index, ReadOnlySpan<char> line)
    {
        if (index == lines.Count) lines.Add(line.ToString());
        else if (!line.SequenceEqual(lines[index])) lines[index] = line.ToString();
    }

    /// <summary>Number of characters that fit on the first line; at least one word, even if it is too long.</summary>
    private static int Fitting(ReadOnlySpan<char> text, float width, TextStyle style, ITextMeasure letters)
    {
        if (letters.Width(text, style) <= width) return text.Length;
        int last = 0;
        for (int i = 1; i <= text.Length; i++)
        {
            if (i < text.Length && !MayBreak(text, i)) continue;
            if (last > 0 && letters.Width(text[..i].TrimEnd(' '), style) > width) return last;
            last = i;
        }
        return last;
    }

    private static bool MayBreak(ReadOnlySpan<char> text, int at)
    {
        char before = text[at - 1], after = text[at];
        if (before == ' ') return after != ' ';
        if (before == '-' && char.IsLetter(after)) return true;
        bool free = BreaksAnywhere(before) || BreaksAnywhere(after);
        return free && after != ' ' && !NeverFirst.Contains(after) && !NeverLast.Contains(before) && !char.IsLowSurrogate(after)
            && !(char.IsAsciiLetterOrDigit(before) && char.IsAsciiLetterOrDigit(after));
    }

    /// <summary>Whether a line may break beside a letter: Chinese and Japanese ones, but not Korean, which has spaces.</summary>
    private static bool BreaksAnywhere(char letter)
        => letter is >= '\u3000' and <= '\u30ff' or >= '\u3400' and <= '\u9fff' or >= '\uff00' and <= '\uff60'
            && char.GetUnicodeCategory(letter) != UnicodeCategory.Control;
}
