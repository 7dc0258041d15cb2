using System.Text.RegularExpressions;

namespace Halyard.Game.Tests.Content;

/// <summary>A single wrong line of an authored file, as a slip of the hand or an absurd idea leaves it.</summary>
/// <param name="File">Below the content folder.</param>
/// <param name="Number">The line's, from 0.</param>
/// <param name="Line">What stands there now; it may be none or two.</param>
internal sealed partial record Slip(string File, int Number, string Before, string Line)
{
    /// <summary>Stands for a letter in an old encoding.</summary>
    private const char Foreign = '\uFFFE';

    private static readonly string[] Numbers = ["0", "-1", "0.001", "1000", "1000000000", "1e30"];

    public override string ToString() => $"{File}({Number + 1}): {Short(Before)} -> {Short(Line)}";

    /// <summary>Draws a slip in a line; null where the line has nothing of what was to be changed.</summary>
    public static Slip? Draw(string file, int number, string line, Random random)
    {
        string? wrong = random.Next(9) switch
        {
            0 or 1 or 2 => Change(Figure(), _ => Numbers[random.Next(Numbers.Length)]),
            3 => Change(Word(), word => word[..^1]),
            4 => Change(Word(), word => $"{word[1]}{word[0]}{word[2..]}"),
            5 => file.EndsWith(".csv") ? Change(Cell(), _ => "") : Change(Quoted(), _ => "\"\""),
            6 => Change(Mark(), _ => ""),
            7 => random.Next(2) == 0 ? "" : $"{line}\n{line}",
            _ => line.Insert(random.Next(line.Length + 1), $"{Foreign}"),
        };
        return wrong == null || wrong == line ? null : new(file, number, line, wrong);

        string? Change(Regex part, Func<string, string> change)
        {
            var found = part.Matches(line);
            if (found.Count == 0) return null;
            var one = found[random.Next(found.Count)];
            return line[..one.Index] + change(one.Value) + line[(one.Index + one.Length)..];
        }
    }

    /// <summary>The bytes of a file whose lines hold slips.</summary>
    public static byte[] Encode(IEnumerable<string> lines)
    {
        string[] parts = string.Join('\n', lines).Split(Foreign);
        var bytes = new List<byte>(System.Text.Encoding.UTF8.GetBytes(parts[0]));
        foreach (string part in parts.Skip(1)) bytes.AddRange([0xE9, .. System.Text.Encoding.UTF8.GetBytes(part)]);
        return [.. bytes];
    }

    private static string Short(string text) => text.Length < 150 ? text.Trim() : $"{text[..150].Trim()}...";

    [GeneratedRegex(@"(?<![\w/#.])-?\d+(\.\d+)?(?![\w/])")]
    private static partial Regex Figure();

    [GeneratedRegex(@"[A-Za-z]{3,}")]
    private static partial Regex Word();

    [GeneratedRegex(@"(?<=,)[^,]+")]
    private static partial Regex Cell();

    [GeneratedRegex("\"[^\"]+\"")]
    private static partial Regex Quoted();

    [GeneratedRegex(@"[\[\]{}"":,;*|]")]
    private static partial Regex Mark();
}
