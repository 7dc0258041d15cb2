/*
 * Paints one of several backgrounds, chosen once by the constructor's kind, into whatever size
 * Paint is given. The shapes come from Cloth, apart from the column, which is filled here.
 */
using System.Numerics;
using Halyard.Engine.Interface;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Draws the background of a screen.</summary>
public sealed class Backdrop(BackdropKind kind) : Visual
{
    /// <summary>How far it extends beyond the edge of the screen, so that nobody sees rounded corners.</summary>
    private const float Beyond = 12;

    /// <summary>
    /// Opacity of the ink in a veil; the other kinds don't read it.
    /// </summary>
    public float Thickness { get; init; } = 0.55f;

    public override void Paint(IPaper paper, Vector2 size)
    {
        switch (kind)
        {
            case BackdropKind.Column:
                // The right edge is notched like a flag's tail: at a width of 400 it comes in to
                // 356 at half height.
                paper.Fill([new(-Beyond, -Beyond), new(size.X, -Beyond), new(size.X * 0.89f, size.Y / 2),
                    new(size.X, size.Y + Beyond), new(-Beyond, size.Y + Beyond)], Palette.Ink);
                paper.Line(new(Metrics.Margin, -Beyond), new(Metrics.Margin, size.Y + Beyond), Palette.InkQuiet, 3);
                break;
            case BackdropKind.Sheet:
                paper.Sheet(size);
                break;
            case BackdropKind.Banner:
                // The shadow comes first, so that the cloth covers it. It lies 8 to the right and
                // ends 12 lower.
                paper.Banner(new(8, -Beyond), size + new Vector2(0, Beyond * 2), Palette.Ink.Faded(0.31f));
                paper.Banner(new(0, -Beyond), size + new Vector2(0, Beyond), Palette.Cloth);
                break;
            case BackdropKind.Veil:
                paper.Veil(size, Beyond, Palette.Ink.Faded(Thickness));
                break;
            case BackdropKind.Plate:
                paper.Plate(Vector2.Zero, size, Palette.Ink, Metrics.SheetCut);
                break;
            // Nothing is drawn up to a width of 24, where the two pads alone would fill the cloth.
            case BackdropKind.Dark when size.X > 2 * Cloth.DarkPad:
                paper.DarkCloth(Vector2.Zero, size);
                break;
        }
    }
}
