using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>
/// Text of one or more lines. A line that is too long for its rectangle shrinks to four fifths and then is cut; with wrapping it continues on the
/// next line. Words may have a colour of their own: &lt;color=#F0433A&gt;dog&lt;/color&gt;. The name of a key stands on a cap: &lt;key&gt;F&lt;/key&gt;.
/// </summary>
public sealed class Label : Visual, IContent
{
    /// <summary>Line spacing as a factor of the font size.</summary>
    public const float LineHeight = 1.36f;

    /// <summary>Height of a key's cap as a factor of the font size.</summary>
    private const float CapHeight = 1.28f;

    /// <summary>The same round a sign of a gamepad's button, which is higher than letters. It reaches up to the letters of the lines above and below.</summary>
    private const float SignCapHeight = 1.54f;

    /// <summary>The range of characters in which the display face has such signs.</summary>
    private const char FirstSign = '\uE0A0', LastSign = '\uE0AF';

    private readonly List<string> lines = [];

    /// <summary>The lines once more, cut where the colour changes, as far as they have been painted.</summary>
    private readonly List<string> parts = [];

    private string plain = "";
    private ColouredText? colours;
    private float brokenFor = -1;
    private TextStyle brokenStyle;
    private ITextMeasure? brokenBy;

    public string Text
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            colours = ColouredText.Read(value);
            plain = colours?.Plain ?? value;
            Rebreak();
        }
    } = "";

    /// <summary>The text as the player reads it, without its marks.</summary>
    public string Plain => plain.Replace(ColouredText.CapRoom, "", StringComparison.Ordinal).Replace(ColouredText.NameSpace, ' ');

    public TextStyle Style
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Rebreak();
        }
    }

    public Colour Colour { get; set => Set(ref field, value); }

    /// <summary>Colour of the letters on a key's cap, which has the colour of the text.</summary>
    public Colour CapInk { get; init; }

    public TextAlign Align { get; set => Set(ref field, value); }

    /// <summary>Width of the outline, for text that lies over the city.</summary>
    public float Hem { get; set => Set(ref field, value); }

    /// <summary>
    /// The visible fraction of the text, in the order of reading. The layout is that of the whole text, so no line breaks anew and no letter changes
    /// its shape.
    /// </summary>
    public float Revealed { get; set => Set(ref field, Math.Clamp(value, 0, 1)); } = 1;

    public bool Wraps { get; init; }

    /// <summary>The largest number of lines; more are cut. 0 allows any number.</summary>
    public int MostLines { get; init; }

    public Vector2 Measure(float room)
    {
        if (Text.Length == 0) return Wraps ? Vector2.Zero : new(0, Style.Size * LineHeight);
        Break(room);
        float width = 0;
        foreach (string line in lines) width = Math.Max(width, World.Interface.Letters.Width(line, brokenStyle));
        return new(MathF.Ceiling(width), lines.Count * Style.Size * LineHeight);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        if (Text.Length == 0) return;
        Break(size.X);
        float step = Style.Size * LineHeight;
        float y = (size.Y - lines.Count * step) / 2 + step / 2;
        // Wrapped texts begin at the top, single lines stand in the middle.
        if (Wraps) y = step / 2;
        float x = Align switch { TextAlign.Centre => size.X / 2, TextAlign.End => size.X, _ => 0 };
        int place = 0, partsPainted = 0;
        float seen = Revealed < 1 ? Revealed * plain.Length : float.MaxValue;
        foreach (string line in lines)
        {
            if (seen <= 0) break;
            bool isPartial = seen < line.Length;
            if (isPartial) ClipTo(paper, line, seen / line.Length, x, size);
            if (colours == null) paper.Text(line, brokenStyle, new(x, y), Colour, Align, Hem);
            else place = PaintInColours(paper, line, place, new(x, y), ref partsPainted);
            if (isPartial) paper.Leave();
            y += step;
            seen -= line.Length;
        }
    }

    private void ClipTo(IPaper paper, string line, float share, float x, Vector2 size)
    {
        float width = World.Interface.Letters.Width(line, brokenStyle), room = Style.Size;
        float end = x + width * (share - Align switch { TextAlign.Centre => 0.5f, TextAlign.End => 1, _ => 0 });
        paper.Enter(Matrix3x2.Identity);
        paper.Clip([new(-room), new(end, -room), new(end, size.Y + room), new(-room, size.Y + room)]);
    }

    /// <returns>Where in the plain text the line ends.</returns>
    private int PaintInColours(IPaper paper, string line, int place, Vector2 at, ref int partsPainted)
    {
        int start = Math.Max(place, plain.IndexOf(line, place, StringComparison.Ordinal));
        var letters = World.Interface.Letters;
        at.X -= Align switch { TextAlign.Centre => letters.Width(line, brokenStyle) / 2, TextAlign.End => letters.Width(line, brokenStyle), _ => 0 };
        for (int i = 0; i < line.Length;)
        {
            var (ink, end) = colours!.At(start + i, Colour);
            int next = Math.Clamp(end - start, i + 1, line.Length);
            if (partsPainted == parts.Count) parts.Add(line[i..next]);
            string part = parts[partsPainted++];
            bool isKey = colours.IsKeyAt(start + i);
            float capHeight = part.AsSpan().ContainsAnyInRange(FirstSign, LastSign) ? SignCapHeight : CapHeight;
            float width = letters.Width(part, brokenStyle), rise = capHeight * brokenStyle.Size / 2;
            if (isKey) paper.Fill([new(at.X, at.Y - rise), new(at.X + width, at.Y - rise), new(at.X + width, at.Y + rise), new(at.X, at.Y + rise)], ink, Hem);
            paper.Text(part, brokenStyle, at, isKey ? CapInk : ink, TextAlign.Start, isKey ? 0 : Hem);
            at.X += width;
            i = next;
        }
        return start + line.Length;
    }

    private void Rebreak()
    {
        brokenFor = -1;
        if (IsAlive) Object.Find<Rectangle>()?.Changed();
    }

    private void Break(float width)
    {
        var letters = World.Interface.Letters;
        // Half a pixel of tolerance: a label that got the width it asked for must not shrink.
        width += 0.5f;
        if (brokenFor == width && brokenBy == letters) return;
        (brokenFor, brokenBy, brokenStyle) = (width, letters, Style);
        parts.Clear();
        if (Wraps) LineBreaker.BreakEvenly(plain, width, Style, letters, lines);
        else
        {
            lines.Clear();
            if (plain.Contains('\n')) lines.AddRange(plain.Split('\n'));
            else lines.Add(plain);
        }
        if (MostLines > 0 && lines.Count > MostLines)
        {
            lines.RemoveRange(MostLines, lines.Count - MostLines);
            World.Interface.ReportCut(Text);
        }
        float longest = 0;
        foreach (string line in lines) longest = Math.Max(longest, letters.Width(line, Style));
        if (longest <= width) return;
        brokenStyle = Style with { Size = MathF.Floor(Style.Size * Math.Max(width / longest, LineFitter.MostShrinking)) };
        for (int i = 0; i < lines.Count; i++)
        {
            if (letters.Width(lines[i], brokenStyle) <= width) continue;
            lines[i] = LineFitter.Shorten(lines[i], width, brokenStyle, letters);
            World.Interface.ReportCut(Text);
        }
    }
}
