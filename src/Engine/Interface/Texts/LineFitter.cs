namespace Halyard.Engine.Interface;

/// <summary>Fits a single line to a width: it shrinks to four fifths, then its end is cut.</summary>
public static class LineFitter
{
    public const float MostShrinking = 0.8f;

    /// <returns>True if a part had to be left out.</returns>
    public static bool Fit(ref string line, ref TextStyle style, float room, ITextMeasure letters)
    {
        float width = letters.Width(line, style);
        if (width <= room + 0.5f) return false;
        style = style with { Size = MathF.Floor(style.Size * Math.Max(room / width, MostShrinking)) };
        if (letters.Width(line, style) <= room + 0.5f) return false;
        line = Shorten(line, room, style, letters);
        return true;
    }

    public static string Shorten(string line, float room, TextStyle style, ITextMeasure letters)
    {
        while (line.Length > 1 && letters.Width(line + "…", style) > room) line = line[..^1].TrimEnd();
        return line + "…";
    }
}
