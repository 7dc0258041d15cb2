/*
 * Turns text into positioned glyphs and remembers the result for each style and string. Set
 * answers from the cache or calls Shape, which splits the line into stretches of one direction,
 * splits those into parts of one face, and has Add shape each part into a run of the same blob.
 * FaceOf picks the face of a letter and borrows system fonts as needed. The builder, the buffer
 * and the list of stretches are reused for each line, so calls must not overlap. The cache owns
 * the blobs, so a returned line is good only until the cache is emptied by a change of language, a
 * full cache or Dispose.
 */
using System.Globalization;
using System.Text;
using Halyard.Engine.Interface;
using HarfBuzzSharp;
using SkiaSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Halyard.Desktop.Interface;

/// <summary>
/// Shapes and caches lines of text in all of the game's languages. The faces are the game's display face "Signal" and "Text" and "TextBold"; letters
/// that they lack come from the system's fonts.
/// </summary>
internal sealed class Lettering : ITextMeasure, IDisposable
{
    private const int MostKept = 4000;

    /// <summary>Font size below which letters are spaced out, and by how much.</summary>
    private const float SmallSize = 34, Air = 0.02f;

    private readonly Dictionary<string, FontFace> faces = [];
    /// <summary>
    /// System fonts found so far for the current language, each kept for the weight it was asked
    /// for. They are searched in the order they were found.
    /// </summary>
    private readonly List<(FontFace Face, bool IsBold)> borrowed = [];
    private readonly HashSet<int> missing = [];
    /// <summary>
    /// Strings are grouped by style so that the inner lookup can be done with a span alone.
    /// </summary>
    private readonly Dictionary<TextStyle, Dictionary<string, ShapedLine>> lines = [];
    private readonly List<ReadingOrder.Stretch> stretches = [];
    private readonly SKTextBlobBuilder builder = new();
    private readonly Buffer buffer = new();
    private string language = "en";
    private Language shapedLanguage = new("en");
    private CultureInfo culture = CultureInfo.InvariantCulture;
    private bool isLeftward;
    private int kept;

    public Lettering(string displayFace)
    {
        faces["Signal"] = new(SKTypeface.FromFile(displayFace) ?? throw new FileNotFoundException("The game's display face is missing or damaged.", displayFace));
        foreach (string name in (string[])["Text", "TextBold"])
        {
            using var file = typeof(Lettering).Assembly.GetManifestResourceStream(name + ".ttf")!;
            faces[name] = new(SKTypeface.FromStream(file));
        }
    }

    /// <summary>Characters that were drawn as boxes, for which mostly no font on this machine has a glyph.</summary>
    public IReadOnlyCollection<int> Missing => missing;

    /// <summary>False where the display face's file is damaged, so that it would draw nothing for some capital or figure.</summary>
    public bool IsDisplayFaceWhole => "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789".All(letter => faces["Signal"].Draws(letter));

    public void SetLanguage(string language, bool readsRightToLeft)
    {
        if (this.language == language && isLeftward == readsRightToLeft) return;
        (this.language, isLeftward) = (language, readsRightToLeft);
        (culture, shapedLanguage) = (CultureInfo.GetCultureInfo(language), new(language));
        // Shaping depends on the language, so no cached line may outlive it. Borrowed faces go
        // too, since the search for them takes the language into account, and forgetting the
        // missing letters lets them be looked for again.
        Forget();
        foreach (var (face, _) in borrowed) face.Dispose();
        borrowed.Clear();
        missing.Clear();
    }

    /// <summary>
    /// Measuring shapes and caches the whole line, so drawing the same text afterwards costs only a
    /// lookup.
    /// </summary>
    public float Width(ReadOnlySpan<char> text, TextStyle style) => Set(text, style).Width;

    public bool CanShow(string text)
    {
        // Only letters count; digits, spaces and signs are ignored. FaceOf falls back to TextBold
        // when it finds nothing, and then Has fails. The question may borrow a font or add to the
        // missing letters.
        foreach (var letter in text.EnumerateRunes())
            if (Rune.IsLetter(letter) && !FaceOf(letter.Value, faces["TextBold"], isBold: true).Has(letter.Value)) return false;
        return true;
    }

