using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>Finds a font on this machine for letters that the game's own faces lack: Chinese, Japanese, Korean, Arabic, Bengali.</summary>
internal static class SystemFonts
{
    /// <summary>Font folders on Linux; Windows and macOS have a font manager that is asked first.</summary>
    private static readonly string[] Folders =
    [
        "/usr/share/fonts", "/usr/local/share/fonts",
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".local/share/fonts"),
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".fonts"),
    ];

    /// <summary>Preferred families: plain, upright faces that go well with the game's own.</summary>
    private static readonly string[] Favourites =
        ["NotoSansArabicUI", "NotoSansArabic", "NotoNaskhArabicUI", "NotoSansBengaliUI", "NotoSansBengali", "NotoSansCJK", "NotoSans",
        "SourceHanSans", "wqy", "Droid", "DejaVuSans", "FreeSans"];

    public static SKTypeface? Find(int letter, string language, bool isBold)
    {
        var style = new SKFontStyle(isBold ? 800 : 600, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        if (SKFontManager.Default.MatchCharacter(null, style, [language], letter) is { } known && Has(known, letter)) return known;
        return Files(isBold).Select(file => Open(file, letter, language)).FirstOrDefault(face => face != null);
    }

    private static SKTypeface? Open(string file, int letter, string language)
    {
        // Collections draw the shared letters of East Asia in the way of each country.
        int index = Path.GetExtension(file) != ".ttc" ? 0 : language switch { "ko" => 1, "zh" => 2, _ => 0 };
        var face = SKTypeface.FromFile(file, index) ?? SKTypeface.FromFile(file);
        if (face != null && Has(face, letter)) return face;
        face?.Dispose();
        return null;
    }

    private static bool Has(SKTypeface face, int letter)
    {
        using var font = new SKFont(face);
        return font.ContainsGlyph(letter);
    }

    private static IEnumerable<string> Files(bool isBold)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        return Folders.Where(Directory.Exists)
            .SelectMany(folder => Directory.EnumerateFiles(folder, "*.*", options))
            .Where(file => Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".otf" or ".ttc")
            .OrderBy(file => Rank(Path.GetFileNameWithoutExtension(file), isBold));
    }

    private static int Rank(string name, bool isBold)
    {
        int favourite = Array.FindIndex(Favourites, start => name.StartsWith(start, StringComparison.OrdinalIgnoreCase));
        bool hasWeight = name.EndsWith("-Bold", StringComparison.OrdinalIgnoreCase) == isBold && !name.Contains("Italic", StringComparison.OrdinalIgnoreCase);
        return (favourite < 0 ? Favourites.Length : favourite) * 2 + (hasWeight ? 0 : 1);
    }
}
