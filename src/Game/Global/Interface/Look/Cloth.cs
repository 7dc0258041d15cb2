using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws the basic shapes of the interface as pieces of cloth, and the small signs on them.</summary>
public static class Cloth
{
    /// <summary>Distance from words over the city to the ends of their dark cloth.</summary>
    public const float DarkPad = 12;

    /// <summary>Ink that lets some of the city through, but not so much that light letters are lost on white plaster.</summary>
    private static readonly Colour Dark = Palette.Ink.Faded(0.75f);

    /// <summary>A rectangle with its corners cut off: buttons, keys, cards, sheets.</summary>
    public static void Plate(this IPaper paper, Vector2 at, Vector2 size, Colour colour, float cut = Metrics.Cut, float hem = 0)
    {
        var end = at + size;
        paper.Fill([
            new(at.X + cut, at.Y), new(end.X - cut, at.Y), new(end.X, at.Y + cut), new(end.X, end.Y - cut),
            new(end.X - cut, end.Y), new(at.X + cut, end.Y), new(at.X, end.Y - cut), new(at.X, at.Y + cut),
        ], colour, hem);
    }

    /// <summary>A swallow-tailed flag: the thing in focus, and news.</summary>
    public static void Flag(this IPaper paper, Vector2 at, Vector2 size, Colour colour, float tail = Metrics.Tail, float hem = 0)
        => paper.Fill([at, new(at.X + size.X, at.Y), new(at.X + size.X - size.Y * tail, at.Y + size.Y / 2), at + size, new(at.X, at.Y + size.Y)], colour, hem);

    /// <summary>A flag on a pole that stands at a point: a place that the player is sent to.</summary>
    public static void FlagOnPole(this IPaper paper, Vector2 foot, float height, Colour colour, string icon = "")
    {
        var (top, flag, pole) = (foot - new Vector2(0, height), new Vector2(height * 0.8f, height * 0.53f), height / 15);
        paper.Line(foot, top, Palette.Ink.Faded(0.8f), pole + 2 * Metrics.Hem);
        paper.Flag(top, flag, colour, hem: Metrics.Hem);
        paper.Line(foot, top, Palette.Cloth, pole);
        paper.Icon(icon, top + new Vector2(flag.X * 0.42f, flag.Y / 2), flag.Y * 0.66f, Palette.On(colour));
    }

    /// <summary>A street banner that hangs from the upper edge.</summary>
    public static void Banner(this IPaper paper, Vector2 at, Vector2 size, Colour colour, float tail = 36)
        => paper.Fill([at, new(at.X + size.X, at.Y), at + size, new(at.X + size.X / 2, at.Y + size.Y - tail), new(at.X, at.Y + size.Y)], colour);

    /// <summary>A bright sheet that fills a rectangle, and its shadow.</summary>
    public static void Sheet(this IPaper paper, Vector2 size)
    {
        paper.Plate(new(0, 10), size, Palette.Ink.Faded(0.35f), Metrics.SheetCut);
        paper.Plate(Vector2.Zero, size, Palette.Cloth, Metrics.SheetCut);
    }

    /// <summary>A tint over a rectangle and a little beyond its edges, so that none shows while it moves.</summary>
    public static void Veil(this IPaper paper, Vector2 size, float beyond, Colour colour)
        => paper.Fill([new(-beyond), new(size.X + beyond, -beyond), size + new Vector2(beyond), new(-beyond, size.Y + beyond)], colour);

    /// <summary>A progress bar. A gain or a recent loss is drawn behind it in a colour of its own.</summary>
    public static void Bar(this IPaper paper, Vector2 at, Vector2 size, float share, Colour colour, Colour ground, float behind = 0,
        Colour? colourBehind = null)
    {
        float cut = Math.Min(size.Y * 0.36f, 6);
        paper.Plate(at, size, ground, cut);
        if (behind > share) Piece(behind, colourBehind ?? Palette.Teal);
        if (share > 0) Piece(share, colour);

        void Piece(float to, Colour ink)
        {
            float end = at.X + size.X * Math.Min(to, 1);
            if (to >= 1) paper.Plate(at, size, ink, cut);
            else paper.Fill([new(at.X + cut, at.Y), new(end + cut, at.Y), new(end - cut, at.Y + size.Y), new(at.X + cut, at.Y + size.Y),
                new(at.X, at.Y + size.Y - cut), new(at.X, at.Y + cut)], ink);
        }
    }

    /// <summary>The dark cloth behind words that lie over the city.</summary>
    public static void DarkCloth(this IPaper paper, Vector2 at, Vector2 size) => paper.Plate(at, size, Dark);

    /// <summary>Dark cloth behind a display of this place and size. It reaches a little beyond both ends.</summary>
    public static void DarkClothBehind(this IPaper paper, Vector2 at, Vector2 size)
        => paper.DarkCloth(at - new Vector2(DarkPad, 0), size + new Vector2(2 * DarkPad, 0));

    /// <summary>Writes a line over the city, on a strip of dark cloth.</summary>
    /// <param name="letters">Measures the line.</param>
    /// <returns>How wide the strip is.</returns>
    public static float TextOnDark(this IPaper paper, string text, TextStyle style, Vector2 at, Colour colour, ITextMeasure letters,
        TextAlign align = TextAlign.Start)
    {
        if (text.Length == 0) return 0;
        float width = letters.Width(text, style) + DarkPad, height = style.Size * Label.LineHeight;
        float start = at.X - align switch { TextAlign.Centre => width / 2, TextAlign.End => width, _ => 0 };
        paper.DarkCloth(new(start, at.Y - height / 2), new(width, height));
        paper.Text(text, style, new(start + DarkPad / 2, at.Y), colour);
        return width;
    }

    /// <summary>A small counter badge.</summary>
    public static void Badge(this IPaper paper, Vector2 middle, string text, ITextMeasure letters)
    {
        float width = Math.Max(34, letters.Width(text, Letters.Small) + 20);
        paper.Plate(new(middle.X - width / 2, middle.Y - 17), new(width, 34), Palette.RedDeep, 7);
        paper.Text(text, Letters.Small, middle, Palette.Cloth, TextAlign.Centre);
    }
}
