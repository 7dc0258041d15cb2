using System.Globalization;

namespace Halyard.Desktop.Interface;

/// <summary>
/// Reorders bidirectional text: the pieces of a line get their visual order when right-to-left words meet numbers and left-to-right names. It follows
/// the main rules of the Unicode algorithm; explicit marks are not supported.
/// </summary>
internal static class ReadingOrder
{
    private enum Kind : byte { Neutral, Right, Left, Number }

    /// <summary>A run of text in one direction.</summary>
    public readonly record struct Stretch(int Start, int Length, bool RunsLeft);

    public static bool RunsLeft(char letter)
        => letter is >= '\u0590' and <= '\u08ff' and not (>= '\u0660' and <= '\u0669' or >= '\u06f0' and <= '\u06f9') 
            or >= '\ufb1d' and <= '\ufdff' or >= '\ufe70' and <= '\ufefc';

    /// <param name="text">One line.</param>
    /// <param name="isLeftward">Whether the line as a whole is read from right to left.</param>
    /// <param name="stretches">Gets the pieces from left to right.</param>
    public static void Split(ReadOnlySpan<char> text, bool isLeftward, List<Stretch> stretches)
    {
        stretches.Clear();
        if (text.Length == 0) return;
        Span<Kind> kinds = text.Length <= 256 ? stackalloc Kind[text.Length] : new Kind[text.Length];
        Span<byte> levels = text.Length <= 256 ? stackalloc byte[text.Length] : new byte[text.Length];
        Classify(text, kinds);
        // "12 km" and "1280 × 720" keep their order wherever they stand alone.
        isLeftward &= kinds.Contains(Kind.Left);
        SetLevels(kinds, isLeftward, levels);

        int start = 0;
        for (int i = 1; i <= text.Length; i++)
        {
            if (i < text.Length && levels[i] == levels[start]) continue;
            stretches.Add(new(start, i - start, levels[start] % 2 == 1));
            start = i;
        }
        Reorder(stretches, levels);
    }

    private static void Classify(ReadOnlySpan<char> text, Span<Kind> kinds)
    {
        for (int i = 0; i < text.Length; i++)
            kinds[i] = i > 0 && IsMark(text[i]) ? kinds[i - 1]
                : char.IsDigit(text[i]) ? Kind.Number
                : RunsLeft(text[i]) ? Kind.Left
                : char.IsLetter(text[i]) || char.IsSurrogate(text[i]) ? Kind.Right : Kind.Neutral;
        // "1,920", "10:30" and "50 %" are one number each.
        for (int i = 0; i < text.Length; i++)
        {
            if (kinds[i] != Kind.Neutral) continue;
            bool after = i > 0 && kinds[i - 1] == Kind.Number, before = i + 1 < text.Length && kinds[i + 1] == Kind.Number;
            if (after && before && text[i] is ',' or '.' or ':' or '/' or '\u00a0' or '\u202f' || (after || before) && text[i] is '%' or '+' or '-' or '−')
                kinds[i] = after || before ? Kind.Number : Kind.Neutral;
        }
    }

    /// <summary>Whether a character is a combining mark, which belongs to the letter before it.</summary>
    private static bool IsMark(char letter)
        => char.GetUnicodeCategory(letter) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark;

    private static void SetLevels(ReadOnlySpan<Kind> kinds, bool isLeftward, Span<byte> levels)
    {
        var whole = isLeftward ? Kind.Left : Kind.Right;
        var before = whole;
        for (int i = 0; i < kinds.Length; i++)
        {
            var direction = kinds[i];
            if (direction == Kind.Neutral)
            {
                // Between two words of one direction a space belongs to them, else to the line.
                int next = i;
                while (next < kinds.Length && kinds[next] == Kind.Neutral) next++;
                var after = next == kinds.Length ? whole : kinds[next] == Kind.Number && before == Kind.Left ? Kind.Left
                    : kinds[next] == Kind.Number ? Kind.Right : kinds[next];
                direction = after == before ? after : whole;
                byte level = Level(direction, isLeftward);
                for (; i < next; i++) levels[i] = level;
                i--;
                continue;
            }
            if (direction == Kind.Number) levels[i] = (byte)(isLeftward || before == Kind.Left ? 2 : 0);
            else
            {
                levels[i] = Level(direction, isLeftward);
                before = direction;
            }
        }
    }

    private static byte Level(Kind direction, bool isLeftward) => direction == Kind.Left ? (byte)1 : isLeftward ? (byte)2 : (byte)0;

    /// <summary>Reverses every group of runs with a higher level than the line's, the highest first.</summary>
    private static void Reorder(List<Stretch> stretches, ReadOnlySpan<byte> levels)
    {
        for (int depth = 2; depth >= 1; depth--)
        {
            for (int i = 0; i < stretches.Count; i++)
            {
                int end = i;
                while (end < stretches.Count && levels[stretches[end].Start] >= depth) end++;
                if (end - i > 1) stretches.Reverse(i, end - i);
                i = Math.Max(i, end - 1);
            }
        }
    }
}
