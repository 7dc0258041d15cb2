/*
 * Compares the text file of each language with the English one and returns the faults found as a
 * list. Run reads English first, then walks through the other languages, comparing keys in both
 * directions and placeholders for the keys they share. Read parses one file into a dictionary and
 * reports faults of form on the way, so these come before the faults of comparison. Keys uses the
 * same parser but drops its faults.
 */
using System.Text.RegularExpressions;
using Halyard.Engine.Content;

namespace Halyard.Game.Global.Localization;

/// <summary>Validates the text files of all languages against the English one, in which every text is written first.</summary>
public static partial class TextCheck
{
    private const LanguageType Model = LanguageType.En;

    /// <summary>Lists texts that are missing, superfluous, malformed or do not match the English one.</summary>
    public static IReadOnlyList<string> Run(ContentFolder content)
    {
        var found = new List<string>();
        var english = Read(content, Model, found);
        foreach (var language in Enum.GetValues<LanguageType>())
        {
            // None has no file, and English would only be compared with itself.
            if (language is LanguageType.None or Model) continue;
            var faults = new Faults(NameOf(language));
            var texts = Read(content, language, found);
            // Without this a missing or empty file would add one fault for each English key.
            if (texts.Count == 0) continue;
            foreach (var (key, (_, text)) in english)
            {
                if (!texts.TryGetValue(key, out var translated)) faults.Add(0, $"\"{key}\" is not translated.");
                else if (Placeholders(text) != Placeholders(translated.Text)) faults.Add(translated.Line, $"\"{key}\" has other placeholders than in English.");
            }
            foreach (var (key, (line, _)) in texts)
                if (!english.ContainsKey(key)) faults.Add(line, $"\"{key}\" is not in the English file.");
            found.AddRange(faults.All);
        }
        return found;
    }

    public static IEnumerable<string> Keys(ContentFolder content) => Read(content, Model, []).Keys;

    private static string NameOf(LanguageType language)
        => $"content/texts/{language}{LocalizationFileManager.LocalizationFilePrefix}{LocalizationFileManager.LocalizationFileExtension}";

    private static Dictionary<string, (int Line, string Text)> Read(ContentFolder content, LanguageType language, List<string> found)
    {
        var texts = new Dictionary<string, (int, string)>();
        var faults = new Faults(NameOf(language));
        // The name in messages begins with "content/", which is cut off because PathOf looks
        // inside that folder.
        string path = content.PathOf(NameOf(language)["content/".Length..]);
        if (!File.Exists(path)) faults.Add(0, "The file is missing.");
        else
        {
            string[] lines = AuthoredText.ReadLines(path, faults);
            for (int i = 0; i < lines.Length; i++)
            {
                if (LocalizationUtils.StringIsWhiteSpaces(lines[i])) continue;
                string[] fields = lines[i].Split(';');
                // The key is stored before its text is judged, so a text with a fault is not also
                // reported as untranslated. Of two lines with the same key the first counts.
                if (fields.Length != 2) faults.Add(i + 1, "A line is a key, one semicolon and a text.");
                else if (!texts.TryAdd(fields[0], (i + 1, fields[1]))) faults.Add(i + 1, $"\"{fields[0]}\" stands here a second time.");
                else if (FaultOf(fields[1]) is { } fault) faults.Add(i + 1, $"\"{fields[0]}\" {fault}");
            }
        }
        found.AddRange(faults.All);
        return texts;
    }

    /// <summary>
    /// Returns only the first fault, or null if there is none.
    /// </summary>
    private static string? FaultOf(string text)
    {
        if (text.Length == 0) return "has an empty text.";
        if (text.Trim() != text) return "has blanks at its beginning or end.";
        if (text.Contains(LocalizationUtils.KeyMark)) return "has a tilde in its text, which would begin a key.";
        if (text.AsSpan().IndexOfAny('\'', '"') >= 0) return "has typewriter quotes; write ’ “ ”.";
        return text.Count(letter => letter == '{') == text.Count(letter => letter == '}') ? null : "has braces that do not pair up.";
    }

    /// <summary>
    /// Sorted, because a translation may change the word order: "{1} of {0}" and "{0} of {1}" both
    /// give "{0} {1}". Repeats count, so "{0} {0}" differs from "{0}".
    /// </summary>
    private static string Placeholders(string text) => string.Join(' ', Placeholder().Matches(text).Select(match => match.Value).Order());

    [GeneratedRegex(@"\{[^}]*\}")]
    private static partial Regex Placeholder();
}
