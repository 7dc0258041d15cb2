/*
 * Checks how keys and records become texts, how a change of language is carried out and announced,
 * and whether the game's own text files agree with its sources. Most tests call Start, which
 * writes small language files into a temporary folder, builds the localization service in a test
 * world and returns it. The check of text files gets a folder of its own making instead, while the
 * last two tests read the real content and source folders and search them as plain text. Dispose
 * takes down the world and then the folder.
 */
using System.Text.RegularExpressions;
using Halyard.Engine.Content;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Localization;
using Text = Halyard.Game.Global.Localization.LocalizationManager.String;

namespace Halyard.Game.Tests.Global;

public sealed class LocalizationTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for every test case, so no case sees the language files of
    /// another.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory("texts").FullName;
    private readonly TestWorld test = new();

    public void Dispose()
    {
        test.Dispose();
        Directory.Delete(folder, true);
    }

    /// <summary>
    /// A key without an entry gives an empty text. Between two ~keys~ a plain space is kept, but
    /// the separator ", " is dropped: "~one~, ~two~" becomes "firstsecond".
    /// </summary>
    [Theory]
    [InlineData("one", "first")]
    [InlineData("~one~ ~two~", "first second")]
    [InlineData("~one~, ~two~", "firstsecond")]
    [InlineData("nobody", "")]
    [InlineData("lines", "up\ndown")]
    [InlineData("one", "FIRST", TextRegister.BigRegister)]
    [InlineData("mixed", "Hello WORLD", TextRegister.ToTitleCase)]
    public void Keys_become_texts(string key, string expected, TextRegister register = TextRegister.NoChange)
    {
        // One entry a line, key and text parted by a semicolon. The doubled backslash puts a
        // backslash and an n into the file, which the translation has to turn into a real line
        // break.
        var texts = Start("one;first\ntwo;second\nlines;up\\ndown\nmixed;hello WORLD\n");
        Assert.Equal(expected, texts.Translate(key, register));
    }

    /// <summary>
    /// Numbers in braces are arguments, names in braces are other keys. With fewer arguments than
    /// placeholders nothing is filled in: "greedy" with one argument stays "{0} {1}". A key that is
    /// not in the file serves as the text itself, and an unknown name in it becomes empty: "word
    /// {0} {nothing}" gives "word a ". The file is asked first, so "Pay {0}?" finds its entry
    /// although it has a placeholder.
    /// </summary>
    [Theory]
    [InlineData("bare", "text {0}", null)]
    [InlineData("bare", "text a", "a")]
    [InlineData("nested", "first a second b first", "a", "b")]
    [InlineData("word {0} {nothing}", "word a ", "a")]
    [InlineData("Pay {0}?", "a? Gladly", "a")]
    [InlineData("bare", "text first", "~one")]
    [InlineData("greedy", "{0} {1}", "a")]
    [InlineData("circle", "round ", null)]
    public void Records_take_arguments_and_name_other_keys(string key, string expected, params string[]? args)
    {
        var texts = Start("one;first\ntwo;second\nbare;text {0}\nnested;{one} {0} {two} {1} {one}\ngreedy;{0} {1}\ncircle;round {circle}\nPay {0}?;{0}? Gladly\n");
        // "~one" stands for an argument that is a record itself.
        var given = args?.Select(arg => arg[0] == '~' ? (object)new Text(arg[1..]) : arg).ToArray();
        string translated = texts.Translate(new Text(key, given));
        // For the circle only the first five characters count. How often the reference to itself
        // is followed is left open; what matters is that the call returns.
        Assert.Equal(key == "circle" ? "round" : expected, key == "circle" ? translated[..5] : translated);
        // Looked at after the translation: the array still holds the record, not the text it
        // became.
        if (args is ["~one"]) Assert.IsType<Text>(given![0]);
    }

    [Fact]
    public void A_change_is_told_when_the_new_texts_are_there()
    {
        var texts = Start("one;first\n", "one;первый\n");
        string heard = "";
        // The listener translates and formats inside the event, so it would hear the old language
        // if the event came before the new texts were loaded.
        texts.AddListener<LanguageChangedEvent>(_ => heard += $"{texts.Translate("one")} {VelmorUtils.FormatNumber(12_340)} ", EventContextType.Global);
        texts.ChangeLanguage(LanguageType.Ru);
        // Choosing the current language again must raise no event; otherwise the Russian pair
        // would be heard twice.
        texts.ChangeLanguage(LanguageType.Ru);
        texts.ChangeLanguage(LanguageType.En);
        Assert.Equal("первый 12,34K first 12.34K ", heard);
        Assert.Equal([LanguageType.En, LanguageType.Ru], texts.GetAvailableLanguages());
    }

    [Fact]
    public async Task Numbers_follow_the_language_also_after_a_launch_on_a_worker()
    {
        // The language is changed on a pool thread and the number formatted on the test's own, so
        // a setting that holds for the worker alone would not give the comma.
        await Task.Run(() => Start("one;first\n", "one;первый\n").ChangeLanguage(LanguageType.Ru), TestContext.Current.CancellationToken);
        test.Step();
        Assert.Equal("12,34K", VelmorUtils.FormatNumber(12_340));
    }

    [Fact]
    public void A_broken_or_missing_file_leaves_the_player_with_the_old_language()
    {
        // The Russian file has the key "one" twice and is refused as a whole; a French one does
        // not exist. Both attempts must leave English in place.
        var texts = Start("one;first\n", "one;первый\none;снова\n");
        texts.ChangeLanguage(LanguageType.Ru);
        texts.ChangeLanguage(LanguageType.Fr);
        Assert.Equal((LanguageType.En, "first"), (texts.GetCurrentLanguageType(), texts.Translate("one")));
    }

    [Fact]
    public void The_check_names_every_fault_with_its_line()
    {
        // The check looks in "texts" below the content root, unlike the manager in Start, which
        // reads the folder itself.
        Directory.CreateDirectory(Path.Combine(folder, "texts"));
        // All languages first get a file without faults, so the five findings below come from the
        // German and French files that are written over theirs.
        foreach (var language in Enum.GetValues<LanguageType>().Where(language => language != LanguageType.None))
            Write(language, "a;Take {0}\nb;Fine\n", "texts");
        Write(LanguageType.De, "a;Nimm {1}\nc;Rest\n", "texts");
        Write(LanguageType.Fr, "a;Prends {0}\nb;l'eau\nb;encore\n", "texts");
        var found = TextCheck.Run(new ContentFolder(folder));
        Assert.Equal(
        [
            "content/texts/DeLocalizationFile.csv(0): \"b\" is not translated.",
            "content/texts/DeLocalizationFile.csv(1): \"a\" has other placeholders than in English.",
            "content/texts/DeLocalizationFile.csv(2): \"c\" is not in the English file.",
            "content/texts/FrLocalizationFile.csv(2): \"b\" has typewriter quotes; write ’ “ ”.",
            "content/texts/FrLocalizationFile.csv(3): \"b\" stands here a second time.",
        ], found.Order());
    }

    [Fact]
    public void Every_text_of_the_game_is_used_somewhere()
    {
        // The sources stand beside the content while the game is being developed.
        var content = ContentFolder.Find();
        string code = Join(Path.Combine(content.Root, "..", "src"), "*.cs");
        string records = Join(content.PathOf("records"), "*.csv") + Join(content.PathOf("keys"), "*.txt")
            + Join(content.PathOf("quests"), "*.json") + Join(content.PathOf("lessons"), "*.json");
        // Beginnings of keys that the code puts together while running. The whole key stands
        // nowhere in the sources, so these count as used without a search.
        string[] composed = ["Hint", "Control/", "AchievementCategory/", "DailyTask/", "Hand/", "Gamble/", "About Gamble/", "Casino/", "Tap/", "Lost/", "Wanted/"];
        // A key is used if the code has it in quotes or before " =", or if the records contain it.
        // "About X" is looked up there as X, hence the cut after six characters.
        var unused = File.ReadLines(content.PathOf("texts/EnLocalizationFile.csv")).Select(line => line.Split(';')[0])
            .Where(key => !code.Contains($"\"{key}\"") && !code.Contains($"{key} =") && !key.Contains("kill/") && !composed.Any(key.StartsWith)
                && !records.Contains(key.StartsWith("About ") ? key[6..] : key));
        Assert.Empty(unused);
    }

    /// <summary>A label shows what it is given: a key has to be translated first, or be given to the part that does so.</summary>
    [Fact]
    public void No_label_is_given_a_key_for_its_text()
    {
        var content = ContentFolder.Find();
        var keys = TextCheck.Keys(content).ToHashSet();
        string code = Join(Path.Combine(content.Root, "..", "src", "Game"), "*.cs");
        // What stands in brackets is an argument of what translates it.
        var given = Regex.Matches(code, @"\.(?:Text|Caption) = [^;(""]*(?:""(?<key>[^""]+)""|\b(?<key>\w+Key)\b(?!\())[^;]*;");
        // The pattern stops at the first bracket, so Text = Translate("one") is not matched but
        // Text = "one" is. A matched literal counts only if it is a known key; a variable counts
        // by its ending "Key".
        Assert.Empty(given.Where(match => match.Groups["key"].Value is var key && (keys.Contains(key) || key.EndsWith("Key"))).Select(match => match.Value));
    }

    /// <summary>
    /// A folder that is missing throws here, so a search cannot pass because it had nothing to
    /// read.
    /// </summary>
    private static string Join(string folder, string pattern)
        => string.Concat(Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Select(File.ReadAllText));

    /// <summary>
    /// The files have to be there before the world is built, because the manager starts with them.
    /// Without Russian text no Russian file is written, and the language is not available.
    /// </summary>
    private ILocalizationManager Start(string english, string? russian = null)
    {
        Write(LanguageType.En, english);
        if (russian != null) Write(LanguageType.Ru, russian);
        ILocalizationManager texts = null!;
        test.World.Build(() =>
        {
            var context = test.AddObject("Context").Add(new GlobalContext());
            var services = test.AddObject("Services");
            services.Add(new ForgetfulPreferences());
            // No Dutch file is ever written by Start, so the manager begins in English whatever
            // the machine's own language is.
            texts = services.Add(new LocalizationManager { Folder = folder, SystemLanguage = () => "nl" });
            context.SingletonBeanPresetObjects.Add(services);
        });
        return texts;
    }

    /// <summary>
    /// Replaces a file that is already there. The folder named by "below" must exist, as writing
    /// does not create it.
    /// </summary>
    private void Write(LanguageType language, string text, string below = "")
        => File.WriteAllText(Path.Combine(folder, below, $"{language}LocalizationFile.csv"), text);
}
