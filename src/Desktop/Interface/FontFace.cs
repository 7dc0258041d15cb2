/*
 * Opens one typeface for two libraries: HarfBuzz shapes text with Shaper, and Skia looks up and
 * paints glyphs. Shaping happens at one fixed scale, while At keeps a Skia font for each size
 * asked for. The object owns the typeface it is given and all fonts it hands out.
 */
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Halyard.Desktop.Interface;

/// <summary>A font file, opened by both the text shaper and the painter.</summary>
internal sealed class FontFace : IDisposable
{
    /// <summary>The font size at which text is shaped, fine enough to scale to every other.</summary>
    public const int Units = 1 << 12;

    private readonly Dictionary<float, SKFont> sizes = [];
    private readonly SKFont plain;
    private readonly Blob blob;
    private readonly Face face;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        plain = new(typeface);
        blob = typeface.OpenStream(out int index).ToHarfBuzzBlob();
        face = new(blob, index);
        Shaper = new(face);
        // Measures come out in 4096ths of the font size: an advance of 2048 is 10 pixels at size
        // 20.
        Shaper.SetScale(Units, Units);
        Shaper.SetFunctionsOpenType();
    }

    public SKTypeface Typeface { get; }
    public Font Shaper { get; }

    public bool Has(int letter) => plain.ContainsGlyph(letter);

    public bool Draws(int letter)
    {
        using var outline = plain.GetGlyphPath(plain.GetGlyph(letter));
        // A blank has a glyph but an empty outline, so Has accepts it and Draws does not.
        return Has(letter) && outline is { IsEmpty: false };
    }

    public SKFont At(float size)
    {
        if (sizes.TryGetValue(size, out var font)) return font;
        return sizes[size] = new(Typeface, size) { Subpixel = true, Hinting = SKFontHinting.None, Edging = SKFontEdging.Antialias };
    }

    public void Dispose()
    {
        foreach (var font in sizes.Values) font.Dispose();
        plain.Dispose();
        // Font, face and blob are built on one another, so they go in reverse order.
        Shaper.Dispose();
        face.Dispose();
        blob.Dispose();
        Typeface.Dispose();
    }
}
