using System.Text;
using System.Text.Unicode;

namespace Halyard.Engine.Content;

/// <summary>Reads authored text files. A file that can't be read, or that an editor has saved in another encoding than UTF-8, is a fault.</summary>
public static class AuthoredText
{
    /// <summary>The lines of a file; none if it can't be read.</summary>
    public static string[] ReadLines(string path, Faults faults)
    {
        var lines = new List<string>();
        using var reader = new StringReader(Encoding.UTF8.GetString(Read(path, faults)));
        while (reader.ReadLine() is { } line) lines.Add(line);
        return [.. lines];
    }

    /// <summary>The text as UTF-8 without a byte order mark; empty if it can't be read.</summary>
    public static ReadOnlySpan<byte> Read(string path, Faults faults)
    {
        try
        {
            ReadOnlySpan<byte> text = File.ReadAllBytes(path);
            if (text.StartsWith(Encoding.UTF8.Preamble)) text = text[Encoding.UTF8.Preamble.Length..];
            return CheckLetters(text, faults) ? text : [];
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            faults.Add(0, error.Message);
            return [];
        }
    }

    internal static bool CheckLetters(ReadOnlySpan<byte> text, Faults faults)
    {
        if (Utf8.IsValid(text)) return true;
        int number = 0;
        foreach (var line in text.Split((byte)'\n'))
        {
            number++;
            if (!Utf8.IsValid(text[line])) faults.Add(number, "A letter here is not in UTF-8. Save the file in that encoding.");
        }
        return false;
    }
}
