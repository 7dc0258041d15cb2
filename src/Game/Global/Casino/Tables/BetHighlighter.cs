/*
 * Paints a stake as a chip with its figure, and raises and recolours it while it is chosen.
 * GambleView makes a chip for each stake from the template and calls HighlightBet whenever the
 * choice changes.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Global.Casino.Tables;

/// <summary>The chip of one stake, amber while it is the chosen one.</summary>
public sealed class BetHighlighter : Visual
{
    public static readonly Template Template = new("Chip", thing =>
    {
        thing.Add(new Rectangle()).Size = new(96);
        thing.Add(new BetHighlighter());
    });

    private string figure = "";
    private bool isOn;

    public void HighlightBet(int bet, bool isChosen)
    {
        Set(ref figure, VelmorUtils.FormatNumber(bet));
        Set(ref isOn, isChosen);
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        // The chosen chip lies on a pile.
        var at = new Vector2(0, isOn ? -8 : 0);
        float cut = size.X * 0.29f;
        // The lower plate starts at 2 and the chip at -8, so a strip 10 high shows as the pile.
        if (isOn) paper.Plate(new(0, 2), size, Palette.Cloth, cut);
        paper.Plate(at, size, isOn ? Palette.Amber : Palette.InkRaised, cut);
        for (int i = 0; i < 8; i++)
        {
            // Eight marks, 45 degrees apart, run from 0.41 to 0.46 of the width, just inside the
            // rim.
            var way = Lines.Polar(i * MathF.PI / 4) * size.X;
            paper.Line(at + size / 2 + way * 0.41f, at + size / 2 + way * 0.46f, isOn ? Palette.Ink : Palette.InkQuiet, 5);
        }

        paper.Text(figure, Letters.Small, at + size / 2, isOn ? Palette.Ink : Palette.InkQuiet, TextAlign.Centre);
    }
}
