using System.Globalization;
using Halyard.Engine;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Global.Localization;

/// <summary>Translates text keys into the player's language.</summary>
public sealed class LocalizationManager : Component, ILocalizationManager, IPostResolved
{
    /// <summary>A key with its arguments, which may be such records themselves.</summary>
    public readonly record struct String(object? Key, object?[]? Args = null);

    private const char LeftBracket = '{', RightBracket = '}';
    private const string StandardFont = "Text";

    /// <summary>Limit for nested keys, since texts that name each other in a circle would never end.</summary>
    private const int DeepestNesting = 16;

    private static readonly Dictionary<LanguageType, (string Name, string Tag)> Languages = new()
    {
        [LanguageType.En] = ("English", "en"),
        [LanguageType.Ru] = ("Русский", "ru"),
        [LanguageType.Bn] = ("বাংলা", "bn"),
        [LanguageType.De] = ("Deutsch", "de"),
        [LanguageType.Fr] = ("Français", "fr"),
        [LanguageType.Es] = ("Español", "es"),
        [LanguageType.It] = ("Italiano", "it"),
        [LanguageType.Ja] = ("日本語", "ja"),
        [LanguageType.Ko] = ("한국어", "ko"),
        [LanguageType.Ms] = ("بهاس ملايو", "ms"),
        [LanguageType.Nl] = ("Nederlands", "nl"),
        [LanguageType.Pt] = ("Português", "pt"),
        [LanguageType.Tr] = ("Türkçe", "tr"),
        [LanguageType.Ur] = ("اردو\u200e", "ur"),
        [LanguageType.Zh] = ("简体中文", "zh"),
    };

    /// <summary>Maps the system's language to that of the game, for the first start.</summary>
    private static readonly Dictionary<string, LanguageType> SystemLangToLangType = new()
    {
        ["en"] = LanguageType.En, ["es"] = LanguageType.Es, ["it"] = LanguageType.It, ["zh"] = LanguageType.Zh, ["ko"] = LanguageType.Ko,
        // Malay in Arabic letters is no Arabic, so a computer set to Arabic is not taken for one set to Malay.
        ["ms"] = LanguageType.Ms, ["de"] = LanguageType.De, ["pt"] = LanguageType.Pt, ["ru"] = LanguageType.Ru, ["be"] = LanguageType.Ru,
        ["tr"] = LanguageType.Tr, ["fr"] = LanguageType.Fr, ["ja"] = LanguageType.Ja,
    };

    private readonly EventController<LanguageChangedEvent, LanguageChangedEventParameters> eventController = new();
    private readonly Dictionary<LanguageType, LanguageParameters> typeToParameters = [];
    private readonly List<string> keysList = [];
    private readonly HashSet<string> missingKeys = [];

    /// <summary>Whether the fonts of this machine have all letters of a language, as far as somebody has asked.</summary>
    private readonly Dictionary<LanguageType, bool> showable = [];

    private Dictionary<string, string> translations = [];
    private Dictionary<string, string> english = [];
    private LocalizationFileManager fileManager = null!;
    private LanguageType currentLanguage = LanguageType.None;
    private ITextMeasure? checkedLetters;
    private CultureInfo culture = CultureInfo.InvariantCulture;

    [Inject] private IPreferenceManager preferenceManager = null!;

    public IReadOnlyList<LanguageParameters> SpecificParameters { get; init; } = [];

    /// <summary>Selects English at the first start, whatever the system's language.</summary>
    public bool UseEnglish { get; init; }

    /// <summary>Folder of the text files; by default among the game's content.</summary>
    public string? Folder { get; init; }

    /// <summary>The system's language as a short code.</summary>
    public Func<string> SystemLanguage { get; init; } = () => CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;

    /// <summary>Requested keys without a text in the current language.</summary>
    public IReadOnlyCollection<string> MissingKeys => missingKeys;

    EventController<LanguageChangedEvent, LanguageChangedEventParameters>
        IEventController<LanguageChangedEvent, LanguageChangedEventParameters>.Events => eventController;

