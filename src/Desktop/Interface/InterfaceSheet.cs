/*
 * Starts a trial world with no window, has a tour step it through the chosen languages and menu
 * screens, and writes one PNG for each pair. Paint leads the way: the tour changes the language or
 * screen, the painter is prepared after that change, and only then does Save draw, so this order
 * has to stay. After the screens of a language it prints the texts that were cut, texts that are
 * absent and characters without a font.
 */
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Services;
using Halyard.Game.Launch;
using SkiaSharp;

namespace Halyard.Desktop.Interface;

/// <summary>Draws every menu screen into a picture, in any language and size, without a window, and lists texts that do not fit.</summary>
internal sealed class InterfaceSheet(Options options)
{
    /// <returns>The number of faults.</returns>
    public int Paint(string folder, TextWriter output)
    {
        using var world = new Launcher { Services = ServiceLevel.Trial, AsksConsent = false }.Start("Menu");
        using var painter = new InterfacePainter(world);
        world.Interface.Resize(options.Width, options.Height);
        world.Input.HasTouchScreen = true;
        var tour = Launcher.Tour(world);
        using var behind = options.BehindFile is { } file ? SKImage.FromEncodedData(file) : null;
        Directory.CreateDirectory(folder);
        int faults = 0;
        // The language names go through the same prefix filter as the screens and are then parsed
        // back into the enum.
        foreach (var language in Chosen(options.Languages, tour.Languages.Select(known => known.ToString())).Select(Enum.Parse<LanguageType>))
        {
            tour.Speak(language);
            painter.Prepare();
            foreach (string screen in Chosen(options.Screens, tour.Names))
            {
                tour.Go(screen);
                painter.Prepare();
                Save(painter, behind, Path.Combine(folder, $"{screen}-{language.ToString().ToLowerInvariant()}-{options.Width}x{options.Height}.png"));
                // The picture is already saved here, so nothing that the walk does to the screen
                // shows in it.
                if (screen.StartsWith("options", StringComparison.Ordinal)) tour.WalkDown(painter.Prepare);
            }
            foreach (string text in world.Interface.CutTexts) output.WriteLine($"{language}: too long: {text}");
            foreach (string key in tour.MissingTexts) output.WriteLine($"{language}: no text: {key}");
            foreach (int letter in painter.Lettering.Missing)
                output.WriteLine($"{language}: no font on this machine has {char.ConvertFromUtf32(letter)} (U+{letter:X4})");
            // Characters without a font are printed above but do not count as faults.
            faults += world.Interface.CutTexts.Count + tour.MissingTexts.Count;
        }
        return faults;
    }

    /// <summary>
    /// An empty wish list means everything. Otherwise a name passes when it begins with any of the
    /// wanted words, in any case, so "opt" picks each screen that starts with "options". The order
    /// is that of the full list, and a word that fits nothing is passed over silently.
    /// </summary>
    private static IEnumerable<string> Chosen(IReadOnlyList<string> wanted, IEnumerable<string> all)
        => wanted.Count == 0 ? all : all.Where(name => wanted.Any(start => name.StartsWith(start, StringComparison.OrdinalIgnoreCase)));

    private void Save(InterfacePainter painter, SKImage? behind, string file)
    {
        using var surface = SKSurface.Create(new SKImageInfo(options.Width, options.Height));
        surface.Canvas.Clear(new SKColor(0x8F, 0xA8, 0xBE));
        if (behind != null) Fill(surface.Canvas, behind);
        painter.Draw(surface.Canvas);
        using var picture = surface.Snapshot();
        using var encoded = picture.Encode(SKEncodedImageFormat.Png, 90);
        using var stream = File.Create(file);
        encoded.SaveTo(stream);
    }

    private void Fill(SKCanvas canvas, SKImage picture)
    {
        // The larger ratio makes the picture cover the whole sheet, and what sticks out is cut
        // evenly on both sides. A 1000x1000 picture on a 1280x720 sheet gets max(1.28, 0.72) =
        // 1.28, so it is drawn at 1280x1280 with its top at -280.
        float scale = Math.Max((float)options.Width / picture.Width, (float)options.Height / picture.Height);
        var size = new SKSize(picture.Width * scale, picture.Height * scale);
        canvas.DrawImage(picture, SKRect.Create((options.Width - size.Width) / 2, (options.Height - size.Height) / 2, size.Width, size.Height),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
