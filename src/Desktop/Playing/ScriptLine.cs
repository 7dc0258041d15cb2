using System.Globalization;
using System.Text;

namespace Halyard.Desktop.Playing;

/// <summary>A parsed line of a script: words separated by spaces, where quotes hold several together.</summary>
internal sealed class ScriptLine
{
    /// <summary>Seconds, degrees or pixels.</summary>
    private const double Largest = 100_000;

    private readonly List<string> words = [];

    private ScriptLine(string text) => Text = text;

    public string Text { get; }
    public string Action => words[0];

    /// <summary>Number of arguments.</summary>
    public int Count => words.Count - 1;

    public string[] Words => [.. words.Skip(1)];

    /// <summary>The arguments as they were written.</summary>
    public string Rest => Text[Action.Length..].Trim();

    public string this[int index] => index < Count ? words[index + 1] : throw new ScriptException("A word is missing.");

    /// <summary>Parses a line. Null for an empty line or a comment.</summary>
    public static ScriptLine? Read(string text)
    {
        var line = new ScriptLine(WithoutComment(text).Trim());
        var word = new StringBuilder();
        bool isQuoted = false, isWord = false;
        foreach (char letter in line.Text)
        {
            if (letter == '"')
            {
                isQuoted = !isQuoted;
                isWord = true;
            }
            else if (letter == ' ' && !isQuoted)
            {
                if (isWord) line.words.Add(word.ToString());
                word.Clear();
                isWord = false;
            }
            else
            {
                word.Append(letter);
                isWord = true;
            }
        }
        if (isQuoted) throw new ScriptException("A quote is not closed.");
        if (isWord) line.words.Add(word.ToString());
        return line.words.Count > 0 ? line : null;
    }

    public double Number(int index)
    {
        if (!double.TryParse(this[index], CultureInfo.InvariantCulture, out double number)) throw new ScriptException($"\"{this[index]}\" is not a number.");
        return Math.Abs(number) <= Largest ? number : throw new ScriptException($"A number here is at most {Largest}, or the script would hardly ever end.");
    }

    private static string WithoutComment(string text)
    {
        bool isQuoted = false;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == '"') isQuoted = !isQuoted;
            if (text[i] == '#' && !isQuoted) return text[..i];
        }
        return text;
    }
}