    public void PostResolved()
    {
        foreach (var parameters in SpecificParameters) typeToParameters.Add(parameters.LanguageType, parameters);
        fileManager = new(Folder ?? World.Content.PathOf("texts"));
        fileManager.InitLocalizationFiles(false);
        english = fileManager.ReadLeniently(LanguageType.En, fault => World.Log.Error(fault));
        if (preferenceManager.LoadValue(OptionsKeysContainer.CurrentLanguage, LanguageType.None) == LanguageType.None)
            TrySetNewLanguage(UseEnglish ? "en" : SystemLanguage());
        var saved = preferenceManager.LoadValue(OptionsKeysContainer.CurrentLanguage, LanguageType.En);
        if (saved != LanguageType.None) ChangeLanguage(saved);
        // Nobody has chosen, or the file of that language is broken.
        if (currentLanguage == LanguageType.None) ChangeLanguage(LanguageType.En);
        if (currentLanguage == LanguageType.None) translations = english;
    }

    /// <summary>The texts in the system's language, for screens that come before this service. The interface is set to it.</summary>
    public static IReadOnlyDictionary<string, string> ReadSystemTexts(World world)
    {
        var language = SystemLangToLangType.GetValueOrDefault(CultureInfo.CurrentUICulture.TwoLetterISOLanguageName, LanguageType.En);
        SetInterfaceLanguage(world, language);
        return LocalizationFileManager.ParseCSVToDict(new LocalizationFileManager(world.Content.PathOf("texts")).LoadLocalizationFile(language) ?? "", _ => { });
    }

    public void TrySetNewLanguage(string systemLanguage)
    {
        if (SystemLangToLangType.TryGetValue(systemLanguage, out var language) && fileManager.AvailableLanguages.Contains(language))
            preferenceManager.SaveValue(OptionsKeysContainer.CurrentLanguage, language);
    }

    public LanguageType GetCurrentLanguageType() => currentLanguage;

    public void ChangeLanguage(LanguageType newLanguage)
    {
        if (newLanguage == currentLanguage) return;
        Dictionary<string, string> texts;
        try
        {
            texts = fileManager.Read(newLanguage);
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            // The player goes on reading the old language.
            World.Log.Warn(error.Message);
            return;
        }
        // What nobody has translated yet is better in English than not at all.
        foreach (var (key, text) in english) texts.TryAdd(key, text);
        (translations, currentLanguage) = (texts, newLanguage);
        missingKeys.Clear();
        // Numbers follow the language, too. Their minus stays plain: Urdu's has an invisible mark, which would get into saved names.
        culture = CultureInfo.CurrentCulture = new(Languages[newLanguage].Tag) { NumberFormat = { NegativeSign = "-" } };
        SetInterfaceLanguage(World, newLanguage);
        eventController.RaiseEvent<LanguageChangedEvent>(default);
        preferenceManager.SaveValue(OptionsKeysContainer.CurrentLanguage, newLanguage);
    }

    public string Translate(string text, TextRegister register = TextRegister.NoChange)
    {
        keysList.Clear();
        LocalizationUtils.SplitTextOnKeys(text, keysList);
        string translated = "";
        foreach (string part in keysList)
        {
            if (LocalizationUtils.StringIsWhiteSpaces(part)) translated += part;
            else if (translations.TryGetValue(part, out string? found)) translated += found;
            else if (ControlNames.Find(part, World.Input, translations) is { } key) translated += World.Interface.ReadsRightToLeft ? key : $"<key>{key}</key>";
            else if (missingKeys.Add(part)) World.Log.Info($"\"{part}\" has no text in {currentLanguage}.");
        }
        return ChangeTextRegister(translated.Replace("\r", "").Replace("\\n", "\n"), register);
    }

    public string Translate(String localString, object?[]? args = null, TextRegister register = TextRegister.NoChange)
        => ChangeTextRegister(TranslateRecord(localString, args, 0), register);