    public ShapedLine Set(ReadOnlySpan<char> text, TextStyle style)
    {
        if (!lines.TryGetValue(style, out var known)) lines[style] = known = [];
        // A hit allocates no string; only a new line is copied into a key below.
        if (known.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(text, out var line)) return line;
        // The count runs over all styles together, and a full cache is emptied as a whole rather
        // than line by line.
        if (++kept > MostKept)
        {
            Forget();
            // Forget has dropped the dictionary that was fetched above, so a line added to that
            // one would never be found or disposed.
            lines[style] = known = [];
        }
        return known[text.ToString()] = Shape(text, style);
    }

    public void Dispose()
    {
        Forget();
        foreach (var face in faces.Values) face.Dispose();
        foreach (var (face, _) in borrowed) face.Dispose();
        builder.Dispose();
        buffer.Dispose();
    }

    private void Forget()
    {
        foreach (var known in lines.Values)
            foreach (var line in known.Values) line.Letters?.Dispose();
        lines.Clear();
        kept = 0;
    }

    private ShapedLine Shape(ReadOnlySpan<char> text, TextStyle style)
    {
        // Signal counts as bold, which matters only for the choice of a borrowed font.
        bool isBold = style.Face != "Text";
        var first = faces[style.Face];
        // The display face has capitals only, and each language has its own way to them.
        if (style.Face == "Signal") text = text.ToString().ToUpper(culture);
        // A word in two display faces looks like a mistake, so all of it changes when one letter is missing.
        if (style.Face == "Signal" && !HasAll(first, text)) first = faces["TextBold"];
        ReadingOrder.Split(text, isLeftward, stretches);
        float x = 0;
        foreach (var stretch in stretches)
        {
            var part = text.Slice(stretch.Start, stretch.Length);
            if (stretch.RunsLeft)
            {
                // Glyphs are laid out from left to right, so a stretch that runs left is taken
                // from its end. If its first five letters are in one face and the last three in
                // another, [5..8] is placed first and [0..5] to the right of it.
                for (int end = part.Length; end > 0;)
                {
                    int start = StartOfFace(part, end, first, isBold, out var face);
                    Add(part[start..end], face, style.Size, true, ref x);
                    end = start;
                }
                continue;
            }
            for (int start = 0; start < part.Length;)
            {
                int end = EndOfFace(part, start, first, isBold, out var face);
                Add(part[start..end], face, style.Size, false, ref x);
                start = end;
            }
        }
        // Build also empties the builder for the next line. With no text there are no runs, and it
        // gives null.
        return new(builder.Build(), x);
    }

    private void Add(ReadOnlySpan<char> text, FontFace face, float size, bool runsLeft, ref float x)
    {
        buffer.ClearContents();
        buffer.AddUtf16(text);
        // The guess is needed for the script. Direction and language are set explicitly after it,
        // because ReadingOrder has already settled the direction of this part.
        buffer.GuessSegmentProperties();
        buffer.Direction = runsLeft ? Direction.RightToLeft : Direction.LeftToRight;
        buffer.Language = shapedLanguage;
        face.Shaper.Shape(buffer);

        var letters = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var run = builder.AllocatePositionedRun(face.At(size), letters.Length);
        var glyphs = run.Glyphs;
        var points = run.Positions;
        // Shaping works in font units. An advance of half of FontFace.Units becomes 10 at size 20.
        float scale = size / FontFace.Units;
        // At size 20 each advancing glyph gets 20 * 0.02 = 0.4 more; from size 34 on there is
        // none.
        float air = size < SmallSize && IsAiry(text) ? size * Air : 0;
        for (int i = 0; i < letters.Length; i++)
        {
            // Glyph 0 is the box for a character that the face lacks. Cluster is the index in the
            // text where the glyph's characters begin, which leads back to the character.
            if (letters[i].Codepoint == 0)
            {
                Rune.DecodeFromUtf16(text[(int)letters[i].Cluster..], out var letter, out _);
                missing.Add(letter.Value);
            }
            glyphs[i] = (ushort)letters[i].Codepoint;
            // HarfBuzz counts y upwards and Skia downwards, hence the minus.
            points[i] = new(x + places[i].XOffset * scale, -places[i].YOffset * scale);
            // Marks with no advance get no air, or they would push the next letter away.
            x += places[i].XAdvance * scale + (places[i].XAdvance > 0 ? air : 0);
        }
    }

