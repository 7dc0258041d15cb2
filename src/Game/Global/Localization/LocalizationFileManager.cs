using System.Collections.Concurrent;
using System.Text;

namespace Halyard.Game.Global.Localization;

/// <summary>
/// Reads the text files, one for each language: a line holds a key, a semicolon and its text. There are no comments and no quotes, and the characters
/// "\n" in a text stand for a line break.
/// </summary>
public sealed class LocalizationFileManager(string folder)
{
    public const string LocalizationFilePrefix = "LocalizationFile", LocalizationFileExtension = ".csv";

    private const char Separator = ';';

    private static readonly LanguageType[] Languages = [.. Enum.GetValues<LanguageType>().Where(language => language != LanguageType.None)];

    /// <summary>
    /// The letters of the files that were looked through, by path and time of change. Every start of the game asks for those of all languages, and they are few
    /// beside the texts.
    /// </summary>
    private static readonly ConcurrentDictionary<(string Path, DateTime Changed), string> Letters = new();

    /// <summary>Each is read when somebody wants its texts: a game shows two of the fifteen languages at most.</summary>
    private readonly SortedDictionary<LanguageType, Lazy<string>> files = [];

    /// <summary>The languages that have a file, in ascending order.</summary>
    public IReadOnlyCollection<LanguageType> AvailableLanguages => files.Keys;

    public void InitLocalizationFiles(bool reload)
    {
        if (reload) files.Clear();
        foreach (var language in Languages)
            if (!files.ContainsKey(language) && File.Exists(PathOf(language))) files.Add(language, new(() => LoadLocalizationFile(language)!));
    }

    public string? LoadLocalizationFile(LanguageType languageType)
        => File.Exists(PathOf(languageType)) ? File.ReadAllText(PathOf(languageType), Encoding.UTF8) : null;

    /// <summary>Every letter that stands in a language's file, once.</summary>
    public string LettersOf(LanguageType languageType)
        => Letters.GetOrAdd((PathOf(languageType), File.GetLastWriteTimeUtc(PathOf(languageType))),
            _ => string.Concat((LoadLocalizationFile(languageType) ?? "").Distinct().Where(char.IsLetter)));

    public Dictionary<string, string> Read(LanguageType languageType)
        => ParseCSVToDict(files.GetValueOrDefault(languageType)?.Value ?? throw new FileNotFoundException($"Localization file for '{languageType}' not found"));

    /// <summary>Reads a faulty file as far as possible: of two texts with one key the first counts.</summary>
    public Dictionary<string, string> ReadLeniently(LanguageType languageType, Action<string> complain)
        => ParseCSVToDict(files.GetValueOrDefault(languageType)?.Value ?? "", complain);

    /// <param name="csvFile">The file's text.</param>
    /// <param name="complain">Is told of keys that stand there twice; without it they are an error.</param>
    public static Dictionary<string, string> ParseCSVToDict(string csvFile, Action<string>? complain = null)
    {
        var texts = new Dictionary<string, string>(StringComparer.Ordinal);
        foreach (string line in csvFile.Split('\n'))
        {
            if (LocalizationUtils.StringIsWhiteSpaces(line)) continue;
            string[] fields = line.Split(Separator);
            if (texts.TryAdd(fields[0], fields.Length > 1 ? fields[1] : "")) continue;
            string fault = $"Found duplicate key: '{fields[0]}.'";
            if (complain == null) throw new FormatException(fault);
            complain(fault);
        }
        return texts;
    }

    public static string ParseDictToCSV(IEnumerable<KeyValuePair<string, string>> dict)
    {
        var file = new StringBuilder();
        foreach (var (key, text) in dict) file.Append(key).Append(Separator).Append(text).Append('\n');
        return file.ToString();
    }

    /// <summary>Adds missing keys to the files, with empty texts for the translators.</summary>
    public void RefreshLocalizationFiles(IReadOnlyCollection<string> allKeys)
        => RewriteAll((_, texts) =>
        {
            foreach (string key in allKeys) texts.TryAdd(key, "");
        });

    public void RemoveUnusedKeys(IReadOnlyCollection<string> usedKeys)
        => RewriteAll((_, texts) =>
        {
            foreach (string key in texts.Keys.Except(usedKeys).ToArray()) texts.Remove(key);
        });

    public void RefreshKeyWithTranslationInAllFiles(string key, IReadOnlyDictionary<LanguageType, string> translations)
        => RewriteAll((language, texts) => texts[key] = translations[language]);

    public void SaveDictAsLocalizationFile(LanguageType languageType, IEnumerable<KeyValuePair<string, string>> dictionary)
        => SaveLocalizationFile(languageType, ParseDictToCSV(dictionary));

    public void SaveLocalizationFile(LanguageType languageType, string localizationString)
    {
        Directory.CreateDirectory(folder);
        File.WriteAllText(PathOf(languageType), localizationString);
    }

    private string PathOf(LanguageType language) => Path.Combine(folder, language + LocalizationFilePrefix + LocalizationFileExtension);

    private void RewriteAll(Action<LanguageType, Dictionary<string, string>> change)
    {
        foreach (var language in Languages)
        {
            var texts = ParseCSVToDict(LoadLocalizationFile(language) ?? "");
            change(language, texts);
            SaveDictAsLocalizationFile(language, texts);
        }
    }
}
