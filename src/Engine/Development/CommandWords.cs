/*
 * Gives a command its words by position and parses numbers in the invariant culture; a missing or
 * unreadable word throws a CommandException, to which CommandList.Run appends the usage.
 */
using System.Globalization;

namespace Halyard.Engine.Development;

/// <summary>The arguments of a command.</summary>
public sealed class CommandWords(string[] words)
{
    public int Count => words.Length;

    public string this[int index] => index < words.Length ? words[index] : throw new CommandException("A word is missing.");

    /// <summary>All arguments as one string.</summary>
    public string Text => string.Join(' ', words);

    public bool IsNumber(int index) => index < words.Length && float.TryParse(words[index], CultureInfo.InvariantCulture, out _);

    public float Number(int index)
        => float.TryParse(this[index], CultureInfo.InvariantCulture, out float number) ? number
            : throw new CommandException($"\"{this[index]}\" is not a number.");

    /// <summary>
    /// Only a missing word gives the fallback; one that is present but not a number still throws.
    /// </summary>
    public float Number(int index, float otherwise) => index < words.Length ? Number(index) : otherwise;
}