    /// <summary>Whether a text may be letter-spaced; letters that join must not be pulled apart.</summary>
    private static bool IsAiry(ReadOnlySpan<char> text)
    {
        // Latin, Greek and Cyrillic lie below the first range, and common punctuation lies between
        // the two. Surrogates fall into the upper range, so one such character stops the spacing
        // of its whole part.
        foreach (char letter in text)
            if (letter is >= '\u0590' and < '\u1e00' or >= '\u2e80') return false;
        return true;
    }

    /// <summary>
    /// Spaces and signs count here as well, so a single missing sign is enough to change the face
    /// of the line.
    /// </summary>
    private static bool HasAll(FontFace face, ReadOnlySpan<char> text)
    {
        foreach (var letter in text.EnumerateRunes())
            if (!face.Has(letter.Value)) return false;
        return true;
    }

    /// <summary>
    /// Start must lie before the end of the text. The first character is always taken, so the loop
    /// in Shape moves on even when no face has it.
    /// </summary>
    private int EndOfFace(ReadOnlySpan<char> text, int start, FontFace first, bool isBold, out FontFace face)
    {
        Rune.DecodeFromUtf16(text[start..], out var letter, out int length);
        face = FaceOf(letter.Value, first, isBold);
        int end = start + length;
        while (end < text.Length)
        {
            Rune.DecodeFromUtf16(text[end..], out letter, out length);
            // Spaces and signs stay with the words before them where they can.
            bool stays = Rune.IsLetter(letter) ? FaceOf(letter.Value, first, isBold) == face : face.Has(letter.Value);
            if (!stays) return end;
            end += length;
        }
        return end;
    }

    private int StartOfFace(ReadOnlySpan<char> text, int end, FontFace first, bool isBold, out FontFace face)
    {
        Rune.DecodeLastFromUtf16(text[..end], out var letter, out int length);
        // The last letter decides, not a full stop behind it.
        int anchor = end;
        while (anchor > 0 && !char.IsLetter(text[anchor - 1])) anchor--;
        if (anchor > 0) Rune.DecodeLastFromUtf16(text[..anchor], out letter, out _);
        face = FaceOf(letter.Value, first, isBold);
        Rune.DecodeLastFromUtf16(text[..end], out letter, out _);
        // When the letter's face lacks the sign at the very end, the sign gets a face of its own
        // choice.
        if (!face.Has(letter.Value)) face = FaceOf(letter.Value, first, isBold);
        int start = end;
        while (start > 0)
        {
            Rune.DecodeLastFromUtf16(text[..start], out letter, out length);
            // The check on start takes at least one character, without which Shape would loop
            // forever on a letter that no face has.
            if (!face.Has(letter.Value) && start < end) return start;
            start -= length;
        }
        return start;
    }

    private FontFace FaceOf(int letter, FontFace first, bool isBold)
    {
        if (first.Has(letter)) return first;
        // Private-use characters have no common meaning, so another font could show something else
        // for them.
        if (Rune.GetUnicodeCategory(new(letter)) == UnicodeCategory.PrivateUse && faces["Signal"].Has(letter)) return faces["Signal"];
        foreach (var (face, isBoldOne) in borrowed)
            if (isBoldOne == isBold && face.Has(letter)) return face;
        // A letter that was searched for in vain is not searched for again, as that can mean going
        // through the font folders.
        if (missing.Contains(letter)) return first;
        if (SystemFonts.Find(letter, language, isBold) is not { } found)
        {
            missing.Add(letter);
            return first;
        }
        var added = new FontFace(found);
        borrowed.Add((added, isBold));
        return added;
    }
}