    public string GetFontByType(FontType fontType)
    {
        if (fontType == FontType.Default || !typeToParameters.TryGetValue(currentLanguage, out var parameters)) return StandardFont;
        return parameters.FontAffiliation.FirstOrDefault(affiliation => affiliation.FontType == fontType)?.LanguageFont ?? StandardFont;
    }

    public LanguageType[] GetAvailableLanguages() => [.. fileManager.AvailableLanguages];

    public bool CanShow(LanguageType languageType)
    {
        if (showable.TryGetValue(languageType, out bool canShow)) return canShow;
        return showable[languageType] = World.Interface.Letters.CanShow(Languages[languageType].Name + fileManager.LettersOf(languageType));
    }

    public string GetLanguageName(LanguageType languageType)
    {
        if (!Languages.TryGetValue(languageType, out var known)) throw new ArgumentException($"Not found language name for type: '{languageType}'.");
        return CanShow(languageType) ? known.Name : CultureInfo.GetCultureInfo(known.Tag).EnglishName;
    }

    /// <summary>
    /// Replaces a saved or system language that can't be displayed, which would leave every screen blank. The painter and its fonts come after the
    /// start.
    /// </summary>
    protected override void OnFrame()
    {
        // The game is launched on a worker, and what that sets as its culture ends with it.
        CultureInfo.CurrentCulture = culture;
        if (checkedLetters == World.Interface.Letters) return;
        checkedLetters = World.Interface.Letters;
        showable.Clear();
        if (currentLanguage != LanguageType.None && !CanShow(currentLanguage)) ChangeLanguage(LanguageType.En);
    }

    private string TranslateRecord(String localString, object?[]? args, int depth)
    {
        if (localString.Key is not string key) return localString.Key?.ToString() ?? "";
        if (key.Length == 0 || depth > DeepestNesting) return "";
        string text = ParseKey(LeftBracket + key + RightBracket, depth);
        args ??= localString.Args;
        if (args is not { Length: > 0 }) return text;
        // A copy: the caller's record has to serve in the next language, too.
        object?[] translated = Array.ConvertAll(args, arg => arg is String nested ? TranslateRecord(nested, null, depth + 1) : arg);
        try
        {
            return string.Format(culture, text, translated);
        }
        catch (FormatException)
        {
            World.Log.Warn($"The text of \"{key}\" does not go with its {args.Length} arguments.");
            return text;
        }
    }

    /// <summary>Resolves a key in braces, and the keys in braces within its text. Numbers in braces wait for their arguments.</summary>
    private string ParseKey(string key, int depth)
    {
        string inner = key[1..^1];
        if (double.TryParse(inner, CultureInfo.InvariantCulture, out _)) return key;
        if (depth > DeepestNesting)
        {
            World.Log.Warn($"The text of \"{inner}\" names itself.");
            return "";
        }
        // Some keys are the English text itself, with the places of its arguments.
        bool isText = (inner.Contains(LeftBracket) || inner.Contains(RightBracket)) && !translations.ContainsKey(inner);
        string text = isText ? inner : Translate(inner);
        int open = 0, end = 0;
        for (int i = text.Length - 1; i >= 0; i--)
        {
            if (text[i] == RightBracket && open++ == 0) end = i;
            if (text[i] != LeftBracket || open == 0 || --open > 0) continue;
            text = string.Concat(text.AsSpan(0, i), ParseKey(text[i..(end + 1)], depth + 1), text.AsSpan(end + 1));
        }
        return text;
    }

    private string ChangeTextRegister(string translatedText, TextRegister register) => register switch
    {
        TextRegister.BigRegister => culture.TextInfo.ToUpper(translatedText),
        TextRegister.SmallRegister => culture.TextInfo.ToLower(translatedText),
        TextRegister.ToTitleCase => culture.TextInfo.ToTitleCase(translatedText),
        _ => translatedText,
    };

    private static void SetInterfaceLanguage(World world, LanguageType language)
        => world.Interface.SetLanguage(Languages[language].Tag, language is LanguageType.Ms or LanguageType.Ur);
}
