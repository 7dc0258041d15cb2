/*
 * Paints the poster of a patch note from an icon name and a colour, with sizes reckoned from the
 * area it is given.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Interface.News;

/// <summary>A poster: one large flag with an icon on it.</summary>
public sealed class NotePicture : Visual
{
    public string Picture { get; set => Set(ref field, value); } = "";

    public Colour Colour { get; set => Set(ref field, value); }

    public override void Paint(IPaper paper, Vector2 size)
    {
        const float cut = Metrics.SheetCut, mast = 150;
        paper.Fill([new(cut, 0), new(size.X - cut, 0), new(size.X, cut), size, new(0, size.Y), new(0, cut)], Palette.Ink);
        paper.Line(new(mast, 44), new(mast, size.Y), Palette.Cloth, 12);
        paper.Flag(new(mast, 56), new(size.X - mast - 120, size.Y - 150), Colour);
        // Centred on the flag's height: at a size.Y of 500 the flag is 350 tall and the icon's
        // middle lies at 56 + 175 = 231.
        paper.Icon(Picture, new((size.X - 60) / 2, 56 + (size.Y - 150) / 2), 250, Palette.On(Colour));
    }
}
